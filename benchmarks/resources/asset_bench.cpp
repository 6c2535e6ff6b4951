/*
 * Writes Lua sources for 100 figures with 9 clips each, packs them into archives once per process
 * and puts these into fresh stores for each benchmark. The first asks the asset manager for all
 * 1,000 paths and runs frames until the callbacks have counted them. The second opens the archives
 * straight from the store and loads each name in them. Both pause the clock while they release
 * what they loaded.
 */
#include <benchmark/benchmark.h>

#include <fstream>

#include "assets/archive.h"
#include "assets/archive_builder.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/file_system_path.h"
#include "tests/support/world.h"

/// 1,000 clips and figures come from 100 archives in the packed stores: asked for by their paths, and by opening and
/// reading the archives one after the other.
namespace {

using namespace Game::Common;

constexpr int kArchives = 100, kAssets = 10;  // in each
constexpr int kPatience = 1'000'000;          // frames
constexpr const char* kClip = R"(local curves = {}
for i = 1, 12 do
  curves[i] = { object = "hips/bone" .. i, value = "rotation.x", keys = { {0, 1}, {0.5, 2}, {1, 3}, {1.5, 2}, {2, 1} } }
end
return AnimationClip { length = 2, curves = curves })";

struct Content {
  std::vector<std::string> paths;
  assets::BuiltArchives built;

  Content() {
    const support::TemporaryFolder folder;
    for (int i = 0; i < kArchives; ++i) {
      const std::string figure = "hero_" + std::to_string(i);
      std::filesystem::create_directories(folder / figure);
      std::string clips;
      for (int j = 1; j < kAssets; ++j) {
        const std::string clip = figure + "/move_" + std::to_string(j);
        // The stream is a temporary, so each file is complete and closed before the archives are
        // built from the folder.
        std::ofstream(folder / (clip + ".lua")) << kClip;
        clips += "'" + clip + "',";
        paths.push_back(clip);
      }
      std::ofstream(folder / (figure + ".lua"))
          << "return Object '" + figure + "' { Animation { clips = {" + clips + "} }, Object 'hips' {} }";
      paths.push_back(figure);
    }
    // The result is kept in memory, so the temporary folder can go when this constructor ends.
    built = assets::BuildArchives(folder.path());
  }
};

struct Stores {
  support::TemporaryFolder folder;
  support::LogCapture log;
  const Content& content;

  Stores() : content(BuiltOnce()) {
    Singletons::DestroyAll();  // another benchmark's would look for these assets in the game's archives
    // Has to come before the stores are opened, because scriptPath and assetBundlePath are read
    // for them.
    FileSystemPath::InitPath(folder / "data/", EPkgType::Full);
    FileSystem::Init(FileSystemPath::scriptPath, EFileSysType::SCRIPT);
    FileSystem::Init(FileSystemPath::assetBundlePath, EFileSysType::ASSETBUNDLE);
    FileSystem::PutData(FileSystem::GetHashCode("asset_dependency"), content.built.places, EFileSysType::SCRIPT);
    for (const auto& [name, bytes] : content.built.bytes) {
      FileSystem::PutData(FileSystem::GetHashCode(name), bytes, EFileSysType::ASSETBUNDLE);
    }
  }
  ~Stores() {
    Singletons::DestroyAll();
    engine::Scene::Clear();
    // The stores are closed here, before the folder that holds their files is destroyed as a
    // member.
    FileSystem::CloseAll();
  }
  static const Content& BuiltOnce() {
    static const Content content;
    return content;
  }
};

void Ours(benchmark::State& state) {
  const Stores stores;
  // Allows all 1,000 requests in one frame. The old limit is put back at the end, because it is
  // static and would hold for later benchmarks too.
  const int requests = std::exchange(AssetManager::MAX_ASSET_REQUET_PER_FRAME, kArchives * kAssets);
  AssetManager& loads = AssetManager::GetInstance();
  for (auto _ : state) {
    int loaded = 0;
    for (const std::string& path : stores.content.paths) {
      // Only assets that are not null count, so a failed load keeps the loop below going until it
      // throws. The callbacks refer to loaded, which lives for one round, so the round must not
      // end normally before all have come.
      loads.LoadAsync(path, [&](const std::string&, engine::Object* asset) { loaded += asset != nullptr; });
    }
    for (int frames = 0; loaded < kArchives * kAssets; ++frames) {
      if (frames == kPatience) throw std::runtime_error("the assets do not arrive");
      engine::Loop::Frame(0.02f);
      loads.UpdateFrame(0.02f);
    }
    state.PauseTiming();  // for the end of it
    loads.Dispose();
    AssetBundleManager::GetInstance();
    state.ResumeTiming();
  }
  AssetManager::MAX_ASSET_REQUET_PER_FRAME = requests;
}
BENCHMARK(Ours)->Name("assets_1000_of_100_archives/ours");

void Direct(benchmark::State& state) {
  const Stores stores;
  for (auto _ : state) {
    std::vector<assets::Archive*> open;
    int loaded = 0;
    for (const auto& [name, bytes] : stores.content.built.bytes) {
      if (name == "assetbundles") continue;
      // The data is there, because Stores has put each of these names into the store.
      open.push_back(assets::Archive::Open(*FileSystem::GetData(name, EFileSysType::ASSETBUNDLE)));
      for (const std::string& asset : open.back()->names()) loaded += open.back()->Load(asset) != nullptr;
    }
    if (loaded != kArchives * kAssets) state.SkipWithError("wrong");
    state.PauseTiming();
    for (assets::Archive* const archive : open) archive->Unload(true);
    state.ResumeTiming();
  }
}
BENCHMARK(Direct)->Name("assets_1000_of_100_archives/direct");

}  // namespace
