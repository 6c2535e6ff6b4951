/*
 * Follows views through a whole life: requests made before the model has loaded, removal out of an
 * animation callback, reuse by a second entity and heap use over many entities. Entities come from
 * Imp records; the tests wait with Await until the model is there and then let time run with Pass
 * or Step. The reuse test builds on a removed view being handed to the next entity, and the last
 * test on repeated rounds being alike.
 */
#include <malloc.h>

#include "engine/scene/operations.h"
#include "entity/attachment.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_effects.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/skill/freeze_frame_type.h"
#include "tests/entity/figures.h"

/// Views take requests before their models are there, and serve one character after the other.
namespace Game::Logic::Entity {
namespace {

// A living attacker with full health at the given z; the tests change single fields of the record
// before they add it.
PBProto::PBEntity Imp(int id, float z = 0) {
  PBProto::PBEntity record;
  record.entity_id = id;
  record.template_id = 1001;
  record.custom_model_id = 1;
  record.fight_group = static_cast<int>(Common::EFightGroup::ATTACKER);
  record.hp = record.max_hp = 1000;
  record.scale = 1;
  record.run_speed = 4;
  record.state = 3;
  record.position = PBProto::PBPosition{{}, 0, 0, z};
  return record;
}

TEST_F(Figures, DoInTheirOrderWhatWasAskedOfThemBefore) {
  CharacterInstance& actor = Create(1);
  std::string heard;
  const OnAnimationEnd note = [&](const std::string&, const std::string& name, bool isFinished) {
    heard += name + (isFinished ? "+ " : "- ");
  };
  // The name is captured by value, since the loop variable is gone by the time the model has
  // loaded.
  for (const char* const who : {"first ", "second "})
    actor.AddLoadedCallBack([&, who](ActorInstance&) { heard += who; });
  actor.PlayAnimation({.name = "win", .onEnd = note}, {});
  actor.QueueAnimation(QueueAnimationParameter{.name = "win", .onEnd = note});
  actor.PlayAnimation({.name = "hit", .onEnd = note}, {});  // instead of both
  // These queue up behind the hit, so the expected order is hit, win, hit and then stand.
  for (const char* const name : {"win", "hit", "stand"}) {
    actor.QueueAnimation(QueueAnimationParameter{.name = name, .onEnd = note});
  }
  Await([&] { return actor.IsReady(); });
  // The dropped requests are answered with a single unfinished win, before the model arrives; the
  // load callbacks follow in the order in which they were added.
  EXPECT_EQ(heard, "win- first second ");
  Pass(2);
  EXPECT_EQ(heard, "win- first second hit+ win+ hit+ ");
  EXPECT_TRUE(Plays(actor, "stand"));
}

/// A script waited for the end of what the cast interrupts.
TEST_F(Figures, MayBeRemovedInTheMiddleOfACast) {
  Row("ConfSkill", 7, "keep_time = 1, action_groups = {{animation_id = 7}}");
  Row("ConfSkillAnimation", 7,
      "skill_action = 'win', seq_type = 2, action_list = {{action_seq = 'hit'}, {action_seq = 'win'}}");
  CharacterEntity& caster = Add(Imp(1));
  Await([&] { return caster.IsPrepared(); });
  caster.skills().Begin();
  caster.SetCurrentStateId(ID::CAST_SKILL);
  // Removes the caster while its own CastSkill is still on the stack.
  const auto remove = [&](const std::string&, const std::string&, bool) { entities().RemoveEntity(1); };
  // The cast starts another animation, which interrupts this one and thereby calls remove.
  caster.actorInstance()->PlayAnimation({.name = "hit", .onEnd = remove}, {});
  auto& state = dynamic_cast<FSM::CharacterStateCastSkill&>(*caster.characterStateManager().GetCurrentState());
  // From here on neither caster nor state may be touched, as both went with the entity; the last
  // check asks the manager by id.
  EXPECT_NO_THROW(state.CastSkill(7, 1, 7, {}, Skill::EFreezeFrameType::NONE));
  EXPECT_FALSE(entities().ExistEntity(1));
}

TEST_F(Figures, KnowNothingOfTheirFormerLives) {
  MakeLand();
  CharacterEntity& first = Add(Imp(1));
  Await([&] { return first.IsPrepared(); });
  ActorInstance* const view = first.actorInstance();
  int told = 0;
  // From here to the lamp the view is loaded with leftovers: callbacks, a walk, animations, a
  // pause, a buff that closes the hand, a scale and an attached object. Each has a check below
  // that it is gone.
  view->SetAnimationEventAction(1, [&] { ++told; });
  view->m_OnResourceLoadCompleted.Add([&](ActorInstance&) { ++told; });
  first.SetCurrentStateId(ID::RUN);
  ASSERT_TRUE(first.characterStateManager().GetCurrentState()->AutoMove({8, 0, 0}, false, false, -1, true));
  view->PlayAnimation({.name = "hit", .onEnd = [&](const std::string&, const std::string&, bool) { ++told; }}, {});
  view->QueueAnimation("win");
  view->Pause(true);
  Row("ConfBuffPerform", 50, "node_close_list = {{node = 'hand'}}");
  Row("ConfBuff", 50, "keep_time = 3, performid = {50}");
  first.buffMgr()->InsertBuff(1, 1, 50, 3, 1);
  first.SetScale(3);
  first.pivotTran();
  engine::SceneObject& lamp = engine::Scene::Create("lamp");
  first.effects().Attach(&lamp, {.bone = Common::GlobalDefine::Bind_Hit});
  Pass(0.5f);
  // Half a second at a speed of 4 is about 2 metres, so the lamp has clearly moved along with its
  // carrier.
  const Vector3 lampAt = lamp.transform().position();
  EXPECT_GT(lampAt.x, 1);
  entities().RemoveEntity(1);
  Step();
  // Removal itself may still call back; only calls made during the second life count.
  told = 0;

  CharacterEntity& second = Add(Imp(2, 5));
  // The checks below mean something only if the second entity really got the same view, so the
  // test stops here otherwise.
  ASSERT_EQ(second.actorInstance(), view);
  Await([&] { return second.IsPrepared(); });
  Pass(1);
  // Sent by hand to set off a completion callback, should one have survived.
  engine::Operations::Send(*view->GetActorObj(), "ShowCompleteEvent");
  EXPECT_EQ(told, 0);
  EXPECT_EQ(second.position, Vector3(0, 0, 5));
  EXPECT_LT(Distance(view->transform().position(), {0, 0, 5}), 0.1f);
  EXPECT_EQ(view->transform().localScale, engine::kOne);
  EXPECT_EQ(view->transform().childCount(), 1u);
  // The buff of the first entity had closed this node, and its 3 s were not over at the removal.
  EXPECT_TRUE(view->GetActorTransform()->Find("hand")->object().active());
  EXPECT_EQ(view->animationSpeed(), 1);
  EXPECT_EQ(view->mAnimation->Find("imp@stand")->speed, 1);
  EXPECT_TRUE(view->mAnimation->IsPlaying("imp@stand"));
  EXPECT_EQ(lamp.transform().position(), lampAt);  // it does not serve the new one
}

TEST_F(Figures, LeaveNothingBehindHoweverManyThereWere) {
  Await([&] { return Add(Imp(1)).IsPrepared(); });  // its archive is open from now on
  const auto round = [&] {
    for (int id = 1; id <= 500; ++id) {
      auto record = Imp(id);
      // Models 1 to 3 alternate with the two groups, so within six ids each model occurs on both
      // sides.
      record.custom_model_id = id % 3 + 1;
      if (id % 2) record.fight_group = static_cast<int>(Common::EFightGroup::DEFENDER);
      Add(record);
      if (id % 5 == 0) Step();  // some never see their models
      // Removal trails two ids behind, so no more than three entities exist at once.
      if (id >= 3) entities().RemoveEntity(id - 2);
    }
    entities().RemoveAllEntity();
    Pass(3);
    // Collected log lines would otherwise count as memory in use.
    log.lines = {};
    return mallinfo2().uordblks;
  };
  // Fills pools and caches; what stays allocated after this round is not a leak.
  round();
  const std::size_t before = round();
  round();
  // Two rounds lie between the measurements, which is 1000 entities, so about 50 bytes left behind
  // by each would be enough to fail.
  EXPECT_LT(round(), before + 50000);
}

}  // namespace
}  // namespace Game::Logic::Entity
