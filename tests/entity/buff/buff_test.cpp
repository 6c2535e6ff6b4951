/*
 * Puts buffs on characters of a test map and checks what they do to events, states, scale, rage,
 * particles and the model. A test writes its configuration rows first, then inserts, renews or
 * deletes buffs by id, and reads the result from the character or from what it has collected. The
 * particle manager, the event manager and the hardware level are shared by the whole process, so a
 * test counts particles across characters and has to leave the level as it found it.
 */
#include "entity/buff/buff_manager.h"
#include "entity/character_rage.h"
#include "entity/character_sheep_state.h"
#include "net/proto/enumerations.h"
#include "render/effects/particle_manager.h"
#include "render/quality/game_quality.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Buff {
namespace {

using Entity::CharacterEntity;
using enum PBProto::EBuffEffect;

// Keeps the hardware level from before the test and puts it back afterwards, because the level is
// static and one test lowers it.
class Buffs : public Entity::Map {
 protected:
  ~Buffs() override { GameQuality::mHardWareLevel = hardware_; }

  // The id names the buff on its carrier and the template names its row. InsertBuff takes the
  // attacker first, whereas here it comes last so that it can be left out. The time is fixed at 3.
  static void Put(CharacterEntity& character, int id, int templateId, int count = 1, int attackerId = 2) {
    character.buffMgr()->InsertBuff(attackerId, id, templateId, 3, count);
  }
  /// Makes a buff that has these effects on its carrier.
  static void Gives(int templateId, std::vector<PBProto::EBuffEffect> effects, const std::string& fields = "") {
    // Two effects a and b become "ban = {a,b,}"; Lua accepts the last comma. The extra fields
    // follow the closing brace directly, so they must bring their own leading comma.
    std::string ban;
    for (const auto effect : effects) ban += std::to_string(static_cast<int>(effect)) + ",";
    Row("ConfBuff", templateId, "keep_time = 3, ban = {" + ban + "}" + fields);
  }
  /// Makes a buff that shows an effect.
  static void Shows(int templateId, const std::string& effect, const std::string& fields = "") {
    // One number serves as the id of both rows, so the performid below finds this one.
    Row("ConfBuffPerform", templateId, "effect = {'" + effect + "'}");
    Row("ConfBuff", templateId, "keep_time = 3, performid = {" + std::to_string(templateId) + "}" + fields);
  }
  static std::size_t Effects() {
    return Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Player).size();
  }

 private:
  const QualityLevelType hardware_ = GameQuality::mHardWareLevel;
};

TEST_F(Buffs, ComeOnceAreRenewedAndGo) {
  CharacterEntity& hero = Add(Record(1));
  BuffManager& buffs = *hero.buffMgr();
  std::string heard;
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEBuffChanged, [&](const Common::ClientEvent& event) {
    const int id = event.GetParameter<int>(1);
    const BuffInfo* const buff = buffs.GetBuffInfo(id);
    // The third parameter picks the sign: 1 is added, 2 removed, 3 changed. The count is looked up
    // while the event runs, so it also shows whether the buff is still there at that moment.
    heard +=
        "0+-~"[event.GetParameter<int>(2)] + std::to_string(id) + "x" + std::to_string(buff ? buff->count : 0) + " ";
  });
  Gives(50, {BUFF_EFFECT_SILENT});
  Gives(51, {BUFF_EFFECT_BLOOD});
  Put(hero, 7, 50);
  // The id decides, not the template: buff 7 takes the new count of 3 but keeps template 50.
  Put(hero, 7, 51, 3);  // renews the first one
  EXPECT_EQ(buffs.GetBuffInfo(7)->templateId(), 50);
  buffs.UpdateBuff(2, 7, 5, 4);
  buffs.UpdateBuff(2, 8, 5, 4);  // nobody has it
  EXPECT_FLOAT_EQ(buffs.GetBuffInfo(7)->leftTime, 5);
  EXPECT_TRUE(buffs.IsControlled());
  EXPECT_FALSE(buffs.IsAbNormal());
  buffs.DeleteBuff(7);
  buffs.DeleteBuff(7);
  EXPECT_FALSE(buffs.IsControlled());
  // The removal still reads a count of 4, so it is announced before the buff is dropped. Neither
  // the update of the unknown buff 8 nor the second deletion of buff 7 is heard.
  EXPECT_EQ(heard, "+7x1 ~7x3 ~7x4 -7x4 ");

  Put(hero, 9, 9999);  // without a row it is only known
  EXPECT_TRUE(buffs.GetBuffInfo(9));
  hero.Clear();
  EXPECT_FALSE(hero.buffMgr()->GetBuffInfo(9));
}

TEST_F(Buffs, AnEffectLastsUntilNobodyGivesIt) {
  CharacterEntity& hero = Add(Record(1));
  // This is the attacker that Put names by default, so the taunt has somebody to point at.
  Add(Record(2, ECreatureType::Monster, EFightGroup::DEFENDER));
  BuffManager& buffs = *hero.buffMgr();
  Gives(50, {BUFF_EFFECT_AVOID_MOVE, BUFF_EFFECT_BE_TAUNT});
  Gives(51, {BUFF_EFFECT_AVOID_MOVE});
  // It has to be running, or the change to STAND would prove nothing.
  hero.SetCurrentStateId(ID::RUN);
  Put(hero, 1, 50);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
  EXPECT_EQ(buffs.GetTauntAttacker(), &Character(2));
  Put(hero, 2, 51);
  // Both buffs forbid moving but only the first taunts, so its end takes away the taunt and leaves
  // the ban until buff 2 goes as well.
  buffs.DeleteBuff(1);
  EXPECT_FALSE(buffs.CanMove());
  EXPECT_EQ(buffs.GetTauntAttacker(), nullptr);
  buffs.DeleteBuff(2);
  EXPECT_TRUE(buffs.CanMove());
}

// The winner stands second in the first and third case and first in the second one, so its place
// in the list cannot be what decides. Silence alone leaves the carrier standing.
TEST_F(Buffs, TheStrongestEffectDecidesWhatTheCarrierDoes) {
  const struct {
    std::vector<PBProto::EBuffEffect> effects;
    ID state;
  } cases[] = {
      {{BUFF_EFFECT_GIDDY, BUFF_EFFECT_FROZEN}, ID::FROZEN},
      {{BUFF_EFFECT_PETRIFY, BUFF_EFFECT_GIDDY, BUFF_EFFECT_IMMOBILIZE}, ID::PETRIFY},
      {{BUFF_EFFECT_FROZEN, BUFF_EFFECT_BUBBLE_FLOATING}, ID::BUBBLE_FLOATING},
      {{BUFF_EFFECT_IMMOBILIZE}, ID::PAUSE},
      {{BUFF_EFFECT_SILENT}, ID::STAND},
  };
  // The number is used for the character and for its row. A new character for each case keeps the
  // state of the last one out of the next.
  int id = 100;
  for (const auto& each : cases) {
    CharacterEntity& hero = Add(Record(++id));
    Gives(id, each.effects);
    Put(hero, 1, id);
    EXPECT_EQ(hero.currentStateId(), each.state) << id;
  }
}

TEST_F(Buffs, EveryInterruptionBreaksOffACast) {
  CharacterEntity& hero = Add(Record(1));
  Gives(50, {BUFF_EFFECT_INTERRUPT_SKILL});
  // The first buff is still there when the second one comes. The effect is therefore not new to
  // the carrier, and the cast must break off all the same.
  for (const int id : {1, 2}) {
    hero.SetCurrentStateId(ID::CAST_SKILL);
    Put(hero, id, 50);
    EXPECT_EQ(hero.currentStateId(), ID::STAND);
  }
}

TEST_F(Buffs, StacksMakeTheirCarrierGrowUpToALimit) {
  CharacterEntity& hero = Add(Record(1));
  Row("ConfBuff", 50, "iscontrol = 119, iscontrol_num = 1.5");
  Row("ConfBuff", 51, "iscontrol = 119, iscontrol_num = 0.5");
  Put(hero, 1, 50, 3);
  // Three stacks of 1.5 make 3.375, which is held at 2.
  EXPECT_FLOAT_EQ(hero.scale(), 2);
  Put(hero, 2, 51);
  // The limit applies to the final product: 3.375 * 0.5 = 1.6875. Had the first buff been cut to 2
  // beforehand, this would be 1.
  EXPECT_FLOAT_EQ(hero.scale(), 1.6875f);
  hero.buffMgr()->DeleteBuff(1);
  EXPECT_FLOAT_EQ(hero.scale(), 0.5f);
  hero.buffMgr()->ClearAllBuffs();
  EXPECT_FLOAT_EQ(hero.scale(), 1);
  Put(hero, 3, 51);
  hero.buffMgr()->Clear();
  EXPECT_FLOAT_EQ(hero.scale(), 1);
}

TEST_F(Buffs, OfTheLastFightAllowNoSkillInTheNext) {
  Gives(50, {});
  Row("ConfHeroStageSkill", 100100, "skill_active = 77");
  // The skill asks for buff template 50 with three stacks, which is just what Put supplies below.
  Row("ConfSkill", 77, "skill_enable_condition = 2, skill_enable_condition_param = '50,3'");
  CharacterEntity& hero = Add(Record(1));
  Put(hero, 7, 50, 3);
  EXPECT_TRUE(hero.rage().IsFull());
  // This adds the same id again, while the checks go on through the old reference. The character
  // must still be the one behind it and must have lost its buff, though its rage still works by
  // stacks.
  Add(Record(1));
  EXPECT_TRUE(hero.rage().isStacks());
  EXPECT_FALSE(hero.rage().IsFull());
}

TEST_F(Buffs, ShareTheirEffectsAndTakeThemAlong) {
  CharacterEntity& hero = Add(Record(1));
  // Writes the effect straight into the Lua table, which has to be loaded first.
  Run("require 'GameConfig/Data/ConfEffect' ConfEffect.tie = {id = 'tie', attach_on_target = 2}");
  Shows(50, "hit");
  Shows(51, "tie", ", effect_repeat = true, rule = 4");
  Put(hero, 1, 50);
  Put(hero, 2, 50);
  // Two buffs of one template show a single effect, and it stays until the second of them has
  // gone.
  EXPECT_EQ(Effects(), 1u);
  hero.buffMgr()->DeleteBuff(1);
  EXPECT_EQ(Effects(), 1u);
  hero.buffMgr()->DeleteBuff(2);
  EXPECT_EQ(Effects(), 0u);

  // What ties the carrier to an attacker exists once for each, and goes whoever has renewed the buff.
  Put(hero, 3, 51, 1, 2);
  // Attacker 4 renews the buff that attacker 2 has given, which adds a second tie. Deleting buff 3
  // has to remove both, not just that of the latest attacker.
  hero.buffMgr()->UpdateBuff(4, 3, 3, 1);
  EXPECT_EQ(Effects(), 2u);
  hero.buffMgr()->DeleteBuff(3);
  EXPECT_EQ(Effects(), 0u);
}

TEST_F(Buffs, GoAlsoWhenSomebodyAsksForMoreAtTheEndOfTheirEffects) {
  BuffManager& buffs = *Add(Record(1)).buffMgr();
  Shows(50, "hit");
  Shows(51, "heal");
  for (const int id : {50, 51}) buffs.InsertBuff(2, id, id, 3, 1);
  for (const auto& effect : Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Player)) {
    // Runs in the middle of the clean-up and asks for a new buff each time an effect ends. Nothing
    // of it may outlive the carrier.
    effect->OnParticleEnd.Add([&](const auto&) { buffs.InsertBuff(2, 7, 50, 3, 1); });
  }
  entities().RemoveEntity(1);
  EXPECT_EQ(Effects(), 0u);

  CharacterEntity& hero = Add(Record(2));
  Put(hero, 1, 50);
  // A copy of the list, since the deletion below changes the original.
  const auto shown = Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Player);
  // The carrier is removed while its own DeleteBuff is still at work, so hero must not be used
  // after that call.
  shown.front()->OnParticleEnd.Add([&](const auto&) { entities().RemoveEntity(2); });
  hero.buffMgr()->DeleteBuff(1);
  Put(Add(Record(3)), 1, 50);  // which are taken from the same pool
  EXPECT_EQ(Effects(), 1u);
}

TEST_F(Buffs, OnWeakDevicesEffectsComeOneByOneUnlessTheBuffHasEnded) {
  CharacterEntity& hero = Add(Record(1));
  // Must come before Put, which otherwise would not hold the effects back.
  GameQuality::mHardWareLevel = QualityLevelType::Low;
  Row("ConfBuffPerform", 50, "effect = {'hit', 'heal'}");
  Row("ConfBuff", 50, "performid = {50}");
  Put(hero, 1, 50);
  EXPECT_EQ(Effects(), 0u);
  Frames(1);
  EXPECT_EQ(Effects(), 1u);
  // Only the first of two effects has appeared. The second is still waiting and must not turn up
  // in the frames after the end.
  hero.buffMgr()->DeleteBuff(1);
  Frames(3);
  EXPECT_EQ(Effects(), 0u);
}

TEST_F(Buffs, ASheepTurnsBackWhenTheBuffEndsOrItDies) {
  CharacterEntity& hero = Add(Record(1));
  Gives(50, {BUFF_EFFECT_SHEEP});
  const auto isOwnModelShown = [&] { return hero.actorInstance()->GetActorObj()->activeSelf(); };
  Live(0.1f);  // its model is there
  // Counted once the character has its own model, so that the sheep is the only difference.
  const int alive = Entity::RecordingActor::alive;

  Put(hero, 1, 50);
  Live(0.1f);
  ASSERT_TRUE(hero.sheepState);
  EXPECT_EQ(Entity::RecordingActor::alive, alive + 1);
  EXPECT_FALSE(isOwnModelShown());
  hero.buffMgr()->DeleteBuff(1);
  Live(0.1f);
  EXPECT_FALSE(hero.sheepState);
  EXPECT_EQ(Entity::RecordingActor::alive, alive);
  EXPECT_TRUE(isOwnModelShown());

  Put(hero, 1, 50);
  Live(0.1f);
  hero.SetCurrentStateId(ID::DEATH);
  // Death turns it back at once, without a frame in between, although buff 1 is still there.
  EXPECT_FALSE(hero.sheepState);
  EXPECT_TRUE(isOwnModelShown());
  Put(hero, 2, 50);
  // With both buffs gone, buff 3 brings the effect afresh to a dead carrier, which is refused and
  // logged.
  hero.buffMgr()->DeleteBuff(1);
  hero.buffMgr()->DeleteBuff(2);
  Put(hero, 3, 50);
  EXPECT_FALSE(hero.sheepState);
  EXPECT_TRUE(log.Has("character was death. add sheep buff:1"));
}

}  // namespace
}  // namespace Game::Logic::Buff
