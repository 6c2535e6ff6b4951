#pragma once

#include <array>
#include <string>

#include "engine/scene/scene_object.h"

namespace Game::Common {
class ParticleInstance;
}
namespace engine::UI {
class Tweener;
}

/// Two lights that run after each other around a rectangle, or in a circle. Each side of the rectangle begins with what
/// was the last corner, so that both wait for a moment first.
class UIFluxayParticleController final : public engine::Component {
 public:
  enum class EPlayMode { Rect = 1, Circle };

  std::string m_EffectName;
  EPlayMode m_PlayMode = EPlayMode::Rect;
  float m_rectWidth = 1, m_rectHeight = 1, m_rectSpeed = 0.5f;  // units a second
  float m_angleSpeed = 1;                                       // degrees a frame
  float m_circleRadius = 1;
  engine::Vector3 centerPos;

  void Play();
  void Stop() { UnLoad(true); }

  std::string EffectName() const;  // its path; empty without a name
  /// Return where the two lights begin.
  engine::Vector3 Pos() const { return Begin(0); }
  engine::Vector3 Pos2() const { return Begin(1); }
  /// The corner that a light runs to next; asking sends it on.
  engine::Vector3 NextPos() { return Next(0); }
  engine::Vector3 NextPos2() { return Next(1); }
  /// Of the first light's present side, in seconds.
  float Duration() const;

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override { UnLoad(false); }

  static void Fields(auto& self, auto&& field) {
    field("m_EffectName", self.m_EffectName);
    field("m_PlayMode", self.m_PlayMode);
    field("m_rectWidth", self.m_rectWidth);
    field("m_rectHeight", self.m_rectHeight);
    field("m_rectSpeed", self.m_rectSpeed);
    field("m_angleSpeed", self.m_angleSpeed);
    field("m_circleRadius", self.m_circleRadius);
    field("centerPos", self.centerPos);
  }

 private:
  struct Light {
    engine::Ptr<Game::Common::ParticleInstance> effect;
    int corner = 1;          // that it runs to next
    engine::Vector3 cached;  // the last one
    engine::Vector3 seen;    // where it was at the last check
  };

  engine::Vector3 Begin(std::size_t light) const;
  engine::Vector3 Next(std::size_t light);
  void Create();
  void Run(std::size_t light, engine::Vector3 from);
  void CheckProgress();
  void UnLoad(bool isCache);

  std::array<Light, 2> lights_;
  float timer_ = 0;  // until the next check
};

/// Shows one effect, by its whole path, for as long as its object lives.
class UIResidentParticle final : public engine::Component {
 public:
  std::string m_effectName;

  void OnStart() override;

  static void Fields(auto& self, auto&& field) { field("m_effectName", self.m_effectName); }
};
