#pragma once

#include <cstdint>
#include <functional>
#include <memory>

namespace PBProto {
enum class ESkillSlot : std::int32_t;
}

namespace Game::Logic::Entity {

class CharacterEntity;

class ISkillInfo {
 public:
  virtual ~ISkillInfo() = default;
  virtual int id() const = 0;
  virtual PBProto::ESkillSlot slot() const = 0;
  virtual bool IsCostRage() const = 0;
};

/// The skills of one character, as the character sees them.
class ISkillManager {
 public:
  using ESkillSlot = PBProto::ESkillSlot;

  virtual ~ISkillManager() = default;
  virtual void Update(float deltaTime) = 0;
  virtual ISkillInfo* AddSkill(int skillId, ESkillSlot slot) = 0;
  virtual ISkillInfo* GetSkill(int skillId) = 0;  // null when it has none
  virtual ISkillInfo* GetSkill(ESkillSlot slot) = 0;
  virtual double GetSkillCDEndTime(int skillId) const = 0;  // game time
  virtual bool IsInCommonCD() const = 0;
  virtual bool CastSkill(int skillId, int targetId) = 0;
  virtual bool CastSkill(ESkillSlot slot, int targetId) = 0;
  virtual void OnCastSkillSuccess(int skillId) = 0;

  /// Makes one for a character. Set by who builds the skills; until then nobody has any.
  static inline std::function<std::unique_ptr<ISkillManager>(CharacterEntity& owner)> make = [](CharacterEntity&) {
    return nullptr;
  };
  /// Loads what the effects of a skill need in idle battles.
  static inline std::function<void(CharacterEntity& owner, int skillId, ESkillSlot slot)> preloadEffects =
      [](CharacterEntity&, int, ESkillSlot) {};
};

}  // namespace Game::Logic::Entity
