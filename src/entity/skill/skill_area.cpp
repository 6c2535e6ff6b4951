/*
 * Shows markers on the ground that grow in the shape of a circle, a fan or a strip. Each shape
 * places and scales itself, and uses the shared Show to turn its object on and set the timer for
 * Hide. Growth lasts for duration and the marker for totalTime, independently of each other. Hide
 * ends it for good, whether the timer or a caller gets there first.
 */
#include "entity/skill/skill_area.h"

#include "common/events/delegates.h"
#include "render/effects/fan_range.h"
#include "render/effects/swoop_extension.h"

namespace Game::Logic::Skill {

using engine::Tweens;
using engine::Vector3;

void SkillAreaBase::Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback) {
  object().SetActive(true);
  onHide_ = std::move(onHideCallback);
  hiding_ = SwoopExtension::Delay(Common::VoidDelegate::While(this, [this] { Hide(); }), areaParam.totalTime);
}
void SkillAreaBase::Hide() {
  // An early Hide cancels the timer, which would otherwise call it a second time.
  Tweens::Kill(std::exchange(hiding_, 0));
  object().SetActive(false);
  // Taken out before the call, so a Hide from inside the callback does not call it again. The
  // object is destroyed only afterwards.
  if (const auto onHide = std::exchange(onHide_, nullptr)) onHide();
  object().Destroy();
}

void SkillAreaCircle::Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback) {
  transform().SetPosition(areaParam.position);
  transform().localScale = engine::kOne * originalRadius;
  Tweens::To(*this, transform().localScale, engine::kOne * areaParam.height, {.seconds = areaParam.duration});
  SkillAreaBase::Show(areaParam, std::move(onHideCallback));
}

void SkillAreaFan::OnCreate() {
  if (!fanRange) fanRange = object().Get<FanRange>();
}
void SkillAreaFan::Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback) {
  transform().SetPosition(areaParam.position);
  transform().SetForward(areaParam.forward);
  transform().localScale = engine::kOne * originalRadius;
  SkillAreaBase::Show(areaParam, std::move(onHideCallback));
  const float height = areaParam.height, width = areaParam.width;
  Tweens::Run(*this, {.seconds = areaParam.duration}, [this, height, width](float ratio) {
    // With height 5 and width 90, half the time gives a scale of 1 + 4 * 0.5 = 3 and an angle of
    // 45 degrees.
    const float scale = 1 + (height - 1) * ratio;
    transform().localScale = {scale, 1, scale};
    if (fanRange) fanRange->SetAngleAndCreate(width * ratio);
  });
}

void SkillAreaRect::Show(const SkillAreaParams& areaParam, std::function<void()> onHideCallback) {
  transform().SetPosition(areaParam.position);
  transform().SetForward(areaParam.forward);
  transform().localScale = {areaParam.width, scale_.y, scale_.z};
  if (head) {
    head->localPosition = {-offset, 0, 0};
    // The strip is already originalHeight long at rest. With height 6, original 1.5 and offset
    // 0.75, extra is 4.5 and the head moves from x = -0.75 to -5.25; a height of 1.5 or less
    // leaves it at rest.
    const float extra = areaParam.height - originalHeight;
    if (extra > 0) {
      Tweens::To(*head, head->localPosition, Vector3{-(extra + offset), 0, 0}, {.seconds = areaParam.duration});
    }
  }
  SkillAreaBase::Show(areaParam, std::move(onHideCallback));
}

}  // namespace Game::Logic::Skill
