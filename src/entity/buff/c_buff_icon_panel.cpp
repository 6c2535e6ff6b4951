/*
 * Keeps a sorted list of buff entries and gives the first of them, up to a limit, an icon in the
 * grid. AddBuff goes through RemoveBuff and UpdateBuff, and changes reach the screen in
 * UpdateShowBuffItem, which binds icon i to entry i and then has the grid lay them out. Icons move
 * between shown_ and idle_ rather than being made anew, and Clear destroys both kinds. Entries and
 * icons are held by engine::Ptr and may turn out null, so the code drops or skips such ones.
 */
#include "entity/buff/c_buff_icon_panel.h"

#include <tuple>

#include "common/math_utils.h"
#include "engine/scene/scene.h"
#include "engine/ui/grid.h"
#include "entity/buff/buff_info.h"
#include "entity/buff/c_buff_icon_item.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace {

/// Where it was, but for its size.
void Hang(engine::Transform& child, engine::Transform& parent) {
  child.SetParent(&parent, false);
  child.localPosition = {};
  child.localRotation = {};
  child.localScale = engine::kOne;
  child.object().layer = parent.object().layer;
}

const Game::Logic::Buff::BuffInfo* BuffOf(const engine::Transform& child) {
  const auto* const item = child.object().Get<CBuffIconItem>();
  return item ? item->buffInfo() : nullptr;
}

}  // namespace

bool CBuffIconPanel::IsBefore(const BuffInfo* a, const BuffInfo* b) {
  // The lower sort() comes first, then the earlier startTime. A null on either side gives false
  // and so counts as equal to whatever it meets; Sort drops ended entries beforehand to keep the
  // order consistent.
  return a && b && std::tuple(a->sort(), a->startTime) < std::tuple(b->sort(), b->startTime);
}

void CBuffIconPanel::OnCreate() {
  // A limit set on the component wins. With neither that nor row 7 it stays below 1, and no icon
  // is shown.
  if (showMaxIconCount_ < 1) {
    const auto row = script::FindRow<Game::Config::ConfCommonParam>(7, false);
    if (row) showMaxIconCount_ = static_cast<int>(Game::Common::MathUtils::GetFloatByString(row->param1(), 0));
  }
  if (!grid_) return;
  grid_->sorting = engine::UI::Grid::Sorting::Custom;
  grid_->onCustomSort = [](const engine::Transform& a, const engine::Transform& b) {
    return IsBefore(BuffOf(a), BuffOf(b));
  };
}

void CBuffIconPanel::DropEnded() {
  std::erase_if(entries_, [](const Entry& entry) { return !entry.buffInfo; });
}
void CBuffIconPanel::Sort() {
  DropEnded();
  std::ranges::stable_sort(entries_,
                           [](const Entry& a, const Entry& b) { return IsBefore(a.buffInfo.get(), b.buffInfo.get()); });
}

void CBuffIconPanel::AddBuff(const BuffInfo& buffInfo, int performId) {
  RemoveBuff(buffInfo, performId);  // weak devices tell late: a new bar may show it already
  entries_.push_back({&buffInfo, buffInfo.entityId(), performId});
  UpdateBuff(buffInfo, performId);
}

void CBuffIconPanel::UpdateBuff(const BuffInfo& buffInfo, int performId) {
  Sort();
  // With a limit of 5, place 4 redraws and place 5 does not, as it has no icon.
  if (GetBuffIndx(buffInfo.entityId(), performId) < showMaxIconCount_) UpdateShowBuffItem();
}

void CBuffIconPanel::RemoveBuff(const BuffInfo& buffInfo, int performId) {
  DropEnded();  // who was renewed keeps its place until another one comes
  const int place = GetBuffIndx(buffInfo.entityId(), performId);
  if (place < 0) return;
  entries_.erase(entries_.begin() + place);
  // The icon is matched by entity id alone, so for a buff with two performs it may be that of the
  // other one; the redraw below binds the remaining icons anew.
  const auto shown = std::ranges::find(shown_, GetBuffItem(buffInfo.entityId()));
  if (shown != shown_.end()) PutAway(static_cast<std::size_t>(shown - shown_.begin()));
  UpdateShowBuffItem();
}

void CBuffIconPanel::Clear() {
  for (engine::Transform* const place : {grid_ ? &grid_->transform() : nullptr, pool_.get()}) {
    for (std::size_t i = 0; place && i < place->childCount(); ++i) {
      engine::SceneObject& child = place->child(i).object();
      if (&child != template_.get()) child.Destroy();  // also samples of who drew the panel
    }
  }
  shown_.clear();
  idle_.clear();
  entries_.clear();
}

int CBuffIconPanel::GetBuffIndx(int entityId, int performId) const {
  const auto found = std::ranges::find_if(
      entries_, [&](const Entry& entry) { return entry.entityId == entityId && entry.performId == performId; });
  return found == entries_.end() ? -1 : static_cast<int>(found - entries_.begin());
}

CBuffIconItem* CBuffIconPanel::GetBuffItem(int entityId) const {
  for (const auto& item : shown_) {
    if (item && item->buffInfo() && item->buffInfo()->entityId() == entityId) return item.get();
  }
  return nullptr;
}

CBuffIconItem* CBuffIconPanel::TakeItem() {
  while (!idle_.empty()) {
    const auto item = idle_.front();
    idle_.erase(idle_.begin());
    if (!item) continue;
    Hang(item->transform(), grid_->transform());
    return item.get();
  }
  if (!template_) return nullptr;
  auto& object = engine::Scene::Clone(*template_, &grid_->object());
  object.SetActive(true);
  return object.Get<CBuffIconItem>();
}

void CBuffIconPanel::PutAway(std::size_t place) {
  // Copied, since the erase below would leave a reference into shown_ dangling.
  const auto item = shown_[place];
  shown_.erase(shown_.begin() + static_cast<std::ptrdiff_t>(place));
  if (!item) return;
  if (pool_) Hang(item->transform(), *pool_);
  item->Clear();
  idle_.push_back(item);
}

void CBuffIconPanel::UpdateShowBuffItem() {
  if (!grid_) return;
  // With 7 entries a limit of 5 gives 5 icons. The inner max matters for a limit below 0, which
  // would turn into a huge number in the cast and show all 7 instead of none.
  const auto count = std::min(entries_.size(), static_cast<std::size_t>(std::max(showMaxIconCount_, 0)));
  std::erase_if(shown_, [](const auto& item) { return !item; });
  for (std::size_t i = 0; i < count; ++i) {
    if (i == shown_.size()) {
      CBuffIconItem* const item = TakeItem();
      if (!item) break;
      shown_.push_back(item);
    }
    // Dereferenced without a test, so ended entries must have been dropped before, as Sort and
    // RemoveBuff do.
    shown_[i]->OnInitItem(*entries_[i].buffInfo, entries_[i].performId);
  }
  while (shown_.size() > count) PutAway(shown_.size() - 1);
  grid_->Reposition();
}
