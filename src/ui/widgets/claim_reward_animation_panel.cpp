/*
 * Lets copies of a claimed reward fly from a point to the place that collects them, on a layer
 * inside the named panel. The static entry points pack the claim and a way to fill each copy into
 * a function, and PlayAnimation runs it on the panel's layer, which it loads and clones first when
 * there is none. Play then launches the flights, and OnFinish counts the arrivals of their group.
 * When no registered target fits, the layer shows its own bag, which is hidden again after the
 * last group that flies to it.
 */
#include "ui/widgets/claim_reward_animation_panel.h"

#include "common/objects/object_common.h"
#include "engine/graphics/camera.h"
#include "engine/random.h"
#include "engine/scene/scene.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/tweener.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "ui/widgets/claim_reward_animation_item.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"

using namespace Game::Common;
using engine::SceneObject;
using engine::Vector3;

namespace {

constexpr char kLayer[] = "ClaimRewardAnimationPanel";
constexpr char kMainCity[] = "zhuchengnew_panel";

}  // namespace

// --- What scripts call --------------------------------------------------------------------------------------

void ClaimRewardAnimationPanel::StaticPlayCurrency(const std::string& panelName, int itemId, int itemCount,
                                                   const std::string& itemIcon, float from_x, float from_y,
                                                   float from_z, int fixedDstId) {
  const Claim claim{
      itemId, itemCount, panelName == kMainCity, EClaimRewardType::Currency, fixedDstId, {from_x, from_y, from_z}};
  // Captured by value, because the layer may have to be loaded first and the arguments are gone by
  // then. The inner closure may use references, since Play calls it before it returns.
  PlayAnimation(panelName, [=](ClaimRewardAnimationPanel& panel) {
    panel.Play(claim, panel.m_CurrencyTemplate.get(), [&](SceneObject& copy, int) {
      if (auto* const icon = copy.Get<UIRenderTextureAtlasIcon>()) icon->SetIcon(itemIcon);
    });
  });
}
void ClaimRewardAnimationPanel::StaticPlayItems(const std::string& panelName, const core::Value& itemDatas,
                                                int itemCount, float from_x, float from_y, float from_z,
                                                int fixedDstId) {
  const Claim claim{
      -1, itemCount, panelName == kMainCity, EClaimRewardType::Item, fixedDstId, {from_x, from_y, from_z}};
  PlayAnimation(panelName, [=](ClaimRewardAnimationPanel& panel) {
    panel.Play(claim, panel.m_ItemTemplate.get(), [&](SceneObject& copy, int index) {
      if (auto* const item = copy.Get<script::LuaBehaviour>()) item->CallFunction<void>("OnInitItem", index, itemDatas);
    });
  });
}
void ClaimRewardAnimationPanel::StaticPlayGameObject(const std::string& panelName, SceneObject* go, int itemCount,
                                                     float from_x, float from_y, float from_z, int fixedDstId) {
  // The destination is passed as the item id and the fixed id is left at 0. BeforePlay asks for a
  // fixed id only above 0 but looks up the item id whatever its value.
  const Claim claim{fixedDstId, itemCount, panelName == kMainCity, EClaimRewardType::Obj, 0, {from_x, from_y, from_z}};
  // The object may be destroyed while the layer loads. The pointer is therefore tested for each
  // copy, and without the object the bare template flies.
  PlayAnimation(panelName, [=, go = engine::Ptr<SceneObject>(go)](ClaimRewardAnimationPanel& panel) {
    panel.Play(claim, panel.m_ObjTemplate.get(), [&](SceneObject& copy, int) {
      if (go) engine::Scene::Clone(*go, &copy).SetActive(true);
    });
  });
}

// --- The layer ----------------------------------------------------------------------------------------------

bool ClaimRewardAnimationPanel::TryGetAnimation(const std::string& panelName, const PlayOn& play) {
  // True means that nothing is left to do: the animation was started, or the panel is missing or
  // inactive and the claim is dropped. False means that the panel is there but has no layer yet.
  const UIPanelBase* const panel = GameUIManager::GetInstance().GetPanel(panelName);
  if (!panel || !panel->object().active()) return true;  // nobody would see it
  auto* const layer = ObjectCommon::GetChildComponent<ClaimRewardAnimationPanel>(&panel->object(), kLayer);
  if (layer) play(*layer);
  return layer != nullptr;
}

void ClaimRewardAnimationPanel::PlayAnimation(const std::string& panelName, PlayOn play) {
  if (TryGetAnimation(panelName, play)) return;
  AssetManager::GetInstance().LoadAsync(
      "UI/Panel/claim_reward_animation_panel", [panelName, play](const std::string&, engine::Object* asset) {
        const auto* const original = dynamic_cast<const SceneObject*>(asset);
        // Asked again, because much can change during the load. The panel may have closed, or an
        // earlier request may have made the layer: of two quick claims the first creates it and
        // the second plays on it. A false result also proves that the panel exists, which the next
        // line relies on.
        if (TryGetAnimation(panelName, play) || !original) return;
        UIPanelBase& around = *GameUIManager::GetInstance().GetPanel(panelName);
        SceneObject& layer = engine::Scene::Clone(*original, &around.object());
        // TryGetAnimation finds the layer by this name; under another one, the next claim would
        // add a second layer.
        layer.name = kLayer;
        layer.transform().localPosition = {};
        layer.transform().localRotation = {};
        layer.transform().localScale = engine::kOne;
        around.SetDepth(around.layer);  // else it would lie below the panel until that is shown again
        layer.SetActive(true);
        if (auto* const panel = layer.Get<ClaimRewardAnimationPanel>()) play(*panel);
      });
}

void ClaimRewardAnimationPanel::OnStart() {
  if (m_PackageHideTween) {
    m_PackageHideTween->onFinished.Add(engine::Bind<&ClaimRewardAnimationPanel::HidePackage>(this));
  }
  // From here on GetDstPosition trusts the position of the bag instead of working it out.
  anchored_ = true;
}
void ClaimRewardAnimationPanel::OnDisable() {
  // The flights are children of this root and go with it. BeforePlay makes a new root for the next
  // claim.
  if (itemRoot_) itemRoot_->Destroy();
  itemRoot_ = nullptr;
  // The stopped tween will not report its end, so the bag is hidden directly.
  if (m_PackageHideTween) m_PackageHideTween->SetEnabled(false);
  HidePackage();
  groups_.clear();
}

void ClaimRewardAnimationPanel::ShowPackage() {
  if (!m_Package) return;
  // A hide that is under way is stopped and rewound, so the bag does not vanish under the new
  // flights.
  if (m_PackageHideTween) {
    m_PackageHideTween->ResetToBeginning();
    m_PackageHideTween->SetEnabled(false);
  }
  m_Package->SetActive(true);
}
void ClaimRewardAnimationPanel::HidePackage() {
  if (m_Package) m_Package->SetActive(false);
}

// --- Flights ------------------------------------------------------------------------------------------------

std::shared_ptr<ClaimRewardAnimationPanel::AnimationGroup> ClaimRewardAnimationPanel::BeforePlay(const Claim& claim) {
  if (!itemRoot_) {
    itemRoot_ = &object().AddChild("ItemRoot");
    itemRoot_->layer = object().layer;
  }
  using Target = ClaimRewardAnimationTarget;
  engine::Ptr<IClaimRewardAnimationTarget> target;
  // The first target found wins: the fixed id, the item id, the main package for claims from the
  // main city panel, and last the bag of this layer. With a fixed id of 7 that nobody has
  // registered and an item id of 3 that has a target, the copies fly to the target of 3.
  if (claim.fixedDstId > 0) target = Target::GetTarget(claim.fixedDstId);
  if (!target) target = Target::GetTarget(claim.itemId);
  if (!target && claim.toMainPackage) target = Target::GetTarget(m_ToMainPackageId);
  if (!target) {
    ShowPackage();
    target = m_Package;
  }
  return std::make_shared<AnimationGroup>(AnimationGroup{target, claim.count, claim.type});
}

Vector3 ClaimRewardAnimationPanel::GetDstPosition(const AnimationGroup& group) const {
  const engine::Transform* const target = group.target ? group.target->ClaimTarget() : nullptr;
  // Without a target the flights end at the position of the layer itself.
  if (!target) return transform().position();
  const auto* const eye = engine::UI::TouchCamera::ForLayer(object().layer);
  const auto* const camera = eye ? eye->object().Get<engine::Camera>() : nullptr;
  // The calculation below is needed only for the bag, and only before OnStart. Other targets, or a
  // missing camera, use the position as it is.
  if (anchored_ || !camera || group.target.get() != m_Package.get()) return target->position();
  // The anchors have not placed the bag yet: it will hang on the upper right corner of the screen.
  const Vector3 corner = transform().ToLocal(camera->ViewportToWorld({1, 1, 0})), bag = target->localPosition;
  // The bag's local position counts as an offset from the corner: a corner at (600, 400) and a bag
  // at (-80, -90) give (520, 310).
  return transform().ToWorld({corner.x + bag.x, corner.y + bag.y, bag.z});
}

void ClaimRewardAnimationPanel::Play(Claim claim, const engine::Component* original, const Fill& fill) {
  if (claim.type == EClaimRewardType::Currency) claim.count = std::min(claim.count, m_CurrencyMaxCount);
  // Tested before BeforePlay, which may show the bag: with no flights, no arrival would ever hide
  // it again.
  if (claim.count < 1 || !original || !m_TweenTemplate) return;
  constexpr float kBetween = 0.02f;  // seconds
  constexpr int kMost = 200;         // that fly at once
  // Capped before the group is made, because the group takes its total from this count and
  // OnFinish waits for that many arrivals. At 200 flights the last one sets out after 199 * 0.02 =
  // 3.98 seconds.
  claim.count = std::min(claim.count, kMost);
  const auto group = BeforePlay(claim);
  groups_.push_back(group);
  const engine::Transform& space = itemRoot_->transform();
  // The flights are children of the root and move in local coordinates, so both ends are converted
  // into its space.
  const Vector3 from = space.ToLocal(claim.from), to = space.ToLocal(GetDstPosition(*group));
  // The root is tested on each round, because filling a copy can run a script that disables the
  // panel, and OnDisable destroys the root.
  for (int i = 0; i < claim.count && itemRoot_; ++i) {
    // The copies burst out to alternating halves of the circle. Currency starts with 180 to 360
    // degrees for copy 0 and takes 0 to 180 for copy 1; the other types do it the other way round.
    const bool below = (i % 2 == 0) == (claim.type == EClaimRewardType::Currency);
    const float direction = engine::Random::Range(below ? 180.0f : 0.0f, below ? 360.0f : 180.0f);
    SceneObject& flight = engine::Scene::Clone(m_TweenTemplate->object(), itemRoot_.get());
    flight.SetActive(true);
    auto* const item = flight.Get<ClaimRewardAnimationItem>();
    if (!item) return;  // the template is being destroyed
    // The closure shares ownership of the group, so its counter lives as long as a flight may
    // still report.
    const auto arrive = VoidDelegate::While(this, [this, group] { OnFinish(group); });
    fill(item->SetContent(original->object(), from, to, direction, kBetween * static_cast<float>(i), arrive), i);
  }
  if (claim.type != EClaimRewardType::Currency) Sound::SoundManager::GetInstance().PlaySound("ui_reward_receive");
}

void ClaimRewardAnimationPanel::OnFinish(const std::shared_ptr<AnimationGroup>& group) {
  // The old value is compared, so the sound plays for the first arrival of a group and not for the
  // later ones.
  if (group->finishCount++ == 0) {
    const bool item = group->type == EClaimRewardType::Item;
    Sound::SoundManager::GetInstance().PlaySound(item ? "ui_reward_flyin_backpack" : "ui_reward_flyin_general");
  }
  // The target can disappear during the flight; the arrival is still counted.
  if (group->target) group->target->PlayClaimAction();
  if (group->finishCount < group->totalCount) return;
  // Removed before the search below, or the finished group would itself count as still flying to
  // the bag.
  std::erase(groups_, group);
  const auto toBag = [&](const auto& each) { return each->target.get() == m_Package.get(); };
  // The bag stays while another group is on its way to it. Of two claims that overlap, the one
  // that finishes last hides it.
  if (!toBag(group) || std::ranges::any_of(groups_, toBag)) return;
  if (m_PackageHideTween) {
    // The end of this tween calls HidePackage, as bound in OnStart.
    m_PackageHideTween->PlayForward();
  } else {
    HidePackage();
  }
}
