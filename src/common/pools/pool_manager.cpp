/*
 * Parks inactive scene objects by id and hands them out again, with one GameObjectPool for each
 * EPoolType. ReturnObject wraps an object in a PoolItem, itself taken from a ClassObjPool, and
 * GetObject unwraps it and releases the item. PoolManager makes pools on demand, takes their
 * limits from the configuration and has them cleaned up at intervals.
 */
#include "common/pools/pool_manager.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/state/quality_levels.h"
#include "engine/clock.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Pool {

using engine::SceneObject;

namespace {

/// Forgets those that died with their parent, or their scene.
void DropDead(std::vector<PoolItem*>& items) {
  // The predicate runs once per element, so each dead item is released exactly once as it leaves
  // the list.
  std::erase_if(items, [](PoolItem* item) {
    const bool isDead = !item->target;
    if (isDead) item->Release();
    return isDead;
  });
}

}  // namespace

SceneObject* GameObjectPool::GetObject(const std::string& id) {
  const auto found = gameObjectCache_.find(id);
  if (found == gameObjectCache_.end()) return nullptr;
  DropDead(found->second);
  if (found->second.empty()) return nullptr;
  PoolItem* const item = found->second.back();
  found->second.pop_back();
  // Release resets the item's target, so the object must be copied out first.
  const engine::Ptr<SceneObject> target = item->target;
  item->Release();
  return target.get();
}

bool GameObjectPool::ReturnObject(const std::string& id, SceneObject* go) {
  if (id.empty()) {
    if (go) go->Destroy();
    Common::GameDebugLog::LogError("id is empty.");
    return false;
  }
  if (!go) return false;
  go->RequireScene();
  PoolItems& items = gameObjectCache_[id];
  DropDead(items);
  // Parking one object twice would let GetObject hand it to two users. The object is left alone
  // here, not destroyed.
  if (std::ranges::any_of(items, [&](const PoolItem* item) { return item->target.get() == go; })) return false;
  // The test comes before the insertion: with maxCount 10, an eleventh object is still parked and
  // a twelfth is destroyed.
  if (static_cast<int>(items.size()) > maxCount) {
    go->Destroy();
    return false;
  }
  engine::Transform& transform = go->transform();
  transform.localPosition = {};
  transform.localRotation = {};
  transform.localScale = engine::kOne;
  PoolItem* const item = Common::ClassObjPool<PoolItem>::Get();
  item->target = go;
  item->lastUseTime = engine::Clock::realTime();
  // New items go to the front, so the back holds the oldest, which GetObject and the clean-up take
  // first.
  items.insert(items.begin(), item);
  go->SetActive(false);  // last: scripts hear of it, and may clear the pool
  return true;
}

void GameObjectPool::OnUpdate(float now) {
  for (auto& [id, items] : gameObjectCache_) ClearPoolItems(items, now);
  std::erase_if(gameObjectCache_, [](const auto& entry) { return entry.second.empty(); });
}

void GameObjectPool::ClearPoolItems(PoolItems& itemList, float now) const {
  DropDead(itemList);
  // Goes from the oldest to the newest and stops at minCount. With minCount 2, lifeTime 20 and
  // idle times of 50, 30 and 25 seconds, only the first goes.
  for (std::size_t i = itemList.size(); i-- > 0 && static_cast<int>(itemList.size()) > minCount;) {
    PoolItem* const item = itemList[i];
    if (now - item->lastUseTime <= static_cast<float>(lifeTime)) continue;
    itemList.erase(itemList.begin() + static_cast<std::ptrdiff_t>(i));
    item->target->Destroy();
    item->Release();
  }
}

void GameObjectPool::ClearAll() {
  // The cache is emptied before anything is destroyed, so objects parked meanwhile land in a fresh
  // map and do not disturb this loop.
  for (auto& [id, items] : std::exchange(gameObjectCache_, {})) {
    for (PoolItem* item : items) {
      if (item->target) item->target->Destroy();
      item->Release();
    }
  }
}

void PoolManager::Init() {
  lastClearTime_ = engine::Clock::realTime();
}

void PoolManager::UpdateFrame(float /*deltaTime*/) {
  const float now = engine::Clock::realTime();
  if (now - lastClearTime_ <= static_cast<float>(clearInterval)) return;
  for (const auto& pool : pools_) pool->OnUpdate(now);
  lastClearTime_ = now;
}

void PoolManager::ClearAllPools() {
  for (const auto& pool : pools_) pool->ClearAll();
}

GameObjectPool& PoolManager::GetPool(EPoolType type) {
  const auto found = std::ranges::find_if(pools_, [&](const auto& pool) { return pool->type == type; });
  // The vector holds unique_ptrs, so references handed out earlier stay valid when it grows.
  return found != pools_.end() ? **found : *pools_.emplace_back(CreatePool(type));
}

std::unique_ptr<GameObjectPool> PoolManager::CreatePool(EPoolType type) {
  auto pool = std::make_unique<GameObjectPool>(type);
  const auto row =
      script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfCacheInfo>(static_cast<int>(type));
  if (!row) return pool;
  pool->lifeTime = row->life_time();
  const auto& infos = row->quality_infos();
  // The lower of the two levels decides, counted from 1: levels 3 and 2 give index 1. Level 0
  // wraps to a huge index, fails the range check and leaves the default counts.
  const auto index =
      static_cast<std::size_t>(std::min(QualityLevels::mQualityLevel, QualityLevels::mHardWareLevel)) - 1;
  if (index < infos.size() && infos[index]) {
    pool->minCount = infos[index]->min_count();
    pool->maxCount = infos[index]->max_count();
  }
  return pool;
}

}  // namespace Game::Pool
