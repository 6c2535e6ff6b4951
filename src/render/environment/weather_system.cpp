#include "render/environment/weather_system.h"

#include "render/environment/lightmap_control.h"
#include "render/quality/graphic_quality.h"
#include "render/shadow/shadow_render.h"

const WeatherSystem::Kind WeatherSystem::kRain{&WeatherSystem::rain_,
                                               &WeatherSystem::rainSpaceTime,
                                               &WeatherSystem::rainTime,
                                               &WeatherSystem::rainTransitBeginTime,
                                               &WeatherSystem::rainTransitEndTime,
                                               &WeatherSystem::playRain,
                                               &WeatherSystem::onRainStatusChange,
                                               &WeatherSystem::onUpdataRain};
const WeatherSystem::Kind WeatherSystem::kSnow{&WeatherSystem::snow_,
                                               &WeatherSystem::snowSpaceTime,
                                               &WeatherSystem::snowTime,
                                               &WeatherSystem::snowTransitBeginTime,
                                               &WeatherSystem::snowTransitEndTime,
                                               &WeatherSystem::playSnow,
                                               &WeatherSystem::onSnowStatusChange,
                                               &WeatherSystem::onUpdataSnow};

void WeatherSystem::OnStart() {
  mainCamera_ = GraphicQuality::mainCamera();
  FitTimes(kSnow);
  FitTimes(kRain);
  if (thunder && thunder->lit) {
    const engine::Light& light = *thunder->lit;
    dry_ = {light.color, light.intensity, light.shadowStrength, light.intensity};
    thunder->SetEnabled(false);  // until it rains
  }
  if (terrainMesh) terrainMat_ = terrainMesh->sharedMaterial();
  lightmapCtrl_ = object().Get<LightmapControl>();
  if (userTarget) setTarget(userTarget.get());
}

void WeatherSystem::SetMap(float offsetX, float offsetZ, float width, float height) {
  worldOffsetX = offsetX;
  worldOffsetZ = offsetZ;
  worldMapWidth = width;
  worldMapHeight = height;
}

void WeatherSystem::setTarget(engine::Transform* target) {
  userTarget = target;
  if (!target || !GraphicQuality::InitQuality(*this)) return;
  LoadEffects();
  if (enableWorldTime) {
    if (enableRain) Place(kRain);
    if (enableSnow) Place(kSnow);
  } else {
    playRain(false);
    playSnow(false);
  }
  engine::Camera* const camera = GraphicQuality::mainCamera();
  shadowRenderer_ = camera ? camera->object().Get<ShadowRender>() : nullptr;
  if (!shadowRenderer_ || !thunder || !thunder->lit) return;
  shadowRenderer_->_lightDirection = thunder->lit->transform().eulerAngles();
  shadowRenderer_->_shadowAlpha = thunder->lit->shadowStrength;
}

void WeatherSystem::ResetRainOrSnowParent(engine::Transform* parent) {
  userTarget = parent;
  for (const auto& particles : {rainParticle, snowParticle}) {
    if (!particles) continue;
    engine::Transform& moved = particles->transform();
    moved.SetParent(parent, false);
    moved.localPosition = {};
    moved.localRotation = {};
    moved.localScale = engine::kOne;
  }
}

bool WeatherSystem::CanChangeLight() const {
  const auto* const lightmaps = dynamic_cast<const LightmapControl*>(lightmapCtrl_.get());
  return !lightmaps || lightmaps->usingSet() == 1;
}

// --- The cycles -----------------------------------------------------------------------------------------------

void WeatherSystem::FitTimes(const Kind& kind) {
  float &fadeIn = this->*kind.fadeIn, &fadeOut = this->*kind.fadeOut, &time = this->*kind.time;
  if (fadeIn <= 0) fadeIn = 1;
  if (fadeOut <= 0) fadeOut = 1;
  if (time < fadeIn + fadeOut) time = fadeIn + fadeOut + 1;
}

/// Where it would be if it had gone on since the start of the game.
void WeatherSystem::Place(const Kind& kind) {
  Cycle& cycle = this->*kind.cycle;
  const float space = this->*kind.space, end = space + this->*kind.time;
  cycle.passTime = std::fmod(engine::Clock::realTime(), end);
  cycle.inside = cycle.passTime > space && cycle.passTime < end - 2;  // not for the last moment
  cycle.status = Status::None;
  (this->*kind.play)(cycle.inside);
  if (!cycle.inside) return;
  const bool full = cycle.passTime > space + this->*kind.fadeIn, fades = cycle.passTime >= end - this->*kind.fadeOut;
  Enter(kind, fades ? Status::End : full ? Status::Doing : Status::Begin);
}

/// Enters a state with all that lies between: whoever comes in the middle of a shower finds puddles.
void WeatherSystem::Enter(const Kind& kind, Status status) {
  Status& now = (this->*kind.cycle).status;
  while (now < status) {
    now = static_cast<Status>(static_cast<int>(now) + 1);
    (this->*kind.changed)(now);
    if (now < status) (this->*kind.update)(now, 1);
  }
}

void WeatherSystem::Advance(const Kind& kind) {
  Cycle& cycle = this->*kind.cycle;
  cycle.passTime += engine::Clock::delta();
  const float now = cycle.passTime, space = this->*kind.space, end = space + this->*kind.time;
  if (now > space && now < end) {
    if (!std::exchange(cycle.inside, true)) (this->*kind.play)(true);
    const float fadeIn = this->*kind.fadeIn, fadeOut = this->*kind.fadeOut;
    const bool begins = now <= space + fadeIn, ends = !begins && now >= end - fadeOut;
    const float ratio = begins ? (now - space) / fadeIn : ends ? (end - now) / fadeOut : 1;
    const Status status = begins ? Status::Begin : ends ? Status::End : Status::Doing;
    Enter(kind, status);
    (this->*kind.update)(status, engine::Clamp01(ratio));
  } else if (now > end) {
    cycle = {};
    (this->*kind.play)(false);
  }
}

void WeatherSystem::Switch(const Kind& from, const Kind& to, float weatherTime, float spaceTime, float passTime) {
  (this->*from.play)(false);
  this->*from.cycle = {};
  this->*to.space = spaceTime;
  this->*to.time = weatherTime;
  if (weatherTime < this->*to.fadeIn + this->*to.fadeOut) this->*to.fadeIn = this->*to.fadeOut = weatherTime / 2;
  this->*to.cycle = {.passTime = spaceTime + passTime};
  (this->*to.play)(true);
}
void WeatherSystem::rainDay(float weatherTime, float spaceTime, float passTime, bool forEver) {
  autoRain = forEver;
  Switch(kSnow, kRain, weatherTime, spaceTime, passTime);
  enableSnow = false;
  enableRain = true;
}
void WeatherSystem::snowDay(float weatherTime, float passTime) {
  autoSnow = false;
  Switch(kRain, kSnow, weatherTime, 0, passTime);
  enableRain = false;
  enableSnow = true;
  if (userTarget && mainCamera_) LoadEffects();  // a scene without snow has no flakes yet
}
void WeatherSystem::stopRain() {
  autoRain = false;
  rain_.passTime = rainTime + rainSpaceTime - rainTransitEndTime;
}

void WeatherSystem::OnUpdate() {
  if (!userTarget) return;
  if (enableRain) {
    Advance(kRain);
    if (rainCone) rainCone->transform().SetRotation({});  // upright, however the camera turns
  }
  if (enableSnow) Advance(kSnow);
}
