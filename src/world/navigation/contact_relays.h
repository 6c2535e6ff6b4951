#pragma once

#include <set>
#include <string>

#include "engine/delegate.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"

// Turn what the physics engine reports into delegates that levels and scripts set.
namespace Game::Common::SPhysics {

/// Who is heard: things of these tags; everything while there are none.
class AvaliableTags {
 public:
  void SetAvaliableTag(const std::string& tag) { avaliableTags_.insert(tag); }
  void ClearAllAvaliableTags() { avaliableTags_.clear(); }
  bool GetCanTrigger(const engine::Collider& collider) const {
    return avaliableTags_.empty() || avaliableTags_.contains(collider.object().tag);
  }

 private:
  std::set<std::string> avaliableTags_;
};

/// Tells of what enters a trigger: first the plain action, then the one that also gets the relay's own object.
template <class T>
class PhysicsColliderBase : public engine::Component {
 public:
  using Action = engine::Delegate<T*>;
  using ActionWithSelf = engine::Delegate<T*, engine::SceneObject*>;

  engine::Ptr<T> boxCollider;  // for which it stands
  Action _OnTriggerEnter, _OnTriggerStay, _OnTriggerExit;
  ActionWithSelf _OnTriggerWithSelfEnter, _OnTriggerWithSelfStay, _OnTriggerWithSelfExit;

  void OnTriggerEnter(T& other) { Relay(_OnTriggerEnter, _OnTriggerWithSelfEnter, other); }
  void OnTriggerStay(T& other) { Relay(_OnTriggerStay, _OnTriggerWithSelfStay, other); }
  void OnTriggerExit(T& other) { Relay(_OnTriggerExit, _OnTriggerWithSelfExit, other); }

  static void Fields(auto& self, auto&& field) { field("boxCollider", self.boxCollider); }

 private:
  void Relay(const Action& action, const ActionWithSelf& withSelf, T& other) {
    action(&other);
    withSelf(&other, &object());
  }
};

class Base3DCollider final : public PhysicsColliderBase<engine::Collider>,
                             public AvaliableTags,
                             public engine::ContactListener {
 public:
  void OnContact(const engine::Contact& contact) override;
};

/// The same for things that really touch.
class Base3DCollision final : public engine::Component, public AvaliableTags, public engine::ContactListener {
 public:
  using Action = engine::Delegate<engine::Contact>;
  using ActionWithSelf = engine::Delegate<engine::Contact, engine::SceneObject*>;

  Action _OnCollisionEnter, _OnCollisionStay, _OnCollisionExit;
  ActionWithSelf _OnCollisionWithSelfEnter, _OnCollisionWithSelfStay, _OnCollisionWithSelfExit;

  void OnContact(const engine::Contact& contact) override;
};

}  // namespace Game::Common::SPhysics
