/*
 * Checks how events reach their handlers, both through the manager itself and through typed
 * notices built on top of it. Handlers are registered under an id, and a push calls them at once
 * or, when delayed, from a later update of the timer manager. Parameters travel as loosely typed
 * values and are checked only when a handler reads them.
 */
#include "common/events/client_event_manager.h"

#include "common/events/notice.h"
#include "common/time/timer_manager.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

struct Events : support::World {
  using Handler = ClientEventManager::EventDelegate;
  ClientEventManager& events = ClientEventManager::GetInstance();
};

struct Listener : engine::Object {
  int calls = 0;
  void Once(const ClientEvent& event) {
    ++calls;
    // Builds a delegate from the same method and object as the registration, since that is how the
    // manager finds the one to remove. It does so in the middle of the push, and the handler after
    // it must still be called.
    ClientEventManager::GetInstance().UnRegisterEvent(event.eventId(), Events::Handler::To<&Listener::Once>(this));
  }
};

TEST_F(Events, AHandlerThatUnregistersItselfHearsThisEventAndNoMore) {
  Listener listener;
  int others = 0;
  events.RegisterEvent(GELoadSceneStart, Events::Handler::To<&Listener::Once>(&listener));
  events.RegisterEvent(GELoadSceneStart, [&](const ClientEvent&) { ++others; });
  events.PushEvent(GELoadSceneStart);
  events.PushEvent(GELoadSceneStart);
  EXPECT_EQ(listener.calls, 1);
  EXPECT_EQ(others, 2);
  events.Clear();
  events.PushEvent(GELoadSceneStart);
  EXPECT_EQ(others, 2);
}

TEST_F(Events, ParametersAreOfExactlyTheirType) {
  const support::LogCapture log;
  enum class Side : int { Left, Right };
  const std::vector<engine::Vector3> way{{1, 2, 3}, {4, 5, 6}};
  Listener object;
  events.RegisterEvent(7, [&](const ClientEvent& event) {
    EXPECT_EQ(event.GetParameter<int>(0), 0);
    EXPECT_EQ(log.Count("Error: The Event Parameter Type Error!!!"), 1);
    // The form with an output argument reports failure by its result and overwrites the variable,
    // here from 9 to 0.
    int whole = 9;
    EXPECT_FALSE(event.GetParameter(0, whole));
    EXPECT_EQ(whole, 0);
    EXPECT_EQ(event.GetParameter<float>(0), 1.5f);
    EXPECT_EQ(event.GetParameter<Side>(1), Side::Right);
    EXPECT_EQ(event.GetParameter<std::string>(2), "text");
    EXPECT_EQ(event.GetParameter<Listener*>(3), &object);
    EXPECT_EQ(event.GetParameter<std::vector<engine::Vector3>>(4), way);
    EXPECT_TRUE(event.GetParam(-1).isNil() && event.GetParam(5).isNil());
    EXPECT_FALSE(event.GetParameter<bool>(5));
  });
  events.PushEvent(7, {1.5f, Side::Right, "text", engine::Ptr(&object), core::ToValue(way)});
  // Just the first wrong read has logged a line; the one with an output argument and those beyond
  // the end were silent.
  EXPECT_EQ(log.lines.size(), 1u);
}

enum class Mood : int { Calm, Angry };
constexpr Notice<int, std::string, std::optional<Mood>> Said{7};

struct Hearer : engine::Object {
  std::string heard;
  void All(int who, const std::string& words, std::optional<Mood> mood) {
    heard += std::to_string(who) + words + (mood ? *mood == Mood::Angry ? "! " : ". " : " ");
  }
  void First(int who) { heard += "(" + std::to_string(who) + ") "; }
};

TEST_F(Events, HandlersOfNoticesTakeAllArgumentsOrTheFirst) {
  const support::LogCapture log;
  Hearer hearer;
  auto passer = std::make_unique<Hearer>();
  std::vector<std::size_t> sizes;
  for (int i = 0; i < 2; ++i) Said.Hear<&Hearer::All>(&hearer);  // and is still one
  Said.Hear<&Hearer::First>(&hearer);
  // The lambda is bound to the life of `passer`: once that is destroyed, the second push no longer
  // reaches it, so (-2) is not heard.
  Said.Hear(passer.get(), [&](int who) { hearer.First(-who); });
  events.RegisterEvent(Said.id, [&](const ClientEvent& event) { sizes.push_back(event.eventParams().size()); });

  Said.Push(1, "a", Mood::Angry);
  passer = nullptr;
  Said.Push(2, "b", {});
  Said.Forget<&Hearer::First>(&hearer);
  Said.PushLater(0, 3, "c", Mood::Calm);
  EXPECT_EQ(hearer.heard, "1a! (1) (-1) 2b (2) ");
  for (int i = 0; i < 2; ++i) TimerManager::GetInstance().UpdateFrame(0.05f);
  EXPECT_EQ(std::exchange(hearer.heard, ""), "1a! (1) (-1) 2b (2) 3c. ");
  // The second push had an empty optional at its end, which is left out of the parameters.
  EXPECT_EQ(sizes, (std::vector<std::size_t>{3, 2, 3}));

  // Too few parameters are no error: the words become empty and the mood is absent, which gives "4
  // ". A parameter of the wrong type is one, and reads as 0, hence "0e ".
  events.PushEvent(Said.id, {4});  // as a careless script
  EXPECT_TRUE(log.lines.empty());
  events.PushEvent(Said.id, {"d", "e"});
  EXPECT_EQ(log.Count("Error: The Event Parameter Type Error!!!"), 1);
  EXPECT_EQ(hearer.heard, "4 0e ");
}

TEST_F(Events, DelayedOnesComeInUnscaledTimeAndFailuresStayAlone) {
  const support::LogCapture log;
  std::vector<int> heard;
  events.RegisterEvent(1, [](const ClientEvent&) { throw std::runtime_error("handler"); });
  events.RegisterEvent(1, [&](const ClientEvent& event) { heard.push_back(event.GetParameter<int>(0)); });
  events.PushEvent(1, false, 0, {1});
  events.PushEvent(1, false, 2, {2});
  // A negative delay is refused with a line in the log, so 3 is never heard.
  events.PushEvent(1, false, -1, {3});
  for (int i = 0; i < 2; ++i) TimerManager::GetInstance().UpdateFrame(0.05f);
  EXPECT_EQ(heard, std::vector{1});
  // Together with the two frames before, 40 steps of 0.05 reach the delay of 2 seconds.
  for (int i = 0; i < 38; ++i) TimerManager::GetInstance().UpdateFrame(0.05f);
  EXPECT_EQ(heard, (std::vector{1, 2}));
  EXPECT_TRUE(log.Has("AddTimerTask failed."));
}

}  // namespace
}  // namespace Game::Common
