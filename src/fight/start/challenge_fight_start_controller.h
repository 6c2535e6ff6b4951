#pragma once

#include "engine/scene/routine.h"
#include "fight/start/normal_fight_start_controller.h"

namespace engine {
class MeshRenderer;
class Renderer;
}  // namespace engine

/// The normal opening, on ground that shows both formations as glowing grids.
class ChallengeFightStartController final : public NormalFightStartController {
 public:
  static FightStartController& Make();

  bool AddEntity(CharacterEntity* entity) override;
  void Clear() override;

  static void Fields(auto& self, auto&& field) {
    NormalFightStartController::Fields(self, field);
    field("Effects", self.effects_);
    field("EffectFadeInTime", self.effectFadeInTime_);
    field("EffectFadeOutTime", self.effectFadeOutTime_);
    field("NormalEndAlpha", self.normalEndAlpha_);
    field("SpecularEndAlpha", self.specularEndAlpha_);
    field("EffectOffset", self.effectOffset_);
  }

 protected:
  void StartMove() override;
  void OnMoveComplete() override;

 private:
  enum Effect { kEnemyCell, kEnemyMarker, kOwnCell, kOwnMarker, kEliteMarker };
  using Renderers = std::vector<engine::Ptr<engine::Renderer>>;

  engine::Routine ShowFormations();
  engine::Routine ShowGrid(Renderers& grid, Effect cell, bool isMonsterSide, float height, bool isWeak);
  engine::Routine PreloadDeathEffects();
  /// Adds an invisible copy, and its renderers to the list.
  void AddEffect(Effect effect, engine::Vector3 place, Renderers& renderers);
  /// Fades them from one alpha to another, of 0 to 255.
  void Fade(const Renderers& renderers, float from, float to, float seconds, std::function<void()> whenDone = nullptr);
  void DestroyEffects();

  std::vector<engine::Ptr<engine::SceneObject>> effects_;  // see Effect
  float effectFadeInTime_ = 0.5f, effectFadeOutTime_ = 0.5f;
  float normalEndAlpha_ = 87, specularEndAlpha_ = 100;  // of cells and of markers
  engine::Vector3 effectOffset_{0, 0.01f, 0};

  std::vector<engine::Ptr<CharacterEntity>> heroes_, enemies_;
  std::vector<engine::Ptr<engine::SceneObject>> shown_;
  Renderers renderers_;  // of all that is shown
  engine::RoutineHandle formations_{};
};
