/*
 * Keeps a bubble over a character until its model has loaded. Show either hides the bubble or
 * shows it, and registers a callback on the actor that hides it later. The first time, Make loads
 * the template asynchronously, so the state of the character is checked again when the asset
 * arrives.
 */
#include "entity/loading_bubble.h"

#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "fight/headinfo/hero_bubble_loading.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

namespace Game::Logic::Entity {

LoadingBubble::LoadingBubble(CharacterEntity& character) : character_(character) {}
LoadingBubble::~LoadingBubble() = default;

void LoadingBubble::Show(int modelId) {
  ActorInstance* const actor = character_.actorInstance();
  if (!actor || Common::DownUtils::CheckModelIsInPackById(modelId) || character_.IsDead()) return Hide();
  bubble_ ? bubble_->Show(character_) : Make();
  // Tied to the character, which the callback reaches through this object.
  actor->AddLoadedCallBack(ActorInstance::LoadedCallBack::While(&character_, [this](ActorInstance&) { Hide(); }));
}

void LoadingBubble::Make() {
  const auto show = [this](const std::string&, engine::Object* asset) {
    // The model may have come meanwhile.
    auto* const bubble = dynamic_cast<engine::SceneObject*>(asset);
    // Two calls of Show before the asset arrives start two loads; the second result finds bubble_
    // set and is dropped.
    if (!bubble || bubble_ || character_.IsDead() || character_.IsPrepared()) return;
    const auto* const panel = Common::GameUIManager::GetInstance().GetPanel("hero_bubble_Panel");
    // Without the panel there is nothing to hang the bubble on; a later Show tries again, as
    // bubble_ is still null.
    if (!panel) return;
    engine::SceneObject& shown = engine::Scene::Clone(*bubble);
    shown.transform().SetParent(&panel->object().transform(), false);
    shown.transform().localScale = engine::kOne * 0.5f;
    bubble_ = &shown.GetOrAdd<HeroBubbleLoading>();
    bubble_->Show(character_);
  };
  Common::AssetManager::GetInstance().LoadAsync("UI/Template/AvatarLoadingTemplate",
                                                Common::LoadComplete::While(&character_, show));
}
void LoadingBubble::Hide() {
  if (bubble_) bubble_->object().Destroy();
  // Cleared at once, so that the next Show makes a new bubble instead of using the destroyed one.
  bubble_ = nullptr;
}

}  // namespace Game::Logic::Entity
