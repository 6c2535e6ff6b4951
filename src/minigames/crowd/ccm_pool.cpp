#include "minigames/crowd/ccm_pool.h"

#include <algorithm>

#include "engine/scene/scene.h"

namespace Game::Logic::CountMasterNew {

void CCMPool::Add(engine::SceneObject& model, const std::string& path) {
  model.SetActive(false);
  template_ = &model;
  name_ = path;
}

engine::SceneObject* CCMPool::GetObject() {
  std::erase_if(items_, [](const CCMPoolItem& item) { return !item.m_Obj; });  // gone with their scene
  const auto free = std::ranges::find(items_, false, &CCMPoolItem::m_isUse);
  if (free != items_.end()) {
    free->m_isUse = true;
    free->m_Obj->SetActive(true);
    return free->m_Obj.get();
  }
  if (!template_) return nullptr;
  engine::SceneObject& copy = engine::Scene::Clone(*template_);
  copy.name = name_;
  copy.SetActive(true);
  items_.push_back({&copy, true});
  return &copy;
}

void CCMPool::ReBackAllItem() {
  for (CCMPoolItem& item : items_) {
    if (item.m_Obj) item.m_Obj->SetActive(false);
    item.m_isUse = false;
  }
}

}  // namespace Game::Logic::CountMasterNew
