#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/value.h"
#include "engine/scene/scene_object.h"
#include "ui/widgets/claim_reward_animation_target.h"

namespace Game::Common {
class UIRenderTextureAtlasIcon;
}
namespace engine::UI {
class Tweener;
}
namespace script {
class LuaBehaviour;
}
class ClaimRewardAnimationItem;

/// Lets claimed rewards fly from where they were shown to what counts them. It is a layer inside another panel, loaded
/// when the first reward is claimed there. What has no target of its own flies to a bag in the corner.
class ClaimRewardAnimationPanel final : public engine::Component {
 public:
  enum class EClaimRewardType { Currency, Item, Obj };

  engine::Ptr<ClaimRewardAnimationTarget> m_Package;  // the bag
  engine::Ptr<engine::UI::Tweener> m_PackageHideTween;
  engine::Ptr<ClaimRewardAnimationItem> m_TweenTemplate;
  engine::Ptr<Game::Common::UIRenderTextureAtlasIcon> m_CurrencyTemplate;
  engine::Ptr<script::LuaBehaviour> m_ItemTemplate, m_ObjTemplate;
  int m_ToMainPackageId = 99999;  // the item whose target is the bag of the main city
  int m_CurrencyMaxCount = 20;    // of the coins that fly at once

  /// Lets currency fly from a point of the world. A target of `fixedDstId` above 0 counts before that of the item.
  static void StaticPlayCurrency(const std::string& panelName, int itemId, int itemCount, const std::string& itemIcon,
                                 float from_x, float from_y, float from_z, int fixedDstId);
  static void StaticPlayItems(const std::string& panelName, const core::Value& itemDatas, int itemCount, float from_x,
                              float from_y, float from_z, int fixedDstId);
  static void StaticPlayGameObject(const std::string& panelName, engine::SceneObject* go, int itemCount, float from_x,
                                   float from_y, float from_z, int fixedDstId);

  void OnStart() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Package", self.m_Package);
    field("m_PackageHideTween", self.m_PackageHideTween);
    field("m_TweenTemplate", self.m_TweenTemplate);
    field("m_CurrencyTemplate", self.m_CurrencyTemplate);
    field("m_ItemTemplate", self.m_ItemTemplate);
    field("m_ObjTemplate", self.m_ObjTemplate);
    field("m_ToMainPackageId", self.m_ToMainPackageId);
    field("m_CurrencyMaxCount", self.m_CurrencyMaxCount);
    field("m_Anchored", self.anchored_);
  }

 private:
  /// One claim.
  struct AnimationGroup {
    engine::Ptr<IClaimRewardAnimationTarget> target;
    int totalCount;
    EClaimRewardType type;
    int finishCount = 0;
  };
  struct Claim {
    int itemId, count;
    bool toMainPackage;
    EClaimRewardType type;
    int fixedDstId;
    engine::Vector3 from;  // in the world
  };
  /// Gives a copy of the reward what it shows.
  using Fill = std::function<void(engine::SceneObject& copy, int index)>;
  using PlayOn = std::function<void(ClaimRewardAnimationPanel&)>;

  /// Plays on the layer of a panel that is open. The layer is made when it is missing.
  static void PlayAnimation(const std::string& panelName, PlayOn play);
  static bool TryGetAnimation(const std::string& panelName, const PlayOn& play);

  void Play(Claim claim, const engine::Component* original, const Fill& fill);
  std::shared_ptr<AnimationGroup> BeforePlay(const Claim& claim);
  engine::Vector3 GetDstPosition(const AnimationGroup& group) const;
  void OnFinish(const std::shared_ptr<AnimationGroup>& group);
  void ShowPackage();
  void HidePackage();

  std::vector<std::shared_ptr<AnimationGroup>> groups_;
  engine::Ptr<engine::SceneObject> itemRoot_;  // below it lies all that flies
  bool anchored_ = false;                      // the bag is where its anchors put it
};
