/*
 * Fills, places and moves one floating text over a fighter. Init takes the looks from a
 * ConfHeadInfo row, puts the text over the fighter and starts its clip; entityId has to be set
 * before, because the fighter is looked up by it. PushUp and StepAside then make room between
 * texts, one through the push transform and the other through the root's own position. EndCheck
 * reports the end of the animation, and Release resets the object so that Init can fill it again.
 */
#include "fight/headinfo/ui_head_dynamic_info.h"

#include "engine/animation/animation.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"
#include "engine/ui/touch_camera.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/headinfo/float_text_anim_controller.h"
#include "fight/headinfo/over_heads.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

using engine::Vector3;

namespace {

constexpr Vector3 kOutOfSight{1000, 1000, 1000};
constexpr float kRise = 100;  // how far up a text needs room for its own way

// A short list counts as filled up with 0, so an icon without a coordinate sits at the origin of
// its parent.
int At(const std::vector<int>& list, std::size_t place) {
  return place < list.size() ? list[place] : 0;
}
// The color "ff0000" and the text "-120" give "[ff0000]-120[-]". Empty text gets no tags, so it
// stays empty.
std::string Colored(const std::string& color, const std::string& text) {
  return text.empty() ? text : "[" + color + "]" + text + "[-]";
}

}  // namespace

void UIHeadDynamicInfo::OnCreate() {
  // The sizes of the template are kept because ShowTexts overwrites them: a row with size 0 that
  // follows one with 30 gets the template's size back, not 30.
  if (label_) defaultFontSize_ = label_->fontSize();
  if (typeLabel_) defaultTypeFontSize_ = typeLabel_->fontSize();
}

void UIHeadDynamicInfo::Init(int headType, const std::string& text, int shieldValue,
                             const engine::UI::Sprite* spriteAtlas) {
  const auto row = script::FindRow<Game::Config::ConfHeadInfo>(headType, false);
  // Without a row the text keeps its old content and place, and no clip is started.
  if (!row) return;
  ShowTexts(*row, text);
  ShowIcon(*row, spriteAtlas);
  ShowShield(*row, shieldValue);
  SetPushUp(0);
  Place();
  transform().localRotation = {};
  if (row->animation().empty() || !animController_) return;
  // The middle moves with the animation, so a scale left by an earlier clip is undone before the
  // next one starts.
  if (middle_) middle_->transform().localScale = engine::kOne;
  animController_->SetAnimClip(row->animation());
  animController_->Stop();
  animController_->Play();
}

void UIHeadDynamicInfo::ShowTexts(const ConfHeadInfo& row, const std::string& text) {
  if (label_) {
    label_->SetFontSize(row.font_size() > 0 ? row.font_size() : defaultFontSize_);
    label_->SetText(Colored(row.color(), text));
  }
  if (!typeLabel_) return;
  typeLabel_->object().SetActive(!row.label().empty());
  typeLabel_->SetFontSize(row.label_size() > 0 ? row.label_size() : defaultTypeFontSize_);
  typeLabel_->SetText(Colored(row.label_color(), row.label()));
}

void UIHeadDynamicInfo::ShowIcon(const ConfHeadInfo& row, const engine::UI::Sprite* spriteAtlas) {
  if (row.icon().empty()) {
    if (iconSprite_) iconSprite_->object().SetActive(false);
    return;
  }
  // The icon is looked for, or made, at the first row that needs one, and kept for later rows. An
  // existing child keeps its own atlas; a newly made one takes that of spriteAtlas.
  if (!iconSprite_ && middle_) {
    engine::Transform* const found = middle_->transform().Find("HeadIcon");
    auto& icon = found ? found->object() : engine::Scene::Create("HeadIcon", middle_.get());
    icon.layer = middle_->layer;
    iconSprite_ = &icon.GetOrAdd<engine::UI::Sprite>();
    if (!found && spriteAtlas) iconSprite_->SetAtlas(spriteAtlas->atlas());
  }
  if (!iconSprite_) return;
  iconSprite_->SetSpriteName(row.icon());
  iconSprite_->SetWidth(At(row.icon_size(), 0));
  iconSprite_->SetHeight(At(row.icon_size(), 1));
  iconSprite_->transform().localPosition = {static_cast<float>(At(row.coordinate(), 0)),
                                            static_cast<float>(At(row.coordinate(), 1)), 0};
  iconSprite_->object().SetActive(true);
}

void UIHeadDynamicInfo::ShowShield(const ConfHeadInfo& row, int shieldValue) {
  if (!iconAbsorb_) return;
  iconAbsorb_->SetSpriteName(row.icon_absorb());
  // The row has to name a sprite and the shield value has to be above 0, so a reused text loses
  // the mark of the one before.
  iconAbsorb_->object().SetActive(!row.icon_absorb().empty() && shieldValue > 0);
}

void UIHeadDynamicInfo::Place() {
  const auto* const character =
      Game::Logic::Entity::EntityManager::GetInstance().GetEntity<Game::Logic::Entity::CharacterEntity>(entityId);
  if (!character) return;
  Game::Logic::HeadInfo::PlaceOver(transform(), character->headInfoPos(), engine::Camera::main());
  const auto* const interface = engine::UI::TouchCamera::camera();
  const engine::Transform* const parent = transform().parent();
  if (!interface || !parent) return;
  // Over a head near the upper edge it would leave the screen before anybody has read it.
  const float top = parent->ToLocal(interface->ViewportToWorld({0, 1, 1})).y;
  float& height = transform().localPosition.y;
  // With top at 360 and the default push of 50, a text at 300 is lowered to 360 - 50 - 100 = 210,
  // while one at 200 stays. One that is already at or above the edge is not moved.
  if (height < top) height = std::min(height, top - maxPushUpValue_ - kRise);
}

void UIHeadDynamicInfo::SetDepth(int depth) {
  for (engine::UI::Widget* const widget : std::initializer_list<engine::UI::Widget*>{
           label_.get(), iconSprite_.get(), iconAbsorb_.get(), typeLabel_.get()}) {
    if (widget) widget->SetDepth(depth);
  }
}

// A push of 10, a label at 20 with height 40 and scale 0.5 give 10 + 20 + 10 = 40. The height of
// the root is not part of it: PushUp compares these values as they are, StepAside adds the roots
// itself.
float UIHeadDynamicInfo::DynamicPosY() {
  if (animController_) animController_->Sync();
  if (!label_) return pushUpValue_;
  const engine::Transform& place = label_->transform();
  return pushUpValue_ + place.localPosition.y + static_cast<float>(label_->height()) / 2 * place.localScale.y;
}

bool UIHeadDynamicInfo::PushUp(UIHeadDynamicInfo& pusher) {
  if (pushUpValue_ >= maxPushUpValue_ || !label_) return false;
  const float height = static_cast<float>(label_->height()) * label_->transform().localScale.y;
  // With a height of 40 and upper edges at 30 and 20, the gap of 10 leaves 30 covered. At the
  // default rate the push grows by 15, so one call clears half of the overlap and repeated calls
  // come closer. At the maximum push PushUp gives false even if the text is still covered.
  const float covered = height - (DynamicPosY() - pusher.DynamicPosY());
  if (covered <= 0) return false;
  SetPushUp(std::min(pushUpValue_ + covered * perPushUpRate_, maxPushUpValue_));
  return true;
}
void UIHeadDynamicInfo::StepAside(UIHeadDynamicInfo& neighbour) {
  if (!label_ || !neighbour.label_) return;
  constexpr float kGap = 8;
  engine::Vector3& place = transform().localPosition;
  const engine::Vector3 other = neighbour.transform().localPosition;
  const engine::Vector2 size = label_->printedSize(), otherSize = neighbour.label_->printedSize();
  const float above = place.y + DynamicPosY() - other.y - neighbour.DynamicPosY();
  const float covered = (size.x + otherSize.x) / 2 + kGap - std::abs(place.x - other.x);
  // Widths of 60 and 40 at x 100 and 120 need 50 + 8 = 58 between the centres but have 20, so this
  // text moves 38 to the left, to 62. The neighbour stays, and with equal x this one goes to the
  // right.
  if (covered > 0 && std::abs(above) < (size.y + otherSize.y) / 2) place.x += place.x < other.x ? -covered : covered;
}

void UIHeadDynamicInfo::SetPushUp(float value) {
  pushUpValue_ = value;
  if (pushUpTransform_) pushUpTransform_->localPosition = {0, value, 0};
}

bool UIHeadDynamicInfo::EndCheck() {
  if (animController_ && !animController_->IsAnimEnd()) return false;
  // The handler is taken out before it is called, so it is told once, and it may call Release or
  // set a new handler meanwhile. Without a controller the text counts as ended at once.
  if (const auto tell = std::exchange(DelegateDestoryHandler, nullptr)) tell(*this);
  return true;
}

// Drops the handler without calling it, so whoever waits for the end must be told through EndCheck
// before.
void UIHeadDynamicInfo::Release() {
  entityId = 0;
  DelegateDestoryHandler = nullptr;
  SetPushUp(0);
  for (engine::UI::Label* const label : {label_.get(), typeLabel_.get()}) {
    if (!label) continue;
    label->SetText({});
    // A clip may have faded the label, and the next text would start with that alpha.
    label->SetAlpha(1);
  }
  if (iconSprite_) iconSprite_->SetAlpha(1);
  // The object stays active and is merely moved away.
  transform().localPosition = kOutOfSight;
}
