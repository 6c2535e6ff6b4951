/*
 * Turns presses, moves and releases on the avatar scene into clicks, drags and swaps, and tells
 * the script about them with places counted from 1. press_ holds a gesture that began on the
 * board: OnPressDown opens it, BeginDrag gives it a starting place, OnMove carries the figure and
 * OnPressUp settles the outcome. listDrag_ holds a figure pulled from a list, which OnMove also
 * carries but OnDestroyDragObj ends. A gesture takes touches from the interface, so each way out
 * has to give them back. Calls to the script may hide the board and empty press_ in between.
 */
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "common/state/input_manager.h"
#include "core/format_text.h"
#include "render/effects/particle_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "showcase/avatar_scene_manager.h"
#include "showcase/formation/hero_formation_avatar.h"

using namespace Game::Common;
using Game::Logic::Entity::ActorInstance;

// Fingers on the board.

namespace {

constexpr float kStill = 0.2f;      // a hero that moved less has not been moved
constexpr float kBottomBand = 140;  // pixels: over the list, nobody is shown on the board

}  // namespace

void HeroFormationAvatar::OnCreateAvatarScene() {
  AvatarScene* const scene = avatarScene();
  // touched_ remembers the scene already bound. Binding the same scene again would handle each
  // touch twice.
  if (!scene || touched_.get() == scene) return;
  touched_ = scene;
  scene->onPressDown.Add(engine::Bind<&HeroFormationAvatar::OnPressDown>(this));
  scene->onPressUp.Add(engine::Bind<&HeroFormationAvatar::OnPressUp>(this));
  scene->onMove.Add(engine::Bind<&HeroFormationAvatar::OnMove>(this));
}

void HeroFormationAvatar::TakeTouchesOfInterface(bool take) {
  if (auto* const stages = AvatarSceneManager::Find()) stages->passThroughUI = take;
  if (auto* const input = InputManager::Find()) input->passThroughUI = take;
}

bool HeroFormationAvatar::IsOn(const engine::Transform* place, Vector3 point) const {
  if (!place) return false;
  // In the place's own axes, so the area is a square that turns and scales with the place: with a
  // radius of 0.5 it reaches from -0.5 to 0.5 in x and z. Height does not matter.
  const Vector3 local = place->ToLocal(point);
  return std::abs(local.x) <= unitColliderRadius && std::abs(local.z) <= unitColliderRadius;
}

// Own places are tried first and low numbers before high ones, so where squares overlap the first
// match wins. An empty place is a valid field, but one with an own NPC gives nothing, and the
// search ends there.
std::optional<HeroFormationAvatar::Field> HeroFormationAvatar::PointToIndex(Vector3 point) const {
  const AvatarScene* const scene = avatarScene();
  for (const bool isEnemy : {false, true}) {
    // Without a scene the count is 0, which keeps the loop from touching the null pointer.
    const int count = !scene ? 0 : static_cast<int>((isEnemy ? scene->enemyPos : scene->avatarPos).size());
    for (int pos = 0; pos < count; ++pos) {
      if (!IsOn(scene->PlaceOf(pos, isEnemy), point)) continue;
      const FormationHero* const hero = isEnemy ? nullptr : GetFormationHero(info_.selfHeroes, pos);
      return hero && hero->isNpc ? std::nullopt : std::optional(Field{pos, isEnemy});
    }
  }
  return std::nullopt;
}

// --- Rings under a finger -------------------------------------------------------------------------------------------

void HeroFormationAvatar::InitGuideEffect() {
  static constexpr const char* kRings[] = {"fx_ui/fx_jiaoxiaquan_blue", "fx_ui/fx_jiaoxiaquan_red"};
  // The index is the isEnemy flag that ShowEffectAtPos uses: 0 is the own side, 1 the enemy side.
  for (std::size_t side = 0; side < rings_.size(); ++side) {
    ParticleInstance* const ring = ParticleManager::GetInstance().GetParticleInstance(
        kRings[side], EParticleType::Static, LayerDefine::ObjectLayer);
    rings_[side] = ring;
    if (!ring) continue;
    ring->SetDuration(-1);
    ring->object().SetLayerOfAll(LayerDefine::EffectLayer);
    ring->transform().SetPosition({});
    ring->transform().SetRotation({});
  }
  HideAllGuideEffect();
}
void HeroFormationAvatar::ShowEffectAtPos(const Field& field) {
  const engine::Transform* const place = PlaceOf(field.pos, field.isEnemy);
  const Effect& ring = rings_[field.isEnemy];
  if (!ring || !place) return;
  ring->transform().SetPosition(place->position());
  ring->transform().SetRotation(place->rotation());
  // A ring that is already visible is only moved. Playing it on every move of the finger would
  // start it over each time.
  if (ring->object().activeSelf()) return;
  ring->object().SetActive(true);
  ring->Play();
}
void HeroFormationAvatar::HideAllGuideEffect() {
  for (const Effect& ring : rings_) {
    if (ring) ring->object().SetActive(false);
  }
}

// --- Press ----------------------------------------------------------------------------------------------------------

bool HeroFormationAvatar::IsRefusedByGuide(Vector3 point) {
  const AvatarScene* const scene = avatarScene();
  if (!isGuided_ || !scene) return false;
  for (int pos = 0; pos < std::ssize(scene->avatarPos); ++pos) {
    if (!IsOn(scene->PlaceOf(pos), point)) continue;
    // The script answers with the place that may be dragged. A press on place 2 asks about 3, and
    // any answer but 3 refuses it. Without a script the answer is 0, which matches no place. A
    // press beside the own places is not refused.
    const int allowed = luaBehaviour_ ? luaBehaviour_->CallFunction<int>("OnStartDragHero", pos + 1) : 0;
    if (allowed != pos + 1) return true;
  }
  return false;
}

void HeroFormationAvatar::OnPressDown(SceneObject&, Vector3 point) {
  ResetAllActorPosition(true);
  if (IsRefusedByGuide(point)) return;
  TakeTouchesOfInterface(true);
  // Opened even when nothing will be dragged, so that OnPressUp gives the touches back. Only
  // BeginDrag sets `from`; while it is below 0 the gesture moves nobody.
  press_ = PressDragData{.point = point};
  const auto field = PointToIndex(point);
  ActorInstance* const actor = field ? ActorAt(field->isEnemy, field->pos) : nullptr;
  const bool isDragable = field && (field->isEnemy ? bEnemyDragable : bSelfDragable);
  const bool isClickable = field && (field->isEnemy ? bEnemyClickable : bSelfClickable);
  // Dragging goes before clicking: on a draggable figure, a click is only recognised at the
  // release, by how little the finger moved.
  if (actor && isDragable) return BeginDrag(*field);
  if (!actor || !isClickable) {
    HideAllGuideEffect();
    if (actor && !field->isEnemy && luaBehaviour_) luaBehaviour_->CallFunction("ShowDragSelfErrorInfo");
    return;
  }
  if (luaBehaviour_) {
    luaBehaviour_->CallFunction<void>("OnClickClickableCharacter", field->pos + 1, field->isEnemy,
                                      GetActorUIPos(field->isEnemy, *actor));
  }
}

void HeroFormationAvatar::BeginDrag(const Field& field) {
  if (luaBehaviour_) luaBehaviour_->CallFunction("OnDragStartedcharacter");
  if (!press_) return;  // the script has hidden the board
  ShowEffectAtPos(field);
  // Both start out equal, so OnMove previews nothing until the finger reaches another place.
  press_->from = press_->to = field.pos;
  press_->isEnemy = field.isEnemy;
  CancelShowAttackTargetEffect();
  links_.ClearAttackLinkEffects();
}

// --- Move -----------------------------------------------------------------------------------------------------------

void HeroFormationAvatar::OnMove(SceneObject&, Vector3 point) {
  // A press that holds no figure leaves the move to a figure from the list.
  if (!press_ || press_->from < 0) {
    if (listDrag_) MoveListDrag(point);
    return;
  }
  ActorInstance* const actor = ActorAt(press_->isEnemy, press_->from);
  // Measured from where the press began, not from the last move, so a slow drag gets past the
  // limit too.
  if (actor && engine::Distance(point, press_->point) > kStill) {
    actor->transform().SetPosition(point);
    // The exchange makes OnPickUp go out once per press, at the first real movement.
    if (!std::exchange(press_->isMoved, true) && luaBehaviour_) {
      luaBehaviour_->CallFunction<void>("OnPickUp", press_->from + 1, press_->isEnemy);
    }
  }
  // OnPickUp may have hidden the board, and HideAvatarScene empties press_.
  if (!press_) return;
  const auto field = PointToIndex(point);
  if (!field || field->isEnemy != press_->isEnemy) return HideAllGuideEffect();
  ShowEffectAtPos(*field);
  // The preview is made only when the finger enters another place. Going back to the starting
  // place counts too and ends the swap, since from and to are then equal.
  if (field->pos == press_->to || !press_->isMoved || !actor) return;
  press_->to = field->pos;
  PreviewMove(*press_, *actor);
}

void HeroFormationAvatar::PreviewMove(const PressDragData& press, ActorInstance& actor) {
  const AvatarScene* const scene = avatarScene();
  if (!scene || (info_.selfHeroes.empty() && info_.enemyHeroes.empty())) return;
  // A copy: info_ keeps the real places until the script shows a changed formation.
  FormationHeroes heroes = info_.Heroes(press.isEnemy);
  for (FormationHero& hero : heroes) {
    GameDebugLog::Log(
        core::FormatText("===================================hero.pos: {0}  fromFormationPos: {1}  toFromationPos: {2}",
                         {hero.pos, press.from, press.to}));
    // Swaps the two places in one pass. For a drag from 1 to 4, the hero on 1 gets 4 and the one
    // on 4 gets 1; the `else` keeps a hero just moved to 4 from being sent back.
    if (hero.pos == press.from) {
      hero.pos = press.to;
    } else if (hero.pos == press.to) {
      hero.pos = press.from;
    }
  }
  TempMovecharacter(press.from, press.to, !press.isEnemy);
  links_.Show({*scene, actor.object(), press.to, !press.isEnemy, heroes, info_.Heroes(!press.isEnemy)});
}

void HeroFormationAvatar::EndSwap() {
  // Emptied before the figure is moved, so calling this again does nothing.
  const Ptr<ActorInstance> actor = std::exchange(swapped_, nullptr);
  if (actor) actor->transform().SetPosition(swappedFrom_);
}
void HeroFormationAvatar::TempMovecharacter(int fromPos, int toPos, bool isSelf) {
  // Undone first, so that at most one figure is displaced and swappedFrom_ is its position before
  // the swap. Dragging from 0 over 1 and then 2 sends the figure of 1 home before that of 2 goes
  // to 0.
  EndSwap();
  ActorInstance* const actor = fromPos == toPos ? nullptr : ActorAt(!isSelf, toPos);
  if (!actor) return;
  swapped_ = actor;
  swappedFrom_ = actor->transform().position();
  SetHome(*actor, fromPos, !isSelf);
}

// --- Release --------------------------------------------------------------------------------------------------------

void HeroFormationAvatar::OnPressUp(SceneObject&, Vector3 point) {
  if (!press_) return;  // somebody from the list: OnDestroyDragObj ends that
  // Taken out before the script is called, so whatever the script does finds no gesture open and
  // cannot end it twice.
  const PressDragData press = *std::exchange(press_, std::nullopt);
  TakeTouchesOfInterface(false);
  HideAllGuideEffect();
  if (press.from < 0) return;
  // The displaced figure goes home before the script hears of the result, because the swap was
  // only a preview.
  EndSwap();
  if (isGuided_) {
    FinishGuidedDrag(press);
  } else if (engine::Distance(point, press.point) < kStill) {
    Click(press.from, press.isEnemy);
  } else {
    Drop(press, point);
  }
  // Own figures go to the places that info_ now names. That picks up a dragged one that was left
  // under the finger.
  ResetAllActorPosition(true);
}

void HeroFormationAvatar::FinishGuidedDrag(const PressDragData& press) {
  // The script names the destination itself, counted from 1. An answer of 3 is passed on as 2, and
  // MoveAvatar reports it as 3 again.
  const int place = luaBehaviour_ ? luaBehaviour_->CallFunction<int>("OnStopDragHero") : 0;
  MoveAvatar(press.from, place - 1, press.isEnemy);
  CancelShowAttackTargetEffect();
  if (luaBehaviour_ && !listDrag_) luaBehaviour_->CallFunction<void>("ShowHeroAttackTarget", place, true);
  ClientEventManager::GetInstance().PushEvent(GEOnHeroFormationSuccess);
}

void HeroFormationAvatar::Drop(const PressDragData& press, Vector3 point) {
  const auto field = PointToIndex(point);
  // A drop beside the board or on the other side changes nothing; the figure returns to where it
  // came from.
  if (field && field->isEnemy == press.isEnemy) {
    MoveAvatar(press.from, field->pos, press.isEnemy);
  } else {
    SetActorToFormationPosition(press.from, press.isEnemy);
  }
}

// Moves no figure itself. It clears the attack marks and tells the script, which has to show the
// new formation.
bool HeroFormationAvatar::MoveAvatar(int fromPos, int toPos, bool bEnemy) {
  attacks_.Clear();
  if (luaBehaviour_) luaBehaviour_->CallFunction<void>("OnMovecharacter", fromPos + 1LL, toPos + 1LL, bEnemy);
  return true;
}
void HeroFormationAvatar::Click(int pos, bool isEnemy) {
  if (luaBehaviour_ && !isGuided_) luaBehaviour_->CallFunction<void>("OnClickcharacter", pos + 1, isEnemy);
  links_.ClearAttackLinkEffects();
}
void HeroFormationAvatar::SetActorToFormationPosition(int pos, bool isEnemy) {
  ActorInstance* const actor = ActorAt(isEnemy, pos);
  if (!actor) return;
  SetHome(*actor, pos, isEnemy);
  links_.FadeOut();
}

// --- Somebody from a list -------------------------------------------------------------------------------------------

void HeroFormationAvatar::OnGenerateDragObj(int heroId, const FormationHero& formationHero, bool bEnemy) {
  if (isGuided_ || !activeAndEnabled()) return;
  if (listDrag_) RemoveActor(listDrag_->actor);
  // Set before the figure is created, so the drag exists even if that fails. MoveListDrag and
  // OnDestroyDragObj both cope with a null actor, and the latter still returns the touches.
  listDrag_ = UIDragData{heroId, bEnemy, nullptr};
  TakeTouchesOfInterface(true);
  ActorInstance* const actor = CreateActor(formationHero.modelId, {}, LayerDefine::AvatarLayer, false, false);
  if (!actor) return;
  listDrag_->actor = actor;
  SetHome(*actor, formationHero.pos, bEnemy);  // where its badge is put, which then goes along
  // The first place of the side lends its rotation and scale. A model with a ui_scale of 1.2 on a
  // place scaled by 1.5 is shown at 1.8; without a config row the model counts as 1.
  if (const engine::Transform* const place = PlaceOf(0, bEnemy)) {
    const auto model = script::FindRow<Game::Config::ConfModel>(formationHero.modelId);
    actor->transform().SetRotation(place->rotation());
    actor->SetScale((model ? model->ui_scale() : 1) * place->localScale.x);
  }
  Play(*actor, GetDefaultAnimationName(formationHero), "");
  ShowHeroSubScript(*actor, formationHero, bEnemy);
  // Waits at the origin until the first move. MoveListDrag puts it there again while the finger is
  // over the list.
  actor->transform().SetPosition({});
}

void HeroFormationAvatar::MoveListDrag(Vector3 point) {
  if (!listDrag_->actor) return;
  if (AvatarScene::GetCurrentScreenPoint().y <= kBottomBand) return listDrag_->actor->transform().SetPosition({});
  listDrag_->actor->transform().SetPosition(point);
  const auto field = PointToIndex(point);
  field && field->isEnemy == listDrag_->isEnemy ? ShowEffectAtPos(*field) : HideAllGuideEffect();
}

void HeroFormationAvatar::OnDestroyDragObj() {
  const auto drag = std::exchange(listDrag_, std::nullopt);
  HideAllGuideEffect();
  if (drag && drag->actor) {
    // No point is handed over here, so the scene is asked what lies under the finger now.
    const auto [isHit, hit] = AvatarSceneManager::GetInstance().GetCurrentHit(LayerDefine::AvatarLayer);
    const auto field = isHit ? PointToIndex(hit.point) : std::nullopt;
    Side(drag->isEnemy)[kNowhere] = drag->actor;  // to be taken over by ShowAvatars: a new figure would come later
    if (field && luaBehaviour_) {
      luaBehaviour_->CallFunction<void>("OnPlaceHero", drag->heroId, field->pos + 1, field->isEnemy);
    }
    // If ShowAvatars ran during the call, it has emptied this entry, by adopting the figure or
    // removing it, and nothing is left to clear. Otherwise the figure is removed here, also when
    // it was dropped beside the board.
    ClearAvatar(drag->isEnemy, kNowhere);
  }
  TakeTouchesOfInterface(false);
}

// --- Others interfere -----------------------------------------------------------------------------------------------

void HeroFormationAvatar::OnGuide(bool isGuided) {
  isGuided_ = isGuided;
}
// Ends open gestures without waiting for a release. A figure from the list is treated as dropped
// where the finger is; one from the board goes home and counts as clicked, not as moved.
void HeroFormationAvatar::OnPaused() {
  engine::Log::Info("HeroFormationAvatar ======>OnApplicationPaused");
  if (listDrag_) OnDestroyDragObj();
  HideAllGuideEffect();
  links_.ClearOutgoing();
  const auto press = std::exchange(press_, std::nullopt);
  if (!press) return;
  TakeTouchesOfInterface(false);
  if (press->from < 0) return;
  EndSwap();
  if (ActorInstance* const actor = ActorAt(press->isEnemy, press->from)) SetHome(*actor, press->from, press->isEnemy);
  Click(press->from, press->isEnemy);
}
