#include "engine/graphics/particle_system.h"

#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/random.h"

namespace engine {

template <class Call>
void ParticleSystem::ForEachBelow(Call&& call) {
  for (ParticleSystem* system : object().GetAllBelow<ParticleSystem>(true)) {
    if (system != this) call(*system);
  }
}

void ParticleSystem::OnCreate() {
  mesh = &shown_;
  if (playOnAwake) Play(false);
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  if (!std::exchange(wasAway_, false) || !playOnAwake || loop) return;
  Stop(true, false);
  Play(false);
}
void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  wasAway_ = !object().active();
}

void ParticleSystem::Play(bool children) {
  if (children) ForEachBelow([](ParticleSystem& system) { system.Play(false); });
  if (std::exchange(state_, State::Playing) != State::Stopped) return;
  time_ = due_ = 0;
  nextRound_ = -1;
  dice_.seed(static_cast<unsigned>(seed ? seed : Random::Range(1, 1 << 30)));
  if (prewarm && loop) Advance(duration);
}
void ParticleSystem::Pause(bool children) {
  if (children) ForEachBelow([](ParticleSystem& system) { system.Pause(false); });
  if (isAlive()) state_ = State::Paused;  // also while the last ones fly
}
void ParticleSystem::Stop(bool clear, bool children) {
  if (children) ForEachBelow([&](ParticleSystem& system) { system.Stop(clear, false); });
  state_ = State::Stopped;
  if (clear) Clear();
}

float ParticleSystem::Chance(float low, float high) {
  constexpr float kMost = static_cast<float>(std::minstd_rand::max());
  return low + (high - low) * (static_cast<float>(dice_()) / kMost);
}

void ParticleSystem::Add(int count, float age) {
  count = std::min(count, maxParticles - static_cast<int>(particles().size()));
  if (count <= 0) return;
  const Matrix own = useWorldSpace ? Matrix::LocalToWorld(transform()) : Matrix();
  const auto vary = [&](float value) { return variation > 0 ? value * Chance(1 - variation, 1 + variation) : value; };
  for (; count > 0; --count) {
    const float turn = Chance(0, 360) * kDegreesToRadians, tilt = Chance(0, spread) * kDegreesToRadians;
    const float aside = std::sin(tilt);
    Particle particle;
    particle.velocity = Vector3{-aside * std::cos(turn), std::cos(tilt), aside * std::sin(turn)} * vary(startSpeed);
    if (radius > 0) {
      const float around = Chance(0, 360) * kDegreesToRadians, away = Chance(radius * hollow, radius);
      particle.position = {std::cos(around) * away, 0, -std::sin(around) * away};
    }
    if (useWorldSpace) {
      particle.velocity = own.Direction(particle.velocity);
      particle.position = own.Point(particle.position);
    }
    particle.rotation = startRotation;
    particle.lifetime = std::max(vary(startLifetime), 1e-3f);
    particle.size = vary(startSize);
    particle.age = age;
    particles_.push_back(particle);
  }
}

void ParticleSystem::OnLateUpdate() {
  if (isPaused()) return;
  Advance((ignoreTimeScale ? Clock::unscaledDelta() : Clock::delta()) * speed);
}

void ParticleSystem::Advance(float seconds) {
  constexpr float kLongest = 0.05f;    // longer steps would change the flight
  seconds = std::min(seconds, 60.0f);  // after a minute it looks as after an hour
  for (; seconds > kLongest; seconds -= kLongest) Step(kLongest);
  Step(seconds);
}

void ParticleSystem::Move(float seconds) {
  const float slower = std::max(1 - drag * seconds, 0.0f), fall = gravity * seconds, turn = rotationSpeed * seconds;
  std::size_t kept = first_;
  for (std::size_t i = first_; i < particles_.size(); ++i) {
    Particle& particle = particles_[i];
    particle.age += seconds;
    if (particle.age >= particle.lifetime) {
      if (i == first_) kept = ++first_;  // mostly the oldest ends, and then nothing has to move up
      continue;
    }
    particle.velocity.y -= fall;
    particle.velocity *= slower;
    particle.position += particle.velocity * seconds;
    particle.rotation += turn;
    if (kept != i) particles_[kept] = particle;
    ++kept;
  }
  particles_.resize(kept);
  if (2 * first_ < kept) return;
  particles_.erase(particles_.begin(), particles_.begin() + static_cast<std::ptrdiff_t>(first_));
  first_ = 0;
}

void ParticleSystem::Step(float seconds) {
  Move(seconds);
  if (!isPlaying()) return;
  time_ += seconds;
  const bool first = nextRound_ < 0;
  const float late = time_ - (first ? startDelay : nextRound_);
  const bool begins = late >= 0;
  if (first && !begins) return;
  if (begins && !first && !loop) {
    state_ = State::Stopped;
    return;
  }
  if (begins) {
    time_ = late;
    nextRound_ = std::max({duration, 0.01f, late});
    Add(burst, late);  // or those that last for a round would end a frame after the next ones have begun
  }
  due_ += rate * seconds;
  const int whole = static_cast<int>(due_);
  due_ -= static_cast<float>(whole);
  Emit(whole);
}

Bounds ParticleSystem::localBounds() const {
  GrowingBounds bounds;
  float largest = 0;
  for (const Particle& particle : particles()) {
    bounds.Add(particle.position);
    largest = std::max(largest, particle.size + particle.velocity.Length() * stretch);
  }
  Bounds around = bounds.result();
  around.extents += kOne * (largest * (particleMesh ? particleMesh->bounds().extents.Length() : 1));
  return around;
}

void ParticleSystem::OnWillDraw(const Camera& camera, const Matrix& place) {
  Geometry& geometry = shown_.Change();
  geometry.Clear();
  const Matrix toLocal = place.Inverse();
  const Vector3 right = flat ? kRight : toLocal.Direction(camera.transform().right()).Normalized();
  const Vector3 up = flat ? kForward : toLocal.Direction(camera.transform().up()).Normalized();
  for (const Particle& particle : particles()) {
    const float share = particle.age / particle.lifetime;
    const float size = particle.size * (sizeOverLifetime.empty() ? 1 : Evaluate(sizeOverLifetime, share));
    particleMesh ? AddMesh(geometry, particle, size) : AddPicture(geometry, particle, size, right, up);
  }
}

void ParticleSystem::AddPicture(Geometry& geometry, const Particle& particle, float size, Vector3 right,
                                Vector3 up) const {
  const float angle = particle.rotation * kDegreesToRadians, cosine = std::cos(angle), sine = std::sin(angle);
  Vector3 x = (right * cosine + up * sine) * size, y = (up * cosine - right * sine) * size;
  if (stretch > 0) {
    const Vector3 way = particle.velocity.Normalized(), ahead = Cross(right, up);
    y = way * (size + particle.velocity.Length() * stretch);
    x = Cross(way, ahead).Normalized() * size;
  }
  const int pictures = std::max(columns * rows, 1);
  const int picture =
      std::min(static_cast<int>(particle.age / particle.lifetime * static_cast<float>(pictures)), pictures - 1);
  const float width = 1 / static_cast<float>(std::max(columns, 1)), height = 1 / static_cast<float>(std::max(rows, 1));
  const Vector2 corner{static_cast<float>(picture % std::max(columns, 1)) * width,
                       1 - static_cast<float>(picture / std::max(columns, 1) + 1) * height};
  const Color32 color = ToBytes(Lerp(startColor, endColor, particle.age / particle.lifetime));
  const auto first = static_cast<std::uint32_t>(geometry.vertices.size());
  for (const Vector2 at : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
    const Vector3 point = particle.position + x * (at.x - 0.5f) + y * (at.y - 0.5f);
    geometry.vertices.push_back({point, -kForward, {corner.x + at.x * width, corner.y + at.y * height}, color});
  }
  for (const std::uint32_t each : {0, 1, 2, 0, 2, 3}) geometry.parts[0].push_back(first + each);
}

void ParticleSystem::AddMesh(Geometry& geometry, const Particle& particle, float size) const {
  const Quaternion turn = Quaternion::Euler({0, 0, particle.rotation});
  geometry.Add(particleMesh->geometry(),
               Matrix::Of(turn * kRight * size, turn * kUp * size, turn * kForward * size, particle.position));
}

}  // namespace engine
