#pragma once

#include <vector>

#include "entity/entity_kinds.h"

namespace Game::Logic::Entity {

/// Stays unseen until somebody asks for its birth, which waits until all that it shows is loaded.
class WorldBossEntity final : public BossEntity {
 public:
  /// Calls back when the birth begins, which may be at once.
  void TryPlayBirthAnimation(engine::Delegate<> playCallback);

  ESkillSlot GetSkillSlotFromConf(int skillId) const override;
  void Clear() override;

 protected:
  void InitSheetData(int customModelId) override;
  void CreateActorInstance() override;
  void OnModelLoaded(ActorInstance& actorInstance) override;

 private:
  void LoadBirthEffect(const std::string& name);
  bool IsLoading() const;
  void BeBornWhenReady();
  void PlayBirth();

  std::vector<engine::Ptr<Common::ParticleInstance>> birthEffects_;
  std::vector<engine::Delegate<>> waiting_;  // for the birth
};

}  // namespace Game::Logic::Entity
