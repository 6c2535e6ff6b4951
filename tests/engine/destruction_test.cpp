#include "tests/support/world.h"

namespace engine {
namespace {

using Destruction = support::World;

struct Actor : Component {
  std::function<void()> onDisable, onDestroy;
  int updates = 0;

  void OnUpdate() override { ++updates; }
  void OnDisable() override {
    if (onDisable) onDisable();
  }
  void OnDestroy() override {
    if (onDestroy) onDestroy();
  }
};

TEST_F(Destruction, AComponentGoesOnceAndMayTakeItsObjectAlong) {
  SceneObject& object = Scene::Create("object");
  auto& first = object.Add<Actor>();
  auto& last = object.Add<Actor>();
  object.Destroy(first);
  object.Destroy(first);
  Frames(1);
  EXPECT_EQ(object.components().size(), 1u);
  last.onDestroy = [&] { object.DestroyNow(); };
  object.Destroy(last);
  Frames(2);
  EXPECT_TRUE(Scene::roots().empty());
}

TEST_F(Destruction, AChildThatGoesLeavesNoSiblingBehind) {
  SceneObject& parent = Scene::Create("parent");
  SceneObject& child = Scene::Create("child", &parent);
  child.Add<Actor>().onDisable = [&] { child.DestroyNow(); };
  auto& sibling = Scene::Create("sibling", &parent).Add<Actor>();
  Frames(1);
  parent.SetActive(false);
  Frames(1);
  EXPECT_FALSE(sibling.activeAndEnabled());
  EXPECT_EQ(sibling.updates, 1);
}

TEST_F(Destruction, NothingEscapesFromADyingTreeOrBeginsInIt) {
  const support::LogCapture log;
  SceneObject& parent = Scene::Create("parent");
  SceneObject& child = Scene::Create("child", &parent);
  auto& actor = child.Add<Actor>();
  Scene::Create("sibling", &parent).Add<Actor>();
  Frames(1);
  actor.onDestroy = [&] {
    parent.Add<Actor>();
    Scene::Create("late", &parent).Add<Actor>();
    child.transform().SetParent(nullptr);
  };
  parent.DestroyNow();
  EXPECT_EQ(actor.StartRoutine([]() -> Routine { co_await NextFrame(); }()), 0u);
  Frames(2);
  EXPECT_TRUE(Scene::roots().empty());
  EXPECT_EQ(log.Count("Actor.OnDestroy"), 1);
}

TEST_F(Destruction, OnlyItsOwnerDestroysATemplate) {
  const auto model = SceneObject::MakeTemplate("model");
  Scene::Create("object").Add<Actor>();
  EXPECT_THROW(model->DestroyNow(), std::logic_error);
  EXPECT_THROW(model->Destroy(), std::logic_error);
  EXPECT_THROW(model->transform().SetParent(&Scene::roots()[0]->transform()), std::logic_error);
  Frames(1);
  EXPECT_EQ(Scene::roots().size(), 1u);
}

/// What some components and other objects have in common.
struct Named {
  virtual ~Named() = default;
  virtual std::string Name() const = 0;
};
struct NamedComponent : Component, Named {
  std::string Name() const override { return "component"; }
};
struct NamedObject : Object, Named {
  std::string Name() const override { return "object"; }
};

TEST_F(Destruction, AReferenceToAnInterfaceKnowsWhenItsObjectIsGone) {
  auto& component = Scene::Create("object").Add<NamedComponent>();
  auto object = std::make_unique<NamedObject>();
  const Ptr<NamedComponent> exact(&component);
  const std::vector<Ptr<Named>> all{exact, object.get()};
  EXPECT_EQ(all[0]->Name() + all[1]->Name(), "componentobject");
  object.reset();
  EXPECT_TRUE(all[0]);
  EXPECT_FALSE(all[1]);
  component.object().DestroyNow();
  EXPECT_FALSE(all[0]);
  EXPECT_THROW(all[0]->Name(), MissingReference);
}

TEST(Clock, RealTimeGoesOnFromWhereTheHostLeftIt) {
  static double now = Clock::preciseRealTime() + 5;
  Clock::Follow([] { return now; });
  Clock::Follow(nullptr);
  EXPECT_EQ(Clock::preciseRealTime(), now);
}

}  // namespace
}  // namespace engine
