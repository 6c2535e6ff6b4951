/*
 * Checks how the pool takes objects back, hands them out again and drops them. The pool is one
 * instance for the whole program, so the fixture empties it before each test and the free counts
 * start at 0.
 */
#include "common/pools/class_obj_pool.h"

#include "common/pools/pooled.h"
#include "engine/clock.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

struct Item : PooledClassObject {
  static inline int destroyed = 0;
  int value = 0;
  void OnRelease() override {
    if (value < 0) throw std::runtime_error("it cannot be reset");
    value = 0;
  }
  void Destroy() override { ++destroyed; }
};

struct Pools : support::World {
  Pools() { ClassObjPool<Item>::Instance().ClearCacheData(1e9f); }
  std::size_t free() const { return ClassObjPool<Item>::Instance().freeCount(); }
};

TEST_F(Pools, TheObjectThatCameBackLastIsHandedOutFirst) {
  Item* const a = ClassObjPool<Item>::Get();
  Item* const b = ClassObjPool<Item>::Get();
  EXPECT_EQ(b->usingSeq, a->usingSeq + 1);
  const engine::Ptr<Item> reference(b);
  b->value = 5;
  a->Release();
  b->Release();
  // The second release has no effect: two objects are free, not three.
  b->Release();
  EXPECT_EQ(free(), 2u);
  EXPECT_EQ(b->usingSeq, 0u);
  Item* const again = ClassObjPool<Item>::Get();
  EXPECT_EQ(again, b);
  EXPECT_EQ(again->value, 0);
  EXPECT_FALSE(reference);  // an old reference does not reach the next user
  again->Release();
}

TEST_F(Pools, KeepsItsLimitAndDropsWhatIsOver) {
  std::vector<Item*> items;
  // One more than the 30 the pool keeps.
  for (int i = 0; i < 31; ++i) items.push_back(ClassObjPool<Item>::Get());
  for (Item* item : items) item->Release();
  EXPECT_EQ(free(), 30u);
  items.back()->Release();  // dropped, yet a second release within the frame is harmless
  EXPECT_EQ(free(), 30u);
}

TEST_F(Pools, KeepsNothingThatCouldNotBeReset) {
  const support::LogCapture log;
  // The temporary handle ends with this statement and gives the item back, whereupon OnRelease
  // throws because of the negative value.
  Common::TakePooled<Item>()->value = -1;
  EXPECT_TRUE(log.Has("it cannot be reset"));
  EXPECT_EQ(free(), 0u);
}

TEST_F(Pools, DropsWhatHasBeenIdleForThreeMinutes) {
  Item* const old = ClassObjPool<Item>::Get();
  Item* const young = ClassObjPool<Item>::Get();
  Item::destroyed = 0;
  old->Release();
  engine::Clock::Advance(2);
  young->Release();
  // `old` has now been idle for 2 + 179 = 181 seconds and goes, `young` for 179 and stays.
  engine::Clock::Advance(179);
  ClassObjPoolBase::OnUpdate();
  EXPECT_EQ(Item::destroyed, 1);
  EXPECT_EQ(free(), 1u);
  // `young` is over the limit at 189 seconds, but only 10 have passed since the last look. After
  // 20 more the next look takes it.
  engine::Clock::Advance(10);
  ClassObjPoolBase::OnUpdate();  // looks every 30 seconds only
  EXPECT_EQ(free(), 1u);
  engine::Clock::Advance(20);
  ClassObjPoolBase::OnUpdate();
  EXPECT_EQ(free(), 0u);
}

}  // namespace
}  // namespace Game::Common
