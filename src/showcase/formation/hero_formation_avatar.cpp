/*
 * Keeps the figures of both sides in actors_, keyed by place, and brings them in line with each
 * formation the script shows. ShowAvatars hands each side to ShowSide, which reuses fitting
 * figures, creates the missing ones and removes the rest; then buffs and hints are laid on the
 * places. shown_ is the formation last shown, while info_ is the one that attacks are worked out
 * for, and the two can differ. Models load later, so badges, animations and attack lines that
 * depend on them wait for callbacks or for OnUpdate.
 */
#include "showcase/formation/hero_formation_avatar.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/settings/layer_define.h"
#include "render/effects/particle_manager.h"
#include "render/lighting/render_setting_loader.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/config/formation_sheets.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "showcase/hero_sub_script.h"

using namespace Game::Common;
using Game::Logic::Entity::ActorInstance;
using script::FindRow;

namespace {

constexpr const char* kAttack = "attack1";

/// The template of the badge beside a figure.
std::string BadgeOf(bool isEnemy, ECreatureType type) {
  const std::string path = "Prefab/Character/hero_subscript_";
  // The order decides. Protect has the same badge on both sides and is tested before the side; the
  // other types matter for enemies only, so an own elite gets the plain blue one.
  if (type == ECreatureType::BattleTeaching_Protect) return path + "blue_teaching";
  if (!isEnemy) return path + "blue";
  if (type == ECreatureType::BattleTeaching_Assisted) return path + "red_teaching";
  const bool isSpecial = type == ECreatureType::Monster_Elite || type == ECreatureType::GvgBoss;
  return path + (isSpecial ? "red2" : "red");
}

float ScaleOf(const FormationHero& hero) {
  return hero.scale > 0 ? hero.scale : 1;
}

}  // namespace

// --- Its life -------------------------------------------------------------------------------------------------------

void HeroFormationAvatar::OnCreate() {
  luaBehaviour_ = object().Get<script::LuaBehaviour>();
  InitGuideEffect();
  GuideFormation.Hear<&HeroFormationAvatar::OnGuide>(this);
  ApplicationPaused.Hear<&HeroFormationAvatar::OnPaused>(this);
}

void HeroFormationAvatar::OnStart() {
  const AvatarScene* const scene = avatarScene();
  if (!scene || !scene->object().active()) return;
  if (auto* const air = scene->object().Get<RenderSettingLoader>()) air->SetEnabled(true);
  loadingPanel_ = transform().Find("Anchor_Center/Window/LoadingPanel");
}

void HeroFormationAvatar::OnUpdate() {
  // The flag stays up while figures are still loading, so each update tries again.
  if (!isWaitingToShowAttacks_ || !avatarScene() || !IsFormationHeroReady()) return;
  // Lowered before drawing: a request that a script makes during the loops is then kept for the
  // next update.
  isWaitingToShowAttacks_ = false;
  attacks_.Clear();
  const FormationInfo info = info_;  // scripts that hear of an effect may show another one
  for (const FormationHero& hero : info.selfHeroes) ShowHeroAttackTarget(hero, info.enemyHeroes, true);
  for (const FormationHero& hero : info.enemyHeroes) ShowHeroAttackTarget(hero, info.selfHeroes, false);
}

void HeroFormationAvatar::HideAvatarScene() {
  if (listDrag_) RemoveActor(listDrag_->actor);
  // Has to come before the resets, as the open gestures tell whether touches were taken at all.
  if (press_ || listDrag_) TakeTouchesOfInterface(false);
  press_.reset();
  listDrag_.reset();
  HideAllGuideEffect();
  isWaitingToShowAttacks_ = false;
  attacks_.Clear();
  links_.ClearAttackLinkEffects();
  links_.ClearArrows();
  selfBuffs_.Clear(true);
  enemyBuffs_.Clear(true);
  highBrights_.Clear(true);
  RemoveAll(true);
  SceneAvatar::HideAvatarScene();
}

void HeroFormationAvatar::OnDestroy() {
  RemoveAll(false);
  for (const Effect& ring : rings_) ParticleManager::End(ring);
  SceneAvatar::OnDestroy();
}

// --- Who stands where -----------------------------------------------------------------------------------------------

ActorInstance* HeroFormationAvatar::ActorAt(bool isEnemy, int pos) const {
  const auto found = actors_[isEnemy].find(pos);
  return found == actors_[isEnemy].end() ? nullptr : found->second.get();
}
engine::Transform* HeroFormationAvatar::GetHeroTransformByPos(int formationPos, bool bEnemy) const {
  ActorInstance* const actor = ActorAt(bEnemy, formationPos);
  return actor ? &actor->transform() : nullptr;
}

void HeroFormationAvatar::ShowAvatars(const FormationInfo& formationInfo, bool bPlayAttack) {
  // The old figures are moved out first, so the side is empty while ShowSide decides which of them
  // to keep.
  Side(false) = ShowSide(std::exchange(Side(false), {}), formationInfo.selfHeroes, false, bPlayAttack);
  if (bPlayAttack) Sound::SoundManager::GetInstance().PlaySound("ui_card_recover");
  Side(true) = ShowSide(std::exchange(Side(true), {}), formationInfo.enemyHeroes, true, bPlayAttack);
  ShowFormationBuffs(selfBuffs_, formationInfo.selfBuffs, false);
  ShowFormationBuffs(enemyBuffs_, formationInfo.enemyBuffs, true);
  shown_ = formationInfo;
  // Scripts move heroes in the formation that they have shown attacks for, and only show it again.
  if (!info_.enemyHeroes.empty()) {
    // Only when info_ already knows enemies. If it holds enemies on 0 and 1 and the new formation
    // lists none, the own heroes are replaced and those two enemies stay.
    info_.selfHeroes = formationInfo.selfHeroes;
    if (!formationInfo.enemyHeroes.empty()) info_.enemyHeroes = formationInfo.enemyHeroes;
  }
  highBrights_.Clear(true);
  for (const FormationHighBright& hint : formationInfo.highBrights) {
    ShowOnBoard(highBrights_, "hero_subscript_teaching", hint.pos, false);
  }
}

HeroFormationAvatar::Actors HeroFormationAvatar::ShowSide(Actors last, const FormationHeroes& heroes, bool isEnemy,
                                                          bool bPlayAttack) {
  Actors shown;
  for (const FormationHero& hero : heroes) {
    // The first hero on a place keeps it. A second one would overwrite the entry, and its figure
    // could no longer be removed.
    if (shown.contains(hero.pos)) {
      GameDebugLog::LogError("same pos =" + std::to_string(hero.pos));
      continue;
    }
    // Compares model and signature level, not the place, so a hero who moved keeps the loaded
    // figure. The entry under kNowhere, just dropped from a list, can be matched as well.
    const auto kept = std::ranges::find_if(last, [&](const auto& each) {
      const Ptr<ActorInstance>& actor = each.second;
      return actor && actor->templateId() == hero.modelId && actor->GetSignatureLevel() == hero.signatureEffLevel;
    });
    const std::string animation = GetDefaultAnimationName(hero), id = std::to_string(hero.templateId);
    ActorInstance* actor = nullptr;
    if (kept != last.end()) {
      GameDebugLog::Log("Get BuZhen Avatar:templateId:" + id);
      actor = kept->second.get();
      // Only a figure fresh from the list plays its attack; those already on the board go on with
      // their default animation. Read before the erase, which makes `kept` invalid.
      const bool attacks = bPlayAttack && kept->first == kNowhere;
      // Taken out so that a second hero with the same model cannot get the same figure. What is
      // left in `last` at the end is removed.
      last.erase(kept);
      actor->BindSignatureEffect(hero.signatureEffLevel);
      attacks ? Play(*actor, kAttack, animation) : actor->PlayAnimation(animation);
    } else {
      GameDebugLog::Log("Create BuZhen Avatar:templateId:" + id);
      actor = CreateHero(hero, animation, bPlayAttack);
    }
    if (!actor) continue;
    shown[hero.pos] = actor;
    // Has to precede the badge, because BadgeOf chooses by this type.
    actor->creatureType = static_cast<ECreatureType>(hero.creatureType);
    ShowAvatarAtFormationPos(*actor, hero.pos, isEnemy, -1, ScaleOf(hero));
    // ShowHeroSubScript keeps a badge that it finds. Clearing it lets a reused figure get the one
    // for its present side and type.
    actor->ClearSubScript();
    ShowHeroSubScript(*actor, hero, isEnemy);
  }
  for (const auto& [pos, actor] : last) RemoveActor(actor);
  return shown;
}

ActorInstance* HeroFormationAvatar::CreateHero(const FormationHero& hero, const std::string& animation,
                                               bool bPlayAttack) {
  ActorInstance* const actor = CreateActor(hero.modelId, {animation, kAttack}, LayerDefine::AvatarLayer, false, false);
  if (!actor) return nullptr;
  actor->object().name = "avatar" + std::to_string(hero.pos);
  // Everything is captured by value, because `hero` and `animation` belong to the caller and may
  // be gone when loading ends.
  actor->AddLoadedCallBack([=, level = hero.signatureEffLevel, id = hero.templateId](ActorInstance& loaded) {
    loaded.BindSignatureEffect(level);
    GameDebugLog::Log("Create BuZhen Avatar:templateId:" + std::to_string(id) + ",LoadAvatar Complete");
    bPlayAttack ? Play(loaded, kAttack, animation) : Play(loaded, animation, "");
    GameDebugLog::Log("Create BuZhen Avatar: PlayAnimation");
  });
  return actor;
}

void HeroFormationAvatar::Play(ActorInstance& actor, const std::string& name, const std::string& next) {
  actor.PlayAnimation({.name = name, .transitionSeconds = 0}, {});
  if (!next.empty()) actor.QueueAnimation(next);
}

std::string HeroFormationAvatar::GetDefaultAnimationName(const FormationHero& hero) const {
  static constexpr int kBattleStance = 2;  // a CharacterState
  // The outfit's moves come first, then those of the hero; an id of 0 or below counts as none.
  // With outfitId 0 the hero's own fsminfo_id is used, and the first state of type 2 gives the
  // name. If any step finds nothing, the default name is returned.
  const auto outfit = hero.outfitId > 0 ? FindRow<Game::Config::ConfHeroOutfit>(hero.outfitId) : nullptr;
  int moves = outfit ? outfit->fsm_id() : 0;
  if (moves <= 0) {
    const auto row = FindRow<Game::Config::ConfHero>(hero.templateId);
    moves = row ? row->fsminfo_id() : 0;
  }
  const auto states = moves > 0 ? FindRow<Game::Config::ConfFSMInfo>(moves) : nullptr;
  if (!states) return defaultAnimationName_;
  for (const auto& state : states->state_list()) {
    if (state && state->state_type() == kBattleStance) return state->animation();
  }
  return defaultAnimationName_;
}

void HeroFormationAvatar::ClearAvatar(bool bEnemy, int pos) {
  const auto found = Side(bEnemy).find(pos);
  if (found == Side(bEnemy).end()) return;
  // Holds on to the figure, since the reference in the map ends with the erase.
  const Ptr<ActorInstance> actor = found->second;
  Side(bEnemy).erase(found);
  RemoveActor(actor);
}
void HeroFormationAvatar::RemoveAll(bool cache) {
  for (Actors& side : actors_) {
    // The side is emptied before its figures are removed, so nothing can look up one that is on
    // its way out.
    for (const auto& [pos, actor] : std::exchange(side, {})) RemoveActor(actor, cache);
  }
  RemoveActor(std::exchange(boss_, nullptr));
}

void HeroFormationAvatar::SetHome(ActorInstance& actor, int pos, bool isEnemy) {
  if (const engine::Transform* const place = PlaceOf(pos, isEnemy)) actor.transform().SetPosition(place->position());
}
void HeroFormationAvatar::ResetAllActorPosition(bool isSelf) {
  // Goes by info_, not by the figures: one that info_ does not list on its place is left where it
  // is.
  for (const FormationHero& hero : info_.Heroes(!isSelf)) {
    ActorInstance* const actor = hero.templateId > 0 ? ActorAt(!isSelf, hero.pos) : nullptr;
    if (actor) SetHome(*actor, hero.pos, !isSelf);
  }
}

bool HeroFormationAvatar::IsFormationHeroReady() const {
  // An empty board counts as ready, and so does a null entry.
  return std::ranges::all_of(actors_, [](const Actors& side) {
    return std::ranges::all_of(
        side, [](const auto& each) { return !each.second || each.second->IsModelAndAnmationLoaded(); });
  });
}

// --- What lies beside them ------------------------------------------------------------------------------------------

void HeroFormationAvatar::ShowHeroSubScript(ActorInstance& actor, const FormationHero& hero, bool isEnemy) {
  if (!actor.subScript) {
    const std::string path = BadgeOf(isEnemy, actor.creatureType);
    SceneObject* const made = GameObjectEx::CreateInstance(AssetManager::GetInstance().Load<SceneObject>(path), path);
    if (made) actor.subScript = made->Get<HeroSubScript>();
  }
  if (auto* const badge = dynamic_cast<HeroSubScript*>(actor.subScript.get()))
    SetSubScript(*badge, actor, hero, isEnemy);
}

void HeroFormationAvatar::SetSubScript(HeroSubScript& subScript, ActorInstance& actorInstance,
                                       const FormationHero& formationHero, bool bEnemy) {
  engine::Transform& badge = subScript.transform();
  badge.SetParent(&actorInstance.transform(), false);
  badge.localRotation = {};
  // Undoes the hero's scale, as the badge hangs on the figure: at a scale of 2 the badge gets 0.5
  // and keeps its usual size.
  badge.localScale = engine::kOne / ScaleOf(formationHero);
  // A world position on the place, which then moves along with the figure. The figure must
  // therefore already stand there, or the badge keeps the gap; this is why OnGenerateDragObj calls
  // SetHome first.
  badge.SetPosition(GetFormationPosTransform(bEnemy, formationHero.pos));
  if (static_cast<ECreatureType>(formationHero.creatureType) == ECreatureType::GvgBoss) {
    subScript.HideAllContents();
  } else {
    subScript.Init(formationHero.templateId, formationHero.level);
  }
  subScript.DestroyLoading();
  if (DownUtils::CheckModelIsInPackById(actorInstance.templateId()) || !loadingTemplate) return;
  // Looked up again, because OnStart returns early when the scene is not active.
  if (!loadingPanel_) loadingPanel_ = transform().Find("Anchor_Center/Window/LoadingPanel");
  subScript.CreateLoding(*loadingTemplate, GetActorUIPos(bEnemy, actorInstance), loadingPanel_.get());
  subScript.ShowLoading(true);
  // The badge may have been replaced before the model arrives, so it is held by a Ptr and checked.
  actorInstance.AddLoadedCallBack([badge = Ptr(&subScript)](ActorInstance&) {
    if (badge) badge->ShowLoading(false);
  });
}

void HeroFormationAvatar::ShowOnBoard(BoardObjects& shown, const std::string& name, int pos, bool isEnemy) {
  if (engine::Transform* const place = PlaceOf(pos, isEnemy)) shown.Show(name, place->root(), place->position());
}
void HeroFormationAvatar::ShowFormationBuffs(BoardObjects& shown, const std::vector<FormationBuff>& buffs,
                                             bool isEnemy) {
  // Buffs are laid out anew each time. Ids without a config row are skipped.
  shown.Clear(true);
  for (const FormationBuff& buff : buffs) {
    const auto row = FindRow<Game::Config::ConfMagicLeaguePositionPassive>(buff.buffId);
    if (row) ShowOnBoard(shown, row->position_effect(), buff.pos, isEnemy);
  }
}
void HeroFormationAvatar::SetCloudEffect(bool show) {
  const AvatarScene* const scene = avatarScene();
  if (scene && scene->cloudEffect) scene->cloudEffect->SetActive(show);
}

// --- Where they are -------------------------------------------------------------------------------------------------

engine::Vector3 HeroFormationAvatar::GetFormationPosTransform(bool bEnemy, int formationPos) const {
  const engine::Transform* const place = PlaceOf(formationPos, bEnemy);
  return place ? place->position() : Vector3();
}
engine::Vector3 HeroFormationAvatar::GetActorUIPos(bool /*bEnemy*/, const ActorInstance& actorInstance) const {
  const AvatarScene* const scene = avatarScene();
  const Vector3 chest = actorInstance.transform().position() + engine::kUp * 0.34f;
  return scene ? scene->ToInterface(chest, 1) : Vector3();
}
float HeroFormationAvatar::HeightOf(const FormationHero& hero) {
  const auto row = FindRow<Game::Config::ConfHero>(hero.templateId, false);
  return row ? row->height() : 1;
}
engine::Vector3 HeroFormationAvatar::GetHeadPos(bool bEnemy, int formationPos) const {
  const AvatarScene* const scene = avatarScene();
  const ActorInstance* const actor = ActorAt(bEnemy, formationPos);
  if (!scene || !actor) return {};
  // Taken from shown_, since the figures stand as that formation says, while info_ may describe
  // another.
  const FormationHero* const hero = GetFormationHero(shown_.Heroes(bEnemy), formationPos);
  // A hero 1.8 high whose figure is scaled by 1.5 has its head 2.7 above its position. One missing
  // from shown_ counts as 1 high.
  const float height = (hero ? HeightOf(*hero) : 1) * actor->transform().localScale.y;
  return scene->ToInterface(actor->transform().position() + engine::kUp * height, 1);
}
engine::Vector3 HeroFormationAvatar::GetFormationUIPosition(bool bEnemy, int formationPos) const {
  const AvatarScene* const scene = avatarScene();
  // Follows the place and not a figure, so it also works for empty places and does not change
  // during a drag.
  return scene ? scene->ToInterface(GetFormationPosTransform(bEnemy, formationPos), 1) : Vector3();
}
