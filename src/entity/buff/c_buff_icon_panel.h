#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Grid;
}
namespace Game::Logic::Buff {
class BuffInfo;
}
class CBuffIconItem;

/// A row of icons for the buffs of one fighter, in the order that the sheets give them. Those beyond the limit have an
/// entry, and no icon.
class CBuffIconPanel final : public engine::Component {
 public:
  using BuffInfo = Game::Logic::Buff::BuffInfo;

  void AddBuff(const BuffInfo& buffInfo, int performId);
  void RemoveBuff(const BuffInfo& buffInfo, int performId);
  void UpdateBuff(const BuffInfo& buffInfo, int performId);
  void Clear();
  /// Returns where an entry stands, or -1.
  int GetBuffIndx(int entityId, int performId) const;
  /// Null when it is not shown.
  CBuffIconItem* GetBuffItem(int entityId) const;
  int GetShowBuffCount() const { return static_cast<int>(entries_.size()); }
  void UpdateShowBuffItem();

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_ShowMaxIconCount", self.showMaxIconCount_);
    field("m_BuffIconItemTemplate", self.template_);
    field("m_BuffIconGrid", self.grid_);
    field("buffPool", self.pool_);
  }

 private:
  /// One of the ways in which a buff is shown.
  struct Entry {
    engine::Ptr<const BuffInfo> buffInfo;
    int entityId, performId;
  };

  static bool IsBefore(const BuffInfo* a, const BuffInfo* b);
  void DropEnded();
  void Sort();
  CBuffIconItem* TakeItem();
  void PutAway(std::size_t place);

  int showMaxIconCount_ = 0;  // 0: as the sheets say
  engine::Ptr<engine::SceneObject> template_;
  engine::Ptr<engine::UI::Grid> grid_;
  engine::Ptr<engine::Transform> pool_;  // hides the idle icons
  std::vector<Entry> entries_;
  std::vector<engine::Ptr<CBuffIconItem>> shown_, idle_;
};
