/*
 * Fetches what a web build needs before its first asset can be loaded, and calls back when the
 * waiting is over. InitForWebGL runs StartFromWeb, whose queue brings the manifest, the map of
 * asset names and the archives that are opened early. PreloadABF then runs PreloadPacks, which
 * asks for numbered packs and polls until none is waiting. A single callback is handed down this
 * chain and called at its end.
 */
#include "assets/text_asset.h"
#include "common/events/client_event_manager.h"
#include "common/settings/global_define.h"
#include "common/time/game_coroutine.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/packs/ab_spanner.h"
#include "resources/web/g_asset_loaders.h"
#include "resources/web/g_loader_queue.h"

namespace Game::Common {
namespace {

constexpr int PRELOAD_ABF_COUNT = 100;

/// The steps are those of the login panel.
void ShowProgress(float progress, int step) {
  ClientEventManager::GetInstance().PushEvent(GELoginProgress, {progress, step});
}

engine::Routine PreloadPacks(VoidDelegate onComplete) {
  const engine::Ptr packs(TAsset::ABSpanner::Instance());
  const auto load = [&](int pack) { return engine::Guard("preloading a pack", [&] { packs->LoadABF(pack); }); };
  // Loading is part of the condition, so the first pack whose guard gives false ends the loop;
  // otherwise packs 0 to 99 are asked for.
  for (int pack = 0; packs && packs->IsInited() && pack < PRELOAD_ABF_COUNT && load(pack); ++pack) {
  }
  co_await engine::RealSeconds(0.5f);
  while (packs && packs->HasWaittingABF()) {
    // With 25 packs still waiting, this shows 1 - 25 / 100 = 0.75.
    ShowProgress(1 - static_cast<float>(packs->GetWaittingABFCount()) / PRELOAD_ABF_COUNT, 3);
    co_await engine::RealSeconds(0.5f);
  }
  ShowProgress(0, 3);
  onComplete();
}

}  // namespace

void AssetBundleManager::InitForWebGL(VoidDelegate onComplete) {
  if (manifest_) return onComplete();
  GameCoroutine::GetInstance().StartRoutine(StartFromWeb(this, std::move(onComplete)));
}

void AssetBundleManager::PreloadABF(VoidDelegate onComplete) {
  GameCoroutine::GetInstance().StartRoutine(PreloadPacks(std::move(onComplete)));
}

engine::Routine AssetBundleManager::StartFromWeb(engine::Ptr<AssetBundleManager> self, VoidDelegate onComplete) {
  GLoaderQueue queue;
  queue.maxConnection = 10;
  const auto add = [&](const std::string& address, std::function<void(assets::Archive*)> take) {
    auto& loader = GBaseLoader::Make<GAssetBundleLoader>();
    loader.Url = address;
    loader.OnLoadComplete.Add([self, &loader, take = std::move(take)](GBaseLoader&) {
      // The takers below use self without a check of their own, so this one stands for them all.
      if (self) take(loader.AssetBundle());
    });
    queue.AddLoader(loader);
  };
  const std::string archives = GlobalDefine::GetWebGLAssetBundleRootPath() + "/assetbundle/";
  add(GlobalDefine::GetWebGLAssetBundleDependentFileRootPath() + "/assetbundles",
      [self](assets::Archive* archive) { self->KeepManifest(archive); });
  add(archives + "script/luascripts", [self](assets::Archive* scripts) {
    if (!scripts) return;
    const auto* const names = scripts->Load<assets::TextAsset>("assets/lua/script/asset_dependency.bytes");
    if (names) self->names_ = AssetNameMap(names->text);
    // The map has copied the strings it keeps, so the text can go with its archive.
    scripts->Unload(true);
  });
  for (const char* name : kPreloaded) {
    add(archives + name, [self, name](assets::Archive* archive) { self->AddPreloaded(name, archive); });
  }
  // The handler below refers to this local, which lives on because the routine stays suspended
  // until the flag is set.
  bool loaded = false;
  queue.OnLoadProgress.Add([](GLoaderQueue& all) { ShowProgress(all.Progress(), 2); });
  queue.OnLoadComplete.Add([&](GLoaderQueue&) { loaded = true; });
  queue.Load();
  co_await engine::Until{[&] { return loaded; }};
  ShowProgress(0, 2);
  co_await engine::RealSeconds(1);
  PreloadABF(std::move(onComplete));
}

}  // namespace Game::Common
