#pragma once

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Tweener;
}
class UIParticleController;

/// Something that claimed rewards fly to, such as a counter of coins.
class IClaimRewardAnimationTarget {
 public:
  virtual ~IClaimRewardAnimationTarget() = default;
  virtual engine::Transform* ClaimTarget() const = 0;  // where exactly
  virtual void PlayClaimAction() = 0;                  // one has arrived
  virtual void StopClaimAction() = 0;
};

/// Such a target by its item, which bounces; and the list of all that there are.
class ClaimRewardAnimationTarget final : public engine::Component, public IClaimRewardAnimationTarget {
 public:
  int ItemId = 0;
  engine::Ptr<engine::Transform> m_Target;
  engine::Ptr<engine::UI::Tweener> m_CrushTween;
  engine::Ptr<UIParticleController> m_CrushParticle;

  /// Returns the one added last that still exists, or null.
  static engine::Ptr<IClaimRewardAnimationTarget> GetTarget(int itemId) {
    const auto found = targets_.find(itemId);
    if (found == targets_.end()) return nullptr;
    auto& targets = found->second;
    while (!targets.empty() && !targets.back()) targets.pop_back();
    return targets.empty() ? nullptr : targets.back();
  }
  /// Adds a target. Nothing happens for ids below 1, and for one that is there already.
  static void AddTarget(int itemId, engine::Ptr<IClaimRewardAnimationTarget> target) {
    if (itemId < 1) return;
    auto& targets = targets_[itemId];
    std::erase_if(targets, [](const auto& each) { return !each; });
    if (std::ranges::find(targets, target) == targets.end()) targets.push_back(std::move(target));
  }
  static void RemoveTarget(int itemId, const engine::Ptr<IClaimRewardAnimationTarget>& target) {
    const auto found = targets_.find(itemId);
    if (found == targets_.end()) return;
    std::erase(found->second, target);
    if (found->second.empty()) targets_.erase(found);
  }

  engine::Transform* ClaimTarget() const override { return m_Target.get(); }
  void PlayClaimAction() override;
  void StopClaimAction() override;
  void SetActive(bool active) { object().SetActive(active); }

  void OnEnable() override { AddTarget(ItemId, this); }
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("m_ItemId", self.ItemId);
    field("m_Target", self.m_Target);
    field("m_CrushTween", self.m_CrushTween);
    field("m_CrushParticle", self.m_CrushParticle);
  }

 private:
  static inline std::unordered_map<int, std::vector<engine::Ptr<IClaimRewardAnimationTarget>>> targets_;
};
