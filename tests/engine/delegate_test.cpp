#include "engine/delegate.h"

#include "tests/support/world.h"

namespace engine {
namespace {

struct Listener : Object {
  std::vector<int> heard;
  Event<int>* event = nullptr;

  void Hear(int value) { heard.push_back(value); }
  void HearOnce(int value) {
    heard.push_back(-value);
    event->Remove(Bind<&Listener::HearOnce>(this));
  }
};

TEST(Event, RemovesTheLastEqualHandler) {
  Listener a, b;
  Event<int> event;
  for (Listener* listener : {&a, &b, &a}) event.Add(Bind<&Listener::Hear>(listener));
  event.Remove(Bind<&Listener::Hear>(&a));
  event(1);
  EXPECT_EQ(a.heard, std::vector{1});
  event.Remove(Bind<&Listener::Hear>(&a));
  event.Remove(Bind<&Listener::Hear>(&a));
  event(2);
  EXPECT_EQ(a.heard, std::vector{1});
  EXPECT_EQ(b.heard, (std::vector{1, 2}));
}

TEST(Event, ACallReachesThoseThatWereThereWhenItBegan) {
  Listener first, late;
  Event<int> event;
  first.event = &event;
  event.Add(Bind<&Listener::HearOnce>(&first));
  event.Add([&](int) { event.Add(Bind<&Listener::Hear>(&late)); });
  event.Add(Bind<&Listener::Hear>(&first));
  event(1);
  EXPECT_EQ(first.heard, (std::vector{-1, 1}));
  EXPECT_TRUE(late.heard.empty());
  event.Add([&](int value) {
    event.Clear();
    if (value < 5) event(value + 10);
  });
  event(2);
  EXPECT_EQ(first.heard, (std::vector{-1, 1, 2}));
  EXPECT_EQ(late.heard, std::vector{2});
  EXPECT_TRUE(event.empty());
}

TEST(Event, MayBeDestroyedByItsHandlers) {
  int calls = 0;
  auto event = std::make_unique<Event<>>();
  event->Add([&] { event.reset(); });
  event->Add([&] { ++calls; });
  (*event)();
  EXPECT_EQ(calls, 1);
}

TEST(Delegate, MayReplaceItself) {
  std::string heard;
  Delegate<> delegate;
  delegate = [&, text = std::string(50, 'x')] {
    delegate = nullptr;
    heard = text;
  };
  delegate();
  EXPECT_EQ(heard, std::string(50, 'x'));
}

TEST(Event, ForgetsHandlersWhoseObjectIsGone) {
  Event<int> raised, silent;
  const auto held = std::make_shared<int>();  // shows which handlers are still there
  for (int i = 0; i < 1000; ++i) {
    const Listener panel;
    for (Event<int>* event : {&raised, &silent}) {
      event->Add(Delegate<int>::While(const_cast<Listener*>(&panel), [held](int) { ADD_FAILURE(); }));
    }
  }
  raised(1);
  EXPECT_LT(held.use_count(), 10);
  EXPECT_TRUE(raised.empty());
}

TEST(Event, SkipsADeadTargetAndOutlivesAFailingHandler) {
  const support::LogCapture log;
  auto gone = std::make_unique<Listener>();
  Listener last;
  Event<int> event;
  event.Add(Bind<&Listener::Hear>(gone.get()));
  event.Add(Bind<&Listener::Hear>(static_cast<Listener*>(nullptr)));
  event.Add([](int) { throw std::runtime_error("broken handler"); });
  event.Add(Bind<&Listener::Hear>(&last));
  gone.reset();
  event(3);
  EXPECT_EQ(last.heard, std::vector{3});
  EXPECT_TRUE(log.Has("broken handler"));
}

}  // namespace
}  // namespace engine
