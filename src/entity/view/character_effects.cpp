/*
 * Finds, clones, shows and ends the effects that hang on a character. Model and weapon effects
 * share one path: FindEffect hands over a template, at once or after a load, BindEffect clones it
 * under its bind node, and Unbind takes the clone away again. The ring under the feet is a
 * particle that follows the view instead. Because loads can finish late, hasBindEffects_ and
 * signatureLevel_ are set when the effect is asked for, not when it arrives.
 */
#include <cstdlib>

#include "common/settings/layer_define.h"
#include "common/state/present_map.h"
#include "entity/fight_object_behaviour.h"
#include "entity/view/bind_effect_hook.h"
#include "entity/view/character_instance.h"
#include "render/effects/effect_controller.h"
#include "render/effects/follow_target.h"
#include "render/effects/particle_manager.h"
#include "render/quality/game_quality.h"
#include "resources/assets/asset_manager.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

// The effects that belong to a model, to its signature weapon and to its side.
namespace Game::Logic::Entity {

using Common::AssetManager;
using Common::LayerDefine;
using Common::ParticleManager;
using engine::SceneObject;

namespace {

bool IsRichQuality() {
  return GameQualityBase::mQualityLevel > QualityLevelType::Low;
}
// Gives null for an index outside the list, so a level of -1 or one past the last node simply has
// no effect.
const BindEffectNode* At(const std::vector<BindEffectNode>& nodes, int index) {
  return index >= 0 && static_cast<std::size_t>(index) < nodes.size() ? &nodes[static_cast<std::size_t>(index)]
                                                                      : nullptr;
}

}  // namespace

// A node with no transform is dropped without a callback. With an empty path the node's own effect
// object is handed over before this method returns; otherwise the hook may refuse the path, and
// the callback waits for the load. Callers must cope with both timings.
void CharacterInstance::FindEffect(const BindEffectNode& node, std::function<void(SceneObject&, Transform&)> onFound) {
  if (!node.transfrom) return;
  if (node.effectPath.empty()) {
    if (node.effect) onFound(*node.effect, *node.transfrom);
    return;
  }
  const auto& hook = behaviour_->bindEffectHook;
  if (hook && !hook->CanBindEffect(node.effectPath)) return;
  // The lambda copies the transform out of the node rather than keeping a reference to the node,
  // which may not outlive the load. An asset that is not a scene object fails the cast and is
  // ignored.
  const auto found = [place = node.transfrom, onFound = std::move(onFound)](const std::string&, engine::Object* asset) {
    auto* const source = dynamic_cast<SceneObject*>(asset);
    if (source && place) onFound(*source, *place);  // the model may be gone by now
  };
  AssetManager::GetInstance().LoadAsync(node.effectPath, Common::LoadComplete::While(this, found));
}

SceneObject& CharacterInstance::BindEffect(SceneObject& source, Transform& bindNode) {
  SceneObject& effect = engine::Scene::Clone(source, &bindNode.object());
  // Exclusions are matched by name, so the clone must carry its template's name.
  effect.name = source.name;
  // An effect whose load ends after SetBindEffectState still obeys the exclusions set before it
  // came.
  effect.SetActive(!bindEffectExclusions_.contains(effect.name));
  const auto isOn = [&](int layer) { return object().layer == layer || effect.layer == layer; };
  // The view's layer and the effect's own layer both count, and GuiderLayer is tested first: a
  // view on ModelOverUI with an effect on GuiderLayer gives GuiderLayer. With neither layer on
  // either side the effect goes to FightEffect.
  effect.SetLayerOfAll(isOn(LayerDefine::GuiderLayer)   ? LayerDefine::GuiderLayer
                       : isOn(LayerDefine::ModelOverUI) ? LayerDefine::ModelOverUI
                                                        : LayerDefine::FightEffect);
  // Paired with RemoveSpringBonesExclusion in Unbind.
  if (behaviour_) behaviour_->AddSpringBonesExclusion(effect.transform());
  return effect;
}
void CharacterInstance::Unbind(engine::Ptr<SceneObject> effect) {
  if (!effect) return;
  // Must come before the destruction, since the exclusion is looked up by the effect's transform.
  if (behaviour_) behaviour_->RemoveSpringBonesExclusion(effect->transform());
  effect->DestroyNow();
}

// --- Of the model ---------------------------------------------------------------------------------------------

void CharacterInstance::InitBindEffect() {
  // With the high quality flag set, Low quality still gets the normal effects and anything above
  // Low gets the high ones. Without the flag, Low gets none and the rest get the normal ones.
  if (useHighQualityBindEffect_ || IsRichQuality()) AddBindEffect(useHighQualityBindEffect_ && IsRichQuality());
}
void CharacterInstance::AddBindEffect(bool isHighEff) {
  // Without a behaviour the test stops before the flag is set, so a call after the model is there
  // still works. Once set, further calls do nothing until DisposeBindEffect.
  if (!behaviour_ || std::exchange(hasBindEffects_, true)) return;
  const auto nodes = isHighEff ? behaviour_->highQualityBindEffectArray : behaviour_->bindEffectArray;
  for (const BindEffectNode& node : nodes) {
    FindEffect(node,
               [this](SceneObject& source, Transform& at) { bindEffects_.emplace_back(&BindEffect(source, at)); });
  }
}
void CharacterInstance::AddSignatureBindEffect(bool isHighEff, int effectindex) {
  // The flag is shared with AddBindEffect, so whichever of the two runs first decides until the
  // effects are disposed.
  if (!behaviour_ || std::exchange(hasBindEffects_, true)) return;
  const auto& nodes = isHighEff ? behaviour_->signatureHighEffectArray : behaviour_->signatureEffectArray;
  const BindEffectNode* const node = At(nodes, effectindex);
  // With four nodes, indexes 0 to 2 are bound and 3 is refused.
  if (!node || node == &nodes.back()) return;  // the last one is for the highest level alone
  FindEffect(*node, [this](SceneObject& source, Transform& at) { bindEffects_.emplace_back(&BindEffect(source, at)); });
}
void CharacterInstance::SetBindEffectState(const std::vector<std::string>& bindEffectExclusions) {
  // The new list replaces the old one, so an empty list turns the excluded effects on again.
  bindEffectExclusions_ = {bindEffectExclusions.begin(), bindEffectExclusions.end()};
  for (const auto& effect : bindEffects_) {
    if (effect) effect->SetActive(!bindEffectExclusions_.contains(effect->name));
  }
}
void CharacterInstance::DisposeBindEffect() {
  // The list is emptied before the effects are destroyed one by one. Resetting the flag below lets
  // the next model bind its own.
  for (const auto& effect : std::exchange(bindEffects_, {})) Unbind(effect);
  bindEffectExclusions_.clear();
  hasBindEffects_ = false;
}

void CharacterInstance::SimulateTimeScale(float simulateTimeScale) {
  ActorInstance::SimulateTimeScale(simulateTimeScale);
  for (const auto& effect : bindEffects_) {
    // Effects without an EffectController are left as they are.
    auto* const controller = effect ? effect->Get<EffectController>() : nullptr;
    if (controller) controller->SimulateTimeScale(simulateTimeScale);
  }
}

// --- Of the signature weapon ----------------------------------------------------------------------------------

void CharacterInstance::BindSignatureEffect(int signatureLevel) {
  if (!behaviour_ || signatureLevel == signatureLevel_) return;
  // Stored before the load starts: a repeated call for the same level returns early, and the
  // callback can tell whether it is still wanted.
  signatureLevel_ = signatureLevel;
  const bool isHigh = useHighQualityBindEffect_ && IsRichQuality();
  const auto& nodes = isHigh ? behaviour_->signatureHighEffectArray : behaviour_->signatureEffectArray;
  const BindEffectNode* const node = At(nodes, signatureLevel);
  if (!node) return;
  FindEffect(*node, [this, signatureLevel](SceneObject& source, Transform& at) {
    // If level 2 is asked for and then level 3, the late answer for 2 finds 3 here and gives up.
    // The old effect stays on show until the new template has come.
    if (signatureLevel != signatureLevel_) return;  // it has changed meanwhile
    DisposeSignatureBindEffect();
    signatureEffect_ = &BindEffect(source, at);
  });
}
void CharacterInstance::ClearSignatureEffect() {
  // Besides allowing the same level to be bound again, -1 makes a load still under way for level 0
  // or higher fail its check in BindSignatureEffect.
  signatureLevel_ = -1;
  DisposeSignatureBindEffect();
}
void CharacterInstance::DisposeSignatureBindEffect() {
  Unbind(std::exchange(signatureEffect_, nullptr));
}
void CharacterInstance::SimulateSignatureTimeScale(float simulateTimeScale) {
  auto* const controller = signatureEffect_ ? signatureEffect_->Get<EffectController>() : nullptr;
  if (controller) controller->SimulateTimeScale(simulateTimeScale);
}

// --- Of its side ----------------------------------------------------------------------------------------------

void CharacterInstance::InitBottomEffect() {
  if (Common::presentMap.IsHangUp() && GameQuality::IsHardWareLowQuality()) return;
  // Ends the former ring first, so there is one at most, and a view whose group has become NONE
  // loses its ring.
  DisposeBottomEffect();
  if (group == Common::EFightGroup::NONE) return;
  constexpr int kRadius = 14;  // a ConfCommonParam id: how wide the ring is made
  const auto row = script::FindRow<Config::ConfCommonParam>(kRadius);
  const float made = row ? std::strtof(row->param1().c_str(), nullptr) : 0;
  bottomEffect_ = ParticleManager::GetInstance().GetParticleInstance(
      GetBottomEffectAssetPath(), Common::EParticleType::Other, LayerDefine::PlayerLayer);
  if (!bottomEffect_) return;
  // For a radius of 1.5, a ring made 3 wide and a view scaled by 2, this is 1.5 / 3 * 2 = 1. A
  // missing row, or text that gives no positive number, divides by 1 instead.
  bottomEffect_->SetScale(characterRadius / (made > 0 ? made : 1) * transform().localScale.x);
  FollowTarget::FollowParticle(transform(), &bottomEffect_->transform(), {}, true);
  // A ring made while the view is hidden starts hidden; Show turns it on later.
  bottomEffect_->object().SetActive(isVisible_);
}
void CharacterInstance::DisposeBottomEffect() {
  ParticleManager::End(std::exchange(bottomEffect_, nullptr));
}

std::string CharacterInstance::GetBottomEffectAssetPath() const {
  using enum Common::ECreatureType;
  // Any group other than ATTACKER falls through to the paths below. There the elite and boss types
  // are tested before the teaching one.
  if (group == Common::EFightGroup::ATTACKER) {
    return creatureType == BattleTeaching_Protect ? "fx_ui/fx_jiao_bai_teaching" : "fx_ui/fx_jiao_bai";
  }
  if (creatureType == Monster_Elite || creatureType == GvgBoss) return "fx_ui/fx_jiao_hong_infernalmobs";
  return creatureType == BattleTeaching_Assisted ? "fx_ui/fx_jiao_hong_teaching" : "fx_ui/fx_jiao_hong";
}

}  // namespace Game::Logic::Entity
