/*
 * Checks how long the effects of a skill stay on show, depending on how its cast ends. A client
 * with a real model and particles runs skill 7, whose effects have delays and lengths of their
 * own. Each test then ends the cast, by letting time pass, by a change of state or by another
 * cast, and compares what Shown finds in the particle manager. Effects outlast a cast that ran its
 * course, but go with one that was cut short.
 */
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/skill/freeze_frame_type.h"
#include "net/proto/scene_messages.h"
#include "render/effects/particle_manager.h"
#include "tests/support/client.h"

namespace Game::Logic::Skill {
namespace {

using Entity::CharacterEntity;
using ID = CharacterEntity::ID;

/// A hero whose skill 7 lasts a second and shows two effects: "hit" at once for 0.6 seconds, and "heal" after half a
/// second for 1.5.
struct SkillEffects : support::Client {
  SkillEffects() {
    Start();
    Run("require 'GameConfig/Data/ConfSkill' ConfSkill[7] = {id = 7, keep_time = 1, "
        "action_groups = {{animation_id = 7, single_action = {}}}}");
    // The lists effect and delay belong together by position: 'hit' has 0 and 'heal' has 0.5.
    Run("require 'GameConfig/Data/ConfSkillAnimation' ConfSkillAnimation[7] = {id = 7, skill_action = 'attack', "
        "effect = {'hit', 'heal'}, delay = {0, 0.5}}");
    PBProto::PBEntity record;
    record.entity_id = 1;
    record.template_id = 1001;
    record.hp = record.max_hp = record.max_rage = 100;
    record.run_speed = 4;
    hero = dynamic_cast<CharacterEntity*>(Entity::EntityManager::GetInstance().AddEntity(record, false, true, false));
    hero->skills().Begin();
    // The effects are to appear on the model, so no test begins before it has loaded.
    FramesUntil([&] { return hero->IsModelReady(); });
  }
  void Cast(int skillId = 7) {
    hero->SetCurrentStateId(ID::CAST_SKILL);
    dynamic_cast<Entity::FSM::CharacterStateCastSkill&>(*hero->characterStateManager().GetCurrentState())
        .CastSkill(skillId, 1, skillId, {}, EFreezeFrameType::NONE);
  }
  static std::vector<std::string> Shown() {
    std::vector<std::string> names;
    // Lists the names as the manager holds them, with the "_lod1" that loading adds. The order is
    // the manager's own, which matters when a test compares the whole list.
    for (const auto& each :
         Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::FreezeFrameSkill)) {
      names.push_back(each->effectName());
    }
    return names;
  }

  engine::Ptr<CharacterEntity> hero;
};
using Names = std::vector<std::string>;

TEST_F(SkillEffects, PlayOutWhenTheCastEnds) {
  Cast();
  // The first cast serves only to load the effects. In the second they are at hand, so the frames
  // counted below depend on the skill's times and not on loading.
  FramesUntil([&] { return hero->currentStateId() == ID::STAND && Shown().empty(); });  // now they are loaded
  Cast();
  EXPECT_EQ(Shown(), Names{"hit_lod1"});
  // After 0.75 seconds 'hit' is past its 0.6 and 'heal' has begun at 0.5. Six more frames make
  // 1.05, when the cast is over but 'heal' runs on until 0.5 + 1.5 = 2. The last thirty reach
  // 2.55.
  Frames(15, 0.05f);
  EXPECT_EQ(Shown(), Names{"heal_lod1"});
  Frames(6, 0.05f);
  EXPECT_EQ(hero->currentStateId(), ID::STAND);
  EXPECT_EQ(Shown(), Names{"heal_lod1"});
  Frames(30, 0.05f);
  EXPECT_EQ(Shown(), Names());
}

TEST_F(SkillEffects, EndWithACastThatIsCutShort) {
  // The number is how many effects may remain. Only 'hit' can be on show, as the end comes after
  // two frames, 0.1 seconds, before the delay of 'heal' is over.
  const std::pair<std::function<void()>, std::size_t> kCases[] = {
      {[&] { hero->skills().Interrupt(); }, 0},
      {[&] { hero->SetCurrentStateId(ID::STAND); }, 1},  // this one was not interrupted
      {[&] { hero->characterStateManager().SetCurrentID(ID::RUN, true); }, 0},
      {[&] { hero->SetCurrentStateId(ID::DEATH); }, 0},
  };
  for (const auto& [end, left] : kCases) {
    // Each case starts from a hero who stands and a screen without particles; otherwise what one
    // case left behind would be counted in the next.
    hero->characterStateManager().SetCurrentID(ID::STAND, true);
    Common::ParticleManager::GetInstance().ClearAll();
    Cast();
    Frames(2, 0.05f);
    end();
    EXPECT_NE(hero->currentStateId(), ID::CAST_SKILL);
    EXPECT_EQ(Shown().size(), left);
  }
}

/// In a fight the next skill may begin in the last frame of this one.
TEST_F(SkillEffects, DoNotOutliveTheirSkillWhenTheyLastAsLongAsIt) {
  Run("require 'GameConfig/Data/ConfEffect' ConfEffect.hit = {id = 'hit', attach_on_target = 2}");
  Cast();
  EXPECT_EQ(Shown(), Names{"hit_lod1"});
  // No frame lies between the two casts, so 'hit' must be taken away by the beginning of the next
  // skill and not by its own time.
  Cast(100101);
  EXPECT_EQ(std::ranges::count(Shown(), "hit_lod1"), 0);
}

}  // namespace
}  // namespace Game::Logic::Skill
