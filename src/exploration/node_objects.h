#pragma once

#include <unordered_map>

#include "exploration/map_effects.h"
#include "exploration/progress.h"

namespace Game::Logic::Exploration {

/// What stands on the open cells of a map: a figure for each thing, perhaps an effect of its own, and a mark below all
/// that the player has not done with. It follows the player's progress.
class NodeObjects {
 public:
  explicit NodeObjects(const MapGame& game) : game_(game) {}
  NodeObjects(const NodeObjects&) = delete;
  NodeObjects& operator=(const NodeObjects&) = delete;

  static inline const char* StandAnimationClipName = "stand";

  /// Listens to the game's events while `self`, which this is a part of, lives.
  void Begin(engine::Object& self);
  /// Shows what stands on all open cells.
  void InitMap();
  void Clear();
  /// Null where nothing stands.
  Entity::ActorInstance* FindActor(int nodeId) const;

  void OnAddUnLockNodes(const std::vector<int>& ids);
  void OnAddFinishedNodes(const std::vector<int>& ids);
  void OnReplaceNodeChanged(int id);

 private:
  enum ParticleType { State = 1, Interaction = 2 };
  using Effects = std::unordered_map<int, Effect>;  // by the ids of their cells

  bool isShown() const;
  void CreateNode(Location cell);
  void Create(const MapNode& node);
  /// Returns how it looks now; nothing when it has no look.
  std::optional<Look> FindLook(const MapNode& node) const;
  engine::Ptr<Entity::ActorInstance> MakeActor(const MapNode& node, const Look& look);
  void UpdateActor(const MapNode& node);
  void Change(const MapNode& node);
  void Remove(int nodeId);
  void AddParticle(int nodeId, Entity::ActorInstance& actor, const std::string& effectName, ParticleType type,
                   const std::string& offset);
  void RemoveParticle(int nodeId, ParticleType type);
  Effects& effects(ParticleType type) { return type == State ? stateEffects_ : interactionEffects_; }

  const MapGame& game_;
  std::unordered_map<int, engine::Ptr<Entity::ActorInstance>> actors_;  // by the ids of their cells
  Effects stateEffects_, interactionEffects_;
};

}  // namespace Game::Logic::Exploration
