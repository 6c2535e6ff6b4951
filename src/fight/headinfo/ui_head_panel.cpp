/*
 * Keeps one head display for each fighter id in infos_, driven by the notices it subscribes to.
 * Adding or updating takes an idle display of the fitting template, or clones the template, and
 * binds it to the fighter. Release goes the other way: the display leaves infos_, is cleared, and
 * waits in idle_ under its template index. The remaining handlers look the fighter up and do
 * nothing when it has no display.
 */
#include "fight/headinfo/ui_head_panel.h"

#include "common/events/notices.h"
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
  AddHeadInfo.Hear<&UIHeadPanel::OnAdd>(this);
  RemoveHeadInfo.Hear<&UIHeadPanel::Release>(this);
  HideHeadInfo.Hear<&UIHeadPanel::OnHide>(this);
  ShowHeadInfo.Hear<&UIHeadPanel::OnReveal>(this);
  AskForHeadInfo.Hear<&UIHeadPanel::OnAsk>(this);
  UpdateHeadInfo.Hear<&UIHeadPanel::OnUpdateInfo>(this);
  RemoveOldHeadInfo.Hear<&UIHeadPanel::OnRemoveAll>(this);
  BuffChanged.Hear<&UIHeadPanel::OnBuffChanged>(this);
}

// Fighters that were already in the scene have had no notice heard here, so one is queued for each
// that is shown and has no display yet.
void UIHeadPanel::OnShow() {
  for (const auto* const entity : EntityManager::GetInstance().entityList()) {
    if (!entity->IsShowInScene() || Find(entity->entityId())) continue;
    AddHeadInfo.PushLater(0, entity->entityId(), {}, nullptr);
  }
}

UIHeadInfo* UIHeadPanel::Find(int entityId) const {
  const auto found = infos_.find(entityId);
  return found == infos_.end() ? nullptr : found->second.get();
}

// An id that already has a display is bound anew and never gets a second one.
void UIHeadPanel::OnAdd(int id, std::optional<EFightGroup>, engine::Camera* camera) {
  UIHeadInfo* info = Find(id);
  if (!info) info = GetHeadTemplete(id);
  if (!info) return;
  infos_[id] = info;
  info->Init(id, camera);
}
void UIHeadPanel::OnUpdateInfo(int id, std::optional<EFightGroup> group, engine::Camera* camera) {
  UIHeadInfo* const info = Find(id);
  // The given camera counts only for a fighter without a display; an existing one is bound again
  // with none.
  info ? static_cast<void>(info->Init(id, nullptr)) : OnAdd(id, group, camera);
}

UIHeadInfo* UIHeadPanel::GetHeadTemplete(int entityId) {
  const int index = HeadInfoMgr::GetHeadInfoIndex(entityId);
  if (index < 0 || index >= static_cast<int>(templates_.size())) return nullptr;
  engine::Ptr<UIHeadInfo> info;
  // Idle displays may have been destroyed while they waited. The loop removes entries from the
  // front until one is still there, and that one leaves the list too.
  for (auto& idle = idle_[index]; !info && !idle.empty(); idle.erase(idle.begin())) info = idle.front();
  if (!info) {
    if (!templates_[index]) return nullptr;
    info = engine::Scene::Clone(templates_[index]->object(), &object()).Get<UIHeadInfo>();
    // Runs from 1 to 90 and starts over: the first clone is raised by 10, the 90th by 900, the
    // 91st by 10 again. Reused displays keep the depth they got when cloned.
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
  // The index was set in GetHeadTemplete, so a display returns to the list of its own template.
  auto& idle = idle_[info.templeteIndex];
  if (static_cast<int>(idle.size()) > GlobalDefine::HEAD_ITEM_MAX) {
    info.object().Destroy();
  } else {
    idle.push_back(&info);
  }
}

void UIHeadPanel::OnRemoveAll() {
  // Release erases from infos_, which would invalidate the loop's iterator, so the ids are
  // gathered first.
  std::vector<int> gone;
  for (const auto& [id, info] : infos_) {
    if (!EntityManager::GetInstance().ExistEntity(id)) gone.push_back(id);
  }
  for (const int id : gone) Release(id);
}

void UIHeadPanel::OnHide(int entityId) {
  if (UIHeadInfo* const info = Find(entityId)) info->Hide();
}
void UIHeadPanel::OnReveal(int entityId) {
  // Revealing does not force it visible: a fighter that is dead or out of fight mode stays hidden.
  if (UIHeadInfo* const info = Find(entityId)) info->ShowInFightMode();
}
void UIHeadPanel::OnAsk(int entityId) {
  UIHeadInfo* const info = Find(entityId);
  if (info) ClientEventManager::GetInstance().PushEvent(GEOnSendCharacterHeadObj, {core::Value(info)});
}
void UIHeadPanel::OnBuffChanged(int entityId, int buffId, EBuffOperateType operation) {
  UIHeadInfo* const info = Find(entityId);
  if (info) info->OnBuffChangedEvent(buffId, operation);
}
