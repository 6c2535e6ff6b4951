/*
 * Makes the player's camera, its states and the camera shake available to Lua. ExposePlayerCamera
 * is the entry point and registers the smaller types through ExposeStates before the camera
 * itself. The strings given here are the names scripts use, so changing one breaks the scripts
 * that rely on it.
 */
#include "script/config/effect_sheets.h"
#include "script/config/row_argument.h"
#include "script/host/binding.h"
#include "world/camera/tp_camera.h"

namespace script {
namespace {

using namespace Game::Common;

// Stands between Lua and the overload that takes a row by reference: without a row it does
// nothing, so an empty argument is never dereferenced.
void PlayShock(CameraShake& shake, const Row<Game::Config::ConfShock>& param, bool independentUpdate, float cutTime) {
  if (param) shake.PlayShake(*param, independentUpdate, cutTime);
}

void ExposeStates(lua_State* lua) {
  Class<TPCameraState>(lua, "TPCameraState")
      .Fields()
      .Properties<&TPCameraState::minDistance, &TPCameraState::maxDistance>();
  // Scripts see this type under TPCamera, although in C++ it stands on its own.
  Class<CameraLevelState>(lua, "TPCamera.CameraLevelState").Fields();
  Class<TPCameraListData>(lua, "TPCameraListData")
      .Fields<&TPCameraListData::tpCameraStates, &TPCameraListData::cameraLevelStateList>();
  // Both forms share the name PlayShake in scripts, one without arguments and one with a row, the
  // clock choice and the cut time. ShakePosition needs no such choice, as it has one form.
  Class<CameraShake, engine::Component>(lua, "CameraShake")
      .Method<Overload<void()>(&CameraShake::PlayShake), &PlayShock>("PlayShake")
      .Methods<&CameraShake::ShakePosition>();
  Enumeration<TPCamera::ECameraView>(lua, "TPCamera.ECameraView");
}

}  // namespace

void ExposePlayerCamera(lua_State* lua) {
  ExposeStates(lua);
  using T = TPCamera;
  // A Property names a member together with its setter, so that an assignment in a script runs the
  // setter's code; members listed under Fields are given without one. Some script names differ
  // from the C++ ones, such as IsFighting and autoAdjustRotation, and have to be spelled out.
  Class<T, engine::Component>(lua, "TPCamera")
      .Singleton()
      .Methods<&T::GetCameraShake, &T::ScrollDistance, &T::SetCameraInfo, &T::SetViewDistance, &T::SetRotation,
               &T::OnSwipeEndHandler, &T::OnSwipeHandler, &T::GetCameraState, &T::ChangeState, &T::CameraAnimation,
               &T::GetCameraLevelStateByName, &T::ResetCameraTransform, &T::SetActive, &T::SetPartilce, &T::SetSwipEdge,
               &T::SetTarget, &T::AddOnMoveEnd, &T::RemoveOnMoveEnd, &T::IsHaveTarget, &T::ClampAngle,
               &T::SetFieldOfView>()
      .Property<&T::cameraView, &T::SetCameraView>("CameraView")
      .Property<&T::currentCameraState, &T::SetCurrentCameraState>("currentCameraState")
      .Property<&T::sceneCameraState, &T::SetSceneCameraState>("sceneCameraState")
      .Property<&T::enableCamera, &T::SetEnableCamera>("enableCamera")
      .Property<&T::enableMaskCamera, &T::SetEnableMaskCamera>("enableMaskCamera")
      .Property<&T::isFighting, &T::SetIsFighting>("IsFighting")
      .Properties<&T::State>()
      .Field<&T::m_AutoAdjustRotation>("autoAdjustRotation")
      .Fields<&T::Target, &T::enableSwipe, &T::enablePinch, &T::rotateSpeed, &T::scrollSpeed, &T::X_MouseSensitivity,
              &T::Y_MouseSensitivity, &T::SmoothBetweenState, &T::index, &T::cameraStateList, &T::mainCamera,
              &T::maskCamera, &T::DefaultSmoothFollow, &T::mouseX, &T::mouseY, &T::distance, &T::SmoothFollow,
              &T::isLerpCamera, &T::lerpTime, &T::swipeSpeed>();
}

}  // namespace script
