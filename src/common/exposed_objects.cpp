#include "common/game_object_ex.h"
#include "common/object_common.h"
#include "common/screen_shot_util.h"
#include "common/target_became.h"
#include "common/tween_util.h"
#include "common/vibrator.h"
#include "engine/ui/label.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

/// What scripts do with the objects of the scene.
namespace script {

using namespace Game::Common;
using engine::SceneObject;

void ExposeObjects(lua_State* lua) {
  Class<SceneObject>(lua, "Engine.SceneObject")
      .Method<&GameObjectEx::SetLocalPosition>("SetLocalPosition")
      .Method<&GameObjectEx::SetLocalPositionX>("SetLocalPositionX")
      .Method<&GameObjectEx::SetLocalPositionY>("SetLocalPositionY")
      .Method<&GameObjectEx::SetLocalPositionZ>("SetLocalPositionZ");
  Class<ObjectCommon>(lua, "ObjectCommon")
      .Method<WithDefaults<&ObjectCommon::GetChild, false>{}>("GetChild")
      .Method<&ObjectCommon::GetDirectChild>("GetDirectChild")
      .Method<&ObjectCommon::GetParentGameObject>("GetParentGameObject")
      .Method<&ObjectCommon::GetChildComponent<engine::UI::Label>>("GetChildUILabel")
      .Method<&ObjectCommon::SetObjActive>("SetObjActive")
      .Method<&ObjectCommon::SetActive>("SetActive")
      .Method<&ObjectCommon::SetChildrenActive>("SetChildrenActive")
      .Method<&ObjectCommon::SetObjLayer>("SetObjLayer")
      .Method<&ObjectCommon::SetObjAllChildLayer>("SetObjAllChildLayer")
      .Method<&ObjectCommon::SetObjectAndChildrenLayer>("SetObjectAndChildrenLayer")
      .Method<&ObjectCommon::SetObjectAndChildrenLayerEx>("SetObjectAndChildrenLayerEx")
      .Method<&ObjectCommon::DestoryChildren>("DestoryChildren")
      .Method<[](const SceneObject& go, SceneObject* parent) -> SceneObject& {
        return ObjectCommon::Instantiate(go, parent);
      }>("Instantiate");
  Class<TweenUtil>(lua, "TweenUtil")
      .Method<&TweenUtil::SetEase>("SetEase")
      .Method<WithDefaults<&TweenUtil::MoveTo, Empty{}>{}>("MoveTo")
      .Method<&TweenUtil::MoveToAndLoop>("MoveToAndLoop")
      .Method<&TweenUtil::KillSequence>("KillSequence");
  Class<TargetBecame, engine::Component>(lua, "TargetBecame").Field<&TargetBecame::isVisible>("isVisible");
  using Game::Utility::ScreenShotUtil, Game::Utility::Vibrator;
  Class<ScreenShotUtil, engine::Component>(lua, "Game.Utility.ScreenShotUtil")
      .Method<&ScreenShotUtil::TakeScreenShotAndSaveImage>("TakeScreenShotAndSaveImage");
  Class<Vibrator>(lua, "Game.Utility.Vibrator")
      .Field<&Vibrator::MaxSeconds>("MaxSeconds")
      .Field<&Vibrator::AndroidEnabled>("AndroidEnabled")
      .Field<&Vibrator::iOSEnabled>("iOSEnabled")
      .Method<&Vibrator::Vibrate>("Vibrate")
      .Method<&Vibrator::AndroidVibrate>("AndroidVibrate");
}

}  // namespace script
