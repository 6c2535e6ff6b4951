#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Panel;
}

namespace Game::Common {

/// Lets the tutorial lift a part of the interface above its dark mask, and put it back afterwards. It is lifted as soon
/// as nothing around it moves. It returns when the mask ends, and ends with its own screen.
class GuideTarget : public engine::Component {
 public:
  enum class EGuideTargetType : int { E_NULL = -1, E_FullPath, E_HalhPath, E_EmptyPath };
  using Objects = std::vector<engine::Ptr<engine::SceneObject>>;

  std::string targetID;  // by which scripts know it
  EGuideTargetType targetType = EGuideTargetType::E_NULL;
  engine::Ptr<engine::UI::Panel> mUIPanel;  // of the whole screen
  bool initialied = false;

  const std::string& GetTargetID() const { return targetID; }
  void PreSetTargetID() {}  // scripts call it; they set the id themselves
  /// Finds the outermost panel around it.
  void PreSetTargetUIPanel();
  /// Returns 0 outside of lists, 1 in the item of one, 2 in an item within an item.
  int IsListItem() const;
  /// Gives its size back to one that was scaled to nothing.
  void CheckScale();

  /// Says where it is to be lifted to.
  void ChangeParent(engine::Transform* parent, engine::UI::Panel* parentPanel);
  /// Adds objects that are hidden until it is lifted, and then appear at its place.
  void AddChangePositionObjs(const Objects& objects);
  /// Lifts it now, if nothing holds it back.
  void TempChangeParent();
  /// Puts it back. Always true.
  bool RecoveryParent();
  void OnClose() { RecoveryParent(); }
  /// Lets what plays tweens around it begin anew next time.
  void ResetTweeners();

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { canChangeParent_ = false; }

  static void Fields(auto& self, auto&& field) { field("targetID", self.targetID); }

 private:
  /// A panel inside it that keeps its distance in depth.
  struct PanelInfo {
    engine::Ptr<engine::UI::Panel> panel, targetPanel;
    int depth;  // above its target panel
  };
  /// Where it belongs.
  struct Home {
    engine::Ptr<engine::Transform> parent;
    std::size_t siblingIndex;
    std::vector<PanelInfo> panels;
  };

  bool IsSettled();
  void LiftPanels();
  void RefreshWidgets();
  void ForgetDestination() { parentTransform_ = nullptr, parentPanel_ = nullptr; }

  engine::Ptr<engine::Transform> parentTransform_;
  engine::Ptr<engine::UI::Panel> parentPanel_;
  Objects placed_;
  bool canChangeParent_ = false;
  bool changedParent_ = false;  // it was lifted, or there was nothing to put back

  std::optional<Home> home_;  // while it is lifted
};

/// Lies where targets are lifted to, and puts them back before it ends.
class GuideStand final : public engine::Component {
 public:
  void OnDestroy() override;

  std::vector<engine::Ptr<GuideTarget>> lifted;
};

}  // namespace Game::Common
