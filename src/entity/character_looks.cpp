/*
 * Swaps a character's model to match its outfit, and keeps a round shadow and a loading bubble for
 * it. ResetCharacterOutfit picks a model from the sheets, TakeModel compares it with the present
 * one, and ResetChangeModel hands it to the view, whose loaded callback ends in OnModelLoaded. The
 * pointers blackShadow_ and heroLoading_ decide whether a call makes the object or reuses the one
 * that is there. The bubble is loaded asynchronously, so its conditions are tested again on
 * arrival.
 */
#include "common/settings/global_define.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/projector_shadow_manager.h"
#include "entity/skill/skill_manager.h"
#include "entity/view/character_instance.h"
#include "fight/headinfo/hero_bubble_loading.h"
#include "render/lighting/projector_shadow.h"
#include "render/quality/game_quality.h"
#include "resources/asset_manager.h"
#include "resources/down_utils.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

// What a character wears, the round shadow under it, and the bubble that stands in for a model.
namespace Game::Logic::Entity {

using script::FindRow;

// --- Outfits --------------------------------------------------------------------------------------------------

void CharacterEntity::ResetCharacterOutfit(int heroOutfitId) {
  if (heroOutfitId == heroOutfitId_) return;
  if (heroOutfitId > 0) {
    const auto outfit = FindRow<Config::ConfHeroOutfit>(heroOutfitId);
    // An unknown outfit leaves before heroOutfitId_ is written, so the outfit worn so far still
    // counts.
    if (!outfit) return;
    if (outfit->model_id() > 0) {
      heroOutfitId_ = heroOutfitId;
      return TakeModel(outfit->model_id(), outfit->fsm_id());
    }
  }
  heroOutfitId_ = heroOutfitId;
  const auto hero = FindRow<Config::ConfHero>(templateId_);
  if (hero && hero->model_id() > 0) TakeModel(hero->model_id(), hero->fsminfo_id());
}
void CharacterEntity::TakeModel(int modelId, int fsmId) {
  // Compares with modelId_ before ResetChangeModel overwrites it, so two outfits that share a
  // model neither rebuild the fsm nor load anything again.
  if (modelId == modelId_ || !FindRow<Config::ConfModel>(modelId)) return;
  if (fsmId > 0) BuildFsm(fsmId, false);
  ResetChangeModel(modelId);
  if (skillManager_) skillManager_->OnEntityModelChanged();
}

void CharacterEntity::ResetChangeModel(int changeId) {
  auto* const view = dynamic_cast<CharacterInstance*>(actor_.get());
  // Without a CharacterInstance the cast gives null, and modelId_ keeps its value.
  if (!view || changeId == view->templateId() || !FindRow<Config::ConfModel>(changeId)) return;
  modelId_ = changeId;
  AttachFx("fx_nm_shengji");
  view->ChangeAvatorObj(changeId, {GetAnimationName(ID::STAND_BATTLE), "run"}, "run");
  view->AddLoadedCallBack(engine::Bind<&CharacterEntity::OnModelLoaded>(this));  // it does what the state asks for
}

// --- The round shadow -----------------------------------------------------------------------------------------

void CharacterEntity::OnBlackShadowInner(const std::string& fxName, bool showCircularShadow) {
  if (!actor_) return;
  if (!blackShadow_ && showCircularShadow) {
    ProjectorShadow* const shadow = CreateBlackShadowInner(actor_->rootTrans(), fxName, GetLayerMask());
    if (!shadow) return;
    blackShadow_ = &shadow->object();
    shadow->SetProjectorShadowEnable(true);
  }
  // Also runs right after creation, so the shadow of a hidden character starts out inactive.
  if (blackShadow_) blackShadow_->SetActive(showCircularShadow && isVisible_);
}
void CharacterEntity::ShowBlackShadow() {
  // Never makes a shadow; it applies the quality setting and the visibility to one that exists.
  if (blackShadow_) {
    blackShadow_->SetActive(GameQualityBase::mCurrentQualityInfo.EnablePlayerCircularShadow() && isVisible_);
  }
}

ProjectorShadow* CharacterEntity::CreateBlackShadowInner(engine::Transform& tranInstance, const std::string& fxName,
                                                         int layer) {
  const std::string& name = Common::GlobalDefine::BALCK_SHADOW_NAME;
  // The name is the key: a shadow named below on an earlier call is found under this root and
  // taken up again, instead of a second one being added.
  if (const engine::Transform* const present = tranInstance.Find(name)) return present->object().Get<ProjectorShadow>();
  engine::SceneObject* const shadow = ProjectorShadowManager::GetInstance().GetShadowEffectObj(fxName);
  if (!shadow) return nullptr;
  shadow->SetLayerOfAll(layer);
  shadow->name = name;
  shadow->transform().SetParent(&tranInstance, false);
  return shadow->Get<ProjectorShadow>();
}

// --- The bubble -----------------------------------------------------------------------------------------------

void CharacterEntity::ShowModelLoading(int templateId) {
  // A model in the pack needs no bubble and a dead character gets none, so one that still shows is
  // removed.
  if (Common::DownUtils::CheckModelIsInPackById(templateId) || IsDead()) return DestroyLoading();
  if (heroLoading_) {
    heroLoading_->Show(*this);
  } else {
    CreateLoading();
  }
  // The view must exist by now. The callback tests its handle because the character may be gone
  // when the model arrives.
  actor_->AddLoadedCallBack([self = engine::Ptr(this)](ActorInstance&) {
    if (self) self->DestroyLoading();
  });
}

void CharacterEntity::CreateLoading() {
  Common::AssetManager::GetInstance().LoadAsync(
      "UI/Template/AvatarLoadingTemplate", [self = engine::Ptr(this)](const std::string&, engine::Object* asset) {
        // The model may have come meanwhile.
        auto* const bubble = dynamic_cast<engine::SceneObject*>(asset);
        // Two calls before the asset arrives start two loads: the first answer sets heroLoading_,
        // and the second stops here.
        if (!self || !bubble || self->heroLoading_ || self->IsDead() || self->IsPrepared()) return;
        const auto* const panel = Common::GameUIManager::GetInstance().GetPanel("hero_bubble_Panel");
        if (!panel) return;
        // The asset serves as a template, so a copy is attached and scaled while the asset stays
        // unchanged for the next bubble.
        engine::SceneObject& shown = engine::Scene::Clone(*bubble);
        shown.transform().SetParent(&panel->object().transform(), false);
        shown.transform().localScale = engine::kOne * 0.5f;
        self->heroLoading_ = &shown.GetOrAdd<HeroBubbleLoading>();
        self->heroLoading_->Show(*self);
      });
}
void CharacterEntity::DestroyLoading() {
  // The component sits on the cloned object, so the whole object has to go. Clearing the pointer
  // lets a later ShowModelLoading create a new bubble.
  if (heroLoading_) heroLoading_->object().Destroy();
  heroLoading_ = nullptr;
}

}  // namespace Game::Logic::Entity
