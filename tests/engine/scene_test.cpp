/*
 * Checks the scene's rules: when components get their callbacks, what a clone copies and
 * redirects, how objects are found, kept and moved under parents, and how coroutines wait, fail
 * and stop. A recording component adds its callbacks to one shared list, which a test takes and
 * empties as it goes, so an expectation covers only what came since the last one. The last test
 * needs no scene and pins down the handedness and angle conventions of the maths.
 */
#include "engine/scene/scene.h"

#include <cmath>

#include "tests/support/world.h"

namespace engine {
namespace {

std::vector<std::string> heard;

// The list is global and outlives a test, so it has to be emptied before the next.
struct Scenes : support::World {
  Scenes() { heard.clear(); }
};

/// Notes every callback; what `during` names is done inside that callback.
struct Witness : Component {
  std::string id = "w";
  std::function<void(const std::string&)> during;

  // Notes the call before running `during`, so the entry is there even if that throws or destroys
  // the object.
  void Hear(const std::string& callback) {
    heard.push_back(id + "." + callback);
    if (during) during(callback);
  }
  void OnCreate() override { Hear("create"); }
  void OnEnable() override { Hear("enable"); }
  void OnStart() override { Hear("start"); }
  void OnFixedUpdate() override { Hear("fixed"); }
  void OnUpdate() override { Hear("update"); }
  void OnLateUpdate() override { Hear("late"); }
  void OnDisable() override { Hear("disable"); }
  void OnDestroy() override { Hear("destroy"); }

  static void Fields(auto& self, auto&& field) {
    field("id", self.id);
    field("during", self.during);
  }
};

std::vector<std::string> Heard() {
  return std::exchange(heard, {});
}
using Strings = std::vector<std::string>;

// Adding to an active object creates and enables at once, while start waits for the next frame.
// Destroy takes effect later: the object still gets its updates in the next frame, which has no
// length and so no fixed step.
TEST_F(Scenes, CallbacksComeInTheirOrder) {
  SceneObject& object = Scene::Create("object");
  object.Add<Witness>();
  EXPECT_EQ(Heard(), (Strings{"w.create", "w.enable"}));
  Frames(1, 0.02f);
  EXPECT_EQ(Heard(), (Strings{"w.start", "w.fixed", "w.update", "w.late"}));
  object.Destroy();
  EXPECT_EQ(Heard(), Strings{});
  Frames(1, 0);
  EXPECT_EQ(Heard(), (Strings{"w.update", "w.late", "w.disable", "w.destroy"}));
}

TEST_F(Scenes, AnInactiveObjectIsCreatedWhenItFirstBecomesActive) {
  SceneObject& parent = Scene::Create("parent");
  parent.SetActive(false);
  SceneObject& child = Scene::Create("child", &parent);
  child.Add<Witness>();
  Frames(1);
  EXPECT_EQ(Heard(), Strings{});
  parent.SetActive(true);
  parent.SetActive(true);
  EXPECT_EQ(Heard(), (Strings{"w.create", "w.enable"}));
  // Disabled before its first frame, so no start is heard. Under an inactive parent, enabling
  // calls nothing, and the destruction brings no second disable.
  child.Get<Witness>()->SetEnabled(false);
  Frames(1);
  EXPECT_EQ(Heard(), Strings{"w.disable"});
  parent.SetActive(false);
  child.Get<Witness>()->SetEnabled(true);
  EXPECT_EQ(Heard(), Strings{});
  child.DestroyNow();
  EXPECT_EQ(Heard(), Strings{"w.destroy"});
}

TEST_F(Scenes, AnObjectMayDestroyItselfInsideAnyCallback) {
  for (const std::string where : {"create", "enable", "start", "update", "late", "disable"}) {
    SceneObject& object = Scene::Create("object");
    // Inactive while it is set up, so that `during` is in place before create and enable are
    // called.
    object.SetActive(false);
    auto& witness = object.Add<Witness>();
    const Ptr<SceneObject> reference(&object);
    witness.during = [&object, where](const std::string& callback) {
      if (callback == where) object.DestroyNow();
    };
    object.SetActive(true);
    Frames(1);
    // Only in this case does the object still exist here; in the others it is gone and must not be
    // touched.
    if (where == "disable") object.SetActive(false);
    EXPECT_FALSE(reference) << where;
    const Strings calls = Heard();
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "w.destroy"), 1) << where;
    EXPECT_EQ(calls.back(), "w.destroy") << where;
  }
  EXPECT_TRUE(Scene::roots().empty());
}

TEST_F(Scenes, AFailingCallbackIsLoggedAndTheOthersGoOn) {
  const support::LogCapture log;
  for (const char* id : {"a", "b", "c"}) {
    auto& witness = Scene::Create(id).Add<Witness>();
    witness.id = id;
    if (witness.id == "b") {
      witness.during = [](const std::string& callback) {
        if (callback == "update") throw std::runtime_error("broken");
      };
    }
  }
  // The object c comes after the failing b and has to get its update in the same frame. The log
  // entry names the component's type and the callback.
  Frames(1, 0);
  const Strings calls = Heard();
  EXPECT_EQ(std::count(calls.begin(), calls.end(), "c.update"), 1);
  EXPECT_TRUE(log.Has("Witness.OnUpdate: broken"));
}

TEST_F(Scenes, UpdatesRunInOrderOfCreationWhateverWasSwitchedOffBetween) {
  std::vector<Witness*> all;
  for (int i = 0; i < 5; ++i) {
    all.push_back(&Scene::Create("object").Add<Witness>());
    all.back()->id = std::to_string(i);
  }
  Frames(1, 0);
  all[1]->SetEnabled(false);
  all[3]->SetEnabled(false);
  Frames(1, 0);
  // Switched on again in reverse, 3 before 1, yet the updates must come as 0 to 4. Heard() then
  // drops the calls made up to here.
  all[3]->SetEnabled(true);
  all[1]->SetEnabled(true);
  Heard();
  Frames(1, 0);
  Strings updates = Heard();
  std::erase_if(updates, [](const std::string& call) { return call.find("update") == call.npos; });
  EXPECT_EQ(updates, (Strings{"0.update", "1.update", "2.update", "3.update", "4.update"}));
}

/// Lists what scene data sets, and has more than that.
struct Rule {
  std::string name;
  Ptr<Witness> target;
  // Not named in Fields, yet a clone has to carry it over.
  int uses = 0;

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("target", self.target);
  }
};

struct Follower : Component {
  Ptr<Witness> leader;
  std::vector<Rule> rules;
  std::vector<Delegate<>> actions;
  std::array<Ptr<SceneObject>, 2> others;
  Ptr<Transform> stranger;
  Vector3 offset;
  bool readyAtCreation = false;

  void OnCreate() override { readyAtCreation = leader && offset.x == 5; }
  static void Fields(auto& self, auto&& field) {
    field("leader", self.leader);
    field("rules", self.rules);
    field("actions", self.actions);
    field("others", self.others);
    field("stranger", self.stranger);
    field("offset", self.offset);
  }
};

TEST_F(Scenes, ACopyPointsIntoItselfAndHasItsValuesBeforeItIsCreated) {
  SceneObject& stranger = Scene::Create("stranger");
  const auto model = SceneObject::MakeTemplate("model");
  SceneObject& arm = model->AddChild("arm");
  arm.SetActive(false);
  auto& witness = arm.Add<Witness>();
  auto& follower = model->Add<Follower>();
  follower.leader = &witness;
  follower.actions = {Delegate<>::To<&Witness::OnStart>(&witness), [] { heard.push_back("free"); }};
  follower.rules = {{"rule", &witness, 3}};
  follower.others = {&arm, model.get()};
  follower.stranger = &stranger.transform();
  follower.offset = {5, 6, 7};
  model->Add<Witness>().SetEnabled(false);
  model->transform().localPosition = {1, 2, 3};
  // A template never comes to life: a frame passes and nothing is heard.
  Frames(1);
  EXPECT_EQ(Heard(), Strings{});

  SceneObject& copy = Scene::Clone(*model, &stranger);
  // The one create comes from the model's own witness, which is disabled; the arm is inactive, so
  // its witness isn't created yet.
  EXPECT_EQ(Heard(), Strings{"w.create"});
  auto* copied = copy.Get<Follower>();
  Transform* copiedArm = copy.transform().Find("arm");
  ASSERT_TRUE(copiedArm);
  EXPECT_TRUE(copied->readyAtCreation);
  EXPECT_EQ(copied->leader.get(), copiedArm->object().Get<Witness>());
  EXPECT_NE(copied->leader.get(), &witness);
  ASSERT_EQ(copied->rules.size(), 1u);
  EXPECT_EQ(copied->rules[0].target, copied->leader);
  EXPECT_EQ(copied->rules[0].uses, 3);
  // Renamed after the copying, so an action still bound to the template would be heard as
  // "template.start" instead of "w.start".
  witness.id = "template";
  for (const auto& action : copied->actions) action();
  EXPECT_EQ(Heard(), (Strings{"w.start", "free"}));
  EXPECT_EQ(copied->others[0].get(), &copiedArm->object());
  EXPECT_EQ(copied->others[1].get(), &copy);
  // Lies outside the template, so the copy refers to the same object as the model does.
  EXPECT_EQ(copied->stranger.get(), &stranger.transform());
  EXPECT_EQ(copy.transform().localPosition, (Vector3{1, 2, 3}));
  EXPECT_NE(copy.name, model->name);
  EXPECT_FALSE(copiedArm->object().active());

  auto& visitor = stranger.Add<Follower>();  // refers to the model from outside, and so does its copy
  visitor.leader = &witness;
  EXPECT_EQ(Scene::Clone(stranger).Get<Follower>()->leader.get(), &witness);
}

TEST_F(Scenes, LookUpsFollowTheTree) {
  SceneObject& top = Scene::Create("top");
  SceneObject& middle = Scene::Create("middle", &top);
  SceneObject& leaf = Scene::Create("leaf", &middle);
  leaf.Add<Witness>();
  EXPECT_EQ(Scene::Find("leaf"), &leaf);
  EXPECT_EQ(Scene::Find("top/middle/leaf"), &leaf);
  EXPECT_EQ(top.GetBelow<Witness>(false), leaf.Get<Witness>());
  EXPECT_EQ(Scene::FindComponent<Witness>(), leaf.Get<Witness>());
  EXPECT_EQ(leaf.GetInParents<Witness>(), leaf.Get<Witness>());
  // With the middle inactive, Scene::Find and GetBelow(false) skip the leaf below it, while
  // GetBelow(true) and the transform's own Find still reach it.
  middle.SetActive(false);
  EXPECT_EQ(Scene::Find("leaf"), nullptr);
  EXPECT_EQ(top.GetBelow<Witness>(false), nullptr);
  EXPECT_EQ(top.GetBelow<Witness>(true), leaf.Get<Witness>());
  EXPECT_EQ(top.transform().Find("middle/leaf"), &leaf.transform());
}

TEST_F(Scenes, ASceneLoadKeepsOnlyWhatIsMarked) {
  SceneObject& kept = Scene::Create("kept");
  kept.KeepAcrossLoads();
  Scene::Create("below", &kept);
  Scene::Create("gone");
  Scene::Unload();
  ASSERT_EQ(Scene::roots().size(), 1u);
  EXPECT_EQ(Scene::Find("below")->transform().parent(), &kept.transform());
}

TEST_F(Scenes, AnObjectKeepsItsPlaceInTheWorldUnderANewParent) {
  Transform& parent = Scene::Create("parent").transform();
  parent.localPosition = {10, 0, 0};
  parent.SetLocalEulerAngles({0, 90, 0});
  parent.localScale = {2, 2, 2};
  Transform& child = Scene::Create("child").transform();
  child.localPosition = {1, 2, 3};
  child.SetParent(&parent);
  EXPECT_LT(Distance(child.position(), {1, 2, 3}), 1e-4f);
  EXPECT_LT(Distance(child.scale(), kOne), 1e-5f);
  child.SetParent(nullptr);
  child.localPosition = {0, 0, 1};
  child.SetParent(&parent, false);
  // With false the local values stay: {0, 0, 1} doubled and turned by 90 degrees about y is {2, 0,
  // 0}, plus the parent's 10.
  EXPECT_LT(Distance(child.position(), {12, 0, 0}), 1e-4f);
  EXPECT_THROW(parent.SetParent(&child), std::invalid_argument);
}

// The coroutine keeps its own copy of `held`, so the use count shows whether it still exists. The
// log is taken by reference and has to outlive it.
engine::Routine Steps(std::vector<std::string>& log, std::shared_ptr<int> held) {
  log.push_back("begin");
  const int begun = Clock::frame();
  co_await Until{[&] { return Clock::frame() > begun && !log.empty() && held; }};  // three things
  log.push_back("next");
  co_await Seconds(0.1f);
  log.push_back("later");
  co_await EndOfFrame();
  log.push_back("end");
  *held = 1;
}

TEST_F(Scenes, ARoutineWaitsAsItSaysAndEndsWithItsObject) {
  SceneObject& object = Scene::Create("object");
  auto& witness = object.Add<Witness>();
  std::vector<std::string> log;
  const auto held = std::make_shared<int>(0);
  witness.StartRoutine(Steps(log, held));
  EXPECT_EQ(log, Strings{"begin"});
  Frames(1);
  EXPECT_EQ(log.back(), "next");
  // Scaled time stands still, so the wait of 0.1 s must not end however many frames pass.
  Clock::timeScale = 0;
  Frames(5);
  EXPECT_EQ(log.back(), "next");
  Clock::timeScale = 1;
  Frames(3);
  EXPECT_EQ(log, (Strings{"begin", "next", "later", "end"}));

  witness.StartRoutine(Steps(log, held));
  witness.SetEnabled(false);
  Frames(1);
  EXPECT_EQ(log.back(), "next");  // a disabled component's routines go on
  // One for the test and one for the second routine; the first has finished and let go of its own.
  // Deactivating the object then drops the routine at once.
  EXPECT_EQ(held.use_count(), 2);
  object.SetActive(false);
  EXPECT_EQ(held.use_count(), 1);
  Frames(5);
  EXPECT_EQ(log.back(), "next");
  log.clear();
  const support::LogCapture silent;
  EXPECT_EQ(witness.StartRoutine(Steps(log, held)), 0u);  // an inactive object runs none
  EXPECT_TRUE(log.empty());
}

engine::Routine Fails() {
  co_await NextFrame();
  throw std::runtime_error("inner");
}
// Takes the handle by reference because it is only assigned after Start returns. Fails waits a
// frame before it throws, so the handle is set by the time it is used here.
engine::Routine Outer(std::string& caught, RoutineHandle& self) {
  try {
    co_await Fails();
  } catch (const std::exception& failure) {
    caught = failure.what();
  }
  // Stopping itself doesn't cut off the running code; the routine ends at its next wait, so the
  // last line must not be reached.
  Routines::Stop(self);
  co_await NextFrame();
  caught = "went on after it was stopped";
}

TEST_F(Scenes, ARoutineHearsOfAnInnerFailureAndMayStopItself) {
  std::string caught;
  RoutineHandle handle = 0;
  handle = Routines::Start(Outer(caught, handle));
  Frames(4);
  EXPECT_EQ(caught, "inner");
  EXPECT_FALSE(Routines::IsRunning(handle));
}

TEST(Maths, RotationsAreLeftHandedInDegrees) {
  EXPECT_LT(Distance(Quaternion::Euler({0, 90, 0}) * kRight, {0, 0, -1}), 1e-6f);
  EXPECT_LT(Distance(Quaternion::Euler({0, 90, 0}) * kForward, {1, 0, 0}), 1e-6f);
  // Straight up and straight down are among the ways, as there the usual up direction gives no
  // sideways axis.
  for (const Vector3 way : {Vector3{1, 0, 0}, {0, 0, -1}, {1, 2, -3}, {-4, -5, 0.1f}, {0, 1, 0}, {0, -1, 0}}) {
    EXPECT_LT(Distance(Quaternion::LookRotation(way) * kForward, way.Normalized()), 1e-5f) << way.x << " " << way.y;
  }
  // Angles have to come back as they went in, so 350 must not return as -10.
  for (const Vector3 angles : {Vector3{10, 20, 30}, {350, 180, 90}, {0, 270, 0}, {80, 1, 359}}) {
    EXPECT_LT(Distance(Quaternion::Euler(angles).EulerAngles(), angles), 1e-2f) << angles.x;
  }
  EXPECT_NEAR(Angle(Quaternion::Euler({0, 10, 0}), Quaternion::Euler({0, 50, 0})), 40, 1e-2f);
  // A zero vector has no direction; the angle has to be 0 and not NaN.
  EXPECT_EQ(Angle(Vector3(), kUp), 0);
}

}  // namespace
}  // namespace engine
