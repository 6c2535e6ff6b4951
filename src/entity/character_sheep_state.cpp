/*
 * Puts a separate sheep actor in place of a character's own model while a buff lasts. The
 * constructor asks for the actor, and the swap waits until that has loaded, so the character keeps
 * its own look until then. Update watches the buff and lets a character with a battle agent stray.
 * The buff's end, a death and a new Enter all lead to OnExit, which undoes the swap and gives the
 * object up.
 */
#include "entity/character_sheep_state.h"

#include "core/parse.h"
#include "engine/clock.h"
#include "engine/scene/graveyard.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "net/proto/enumerations.h"
#include "render/effects/follow_target.h"
#include "resources/assets/loader_status.h"
#include "script/config/general_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity {
namespace {

using script::FindRow;

constexpr int kSheep = 990003;  // a template, unless the sheet says otherwise

std::string Parameter(int id) {
  const auto row = FindRow<Config::ConfCommonParam>(id, false);
  return row ? row->param1() : "";
}

/// Shows or hides the character's own model, also one that is still to come.
void ShowOwnModel(const CharacterEntity& character, bool show) {
  ActorInstance* const actor = character.actorInstance();
  if (!actor) return;
  const bool isSeen = show && character.showState() != EntityShowState::Hide;
  actor->SetVisible(isSeen);
  // Its next animation, such as its death, may have yet to be loaded; until then it stands as it did.
  if (isSeen && actor->GetActorObj()) actor->GetActorObj()->SetActive(true);
}

}  // namespace

void CharacterSheepState::Enter(CharacterEntity& entity) {
  // OnExit also empties the character's pointer, so the old sheep is gone from it before the new
  // one is made.
  if (entity.sheepState) entity.sheepState->OnExit();
  entity.sheepState = std::make_unique<CharacterSheepState>(entity);
}

CharacterSheepState::CharacterSheepState(CharacterEntity& entity)
    : character_(entity),
      templateId_(core::TryParseNumber<int>(Parameter(1017)).value_or(kSheep)),
      effectPath_(Parameter(1018)),
      nextMoveTime_(engine::Clock::preciseTime()) {
  entity.OnDeathEvent.Add(engine::Bind<&CharacterSheepState::OnDeath>(this));
  InitActorInstance();
}

void CharacterSheepState::InitActorInstance() {
  const auto hero = FindRow<Config::ConfHero>(templateId_);
  const auto states = hero ? FindRow<Config::ConfFSMInfo>(hero->fsminfo_id(), false) : nullptr;
  if (states) animations_ = CharacterAnimations::Read(*states);
  if (!IActorSource::current) return;
  std::vector<std::string> names{"stand"};
  for (const auto& [state, name] : animations_) names.push_back(name);
  actor_ = IActorSource::current->CreateActorInstance(templateId_, names, true, Common::EPriorityLevel::Medium);
  if (actor_) actor_->AddLoadedCallBack(engine::Bind<&CharacterSheepState::OnLoaded>(this));
}

void CharacterSheepState::OnLoaded(ActorInstance& sheep) {
  ActorInstance* const actor = character_.actorInstance();
  // The buff may have ended, or the model gone, while the sheep was loading; then nothing is
  // swapped.
  if (!actor || !character_.IsInBuffState(PBProto::EBuffEffect::BUFF_EFFECT_SHEEP)) return;
  ShowOwnModel(character_, false);
  AttachEffect();
  sheep.SetVisible(true);
  sheep.SetScale(character_.scale());
  FollowTarget::FollowParticle(*actor, EBindNode::Base_Root, &sheep.rootTrans(), {}, true);
  PlayAnimation(character_.currentStateId() == ID::RUN ? ID::RUN : ID::STAND);
}

void CharacterSheepState::Update(float) {
  if (!character_.IsInBuffState(PBProto::EBuffEffect::BUFF_EFFECT_SHEEP)) return OnExit();
  const double now = engine::Clock::preciseTime();
  // The pause counts only after a move that began. One begun at 10 s lets the next start at 12 s;
  // after a failed try the next Update tries again.
  if (!character_.IsHaveBattleAgent() || (isRandomMove_ && now < nextMoveTime_)) return;
  isRandomMove_ = character_.RandomMove(randomRadius_);
  nextMoveTime_ = now + randomIdleTime_;
}

void CharacterSheepState::OnExit() {
  if (actor_ && IActorSource::current) IActorSource::current->RemoveInstance(*actor_, false);
  AttachEffect();
  ShowOwnModel(character_, true);
  Retire();  // deaths and loads do not reach it any more
  // Update or the death event may still be running in this object, so it is buried rather than
  // deleted here. The character's pointer is null at once.
  engine::Graveyard::Bury(std::exchange(character_.sheepState, nullptr));
}

void CharacterSheepState::AttachEffect() {
  if (!effectPath_.empty()) character_.effects().Play(effectPath_, 3, EAttachMode::Follow, 1);
}

void CharacterSheepState::PlayAnimation(ID stateId) {
  const auto found = animations_.find(stateId);
  if (actor_ && found != animations_.end()) actor_->PlayAnimation(found->second);
}

}  // namespace Game::Logic::Entity
