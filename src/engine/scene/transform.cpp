#include "engine/scene/transform.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/scene.h"

namespace engine {
namespace {

/// 0 for a part that was scaled away.
Vector3 Unscale(Vector3 point, Vector3 scale) {
  return {scale.x == 0 ? 0 : point.x / scale.x, scale.y == 0 ? 0 : point.y / scale.y,
          scale.z == 0 ? 0 : point.z / scale.z};
}

}  // namespace

Transform::Transform(SceneObject& object) : object_(object) {}
Transform::~Transform() = default;

Vector3 Transform::position() const {
  return parent_ ? parent_->ToWorld(localPosition) : localPosition;
}
void Transform::SetPosition(Vector3 position) {
  localPosition = parent_ ? parent_->ToLocal(position) : position;
}
Quaternion Transform::rotation() const {
  return parent_ ? parent_->rotation() * localRotation : localRotation;
}
void Transform::SetRotation(Quaternion rotation) {
  localRotation = parent_ ? (parent_->rotation().Inverse() * rotation).Normalized() : rotation;
}
Vector3 Transform::scale() const {
  return parent_ ? Scale(parent_->scale(), localScale) : localScale;
}

Vector3 Transform::ToWorld(Vector3 localPoint) const {
  for (const Transform* at = this; at; at = at->parent_) {
    localPoint = at->localPosition + at->localRotation * Scale(at->localScale, localPoint);
  }
  return localPoint;
}

Vector3 Transform::ToLocal(Vector3 worldPoint) const {
  const Vector3 way = (parent_ ? parent_->ToLocal(worldPoint) : worldPoint) - localPosition;
  if (localScale == kOne && localRotation == Quaternion()) return way;  // as of most that only group others
  return Unscale(localRotation.Inverse() * way, localScale);
}

std::vector<std::unique_ptr<SceneObject>>& Transform::Siblings() const {
  object_.RequireScene();
  return parent_ ? parent_->children_ : const_cast<std::vector<std::unique_ptr<SceneObject>>&>(Scene::roots());
}

void Transform::SetParent(Transform* parent, bool keepWorldPlacement) {
  if (parent == parent_) return;
  for (const Transform* above = parent; above; above = above->parent_) {
    if (above == this) throw std::invalid_argument("a scene object cannot lie below itself");
  }
  if (object_.ended_ || (parent && parent->object_.ended_)) {
    throw std::logic_error("what is being destroyed is not moved and takes in nothing");
  }
  if (parent) Scene::LimitDepth(object_, parent);
  const Vector3 worldPosition = position(), worldScale = scale();
  const Quaternion worldRotation = rotation();

  regroupings_ += object_.active_;
  auto& siblings = Siblings();
  const auto at = siblings.begin() + static_cast<std::ptrdiff_t>(siblingIndex());
  std::unique_ptr<SceneObject> self = std::move(*at);
  siblings.erase(at);
  Scene::Insert(std::move(self), parent ? &parent->object_ : nullptr);

  if (keepWorldPlacement) {
    SetPosition(worldPosition);
    SetRotation(worldRotation);
    localScale = parent ? Unscale(worldScale, parent->scale()) : worldScale;
  }
  object_.RefreshActive();
}

Transform& Transform::child(std::size_t index) const {
  return children_.at(index)->transform();
}

std::size_t Transform::siblingIndex() const {
  const auto& siblings = Siblings();
  // Search from the end: new objects move most.
  for (std::size_t i = siblings.size(); i-- > 0;) {
    if (siblings[i].get() == &object_) return i;
  }
  return 0;
}

void Transform::SetSiblingIndex(std::size_t index) {
  auto& siblings = Siblings();
  const auto begin = siblings.begin();
  const auto from = static_cast<std::ptrdiff_t>(siblingIndex());
  const auto to = static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
  if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
  if (to < from) std::rotate(begin + to, begin + from, begin + from + 1);
}

Transform* Transform::Find(std::string_view path) const {
  const std::size_t slash = path.find('/');
  for (const auto& child : children_) {
    if (child->name != path.substr(0, slash)) continue;
    if (slash == path.npos) return &child->transform();
    if (Transform* found = child->transform().Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Transform& Transform::root() {
  Transform* top = this;
  while (top->parent_) top = top->parent_;
  return *top;
}

void Transform::DetachChildren() {
  std::vector<Ptr<SceneObject>> leaving;  // each once: scripts on them may bring them back
  for (const auto& child : children_) leaving.emplace_back(child.get());
  for (const Ptr<SceneObject>& child : leaving) {
    if (child && child->transform().parent_ == this) child->transform().SetParent(nullptr);
  }
}
void Transform::DestroyChildren() {
  for (std::size_t i = children_.size(); i-- > 0; i = std::min(i, children_.size())) {
    children_[i]->DestroyNow();  // whoever hears of it may destroy others
  }
}

}  // namespace engine
