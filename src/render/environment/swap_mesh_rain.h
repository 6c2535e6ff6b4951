#pragma once

#include "engine/scene/scene_object.h"

/// Two meshes of rain that jump around a target by turns, so that nobody sees that nothing falls.
class SwapMeshRain final : public engine::Component {
 public:
  engine::Ptr<engine::Transform> _target;  // none: this object
  engine::Ptr<engine::SceneObject> _rainObj;
  float _updateTime = 1;                  // seconds
  float _swapDistance = 2;                // on each axis
  engine::Vector3 _randAngle{10, 10, 2};  // degrees
  int _swapRainCount = 2;

  void showRain(bool show);

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("_target", self._target);
    field("_rainObj", self._rainObj);
    field("_updateTime", self._updateTime);
    field("_swapDistance", self._swapDistance);
    field("_randAngle", self._randAngle);
    field("_swapRainCount", self._swapRainCount);
  }

 private:
  engine::Ptr<engine::SceneObject> swapRain_;  // the copy
  engine::Vector3 cacheAngle_;
  int currentIndex_ = 0;
  float passTime_ = 0;
};
