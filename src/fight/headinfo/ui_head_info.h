#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "common/buff_operate_type.h"
#include "engine/scene/scene_object.h"

namespace engine {
class Camera;
}
namespace engine::UI {
class Label;
class PlayTween;
}  // namespace engine::UI
namespace Game::Common {
class UITextureIcon;
}
namespace Game::Config {
class ConfBuff;
class ConfBuffPerform;
}  // namespace Game::Config
namespace Game::Logic::Buff {
class BuffInfo;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}
class CBuffIconPanel;
class CommonHpBar;

/// What follows a fighter's head: health with its shield, rage, level, and the buffs it carries.
class UIHeadInfo final : public engine::Component {
 public:
  using CharacterEntity = Game::Logic::Entity::CharacterEntity;
  enum class EShowIconType { None, Icon, Text };

  int templeteIndex = -1;  // the template that it is a copy of

  /// Binds it to a fighter, instead of the last one. False when there is none of that id. Without a camera the player's
  /// counts.
  bool Init(int entityId, engine::Camera* camera);
  void Clear();
  void Show() { object().SetActive(true); }
  void Hide() { object().SetActive(false); }
  /// Shows it if its fighter lives and is in fight mode, and hides it otherwise.
  void ShowInFightMode();
  /// Null once it is gone.
  CharacterEntity* entity();

  void OnBuffChangedEvent(int buffEntityId, EBuffOperateType operateType);
  void OnSpritePlayTweenFinish();
  void OnLabelPlayTweenFinish();

  void OnCreate() override;
  void OnEnable() override { Follow(); }
  void OnLateUpdate() override { Follow(); }
  void OnDisable() override { EndAnnouncements(); }
  void OnDestroy() override { Unbind(); }

  static void Fields(auto& self, auto&& field) {
    field("m_NameLabel", self.nameLabel_);
    field("m_HpBar", self.hpBar_);
    field("m_RageBar", self.rageBar_);
    field("m_BuffRageBar", self.buffRageBar_);
    field("m_SpritePlayTween", self.spritePlayTween_);
    field("m_LabelPlayTween", self.labelPlayTween_);
    field("m_TweenLabel", self.tweenLabel_);
    field("m_LevelLabel", self.levelLabel_);
    field("m_BuffIconTexteure", self.buffIconTexture_);
    field("m_BuffIconPanel", self.buffIconPanel_);
  }

 private:
  /// Moves it to where its fighter is seen now.
  void Follow();
  void Unbind();
  void ListenTo(CharacterEntity& character);
  void InitRage(CharacterEntity& character);
  static bool HasRage(const CharacterEntity& character);
  void ShowName(const CharacterEntity& character);
  void ShowLevel(const CharacterEntity& character);
  void OnHpChanged(int entityId, float hp, float maxHp);
  void OnRageChanged(int rage, int maxRage);
  void OnBuffRageChanged(int buffRage, int maxBuffRage, bool isLimitReached);
  void Perform(const Game::Logic::Buff::BuffInfo& buff, const Game::Config::ConfBuffPerform& perform,
               EBuffOperateType operateType);
  void Announce(const Game::Config::ConfBuffPerform& perform);
  /// Or they would begin anew when it is seen again, perhaps over another fighter.
  void EndAnnouncements();

  engine::Ptr<engine::UI::Label> nameLabel_, tweenLabel_, levelLabel_;
  engine::Ptr<CommonHpBar> hpBar_, rageBar_, buffRageBar_;
  engine::Ptr<engine::UI::PlayTween> spritePlayTween_, labelPlayTween_;  // a large icon, and a word
  engine::Ptr<Game::Common::UITextureIcon> buffIconTexture_;
  engine::Ptr<CBuffIconPanel> buffIconPanel_;

  int entityId_ = -1;
  engine::Ptr<engine::Camera> camera_;
  engine::Ptr<CharacterEntity> character_;
};
