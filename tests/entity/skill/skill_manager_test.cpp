/*
 * Checks what a character's skill manager permits, remembers and chooses: requests to cast,
 * cooldowns, slots, and which targets are found and in what order. The fixture puts the hero at 0
 * and the enemy at 5 on the x axis, and a local handler collects each request that would go to the
 * server. A permitted cast thus shows itself by its return value and by one more request, while
 * the hero's state does not change. The last tests cover skills that are replaced during their own
 * creation and the selected target that disappears.
 */
#include "entity/skill/skill_manager.h"

#include "entity/character_rage.h"
#include "entity/character_skills.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/target_manager.h"
#include "fight/action_report_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/enumerations.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Skill {
namespace {

using Entity::CharacterEntity;
using Entity::ECreatureType;
using PBProto::ESkillRuleType;
using PBProto::ESkillSlot;

/// A hero with normal skill 100101 and active skill 100102, and whom it may meet. What it asks of the server is kept.
struct Skilled : Entity::Map {
  // The local service lets the handler receive the client's messages without a connection. It
  // copies each request, so a test may read it long after the handler has returned.
  Skilled() {
    auto& net = Common::Net::NetManager::GetInstance();
    net.enableLocalService = true;
    net.RegisterClientMsgHandler<PBProto::UseSkill_C2S>(
        PBProto::ID_FIGHT_USESKILL,
        [this](int, const PBProto::UseSkill_C2S* request) { requests.push_back(*request); });
    hero.skills().AddAll({100101, 100102});
  }
  // Mode 1 makes the character one that fights; a test that wants a bystander sets mode 0
  // afterwards.
  CharacterEntity& AddAt(int id, float x, Common::EFightGroup group) {
    CharacterEntity& character = Add(Record(id, ECreatureType::Hero, group));
    character.SetPosition({x, 0, 0});
    character.SetModes(1);
    return character;
  }

  CharacterEntity& hero = AddAt(1, 0, Common::EFightGroup::ATTACKER);
  CharacterEntity& enemy = AddAt(2, 5, Common::EFightGroup::DEFENDER);
  SkillManager& skills() { return *hero.skills().manager(); }
  std::vector<PBProto::UseSkill_C2S> requests;
};

TEST_F(Skilled, ACastIsARequestThatMakesSense) {
  EXPECT_TRUE(hero.skills().Cast(100101, 2));
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_EQ(requests[0].attacker_id, 1);
  EXPECT_EQ(requests[0].target_pos->x, 5);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);  // nothing is shown before the report says so

  EXPECT_FALSE(hero.skills().Cast(100102, 2));  // without rage
  hero.rage().Set(100);
  EXPECT_TRUE(hero.skills().Cast(100102, 2));
  EXPECT_FALSE(hero.skills().Cast(100101, 99));
  // The skill's own cooldown of 2 seconds and no shared one. It must refuse now and allow again
  // after 2.05.
  skills().ChangeSkillCDTime(100101, 2, 0);
  EXPECT_FALSE(hero.skills().Cast(100101, 2));
  Live(2.05f);
  EXPECT_TRUE(hero.skills().Cast(100101, 2));
  hero.SetCurrentStateId(ID::CAST_SKILL);
  EXPECT_FALSE(hero.skills().Cast(100101, 2));
  hero.SetCurrentStateId(ID::STAND);
  enemy.SetCurrentStateId(ID::DEATH);
  EXPECT_FALSE(hero.skills().Cast(100101, 2));
  // Three casts were allowed: the first, the one with full rage, and the one after the cooldown.
  // Those refused for rage, an unknown target, the cooldown, a running cast or a dead target have
  // sent nothing.
  EXPECT_EQ(requests.size(), 3u);
}

TEST_F(Skilled, ScriptsAskForTheSkillsOfACharacter) {
  // Two seconds for the skill itself and one that all skills share. So the script finds the
  // skill's end later than the common one, and exactly 1 second left, as no time has passed.
  skills().ChangeSkillCDTime(100101, 2, 1);
  Run(R"(
    local hero = Game.Logic.Entity.EntityManager.instance:GetEntity(1)
    local skills, normal = hero.skillMgr, hero.skillMgr:GetSkill(100101)
    assert(normal and skills:GetSkillDict()[100101] == normal and not skills:GetSkill(7))
    assert(normal.id == 100101 and normal.slot == 1 and normal.character == hero and skills:GetSkill(1) == normal)
    assert(skills:GetSkillCDEndTime(100101) > skills.commonCDEndTime and skills:GetSkillCommonCDLeftSeconds() == 1)
    assert(skills:SelectAttackTarget(hero.position, normal, true).entityId == 2)
    assert(not skills:SelectAttackTarget(hero.position, normal, true, {2}))
    assert(not skills:CastSkill(100101, 2))
    hero.rage = 100
    assert(hero:IsCanUseSkill(2) and not hero:IsCanUseSkill(1) and not hero:IsCanUseSkill(3))  -- by their slots
    assert(hero:GetSkill(5).slot == 0 and not hero:IsCanUseSkill(0))  -- 0 is no skill, not one without a slot
    local buffs = hero.buffMgr
    buffs:InsertBuff(2, 5, 9999, 3, 2)
    assert(buffs:GetBuffInfo(5).count == 2 and not buffs:IsInBuffState(PBProto.EBuffEffect.BUFF_EFFECT_IMMOBILIZE))
    reached = true
  )");
  // The global reached is set by the last line of the script above. If one of its asserts fails,
  // that line is not run and this one fails too, which the log then shows.
  Run("assert(reached)");
  EXPECT_FALSE(log.Has("assert"));
}

TEST_F(Skilled, TheSharedCooldownAddsUpAndPassiveSkillsWaitForIt) {
  // The shared parts are added and not merely compared: 1 + 0.5 = 1.5, where the longer of the two
  // would give 1.
  skills().ChangeSkillCDTime(100101, 1, 1);
  skills().ChangeSkillCDTime(100102, 1, 0.5f);
  EXPECT_FLOAT_EQ(skills().GetSkillCommonCDLeftSeconds(), 1.5f);
  EXPECT_TRUE(hero.skills().IsCoolingDown());
  hero.rage().Set(100);
  skills().SetWaitCastPassiveSkill(100101, 2);
  // 1.4 seconds are within the shared 1.5, and 0.2 more are beyond it. Even then the waiting skill
  // holds back while rage is full; at 99 it is sent.
  Live(1.4f);
  EXPECT_TRUE(requests.empty());
  Live(0.2f);
  EXPECT_TRUE(requests.empty());  // full rage is for something else
  hero.rage().Set(99);
  Live(0.1f);
  EXPECT_EQ(requests.size(), 1u);
}

TEST_F(Skilled, SlotsHoldTheirLatestSkill) {
  Row("ConfSkill", 5, "distance = 3, action_groups = {}");
  // The actions hold a zero, a negative number and a number with a fraction point. Reading and
  // casting them must not fail, and the skill counts as finished at once.
  Row("ConfPassive", 6, "action_list = {{action = 0}, {action = -1}, {action = 3.0}}");
  const SkillBase* const normal = skills().AddSkill(5, ESkillSlot::SKILLSLOT_NORMAL);
  EXPECT_EQ(skills().GetSkill(ESkillSlot::SKILLSLOT_NORMAL), normal);
  EXPECT_EQ(skills().AddSkill(6, ESkillSlot::SKILLSLOT_NULL)->skillType(), PBProto::ESkillType::SKILL_TYPE_PASSIVE);
  // Adding skill 5 again under another slot moves it, so the normal slot must be empty afterwards
  // and not still point to it.
  skills().AddSkill(5, ESkillSlot::SKILLSLOT_ACTIVE);
  EXPECT_EQ(skills().GetSkill(ESkillSlot::SKILLSLOT_NORMAL), nullptr);
  skills().AddSkill(6, ESkillSlot::SKILLSLOT_PASSIVE);
  EXPECT_EQ(skills().GetSkill(ESkillSlot::SKILLSLOT_PASSIVE), nullptr);  // there may be several
  skills().GetSkill(6)->CastSkill(2, 100101);
  EXPECT_TRUE(skills().GetSkill(6)->IsFinished());
}

TEST_F(Skilled, TargetsAreInRangeOrElseTheNearest) {
  AddAt(3, 9, Common::EFightGroup::DEFENDER);
  AddAt(4, 1, Common::EFightGroup::ATTACKER);
  // At x = 1 and of the enemy's group, number 5 would be nearer than the others. It is missing
  // from all results below because its mode is 0.
  AddAt(5, 1, Common::EFightGroup::DEFENDER).SetModes(0);  // does not fight
  const auto search = [&](int skillId, bool isFirst, std::vector<int> blackList = {}) {
    std::vector<int> ids;
    for (const CharacterEntity* each :
         SkillManager::SearchTargetsInSkillAttackRange(hero, *skills().GetSkill(skillId), isFirst, blackList)) {
      ids.push_back(each->entityId());
    }
    return ids;
  };
  // Each skill's number is also its target value, so search(4, ...) asks for opponents, search(2,
  // ...) for others of the hero's own group, and search(3, ...) for that group with himself.
  for (const int target : {2, 3, 4, 1}) Row("ConfSkill", target, "distance = 3.6, target = " + std::to_string(target));
  for (const int target : {2, 3, 4, 1}) skills().AddSkill(target, ESkillSlot::SKILLSLOT_NULL);
  using Ids = std::vector<int>;
  EXPECT_EQ(search(4, false), Ids{2});
  // With isFirst the reach does not limit the search: number 3 is included at x = 9 although the
  // skill's distance is 3.6.
  EXPECT_EQ(search(4, true), (Ids{2, 3}));
  EXPECT_EQ(search(4, false, {2}), Ids{3});  // out of range
  // The fallback to the nearest also respects the black list, so with both opponents on it nobody
  // is left.
  EXPECT_EQ(search(4, false, {2, 3}), Ids());
  EXPECT_EQ(search(2, false), Ids{4});
  EXPECT_EQ(search(3, false), (Ids{1, 4}));
  EXPECT_EQ(search(1, false), Ids());
  EXPECT_EQ(skills().SelectAttackTarget({}, *skills().GetSkill(100102), false), &hero);  // for itself
}

TEST_F(Skilled, RulesSayWhoComesFirst) {
  CharacterEntity& weak = AddAt(3, 9, Common::EFightGroup::DEFENDER);
  CharacterEntity& strong = AddAt(4, 2, Common::EFightGroup::DEFENDER);
  PBProto::PBEntity record = Record(5, ECreatureType::Hero, Common::EFightGroup::DEFENDER);
  record.template_id = 1005;  // a mage
  CharacterEntity& mage = Add(record);
  mage.SetPosition({7, 0, 0});
  weak.hp = 10;
  // More than 32 bits can hold, and its lower 32 bits are all zero. A comparison that cut the
  // number down would take the strongest for the weakest.
  strong.hp = std::int64_t(1) << 40;
  strong.attack = 9;
  // A negative value has to sort below the others; read as unsigned it would be the largest of
  // all.
  mage.attack = -1;
  // Distances from the origin are 2 for number 4, 5 for 2, 7 for 5 and 9 for 3. Where two are
  // equal in what a rule compares, such as 2 and 5 in hit points, the nearer one comes first.
  const std::pair<ESkillRuleType, std::vector<int>> kCases[] = {
      {ESkillRuleType::SKILL_RULE_NEAREST, {4, 2, 5, 3}},    {ESkillRuleType::SKILL_RULE_FAREST, {3, 5, 2, 4}},
      {ESkillRuleType::SKILL_RULE_FASHI, {5, 4, 2, 3}},      {ESkillRuleType::SKILL_RULE_MIN_HP, {3, 2, 5, 4}},
      {ESkillRuleType::SKILL_RULE_MAX_HP, {4, 2, 5, 3}},     {ESkillRuleType::SKILL_RULE_MAX_ATTACK, {4, 2, 3, 5}},
      {ESkillRuleType::SKILL_RULE_MIN_ATTACK, {5, 2, 3, 4}},
  };
  for (const auto& [rule, order] : kCases) {
    // The list is made anew for each rule because the sorting works in place, and one rule's order
    // would otherwise be the next one's input.
    std::vector<CharacterEntity*> found{&enemy, &weak, &strong, &mage};
    SkillManager::SortBySkillRule({}, found, rule);
    std::vector<int> ids;
    for (const CharacterEntity* each : found) ids.push_back(each->entityId());
    EXPECT_EQ(ids, order) << static_cast<int>(rule);
  }
}

TEST_F(Skilled, MayAllEndWhileOneMakesWay) {
  Fight::ActionReportManager::GetInstance().GuideTrigger(true, hero.templateId(), 100101);
  int heard = 0;
  // The listener begins the skills anew while AddSkill is still at work. It does so for the first
  // event only, so it cannot nest without end if Begin should raise the event again.
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEOnGuideFightPause, [&](const auto&) {
    if (++heard == 1) hero.skills().Begin();
  });
  // The new skill was swept away before AddSkill returned. The caller gets null and not a pointer
  // to a skill that the manager no longer holds.
  EXPECT_EQ(skills().AddSkill(100101, ESkillSlot::SKILLSLOT_NORMAL), nullptr);
  EXPECT_GT(heard, 0);
  EXPECT_TRUE(skills().GetSkillDict().empty());
}

TEST_F(Skilled, TheSelectedTargetIsForgottenWithItsLife) {
  TargetManager& targets = TargetManager::GetInstance();
  targets.mainTargetEntityID = 2;
  targets.UpdateFrame(0);
  EXPECT_EQ(targets.mainTargetEntityID, 2);
  enemy.SetCurrentStateId(ID::DEATH);
  // A death is noticed in the next UpdateFrame. Removal of the entity, further down, must clear
  // the target at once, with no frame in between.
  targets.UpdateFrame(0);
  EXPECT_EQ(targets.mainTargetEntityID, TargetManager::INVALID_TARGET);
  targets.mainTargetEntityID = 1;
  entities().RemoveEntity(1);
  EXPECT_EQ(targets.mainTargetEntityID, TargetManager::INVALID_TARGET);
}

}  // namespace
}  // namespace Game::Logic::Skill
