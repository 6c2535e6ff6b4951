#include "engine/ui/toggle.h"

#include "engine/ui/panel.h"
#include "engine/ui/tweens.h"

namespace engine::UI {

Toggle* Toggle::GetActiveToggle(int group) {
  const auto found =
      std::ranges::find_if(all_, [&](const Toggle* each) { return each->group == group && each->value_; });
  return found == all_.end() ? nullptr : *found;
}

void Toggle::OnStart() {
  Show(true);
  onChange(value_);
}
void Toggle::OnClick() {
  SetValue(!value_);
}

void Toggle::Set(bool value, bool notify) {
  if (value == value_) return;
  const auto isOtherOn = [&](const Toggle* each) { return each != this && each->group == group && each->value_; };
  if (!value && group != 0 && !optionCanBeNone && activeAndEnabled() && std::ranges::none_of(all_, isOtherOn)) return;
  value_ = value;
  std::vector<Toggle*> others = value && group != 0 ? all_ : std::vector<Toggle*>();
  if (value && group != 0 && !activeAndEnabled()) {  // what is hidden with it will be seen with it
    const Panel* const around = object().GetInParents<Panel>();
    for (Toggle* each : around ? around->object().GetAllBelow<Toggle>(true) : std::vector<Toggle*>()) {
      if (!each->activeAndEnabled()) others.push_back(each);
    }
  }
  const Ptr<Toggle> self = this;  // whoever hears of the others may close the panel
  std::vector<Ptr<Toggle>> same;
  for (Toggle* other : others) {
    if (other != this && other->group == group && other->value_) same.emplace_back(other);
  }
  for (const Ptr<Toggle>& other : same) {
    if (other) other->Set(false, notify);
  }
  if (!self) return;
  Show(instantTween || !object().active());
  if (notify) onChange(value_);
}

void Toggle::Show(bool instant) {
  const auto fade = [&](const Ptr<Area>& area, bool on) {
    if (area) TweenAlpha::Begin(area->object(), instant ? 0 : 0.15f, on ? 1.0f : 0.0f);
  };
  fade(activeSprite, value_);
  fade(inactiveSprite, !value_);
}

}  // namespace engine::UI
