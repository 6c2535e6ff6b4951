/*
 * Lends out copies of one template model under numbers that the caller chooses. GetObject wakes a
 * free copy or clones a new one, and the two ReBack methods hide copies and mark them free again.
 * They share m_useCount, which has to match the number of items that are not kFree, because
 * GetObject decides by it whether to clone.
 */
#include "minigames/crowd/first/ccm_pool.h"

#include <algorithm>

#include "engine/scene/scene.h"

namespace Game::Logic::CountMaster {
namespace {

void Hide(CCMPoolItem& item) {
  if (item.m_Obj) item.m_Obj->SetActive(false);
  item.m_index = CCMPoolItem::kFree;
}

}  // namespace

void CCMPool::Add(engine::SceneObject* model, const std::string& path) {
  if (model) model->SetActive(false);
  m_Obj = model;
  m_name = path;
}

std::shared_ptr<CCMPoolItem> CCMPool::GetObject(int index) {
  std::shared_ptr<CCMPoolItem> item;
  // With 3 items and m_useCount 3 a fourth is cloned; with m_useCount 2 the free one is looked for
  // instead.
  if (m_useCount >= static_cast<int>(items_.size())) {
    if (!m_Obj) return nullptr;
    item = items_.emplace_back(std::make_shared<CCMPoolItem>());
    item->m_Obj = &engine::Scene::Clone(*m_Obj);
    item->m_Obj->name = m_name.value_or("");
  } else {
    const auto free = std::ranges::find(items_, CCMPoolItem::kFree, [](const auto& each) { return each->m_index; });
    if (free == items_.end()) return nullptr;
    item = *free;
  }
  item->m_index = index;
  ++m_useCount;
  if (item->m_Obj) item->m_Obj->SetActive(true);
  return item;
}

void CCMPool::ReBackAllItem() {
  // Loops over a copy of the list, since hiding an object can run scripts that call GetObject and
  // so make items_ grow during the loop.
  for (const auto& item : std::vector(items_)) Hide(*item);
  // Those that scripts have asked for meanwhile stay out.
  const auto isOut = [](const auto& item) { return item->m_index != CCMPoolItem::kFree; };
  m_useCount = static_cast<int>(std::ranges::count_if(items_, isOut));
}
void CCMPool::ReBackItem(int index) {
  for (const auto& item : std::vector(items_)) {
    if (item->m_index != index) continue;
    Hide(*item);
    --m_useCount;
  }
}
void CCMPool::Release() {
  items_.clear();
  m_Obj = nullptr;
  m_name.reset();
  m_useCount = 0;
}

}  // namespace Game::Logic::CountMaster
