#pragma once

#include <map>
#include <string>

#include "common/pools/pooled.h"
#include "engine/scene/routine.h"

namespace Game::Common {
class ParticleInstance;
}
namespace Game::Config {
class ConfBuff;
class ConfBuffPerform;
class ConfEffect;
}  // namespace Game::Config
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Buff {

class BuffInfo;

/// The effects that a character's buffs show on it. Buffs that show the same one share it; the last of them takes it
/// along.
class BuffEffects final : public engine::Object {
 public:
  using CharacterEntity = Entity::CharacterEntity;

  void SetCharacter(CharacterEntity* character) { character_ = character; }

  /// Shows what the rows of the buff name, one a frame on weak devices. A renewed buff holds what it has and may play
  /// it again.
  void Start(BuffInfo& buff, const Config::ConfBuff& row, bool isNew);
  /// Returns effects that nobody else holds to their pool.
  void Release(BuffInfo& buff);
  /// Scales an effect, if it is shown.
  void SetScale(const std::string& effectName, float scale);
  void Clear() { traces_.clear(); }

 private:
  struct Trace final : Common::PooledClassObject {
    engine::Ptr<Common::ParticleInstance> particle;
    int reference = 0;

    void OnRelease() override;
  };

  void Add(BuffInfo& buff, const std::string& effectName, const Config::ConfBuff& buffRow,
           const Config::ConfBuffPerform& perform, bool isNew);
  Common::ParticleInstance* Play(const BuffInfo& buff, const std::string& effectName, const Config::ConfEffect& row,
                                 bool segmented);
  /// Adds one effect a frame.
  static engine::Routine AddSlowly(engine::Ptr<BuffEffects> effects, engine::Ptr<BuffInfo> buff, bool isNew);

  engine::Ptr<CharacterEntity> character_;
  std::map<std::string, Common::Pooled<Trace>> traces_;
};

}  // namespace Game::Logic::Buff
