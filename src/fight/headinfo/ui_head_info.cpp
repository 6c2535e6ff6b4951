/*
 * Binds a head panel to one fighter and keeps its bars, level, name color and buff marks in step
 * with it. Init drops the earlier binding, looks the fighter up by id, subscribes to its events
 * and fills in the present values. From then on hit points and rage arrive through those events,
 * buffs through OnBuffChangedEvent, and Follow moves the panel over the fighter. Visibility is
 * shared between the fight state and the buffs that hide the panel, so both meet in
 * ShowInFightMode and Hide. Unbind and Clear take the panel off the fighter again.
 */
#include "fight/headinfo/ui_head_info.h"

#include "common/state/present_map.h"
#include "common/utils.h"
#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/play_tween.h"
#include "entity/buff/buff_manager.h"
#include "entity/buff/c_buff_icon_panel.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/entity_manager.h"
#include "fight/headinfo/head_info_mgr.h"
#include "fight/headinfo/over_heads.h"
#include "script/config/buff_sheets.h"
#include "script/config/hero_growth_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/ui_config.h"
#include "ui/widgets/common_hp_bar.h"
#include "ui/widgets/ui_texture_icon.h"

using namespace Game;
using Common::ECreatureType;
using Common::Utils::Utils;
using Logic::Entity::EntityManager;
namespace HeadInfo = Logic::HeadInfo;

namespace {

/// Returns a share from 0 to 1, also without a maximum.
float ShareOf(int value, int max) {
  // The cast keeps the fraction: 30 of 120 is 0.25, where whole numbers would give 0.
  return max > 0 ? static_cast<float>(value) / static_cast<float>(max) : 0;
}
bool IsOwnSide(const Logic::Entity::CharacterEntity& character) {
  return HeadInfoMgr::GetHeadType(character.entityId()) == EHeadType::User;
}
bool HidesBar(const Logic::Buff::BuffInfo& buff) {
  const auto row = script::FindRow<Config::ConfBuff>(buff.templateId());
  return row && row->hide_hp() == 1;
}

}  // namespace

void UIHeadInfo::OnCreate() {
  // A bar that is already set is kept; otherwise the child is looked for by its name, and the
  // panel works without one too.
  if (hpBar_) return;
  if (const auto* const bar = transform().Find("common_hp_bar")) hpBar_ = bar->object().Get<CommonHpBar>();
}

Logic::Entity::CharacterEntity* UIHeadInfo::entity() {
  // With -1 the panel is unbound and there is nothing to look for. Otherwise the held character
  // serves as long as its id still matches; one that is gone or now has another id leads to a new
  // lookup, so callers must expect null and should not keep the result.
  if (entityId_ == -1 || (character_ && character_->entityId() == entityId_)) return character_.get();
  character_ = EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId_);
  return character_.get();
}

// --- Binding -----------------------------------------------------------------------------------------------------

bool UIHeadInfo::Init(int entityId, engine::Camera* camera) {
  // Has to come before the new id is stored: Unbind finds the old fighter by the old id, and would
  // otherwise leave the handlers of this panel on it.
  Unbind();
  entityId_ = entityId;
  camera_ = camera;
  CharacterEntity* const character = entity();
  // The id stays stored on failure, so entity() goes on looking for the fighter, but no events are
  // heard until another Init succeeds.
  if (!character) return false;
  ListenTo(*character);
  InitRage(*character);
  if (hpBar_) {
    hpBar_->UpdateValue(character->hpPercent(), character->shieldPrecent());
    hpBar_->SetForegroundSpriteName(IsOwnSide(*character) ? "frame_xuetiao_biglv" : "frame_xuetiao_bighong");
  }
  transform().localRotation = {};
  transform().localScale = engine::kOne;
  ShowLevel(*character);
  ShowName(*character);
  ShowInFightMode();
  Follow();
  // Buffs that the fighter already has are replayed as if they were just added. This comes after
  // ShowInFightMode, because a buff that hides the panel must have the last word.
  character->buffMgr()->Foreach(
      [&](const Logic::Buff::BuffInfo& buff) { OnBuffChangedEvent(buff.entityId(), EBuffOperateType::ADD); });
  return true;
}

// The rage events are not added here but in InitRage, which knows which of the two bars is in use.
void UIHeadInfo::ListenTo(CharacterEntity& character) {
  character.OnHPChangeEvent.Add(engine::Bind<&UIHeadInfo::OnHpChanged>(this));
  character.OnEnterFightStateEvent.Add(engine::Bind<&UIHeadInfo::Show>(this));
  character.OnOutFightStateEvent.Add(engine::Bind<&UIHeadInfo::Hide>(this));
}

void UIHeadInfo::Unbind() {
  if (CharacterEntity* const character = entity()) {
    character->OnHPChangeEvent.Remove(engine::Bind<&UIHeadInfo::OnHpChanged>(this));
    character->OnEnterFightStateEvent.Remove(engine::Bind<&UIHeadInfo::Show>(this));
    character->OnOutFightStateEvent.Remove(engine::Bind<&UIHeadInfo::Hide>(this));
    // Both rage handlers are taken off without asking which of them InitRage had added.
    character->OnRageChangeEvent.Remove(engine::Bind<&UIHeadInfo::OnRageChanged>(this));
    character->OnBuffRageChangeEvent.Remove(engine::Bind<&UIHeadInfo::OnBuffRageChanged>(this));
  }
  if (buffIconPanel_) buffIconPanel_->Clear();
  for (const auto& bar : {hpBar_, rageBar_}) {
    if (bar) bar->EndBuffEffects();
  }
  // Otherwise an announcement still running for this fighter would go on over the next one.
  EndAnnouncements();
  entityId_ = -1;
  camera_ = nullptr;
  character_ = nullptr;
}

void UIHeadInfo::Clear() {
  Unbind();
  if (nameLabel_) nameLabel_->SetText({});
  Hide();
}

// Towers have a rage bar, and apart from them only heroes can. A hero needs a stage skill row with
// an active skill for its root id and present stage, and a row missing in either sheet means no
// bar.
bool UIHeadInfo::HasRage(const CharacterEntity& character) {
  const ECreatureType kind = character.creatureType();
  if (kind == ECreatureType::TowerDefense) return true;
  if (kind != ECreatureType::Hero) return false;
  const auto hero = script::FindRow<Config::ConfHero>(character.templateId(), false);
  if (!hero) return false;
  const int key = Utils::GetStageSkillConfKey(hero->root_id(), character.stage());
  const auto skills = script::FindRow<Config::ConfHeroStageSkill>(key, false);
  return skills && skills->skill_active() != 0;
}

// The two bars exclude each other: stacked rage goes to buffRageBar_, and HasRage is then not even
// asked. The bar in use is filled by a direct call to its handler, so that it does not show an old
// value until the first event. The unused one is switched off, as the panel may have served
// another kind of fighter before.
void UIHeadInfo::InitRage(CharacterEntity& character) {
  const bool isBuffRage = character.rage().isStacks();
  const bool isRage = !isBuffRage && HasRage(character);
  if (rageBar_) {
    rageBar_->object().SetActive(isRage);
    if (isRage) {
      character.OnRageChangeEvent.Add(engine::Bind<&UIHeadInfo::OnRageChanged>(this));
      OnRageChanged(character.rage().now(), character.rage().most());
      rageBar_->SetForegroundSpriteName(IsOwnSide(character) ? "slider_hp_teammana_fore" : "slider_hp_enemymana_fore");
    }
  }
  if (!buffRageBar_) return;
  buffRageBar_->object().SetActive(isBuffRage);
  if (!isBuffRage) return;
  character.OnBuffRageChangeEvent.Add(engine::Bind<&UIHeadInfo::OnBuffRageChanged>(this));
  const auto& rage = character.rage();
  OnBuffRageChanged(rage.gathered().count, rage.gathered().most, !rage.IsHindered());
  buffRageBar_->AdaptForegroundWidth(rage.gathered().most);
}

void UIHeadInfo::ShowName(const CharacterEntity& character) {
  if (!nameLabel_) return;
  auto& colors = Common::UIConfig::GetInstance();
  // Only the color is chosen here; the text of the label is left as it is.
  switch (character.creatureType()) {
    case ECreatureType::NPC:
      nameLabel_->SetColor(colors.QualityColorGreen());
      break;
    case ECreatureType::Hero:
    case ECreatureType::Monster:
    case ECreatureType::Monster_Elite:
    case ECreatureType::BattleTeaching_Assisted:
    case ECreatureType::BattleTeaching_Protect:
    case ECreatureType::Boss:
      nameLabel_->SetColor(colors.QualityColorWhite());
      break;
    default:
      break;  // as in the template
  }
  nameLabel_->object().SetActive(true);
}

void UIHeadInfo::ShowLevel(const CharacterEntity& character) {
  if (!levelLabel_) return;
  const bool isHidden = Common::presentMap.IsHangUp();
  levelLabel_->object().SetActive(!isHidden);
  // The text is emptied as well as hidden, so no level of an earlier fighter remains in the label.
  levelLabel_->SetText(isHidden ? std::string() : std::to_string(character.level));
}

void UIHeadInfo::ShowInFightMode() {
  const CharacterEntity* const character = entity();
  // Needs a fighter that is in fight mode and not dead. This is asked anew when a hiding buff
  // ends, so the end of a buff does not bring back the panel of a dead fighter.
  object().SetActive(character && character->IsInFightMode() &&
                     character->currentStateId() != CharacterEntity::ID::DEATH);
}

// --- Values ------------------------------------------------------------------------------------------------------

void UIHeadInfo::OnHpChanged(int, float, float) {
  const CharacterEntity* const character = entity();
  if (character && hpBar_) hpBar_->UpdateValue(character->hpPercent(), character->shieldPrecent());
}
void UIHeadInfo::OnRageChanged(int rage, int maxRage) {
  if (rageBar_) rageBar_->SetValue(ShareOf(rage, maxRage), true);
}
void UIHeadInfo::OnBuffRageChanged(int buffRage, int maxBuffRage, bool isLimitReached) {
  // Without a maximum the bar keeps its last value, whereas the plain rage bar drops to 0 in that
  // case.
  if (buffRageBar_ && maxBuffRage > 0) buffRageBar_->SetValue(ShareOf(buffRage, maxBuffRage), isLimitReached);
}

// --- Buffs -------------------------------------------------------------------------------------------------------

void UIHeadInfo::OnBuffChangedEvent(int buffEntityId, EBuffOperateType operateType) {
  CharacterEntity* const character = entity();
  // The buff must still be known to the manager, for a removal too: its template is reached
  // through it, and without that neither icons nor bar effects are taken back.
  const auto* const buff = character ? character->buffMgr()->GetBuffInfo(buffEntityId) : nullptr;
  const auto row = buff ? script::FindRow<Config::ConfBuff>(buff->templateId()) : nullptr;
  if (!row || operateType == EBuffOperateType::REFRESH) return;
  for (const int id : row->performid()) {
    if (const auto perform = script::FindRow<Config::ConfBuffPerform>(id, false)) Perform(*buff, *perform, operateType);
  }
  if (row->hide_hp() != 1) return;
  // Adding a hiding buff hides the panel at once. On removal the other buffs are asked, leaving
  // out this one, which the manager still holds. If 7 and 8 both hide, removing 7 finds 8 and the
  // panel stays hidden; removing 8 after 7 has gone leads to ShowInFightMode.
  bool isHidden = operateType == EBuffOperateType::ADD;
  character->buffMgr()->Foreach(
      [&](const Logic::Buff::BuffInfo& other) { isHidden |= other.entityId() != buffEntityId && HidesBar(other); });
  isHidden ? Hide() : ShowInFightMode();
}

void UIHeadInfo::Perform(const Logic::Buff::BuffInfo& buff, const Config::ConfBuffPerform& perform,
                         EBuffOperateType operateType) {
  const bool isAdded = operateType == EBuffOperateType::ADD;
  // Announced when it is added, not when it ends; icons and bar effects below are handled in both
  // cases.
  if (isAdded) Announce(perform);
  if (buffIconPanel_ && !perform.icon().empty()) {
    isAdded ? buffIconPanel_->AddBuff(buff, perform.id()) : buffIconPanel_->RemoveBuff(buff, perform.id());
  }
  // Type 1 means hpBar_ and type 2 rageBar_. Other types also pick rageBar_ here, so hasBar has to
  // be checked before the bar is used.
  const auto& bar = perform.ui_effect_type() == 1 ? hpBar_ : rageBar_;
  const bool hasBar = perform.ui_effect_type() == 1 || perform.ui_effect_type() == 2;
  if (hasBar && bar && !perform.ui_effect().empty()) {
    // The same call starts and ends the effect, which is why the bar is given operateType.
    bar->SetBuffPerformUIEffect(perform.ui_effect(), operateType, perform.ui_effect_tier());
  }
}

// show_bigicon chooses between a word and a picture, and its other values announce nothing. The
// content is set before the object is switched on, so the previous announcement is not seen again.
void UIHeadInfo::Announce(const Config::ConfBuffPerform& perform) {
  const auto type = static_cast<EShowIconType>(perform.show_bigicon());
  if (type == EShowIconType::Text && tweenLabel_ && labelPlayTween_) {
    tweenLabel_->SetGradient(true, Utils::StringToColor(perform.color_gradation_up()),
                             Utils::StringToColor(perform.color_gradation_down()));
    tweenLabel_->SetEffect(engine::UI::Label::Effect::Shadow);
    tweenLabel_->SetEffectColor(Utils::StringToColor(perform.color_shadow()));
    tweenLabel_->SetText(perform.buff_word());
    labelPlayTween_->object().SetActive(true);
  } else if (type == EShowIconType::Icon && buffIconTexture_ && spritePlayTween_) {
    buffIconTexture_->SetIcon(perform.bigicon());
    spritePlayTween_->object().SetActive(true);
  }
}

// Calls the handlers as if both tweens had finished, which switches their objects off whether or
// not they were running.
void UIHeadInfo::EndAnnouncements() {
  OnSpritePlayTweenFinish();
  OnLabelPlayTweenFinish();
}
void UIHeadInfo::OnSpritePlayTweenFinish() {
  if (spritePlayTween_) spritePlayTween_->object().SetActive(false);
}
void UIHeadInfo::OnLabelPlayTweenFinish() {
  if (labelPlayTween_) labelPlayTween_->object().SetActive(false);
}

void UIHeadInfo::Follow() {
  const CharacterEntity* const character = entity();
  if (!character) return;
  // Without a camera_ PlaceOver falls back on the player's camera.
  HeadInfo::PlaceOver(transform(), character->headInfoPos(), camera_.get());
}
