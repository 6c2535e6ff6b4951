#pragma once

#include <functional>

#include "engine/animation/tween.h"
#include "engine/scene/scene_object.h"

class FanRange;

namespace Game::Logic::Skill {

enum class ESkillAttackAreaType : int { None = 0, Rect = 1, FAN = 2, CIRCLE = 3 };

/// Where an area lies and how it grows. Times are in seconds.
struct SkillAreaParams {
  engine::Vector3 position, forward;
  float height = 0;  // scale, or length
  float width = 0;   // or degrees
  float duration = 0;
  float totalTime = 0;  // until it disappears
};

/// Shows on the ground where a skill is going to strike. It is shown once, then its object is destroyed.
class SkillAreaBase : public engine::Component {
 public:
  explicit SkillAreaBase(ESkillAttackAreaType type = ESkillAttackAreaType::None) : type_(type) {}

  /// `onHide` is called once, unless the object is destroyed by others.
  virtual void Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback);
  void Hide();
  ESkillAttackAreaType areaType() const { return type_; }

 private:
  ESkillAttackAreaType type_;
  std::function<void()> onHide_;
  engine::TweenHandle hiding_ = 0;
};

class SkillAreaCircle final : public SkillAreaBase {
 public:
  float originalRadius = 1;

  SkillAreaCircle() : SkillAreaBase(ESkillAttackAreaType::CIRCLE) {}
  void Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback) override;

  static void Fields(auto& self, auto&& field) { field("originalRadius", self.originalRadius); }
};

/// Opens while it grows.
class SkillAreaFan final : public SkillAreaBase {
 public:
  float originalRadius = 1;
  engine::Ptr<FanRange> fanRange;  // on its own object where none is set

  SkillAreaFan() : SkillAreaBase(ESkillAttackAreaType::FAN) {}
  void OnCreate() override;
  void Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback) override;

  static void Fields(auto& self, auto&& field) {
    field("originalRadius", self.originalRadius);
    field("fanRange", self.fanRange);
  }
};

/// A strip whose head moves forwards.
class SkillAreaRect final : public SkillAreaBase {
 public:
  float originalHeight = 1.5f, originalWidth = 1;
  engine::Ptr<engine::Transform> head;
  float offset = 0.75f;  // of the head at rest

  SkillAreaRect() : SkillAreaBase(ESkillAttackAreaType::Rect) {}
  void OnCreate() override { scale_ = transform().localScale; }
  void Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback) override;

  static void Fields(auto& self, auto&& field) {
    field("originalHeight", self.originalHeight);
    field("originalWidth", self.originalWidth);
    field("head", self.head);
    field("offset", self.offset);
  }

 private:
  engine::Vector3 scale_;
};

}  // namespace Game::Logic::Skill
