/*
 * Watches for an agent stepping into a link's box and works out where it will come out. OnUpdate
 * tests the links until one contains the agent, and OnEnter then records both points and sets the
 * flags. From then on only that link is tested, until the agent has left its box and OnExit
 * releases it.
 */
#include "idle/generation/nav_link_custom.h"

#include "engine/log.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "idle/generation/collision_util.h"

namespace Game::Logic::OfflineBattle {

void NavLinkCustom::OnStart() {
  box_ = object().Get<engine::Collider>();
  if (box_) box_->trigger = true;
  rb_ = object().Get<engine::Body>();
  if (!rb_) return;
  rb_->gravity = rb_->kinematic = false;
  rb_->freezePosition = rb_->freezeRotation = true;
}

bool NavLinkCustom::IsIn(engine::Vector3 p) const {
  return box_ && CollisionUtil::Contains({box_->center, box_->size * 0.5f}, p);
}

bool NavLinkCustom::CalcExitPoint(const engine::Transform& tEnter, engine::Vector3& vExit) const {
  if (!box_) return false;
  const engine::Vector3 forward = transform().forward();
  // Whoever looks against the link's forward axis crosses it the other way; a right angle counts
  // as forward.
  const float side = Dot(tEnter.forward(), forward) < 0 ? -1.0f : 1.0f;
  const engine::Vector3 ahead = engine::Vector3{forward.x, 0, forward.z} * side;
  // The diagonal is at least as long as any way through the box: a size of 2, 3, 6 gives 7.
  const float length = box_->size.Length();
  // From beyond the far side back towards the one who enters.
  const auto hit = box_->Cast(tEnter.position() + ahead * length, -ahead.Normalized(), length);
  if (!hit) return false;
  // Prefers a point of the navigation mesh within 3 of the hit, and keeps the hit itself when
  // there is none.
  vExit = engine::NavSurface::Nearest(hit->point, 3).value_or(hit->point);
  return true;
}

void NavAgentCustom::OnEnter(NavLinkCustom& link) {
  vEnter = transform().position();
  // On failure linkIn stays empty, so the next update tries again.
  if (!link.CalcExitPoint(transform(), vExit)) {
    return engine::Log::Error(object().name + " NavAgentCustom.OnEnter CalcExitPoint failed.");
  }
  // Pushes the exit half a unit onwards, away from the entry: entering at x = 0 with an exit at 4
  // gives 4.5.
  vExit += (vExit - vEnter).Normalized() * 0.5f;
  linkIn = &link;
  bEnterLink = true;
  bExitLink = false;
}
void NavAgentCustom::OnExit() {
  linkIn = nullptr;
  bExitLink = true;
}

void NavAgentCustom::OnUpdate() {
  const auto isIn = [this](const NavLinkCustom& link) {
    return link.IsIn(link.transform().ToLocal(transform().position()));
  };
  if (linkIn) {
    // The link tests in its own space, so isIn converts the world position first. Another link can
    // only be entered from the next update on.
    if (!isIn(*linkIn)) OnExit();
    return;
  }
  for (NavLinkCustom* const link : NavLinkCustom::navLinkCustoms()) {
    if (isIn(*link)) return OnEnter(*link);
  }
}

}  // namespace Game::Logic::OfflineBattle
