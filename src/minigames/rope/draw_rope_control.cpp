/*
 * Builds a rope from drawn points, shortens it and reports what it touches. DrawRope starts the
 * routine Build, which lays the rope a frame later and sets isBuilt_; once ChangeLength has also
 * been switched on, OnFixedUpdate pulls the rope in to minRopeLength and pushes GEDrawRopeArrive.
 * Contacts come through OnTouched and Notice, which push GEDrawRopeTear and, for a trap that cuts,
 * change the speed of the pull. Reset prepares another try. The remaining functions answer
 * questions about screen points and polygons.
 */
#include "minigames/rope/draw_rope_control.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "common/events/client_event_manager.h"
#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/scene/named_layer.h"
#include "minigames/pointing.h"
#include "minigames/rope/draw_rope_trap_object.h"

namespace Game::Logic::DrawRope {

using engine::Rope;

void DrawRopeControl::OnStart() {
  minRopeLength = minLength;
  if (!rope) return;
  rope->touched.Add(engine::Bind<&DrawRopeControl::OnTouched>(this));
  if (auto* const renderer = rope->object().Get<engine::RopeRenderer>()) {
    renderer->textureScale = {1, 1};
    renderer->uvAnchor = uvAnchor;
  }
  if (material) ChangeMaterial(material.get());
}

// --- The rope ------------------------------------------------------------------------------------------------------

void DrawRopeControl::DrawRope(std::vector<Vector3> points, Hooks hooks) {
  // Build relies on there being a point, as it calls blueprint.back().
  if (points.empty() || !object().active() || !rope) return;
  rope->object().SetActive(true);
  // An earlier try may have left tearSpeed here.
  curspeed = speed;
  StopRoutine(building_);  // of an earlier line
  building_ = StartRoutine(Build(std::move(points), std::move(hooks)));
}

engine::Routine DrawRopeControl::Build(std::vector<Vector3> points, Hooks hooks) {
  co_await engine::NextFrame();
  // The rope may have gone during the frame that was waited for, so it is checked again.
  if (!rope) co_return;
  blueprint.clear();
  // The blueprint is kept in this object's space, while the rope gets the same points in world
  // space. The last entry is renamed afterwards, so a single point ends up as the end.
  for (const Vector3 point : points) blueprint.push_back({transform().ToLocal(point), "Hook start"});
  blueprint.back().name = "Hook end";
  rope->resolution = resolution;
  rope->Build(points);
  trans = std::move(hooks);
  attachments_[0].weight = 0;
  // Asked for after Build, so that it is the last weight of the new rope and not of the one
  // before.
  attachments_[1].weight = rope->lastWeight();
  for (std::size_t i = 0; i < 2 && !trans.empty(); ++i) {  // both ends follow the first hook
    attachments_[i].target = trans[0];
    Hold(attachments_[i]);
  }
  // OnFixedUpdate waits for this, so a ChangeLength(true) given earlier takes effect from here.
  isBuilt_ = rope->built();
  ShowRope(true);
}

void DrawRopeControl::Hold(Attachment& attachment) {
  if (rope) rope->Attach(attachment.weight, attachment.target.get());
}
void DrawRopeControl::Attach(const Hooks& targets) {
  // The list grows but does not shrink: a single target moves the beginning only, and the end
  // keeps what it had.
  if (attachments_.size() < targets.size()) attachments_.resize(targets.size());
  for (std::size_t i = 0; i < targets.size(); ++i) {
    attachments_[i].target = targets[i];
    Hold(attachments_[i]);
  }
}
void DrawRopeControl::DisAttach() {
  // The weights stay, so that a later Attach can take hold of the same ends again.
  for (Attachment& attachment : attachments_) {
    attachment.target = nullptr;
    Hold(attachment);
  }
}

void DrawRopeControl::ShowRope(bool shown) {
  if (auto* const renderer = rope ? rope->object().Get<engine::RopeRenderer>() : nullptr) renderer->SetEnabled(shown);
}
void DrawRopeControl::ChangeMaterial(engine::Material* to) {
  auto* const renderer = rope ? rope->object().Get<engine::RopeRenderer>() : nullptr;
  if (renderer) renderer->SetSharedMaterial(to);
}

void DrawRopeControl::Reset() {
  // Comes first, or a Build still waiting for its frame would lay a rope after all has been
  // cleared.
  StopRoutine(building_);
  curspeed = speed;
  ShowRope(false);
  if (rope) {
    rope->Clear();
    rope->stretchingScale = 1;
  }
  blueprint.clear();
  isBuilt_ = isChangeLength = false;
  minRopeLength = minLength;
  // Emptying both lists makes every trap news again in the next try.
  goList.clear();
  normalList.clear();
}

float DrawRopeControl::length() const {
  // A rest length of 10 at a scale of 0.8 is 8. Callers must have checked the rope.
  return rope->restLength() * rope->stretchingScale;
}

/// As evenly as the rope moves: a long frame's part at once would let it lash out. Never past the end, or it would not
/// be noticed there.
void DrawRopeControl::OnFixedUpdate() {
  if (!isChangeLength || !isBuilt_ || !rope) return;
  const float now = length(), step = curspeed * engine::Clock::kFixedStep;
  if (now > minRopeLength) {
    // By scale, the speed is scale lost per second: with rest length 10, scale 0.8 and a step of
    // 0.02, now is 8 and next 8 - 0.2 = 7.8, so the scale becomes 0.78. By length, the same step
    // gives 7.98.
    const float next = std::max(changeLengthByScale ? now - step * rope->restLength() : now - step, minRopeLength);
    if (changeLengthByScale) {
      rope->stretchingScale *= next / now;
    } else {
      // The scale is divided out, since length() multiplies it in again: for 6 at a scale of 0.5
      // the rope is set to 12.
      rope->SetLength(next / rope->stretchingScale);
    }
    // The last step lands exactly on minRopeLength and goes on to the event at once, as does a
    // rope that was short enough from the start.
    if (next > minRopeLength) return;
  }
  // Cleared before the push, so that the event comes once for each pull and a listener's
  // ChangeLength(true) is not undone.
  isChangeLength = false;
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEDrawRopeArrive);
}

// --- What it touches -----------------------------------------------------------------------------------------------

int DrawRopeControl::CheckTearPoint(const engine::Bounds& bounds, Vector3& dir) const {
  dir = {};
  // Also the reach of the search: with all elements 1000 or more away the result is -1 and dir
  // stays zero. Of two equally near elements the earlier one wins.
  float nearest = 1000;
  int found = -1;
  const auto& elements = rope->elements();
  for (std::size_t i = 0; i < elements.size(); ++i) {
    const Vector3 place = rope->WeightPosition(elements[i].first);
    const float distance = Distance(place, bounds.center);
    if (!(distance < nearest)) continue;
    nearest = distance;
    found = static_cast<int>(i);
    dir = place;
  }
  return found;
}

void DrawRopeControl::OnTouched(const std::vector<Rope::Touch>& touches) {
  std::vector<News> news;
  // Goes through all touches before any event is pushed, so listeners do not run in the middle of
  // it. A trap may be gone by the time its turn comes, hence the check below.
  for (const Rope::Touch& touch : touches) Notice(touch, news);
  for (News& each : news) {
    if (each.trap) Common::ClientEventManager::GetInstance().PushEvent(Common::GEDrawRopeTear, std::move(each.says));
  }
}

/// Each trap is news once in each try. Some cut the rope.
void DrawRopeControl::Notice(const Rope::Touch& touch, std::vector<News>& news) {
  constexpr float kContact = 0.025f;
  if (!(touch.distance < kContact) || !touch.collider) return;
  engine::SceneObject& object = touch.collider->object();
  auto* const trap = object.Get<DrawRopeTrapObject>();
  if (!trap) return;
  auto& known = trap->cutsRope() ? goList : normalList;
  if (std::ranges::find(known, engine::Ptr(&object)) != known.end()) return;
  // Noted before the search for an element, so a cutting trap that finds none is not tried again
  // until Reset.
  known.emplace_back(&object);
  // The event carries the trap alone, or the trap and then the place of the cut if it cuts.
  core::List says{engine::Ptr<engine::Object>(trap)};
  if (trap->cutsRope()) {
    Vector3 place;
    const int element = CheckTearPoint(touch.collider->bounds(), place);
    if (element < 0) return;
    curspeed = tearSpeed;
    rope->Tear(element);
    says.push_back(core::ToValue(place));
  }
  news.push_back({trap, std::move(says)});
}

void DrawRopeControl::Move(Transform* thing, Vector3 end, float time, int ease, engine::Delegate<> action) {
  if (!thing) return;
  runAction = std::move(action);
  engine::Tweens::To(*thing, thing->localPosition, end,
                     {.seconds = time, .ease = ease, .whenDone = [self = engine::Ptr(this)] {
                        // The tween may outlast this component, so it holds a Ptr and checks it,
                        // where a bare this could dangle.
                        if (self) self->OnComplete();
                      }});
}

// --- For scripts ---------------------------------------------------------------------------------------------------

bool DrawRopeControl::IsEventUI(Vector3 screenPos) const {
  return IsOverInterface({screenPos.x, screenPos.y});
}
bool DrawRopeControl::IsBlock(engine::Camera* cam, Vector3 screenPos, const std::string& tag) {
  return cam && IsTagBelow(*cam, {screenPos.x, screenPos.y}, tag);
}

engine::Vector3 DrawRopeControl::ScreenToRealWord(Vector3 screenPos, const std::string& layerName,
                                                  float distance) const {
  const int layer = engine::NamedLayer(layerName, -1);
  // An unknown layer must be caught before the shift below, as shifting by -1 is undefined.
  if (!camera || layer < 0) return {};
  const engine::Ray ray = camera->ScreenToRay({screenPos.x, screenPos.y});
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction, distance, 1u << layer);
  return hit ? hit->point : Vector3();
}
engine::Vector3 DrawRopeControl::ScreenToWord(Vector3 screenPos, float groundHeight) const {
  if (!camera) return {};
  const engine::Ray ray = camera->ScreenToRay({screenPos.x, screenPos.y});
  const float fall = -ray.direction.y;
  // From a height of 10 to ground at 2, with a direction of -0.5 in y, the way is 8 / 0.5 = 16,
  // and 10 - 16 * 0.5 = 2. A level ray has no such point and gives its origin.
  return fall != 0 ? ray.At((ray.origin.y - groundHeight) / fall) : ray.origin;
}

bool DrawRopeControl::IsPointInPolygon(Vector2 point, const std::vector<Vector2>& polygon) {
  if (polygon.empty()) return false;
  const auto isSame = [](float a, float b) {
    constexpr float kLeast = 8 * std::numeric_limits<float>::denorm_min();
    // The tolerance grows with the values: near 100 it is 0.0001. The least value is needed at
    // zero, where the relative part vanishes and the strict < would call two zeros different.
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), kLeast);
  };
  bool isInside = false;
  for (std::size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
    const Vector2 a = polygon[i], b = polygon[j];
    if (isSame(point.x, a.x) && isSame(point.y, a.y)) return true;
    // Counts the edges to the right of the point; an odd number means inside. In a square from (0,
    // 0) to (2, 2), the point (1, 1) has one and (-1, 1) has two. An edge that crosses has ends of
    // different height, so the division below is never by zero.
    const bool crosses = (a.y > point.y) != (b.y > point.y);
    if (crosses && point.x < a.x + (point.y - a.y) * (b.x - a.x) / (b.y - a.y)) isInside = !isInside;
  }
  return isInside;
}

float DrawRopeControl::GetTriangleArea(Vector2 a, Vector2 b, Vector2 c) {
  // Half the cross product of two sides: (0, 0), (4, 0), (0, 3) give 12 / 2 = 6. The absolute
  // value makes the order of the corners irrelevant.
  return std::abs((b.y - a.y) * (a.x - c.x) - (a.x - b.x) * (c.y - a.y)) / 2;
}

bool DrawRopeControl::CheckInRope(Vector2 point, Vector2 left, Vector2 top, Vector2 down, Vector2 right) {
  // The corners must go round the outline, which is not the order of the parameters; taken in that
  // order, the sides would cross.
  return IsPointInPolygon(point, {left, top, right, down});
}

}  // namespace Game::Logic::DrawRope
