#pragma once

#include "engine/scene/scene_object.h"

namespace engine::UI {
class PlayTween;
class TweenAlpha;
}  // namespace engine::UI
namespace Game::Logic::Entity {
class CharacterEntity;
}

/// What a hero says.
class HeroBubbleItem final : public engine::Component {
 public:
  engine::Vector3 Offset{0, 1, 0};  // from the place of head-up information

  void Show(int heroId);
  void ShowWithEntityId(int entityId);
  void Hide();
  void OnTweenFinish() { character_ = nullptr; }

  void OnCreate() override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) { field("Offset", self.Offset); }

 private:
  using CharacterEntity = Game::Logic::Entity::CharacterEntity;

  void ShowFor(CharacterEntity* character);
  void ResetTween();

  engine::Ptr<engine::UI::TweenAlpha> tweenAlpha_;
  engine::Ptr<CharacterEntity> character_;
};

/// A bubble over any object of the scene.
class CountMasterBubble final : public engine::Component {
 public:
  engine::Vector3 Offset{0, 1, 0}, calOffset;  // from the object; they are added

  void Show(engine::SceneObject* followed);
  void Hide();

  void OnCreate() override { object().SetActive(false); }
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("Offset", self.Offset);
    field("calOffset", self.calOffset);
  }

 private:
  engine::Ptr<engine::SceneObject> followed_;
};

/// Holds the bubbles.
class HeroBubblePanel final : public engine::Component {
 public:
  static void Fields(auto&, auto&&) {}
};

/// Points out that a fighter gets help.
class UIHeadAssistTipItem final : public engine::Component {
 public:
  void SetTarget(int entityId);
  /// Goes, if it was shown for somebody.
  void OnTweenFinish();

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("uiPlayTween", self.playTween_); }

 private:
  engine::Ptr<Game::Logic::Entity::CharacterEntity> character_;
  engine::Ptr<engine::UI::PlayTween> playTween_;
};
