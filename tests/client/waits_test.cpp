/*
 * Plays a client whose package lacks three archives and checks what panels, maps, showcases,
 * preloads and fighters do while those are still being downloaded. The fixture's server holds back
 * every request but the file list until the test sets `open`. A typical test therefore asks for
 * something, checks the waiting state, sets `open` and runs frames until the state changes.
 * Waiting is observed through tip_download_panel and through the events the publisher has
 * recorded. The managers are singletons, so a wait has to be finished or cancelled before its
 * effect on the next request can be judged.
 */
#include <set>

#include "entity/entity_base.h"
#include "entity/entity_manager.h"
#include "fight/headinfo/hero_bubble_loading.h"
#include "fight/start/normal_fight_start_controller.h"
#include "net/proto/scene_messages.h"
#include "platform/publisher.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/top_level_load_manager.h"
#include "showcase/hero/hero_common_avatar.h"
#include "tests/support/small_package.h"
#include "ui/game_ui_manager.h"
#include "ui/preload_manager.h"
#include "ui/ui_panel_base.h"
#include "ui/wait_load_avatar_manager.h"
#include "ui/wait_load_map_manager.h"
#include "ui/wait_load_ui_manager.h"
#include "world/scene/map_manager.h"

/// What opens only after it was downloaded.
namespace Game::Common {
namespace {

constexpr const char* kPanel = "ui/panel/settings_panel";
const std::set<std::string> kMissing{kPanel, "ui/panel/time_countdown_panel", "figure/ulm"};

class Waits : public support::SmallPackage {
 protected:
  // The predicate is false for the names in kMissing, so just these have to come from the server.
  Waits() : SmallPackage([](const std::string& archive) { return !kMissing.contains(archive); }) {
    Play(server.Address(""), false);
    larkspire::Publisher::Reset();
    // These small tables take the place of the game's own. Scenes 1 and 2 prepare the same panel
    // and differ in loading_type, and only with type 1 does entering wait for it. Scene 3 is like
    // 1 but its download is marked as one that cannot be cancelled.
    Run(R"(
      ConfUIPanel = {keys = {"settings_panel", "second_panel", "tip_download_panel"},
        settings_panel = {id = "settings_panel", cannotcanceldownload = 1}, second_panel = {id = "second_panel"},
        tip_download_panel = {id = "tip_download_panel"}}
      ConfScene = {keys = {1, 2, 3},
        {id = 1, resource_name = "road", loading_type = 1, prepare_panel = {"settings_panel"}},
        {id = 2, resource_name = "road", loading_type = 0, prepare_panel = {"settings_panel"}},
        {id = 3, resource_name = "lake", loading_type = 1, prepare_panel = {"settings_panel"}, cannotcanceldownload = 1}})");
  }
  // Runs before the members are destroyed, so a handler still waiting for `open` returns at once
  // and does not hold up the server's end.
  ~Waits() override { open = true; }

  static GameUIManager& panels() { return GameUIManager::GetInstance(); }
  static bool IsDownloadShown() { return panels().IsPanelVisible("tip_download_panel"); }
  /// What analytics have heard of downloads.
  static std::vector<std::string> traces() {
    // The cut takes off the 12 letters of "download_res" and the separator, so what remains begins
    // with "start" or "end", followed by the JSON.
    std::vector<std::string> found;
    for (const auto& [event, json] : larkspire::Publisher::requests()) {
      if (event.starts_with("download_res")) found.push_back(event.substr(13) + " " + json);
    }
    return found;
  }
  // Both conditions have to hold for the same event.
  static bool HasTrace(const std::string& begin, const std::string& part = "") {
    return std::ranges::any_of(
        traces(), [&](const std::string& each) { return each.starts_with(begin) && each.find(part) != each.npos; });
  }

  // Declared before the server, whose handler reads it: members are destroyed in reverse order, so
  // it outlives the server. It is atomic because the handler polls it while the test sets it.
  std::atomic<bool> open = false;  // whether archives are delivered yet
  support::HttpServer server{[this](const auto& request, auto& to) {
    // The list is answered even while `open` is false, as the client needs it to learn what can be
    // downloaded.
    if (request.target.ends_with("filelist.txt")) {
      // One more, which is no archive at all.
      return to.Answer(200, *content.Find(request.target) + "ui/panel/second_panel,,1,4\n");
    }
    support::Within(60, [&] { return open.load(); });
    // The answer for second_panel is a success whose body is plain text, so its download ends but
    // yields no panel. The queue has to get past it nevertheless.
    request.target.ends_with("second_panel") ? to.Answer(200, "none") : content.Answer(request, to);
  }};
};

TEST_F(Waits, PanelsOpenOneAfterTheOther) {
  auto& waits = WaitLoadUIManager::GetInstance();
  panels().ShowPanel("settings_panel", true);
  // Asking twice for a panel that is already waiting must not disturb the queue.
  for (int i = 0; i < 2; ++i) panels().ShowPanel("second_panel", true);
  EXPECT_TRUE(waits.IsLoading());
  EXPECT_TRUE(waits.IsExistInWaiting("second_panel"));
  EXPECT_TRUE(IsDownloadShown());
  Frames(5);
  EXPECT_FALSE(panels().IsPanelVisible("settings_panel"));
  EXPECT_TRUE(HasTrace("start", R"("resName":"settings_panel")"));
  const auto& sizes = TopLevelLoadManager::GetInstance();
  // Only the archive now being loaded counts towards the total; second_panel, which waits behind
  // it, adds nothing yet.
  EXPECT_EQ(sizes.totalSize(), content.archives().at(kPanel).size());
  EXPECT_EQ(sizes.loadedSize(), 0u);
  open = true;
  FramesUntil([] { return panels().GetPanel("settings_panel") != nullptr; });
  EXPECT_TRUE(HasTrace("end", R"("state":1)"));
  // Ends only after second_panel has had its turn too, though its archive is unusable.
  FramesUntil([&] { return !waits.IsLoading(); });
  EXPECT_FALSE(IsDownloadShown());
  // With the archive at hand the panel opens within the call, and the unchanged number of events
  // shows that no second download was begun.
  const std::size_t before = traces().size();
  panels().ShowPanel("settings_panel", false);
  panels().ShowPanel("settings_panel", true);
  EXPECT_TRUE(panels().IsPanelVisible("settings_panel"));
  EXPECT_EQ(traces().size(), before);
}

TEST_F(Waits, WhoLeavesSeesNoPanel) {
  panels().ShowPanel("settings_panel", true);
  panels().ShowPanel("second_panel", true);
  // The first argument tells what kind of wait is given up: 1 for a panel here, 3 for a map
  // further down. The panel's cannotcanceldownload does not stop this direct call.
  panels().CancelWaitLoadingPanel(1, "settings_panel", {});
  EXPECT_TRUE(HasTrace("end", R"("cancelDownLoad":1)"));
  EXPECT_TRUE(WaitLoadUIManager::GetInstance().IsLoading());  // for the next one
  open = true;
  FramesUntil([] { return !WaitLoadUIManager::GetInstance().IsLoading(); });
  // Extra frames give a late delivery the chance to open the cancelled panel by mistake.
  Frames(20);
  EXPECT_FALSE(panels().IsPanelVisible("settings_panel"));
}

TEST_F(Waits, APanelThatWasClosedMeanwhileStaysClosed) {
  // Two ways to close a panel that is still waiting; both have to withdraw the wait and the tip at
  // once. The archive is not delivered in between, so the second round starts from the same state
  // as the first.
  const std::function<void()> closes[] = {[] { panels().ShowPanel("settings_panel", false); },
                                          [] { panels().CloseAll(); }};
  for (const auto& close : closes) {
    panels().ShowPanel("settings_panel", true);
    close();
    EXPECT_FALSE(WaitLoadUIManager::GetInstance().IsLoading());
    EXPECT_FALSE(IsDownloadShown());
  }
}

TEST_F(Waits, MapsNeedTheirPanels) {
  auto& maps = WaitLoadMapManager::GetInstance();
  int entered = 0;
  const VoidDelegate enter = [&] { ++entered; };
  // Scene 2 has loading_type 0, while 0 and 99 have no row at all. In these cases the callback
  // runs within the call, which makes three.
  for (const int id : {2, 0, 99}) maps.LoadSceneRes(id, enter);
  // A list calls back once as a whole, not once per entry, so `entered` goes from 3 to 4. Entries
  // that are no number are passed over.
  maps.LoadMultipleSceneRes({"", "x", "2"}, enter);
  EXPECT_EQ(entered, 4);
  EXPECT_TRUE(traces().empty());
  // Scenes 1 and 3 both need settings_panel, so now the callback has to wait.
  maps.LoadMultipleSceneRes({"1", "3", "x"}, enter);
  EXPECT_TRUE(IsDownloadShown());
  EXPECT_TRUE(HasTrace("start", R"("resType":"ui","resName":"ui/panel/settings_panel")"));

  // Leaving counts once, withdraws the download and enters nothing.
  for (int i = 0; i < 2; ++i) maps.ExitDownLoadMap();
  EXPECT_FALSE(IsDownloadShown());
  EXPECT_EQ(std::ranges::count_if(traces(), [](const std::string& each) { return each.starts_with("end"); }), 1);
  EXPECT_TRUE(TopLevelLoadManager::GetInstance().IsFinish());

  maps.LoadSceneRes(1, enter);
  open = true;
  // The step from 4 to 5 comes from the call for scene 1 alone; the callback of the list that was
  // left is gone for good.
  FramesUntil([&] { return entered == 5; });
  Frames(2);  // the login screen waited for its panel, too
  // Nothing is left to load, so the callback runs before the call returns.
  maps.LoadSceneRes(1, enter);
  EXPECT_EQ(entered, 6);
}

TEST_F(Waits, AMapThatIsEnteredShowsItsDownload) {
  Frames(2);
  auto& maps = MapManager::GetInstance();
  maps.LoadSceneById(1, {});
  FramesUntil([] { return IsDownloadShown(); });
  EXPECT_TRUE(maps.isLoading());
  panels().CancelWaitLoadingPanel(3, "", {});
  FramesUntil([&] { return !maps.isLoading(); });
  // Giving up ends the loading without a change of scene, and no scene had been entered before.
  EXPECT_EQ(maps.sceneId(), 0) << "who leaves stays where he was";
  maps.LoadSceneById(1, {});
  FramesUntil([] { return IsDownloadShown(); });
  // Going elsewhere replaces the entry that was waiting, so its tip has to vanish though the
  // archive never came.
  maps.LoadSceneById(2, {});  // needs nothing
  FramesUntil([] { return !IsDownloadShown(); });
  maps.LoadSceneById(3, {});
  FramesUntil([] { return IsDownloadShown(); });
  open = true;
  FramesUntil([&] { return !IsDownloadShown() && !maps.isLoading(); });
}

TEST_F(Waits, ShowcasesCanBeLeft) {
  auto& waits = WaitLoadAvatarManager::GetInstance();
  int loaded = 0;
  // Counts only calls that bring an asset, and tells the manager that the path is done, which lets
  // it take away the tip.
  const LoadComplete complete = [&](const std::string& path, engine::Object* asset) {
    loaded += asset != nullptr;
    waits.DownLoadAvatarComplete(path);
  };
  // The wait with its tip and the load itself are separate requests for the same path, so
  // `complete` is handed to both.
  const auto show = [&] {
    waits.DownLoadAvatar("figure/ulm", complete, 0);
    AssetManager::GetInstance().LoadAsync("figure/ulm", complete);
  };
  show();
  EXPECT_TRUE(IsDownloadShown());
  FramesUntil([] { return panels().GetPanel("tip_download_panel") != nullptr; });
  // Cancels from a script with nothing but the arguments the tip panel was opened with, which
  // proves that they are enough to identify the wait.
  Run(R"(
    local panels = Game.Common.GameUIManager.GetInstance()
    local arguments = panels:GetPanel("tip_download_panel").panelParams
    panels:CancelWaitLoadingPanel(arguments:Get(0), arguments:Get(1), arguments:Get(2)))");
  EXPECT_FALSE(IsDownloadShown());
  open = true;
  // The archive now arrives by way of the automatic download. The callbacks given up before must
  // stay silent even then, hence the count of 0 after 50 more frames.
  AutoLoadManager::GetInstance().StartLoading();
  FramesUntil([] { return !IsLoading(); });
  Frames(50);
  EXPECT_EQ(loaded, 0);
  show();
  FramesUntil([&] { return loaded == 1; });
  EXPECT_FALSE(IsDownloadShown());
}

TEST_F(Waits, PreloadsCountEachArchiveOnce) {
  // Names are compared in lower case and counted by use: settings_panel is added twice, so it is
  // one archive with a count of 2. figure/wolf is in the package and adds nothing. Removing one
  // use leaves the other, so the archive is still awaited.
  Run(R"(
    preload = Game.Common.Load.PreloadManager.GetInstance()
    preload:Start()
    preload:AddAssets({"UI/Panel/settings_panel", "UI/Panel/settings_panel", "figure/wolf"}, false)
    assert(preload.totalCount == 1 and preload.mAssets["ui/panel/settings_panel"] == 2)
    preload:RemoveAsset("UI/Panel/settings_panel", false)
    assert(not preload:IsFinish() and preload.totalSize > 0 and preload.loadedSize == 0)
    assert(preload:CheckSceneLoadFinished(99)))");
  open = true;
  auto& preload = PreloadManager::GetInstance();
  FramesUntil([&] { return preload.IsFinish(); });
  // Two requests were made, yet the size is counted once.
  EXPECT_EQ(preload.loadedSize(), content.archives().at(kPanel).size());
  preload.Finish();
  EXPECT_EQ(preload.totalSize(), 0u);
}

TEST_F(Waits, ScriptsShowManyCopiesOfATemplate) {
  Run(R"(
    pool = CommonPool.CommonPool.GetCommonPool()
    assert(pool:GetObject() == nil)
    CommonPool.CommonPoolHandler.CreateObject("figure/wolf", function(asset) pool:Add(asset, "figure/wolf") end))");
  // Reads a script global through the Lua stack. The value is popped again, since this runs once
  // per frame and would otherwise let the stack grow.
  const auto ready = [] {
    Run("ready = pool.m_Obj ~= nil");
    script::LuaState& state = *script::LuaInstance::Instance().Get();
    state.GetGlobal("ready");
    const bool is = state.ToBoolean(-1);
    state.SetTop(state.GetTop() - 1);
    return is;
  };
  FramesUntil(ready);
  // Indices count up with each handout: three items get 0 to 2. Returning index 1 twice and -1
  // twice lowers the use count only from 3 to 2. The freed object is then reused under the new
  // index 3, the next item gets 4, and four objects exist in all. After ReBackAllItem the
  // numbering starts again at 0.
  Run(R"(
    local items = {pool:GetObject(), pool:GetObject(), pool:GetObject()}
    for i, item in ipairs(items) do assert(item.m_index == i - 1 and item.m_Obj.activeSelf) end
    for i = 1, 2 do pool:ReBackItem(1) pool:ReBackItem(-1) end
    assert(pool.m_useCount == 2 and not items[2].m_Obj.activeSelf)
    local again = pool:GetObject()
    assert(again.m_Obj == items[2].m_Obj and again.m_index == 3)
    assert(pool:GetObject().m_index == 4 and #pool.m_ObjectList == 4)
    pool:ReBackAllItem()
    local first = pool:GetObject()
    assert(first.m_Obj == items[1].m_Obj and first.m_index == 0)

    local handler = CommonPool.CommonPoolHandler
    handler.SetGameObjectPostion(first.m_Obj, 1, 2, 3)
    handler.SetGameObjectPostion(nil, 1, 2, 3)
    handler.SetGameObjectPostionByTarget(again.m_Obj, first.m_Obj)
    local place = handler.ChangeTransformPostion(again.m_Obj.transform, 0, 0, 0)
    assert(place[1] == 1 and place[2] == 2 and place[3] == 3)
    local function near(list, ...)
      for i, value in ipairs{...} do assert(math.abs(list[i] - value) < 1e-5) end
    end
    near(handler.GetPositionListAround(90, 2), 0, 0, -2)
    near(handler.ConvertRotationToList(180), -1, 0)

    handler.ScaleTo(first.m_Obj.transform, 3, 0.1)
    moved = first.m_Obj
    pool:Release()
    assert(pool:GetObject() == nil and pool.index == 0))");
  // Long enough for ScaleTo to reach its end. The object it works on has to survive the release of
  // the pool, which came right after the start.
  Frames(5);
  Run("assert(moved.transform.localScale.x == 3)");
}

TEST_F(Waits, NothingCoversAFightWhoseOpeningWordsAreStillToCome) {
  // Lua's require returns a cached module, so the entry is cleared first to load the game's own
  // panel table in place of the fixture's.
  Run("package.loaded['GameConfig/Data/ConfUIPanel'] = nil require 'GameConfig/Data/ConfUIPanel'");
  // The countdown's archive is held back as well, yet the fight must not be covered by the
  // download tip.
  engine::Scene::Create("opening").Add<NormalFightStartController>().Execute();
  EXPECT_TRUE(panels().IsPanelVisible("time_countdown_panel"));
  EXPECT_FALSE(IsDownloadShown());
}

TEST_F(Waits, ABubbleStandsInForAFighter) {
  Run("package.loaded['GameConfig/Data/ConfUIPanel'] = nil require 'GameConfig/Data/ConfUIPanel'");
  panels().ShowPanel("hero_bubble_Panel", true);
  FramesUntil([] { return panels().GetPanel("hero_bubble_Panel") != nullptr; });
  PBProto::PBEntity ulm;
  ulm.entity_id = 1;
  ulm.template_id = 1003;
  ulm.scale = ulm.run_speed = 1;
  const auto& hero = *Logic::Entity::EntityManager::GetInstance().AddEntity(ulm, false, true, false);
  const engine::SceneObject& panel = panels().GetPanel("hero_bubble_Panel")->object();
  // Searches anew at each call, because bubbles come and go while the frames run.
  const auto hasBubble = [&] { return !panel.GetAllBelow<HeroBubbleLoading>(false).empty(); };
  FramesUntil(hasBubble);
  EXPECT_FALSE(hero.IsPrepared());
  open = true;
  FramesUntil([&] { return hero.IsPrepared(); });
  // The bubble is removed a little after the fighter is ready, not in the same moment.
  Frames(2);
  EXPECT_FALSE(hasBubble());
}

TEST_F(Waits, ABubbleStandsInForAHeroOnShow) {
  Run("package.loaded['GameConfig/Data/ConfUIPanel'] = nil require 'GameConfig/Data/ConfUIPanel'");
  panels().ShowPanel("hero_show_panel", true);  // begins with Ulm
  FramesUntil([] { return panels().GetPanel("hero_show_panel") != nullptr; });
  auto* const show = panels().GetPanel("hero_show_panel")->object().GetBelow<HeroCommonAvatar>(false);
  Frames(5);
  // An ASSERT, because the lines below dereference it.
  ASSERT_TRUE(show->loadingUI);
  EXPECT_TRUE(show->loadingUI->active());
  // Hiding the avatar hides its loading sign too, and choosing another hero while the archive is
  // held back brings it up again.
  show->HideAvatar();
  EXPECT_FALSE(show->loadingUI->active());
  show->ShowAvatarByTemplateId(103);
  EXPECT_TRUE(show->loadingUI->active());
  open = true;
  FramesUntil([&] { return !show->loadingUI->active(); });
}

}  // namespace
}  // namespace Game::Common
