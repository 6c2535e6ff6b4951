#include "engine/ui/play_tween.h"

namespace engine::UI {

void PlayTween::Play(bool forward) {
  SceneObject& target = tweenTarget ? *tweenTarget : object();
  if (!target.active()) {
    if (!activateOnPlay) return;
    target.SetActive(true);
  }
  running_ = 0;
  std::vector<Ptr<Tweener>> tweens;
  if (includeChildren) {
    for (Tweener* each : target.GetAllBelow<Tweener>(true)) tweens.emplace_back(each);
  } else {
    for (const auto& component : target.components()) {
      if (auto* const each = dynamic_cast<Tweener*>(component.get())) tweens.emplace_back(each);
    }
  }
  std::erase_if(tweens, [&](const Ptr<Tweener>& each) { return each->tweenGroup != tweenGroup; });
  running_ = static_cast<int>(tweens.size());
  const int round = ++round_;
  for (const Ptr<Tweener>& each : tweens) {
    if (!each) continue;
    each->AddOnFinishedOnce(Event<>::Handler::While(this, [this, round] {
      if (round == round_) Ended();
    }));
    const bool ahead = playDirection == Direction::Toggle ? !each->forward() || each->tweenFactor() <= 0
                                                          : (playDirection == Direction::Forward) == forward;
    if (resetOnPlay) each->Rewind(ahead);
    each->Play(ahead);
  }
}

void PlayTween::Ended() {
  if (running_ == 0 || --running_ > 0) return;
  if (deactivateWhenFinished) (tweenTarget ? *tweenTarget : object()).SetActive(false);
  onFinished();
}

}  // namespace engine::UI
