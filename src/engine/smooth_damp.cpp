#include "engine/smooth_damp.h"

namespace engine {

Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothTime, float seconds) {
  if (!(seconds > 0)) return from;
  const float pace = 2 / std::max(smoothTime, 1e-4f), x = pace * seconds;
  const float rest = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // about e^-x
  const Vector3 way = from - to, push = (velocity + way * pace) * seconds;
  velocity = (velocity - push * pace) * rest;
  const Vector3 next = to + (way + push) * rest;
  if (Dot(to - from, next - to) <= 0) return next;
  velocity = {};
  return to;
}

}  // namespace engine
