/*
 * Takes pooled objects back and drops the ones that lie idle. An object returns through
 * PooledClassObject::Release, which resets it and passes it to its holder; the pool then stamps
 * the time and appends it, or buries it when full. Pools enter themselves in one shared list when
 * constructed, and OnUpdate walks that list.
 */
#include "common/pools/class_obj_pool.h"

#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scene/graveyard.h"

namespace Game::Common {
namespace {

constexpr float s_DataClearInterval = 30;
constexpr float s_DataOvertimeInterval = 180;

std::vector<ClassObjPoolBase*>& PoolCtrlList() {
  static auto* const list = new std::vector<ClassObjPoolBase*>;
  return *list;
}
float s_NextClearTime = -1;  // unset until a pool exists

}  // namespace

void PooledClassObject::Release() {
  // Clearing holder first turns a second call, even one made from OnRelease, into a no-op.
  IObjPoolCtrl* const pool = std::exchange(holder, nullptr);
  if (!pool) return;
  const bool isReset = engine::Guard("resetting a pooled object", [this] { OnRelease(); });
  Retire();
  // A limit of 0 makes the pool bury an object whose reset failed, since any size is at least 0.
  pool->Release(*this, isReset ? GetPoolMaxCount() : 0);
}

ClassObjPoolBase::ClassObjPoolBase() {
  pool.reserve(16);
  PoolCtrlList().push_back(this);
  if (s_NextClearTime < 0) s_NextClearTime = engine::Clock::realTime() + s_DataClearInterval;
}

void ClassObjPoolBase::Release(PooledClassObject& obj, int maxCount) {
  obj.usingSeq = 0;
  std::unique_ptr<PooledClassObject> object(&obj);
  if (pool.size() >= static_cast<std::size_t>(maxCount)) {
    engine::Graveyard::Bury(std::move(object));
    return;
  }
  obj.lastUsedTime = engine::Clock::realTime();
  pool.push_back(std::move(object));
}

void ClassObjPoolBase::OnUpdate() {
  const float now = engine::Clock::realTime();
  if (now < s_NextClearTime || PoolCtrlList().empty()) return;
  for (std::size_t i = PoolCtrlList().size(); i-- > 0;) PoolCtrlList()[i]->ClearCacheData(now);
  s_NextClearTime = now + s_DataClearInterval;
}

void ClassObjPoolBase::ClearCacheData(float now) {
  // Objects are appended with the current time, so the longest idle form a prefix. With times 10,
  // 50 and 200 at now = 230, the first two go.
  std::size_t idle = 0;
  while (idle < pool.size() && now >= pool[idle]->lastUsedTime + s_DataOvertimeInterval) ++idle;
  const auto end = pool.begin() + static_cast<std::ptrdiff_t>(idle);
  const std::vector<std::unique_ptr<PooledClassObject>> dropped(std::make_move_iterator(pool.begin()),
                                                                std::make_move_iterator(end));
  pool.erase(pool.begin(), end);
  for (const auto& object : dropped) object->Destroy();
}

}  // namespace Game::Common
