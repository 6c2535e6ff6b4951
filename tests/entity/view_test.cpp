/*
 * Follows the visible figure of a character from the request for its model to its removal: loading
 * and reuse, animations and the news of their end, effects and things attached to bones, and
 * lastly single components of a model. Tests take a CharacterInstance from Create, while it is
 * still loading, or from Ready, or reach it through a CharacterEntity. Then they let time pass and
 * look at the clip that plays or at a string in which Note has written each end. Instances and
 * models are kept and used again, so several tests check that nothing of an earlier use remains.
 */
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "engine/scene/operations.h"
#include "entity/attachment.h"
#include "entity/character_animations.h"
#include "entity/entity_manager.h"
#include "entity/view/bind_effect_hook.h"
#include "entity/view/role_pet.h"
#include "entity/view/wing_fade.h"
#include "platform/publisher.h"
#include "render/effects/follow_target.h"
#include "tests/entity/figures.h"
#include "tests/support/http_server.h"

namespace Game::Logic::Entity {
namespace {

using Common::GlobalDefine;
using engine::Scene;
using engine::SceneObject;
using engine::Vector3;

// Writes model@animation with "+ " for one that ran to its end and "- " for one that had to make
// way. The string is held by reference, so it must outlive every request that carries the
// callback.
OnAnimationEnd Note(std::string& heard) {
  return [&heard](const std::string& model, const std::string& animation, bool isFinished) {
    heard += model + "@" + animation + (isFinished ? "+ " : "- ");
  };
}

// Searches depth first and includes the starting node itself, so a parent comes before its
// children in the result.
std::vector<SceneObject*> Named(engine::Transform& at, const std::string& name) {
  std::vector<SceneObject*> found;
  if (at.object().name == name) found.push_back(&at.object());
  for (std::size_t i = 0; i < at.childCount(); ++i) {
    for (SceneObject* each : Named(at.child(i), name)) found.push_back(each);
  }
  return found;
}

// --- Loading --------------------------------------------------------------------------------------------------

TEST_F(Figures, AppearWithTheirAnimationsAndAreUsedAgain) {
  // The name "nonsense" stands for an animation that cannot be had. Loading must still come to its
  // end, or the callback below would be waited for in vain.
  CharacterInstance& actor = Create(1, {"stand", "win", "nonsense"});
  actor.object().layer = Common::LayerDefine::AvatarLayer;
  int told = 0;
  // Adds 1 only if the callback is given this very instance, since the comparison is made before
  // the sum.
  actor.AddLoadedCallBack([&](ActorInstance& which) { told += &which == &actor; });
  actor.QueueAnimation("win");
  Await([&] { return actor.GetActorObj() != nullptr; });
  EXPECT_FALSE(actor.GetActorObj()->active());  // its clips are still to come
  Await([&] { return told > 0; });
  EXPECT_TRUE(actor.IsActive());
  EXPECT_TRUE(Plays(actor, "stand"));
  EXPECT_EQ(actor.GetActorTransform()->localScale, (Vector3{2, 2, 2}));
  // The figure is already there, so this callback runs at once, within the call, and told is 2 on
  // the next line.
  actor.AddLoadedCallBack([&](ActorInstance&) { ++told; });
  EXPECT_EQ(told, 2);

  const engine::Ptr<SceneObject> model = actor.GetActorObj();
  // The view's pointer must turn empty on removal even though the object itself is kept for later.
  // The model's pointer stays valid, as only its use has ended.
  const engine::Ptr<CharacterInstance> view = &actor;
  ActorManager::GetInstance().RemoveInstance(actor, true);
  EXPECT_FALSE(view);  // nobody reaches its next user
  ASSERT_TRUE(model);
  EXPECT_FALSE(model->active());
  Step();
  CharacterInstance& next = Create(1);
  // Same address, same model, but a new life: the layer is back to the default, the scale is 2
  // again and not multiplied once more, and the callbacks of the first use are silent.
  EXPECT_EQ(&next, &actor);
  EXPECT_EQ(next.GetActorObj(), model.get());
  Step();
  EXPECT_TRUE(next.IsActive());
  EXPECT_EQ(model->transform().localScale, (Vector3{2, 2, 2}));
  EXPECT_EQ(model->layer, Common::LayerDefine::DefaultLayer) << "nobody has put it elsewhere";
  EXPECT_EQ(told, 2);
}

TEST_F(Figures, StayHiddenWhenHiddenMeanwhile) {
  CharacterInstance& actor = Create(1);
  // Hidden before the model has arrived, so the wish must be remembered and applied when loading
  // ends. The ring asked for in the meantime must also wait until the figure is visible.
  actor.SetVisible(false);
  Await([&] { return actor.IsReady(); });
  EXPECT_FALSE(actor.GetActorObj()->active());
  actor.group = EFightGroup::DEFENDER;
  actor.InitBottomEffect();
  EXPECT_FALSE(Scene::FindComponent<FollowTarget>()) << "its ring";
  actor.SetVisible(true);
  EXPECT_TRUE(actor.IsActive());
  EXPECT_TRUE(Scene::FindComponent<FollowTarget>());
}

TEST_F(Figures, AreMadeOnePerFrameInTheirOrder) {
  EntityManager::LoadCountPerTick = 1;
  // Both are made ready and given back, so that their models are in store. From then on only the
  // limit of one per frame decides who appears when, and the order is that of the calls to Create.
  CharacterInstance& first = Ready(1);
  CharacterInstance& second = Ready(3);
  for (CharacterInstance* const actor : {&first, &second}) ActorManager::GetInstance().RemoveInstance(*actor, true);
  Step();
  // Now both models are at hand.
  CharacterInstance &next = Create(3, {}), &last = Create(1), &unknown = Create(77);
  Step();
  EXPECT_TRUE(next.IsActive());
  EXPECT_FALSE(last.IsActive());
  Step();
  EXPECT_TRUE(last.IsActive());
  // A model without a row uses up no figure: it leaves a message in the log and the instance shows
  // nothing.
  EXPECT_TRUE(log.Has("CreateAvatarObj : 77 is not exis"));
  EXPECT_FALSE(unknown.IsShowAvatar());
}

TEST_F(Figures, ForgetWhatAnEarlierUseHasAskedFor) {
  CharacterInstance& actor = Create(2);
  // Stops at the moment when the model is there but its pet is not. The instance is then given
  // back with that request still open.
  Await([&] { return actor.GetActorObj() != nullptr; });  // its pet is on the way
  ActorManager::GetInstance().RemoveInstance(actor, true);
  Step();
  CharacterInstance& next = Create(3);
  ASSERT_EQ(&next, &actor);
  Await([&] { return next.IsReady(); });
  // A second for the old request to arrive. The stone must not have gained a child or a pet from
  // it.
  Pass(1);
  EXPECT_EQ(next.GetActorObj()->name, "stone");
  EXPECT_EQ(next.GetActorObj()->transform().childCount(), 0u);
  EXPECT_EQ(next.mAnimationPet(), nullptr);
}

TEST_F(Figures, TellHowLongPlayersWaitForTheirDownload) {
  // Answers with the built file whose name is the path without its leading slash. A request for an
  // unknown file throws in at() and does not pass quietly.
  support::HttpServer server([&](const support::HttpServer::Request& request, support::HttpServer::Connection& to) {
    to.Answer(200, built.bytes.at(request.target.substr(1)));
  });
  Common::AutoLoadManager::files = {server.Address("")};
  // Empties the publisher's list, so that the three entries counted below all stem from this test.
  larkspire::Publisher::Reset();
  Common::AutoLoadManager::GetInstance().TakeList(ListOf({"figure/imp"}));
  CharacterInstance& given = Create(1);
  // Two instances ask for the same model, but one is given up before it arrives. There must still
  // be just one start and one end in the report.
  ActorManager::GetInstance().RemoveInstance(given, true);  // nobody waits for this one any more
  CharacterInstance& actor = Create(1);
  Await([&] { return actor.IsReady(); });
  const auto told = larkspire::Publisher::requests();
  ASSERT_EQ(told.size(), 3u);
  EXPECT_EQ(told[1].name, "download_res_start");
  EXPECT_THAT(told[1].content, testing::HasSubstr("\"figure/imp/prefab/imp\""));
  EXPECT_EQ(told[2].name, "download_res_end");
  EXPECT_THAT(told[2].content, testing::HasSubstr("\"figure/imp/prefab/imp\""));
  // The list of addresses is static, and the server it names ends with this test.
  Common::AutoLoadManager::files = {};
}

TEST_F(Figures, ChangeTheirModels) {
  CharacterInstance& actor = Ready(3);
  // There is no model 99, so the figure keeps the one it has and stays ready.
  actor.ChangeAvatorObj(99, {}, "hit");
  EXPECT_TRUE(actor.IsReady());
  int told = 0;
  actor.ChangeAvatorObj(1, {"stand"}, "hit");
  actor.AddLoadedCallBack([&](ActorInstance&) { ++told; });
  // The callback must wait for the new model although the old one had been loaded. Otherwise it
  // would be told about the figure that is about to go.
  EXPECT_EQ(told, 0);
  Await([&] { return told > 0; });
  EXPECT_EQ(actor.GetActorObj()->name, "imp");
  Await([&] { return Plays(actor, "hit"); });
  // One child means that the old model was taken away when the new one came.
  EXPECT_EQ(actor.transform().childCount(), 1u);

  engine::SceneObject& stars = engine::Scene::Create("stars");
  actor.AttachChild(stars, {.mode = EAttachMode::Follow, .bone = GlobalDefine::Bind_Hit});
  Pass(1);
  const Vector3 place = stars.transform().position();
  actor.ChangeAvatorObj(2, {"stand"}, "stand");
  Pass(1);
  // The stars hung on a bone of the model that has been replaced. If they now move by the same 20
  // as the figure, they have been handed over to the new model.
  actor.transform().SetPosition(actor.transform().position() + Vector3{20, 0, 0});
  Pass(1);
  EXPECT_NEAR(Distance(stars.transform().position(), place), 20, 0.1f) << "it has left them behind";
}

TEST_F(Figures, WearWhatTheServerSays) {
  Row("ConfHeroOutfit", 8, "model_id = 1");
  Row("ConfHeroOutfit", 9, "model_id = 3");
  Row("ConfHeroOutfit", 10, "model_id = 77");  // which does not exist
  PBProto::PBEntity record = Record(1);
  record.custom_model_id = 3;
  CharacterEntity& hero = Add(record);
  // Compares what the entity believes with what its view shows, as the two could drift apart when
  // only one of them is told.
  const auto model = [&] { return std::pair(hero.modelId(), hero.actorInstance()->templateId()); };
  record.outfit_id = 8;
  // The entity exists already, so both messages must change its outfit and not add a second one.
  // The outfit goes before custom_model_id: 8 leads to model 1 although the record asks for 3.
  Receive(PBProto::ID_SYNCHRONIZE_HERO, PBProto::AddEntity_S2C{{}, {record}});
  EXPECT_EQ(model(), std::pair(1, 1));
  record.outfit_id = 9;
  Receive(PBProto::ID_ADD_ENTITY, PBProto::AddEntity_S2C{{}, {record}});
  EXPECT_EQ(model(), std::pair(3, 3));
  hero.ResetCharacterOutfit(10);
  EXPECT_EQ(model(), std::pair(3, 3));
}

TEST_F(Figures, StandInANewOutfitWhileTheyShowASkill) {
  CharacterEntity& hero = Add(Record(1));
  hero.SetCurrentStateId(ID::SKILL_ANIMATION);
  hero.ResetChangeModel(1);
  Await([&] { return hero.IsPrepared(); });
  EXPECT_EQ(hero.actorInstance()->lastRequest(false).name, "stand");
}

// --- Animations -----------------------------------------------------------------------------------------------

TEST_F(Figures, TellHowAnAnimationHasEnded) {
  CharacterInstance& actor = Ready(1, {"stand", "hit", "win"});
  std::string heard;
  const auto play = [&](const std::string& name, bool restart = false) {
    actor.PlayAnimation({.name = name, .restart = restart, .onEnd = Note(heard)}, {});
  };
  play("win");
  Pass(0.5f);
  EXPECT_EQ(heard, "imp@win+ ");
  play("stand");
  Pass(3);
  // Asking for the running animation without restart does not interrupt it, but the place of the
  // listener changes hands. So there is one "-" here and another when "hit" replaces it.
  play("stand");  // goes on; who asked before hears that he was replaced
  EXPECT_EQ(heard, "imp@win+ imp@stand- ");
  play("hit");
  actor.QueueAnimation("stand");
  EXPECT_EQ(heard, "imp@win+ imp@stand- imp@stand- ");
  Pass(1);
  EXPECT_EQ(heard, "imp@win+ imp@stand- imp@stand- imp@hit+ ");
  EXPECT_TRUE(Plays(actor, "stand"));

  // A clip may also begin and end between two frames.
  play("win");
  // Steps of a whole second. The clip is over within half a second, so no frame ever sees it
  // playing, and its end must be reported all the same.
  Pass(2, 1);
  EXPECT_TRUE(heard.ends_with("imp@win+ "));
}

TEST_F(Figures, StayStoppedWhateverWasToFollow) {
  CharacterInstance& actor = Ready(1, {"stand", "hit"});
  actor.PlayAnimation("hit");
  actor.QueueAnimation("stand");
  Pass(0.1f);
  // Stopping must also discard the queue; otherwise "stand" would begin once the time of "hit" had
  // run out.
  actor.StopAnimation();
  Pass(1);
  EXPECT_FALSE(actor.isPlaying());
  actor.PlayAnimation("hit");
  EXPECT_TRUE(actor.isPlaying());
}

TEST_F(Figures, LetNobodyWaitForAnAnimationThatHadToMakeWay) {
  PBProto::PBEntity record = Record(1);
  record.custom_model_id = 1;
  CharacterEntity& hero = Add(record);
  Await([&] { return hero.IsPrepared(); });
  // Four ways to take the place of the HIT animation: another animation, another model, the same
  // model again, and a message from the server. HIT ends with its animation, so if the listener
  // were not told, the hero would remain in that state.
  const std::function<void()> others[] = {
      [&] { hero.animations().Play("win"); },
      [&] { hero.ResetChangeModel(3); },
      [&] { hero.ResetChangeModel(1); },
      [&] {
        Receive(PBProto::ID_ADD_ENTITY, PBProto::AddEntity_S2C{{}, {record}});
      },
  };
  for (const auto& other : others) {
    hero.SetCurrentStateId(ID::HIT);
    Pass(0.1f);
    EXPECT_EQ(hero.currentStateId(), ID::HIT);
    other();
    EXPECT_EQ(hero.currentStateId(), ID::STAND);
    Await([&] { return hero.IsPrepared(); });
  }
  Pass(1);
  EXPECT_TRUE(hero.actorInstance()->isPlaying());

  // Who is told cannot take the place back, and who asks for the same again has not been told.
  auto& actor = dynamic_cast<CharacterInstance&>(*hero.actorInstance());
  std::string heard;
  // Answers its own replacement by asking for "hit". The request for "win" came first and must
  // prevail, so this "hit" is itself turned away and its listener hears a "-".
  const OnAnimationEnd again = [&](const std::string&, const std::string& name, bool isFinished) {
    heard += name + (isFinished ? "+ " : "- ");
    if (!isFinished) actor.PlayAnimation({.name = "hit", .restart = true, .onEnd = Note(heard)}, {});
  };
  actor.PlayAnimation({.name = "stand", .restart = true, .onEnd = again}, {});
  actor.PlayAnimationWhenShow();
  // Starting the current request anew is no end for it, so its listener must hear nothing.
  EXPECT_EQ(heard, "");
  actor.PlayAnimation({.name = "win"}, {});
  EXPECT_EQ(heard, "stand- imp@hit- ");
  EXPECT_EQ(actor.GetCurrentAnimation()->param.name, "win");

  // Nor is anybody told of an end because somebody else begins his animation anew.
  heard.clear();
  // Here the replaced listener restarts the current animation while "hit" is taking over. The
  // listener of "hit" must hear only of its true end.
  const OnAnimationEnd begin = [&](const std::string&, const std::string&, bool) { actor.PlayAnimationWhenShow(); };
  actor.PlayAnimation({.name = "stand", .onEnd = begin}, {});
  actor.PlayAnimation({.name = "hit", .onEnd = Note(heard)}, {});
  Pass(1);
  EXPECT_EQ(heard, "imp@hit+ ");
}

TEST_F(Figures, GoOnWithWhatFollowsWhenAnEndHasChangedTheirModel) {
  CharacterInstance& actor = Ready(1, {"stand", "hit"});
  std::string heard;
  // The model is exchanged from within the report of an end, while the figure is about to turn to
  // its queue. The queued "win" must survive that and play on model 2.
  const OnAnimationEnd change = [&](const std::string&, const std::string&, bool) { actor.ChangeAvatorObj(2, {}, ""); };
  actor.PlayAnimation({.name = "hit", .onEnd = change}, {});
  actor.QueueAnimation(QueueAnimationParameter{.name = "win", .onEnd = Note(heard)});
  Pass(3);
  EXPECT_EQ(heard, "imp@win+ ");
}

TEST_F(Figures, StandWhenTheAnimationOfTheirStateDoesNotExist) {
  PBProto::PBEntity record = Record(1);
  record.custom_model_id = 1;
  CharacterEntity& hero = Add(record);
  Await([&] { return hero.IsPrepared(); });
  hero.animations().Replace(true, {{ID::HIT, "nonsense"}, {ID::STAND_BATTLE, "stand"}});
  auto& actor = dynamic_cast<CharacterInstance&>(*hero.actorInstance());
  hero.animations().Play("win");
  Pass(1);
  // A disabled view does not update, so it cannot notice that its request has become invalid. That
  // opens the gap in which the mode changes.
  actor.SetEnabled(false);
  hero.SetCurrentStateId(ID::HIT);
  Await([&] { return !actor.GetCurrentAnimation()->IsValid(); });
  hero.SetMode(1);  // before the view notices
  actor.SetEnabled(true);
  Pass(0.2f);
  // Once enabled again, the view has to release the hero from HIT, though the animation with that
  // name never played and so never ended.
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
  EXPECT_TRUE(Plays(actor, "stand"));
}

TEST_F(Figures, HoldWhatIsAskedForUntilTheyAreThere) {
  CharacterInstance& actor = Create(1, {"stand"});
  std::string heard;
  actor.PlayAnimation({.name = "win", .onEnd = Note(heard)}, {});
  actor.QueueAnimation(QueueAnimationParameter{.name = "stand", .onEnd = Note(heard)});
  // Replaces the "win" that is waiting and also drops what was queued behind it. The queue is told
  // first and the current request after it, hence "stand-" before "win-".
  actor.PlayAnimation({.name = "hit", .onEnd = Note(heard)}, {});
  EXPECT_EQ(heard, "imp@stand- imp@win- ");
  actor.QueueAnimation(QueueAnimationParameter{.name = "win", .onEnd = Note(heard)});
  Await([&] { return actor.IsReady(); });
  EXPECT_TRUE(Plays(actor, "hit"));
  Pass(1);
  EXPECT_EQ(heard, "imp@stand- imp@win- imp@hit+ imp@win+ ");
}

TEST_F(Figures, ShowAgainThoughTheyCannotPlayWhatTheyWereToLoad) {
  Row("ConfModel", 4, "model_path = 'figure/Gate', model_name = 'gate'");
  // The prefab has an animator but no clips, so "open" can never be loaded.
  Install(
      {{"figure/Gate", "return Object 'gate' {}"},
       {"figure/Gate/Prefab/gate", "return Object 'gate' { FightObjectBehaviour { mAnimator = '.' }, Animator {} }"}});
  CharacterInstance& gate = Ready(4, {});
  gate.LoadAnimation("open");
  gate.Hide();
  gate.Show();
  // A request that cannot be met must not keep the figure from coming back after Hide.
  EXPECT_TRUE(gate.IsActive());
}

TEST_F(Figures, FadeIntoAnimationsButTheFirst) {
  const auto weightIsShared = [](const CharacterInstance& actor) { return actor.mAnimation->inTransition(); };
  CharacterInstance& actor = Ready(1, {"stand", "hit", "win"});
  EXPECT_FALSE(weightIsShared(actor));
  // The limit lies at 0.01 seconds: up to that the change is immediate, and 0.011 already fades.
  actor.PlayAnimation({.name = "hit", .transitionSeconds = 0.01f}, {});
  EXPECT_FALSE(weightIsShared(actor));
  actor.PlayAnimation({.name = "win", .transitionSeconds = 0.011f}, {});
  EXPECT_TRUE(weightIsShared(actor));
  actor.PlayAnimation({.name = "win", .restart = true}, {});  // as runners do who set out twice
  EXPECT_TRUE(weightIsShared(actor)) << "jumps there";

  actor.PlayAnimation({.name = "stand"}, {});
  Pass(0.5f);
  // Both requests come within one frame, so "win" is never seen. "stand" must go on from about 0.5
  // seconds, although restart is set.
  for (const char* name : {"win", "stand"}) actor.PlayAnimation({.name = name, .restart = true}, {});
  EXPECT_GT(actor.mAnimation->Find("imp@stand")->time, 0.4) << "begins anew with each frame in which it was away";
}

TEST_F(Figures, QueueAtMostSixteenAnimations) {
  CharacterInstance& actor = Ready(1, {"stand", "hit", "win"});
  std::string heard;
  actor.PlayAnimation({.name = "hit"}, {});
  for (int i = 0; i < 9; ++i) {
    // Eight rounds fill the sixteen places, the last with "hit". In the ninth, "win" is refused
    // twice, which gives the two messages, while "hit" only takes the place of its like at the
    // end.
    for (const char* const name : {"win", "hit"}) {
      actor.QueueAnimation(QueueAnimationParameter{.name = name, .onEnd = Note(heard)});
      actor.QueueAnimation(QueueAnimationParameter{.name = name, .onEnd = Note(heard)});  // takes its place
    }
  }
  EXPECT_EQ(log.Count("should be less than 16"), 2);
  Pass(12);
  // Each filled place finishes exactly once. A listener that was pushed out hears a "-" and is not
  // counted here.
  EXPECT_EQ(std::ranges::count(heard, '+'), 16);
}

TEST_F(Figures, RepeatAClipForSomeTime) {
  CharacterInstance& actor = Ready(1, {"stand", "hit"});
  std::string heard;
  actor.PlayAnimation({.name = "hit", .playSeconds = 1.25f, .onEnd = Note(heard)}, {});  // two and a half times
  int starts = 0;
  // Starts at 1, so that the first frame already counts as a fall of normalizedTime, that is, as a
  // start.
  float before = 1;
  for (int i = 0; i < 60; ++i) {
    Step(0.05f);
    const float now = actor.mAnimation->Find("imp@hit")->normalizedTime();
    // The clip takes half a second, so 1.25 seconds mean starts at 0, 0.5 and 1. Asking for
    // isPlaying keeps a reset at the very end from counting as a fourth.
    if (now < before && actor.mAnimation->isPlaying()) ++starts;
    before = now;
  }
  EXPECT_EQ(starts, 3);
  EXPECT_EQ(heard, "");
}

TEST_F(Figures, GoOnWhileTheWorldStandsStill) {
  CharacterInstance& actor = Ready(1, {"stand", "hit"});
  actor.PlayAnimation("stand");
  Pass(0.1f);
  std::string heard;
  actor.PlayAnimation({.name = "hit", .restart = true, .onEnd = Note(heard)}, {});
  engine::Clock::timeScale = 0;
  Pass(1);
  EXPECT_EQ(heard, "");
  // Gives the figure a speed of its own while the world's is 0. 0.8 seconds at half speed are 0.4
  // of the clip's 0.5, not yet the end; another 0.8 go past it.
  actor.SimulateTimeScale(0.5f);
  Pass(0.8f, 0.4f);
  EXPECT_EQ(heard, "");
  Pass(0.8f, 0.4f);
  EXPECT_EQ(heard, "imp@hit+ ");
  actor.PlayAnimation("stand");
  actor.PlayAnimation({.name = "hit", .transitionSeconds = 0.1f}, {});
  EXPECT_TRUE(actor.mAnimation->inTransition());
  // The fade follows the same speed: 0.2 seconds at one half are just the 0.1 that it needs.
  Pass(0.2f);
  EXPECT_FALSE(actor.mAnimation->inTransition());
}

TEST_F(Figures, ShowAHiddenAnimationWhereItWouldBe) {
  CharacterInstance& actor = Ready(1, {"stand", "hit"});
  actor.PlayAnimation({.name = "stand", .restart = true}, {});
  actor.SetVisible(false);
  // While hidden, the time is still reckoned. Once the whole rounds of the looping clip are taken
  // off, 2.3 seconds leave 0.3.
  Pass(2.3f);
  actor.SetVisible(true);
  EXPECT_NEAR(actor.mAnimation->Find("imp@stand")->time, 0.3f, 0.01f);
  EXPECT_TRUE(Plays(actor, "stand"));

  actor.PlayAnimation({.name = "hit", .restart = true}, {});
  actor.SetVisible(false);
  // Sets the shared frame time back while the figure is hidden. The hidden time must still come
  // out as 0.2, not as something negative or huge.
  Common::FrameSyncMgr::GetInstance().ResetSync();  // a fight begins
  Pass(0.2f);
  actor.SetVisible(true);
  EXPECT_NEAR(actor.mAnimation->Find("imp@hit")->time, 0.2f, 0.01f);
}

TEST_F(Figures, AppearAgainWithAnAnimationThatIsStillToCome) {
  CharacterInstance& actor = Ready(1, {"stand"});
  actor.PlayAnimation("hit");
  // Hidden and shown again while "hit" is still loading. The figure must not count as ready just
  // because its model is there, and the callback has to wait as well.
  actor.SetVisible(false);
  actor.SetVisible(true);
  EXPECT_FALSE(actor.IsReady());
  bool isTold = false;
  actor.AddLoadedCallBack([&](ActorInstance&) { isTold = true; });
  Await([&] { return actor.IsReady(); });
  EXPECT_TRUE(actor.GetActorObj()->active() && isTold);
}

TEST_F(Figures, TakeTheirPetsAlong) {
  CharacterInstance& actor = Create(2, {"stand", "hit"});
  std::string heard;
  actor.QueueAnimation(QueueAnimationParameter{.name = "hit", .onEnd = Note(heard)});  // before anything is there
  Await([&] { return actor.IsReady(); });
  ASSERT_NE(actor.mAnimationPet(), nullptr);
  EXPECT_EQ(actor.mAnimationPet()->transform().parent(), actor.GetActorTransform());
  // Takes the place of the "hit" that was queued before loading, which gives the "-". The "+" then
  // comes from the figure alone, although the pet plays a clip of its own beside it.
  actor.PlayAnimation({.name = "hit", .restart = true, .onEnd = Note(heard)}, {});
  Await([&] { return actor.mAnimationPet()->IsPlaying("imp@fly_pet"); });
  EXPECT_FALSE(Plays(actor, "fly_pet"));
  Pass(2);
  EXPECT_EQ(heard, "imp@hit- imp@hit+ ");  // the pet's own end is nobody's business
  // An animation without a counterpart for the pet gives an empty name, not an error.
  EXPECT_EQ(actor.GetPetAniName("stand"), "");
}

// --- Effects and bones ----------------------------------------------------------------------------------------

TEST_F(Figures, CarryEffectsAsTheQualityAllows) {
  // The flag high lifts a figure by one step: at Low it gets the one effect that others get only
  // at Medium.
  const struct {
    QualityLevelType quality;
    bool high;
    std::size_t effects;
  } cases[] = {{QualityLevelType::Low, false, 0},
               {QualityLevelType::Low, true, 1},
               {QualityLevelType::Medium, false, 1},
               {QualityLevelType::High, true, 2}};
  for (const auto& [quality, high, effects] : cases) {
    GameQualityBase::mQualityLevel = quality;
    auto& actor = dynamic_cast<CharacterInstance&>(*ActorManager::GetInstance().CreateActorInstance(
        1, {"stand"}, true, Common::EPriorityLevel::Medium, high, false));
    Await([&] { return actor.IsReady(); });
    Pass(1);
    EXPECT_EQ(actor.bindEffects().size(), effects);
    ActorManager::GetInstance().RemoveInstance(actor, false);
  }

  GameQualityBase::mQualityLevel = QualityLevelType::High;
  CharacterInstance& actor = Ready(1, {"stand", "hit"});
  Await([&] { return !actor.bindEffects().empty(); });
  SceneObject& glow = *actor.bindEffects()[0];
  EXPECT_EQ(glow.transform().parent(), actor.GetBoneByIndex(1, false, false));
  EXPECT_TRUE(glow.activeSelf());
  actor.PlayAnimation("hit");  // which bans it
  // A banned effect is only switched off and keeps its place on the bone, so that the next
  // animation can bring it back.
  EXPECT_FALSE(glow.activeSelf());
  actor.PlayAnimation("stand");
  EXPECT_TRUE(glow.activeSelf());

  const auto stars = [&] { return Named(*actor.GetActorTransform(), "star"); };
  actor.BindSignatureEffect(0);
  // A second request before the first has arrived must replace it. If both were kept, there would
  // be two stars.
  actor.BindSignatureEffect(1);  // the first is still on its way
  Pass(1);
  ASSERT_EQ(stars().size(), 1u);
  EXPECT_EQ(stars()[0]->transform().parent(), actor.GetActorTransform());
  actor.ClearSignatureEffect();
  EXPECT_TRUE(stars().empty());
  actor.BindSignatureEffect(2);  // there is none
  // The level is remembered even if it has no effect.
  EXPECT_EQ(actor.GetSignatureLevel(), 2);

  for (const int model : {2, 1}) {  // each has its own
    actor.ChangeAvatorObj(model, {"stand"}, "stand");
    Await([&] { return actor.IsReady(); });
    actor.BindSignatureEffect(1);
    Pass(1);
    EXPECT_EQ(stars().size(), 1u) << model;
  }
}

TEST_F(Figures, HaveOtherThingsAttached) {
  CharacterInstance &actor = Ready(1), &other = Ready(1);
  actor.transform().SetPosition({10, 0, 0});
  actor.transform().SetLocalEulerAngles({0, 90, 0});
  other.transform().SetPosition({0, 0, 5});
  const int hand = GlobalDefine::Bind_Hit;
  const Vector3 handAt = actor.GetBoneByNameHash(hand, false)->position();
  struct Runner final : engine::Component {
    void OnUpdate() override { who->transform().SetPosition({10, 3, 0}); }
    CharacterInstance* who = nullptr;
  };
  // The figure is turned by 90 degrees, which tells the modes apart. Spawn turns the offset with
  // it, so right becomes -z; Follow adds it along the axes of the world; SpawnWithoutRotation and
  // UserBone end up without it. FollowTarget starts from the bone of the other figure, and None
  // leaves the thing where it was.
  const struct {
    EAttachMode mode;
    Vector3 place;
    bool follows;
  } cases[] = {
      {EAttachMode::Spawn, {10, 0, -1}, false},
      {EAttachMode::SpawnWithoutRotation, {10, 0, 0}, false},
      {EAttachMode::Follow, handAt + engine::kRight, true},
      {EAttachMode::FollowWithInitRotation, handAt + engine::kRight, true},
      {EAttachMode::HeadUp, {11, 0, 0}, true},
      {EAttachMode::UserBone, handAt, true},
      {EAttachMode::FollowTarget, other.GetBoneByNameHash(hand, false)->position() + engine::kRight, false},
      {EAttachMode::None, {7, 7, 7}, false},
  };
  for (const auto& [mode, place, follows] : cases) {
    SCOPED_TRACE(static_cast<int>(mode));
    SceneObject& thing = Scene::Create("thing");
    thing.transform().SetPosition({7, 7, 7});
    actor.AttachChild(thing, {.mode = mode, .bone = hand, .offset = engine::kRight, .followed = &other});
    EXPECT_LT(engine::Distance(thing.transform().position(), place), 1e-4f);
    // Made after the thing, so its OnUpdate lifts the figure later in the same frame. A thing that
    // follows must still arrive at y = 3 within that frame and not one behind.
    auto& runner = Scene::Create("runner").Add<Runner>();  // later in each frame than the thing
    runner.who = &actor;
    Frames(1);
    EXPECT_NEAR(thing.transform().position().y, place.y + (follows ? 3 : 0), 1e-4f);
    // Without the runner and with the figure back in place, the next mode starts from the same
    // position as this one.
    runner.object().DestroyNow();
    actor.transform().SetPosition({10, 0, 0});
  }

  SceneObject& thing = Scene::Create("thing");
  actor.AttachChild(thing, {.mode = EAttachMode::UserBone, .bone = GlobalDefine::Bind_Root});
  EXPECT_EQ(thing.transform().localScale, engine::kOne);  // a node of scale 0
  actor.AttachChild(thing, {.mode = EAttachMode::UserBone, .bone = GlobalDefine::Bind_Wing});
  EXPECT_TRUE(log.Has("上的绑定节点"));
  // If the bone is missing, the thing goes to the root of the model, so it is never left without a
  // parent.
  EXPECT_EQ(thing.transform().parent(), actor.GetActorTransform());
  // An index beyond the bones or below zero gives null.
  EXPECT_EQ(actor.GetBoneByIndex(15, true, false), nullptr);
  EXPECT_EQ(actor.GetBoneByIndex(-1, true, false), nullptr);
  EXPECT_EQ(actor.GetBoneByIndex(11, true, false), &actor.transform());
  EXPECT_EQ(actor.GetBoneByName("hand", false, false), actor.GetBoneByNameHash(hand, false));
}

TEST_F(Figures, TurnAboutOnTheirFeet) {
  CharacterInstance& actor = Ready(1);
  actor.SetAngle({-1, 0, 0});
  // The new direction is opposite to the old one, so the two alone give no axis to turn about. The
  // turn of 1 radian must keep to the vertical: x becomes -cos(1), about -0.54, and y stays 0.
  actor.AngleRotation({1, 0, 0}, 1);
  EXPECT_NEAR(actor.transform().forward().x, -std::cos(1.0f), 1e-4f);
  EXPECT_NEAR(actor.transform().forward().y, 0, 1e-4f);
}

TEST_F(Figures, HaveThingsAttachedByScripts) {
  Ready(1).object().name = "figure";
  // Scripts call AttachChild with several lists of arguments: a parent, a child and a scale; a
  // thing with a bone and an offset given as a plain table; or a mode, the hash of a bone and an
  // engine vector. Each call must find its own version.
  Run(R"(
    local actor = Game.Logic.ActorManager.instance:CreateActorInstance(1, nil, -1, false, false)
    local ring = Engine.Scene.Create('ring')
    actor:AttachChild(actor.rootTrans, ring.transform, 2)
    assert(ring.transform.parent == actor.rootTrans and ring.transform.localScale.x == 2)
    actor:AttachChild(ring, 0, 0, {x = 1, y = 0, z = 0}, nil, false, {id = 'fx_nm_shengji'})
    local figure = Engine.Scene.Find('figure'):GetComponent(Game.Logic.ActorInstance)
    local hit = figure.fightObjectBehaviour:GetBindNodeByName('Bind_Hit')
    figure:AttachChild(ring, EAttachMode.UserBone, hit.nameHashCode, Engine.Vector3(), nil, false)
    assert(ring.transform.parent == figure:GetBoneByIndex(EBindNode.Bind_Hit, false, false)))");
}

TEST_F(Figures, EndWithTheirEntity) {
  CharacterEntity& hero = Add([] {
    auto record = Record(1);
    record.custom_model_id = 1;
    return record;
  }());
  ASSERT_NE(hero.actorInstance(), nullptr);
  Await([&] { return hero.IsPrepared(); });
  const engine::Ptr<ActorInstance> view = hero.actorInstance();
  EXPECT_EQ(view->object().name, "1");
  entities().RemoveEntity(1);
  EXPECT_FALSE(view);
}

// --- The parts of a model -------------------------------------------------------------------------------------

using Model = support::World;

TEST_F(Model, HasAnActionForAnEventOfItsClips) {
  auto& model = Scene::Create("model").Add<FightObjectBehaviour>();
  std::string heard;
  const FightObjectBehaviour::EventAction action = [&] { heard += "a"; }, other = [&] { heard += "b"; };
  model.SetAnimationEventAction(1, action);
  // Removing an action that was never set must leave the one that is. After the second removal the
  // event is sent again, and heard must not grow.
  model.RemoveAnimationEventAction(1, other);
  engine::Operations::Send(model.object(), "ShowCompleteEvent");
  model.RemoveAnimationEventAction(1, action);
  engine::Operations::Send(model.object(), "ShowCompleteEvent");
  EXPECT_EQ(heard, "a");
}

TEST_F(Model, FadesItsWings) {
  SceneObject& object = Scene::Create("model");
  auto& wing = object.AddChild("wing").Add<engine::Renderer>();
  engine::Material material;
  material.Set("_Color", engine::Color{0.5f, 0.25f, 1, 1});
  // The material is shared and belongs to this test, while the fade is read from the renderer's
  // own material.
  wing.SetSharedMaterial(&material);
  object.Add<FightObjectBehaviour>().renderNodeArray = {{"wing", &wing}};
  auto& fade = object.Add<WingFade>();
  fade.fadeInDelay = 0.2f;
  fade.fadeInDuration = fade.fadeOutDuration = 1;
  const auto alpha = [&] { return wing.material()->Get<engine::Vector4>("_Color").w; };
  fade.FadeOutDelay();
  Frames(25);
  // At the end of fading out, the node is switched off altogether. Fading in has to switch it on
  // again.
  EXPECT_FALSE(wing.object().activeSelf());
  fade.FadeInDelay();
  // Within the first frames the delay of 0.2 seconds holds alpha near 0. After it alpha rises
  // evenly over one second, to about a quarter two frames later.
  Frames(3);
  EXPECT_LT(alpha(), 0.01f);
  Frames(2);
  EXPECT_NEAR(alpha(), 0.25f, 0.051f);
  EXPECT_TRUE(wing.object().activeSelf());
  Frames(25);
  EXPECT_EQ(fade.fadeState(), WingFade::FadeState::None);
  // Only alpha may change. If the colour were faded too, its green would no longer be 0.25.
  EXPECT_EQ(wing.material()->Get<engine::Vector4>("_Color").y, 0.25f);
}

TEST_F(Model, SwingsWhatHangsFromIt) {
  SceneObject& head = Scene::Create("head");
  SceneObject &hair = head.AddChild("hair"), &tip = hair.AddChild("tip"), &pin = hair.AddChild("pin");
  // The tip hangs one unit below the hair. The spring may swing it but not stretch it, which the
  // distance of 1 checks further down.
  tip.transform().localPosition = {0, -1, 0};
  pin.transform().localPosition = {0, 0, 1};
  auto& spring = head.Add<engine::SpringBone>();
  Frames(1);
  head.transform().SetPosition({3, 0, 0});
  Frames(1, 0.02f);
  EXPECT_LT(tip.transform().position().x, 2.9f);  // stays behind, ...
  EXPECT_NEAR(engine::Distance(tip.transform().position(), hair.transform().position()), 1, 1e-3f);
  // Six seconds, time enough for the swing to die down.
  Frames(300, 0.02f);
  EXPECT_NEAR(tip.transform().position().x, 3, 0.01f);  // ... and comes back
  head.transform().SetPosition({6, 0, 0});
  Frames(1, 0.02f);
  // Switched off and on in mid-swing. The spring must find its rest again at the new place, and
  // not stay at the pose in which it was interrupted.
  head.SetActive(false);  // in the middle of it
  head.SetActive(true);
  Frames(300, 0.02f);
  EXPECT_NEAR(tip.transform().position().x, 6, 0.01f);
  // An excluded bone is no longer held back, so after a single frame it has moved the whole way
  // with the head.
  spring.Exclude(tip.transform());
  head.transform().SetPosition({0, 0, 0});
  Frames(1, 0.02f);
  EXPECT_NEAR(tip.transform().position().x, 0, 1e-4f);
}

}  // namespace
}  // namespace Game::Logic::Entity
