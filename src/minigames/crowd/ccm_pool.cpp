#include "minigames/crowd/ccm_pool.h"

#include <algorithm>
#include <utility>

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
  for (const CCMPoolItem& item : std::exchange(items_, {})) {  // scripts on the copies may ask for others
    if (item.m_Obj) item.m_Obj->SetActive(false);
    items_.push_back({item.m_Obj});
  }
}

}  // namespace Game::Logic::CountMasterNew
