#include "fight/headinfo/ui_head_panel.h"

#include "common/settings/global_define.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "engine/ui/widget.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/headinfo/head_info_mgr.h"
#include "fight/headinfo/ui_head_info.h"
#include "ui/game_ui_manager.h"

using namespace Game::Common;
using Game::Logic::Entity::CharacterEntity;
using Game::Logic::Entity::EntityManager;

namespace {

// Each lies wholly before or behind its neighbours, whose bars would mix otherwise.
constexpr int kDepthsOfHead = 10, kHeadsInOrder = 90;

}  // namespace

void UIHeadPanel::OnRegisterEvent() {
  const auto listen = [&](GameEventID id, EventDelegate handler) {
    RegisterEvent(EUIEventType::Event_Always, id, std::move(handler));
  };
  listen(GEAddHeadInfo, engine::Bind<&UIHeadPanel::OnAdd>(this));
  listen(GERemoveHeadInfo, engine::Bind<&UIHeadPanel::OnRemoved>(this));
  listen(GEHideHeadInfo, engine::Bind<&UIHeadPanel::OnHide>(this));
  listen(GEShowHeadInfo, engine::Bind<&UIHeadPanel::OnReveal>(this));
  listen(GEOnAskCharacterHeadObj, engine::Bind<&UIHeadPanel::OnAsk>(this));
  listen(GEUpdateHeadInfo, engine::Bind<&UIHeadPanel::OnUpdateInfo>(this));
  listen(GERemoveAllHeadInfo, engine::Bind<&UIHeadPanel::OnRemoveAll>(this));
  listen(GEBuffChanged, engine::Bind<&UIHeadPanel::OnBuffChanged>(this));
}

void UIHeadPanel::OnShow() {
  for (const auto* const entity : EntityManager::GetInstance().entityList()) {
    if (!entity->IsShowInScene() || Find(entity->entityId())) continue;
    ClientEventManager::GetInstance().PushEvent(GEAddHeadInfo, false, 0, {entity->entityId()});
  }
}

UIHeadInfo* UIHeadPanel::Find(int entityId) const {
  const auto found = infos_.find(entityId);
  return found == infos_.end() ? nullptr : found->second.get();
}

void UIHeadPanel::OnAdd(const ClientEvent& event) {
  const int id = event.GetParameter<int>(0);
  engine::Camera* const camera = event.eventParams().size() > 2 ? event.GetParameter<engine::Camera*>(2) : nullptr;
  UIHeadInfo* info = Find(id);
  if (!info) info = GetHeadTemplete(id);
  if (!info) return;
  infos_[id] = info;
  info->Init(id, camera);
}
void UIHeadPanel::OnUpdateInfo(const ClientEvent& event) {
  UIHeadInfo* const info = Find(event.GetParameter<int>(0));
  info ? static_cast<void>(info->Init(event.GetParameter<int>(0), nullptr)) : OnAdd(event);
}

UIHeadInfo* UIHeadPanel::GetHeadTemplete(int entityId) {
  const int index = HeadInfoMgr::GetHeadInfoIndex(entityId);
  if (index < 0 || index >= static_cast<int>(templates_.size())) return nullptr;
  engine::Ptr<UIHeadInfo> info;
  for (auto& idle = idle_[index]; !info && !idle.empty(); idle.erase(idle.begin())) info = idle.front();
  if (!info) {
    if (!templates_[index]) return nullptr;
    info = engine::Scene::Clone(templates_[index]->object(), &object()).Get<UIHeadInfo>();
    made_ = made_ % kHeadsInOrder + 1;
    for (engine::UI::Widget* const widget : info->object().GetAllBelow<engine::UI::Widget>(true)) {
      widget->SetDepth(widget->depth() + made_ * kDepthsOfHead);
    }
  }
  if (auto* const bars = GameUIManager::GetInstance().GetPanel("phb_hpbar_panel")) {
    info->transform().SetParent(&bars->transform(), false);
  }
  info->object().SetActive(true);
  info->templeteIndex = index;
  return info.get();
}

void UIHeadPanel::Release(int entityId) {
  UIHeadInfo* const info = Find(entityId);
  infos_.erase(entityId);
  if (!info) return;
  info->Clear();
  Add2Cache(*info);
}
void UIHeadPanel::Add2Cache(UIHeadInfo& info) {
  info.object().SetActive(false);
  auto& idle = idle_[info.templeteIndex];
  if (static_cast<int>(idle.size()) > GlobalDefine::HEAD_ITEM_MAX) {
    info.object().Destroy();
  } else {
    idle.push_back(&info);
  }
}

void UIHeadPanel::OnRemoved(const ClientEvent& event) {
  Release(event.GetParameter<int>(0));
}
void UIHeadPanel::OnRemoveAll(const ClientEvent&) {
  std::vector<int> gone;
  for (const auto& [id, info] : infos_) {
    if (!EntityManager::GetInstance().ExistEntity(id)) gone.push_back(id);
  }
  for (const int id : gone) Release(id);
}

void UIHeadPanel::OnHide(const ClientEvent& event) {
  if (UIHeadInfo* const info = Find(event.GetParameter<int>(0))) info->Hide();
}
void UIHeadPanel::OnReveal(const ClientEvent& event) {
  if (UIHeadInfo* const info = Find(event.GetParameter<int>(0))) info->Show();
}
void UIHeadPanel::OnAsk(const ClientEvent& event) {
  UIHeadInfo* const info = Find(event.GetParameter<int>(0));
  if (info) ClientEventManager::GetInstance().PushEvent(GEOnSendCharacterHeadObj, {core::Value(info)});
}
void UIHeadPanel::OnBuffChanged(const ClientEvent& event) {
  UIHeadInfo* const info = Find(event.GetParameter<int>(0));
  if (info) info->OnBuffChangedEvent(event.GetParameter<int>(1), event.GetParameter<EBuffOperateType>(2));
}
