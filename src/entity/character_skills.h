#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace PBProto {
struct SkillInfoList_S2C;
enum class ESkillSlot : std::int32_t;
}  // namespace PBProto
namespace Game::Logic::Skill {
class SkillBase;
class SkillManager;
}  // namespace Game::Logic::Skill

namespace Game::Logic::Entity {

class CharacterEntity;

/// What a character can do, and whether it may do it now. It has no skills, and can be given none, before Begin.
class CharacterSkills {
 public:
  using ESkillSlot = PBProto::ESkillSlot;
  using SkillBase = Skill::SkillBase;

  explicit CharacterSkills(CharacterEntity& character);
  ~CharacterSkills();

  /// Begins without any skill.
  void Begin();
  /// Begins with those that the server lists.
  void Begin(const PBProto::SkillInfoList_S2C& list);
  /// Adds all of them, and begins when it has not yet.
  void AddAll(const std::vector<int>& skillIds);
  SkillBase* Add(int skillId);
  SkillBase* Add(int skillId, ESkillSlot slot);
  void Clear();

  SkillBase* Find(int skillId) const;  // null when there is none
  SkillBase* Find(ESkillSlot slot) const;
  /// Adds one that is asked for the first time.
  SkillBase* FindOrAdd(int skillId);
  Skill::SkillManager* manager() const { return manager_.get(); }  // null before Begin

  /// Whether it may be cast, and has cooled down.
  bool IsReady(int skillId) const;
  bool IsReady(ESkillSlot slot) const;
  /// Whether rage and buffs let it be cast.
  bool IsAllowed(int skillId) const;
  bool IsCoolingDown() const;  // all of them
  bool Cast(int skillId, int targetId);
  bool Cast(ESkillSlot slot, int targetId);
  /// Ends the skill that is being cast.
  void Interrupt();

  void Update();
  /// Builds them anew: another model may have other animations.
  void OnModelChanged();

 private:
  CharacterEntity& character_;
  std::unique_ptr<Skill::SkillManager> manager_;
};

}  // namespace Game::Logic::Entity
