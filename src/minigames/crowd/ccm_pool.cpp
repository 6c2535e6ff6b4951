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
    const engine::Ptr<engine::SceneObject> object = free->m_Obj;  // scripts on it may ask for another one
    object->SetActive(true);
    return object.get();
  }
  if (!template_) return nullptr;
  engine::SceneObject& copy = engine::Scene::Clone(*template_);
  copy.name = name_;
  copy.SetActive(true);
  items_.push_back({&copy, true});
  return &copy;
}

void CCMPool::ReBackAllItem() {
  const std::size_t count = items_.size();  // what scripts on the copies ask for meanwhile stays out
  for (std::size_t i = 0; i < std::min(count, items_.size()); ++i) {
    items_[i].m_isUse = false;
    if (const engine::Ptr<engine::SceneObject> object = items_[i].m_Obj) object->SetActive(false);
  }
}

}  // namespace Game::Logic::CountMasterNew
