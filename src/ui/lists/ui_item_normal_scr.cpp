/*
 * Fills the cell of an item by looking up its parts by what they show, and passes on clicks on its
 * button. OnCreate hides the parts, so a cell is filled after that. Tip and callback share one
 * click listener, and ListenToClicks replaces whatever was there, so setting a callback ends the
 * tips.
 */
#include "ui/lists/ui_item_normal_scr.h"

#include "engine/ui/button.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"
#include "engine/ui/texture_widget.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"

using engine::SceneObject;

void UIItemNormalScr::OnCreate() {
  Reset();
  if (!m_needShowTips) return;
  ListenToClicks(engine::Bind<&UIItemNormalScr::ShowTip>(this));
}
void UIItemNormalScr::ListenToClicks(engine::Delegate<SceneObject&> handler) {
  if (!m_button) return;
  auto& onClick = engine::UI::EventListener::Get(m_button->object()).onClick;
  onClick.Clear();
  onClick.Add(std::move(handler));
}

void UIItemNormalScr::Reset() {
  ResetList(m_itemMembers);
  // The template's id in tplId_ is kept, as it is also a stored field.
  id_ = 0;
}
void UIItemNormalScr::ResetList(const std::vector<UIItemMemberInfo>& list) {
  for (const UIItemMemberInfo& member : list) {
    if (member.m_mono) member.m_mono->object().SetActive(false);
  }
}
// The first match counts if two parts have the same key. The pointer is into m_itemMembers and
// holds until that list changes.
const UIItemNormalScr::UIItemMemberInfo* UIItemNormalScr::GetMemberInfo(EItemInfoType key) const {
  const auto found = std::ranges::find(m_itemMembers, key, &UIItemMemberInfo::m_itemInfoType);
  return found == m_itemMembers.end() ? nullptr : &*found;
}

void UIItemNormalScr::SetScrMemberInfo(EItemInfoType key, bool active, const std::string& info) {
  const UIItemMemberInfo* const member = GetMemberInfo(key);
  if (!member || !member->m_mono) return;
  engine::Guard("showing an item", [&] {
    engine::Component* const part = member->m_mono.get();
    part->object().SetActive(active);
    if (info.empty()) return;
    // The part's actual class decides how the text is used, not m_memberType: a sprite name, an
    // icon or a label's text.
    if (auto* const sprite = dynamic_cast<engine::UI::Sprite*>(part)) sprite->SetSpriteName(info);
    if (auto* const icon = dynamic_cast<Game::Common::UIRenderTextureAtlasIcon*>(part)) icon->SetIcon(info);
    if (auto* const label = dynamic_cast<engine::UI::Label*>(part)) label->SetText(info);
  });
}
void UIItemNormalScr::SetTextWithColor(EItemInfoType key, bool active, engine::Color color, const std::string& info) {
  const UIItemMemberInfo* const member = GetMemberInfo(key);
  if (!member || !member->m_mono) return;
  member->m_mono->object().SetActive(active);
  auto* const label = dynamic_cast<engine::UI::Label*>(member->m_mono.get());
  if (!label || info.empty()) return;
  label->SetText(info);
  label->SetColor(color);
}

void UIItemNormalScr::SetScrButtonCallBack(Game::Common::IntValueDelegate callBack) {
  // Without m_needButton or a button the callback is dropped, not kept for later.
  if (!m_needButton || !m_button || callBack_) return;
  callBack_ = std::move(callBack);
  ListenToClicks(engine::Bind<&UIItemNormalScr::TellClick>(this));
}
void UIItemNormalScr::DelScrButtonCallBack() {
  callBack_ = {};
  if (m_button) m_button->onClick.Clear();
}

void UIItemNormalScr::GetWidthAndHeight(float& width, float& height) const {
  width = height = 0;
  const UIItemMemberInfo* const quality = GetMemberInfo(EItemInfoType::Quality);
  const auto* const texture =
      quality && quality->m_mono ? quality->m_mono->object().Get<engine::UI::TextureWidget>() : nullptr;
  if (!texture) return;
  // Corners 0 and 2 lie diagonally opposite: (-1, -1) and (1, 2) give 2 by 3. The absolute value
  // keeps a mirrored cell's size positive.
  const auto corners = texture->worldCorners();
  width = std::abs(corners[0].x - corners[2].x);
  height = std::abs(corners[0].y - corners[2].y);
}
