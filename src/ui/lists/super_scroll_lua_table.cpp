/*
 * Feeds a scroll table and its items from one script value. AddItem only records the wanted size
 * and resets the fading; the LuaChangeAllItem that follows stores the data, builds or refreshes
 * the items and moves to the first index. ItemRefresh decides whether an item fades in, and the
 * item then calls its script with the index and the data. Finished fades are reported back to the
 * table.
 */
#include "ui/lists/super_scroll_lua_table.h"

#include "common/log/game_debug_log.h"
#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/scroll_view.h"

using engine::Bounds;
using engine::Transform;
using engine::Vector3;

void SuperScrollLuaTable::OnCreate() {
  SuperScrollTableWrapper::OnCreate();
  onItemRefresh = engine::Bind<&SuperScrollLuaTable::ItemRefresh>(this);
  onItemClick = [](engine::SceneObject&, int dataIndex) {
    Game::Common::GameDebugLog::Log("Click item " + std::to_string(dataIndex));
  };
  calculateWidgetBounds = [table = engine::Ptr<SuperScrollLuaTable>(this)](Transform& item) {
    if (!table || !table->fixedCellSize) {
      return engine::UI::ExLumoMath::NewCalculateRelativeWidgetBounds(&item, &item);
    }
    // Half the cell on each side of the centre: a cell of 200 by 80 gives 100 and 40.
    return Bounds{{}, Vector3{static_cast<float>(table->cellWidth), static_cast<float>(table->cellHeight), 0} * 0.5f};
  };
  if (!ScrollView()) return;
  ScrollView()->customBounds = [table = engine::Ptr<SuperScrollLuaTable>(this)](const Transform& root,
                                                                                const Transform& child) {
    return table ? table->GetScrollViewBounds(root, child) : Bounds();
  };
}
void SuperScrollLuaTable::OnStart() {
  // Hides the element only when it lies in the same hierarchy as the table; a template from
  // elsewhere stays as it is.
  if (elementPrefab && &elementPrefab->transform().root() == &transform().root()) elementPrefab->SetActive(false);
}
void SuperScrollLuaTable::OnDestroy() {
  if (ScrollView()) ScrollView()->customBounds = nullptr;
  SuperScrollTableWrapper::OnDestroy();
}

void SuperScrollLuaTable::AddItem(int count) {
  wantedSize_ = count;
  isResetSize_ = true;
  // With -1 every index from 0 on can still fade in; with `count` no valid index lies above it, so
  // none does.
  lastFadeInIndex_ = fadeIn ? -1 : count;
  fadingCount_ = 0;
}

void SuperScrollLuaTable::LuaChangeAllItem(core::Value data, int firstIndex) {
  data_ = std::move(data);
  // Only the first call after AddItem rebuilds the items; later ones refresh them in place.
  if (std::exchange(isResetSize_, false)) {
    Clear();
    if (elementPrefab) InitItems(*elementPrefab);
  } else {
    // Stops at the first index without an instance: with instances 3 to 8 of 20 entries, 9 ends
    // the loop. Without a first item it does not run.
    for (int index = first() ? first()->dataIndex : wantedSize_; index < wantedSize_ && ChangeItem(index);) ++index;
  }
  SetSize(wantedSize_);
  if (wantedSize_ <= 0) return;
  // Entries before the first index count as already shown: 5 raises the mark to 4, so 5 is the
  // lowest that can fade in. This has to precede the move.
  lastFadeInIndex_ = std::max(lastFadeInIndex_, std::max(firstIndex, 0) - 1);
  MoveTo(firstIndex);
}

bool SuperScrollLuaTable::ChangeItem(int index) {
  const Item* const item = GetInstance(index);
  if (item) item->go->GetOrAdd<SuperScrollTableItem>().OnInitItem(index, false, 0);
  return item != nullptr;
}
void SuperScrollLuaTable::ChangeItem(int index, core::Value data) {
  // Ignored until the table has data. The value then replaces that of the whole table, though only
  // this entry is refreshed.
  if (data_.isNil()) return;
  data_ = std::move(data);
  if (!ChangeItem(index)) return;
  UpdatePositionFromDataIndex(index);
  resizeParam = index;  // sizes may settle with this frame
  OnResize = engine::Bind<&SuperScrollLuaTable::UpdatePositionFromDataIndex>(this);
}

void SuperScrollLuaTable::ItemRefresh(engine::SceneObject& go, int dataIndex) {
  SuperScrollTableItem& item = go.GetOrAdd<SuperScrollTableItem>();
  // Comes before OnInitItem, where the item fetches its data through the table.
  item.SetSuperScrollTable(this);
  // Scrolling back to an entry does not fade it in again. An inactive object is filled without
  // raising the mark, so its entry can still fade in later.
  if (dataIndex <= lastFadeInIndex_ || !go.active()) return item.OnInitItem(dataIndex, false, 0);
  lastFadeInIndex_ = dataIndex;
  // The count staggers the items: at an interval of 0.1, counts 0, 1 and 2 give delays of 0, 0.1
  // and 0.2.
  item.OnInitItem(dataIndex, true, fadeInInterval * static_cast<float>(fadingCount_++));
}

Bounds SuperScrollLuaTable::GetScrollViewBounds(const Transform& root, const Transform& child) {
  if (!fixedCellSize) return engine::UI::ExLumoMath::NewCalculateRelativeWidgetBounds(&root, &child);
  // A table without items has empty bounds.
  if (!first() || !last() || !first()->go || !last()->go) return {};
  Vector3 low = first()->go->transform().localPosition, high = last()->go->transform().localPosition;
  if (!IsHorScroll()) std::swap(low, high);
  const Vector3 half{static_cast<float>(cellWidth) * 0.5f, static_cast<float>(cellHeight) * 0.5f, 0};
  low.z = high.z = 0;
  return Bounds::Between(low - half, high + half);
}

// --- Items --------------------------------------------------------------------------------------------------

void SuperScrollTableItem::OnCreate() {
  if (!m_LuaBehaviour) m_LuaBehaviour = object().Get<script::LuaBehaviour>();
  if (m_LuaBehaviour) onInitItem_ = m_LuaBehaviour->FindFunction("OnInitItem");
}
void SuperScrollTableItem::OnInitItem(int dataIndex) {
  // Stored even when there is no script, since the end of a fade is reported with this index.
  index_ = dataIndex;
  if (onInitItem_.id() == -1 || !m_LuaBehaviour) return;
  m_LuaBehaviour->CallFunction(onInitItem_, dataIndex, table_ ? table_->GetData(dataIndex) : core::Value());
}

void SuperScrollTableItemTween::OnCreate() {
  SuperScrollTableItem::OnCreate();
  if (!playTween) playTween = object().Get<engine::UI::PlayTween>();
  tweens_ = ItemTweens(object());
}
void SuperScrollTableItemTween::OnInitItem(int dataIndex, bool fadeIn, float fadeInDelayTime) {
  // Ends a fade still under way while index_ holds the old entry; after the next line it would be
  // reported for the new one.
  OnFadeInFinished();
  SuperScrollTableItem::OnInitItem(dataIndex);
  if (!fadeIn) return tweens_.ShowEnd();
  isFinished_ = false;
  tweens_.ShowBeginning(fadeInDelayTime);
  if (playTween) playTween->Play(true);
}
void SuperScrollTableItemTween::OnFadeInFinished() {
  // The exchange lets repeated calls report one fade only once.
  if (!std::exchange(isFinished_, true) && table_) table_->OnFadeInFinished(index_);
}
