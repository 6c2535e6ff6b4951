/*
 * Registers the math helpers, the scene object helpers, tweens, screenshots and vibration with
 * Lua. ExposeObjects does it all for one Lua state and begins with ExposeMathUtils. C++ overloads
 * and templates have no single address to bind, so they are picked one by one with Overload,
 * explicit template arguments or small lambdas. The setters of local positions are bound twice, as
 * methods of a scene object and as functions of GameObjectEx.
 */
#include "common/math_utils.h"
#include "common/objects/game_object_ex.h"
#include "common/objects/object_common.h"
#include "common/objects/target_became.h"
#include "common/screen_shot_util.h"
#include "common/time/tween_util.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "engine/ui/table.h"
#include "engine/ui/texture_widget.h"
#include "engine/ui/toggle.h"
#include "entity/character_entity.h"
#include "entity/crowd.h"
#include "platform/vibrator.h"
#include "script/host/binding.h"

/// What scripts do with the objects of the scene.
namespace script {

using namespace Game::Common;
using engine::SceneObject;
namespace UI = engine::UI;

namespace {

/// Between two characters; 0 when one is missing.
constexpr auto kDistanceOfCharacters = [](const Game::Logic::Entity::CharacterEntity* target1,
                                          const Game::Logic::Entity::CharacterEntity* target2) {
  // The result 0 is ambiguous for scripts: two characters on the same spot give it as well as a
  // missing one.
  return target1 && target2 ? MathUtils::GetDistanceProx(target1->position, target2->position) : 0.0f;
};

void ExposeMathUtils(lua_State* lua) {
  using engine::Vector3, engine::Color;
  namespace Entity = Game::Logic::Entity;
  // IsCrowd, IsCrowdWithOther and GetMinDistance belong to the entity namespace, but scripts find
  // them under MathUtils too. The tolerance of IfValueApproximate may be left out and then depends
  // on the form: 0.001 for numbers, 0.01 for vectors. IsEqualsRange has no such default and needs
  // its third argument.
  Class<MathUtils>(lua, "MathUtils")
      .Methods<&MathUtils::CalculateDegreeDirection, &MathUtils::AngleToVector3, &MathUtils::Vector3ToAngle,
               &MathUtils::RotateAround, &MathUtils::CalculateDistance, &MathUtils::Distance,
               &MathUtils::IfValueApproximateConsiderY, &MathUtils::IsInSector, &MathUtils::IsInRect,
               &MathUtils::FLOAT2INT, &MathUtils::INT2FLOAT, &MathUtils::StringToVector3,
               &MathUtils::GetVector3ByString, &MathUtils::GetIntByString, &MathUtils::GetFloatByString,
               &MathUtils::GetBooleanByString, &MathUtils::GetIntArr, &MathUtils::GetFloatArr,
               &MathUtils::GetStringArr>()
      .Methods<&Entity::IsCrowd, &Entity::IsCrowdWithOther, &Entity::GetMinDistance>()
      .Method<&MathUtils::GetDistanceProx, kDistanceOfCharacters>("GetDistanceProx")
      .Method<Overload<bool(float, float)>(&MathUtils::IsEquals),
              Overload<bool(Vector3, Vector3)>(&MathUtils::IsEquals),
              Overload<bool(Color, Color)>(&MathUtils::IsEquals)>("IsEquals")
      .Method<Overload<bool(float, float, float)>(&MathUtils::IsEqualsRange),
              Overload<bool(Vector3, Vector3, float)>(&MathUtils::IsEqualsRange)>("IsEqualsRange")
      .Method<WithDefaults<Overload<bool(float, float, float)>(&MathUtils::IfValueApproximate), 0.001f>{},
              WithDefaults<Overload<bool(Vector3, Vector3, float)>(&MathUtils::IfValueApproximate), 0.01f>{}>(
          "IfValueApproximate")
      .Method<[](WholeNumber value, WholeNumber least, WholeNumber most) {
        // The form for whole numbers comes before the one for floats, which could take whole
        // numbers as well. The type int is spelled out because deduction would otherwise choose
        // WholeNumber. Random below is split in the same way, so Random(0, 1) gives a whole number
        // and not a fraction between the two.
        return MathUtils::Clamp<int>(value, least, most);
      },
              &MathUtils::Clamp<float>>("Clamp")
      .Method<[](WholeNumber least, WholeNumber end) { return MathUtils::Random(int{least}, int{end}); },
              Overload<float(float, float)>(&MathUtils::Random)>("Random")
      .Method<WithDefaults<&MathUtils::VectorToString, Empty{}>{}>("VectorToString");
}

}  // namespace

void ExposeObjects(lua_State* lua) {
  ExposeMathUtils(lua);
  // The helpers take the object as their first argument, which lets them be bound as if they were
  // methods of SceneObject itself.
  Class<SceneObject>(lua, "Engine.SceneObject")
      .Methods<&GameObjectEx::SetLocalPosition, &GameObjectEx::SetLocalPositionX, &GameObjectEx::SetLocalPositionY,
               &GameObjectEx::SetLocalPositionZ>()
      .Method<[](SceneObject& go, const std::string& assetPath) {
        // Turns the reference into the pointer that CreateInstance takes. The object the script
        // calls this on is therefore the first argument, and it cannot be null here.
        return GameObjectEx::CreateInstance(&go, assetPath);
      }>("CreateInstance");
  Class<GameObjectEx>(lua, "GameObjectEx")
      .Methods<&GameObjectEx::CreateInstance, &GameObjectEx::SetLocalPosition, &GameObjectEx::SetLocalPositionX,
               &GameObjectEx::SetLocalPositionY, &GameObjectEx::SetLocalPositionZ>();
  // Scripts cannot name a C++ type as a template argument, so GetChildComponent is instantiated
  // once for each kind of widget and gets a name of its own each time. Another widget needs its
  // header above and a line here. The last argument of GetChild may be left out and is then false.
  Class<ObjectCommon>(lua, "ObjectCommon")
      .Method<WithDefaults<&ObjectCommon::GetChild, false>{}>("GetChild")
      .Methods<&ObjectCommon::GetDirectChild, &ObjectCommon::GetParentGameObject>()
      .Method<&ObjectCommon::GetChildComponent<UI::Label>>("GetChildUILabel")
      .Method<&ObjectCommon::GetChildComponent<UI::TextureWidget>>("GetChildUITexture")
      .Method<&ObjectCommon::GetChildComponent<UI::InputField>>("GetChildUIInput")
      .Method<&ObjectCommon::GetChildComponent<UI::Table>>("GetChildUITable")
      .Method<&ObjectCommon::GetChildComponent<UI::Button>>("GetChildUIButton")
      .Method<&ObjectCommon::GetChildComponent<UI::Sprite>>("GetChildUISprite")
      .Method<&ObjectCommon::GetChildComponent<UI::Toggle>>("GetChildUIToggle")
      .Method<&ObjectCommon::GetChildComponent<UI::PopupList>>("GetChildUIPopupList")
      .Method<&ObjectCommon::GetChildComponent<UI::Slider>>("GetChildUISlider")
      .Method<&ObjectCommon::GetChildComponent<UI::ScrollView>>("GetChildUIScrollView")
      .Methods<&ObjectCommon::SetObjActive, &ObjectCommon::SetActive, &ObjectCommon::SetChildrenActive,
               &ObjectCommon::SetObjLayer, &ObjectCommon::SetObjAllChildLayer, &ObjectCommon::SetObjectAndChildrenLayer,
               &ObjectCommon::SetObjectAndChildrenLayerEx, &ObjectCommon::DestoryChildren>()
      .Method<[](const SceneObject& go, SceneObject* parent) -> SceneObject& {
        // The return type is written out because a lambda would otherwise return by value and try
        // to copy the new object. The parent is a pointer, so the signature allows for none.
        return ObjectCommon::Instantiate(go, parent);
      }>("Instantiate");
  // Only MoveTo has a last argument that may be left out; MoveToAndLoop needs all of its own.
  Class<TweenUtil>(lua, "TweenUtil")
      .Methods<&TweenUtil::SetEase>()
      .Method<WithDefaults<&TweenUtil::MoveTo, Empty{}>{}>("MoveTo")
      .Methods<&TweenUtil::MoveToAndLoop, &TweenUtil::KillSequence>();
  Class<TargetBecame, engine::Component>(lua, "Game.Common.TargetBecame").Fields<&TargetBecame::isVisible>();
  using Game::Utility::ScreenShotUtil, Game::Utility::Vibrator;
  Class<ScreenShotUtil, engine::Component>(lua, "Game.Utility.ScreenShotUtil")
      .Methods<&ScreenShotUtil::TakeScreenShotAndSaveImage>();
  // The members for Android and iOS are registered on every platform, as no condition surrounds
  // them, so scripts can name them without asking where they run.
  Class<Vibrator>(lua, "Game.Utility.Vibrator")
      .Fields<&Vibrator::MaxSeconds, &Vibrator::AndroidEnabled, &Vibrator::iOSEnabled>()
      .Methods<&Vibrator::Vibrate, &Vibrator::AndroidVibrate>();
}

}  // namespace script
