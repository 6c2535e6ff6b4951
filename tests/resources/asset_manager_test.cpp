/*
 * Installs small archives in a temporary folder and checks how AssetManager loads them, at once or
 * over frames, together with the archives they need. Install can leave some archives out; a local
 * server then hands them to AutoLoadManager, which is how the tests try late, failed, damaged and
 * withdrawn downloads. Await and PlayUntil drive both managers frame by frame until a callback has
 * come. Further tests cover unloading, priorities, resets in the middle of a load, scripts,
 * materials, shaders and the start in a browser. The managers are shared, so the limits, server
 * lists and device levels that are changed must be put back.
 */
#include "resources/assets/asset_manager.h"
#include "common/state/quality_levels.h"

#include <fstream>

#include "assets/archive.h"
#include "assets/archive_builder.h"
#include "common/state/game_state.h"
#include "common/state/game_state_manager.h"
#include "common/state/quality_levels.h"
#include "engine/animation/animation.h"
#include "engine/device/application.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/scene/instance.h"
#include "engine/ui/texture_widget.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/assets/material_load_manager.h"
#include "resources/assets/material_loader.h"
#include "resources/assets/resource_load_version.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "resources/downloads/down_utils.h"
#include "resources/file_system_path.h"
#include "resources/tick_runner.h"
#include "rpc/msg_packer.h"
#include "script/host/call.h"
#include "script/host/lua_instance.h"
#include "tests/support/http_server.h"
#include "tests/support/stored_assets.h"
#include "tests/support/world.h"
#include "ui/widgets/ui_texture_icon.h"
#include "ui/widgets/ui_texture_specify.h"

namespace Game::Common {
namespace {

using core::List;
using core::Value;
using engine::SceneObject;

class AssetLoads : public support::World, public support::StoredAssets {
 protected:
  // Both are static: a server's address would outlast the server, and a higher limit would spoil
  // the test of priorities, which needs one load a frame.
  ~AssetLoads() override {
    AutoLoadManager::files = {};
    AssetManager::MAX_ASSET_REQUET_PER_FRAME = 1;
  }

  static AssetManager& loads() { return AssetManager::GetInstance(); }
  static int Open() { return AssetBundleManager::GetInstance().GetBundleCount(); }

  /// Plays on until the asset or its absence is told.
  engine::Ptr<engine::Object> Await(const std::string& path) {
    // Also checks the contract of LoadAsync: the callback comes once, with the path as it was
    // asked for, and not within the call itself. The callback writes to locals, so this returns
    // only after it has come.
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
    // The managers are driven by hand, downloads before loads, so that a file that has arrived can
    // be used in the same frame. Tests that count steps call UpdateFrame themselves.
    FramesUntil([&] {
      AutoLoadManager::GetInstance().UpdateFrame(0);
      loads().UpdateFrame(0);
      return over();
    });
  }
  static bool HasClip(const engine::Ptr<engine::Object>& figure) {
    // A figure that is missing casts to null and counts as having no clip, so callers need not
    // check for it first.
    const auto* const object = dynamic_cast<SceneObject*>(figure.get());
    return object && object->Get<engine::Animation>()->clips.at(0);
  }

  support::LogCapture log;
};

// Three archives: the clip, and two figures that both need it.
const std::map<std::string, std::string> kFigure{
    {"clip", "return AnimationClip { length = 3 }"},
    {"Hero/Knight", "return Object 'knight' { Animation { clips = {'clip'} } }"},
    {"Hero/Squire", "return Object 'squire' { Animation { clips = {'clip'} } }"},
};

TEST_F(AssetLoads, BringWhatTheyNeed) {
  Install(kFigure);
  // The case of a path does not matter. The knight opens two archives, its own and the clip's; the
  // squire adds one more, as the clip is shared.
  EXPECT_TRUE(HasClip(loads().Load("hero/Knight")));
  EXPECT_EQ(Open(), 2);
  EXPECT_TRUE(HasClip(Await("Hero/Squire")));
  EXPECT_EQ(Open(), 3);
  EXPECT_FALSE(Await("Hero/Nobody"));
  EXPECT_FALSE(loads().Load("Hero/Nobody"));
  // The path is right but names an object and not an animation, so the typed load gives null.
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
  // The result is dropped at once, so the sweep may close the squire's archive. The knight is
  // still held, and with it the clip: 2 remain.
  Await("Hero/Squire");
  EXPECT_EQ(Open(), 3);
  sweep();
  EXPECT_EQ(Open(), 2);
  // The copy takes over from the pointer: while it stands in the scene, the archives must stay
  // although nobody holds the original.
  SceneObject* const copy = AssetBundleManager::GetInstance().CreateGameObject("Hero/Knight", knight.get());
  knight = nullptr;
  sweep();
  EXPECT_EQ(Open(), 2);
  copy->Destroy();
  // The copy is gone only after a frame, so a sweep right after Destroy could still find it in
  // use.
  Frames(1);
  sweep();
  EXPECT_EQ(Open(), 0);
  EXPECT_FALSE(assets::Archive::Share("clip"));
  EXPECT_TRUE(HasClip(Await("Hero/Knight")));
}

TEST_F(AssetLoads, UrgentOnesOvertakeOthers) {
  std::map<std::string, std::string> texts;
  // One load is started each frame, so the order of the callbacks shows the order of the queue.
  for (const char* name : {"a", "b", "c", "d", "e"}) texts[name] = "return AnimationClip {}";
  Install(texts);
  std::string order;
  const LoadComplete come = [&](const std::string& path, engine::Object* asset) { order += asset ? path : "-"; };
  const auto load = [&](const char* path, EPriorityLevel priority) {
    loads().LoadAsync(path, come, nullptr, priority);
  };
  load("a", EPriorityLevel::Low);
  load("b", EPriorityLevel::NONE);  // as Medium
  load("c", EPriorityLevel::Low);
  load("d", EPriorityLevel::Medium);
  load("e", EPriorityLevel::High);
  // A second request lifts the one already waiting, and a later, lower one does not push it back.
  // Its three callbacks then come together.
  load("a", EPriorityLevel::Urgent);
  load("a", EPriorityLevel::Low);
  loads().RemoveCallback("d", come);
  PlayUntil([&] { return order.size() == 6; });
  // First a three times as Urgent, then e as High, b as Medium and c as Low; d was withdrawn.
  EXPECT_EQ(order, "aaaebc");

  std::string batch;
  const auto take = [&](const std::vector<std::string>& paths, const std::vector<engine::Ptr<engine::Object>>& assets,
                        const core::Value& param) {
    for (std::size_t i = 0; i < paths.size(); ++i) batch += assets[i] ? paths[i] : "-";
    batch += param.text();
  };
  // An empty batch has nothing to wait for and is answered within the call.
  loads().LoadBatchAssetAsync({}, take, Value("!"));
  EXPECT_EQ(batch, "!");
  // The number that the load returns is what withdraws it, so its question mark must never turn
  // up.
  loads().RemoveBatchCallback(loads().LoadBatchAssetAsync({"a"}, take, Value("?")));
  loads().LoadBatchAssetAsync({"c", "nothing", "a"}, take, Value("!"));
  PlayUntil([&] { return batch.size() == 5; });
  // The answer keeps the order of the paths whatever came first, and a missing asset keeps its
  // place as null.
  EXPECT_EQ(batch, "!c-a!");
}

TEST_F(AssetLoads, ComeOnceTheirArchivesHaveArrived) {
  // The second list is built but not stored, so these two have to come from the server.
  Install(kFigure, {"clip", "hero/squire"});
  std::atomic<bool> works = false;
  // This runs outside the test's own thread, hence the atomic switch. The target begins with a
  // slash, which the names lack.
  support::HttpServer server([&](const support::HttpServer::Request& request, support::HttpServer::Connection& to) {
    works ? to.Answer(200, built.bytes.at(request.target.substr(1))) : to.Answer(404, "");
  });
  AutoLoadManager::files = {server.Address("")};
  AutoLoadManager::GetInstance().TakeList(ListOf({"clip", "hero/squire"}));
  EXPECT_FALSE(DownUtils::CheckIsInPack("Hero/Knight"));  // its clip is missing
  // The size counts what the squire needs as well as the squire itself.
  EXPECT_EQ(DownUtils::CacelNeedLoadSize("Hero/Squire"),
            static_cast<float>(built.bytes.at("clip").size() + built.bytes.at("hero/squire").size()));

  // Without a network what there is comes without the rest, and nothing is tried again.
  EXPECT_FALSE(HasClip(loads().Load("Hero/Knight")));
  const engine::Ptr<engine::Object> lame = Await("Hero/Knight");
  EXPECT_TRUE(lame && !HasClip(lame));
  // A failure is remembered: even with the server at work, the third request brings nothing until
  // the files are asked for anew.
  EXPECT_FALSE(Await("Hero/Squire"));
  EXPECT_FALSE(Await("Hero/Squire"));
  works = true;
  EXPECT_FALSE(Await("Hero/Squire"));

  // Until the files are asked for again, as by who waits for a panel, or are there.
  int arrived = 0;
  for (const char* name : {"clip", "hero/squire"}) {
    AutoLoadManager::GetInstance().LoadAsync(
        name, [&](bool success) { arrived += success; }, 1, false);
  }
  EXPECT_TRUE(HasClip(Await("Hero/Squire")));
  EXPECT_EQ(arrived, 2);
  EXPECT_TRUE(HasClip(loads().Load("Hero/Knight")));
  EXPECT_TRUE(HasClip(Await("Hero/Knight")));
  // The knight that was loaded without its clip is not mended. Later requests get a new, whole
  // one, and the old one lasts as long as it is held.
  EXPECT_TRUE(lame && !HasClip(lame));  // whoever uses it keeps it
  EXPECT_TRUE(DownUtils::CheckIsInPack("Hero/Knight"));
}

TEST_F(AssetLoads, PicturesThatFailedAppearWhenTheyAreAskedForAgain) {
  LoaderPathManager::Init();
  std::filesystem::create_directories(folder / "assets/UI/Texture/Icon");
  // A real picture is written first, so that Install can make its archive, which is then held
  // back.
  engine::Texture coin(4, 4);
  coin.ChangePixels();
  engine::ReplaceFile(folder / "assets/UI/Texture/Icon/coin.png", coin.ToPng());
  const std::string file = "ui/texture/icon/coin";
  Install({}, {file});
  std::atomic<bool> works = false;
  support::HttpServer server([&](const support::HttpServer::Request&, support::HttpServer::Connection& to) {
    works ? to.Answer(200, built.bytes.at(file)) : to.Answer(404, "");
  });
  AutoLoadManager::files = {server.Address("")};
  AutoLoadManager::GetInstance().TakeList(ListOf({file}));
  const engine::UI::TextureWidget* widgets[2];
  for (auto& widget : widgets) widget = &engine::Scene::Create("picture").Add<engine::UI::TextureWidget>();
  auto& icon = widgets[0]->object().Add<UITextureIcon>();
  auto& picture = widgets[1]->object().Add<UITextureSpecify>();
  const auto ask = [&] {
    icon.SetIcon("coin");
    picture.LoadImage("coin", EResourceType::UITextureIcon);
  };
  ask();
  // The widgets report nothing, so the log tells when the first try has failed.
  PlayUntil([&] { return log.Has("Load failed." + file); });
  works = true;
  bool arrived = false;
  AutoLoadManager::GetInstance().LoadAsync(
      file, [&](bool success) { arrived = success; }, 1, false);
  PlayUntil([&] { return arrived; });
  // The name is the same as before, so a widget that skips a name it already has would stay empty
  // here.
  ask();
  PlayUntil([&] { return widgets[0]->mainTexture() && widgets[1]->mainTexture(); });
}

TEST_F(AssetLoads, ComeWholeAfterOneCameWithoutWhatItsNeedsNeed) {
  std::map<std::string, std::string> texts = kFigure;
  // The clip is two steps away: the statue and the idol need the knight, and the knight needs the
  // clip.
  for (const char* name : {"Hero/Statue", "Hero/Idol"}) {
    texts[name] = "return Object 'statue' { Instance { of = 'Hero/Knight' } }";
  }
  Install(texts, {"clip"});
  support::HttpServer server([&](const support::HttpServer::Request&, support::HttpServer::Connection& to) {
    to.Answer(200, built.bytes.at("clip"));
  });
  AutoLoadManager::files = {server.Address("")};
  AutoLoadManager::GetInstance().TakeList(ListOf({"clip"}));
  const auto knightHasClip = [](const engine::Ptr<engine::Object>& statue) {
    return HasClip(dynamic_cast<SceneObject&>(*statue).Get<engine::Instance>()->of.get());
  };
  // Both are held while the clip arrives, so archives that were opened without it are still in use
  // when the next load has to replace them.
  const engine::Ptr<engine::Object> lame[] = {loads().Load("Hero/Statue"), loads().Load("Hero/Idol")};
  EXPECT_FALSE(knightHasClip(lame[0]) || knightHasClip(lame[1]));
  bool arrived = false;
  AutoLoadManager::GetInstance().LoadAsync(
      "clip", [&](bool success) { arrived = success; }, 1, false);
  PlayUntil([&] { return arrived; });
  // One is loaded at once and the other over frames, as both ways have to notice what was missing.
  EXPECT_TRUE(knightHasClip(loads().Load("Hero/Idol")));
  EXPECT_TRUE(knightHasClip(Await("Hero/Statue")));
}

TEST_F(AssetLoads, AtOnceBringWhatIsOnItsWayToOthers) {
  std::map<std::string, std::string> texts = kFigure;
  texts["Hero/Statue"] = "return Object 'statue' { Instance { of = 'Hero/Knight' } }";
  Install(texts);
  // The pairs of rounds let the knight's load run for 1 to 4 frames before the statue, which needs
  // the same archives, is loaded at once. In every second round the loads are reset before the
  // knight is told. For i = 5 that is 3 frames and a reset.
  for (int i = 0; i < 8; ++i) {
    const int frames = 1 + i / 2;
    const bool isReset = i % 2 == 1;  // before the others have got it
    SCOPED_TRACE(i);
    bool arrived = false;
    loads().LoadAsync("Hero/Knight", [&](const std::string&, engine::Object* knight) { arrived = HasClip(knight); });
    for (int frame = 0; frame < frames; ++frame) loads().UpdateFrame(0);
    const engine::Ptr<SceneObject> statue = loads().Load<SceneObject>("Hero/Statue");
    ASSERT_TRUE(statue);
    EXPECT_TRUE(HasClip(statue->Get<engine::Instance>()->of.get()));
    if (!isReset) PlayUntil([&] { return arrived; });
    loads().Dispose();
    Frames(5);
    // Without a reset the first caller must have got its knight, and after one it must hear
    // nothing. In both cases no archive may stay open.
    EXPECT_EQ(arrived, !isReset);
    for (const auto& [name, bytes] : built.bytes) EXPECT_FALSE(assets::Archive::Share(name)) << name;
  }
}

TEST_F(AssetLoads, AtOnceTakeNothingFromThoseWhoWaitForADownload) {
  std::map<std::string, std::string> texts = kFigure;
  texts["Hero/Statue"] = "return Object 'statue' { Instance { of = 'Hero/Knight' } }";
  Install(texts, {"clip"});
  std::atomic<bool> works = false;
  support::HttpServer server([&](const support::HttpServer::Request&, support::HttpServer::Connection& to) {
    // Holds the answer back until the test lets it go. The switch must be set and announced before
    // the server is destroyed, or its thread would wait on.
    works.wait(false);
    to.Answer(200, built.bytes.at("clip"));
  });
  AutoLoadManager::files = {server.Address("")};
  AutoLoadManager::GetInstance().TakeList(ListOf({"clip"}));
  engine::Ptr<engine::Object> knight;
  loads().LoadAsync("Hero/Knight", [&](const std::string&, engine::Object* loaded) { knight = loaded; });
  loads().UpdateFrame(0);
  // The statue comes without the clip, as there is no time to wait. The knight of the other
  // request must not be handed over in that state, but wait until the clip is there.
  EXPECT_TRUE(loads().Load("Hero/Statue"));
  works = true;
  works.notify_all();
  PlayUntil([&] { return knight; });
  EXPECT_TRUE(HasClip(knight));
}

TEST_F(AssetLoads, WaitForTheDownload) {
  Install(kFigure, {"clip", "hero/knight"});
  support::HttpServer server([&](const support::HttpServer::Request& request, support::HttpServer::Connection& to) {
    to.Answer(200, built.bytes.at(request.target.substr(1)));
  });
  AutoLoadManager::files = {server.Address("")};
  AutoLoadManager::GetInstance().TakeList(ListOf({"clip", "hero/knight"}));
  // The knight's own archive is missing here, not just the clip, so there is nothing to give at
  // once.
  EXPECT_EQ(loads().Load("Hero/Knight"), nullptr);

  // Somebody gives up; others wait on.
  loads().LoadAsync("Hero/Knight", [](const std::string&, engine::Object*) {});
  loads().UpdateFrame(0);
  AutoLoadManager::GetInstance().UpdateFrame(0);  // the first file is on its way
  // Stops the downloads and withdraws both files while the first load still waits for them. The
  // next request must ask for them again and not rely on the ones given up.
  AutoLoadManager::GetInstance().Close();
  for (const char* name : {"clip", "hero/knight"}) AutoLoadManager::GetInstance().RemoveAsync(name);
  std::vector<float> progress;
  bool whole = false;
  loads().LoadAsync(
      "Hero/Knight", [&](const std::string&, engine::Object* asset) { whole = HasClip(asset); },
      [&](float share) { progress.push_back(share); });
  PlayUntil([&] { return whole; });
  // Two files are awaited: the first to arrive makes 1 / 2. The last one is told by the callback
  // and not as a progress of 1.
  EXPECT_EQ(progress, std::vector<float>{0.5f});
}

TEST_F(AssetLoads, DamagedArchivesAreReplaced) {
  Install(kFigure, {"clip"});
  const std::string& clip = built.bytes.at("clip");
  support::HttpServer server(
      [&](const support::HttpServer::Request&, support::HttpServer::Connection& to) { to.Answer(200, clip); });
  AutoLoadManager::files = {server.Address("")};
  BundleBrokenManager::GetInstance().Start();
  // The first 20 bytes stand for a download that broke off. The list beside it has the checksum of
  // the whole file, by which the damage can be known.
  Store("clip", clip.substr(0, 20), EFileSysType::DOWNLOAD);
  std::ofstream(folder / "data/filelist.txt") << "version:1.0.0\nclip," + engine::LowerHex(engine::Md5(clip)) + ",3\n";
  AutoLoadManager::GetInstance().TakeList(ListOf({"clip"}));
  // Opening it is what brings the damage to light. Close must come before TakeList, because the
  // list is compared with what has been written down.
  EXPECT_FALSE(Await("clip"));
  BundleBrokenManager::GetInstance().Close();  // writes down what it has found
  AutoLoadManager::GetInstance().TakeList(ListOf({"clip"}));
  AutoLoadManager::GetInstance().StartLoading();
  PlayUntil([] { return !AutoLoadManager::GetInstance().isLoading(); });
  EXPECT_TRUE(Await("clip"));
}

TEST_F(AssetLoads, AResetCallsNobodyAndLeavesNothingOpen) {
  Install(kFigure);
  // Enough to start all three loads in the same frame, so the reset meets them in a like state.
  AssetManager::MAX_ASSET_REQUET_PER_FRAME = 10;
  int called = 0;
  const LoadComplete count = [&](const std::string&, engine::Object*) { ++called; };
  for (int frames = 0; frames < 4; ++frames) {  // in each state of the loads
    for (const char* path : {"Hero/Knight", "Hero/Squire", "clip"}) loads().LoadAsync(path, count);
    for (int i = 0; i < frames; ++i) {
      Frames(1);
      loads().UpdateFrame(0);
    }
    // Callbacks that came before the reset are rightful, so counting starts here. The five frames
    // after it give late ones time to show up.
    called = 0;
    loads().Dispose();
    for (int i = 0; i < 5; ++i) {
      Frames(1);
      loads().UpdateFrame(0);
    }
    EXPECT_EQ(called, 0);
    for (const auto& [name, bytes] : built.bytes) EXPECT_FALSE(assets::Archive::Share(name)) << name;
  }

  // The first who is called resets everything, and asks again.
  bool again = false;
  // Resets from inside a callback, while the manager is still handing out results. What waited
  // before must be dropped, and the request made after the reset must be kept.
  const LoadComplete reset = [&](const std::string&, engine::Object*) {
    loads().UnloadBundle();
    loads().LoadAsync("Hero/Squire", [&](const std::string&, engine::Object* squire) { again = HasClip(squire); });
  };
  loads().LoadAsync("clip", reset);
  // A lower priority than the clip, so that this one is still waiting when the reset comes.
  loads().LoadAsync("Hero/Knight", count, nullptr, EPriorityLevel::Low);
  PlayUntil([&] { return again; });
  EXPECT_EQ(called, 0);
}

TEST_F(AssetLoads, TakeSomeFramesOnAWeakDeviceThatFights) {
  Install({{"Hero/Knight", "return Object 'knight' {}, { Shield = Object 'shield' {} }"}});
  // A weak device and this flag together make the load spread over frames, which leaves a gap in
  // which its archive could be taken away.
  QualityLevels::mHardWareLevel = QualityLevelType::Low;
  GameStateManager::GetInstance().SetGameFlag(GameFlag::FLAG_INTO_GUAJI);
  // The shield lies in the knight's archive and is dropped at once, so from here on the load under
  // way is the one thing that still needs the archive.
  EXPECT_TRUE(loads().Load("Hero/Knight/Shield"));
  bool told = false;
  engine::Ptr<engine::Object> knight;
  const LoadComplete take = [&](const std::string&, engine::Object* asset) { told = true, knight = asset; };
  loads().LoadAsync("Hero/Knight", take, nullptr, EPriorityLevel::Low, false);
  loads().UpdateFrame(0);
  assets::Archive::ReleaseUnused();  // the shield, without which nobody used the archive
  AssetBundleManager::GetInstance().UnloadUnusedAssets();
  PlayUntil([&] { return told; });
  EXPECT_TRUE(knight);
  QualityLevels::mHardWareLevel = QualityLevelType::High;
}

TEST_F(AssetLoads, ArchivesThatNeedEachOtherDoNotWaitForEver) {
  Install(kFigure);
  const auto pack = [](const Value& value) {
    std::string bytes;
    com::zemo::msgpack::MsgPacker::Pack(bytes, value);
    return bytes;
  };
  // Each entry is an archive followed by what it needs. The clip, the squire and the knight need
  // each other in a ring, and the clip also names itself.
  List entries{List{"clip", "hero/squire", "clip"}, List{"hero/squire", "hero/knight", ""},
               List{"hero/knight", "clip", "0"}};
  // The knight also needs "0", which begins a row of 20,000 archives. Following it by recursion
  // without a limit could use up the stack, so it has to be cut off, with a line in the log.
  for (int i = 0; i < 20'000; ++i) entries.push_back(List{std::to_string(i), std::to_string(i + 1)});
  const std::string manifest = pack(List{"", List{"Manifest", 1, List{entries}, true}});
  // Replaces the manifest that Install wrote. It is packed twice: first the manifest, then the
  // archive that holds it as bytes.
  Store("assetbundles", pack(List{"assetbundles", core::Map{{"assetbundlemanifest", Value::OfBytes(manifest)}}}),
        EFileSysType::ASSETBUNDLE);
  EXPECT_TRUE(Await("clip"));
  EXPECT_TRUE(Await("Hero/Knight"));
  EXPECT_TRUE(log.Has("hero/squire has empty dependency.1"));
  EXPECT_TRUE(log.Has("too many archives need each other in a row"));
}

TEST_F(AssetLoads, ScriptsAskForThem) {
  Install(kFigure);
  script::LuaInstance::Instance().Init("");
  const auto run = [](const char* chunk) { script::RunningState()->DoString(chunk); };
  // Runs in one piece, without a frame between. The callback that was withdrawn would raise an
  // error, so its words in the log would give it away. The file that is loaded over frames must
  // not be done yet, and a name without a file gives nil.
  run(R"(
    loads = Game.Common.Load.AssetManager.GetInstance()
    assert(loads:Load("Hero/Knight").name == "knight" and not loads:Load("Hero/Nobody"))
    local function never() error("it was withdrawn") end
    loads:LoadAsync("clip", never)
    loads:LoadAsync("clip", function(path, clip) told = path .. clip.length end, nil, EPriorityLevel.Urgent)
    loads:RemoveCallback("clip", never)
    loads:LoadBatchAssetAsync({"Hero/Squire", "none"}, function(paths, assets, param)
      batch = paths[2] .. assets[1].name .. tostring(assets[2]) .. param.x
    end, {x = 5})
    local archive = FileSystem.LoadBundle("clip")
    assert(archive.name == "clip" and archive.names[1] == "assets/resources/clip.lua")
    archive:Unload(false)
    pending = FileSystem.LoadFromFileAsync("clip")
    assert(not pending.isDone and FileSystem.LoadFromFileAsync("none") == nil)
  )");
  // A fixed number of frames, not a wait for an event, since the results live in the script and
  // are checked there.
  int frames = 0;
  PlayUntil([&] { return ++frames == 10; });
  // The batch text is made of the second path, the first asset's name, nil for the asset that is
  // missing and the 5 that was passed through. The clip's length is a float, so Lua writes it as
  // 3.0.
  run(R"(
    assert(told == "clip3.0", told)
    assert(batch == "nonesquirenil5", batch)
    assert(pending.isDone and pending.result.name == "clip")
    pending.result:Unload(true)
    loads:UnloadBundle("hero/knight")
    loads:UnloadBundle()
    loads:UnloadUnusedAssets()
  )");
  EXPECT_EQ(log.Count("withdrawn"), 0);
  script::LuaInstance::Instance().Dispose();
}

TEST_F(AssetLoads, MaterialsReachAllWhoWaitForThem) {
  Install({{"Gold", "return Material { shader = 'Scene/Lit' }"}, {"clip", "return AnimationClip {}"}});
  using Logic::Loader::MaterialLoader;
  auto& materials = MaterialLoader::GetInstance();
  int called = 0;
  // It asks again and again: then the next ones come in later frames.
  const std::function<void(engine::Material*)> eager = [&](engine::Material* gold) {
    EXPECT_TRUE(gold);
    // Asks again from within its own callback. The second call is still answered inside the first,
    // the third is put off to a later frame, so a callback that keeps asking cannot hold up the
    // game. It refers to itself and must live until the fifth call.
    if (++called < 5) materials.LoadTexture("Gold", eager);
  };
  materials.LoadTexture("Gold", eager);
  EXPECT_EQ(called, 2);
  PlayUntil([&] { return called == 5; });

  // On a weak device the answers come in later frames, which leaves time to withdraw one of them.
  QualityLevels::mHardWareLevel = QualityLevelType::Low;
  std::string told;
  const auto tell = [&](char who) {
    return MaterialLoader::LoaderComplete([&told, who](engine::Material* material) { told += material ? who : '-'; });
  };
  const auto second = tell('2');
  materials.LoadTexture("Gold", tell('1'));
  materials.LoadTexture("Gold", second);
  materials.LoadTexture("Gold", tell('3'));
  materials.LoadTexture("clip", tell('4'));
  // Withdraws one callback of three for the same material; the two others must still hear of it.
  materials.Recycle("Gold", EResourceType::Default, second);
  EXPECT_EQ(told, "");
  PlayUntil([&] { return told.size() == 3; });
  QualityLevels::mHardWareLevel = QualityLevelType::High;
  // The clip is no material and is told as missing. The first caller comes before the third, while
  // the clip may come before or after them.
  EXPECT_TRUE(told == "13-" || told == "-13") << told;

  auto& pool = Logic::Loader::MaterialLoadManager::GetInstance();
  engine::Material gold;
  EXPECT_FALSE(pool.GetMaterial("gold"));
  // The pool counts: a material returned twice can be taken twice, and then there is none.
  for (int i = 0; i < 2; ++i) pool.Recycle("gold", &gold);
  EXPECT_EQ(pool.GetMaterial("gold"), &gold);
  EXPECT_EQ(pool.GetMaterial("gold"), &gold);
  EXPECT_FALSE(pool.GetMaterial("gold"));
}

TEST_F(AssetLoads, ShadersComeWithAnArchiveOrThePackage) {
  Install({{"shader", "return Object 'shader' {}"}});
  std::filesystem::create_directories(folder / "assets/Shader");
  // The queue number is easy to recognise, and finding it shows that this file was loaded and not
  // a shader of the engine.
  std::ofstream(folder / "assets/Shader/Rays.glsl") << "#pragma queue 3000\nvoid main() {}\n";
  Install({});
  loads();
  EXPECT_EQ(loads().LoadShader("Shader/Rays")->queue, 3000);
  // A shader that the archive lacks is looked up in the engine, and null comes only when neither
  // has it.
  EXPECT_EQ(loads().LoadShader("Scene/Lit"), engine::Shader::Find("Scene/Lit"));
  EXPECT_FALSE(loads().LoadShader("Shader/None"));
  loads().UnloadBundle("shader", true);
  // Unloading the archive must not end the matter: the next request has to find the shader all the
  // same.
  EXPECT_TRUE(loads().LoadShader("Shader/Rays"));
}

TEST_F(AssetLoads, ComeWithoutTheShadersThatThePackageLacks) {
  // The clip entry names the shader archive, which makes the knight need it, but it is not stored
  // and no server offers it. The load must go on without it and not wait.
  Install({{"shader", "return AnimationClip {}"},
           {"knight", "return Object 'knight' { Animation { clips = {'shader'} } }"}},
          {"shader"});
  EXPECT_TRUE(Await("knight"));
}

TEST_F(AssetLoads, ABrowserStartsFromLooseFiles) {
  Install({{"clip", "return AnimationClip {}"}, {"shader", "return Object 'shader' {}"}});
  // The package is moved to a folder that the test fills file by file, and put back at the end.
  const std::string package = std::exchange(engine::Application::packagePath, folder / "web");
  std::filesystem::create_directories(folder / "web/assetbundle/script");
  std::string names;
  com::zemo::msgpack::MsgPacker::Pack(names,
                                      List{"", List{"TextAsset", 1, Value::OfBytes("clips\n\tmove|.lua\n"), true}});
  std::string scripts;
  com::zemo::msgpack::MsgPacker::Pack(
      scripts, List{"scripts", core::Map{{"assets/lua/script/asset_dependency.bytes", Value::OfBytes(names)}}});
  engine::ReplaceFile(folder / "web/assetbundles", built.bytes.at("assetbundles"));
  engine::ReplaceFile(folder / "web/assetbundle/shader", built.bytes.at("shader"));
  engine::ReplaceFile(folder / "web/assetbundle/script/luascripts", scripts);
  auto& bundles = AssetBundleManager::GetInstance();
  // Install has left archives open, and the start should have to fetch its own.
  bundles.UnloadAllBundles(true);
  int started = 0;
  bundles.InitForWebGL([&] { ++started; });
  PlayUntil([&] {
    // The start also needs the tick runner, which PlayUntil does not drive.
    TickRunner::GetInstance().Update();
    return started == 1;
  });
  EXPECT_EQ(bundles.GetBundleName("Move.prefab"), "clips");
  EXPECT_TRUE(bundles.GetBundleNode("shader")->bundle());
  bundles.InitForWebGL([&] { ++started; });
  // The second start finds the work done and calls back at once, with no frame between.
  EXPECT_EQ(started, 2);
  engine::Application::packagePath = package;
}

TEST_F(AssetLoads, SomeAreInThePackageItself) {
  const auto* const panel = ResourceLoadVersion::Load<SceneObject>("UI/Panel/login_panel");
  ASSERT_TRUE(panel);
  EXPECT_FALSE(ResourceLoadVersion::Load("UI/Panel/none"));
  EXPECT_FALSE(ResourceLoadVersion::LoadAll<SceneObject>("UI/Panel").empty());
  const auto pending = ResourceLoadVersion::LoadAsync("UI/Panel/login_panel");
  Frames(1);
  // Loading over frames must give the very object that loading at once gave, not a second one.
  EXPECT_EQ(pending->result.get(), panel);
}

}  // namespace
}  // namespace Game::Common
