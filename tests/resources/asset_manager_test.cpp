#include "resources/asset_manager.h"

#include <fstream>

#include "assets/archive.h"
#include "assets/archive_builder.h"
#include "engine/animation/animation.h"
#include "engine/files/digest.h"
#include "resources/asset_bundle_manager.h"
#include "resources/auto_load_manager.h"
#include "resources/bundle_broken_manager.h"
#include "resources/down_utils.h"
#include "resources/file_system_path.h"
#include "rpc/msg_packer.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using core::List;
using core::Value;
using engine::SceneObject;

/// Stores with the archives that texts become.
class AssetLoads : public support::World {
 protected:
  AssetLoads() {
    FileSystemPath::InitPath(folder / "data/", EPkgType::Full);
    FileSystem::Init(FileSystemPath::scriptPath, EFileSysType::SCRIPT);
    FileSystem::Init(FileSystemPath::assetBundlePath, EFileSysType::ASSETBUNDLE);
    FileSystem::Init(FileSystemPath::downloadPath, EFileSysType::DOWNLOAD);
    FileSystem::Init(FileSystemPath::oldResPath, EFileSysType::OLDRES);
  }
  ~AssetLoads() override {
    AutoLoadManager::DestroyInstance();
    Singletons::DestroyAll();
    FileSystem::CloseAll();
    AutoLoadManager::serverUrl = nullptr;
    AssetManager::MAX_ASSET_REQUET_PER_FRAME = 1;
  }

  /// Builds them and stores all but those that are missing.
  void Install(const std::map<std::string, std::string>& texts, const std::set<std::string>& missing = {}) {
    for (const auto& [name, text] : texts) {
      const std::filesystem::path file = folder / "assets/" + name + ".lua";
      std::filesystem::create_directories(file.parent_path());
      std::ofstream(file) << text;
    }
    built = assets::BuildArchives(folder / "assets");
    Store("asset_dependency", built.places, EFileSysType::SCRIPT);
    for (const auto& [name, bytes] : built.bytes) {
      if (!missing.contains(name)) Store(name, bytes, EFileSysType::ASSETBUNDLE);
    }
  }
  static void Store(const std::string& name, std::string_view bytes, EFileSysType type) {
    ASSERT_EQ(FileSystem::PutData(FileSystem::GetHashCode(name), bytes, type), 0);
  }

  static AssetManager& loads() { return AssetManager::GetInstance(); }
  static int Open() { return AssetBundleManager::GetInstance().GetBundleCount() - 1; }  // without "shader"

  /// Plays on until the asset or its absence is told.
  engine::Ptr<engine::Object> Await(const std::string& path) {
    bool told = false;
    engine::Ptr<engine::Object> asset;
    loads().LoadAsync(path, [&](const std::string& name, engine::Object* loaded) {
      EXPECT_EQ(name, path);
      EXPECT_FALSE(std::exchange(told, true));
      asset = loaded;
    });
    EXPECT_FALSE(told);
    PlayUntil([&] { return told; });
    return asset;
  }
  template <class Over>
  static void PlayUntil(Over over) {
    FramesUntil([&] {
      AutoLoadManager::GetInstance().UpdateFrame(0);
      loads().UpdateFrame(0);
      return over();
    });
  }
  static bool HasClip(const engine::Ptr<engine::Object>& figure) {
    const auto* const object = dynamic_cast<SceneObject*>(figure.get());
    return object && object->Get<engine::Animation>()->clips.at(0);
  }

  support::TemporaryFolder folder;
  support::LogCapture log;
  assets::BuiltArchives built;
};

const std::map<std::string, std::string> kFigure{
    {"clip", "return AnimationClip { length = 3 }"},
    {"Hero/Knight", "return Object 'knight' { Animation { clips = {'clip'} } }"},
    {"Hero/Squire", "return Object 'squire' { Animation { clips = {'clip'} } }"},
};

TEST_F(AssetLoads, BringWhatTheyNeed) {
  Install(kFigure);
  EXPECT_TRUE(HasClip(loads().Load("hero/Knight")));
  EXPECT_EQ(Open(), 2);
  EXPECT_TRUE(HasClip(Await("Hero/Squire")));
  EXPECT_EQ(Open(), 3);
  EXPECT_FALSE(Await("Hero/Nobody"));
  EXPECT_FALSE(loads().Load("Hero/Nobody"));
  EXPECT_EQ(loads().Load<engine::Animation>("hero/knight"), nullptr);

  bool told = false;
  loads().LoadAsync("", [&](const std::string&, engine::Object* asset) { told = !asset; });
  EXPECT_TRUE(told);
}

TEST_F(AssetLoads, LeaveTheMemoryWhenNobodyUsesThem) {
  Install(kFigure);
  const auto sweep = [] {
    loads().UnloadUnusedAssets(false);
    Frames(2);
  };
  engine::Ptr<engine::Object> knight = Await("Hero/Knight");
  Await("Hero/Squire");
  EXPECT_EQ(Open(), 3);
  sweep();
  EXPECT_EQ(Open(), 2);
  SceneObject* const copy = AssetBundleManager::GetInstance().CreateGameObject("Hero/Knight", knight.get());
  knight = nullptr;
  sweep();
  EXPECT_EQ(Open(), 2);
  copy->Destroy();
  Frames(1);
  sweep();
  EXPECT_EQ(Open(), 0);
  EXPECT_FALSE(assets::Archive::Named("clip"));
  EXPECT_TRUE(HasClip(Await("Hero/Knight")));
}

}  // namespace
}  // namespace Game::Common
