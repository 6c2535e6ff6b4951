/*
 * Keeps the figures and effects on a map in step with the player's progress. InitMap builds all
 * open cells; after that, events about opened and finished nodes remove, rebuild or alter single
 * ones. CreateNode decides whether something stands on a cell, Create finds its look and makes the
 * figure, and Remove takes it away again. Figures, state effects and interaction marks lie in
 * three tables with node ids as keys, and a mark has to be removed separately from its figure.
 * Handlers read Progress, so it must be up to date before an event is sent.
 */
#include "exploration/node_objects.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/layer_define.h"
#include "core/format_text.h"
#include "entity/actor_instance.h"
#include "exploration/map_logic.h"

namespace Game::Logic::Exploration {

using Common::GameDebugLog;
using core::FormatText;
using Entity::ActorInstance;

void NodeObjects::Begin(engine::Object& self) {
  using Ids = std::vector<int>;
  // The handlers capture this, so the object must stay at its address while they are registered.
  game_.events.addFinishedNodes.Hear(&self, [this](const Ids& ids) { OnAddFinishedNodes(ids); });
  game_.events.addUnLockNodes.Hear(&self, [this](const Ids& ids) { OnAddUnLockNodes(ids); });
}

void NodeObjects::InitMap() {
  // The loop runs over a copy, so it stays valid even if the list of open cells changes while
  // figures are made.
  for (const Location cell : std::vector(game_.progress().GetUnLockNodes())) CreateNode(cell);
}

void NodeObjects::Clear() {
  // Effects end first, while the figures they were played on still exist. Each table is emptied
  // before its contents are ended, so a lookup made meanwhile finds nothing.
  for (Effects* const all : {&stateEffects_, &interactionEffects_}) {
    for (auto& [node, effect] : std::exchange(*all, {})) End(effect);
  }
  for (const auto& [node, actor] : std::exchange(actors_, {})) Common::IActorManager::Remove(actor);
}

ActorInstance* NodeObjects::FindActor(int nodeId) const {
  const auto found = actors_.find(nodeId);
  return found == actors_.end() ? nullptr : found->second.get();
}

/// Whether this game is on the screen: another one may be, whose events are partly the same.
bool NodeObjects::isShown() const {
  return game_.logic().isShown();
}

// --- One thing -------------------------------------------------------------------------------------------------------

void NodeObjects::CreateNode(Location cell) {
  const auto node = game_.progress().GetNodeData(cell.x, cell.z);
  if (!node) {
    return GameDebugLog::LogError(
        FormatText("[CreateNode] not found nodeData where x = {0}, z= {1}", {cell.x, cell.z}));
  }
  const Nature nature = game_.NatureOf(*node);
  // A thing that stays is shown whether finished or not, one that leaves only until it is
  // finished. Any other nature gets no figure here.
  const bool isThere = nature == Nature::Stays || (nature == Nature::Leaves && !game_.progress().IsFinished(cell));
  if (isThere) Create(*node);
}

// Chooses the look in order: a monster's comes from its object id, finished or not; other things
// use their original state until they are finished, then the finished one, if any.
std::optional<Look> NodeObjects::FindLook(const MapNode& node) const {
  const std::optional<ObjectState> state = game_.nodeMaps().GetState(node);
  if (!state) return std::nullopt;
  // FindKind cannot be null here, since GetState has already returned none for an unknown kind. A
  // monster therefore needs a readable state too, although its look does not come from it.
  if (game_.FindKind(node.ObjectType)->isMonster) return game_.sheets.monster(node.ObjectId);
  if (!game_.progress().IsFinished(node.GetLocation())) return game_.sheets.look(state->OriginalPhysicalState);
  const std::optional<int> finished = state->finished();
  return finished ? std::optional(game_.sheets.look(*finished)) : std::nullopt;
}

void NodeObjects::Create(const MapNode& node) {
  const std::optional<Look> look = FindLook(node);
  if (!look) return;
  // Refusing a second figure keeps the first from being overwritten in actors_, where Remove would
  // no longer find it.
  if (FindActor(node.Id)) return GameDebugLog::LogError(FormatText("add repeated where nodeId = {0}", {node.Id}));
  const engine::Ptr<ActorInstance> actor = MakeActor(node, *look);
  if (!actor) return;
  actors_[node.Id] = actor;
  // Only unfinished things get an interaction mark. When Change rebuilds a finished cell, this
  // return keeps the mark from coming back.
  if (game_.progress().IsFinished(node.GetLocation())) return;
  const bool isMonster = game_.FindKind(node.ObjectType)->isMonster;
  AddParticle(node.Id, *actor,
              isMonster ? CommonDefine::DangerInteractionParticleName : CommonDefine::SafeInteractionParticleName,
              Interaction, "");
}

engine::Ptr<ActorInstance> NodeObjects::MakeActor(const MapNode& node, const Look& look) {
  // Create calls this only after FindLook gave a look, which proves that the kind exists.
  const Kind& kind = *game_.FindKind(node.ObjectType);
  std::vector<std::string> preload;
  if (kind.isMonster || kind.nature == Nature::Person) preload.emplace_back(StandAnimationClipName);
  const auto made = Common::IActorManager::current
                        ? Common::IActorManager::current->CreateActorInstance(
                              look.model, preload, Common::LayerDefine::PlayerLayer, false, false)
                        : engine::Ptr<Common::IActorInstance>();
  // A missing manager, a failed creation and an instance of another class all end as null here;
  // only monsters log it.
  const engine::Ptr<ActorInstance> actor = dynamic_cast<ActorInstance*>(made.get());
  if (!actor) {
    if (kind.isMonster) {
      GameDebugLog::LogError(FormatText("create monster failed where node.objId = {0}, node.id = {1}, modelId = {2}",
                                        {node.ObjectId, node.Id, look.model}));
    }
    return nullptr;
  }
  actor->transform().SetPosition(game_.logic().PlaceOf(node.GetLocation()));
  actor->transform().SetLocalEulerAngles({0, look.angle, 0});
  actor->SetScale(look.scale);
  actor->PlayAnimation({.name = StandAnimationClipName, .transitionSeconds = 0}, {});
  // Monsters get no state effect, so they need no callback.
  if (kind.isMonster) return actor;
  // The effect waits until the figure is loaded. The callback receives the figure itself and so
  // does not need its entry in actors_, which Create writes only after this method returns. The
  // look is captured by value because the caller's is gone by then.
  actor->AddLoadedCallBack([&game = game_, id = node.Id, look](ActorInstance& loaded) {
    game.Tell(FormatText("add actor loaded where id = {0}", {id}));
    NodeObjects& objects = game.objects();
    if (look.effect.empty()) return;
    game.Tell(FormatText("add particle where id = {0}", {id}));
    objects.AddParticle(id, loaded, look.effect, State, look.effectOffset);
  });
  return actor;
}

// Takes away the figure and its state effect but leaves the interaction mark to the callers.
void NodeObjects::Remove(int nodeId) {
  const auto found = actors_.find(nodeId);
  if (found != actors_.end()) {
    // This reference keeps the figure alive after its entry is erased, so the effect can end
    // before the figure goes.
    const engine::Ptr<ActorInstance> actor = found->second;
    actors_.erase(found);
    RemoveParticle(nodeId, State);
    Common::IActorManager::Remove(actor);
    return;
  }
  const auto node = game_.progress().GetNodeData(nodeId);
  // A closed cell is expected to be empty, so only an open one without a figure is worth a
  // warning.
  if (node && game_.progress().IsUnLock(node->GetLocation())) {
    GameDebugLog::LogWarning(FormatText("remove nodeId = {0} not isExist", {nodeId}));
  }
}

// --- Effects ---------------------------------------------------------------------------------------------------------

void NodeObjects::AddParticle(int nodeId, ActorInstance& actor, const std::string& effectName, ParticleType type,
                              const std::string& offset) {
  const Effect effect = PlayOn(effectName, actor, Common::MathUtils::StringToVector3(offset));
  // Checked before the table is touched, because operator[] would otherwise leave an empty entry
  // for an effect that did not start.
  if (!effect) return;
  Effect& known = effects(type)[nodeId];
  if (!known) {
    known = effect;
  } else if (game_.isTalkative) {
    GameDebugLog::LogWarning(FormatText("add particle repeated where node id = {0}", {nodeId}));
  }
}

// Does nothing when there is no such effect, so callers need not ask first.
void NodeObjects::RemoveParticle(int nodeId, ParticleType type) {
  const auto found = effects(type).find(nodeId);
  if (found == effects(type).end()) return;
  // The effect is moved out before its entry is erased, and ended only when the table no longer
  // has it.
  Effect effect = std::exchange(found->second, nullptr);
  effects(type).erase(found);
  End(effect);
}

// --- The player's progress -------------------------------------------------------------------------------------------

void NodeObjects::OnAddUnLockNodes(const std::vector<int>& ids) {
  if (!isShown()) return;
  for (const int id : ids) {
    // Progress has already opened the cell, so calling Remove without a figure would log a warning
    // for each newly opened node.
    if (FindActor(id)) Remove(id);
    // AddParticle does not replace an effect it already knows, so the old mark must go before
    // CreateNode adds a new one. An id given twice thus still ends with one figure and one mark.
    RemoveParticle(id, Interaction);
    if (const auto node = game_.progress().GetNodeData(id)) CreateNode(node->GetLocation());
  }
}

void NodeObjects::OnAddFinishedNodes(const std::vector<int>& ids) {
  if (!isShown()) return;
  for (const int id : ids) {
    const auto node = game_.progress().GetNodeData(id);
    if (!node) continue;
    // Progress already counts the cell as finished, so a figure rebuilt here takes the finished
    // look.
    UpdateActor(*node);
    RemoveParticle(id, Interaction);
  }
}

void NodeObjects::OnReplaceNodeChanged(int id) {
  if (!isShown()) return;
  Remove(id);
  RemoveParticle(id, Interaction);
  // GetNodeData returns the node with its replacement, so CreateNode judges and shows the new
  // thing.
  if (const auto node = game_.progress().GetNodeData(id)) CreateNode(node->GetLocation());
}

void NodeObjects::UpdateActor(const MapNode& node) {
  const Nature nature = game_.NatureOf(node);
  // Things of other natures keep their figure as it is.
  if (nature == Nature::Stays) Change(node);
  if (nature == Nature::Leaves) Remove(node.Id);
}

/// Changes a cell to how it looks once it is finished.
void NodeObjects::Change(const MapNode& node) {
  const std::optional<ObjectState> state = game_.nodeMaps().GetState(node);
  if (!state) return;
  const std::optional<int> finished = state->finished();
  // Without a finished look there is nothing to show, so the figure goes.
  if (!finished) return Remove(node.Id);
  const Look before = game_.sheets.look(state->OriginalPhysicalState), after = game_.sheets.look(*finished);
  ActorInstance* const actor = FindActor(node.Id);
  const bool isComing = actor && !actor->IsModelAndAnmationLoaded();  // and would bring its old effect
  // Another model needs a new figure. Create asks FindLook again, which now gives the finished
  // look.
  if (before.model != after.model || isComing) {
    Remove(node.Id);
    return Create(node);
  }
  // With the same model only the effect is exchanged: from "a" to "b" the figure stays, "a" ends
  // and "b" starts. Equal effects, or no figure, leave nothing to do.
  if (before.effect == after.effect || !actor) return;
  RemoveParticle(node.Id, State);
  if (!after.effect.empty()) AddParticle(node.Id, *actor, after.effect, State, after.effectOffset);
}

}  // namespace Game::Logic::Exploration
