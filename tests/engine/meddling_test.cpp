#include <random>

#include "tests/support/world.h"

namespace engine {
namespace {

std::mt19937 chance;
std::vector<Ptr<SceneObject>> objects;
int acts = 0;  // left in this frame

void Meddle();

/// Does something to the scene inside each callback, and checks that its own callbacks keep their order.
struct Meddler : Component {
  enum { New, Off, On, Gone } state = New;
  bool started = false;

  void Pass(int from, decltype(state) to) {
    EXPECT_EQ(state, from);
    state = to;
    Meddle();
  }
  void OnCreate() override { Pass(New, Off); }
  void OnEnable() override { Pass(Off, On); }
  void OnStart() override {
    EXPECT_FALSE(std::exchange(started, true));
    Pass(On, On);
  }
  void OnUpdate() override {
    EXPECT_TRUE(started && object().active());
    Pass(On, On);
  }
  void OnDisable() override { Pass(On, Off); }
  void OnDestroy() override { Pass(Off, Gone); }

  Routine Wait() {
    for (int i = 0; i < 3; ++i) {
      co_await NextFrame();
      EXPECT_TRUE(state == Off || state == On);
      Meddle();
    }
  }
};

SceneObject* Some() {
  return objects.empty() ? nullptr : objects[chance() % objects.size()].get();
}

void Meddle() {
  if (acts <= 0) return;
  --acts;
  SceneObject* const object = Some();
  SceneObject* const other = Some();
  const auto coin = [] { return chance() % 2 == 0; };
  const unsigned what = chance() % 16;
  if (!object || what < 2) return objects.emplace_back(&Scene::Create("object", coin() ? other : nullptr)), void();
  const auto& components = object->components();
  Component* const component = components.empty() ? nullptr : components[chance() % components.size()].get();
  try {
    if (what < 5) object->Add<Meddler>();
    if (what == 5) object->Destroy();
    if (what == 6) object->DestroyNow();
    if (what == 7 || what == 8) object->SetActive(coin());
    if (what == 9 || what == 10) object->transform().SetParent(other && coin() ? &other->transform() : nullptr);
    if (what == 11) object->transform().DetachChildren();
    if (what == 12) object->transform().SetSiblingIndex(chance() % 4);
    if (what == 13) objects.emplace_back(&Scene::Clone(*object, coin() ? other : nullptr));
    if (what == 14 && component) coin() ? object->Destroy(*component) : component->SetEnabled(coin());
    if (what == 15 && component && object->active()) component->StartRoutine(static_cast<Meddler*>(component)->Wait());
  } catch (const std::logic_error&) {  // moved below itself, or while it is being destroyed
  }
}

using Meddling = support::World;

TEST_F(Meddling, CallbacksKeepTheirOrderWhateverHappensInsideThem) {
  for (unsigned seed = 0; seed < 500 && !HasFailure(); ++seed) {
    SCOPED_TRACE(seed);
    chance.seed(seed);
    objects.clear();
    for (int frame = 0; frame < 15; ++frame) {
      acts = 30;
      for (int i = 0; i < 5; ++i) Meddle();
      Frames(1);
    }
    acts = 0;
    Scene::Clear();
    EXPECT_TRUE(Scene::roots().empty());
    EXPECT_TRUE(std::none_of(objects.begin(), objects.end(), [](const auto& object) { return bool(object); }));
  }
}

}  // namespace
}  // namespace engine
