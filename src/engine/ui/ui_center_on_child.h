#pragma once

#include <vector>

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {

class Grid;
class ScrollView;

/// After each drag, brings the child nearest to the middle of a scroll view right there; after a long swipe the one
/// next to it. It can do so for several views, each with a grid of its own.
class UICenterOnChild final : public Component {
 public:
  float springStrength = 8;
  float nextPageThreshold = 0;   // pixels of a swipe that goes one on; 0: it never does
  Event<> onFinished;            // a child has arrived
  Event<SceneObject*> onCenter;  // one is chosen, or null
  Ptr<ScrollView> mScrollView;   // none: the nearest above
  bool m_MulitScrollViewMode = false;
  std::vector<Ptr<ScrollView>> m_ScrollViews;
  std::vector<Ptr<Grid>> m_grids;  // of the scroll view at the same place in its list

  SceneObject* centeredObject() const { return centered_.get(); }
  void Recenter();
  void CenterOn(Transform* target);
  void CenterOn(Transform* target, int index);
  void CenterOn(Transform* target, ScrollView* view);

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("springStrength", self.springStrength);
    field("nextPageThreshold", self.nextPageThreshold);
    field("mScrollView", self.mScrollView);
    field("m_MulitScrollViewMode", self.m_MulitScrollViewMode);
    field("m_ScrollViews", self.m_ScrollViews);
    field("m_grids", self.m_grids);
  }

 private:
  bool Bind(bool registers);
  bool Bind(Ptr<ScrollView>& view, bool registers);
  void SetCenterOf(UICenterOnChild* center);
  void OnDragFinished();
  void CenterAmongChildren(Transform& container, ScrollView& view);
  void CenterOn(Transform* target, Vector3 panelCenter, ScrollView* view);

  Ptr<SceneObject> centered_;
  std::vector<Ptr<ScrollView>> registered_;
};

}  // namespace engine::UI
