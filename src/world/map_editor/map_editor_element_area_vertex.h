#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace Game::Common::MapEditor {

/// A corner of an area. It stays with its area, and on the ground if it is told to.
class MapEditorElementAreaVertex final : public engine::Component {
 public:
  engine::Ptr<engine::Transform> Parent;

  bool LockY() const { return lockY_; }
  void SetLockY(bool lock) {
    lockY_ = lock;
    Flatten();
  }
  engine::Vector3 Position() const { return transform().localPosition; }
  void SetPosition(engine::Vector3 position) { transform().localPosition = position; }

  void OnUpdate() override {
    if (Parent && transform().parent() != Parent.get()) transform().SetParent(Parent.get());
    Flatten();
  }

  static void Fields(auto& self, auto&& field) {
    field("Parent", self.Parent);
    field("LockY", self.lockY_);
  }

 private:
  void Flatten() {
    if (lockY_) transform().localPosition.y = 0;
  }

  bool lockY_ = false;
};

}  // namespace Game::Common::MapEditor
