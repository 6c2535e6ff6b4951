#include "entity/entity_base.h"

#include "common/math_utils.h"
#include "common/utils.h"
#include "entity/actor_instance.h"

namespace Game::Logic::Entity {

EntityBase::EntityBase() = default;
EntityBase::~EntityBase() = default;

ActorInstance* EntityBase::actorInstance() const {
  return actor_.get();
}

void EntityBase::SetScale(float scale) {
  scale_ = std::isfinite(scale) ? std::clamp(scale, 0.0f, kLargest) : 1;
  if (actor_) actor_->SetScale(scale_);
}

void EntityBase::Show(EntityShowState state, bool /*hideHeadInfo*/) {
  showState_ = state;
}

bool EntityBase::BuildEntity(const PBProto::PBEntity&, bool, bool) {
  return true;
}

bool EntityBase::SetDirection(Vector3 direction, float turnSeconds, bool /*force*/) {
  const Vector3 flat = Vector3{direction.x, 0, direction.z}.Normalized();
  // Also false for what is no number.
  if (!(std::abs(flat.x) >= 0.001f || std::abs(flat.z) >= 0.001f)) return false;
  if (changeDirectionLeftSeconds_ > 0 && (flat - direction_).SquaredLength() < 1e-10f) return false;
  const float angle = turnSeconds > 0 ? Common::Utils::Utils::GetAngle(direction_, flat) : 0;
  direction_ = flat;
  directionQuaternion_ = engine::Quaternion::LookRotation(flat);
  changeDirectionLeftSeconds_ = std::max(0.0f, angle * turnSeconds / 180);  // 0 for what is no number
  if (changeDirectionLeftSeconds_ == 0) FaceDirection();
  return true;
}

bool EntityBase::SetDirection(float angle, float turnSeconds) {
  return SetDirection(Common::MathUtils::AngleToVector3(angle), turnSeconds, false);
}

bool EntityBase::LooksAlong(Vector3 way) const {
  constexpr float kNear = 0.999999f;  // the cosine of a tenth of a degree
  const Vector3 flat{way.x, 0, way.z};
  return actor_ && Dot(direction_, flat) >= kNear * flat.Length() &&
         Angle(actor_->rootTrans().rotation(), directionQuaternion_) == 0;
}

void EntityBase::FaceDirection() {
  if (actor_) actor_->rootTrans().SetRotation(directionQuaternion_);
}

}  // namespace Game::Logic::Entity
