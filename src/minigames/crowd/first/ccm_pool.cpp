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

CCMPoolItem* CCMPool::GetObject(int index) {
  CCMPoolItem* item = nullptr;
  if (m_useCount >= static_cast<int>(items_.size())) {
    if (!m_Obj) return nullptr;
    items_.push_back(std::make_unique<CCMPoolItem>());
    item = items_.back().get();
    item->m_Obj = &engine::Scene::Clone(*m_Obj);
    item->m_Obj->name = m_name;
  } else {
    const auto free = std::ranges::find(items_, CCMPoolItem::kFree, [](const auto& each) { return each->m_index; });
    if (free == items_.end()) return nullptr;
    item = free->get();
  }
  item->m_index = index;
  ++m_useCount;
  if (item->m_Obj) item->m_Obj->SetActive(true);
  return item;
}

void CCMPool::ReBackAllItem() {
  for (const auto& item : items_) Hide(*item);
  m_useCount = 0;
}
void CCMPool::ReBackItem(int index) {
  for (const auto& item : items_) {
    if (item->m_index != index) continue;
    Hide(*item);
    --m_useCount;
  }
}
std::vector<engine::Ptr<CCMPoolItem>> CCMPool::m_ObjectList() const {
  std::vector<engine::Ptr<CCMPoolItem>> list;
  for (const auto& item : items_) list.emplace_back(item.get());
  return list;
}
void CCMPool::Release() {
  items_.clear();
  m_Obj = nullptr;
  m_name.clear();
  m_useCount = 0;
}

}  // namespace Game::Logic::CountMaster
