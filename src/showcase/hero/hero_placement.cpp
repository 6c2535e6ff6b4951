/*
 * Moves and turns the figures on the stage and answers the player's finger. The interface and the
 * stage have a camera each; MoveToUIPosition and GetAvatarHitUIPosition carry points from one to
 * the other by way of the screen. Moves and queries without a place number concern the hero on
 * place 0. A move asked for before the stage exists is kept in waitingMove_ until MoveToUIPosition
 * can use it. BindInput connects the touches, and a drag counts only while the object is pressed.
 */
#include "common/settings/global_define.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/root.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/tweens.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "showcase/hero/hero_common_avatar.h"

using Game::Logic::Entity::ActorInstance;

// Where heroes on show stand, and what the player's finger does to them.

void HeroCommonAvatar::MoveToUIPosition(int pos) {
  ActorInstance* const actor = ActorAt(pos);
  const AvatarScene* const scene = avatarScene();
  // Returns before waitingMove_ is touched, so a kept move is not lost while there is no figure or
  // camera.
  if (!actor || !scene || !scene->avatarCamera()) return;
  if (const auto move = std::exchange(waitingMove_, std::nullopt)) return MoveToViewPortPos(*move);
  const engine::Transform* const place = scene->PlaceOf(pos);
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  if (!bFollowUIObjViewportPosition || !place || !interface) return;
  Vector3 point = interface->WorldToScreen(transform().position());
  // The screen gives x and y, the figure gives the depth: this object at pixel (300, 500) and a
  // figure 8 away from the camera make (300, 500, 8), which ScreenToWorld turns into a point of
  // the stage.
  point.z = scene->avatarCamera()->WorldToScreen(actor->transform().position()).z;
  point = scene->avatarCamera()->ScreenToWorld(point);
  // Unless the height is to be followed too, the hero keeps that of his place.
  if (!bFollowUIObjViewportY) point.y = place->position().y;
  actor->transform().SetPosition(point);
}

// Keeps the z of place 0. While that place does not exist the point waits, and a later one
// replaces it.
void HeroCommonAvatar::MoveToViewPortPos(Vector3 viewPortPos) {
  const AvatarScene* const scene = avatarScene();
  if (const engine::Transform* const place = scene ? scene->PlaceOf(0) : nullptr) {
    MoveToViewPortPos(viewPortPos, place->position().z);
  } else {
    waitingMove_ = viewPortPos;
  }
}
void HeroCommonAvatar::MoveToViewPortPos(Vector3 viewPortPos, float posz) {
  const AvatarScene* const scene = avatarScene();
  if (!scene || !scene->avatarCamera()) return;
  // x and y are worked out at the depth viewPortPos.z, and only then is z replaced. So (0.5, 0.5,
  // 10) with a posz of 3 takes the middle of the view at depth 10 and sets its z to 3.
  Vector3 point = scene->avatarCamera()->ViewportToWorld(viewPortPos);
  point.z = posz;
  MoveToWorldPos(point);
}
void HeroCommonAvatar::MoveToWorldPos(Vector3 pos) {
  if (ActorInstance* const actor = ActorAt(0)) actor->transform().SetPosition(pos);
}
engine::Vector3 HeroCommonAvatar::GetWorldPos() const {
  // With nobody there the result is the zero vector, which can't be told from a hero at the
  // origin.
  const ActorInstance* const actor = ActorAt(0);
  return actor ? actor->transform().position() : Vector3();
}
engine::Vector3 HeroCommonAvatar::GetViewPortPos() const {
  const AvatarScene* const scene = avatarScene();
  if (!ActorAt(0) || !scene || !scene->avatarCamera()) return {};
  return scene->avatarCamera()->WorldToViewport(GetWorldPos());
}

void HeroCommonAvatar::TweenToPosition(int pos, Vector3 toUIPosition, float duration) {
  const ActorInstance* const actor = ActorAt(pos);
  const AvatarScene* const scene = avatarScene();
  if (!actor || !scene || !scene->avatarCamera()) return;
  Vector3 point = actor->transform().position();
  // Only x is taken over, so the figure keeps its height and its z on the way.
  point.x = scene->FromInterface(toUIPosition, scene->avatarCamera()->WorldToViewport(point).z).x;
  engine::UI::TweenPosition::Begin(actor->object(), duration, point, true);
}

void HeroCommonAvatar::SetHeroScale(float scale, int pos) {
  if (ActorInstance* const actor = ActorAt(pos)) actor->SetScale(scale);
}
void HeroCommonAvatar::SetHeroRotation(float x, float y, float z) {
  // Sets the whole rotation, so a turn made by dragging is lost.
  if (ActorInstance* const actor = ActorAt(0)) actor->transform().SetLocalEulerAngles({x, y, z});
}

engine::Transform* HeroCommonAvatar::GetAvatarHitTransform() const {
  ActorInstance* const actor = ActorAt(0);
  return actor ? actor->GetBoneByNameHash(Game::Common::NameHash("Bind_Hit"), false) : nullptr;
}
// Goes the opposite way to MoveToUIPosition: from the stage to the screen, and from there into the
// interface. If anything on the way is lacking, the result is the zero vector.
engine::Vector3 HeroCommonAvatar::GetAvatarHitUIPosition() const {
  const AvatarScene* const scene = avatarScene();
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  const engine::Transform* const node = GetAvatarHitTransform();
  if (!scene || !scene->avatarCamera() || !interface || !node) return {};
  return interface->ScreenToWorld(scene->avatarCamera()->WorldToScreen(node->position()));
}

// --- Touches --------------------------------------------------------------------------------------------------------

void HeroCommonAvatar::BindInput() {
  auto* const collider = object().Get<engine::BoxCollider>();
  // Without a collider no handlers are added, and the hero neither turns nor answers.
  if (!collider) return;
  collider->SetEnabled(true);
  auto& listener = engine::UI::EventListener::Get(object());
  listener.onPress.Add(engine::Bind<&HeroCommonAvatar::OnPressEvent>(this));
  listener.onDrag.Add(engine::Bind<&HeroCommonAvatar::OnDragEvent>(this));
  listener.onClick.Add(engine::Bind<&HeroCommonAvatar::OnClickEvent>(this));
}

void HeroCommonAvatar::OnPressEvent(SceneObject&, bool pressed) {
  isPressed_ = pressed;
}
void HeroCommonAvatar::OnDragEvent(SceneObject&, engine::Vector2 delta) {
  ActorInstance* const actor = ActorAt(0);
  if (!isPressed_ || !actor) return;
  engine::Quaternion& rotation = actor->transform().localRotation;
  // Multiplied from the right, so he turns about his own y axis and a tilt set before remains. A
  // drag of 10 to the right at a pixel scale of 1.5 turns him by -15 degrees.
  rotation = rotation * engine::Quaternion::Euler({0, -delta.x * engine::UI::Root::pixelScale(), 0});
}

void HeroCommonAvatar::OnClickEvent(SceneObject&) {
  // Switching this off silences OnClickAvatarEvent as well as the animation and the voice.
  if (!playAnimatoinOnClick || !ActorAt(0)) return;
  OnClickAvatarEvent(ActorAt(0));
  ActorInstance* const actor = ActorAt(0);  // the handler may have changed it
  const auto model = actor ? script::FindRow<Game::Config::ConfModel>(actor->templateId()) : nullptr;
  if (!model) return;
  // The empty action lets PlayShown queue the default animation behind this one.
  if (!model->show().empty()) PlayShown(*actor, model->show(), {});
  PlayNextVoice(*actor);
  if (avatarShowSound) PlayShowSound(*actor);
}
