/*
 * Finds effects by name in two pools, loads the missing ones, and builds the names of their detail
 * levels. LoadRes answers a hit at once and passes a miss to LoadResAsync, which makes an object
 * from the asset for the callback. AddCache takes objects back and parks them below one of the two
 * zero-sized parents that Init sets up, so Init has to come first.
 */
#include "render/effects/particle_res_mgr.h"

#include "common/objects/root_utility.h"
#include "core/utf8.h"
#include "fight/action_report_manager.h"
#include "render/quality/game_quality_base.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {

using engine::SceneObject;
using engine::Transform;
using Pool::EPoolType;

namespace {

/// Hides all that lies below by having no size.
Transform& AddParkingPlace(const char* name) {
  Transform& place = Utils::RootUtility::poolRootTran().object().AddChild(name).transform();
  place.localPosition = place.localScale = {};
  return place;
}

}  // namespace

void ParticleResMgr::Init() {
  cacheTransform_ = &AddParkingPlace("Particle_Pool");
  // This one outlives the manager.
  preloadTransform_ = Utils::RootUtility::poolRootTran().Find("PreloadParticle_Pool");
  // Made by the first Init; a later manager finds it by name, with what hangs below it.
  if (!preloadTransform_) preloadTransform_ = &AddParkingPlace("PreloadParticle_Pool");
}

void ParticleResMgr::OnDestroy() {
  MonoSingleton::OnDestroy();
  // Takes the effects parked below it along; the preload place stays.
  if (cacheTransform_) cacheTransform_->object().Destroy();
}

void ParticleResMgr::LoadRes(const std::string& effectName, ParticleComplete onComplete, int index) {
  SceneObject* found = nullptr;
  for (const EPoolType pool : {EPoolType::Effect, EPoolType::PreloadFightEffect}) {
    if (!found && !effectName.empty()) found = Pool::PoolManager::GetInstance().GetObject(pool, effectName);
  }
  // An empty name skips pools and loading and is answered at once with null, which ends a waiting
  // holder.
  if (!found && !effectName.empty()) return LoadResAsync(effectName, std::move(onComplete), index);
  onComplete(effectName, found, index);
}

void ParticleResMgr::LoadResAsync(const std::string& effectName, ParticleComplete onComplete, int index) {
  const std::string path = LoaderPathManager::GetAssetPath(effectName, EResourceType::Effect);
  const auto onLoaded = [=](const std::string& assetPath, engine::Object* asset) {
    SceneObject* const made = AssetBundleManager::GetInstance().CreateGameObject(assetPath, asset);
    // Nobody is left to take the object, so it is parked for the next request of that name.
    if (made && onComplete.gone()) return GetInstance().AddCache(effectName, made, EPoolType::Effect);
    onComplete(effectName, made, index);
  };
  const auto* const fight = Logic::Fight::ActionReportManager::Find();
  const bool urgent = fight && fight->IsFightStart();
  AssetManager::GetInstance().LoadAsync(path, onLoaded, nullptr, urgent ? EPriorityLevel::Medium : EPriorityLevel::Low,
                                        false);
}

void ParticleResMgr::AddCache(const std::string& key, SceneObject* go, EPoolType poolType) {
  if (!go) return;
  // No later search could find an object without a name.
  if (key.empty()) return go->Destroy();
  // On false the pool has not kept the object, which must not be touched after that.
  if (!Pool::PoolManager::GetInstance().ReturnObject(poolType, key, go)) return;
  const auto& place = poolType == EPoolType::PreloadFightEffect ? preloadTransform_ : cacheTransform_;
  go->transform().SetParent(place.get(), false);
  go->transform().localPosition = {};
}

// Goes past the pools, so two calls for one name load two objects.
void ParticleResMgr::PreloadParticleRes(const std::string& effectName, EPoolType poolType) {
  if (effectName.empty()) return;
  LoadResAsync(
      effectName,
      [poolType](const std::string& key, SceneObject* effect, int) { GetInstance().AddCache(key, effect, poolType); },
      0);
}

// Folder "fx" and name "hit" give "fx/hit_lod2" at Low or Medium and "fx/hit_lod1" at other
// levels. A name that ends in exactly "_lod" gets no number, but "hit_lod1" would get a second
// ending.
std::string ParticleResMgr::GetEffectLodName(const std::string& effectName, QualityLevelType level,
                                             const std::string& effectPath) {
  std::string name = effectPath.empty() ? effectName : effectPath + "/" + effectName;
  if (effectName.ends_with("_lod")) return name;
  const bool less = level == QualityLevelType::Low || level == QualityLevelType::Medium;
  return name + (less ? "_lod2" : "_lod1");
}
std::string ParticleResMgr::GetEffectLodName(const std::string& effectName, QualityLevelType level) {
  // A name without a row gets no folder, so "hit" becomes just "hit_lod1" or "hit_lod2".
  const auto row = script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfEffect>(effectName, false);
  return GetEffectLodName(effectName, level, row ? row->effect_path() : "");
}
std::string ParticleResMgr::GetEffectLodName(const std::string& effectName, const std::string& effectPath) {
  return GetEffectLodName(effectName, GameQualityBase::mQualityLevel, effectPath);
}
std::string ParticleResMgr::GetEffectLodName(const std::string& effectName) {
  return GetEffectLodName(effectName, GameQualityBase::mQualityLevel);
}

// Adds no level ending; GetEffectLodPath does that first.
std::string ParticleResMgr::GetArtEffectLodPath(const std::string& effectName) {
  return core::LowerCase(LoaderPathManager::GetAssetPath(effectName, EResourceType::Effect));
}
std::string ParticleResMgr::GetEffectLodPath(const std::string& effectName) {
  return GetArtEffectLodPath(GetEffectLodName(effectName));
}

}  // namespace Game::Common
