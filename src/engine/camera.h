#pragma once

#include "engine/component.h"

namespace engine {

/// Looks at the scene. The cameras keep the order in which they were created.
class Camera : public Component {
 public:
  void OnCreate() override { all_.emplace_back(this); }
  void OnDestroy() override { std::erase(all_, Ptr<Camera>(this)); }

  static const std::vector<Ptr<Camera>>& all() { return all_; }

 private:
  static inline std::vector<Ptr<Camera>> all_;
};

}  // namespace engine
