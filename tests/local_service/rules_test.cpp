/*
 * Pins down the rules of combat in numbers: damage and death, buffs with their stacking, ticks and
 * links, and the timing of skills and bullets. The tests add configuration rows of their own, make
 * fighters with Duel, and strike or cast. They then compare hit points, the buff layer of
 * attributes, or the order of the reported actions. Since a fighter has 1000 hit points and an
 * attack of 100, a damage factor of 1 costs 100. Rows have to be added before the skill or buff
 * that reads them is used.
 */
#include "local_service/fighters/bullet_manager.h"
#include "local_service/game_event_sys.h"
#include "local_service/rules/skill_operator.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"
#include "tests/local_service/fixture.h"

namespace Game::LocalService {
namespace {

using enum PBProto::EBuffEffect;
using enum PBProto::EFightActionType;
using enum PBProto::EFightDamageType;
using enum PBProto::EPropertyType;
using enum PBProto::ESkillSlot;

// Plain integers, so that they can be compared with the list that Told() returns.
constexpr int kCure = int(FIGHT_ACTION_CURE), kDead = int(FIGHT_ACTION_DEAD), kHurt = int(FIGHT_ACTION_HURT),
              kInsert = int(FIGHT_ACTION_INSERT_BUFF), kUpdate = int(FIGHT_ACTION_UPDATE_BUFF),
              kDelete = int(FIGHT_ACTION_DELETE_BUFF), kReflect = int(FIGHT_ACTION_BACK_DAMAGE);

void Hit(CCharacter& attacker, CCharacter& target, float damage) {
  // Goes past AttackTarget(), so defence and blocking play no part and the damage arrives as
  // given, apart from protections and links.
  CSkillOperator::ReduceHp(attacker, target, damage, 0, DAMAGE_TYPE_NORMAL_HIT);
}
float Buffed(const CCharacter& fighter) {
  // Reads the buff layer alone: the base attack of 100 is not in it, so a fighter without buffs
  // gives 0.
  return fighter.formulaAttr.GetAttr(PROPERTY_ATTACK_FIXED, ATTR_TYPE_BUFF);
}

// --- Damage -----------------------------------------------------------------------------------------------------

TEST_F(Duel, WhatAnAttackerIsGoodAtCountsTwice) {
  CCharacter &a = Attacker(), &b = Defender();
  // Duel pins these rates, so the bounds are opened first. The attacker's value counts once as an
  // attribute and once as the argument: 0.4 + 0.4 - 0.5 = 0.3 for hitting, and 0.4 - 0.1 - 0.1 =
  // 0.2 for blocking.
  FightConstParam::hitMin = 0.2f;
  FightConstParam::hitMax = 0.95f;
  FightConstParam::blockMax = 1;
  Set(a, PROPERTY_HIT, 0.4f);
  Set(b, PROPERTY_DODGE, 0.5f);
  EXPECT_FLOAT_EQ(CSkillOperator::GetHitRate(a, b, 0.4f), 0.3f);
  Set(a, PROPERTY_ACCURATE, 0.1f);
  Set(b, PROPERTY_BLOCK, 0.4f);
  EXPECT_FLOAT_EQ(CSkillOperator::GetBlockRate(a, b, 0.1f), 0.2f);
}

TEST_F(Duel, ABlowIsHolyDamagePlusWhatPassesTheDefence) {
  CCharacter& a = Attacker();
  Row("ConfSkill", 50, "keep_time = 1");
  Row("ConfAction", 50, "damage_type = 1, damage_act1 = 2, damage_act2 = 1, target = 5, number = 1");
  CSkillAction action;
  action.Init(50, 0, 1, a.skillMgr.AddSkill(50, SKILLSLOT_NORMAL), *script::FindRow<Config::ConfAction>(50));
  FightConstParam::blockCoeff = 0.5f;
  struct Case {
    float defence, holy, blocks, left;
  };
  // The bare blow is 2 * 100 = 200. A defence of 200 stops half of it; 400 stops all, so only the
  // 30 of holy damage arrive; 800 does not turn the blow into healing. A block halves it, and a
  // hugely negative defence ends at 0 hit points, not below.
  for (const Case& each : {Case{0, 0, 0, 800}, Case{200, 0, 0, 900}, Case{400, 30, 0, 970}, Case{800, 0, 0, 1000},
                           Case{0, 0, 1, 900}, Case{-100'000, 0, 0, 0}}) {
    CCharacter& target = Defender();
    Set(target, PROPERTY_DEFENCE_FIXED, each.defence);  // 400 is all that level 10 needs
    Set(a, PROPERTY_HOLY_DAMAGE, each.holy);
    FightConstParam::blockMin = FightConstParam::blockMax = each.blocks;
    CSkillOperator::AttackTarget(a, target, action);
    EXPECT_FLOAT_EQ(target.formulaAttr.hp, each.left) << each.defence;
  }
}

TEST_F(Duel, ABlowReachesWhomItsFighterHasWalkedUpTo) {
  for (const int skill : {100101, 100401}) {  // in a strip, and in a fan
    CCharacter& a = Attacker();
    // Both fighters come from the same template, so twice one radius is the gap between their
    // centres when they touch. A hundredth beyond the reach must still be hit, a tenth must not.
    const float reach = 2 * a.radius + a.skillMgr.AddSkill(skill, SKILLSLOT_NORMAL).distance;
    for (const float farther : {0.01f, 0.1f}) {
      CCharacter& b = Defender(reach + farther);
      a.CastSkill(skill, &b);
      Play(1.5f);
      EXPECT_EQ(b.formulaAttr.hp < 1000, farther < 0.1f) << skill << " from " << farther;
      // Removes the old target, so that the next blow has only the new one to find.
      b.Kill();
    }
    a.Kill();
  }
}

TEST_F(Duel, ALethalBlowIsAnnouncedBeforeItStrikes) {
  CCharacter &a = Attacker(), &b = Defender();
  Set(b, PROPERTY_BACK_DAMAGE, 0.5f);
  // Discards the reports of the fighters' creation.
  Told();
  float hpAtTheEvent = 0;
  CGameEventSys::GetInstance().AddEventHandler<CTriggerEvent>(
      CGameEventDef::Event_ActorDead, [&](CTriggerEvent& event) { hpAtTheEvent = event.target->formulaAttr.hp; });
  Hit(a, b, 1500);
  EXPECT_EQ(hpAtTheEvent, 1000);
  EXPECT_EQ(Told(), (std::vector<int>{kDead, kHurt, kReflect}));
  // Half of the 1000 that were really lost comes back, not half of the 1500 that were dealt.
  EXPECT_EQ(a.formulaAttr.hp, 500);
  Hit(a, b, 1500);  // the dead are not beaten again
  EXPECT_EQ(Told(), std::vector<int>());
  EXPECT_EQ(a.formulaAttr.hp, 500);
  Play(3);
  EXPECT_EQ(battle->count(PBProto::ID_DELETE_ENTITY), 1);
}

TEST_F(Duel, ProtectionsSaveFromDeath) {
  CCharacter &a = Attacker(), &b = Defender();
  b.formulaState.SetDenyDamageState(EDenyDamageType::DEATH, true);
  Hit(a, b, 100);
  // The blow of 100 was not lethal, so the protection is still unused.
  EXPECT_TRUE(b.formulaState.GetDenyDamageState(EDenyDamageType::DEATH));
  // Returns what was really lost: of 900 one point is left, and this uses the protection up. The
  // buff state below, in contrast, lasts until it is removed.
  EXPECT_EQ(b.ReduceHp(5000), 899);
  EXPECT_FALSE(b.formulaState.GetDenyDamageState(EDenyDamageType::DEATH));
  b.formulaState.AddBuffState(BUFF_EFFECT_AVOID_DEATH);
  Hit(a, b, 5000);
  EXPECT_EQ(b.formulaAttr.hp, 1);
  b.formulaState.RemoveBuffState(BUFF_EFFECT_AVOID_DEATH);
  EXPECT_EQ(b.ReduceHp(1), 1);
  EXPECT_TRUE(b.IsDeath());
}

TEST_F(Duel, LinkedFightersShareTheBlow) {
  CCharacter &a = Attacker(), &b = Defender(1), &quarter = Defender(2), &half = Defender(3);
  Row("ConfBuff", 50, "islink = 1, param = 0.25, react_pro = 1, keep_time = 9");
  Row("ConfBuff", 51, "islink = 1, param = 0.5, react_pro = 1, keep_time = 9, direction = 1");
  b.buffMgr.AddBuff(quarter, 50, true);
  b.buffMgr.AddBuff(half, 51, true);
  Hit(a, b, 800);
  // Each link lets its remainder through: 800 * 0.75 * 0.5 = 300 stay with b. The other 500 are
  // split in the ratio 0.25 to 0.5, giving 166.667 and 333.333.
  EXPECT_FLOAT_EQ(b.formulaAttr.hp, 1000 - 300);
  EXPECT_NEAR(quarter.formulaAttr.hp, 1000 - 166.667, 0.01);
  EXPECT_NEAR(half.formulaAttr.hp, 1000 - 333.333, 0.01);
  // Buff 51 has direction = 1, so half of a blow on its other end reaches b: 700 - 50.
  Hit(a, half, 100);  // this link goes both ways
  EXPECT_FLOAT_EQ(b.formulaAttr.hp, 650);
  quarter.Kill();
  // The dead partner still counts in the split: b takes 80 * 0.75 * 0.5 = 30, as if it lived.
  Hit(a, b, 80);  // its part is lost
  EXPECT_FLOAT_EQ(b.formulaAttr.hp, 620);
}

// --- Buffs ------------------------------------------------------------------------------------------------------

TEST_F(Duel, ABuffTakesBackWhatItGave) {
  CCharacter& a = Attacker();
  Row("ConfBuff", 50,
      "rank = 1, level = 1, rule = 1, react_pro = 1, keep_time = 10, single_time = 1, "
      "attlist = {{att = 31, num = 10}}");
  Row("ConfBuff", 51, "rank = 2, level = 1, rule = 1, react_pro = 1, keep_time = 3, attlist = {{att = 31, num = 7}}");
  a.buffMgr.AddBuff(a, 50, true);
  int finishedOf = 0;
  // Attached to the first buff object. That it fires only at the very end shows that adding the
  // buff again renews this object and does not finish it.
  a.buffMgr.buffs()[0]->OnFinishEvent.Add([&](CBuffInfo& buff) { finishedOf = buff.attackerId(); });
  EXPECT_EQ(Buffed(a), 0);  // begins with its first interval
  Play(2.1f);
  EXPECT_EQ(Buffed(a), 20);
  a.buffMgr.AddBuff(a, 50, true);  // takes back, and triggers with two from now on
  EXPECT_EQ(Buffed(a), 0);
  Play(1);
  EXPECT_EQ(Buffed(a), 20);
  Told();
  a.buffMgr.AddBuff(a, 51, true);
  a.buffMgr.AddBuff(a, 51, true);
  // The renewed buff gave 2 * 10 with its one interval since. Buff 51 has no interval and gives
  // its 7 at once, twice: 20 + 14.
  EXPECT_EQ(Buffed(a), 34);
  EXPECT_EQ(Told(), (std::vector<int>{kInsert, kUpdate}));
  EXPECT_EQ(finishedOf, 0);
  Play(12);
  EXPECT_EQ(finishedOf, a.id);
  EXPECT_EQ(Buffed(a), 0);
  EXPECT_EQ(a.buffMgr.buffs().size(), 0u);
}

TEST_F(Duel, BuffsOfOneRankMeetByTheirRule) {
  struct Case {
    int rule, level;
    std::vector<int> left;  // levels after a buff of that rule and level met levels 2 and 4
  };
  // Rule 0 always adds. Rules 1 and 2 add nothing here when the level is already present. Rule 3
  // removes level 2 when 3 arrives but nothing when 1 arrives, while rule 4 removes level 2 even
  // for a 1. The unknown rule 7 adds nothing, though AddBuff() still reports success.
  for (const Case& each : {Case{0, 2, {2, 4, 2}}, Case{1, 2, {2, 4}}, Case{1, 3, {2, 4, 3}}, Case{2, 4, {2, 4}},
                           Case{3, 3, {4, 3}}, Case{3, 1, {2, 4, 1}}, Case{4, 1, {4, 1}}, Case{7, 1, {2, 4}}}) {
    CCharacter& a = Attacker();
    const auto add = [&](int level, int rule) {
      // A separate id for each pair of rule and level: rule 3 with level 1 is 1031. Equal levels
      // under different rules are thus different buffs.
      const int id = 1000 + 10 * rule + level;
      Row("ConfBuff", id,
          "rank = 1, react_pro = 1, level = " + std::to_string(level) + ", rule = " + std::to_string(rule));
      EXPECT_EQ(a.buffMgr.AddBuff(a, id, true), EAddBuffResult::SUCCESS);
    };
    add(2, 0);
    add(4, 0);
    add(each.level, each.rule);
    // A frame passes before the list is read, so that buffs which were ended have left it.
    Play(0.05f);
    std::vector<int> levels;
    for (const auto& buff : a.buffMgr.buffs()) levels.push_back(buff->level);
    EXPECT_EQ(levels, each.left) << each.rule << " " << each.level;
  }
}

TEST_F(Duel, SirellesThornsAddUp) {
  CCharacter &a = Attacker(), &b = Defender();
  constexpr int kThorns = 3;
  for (int i = 0; i < 3; ++i) b.buffMgr.AddBuff(a, kThorns, true);
  Play(1.1f);
  EXPECT_FLOAT_EQ(b.formulaAttr.hp, 1000 - 3 * 20);
}

TEST_F(Duel, WoundsHurtAndSoupHealsAsOftenAsTheTextsSay) {
  constexpr int kThorns = 3, kSoup = 4, kFire = 5;
  CCharacter &a = Attacker(), &eats = Attacker(9), &bleeds = Defender(), &burns = Defender(5);
  for (const float frame : {0.037f, 0.021f, 1 / 15.0f, 0.15f}) {  // also on a slow machine
    // The same fighters serve every round, so their hit points are set back. The five seconds have
    // to outlast all three buffs, or the next round would stack on them.
    bleeds.formulaAttr.hp = burns.formulaAttr.hp = 1000;
    eats.formulaAttr.hp = 100;
    bleeds.buffMgr.AddBuff(a, kThorns, true);
    burns.buffMgr.AddBuff(a, kFire, true);
    eats.buffMgr.AddBuff(a, kSoup, true);
    Play(5, frame);
    EXPECT_FLOAT_EQ(bleeds.formulaAttr.hp, 1000 - 4 * 20) << frame;
    EXPECT_FLOAT_EQ(burns.formulaAttr.hp, 1000 - 6 * 15) << frame;
    EXPECT_FLOAT_EQ(eats.formulaAttr.hp, 100 + 4 * 40) << frame;
  }
}

TEST_F(Duel, WhoIsKilledGoesWhenTheClientHasHeardOfIt) {
  // Only the id is kept, because a reference would dangle once the fighter is removed.
  const int id = Attacker().id;
  Play(0.05f);
  CEntityManager& fighters = CEntityManager::GetInstance();
  fighters.GetEntity(id)->Kill();
  fighters.UpdateFrame(0);  // in the same frame
  EXPECT_TRUE(fighters.GetEntity(id));
  Play(0.05f);
  EXPECT_FALSE(fighters.GetEntity(id));
}

TEST_F(Duel, BorrowedAttributesComeBackUnlessTheLenderIsDead) {
  CCharacter &a = Attacker(), &b = Defender();
  Row("ConfBuff", 50, "react_pro = 1, keep_time = 3, single_time = 1, borrow_list = {{att = 31, num = 10}}");
  b.buffMgr.AddBuff(a, 50, true);
  Play(2.1f);
  EXPECT_EQ(Buffed(a), -20);
  EXPECT_EQ(Buffed(b), 20);
  Play(2);
  EXPECT_EQ(Buffed(a), 0);
  EXPECT_EQ(Buffed(b), 0);
  a.autoReborn = true;
  b.buffMgr.AddBuff(a, 50, true);
  Play(1.1f);
  Hit(b, a, 5000);
  Play(2.5f);
  // One interval had passed, so 10 were lent. The buff ran out while the lender was dead: the
  // borrower lost them, but they were not paid back.
  EXPECT_EQ(Buffed(a), -10);
  EXPECT_EQ(Buffed(b), 0);
  Play(1);  // but it begins its next life with all it has
  EXPECT_FALSE(a.IsDeath());
  EXPECT_EQ(Buffed(a), 0);
}

TEST_F(Duel, ABuffOnTheGroundHurtsWhoStandsThere) {
  CCharacter &a = Attacker(), &b = Defender(), &other = Defender(1.5f);
  Row("ConfBuff", 50,
      "effect_type = 3, react_pro = 1, keep_time = 1.5, single_time = 1, damage_type = 1, "
      "damage_act1 = 1, radiu = 2, number = 5, target = 4");
  EXPECT_EQ(b.buffMgr.AddBuff(a, 50, false), EAddBuffResult::SUCCESS);
  EXPECT_EQ(b.buffMgr.buffs().size(), 0u);
  // The place that carries the buff is an entity itself and is included here, which is why one
  // fewer remains at the end.
  const std::size_t before = CEntityManager::GetInstance().count();
  Play(2);
  EXPECT_EQ(b.formulaAttr.hp, 900);
  EXPECT_EQ(other.formulaAttr.hp, 900);
  // Only one away from the place and so within the radius of 2, yet the one who laid the buff is
  // spared.
  EXPECT_EQ(a.formulaAttr.hp, 1000);
  EXPECT_EQ(CEntityManager::GetInstance().count(), before - 1);  // the place is gone with its buff
}

TEST_F(Duel, ABuffThatKillsItsHolderHurtsTheOthersAsWell) {
  CCharacter &a = Attacker(), &b = Defender(), &other = Defender(1.5f);
  Row("ConfBuff", 50,
      "react_pro = 1, keep_time = 1, damage_type = 1, damage_act1 = 1, radiu = 2, number = 5, target = 4");
  // The buff has no interval and strikes for 100 as soon as it is added, so it kills its holder in
  // the middle of its own effect. The others in range must still get their share.
  b.formulaAttr.hp = 50;
  b.buffMgr.AddBuff(a, 50, false);
  EXPECT_TRUE(b.IsDeath());
  EXPECT_EQ(other.formulaAttr.hp, 900);
}

TEST_F(Duel, TheClientKnowsAPlaceBeforeItHearsOfItsBuff) {
  Row("ConfBuff", 50, "effect_type = 3, keep_time = 1");
  Row("ConfAction", 50, "target = 5, number = 1, bufflist = {{buff_target = 1, buff_pro = 1, buffid = '50'}}");
  Row("ConfSkill", 50, "keep_time = 1, action_groups = {{single_action = {50}, single_time = {0.1}}}");
  CCharacter &a = Attacker(), &b = Defender();
  a.skillMgr.AddSkill(50, SKILLSLOT_NORMAL);
  ASSERT_TRUE(a.CastSkill(50, &b));
  int latest = 0, buffed = 0;
  battle->onMessage = [&](int id) {
    // Remembers the newest entity announced. When the buff is reported, its target must be exactly
    // that one, or the client would hear of an entity it does not know yet.
    if (id == PBProto::ID_ADD_ENTITY) latest = battle->last<PBProto::AddEntity_S2C>(id).entity.front().entity_id;
    if (id != PBProto::ID_FIGHT_REPORT || battle->actions.back().action_type != FIGHT_ACTION_INSERT_BUFF) return;
    buffed = battle->actions.back().target_id;
    EXPECT_EQ(buffed, latest);
  };
  Play(0.3f);
  // Also proves that the report came at all, as buffed starts at 0.
  EXPECT_GT(buffed, b.id);
}

// --- Skills and bullets -----------------------------------------------------------------------------------------

TEST_F(Duel, ASkillEndsWithItsCaster) {
  Row("ConfAction", 50, "damage_type = 1, damage_act1 = 1, target = 5, number = 1");
  Row("ConfSkill", 50,
      "keep_time = 2, start_time = 0.3, cd = 9, action_groups = {{single_action = {50, 50}, "
      "single_time = {0.1, 0.1}}}");
  CCharacter &a = Attacker(), &b = Defender();
  a.skillMgr.AddSkill(50, SKILLSLOT_NORMAL);
  // With 10 hit points, the 100 that b reflects from the first blow are enough to kill the caster.
  a.formulaAttr.hp = 10;
  Set(b, PROPERTY_BACK_DAMAGE, 1);
  ASSERT_TRUE(a.CastSkill(50, &b));
  Play(1);
  EXPECT_TRUE(a.IsDeath());
  EXPECT_EQ(b.formulaAttr.hp, 900);                // the second action did not happen
  EXPECT_EQ(a.skillMgr.GetSkillCDEndTime(50), 0);  // nor did the wind-up end
}

TEST_F(Duel, ASkillCoolsDownAfterItsWindUpHoweverLongAFrameTakes) {
  Row("ConfSkill", 50, "keep_time = 0.5, start_time = 0.4, cd = 9");
  // With frames of 0.3 the second step, from 0.3 to 0.6, passes both the end of the wind-up at 0.4
  // and that of the skill at 0.5. The cool-down must begin all the same.
  for (const float frame : {0.05f, 0.3f}) {
    CCharacter& a = Attacker();
    a.skillMgr.AddSkill(50, SKILLSLOT_NORMAL);
    ASSERT_TRUE(a.CastSkill(50, nullptr));
    Play(0.6f, frame);
    EXPECT_FALSE(a.IsCanUseSkill(50)) << frame;
  }
}

TEST_F(Duel, OnlyTheSecondActionOfSomeSkillsCounts) {
  // A single hit by action 50 would cost 100, so a loss of 60 can only come from six hits of
  // action 51.
  Row("ConfAction", 50, "damage_type = 1, damage_act1 = 1, target = 5, number = 1");
  Row("ConfAction", 51, "damage_type = 1, damage_act1 = 0.1, target = 5, number = 1");
  Row("ConfSkill", 50,
      "keep_time = 0.5, end_type = 1, action_groups = {{single_action = {50, 51, 50}, "
      "single_time = {0, 0.22, 0}}}");
  CCharacter &a = Attacker(), &b = Defender();
  a.skillMgr.AddSkill(50, SKILLSLOT_NORMAL);
  a.CastSkill(50, &b);
  Play(1);
  EXPECT_FLOAT_EQ(b.formulaAttr.hp, 1000 - 6 * 10);  // on every update from 0.25 to 0.5
}

TEST_F(Duel, CommonCoolDownsQueueUp) {
  Row("ConfSkill", 50, "cd = 2.7, common_cd = 3");
  Row("ConfSkill", 51, "cd = 0.4, common_cd = 3");
  CCharacter& a = Attacker();
  a.skillMgr.AddSkill(50, SKILLSLOT_RUSH);
  a.skillMgr.AddSkill(51, SKILLSLOT_ACTIVE);
  const double start = engine::Clock::preciseTime();
  a.CastSkill(50, nullptr);
  EXPECT_FALSE(a.CastSkill(50, nullptr));
  // The 2.7 seconds are reported as 2000 and the 0.4 below as 0: fractions of a second are cut
  // off.
  EXPECT_EQ(battle->last<PBProto::SkillCDInfo_S2C>(PBProto::ID_FIGHT_SKILLCD).left_time, 2000);
  Play(1);
  a.CastSkill(51, nullptr);  // the common one does not hold it back
  EXPECT_EQ(battle->last<PBProto::SkillCDInfo_S2C>(PBProto::ID_FIGHT_SKILLCD).left_time, 0);
  // The second skill was cast a second later, yet its 3 are added to the end of the first: 3 + 3
  // from the start, not 1 + 3.
  EXPECT_NEAR(a.skillMgr.GetCommonCdEndTime(), start + 6, 1e-3);
  // Takes more than the 1.7 seconds that are left, which simply makes the skill ready. The common
  // cool-down is still running and does not prevent the cast.
  a.skillMgr.SubSkillCdTime(SKILLSLOT_RUSH, 5);
  EXPECT_TRUE(a.CastSkill(50, nullptr));
}

TEST_F(Duel, BulletsBounceAndEndWhenTheirCasterHasLeft) {
  Row("ConfAction", 50,
      "bullet_type = 1, damage_type = 1, damage_act1 = 1, target = 4, number = 1, range_element1 = 9, "
      "range_element2 = 360, istan = 1, tan_radius = 5, tan_max = 1, tan_add = 0.5");
  Row("ConfSkill", 50, "keep_time = 0.2, action_groups = {{single_action = {50}, single_time = {0}}}");
  CCharacter &a = Attacker(), &b = Defender(1), &c = Defender(2);
  a.skillMgr.AddSkill(50, SKILLSLOT_NORMAL);
  const auto shoot = [&] {
    a.CastSkill(50, &b);
    Play(0.1f);
    // Searched from the back, because the second shot must not find the bullet of the first.
    const auto shot = std::find_if(battle->actions.rbegin(), battle->actions.rend(),
                                   [](const auto& action) { return action.action_type == FIGHT_ACTION_ADD_BULLET; });
    return CBulletManager::GetInstance().GetBullet(shot->int_param.at(1));
  };
  CBullet* bullet = shoot();
  ASSERT_TRUE(bullet);
  // Called by hand instead of waiting for the flight. The first hit does 100 and sends the bullet
  // on to c, where tan_add makes it 150. With tan_max = 1 there is no further bounce, and the
  // bonus must not stay on the caster.
  bullet->Hit();
  EXPECT_EQ(b.formulaAttr.hp, 900);
  EXPECT_EQ(bullet->targetId(), c.id);
  bullet->Hit();
  EXPECT_FLOAT_EQ(c.formulaAttr.hp, 850);  // a bounce adds to the damage
  EXPECT_TRUE(bullet->IsFinished());
  EXPECT_EQ(a.formulaAttr.All(PROPERTY_DAMAGE_ADD), 0);

  bullet = shoot();
  ASSERT_TRUE(bullet);
  a.Kill();
  // Lets the dead caster be removed, so that the bullet outlives it. The hit must then neither
  // hurt b nor give energy to the newcomer.
  Play(0.1f);
  CCharacter& next = Attacker();  // takes the place of the one who shot
  bullet->Hit();
  EXPECT_EQ(b.formulaAttr.hp, 900);
  EXPECT_TRUE(bullet->IsFinished());
  EXPECT_EQ(next.formulaAttr.rage(), 40);  // as it began
}

}  // namespace
}  // namespace Game::LocalService
