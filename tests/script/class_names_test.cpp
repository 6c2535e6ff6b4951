/*
 * Checks that the interpreter's global tables hold a host class under each name in a fixed list,
 * so that a class renamed or dropped by mistake fails here and not in a script. The names, dotted
 * where a class lies in a namespace or in another class, stand in one string. The test first
 * defines a Lua function that looks up one name; a C++ helper then splits the string and calls
 * that function for each name. It gathers the names that were not found, and the test expects
 * none.
 */
#include <sstream>

#include "script/host/call.h"
#include "tests/support/interpreter.h"

/// The names under which the game's scripts, which others write, look for host classes.
namespace {

using ClassNames = support::Interpreter;

/// Two more, GMClientInterface and Game.Utility.GMCommand, come with the tools for developers.
constexpr const char* kNames = R"(
    Adapt.SafeAreaAdapterConfig ApplicationGraphic ArtifactEffectScene ArtifactEffectSceneAvatar AvatarSceneManager
    ClaimRewardAnimationPanel ColorCurve CommonPool.CommonPool CommonPool.CommonPoolHandler
    CommonPool.CommonPoolItem DownUtils EFileSysType EffectController FightStartController FileSystem FileUtility
    FloatScoreEffect Game.Common.AvatarRenderTexture Game.Common.DeepLink.DeepLinkManager
    Game.Common.Escape.EscapeManager Game.Common.Events.ClientEvent Game.Common.Events.ClientEventManager
    Game.Common.GameUIManager Game.Common.GuideUpdate Game.Common.Load.AssetManager Game.Common.Load.AutoLoadManager
    Game.Common.Load.BundleBrokenManager Game.Common.Load.PreloadManager Game.Common.Load.TopLevelLoadManager
    Game.Common.Message.MessageCodeManager Game.Common.Net.BytesFileWriter Game.Common.Net.NetClient
    Game.Common.Net.NetManager Game.Common.PanelParams Game.Common.ParticleResMgr Game.Common.PeakArenaAvatar
    Game.Common.PluginTool Game.Common.SPhysics.Base3DCollider Game.Common.SPhysics.Base3DCollision
    Game.Common.Sound.SoundManager Game.Common.TargetBecame Game.Common.Timer.TimerManager
    Game.Common.UIFollowTarget Game.Common.UIItemControl Game.Framework.GameFramework
    Game.LocalService.CFormulaAdapter Game.LocalService.CFormulaAttr Game.Logic.ActorInstance
    Game.Logic.ActorManager Game.Logic.Ads.AdsManager Game.Logic.BuildBridge.BreakJoint
    Game.Logic.BuildBridge.Bridge Game.Logic.BuildBridge.BridgeBubbleItem
    Game.Logic.BuildBridge.BuildBridgeController Game.Logic.BuildBridge.LevelController
    Game.Logic.BuildBridge.ResetAB Game.Logic.BuildBridge.ResetPhysics Game.Logic.BuildBridge.SnapPoint
    Game.Logic.BuildBridge.TrainController Game.Logic.Chat.ChatManager Game.Logic.Cinema.CinemaManager
    Game.Logic.CollectingGame.CollectingGameDataManager Game.Logic.CollectingGame.CollectingGameManager
    Game.Logic.CollectingGame.CollectingGameTools Game.Logic.ColliderHandler.ColliderHandler2D
    Game.Logic.CountMaster.CCMPool Game.Logic.CountMaster.CCMPoolItem Game.Logic.CountMaster.CMTrapOrDoor
    Game.Logic.CountMaster.CountMasterBattleAgentHandle Game.Logic.CountMaster.CountMasterSceneGenerator
    Game.Logic.CountMaster.UtilObject Game.Logic.CountMasterNew.BattleCore Game.Logic.CountMasterNew.SDoorData
    Game.Logic.CrashCar.CrashCarController Game.Logic.CrashCar.CrashCarLevelControl
    Game.Logic.Crystal.CrystalSceneAvatar Game.Logic.DrawFly.DrawFlyBulletObject
    Game.Logic.DrawFly.DrawFlyController Game.Logic.DrawFly.DrawFlyFightObject Game.Logic.DrawFly.DrawFlyGunObject
    Game.Logic.DrawFly.DrawFlyInitPos Game.Logic.DrawFly.DrawFlyMoveObject Game.Logic.DrawFly.DrawFlyRotateObject
    Game.Logic.DrawFly.DrawFlyTrapObject Game.Logic.DrawRope.DrawRopeControl
    Game.Logic.DrawRope.DrawRopeLevelControl Game.Logic.DrawRope.DrawRopeTrapObject Game.Logic.Entity.ArtifactEntity
    Game.Logic.Entity.CharacterEntity Game.Logic.Entity.EntityBase Game.Logic.Entity.EntityManager
    Game.Logic.Fight.ActionReportManager Game.Logic.Fight.ActorDamageState Game.Logic.Fight.FreezeFrameConfig
    Game.Logic.Guide.GuideTarget Game.Logic.GuideManager Game.Logic.Gvg.GvgHelper Game.Logic.Gvg.GvgScene
    Game.Logic.Gvg.GvgTimeline Game.Logic.Gvg.GvgTimelineBar Game.Logic.HeadInfo.HeroBuffPanel
    Game.Logic.IconAtlas.AtlasManager Game.Logic.Journey.JourneyDataManager Game.Logic.Journey.JourneyLogic
    Game.Logic.Journey.JourneyTools Game.Logic.OfflineBattle.OfflineBattleLogic Game.Logic.Pachinko.FakePachinkoBall
    Game.Logic.Pachinko.FakePachinkoManager Game.Logic.Pachinko.PachinkoAvatar Game.Logic.Pachinko.PachinkoBall
    Game.Logic.Pachinko.PachinkoManager Game.Logic.PinballBullet Game.Logic.PinballFightControl
    Game.Logic.PinballHero Game.Logic.PinballManager Game.Logic.PinballObject Game.Logic.Screwdriver.RepairHole
    Game.Logic.Screwdriver.RepairLevelController Game.Logic.Screwdriver.RepairPiece
    Game.Logic.Screwdriver.RepairPlate Game.Logic.Screwdriver.RepairResetAB Game.Logic.Screwdriver.RepairScrewdriver
    Game.Logic.Screwdriver.ScrewdriverController Game.Logic.Service.ServerInfo Game.Logic.Service.ServerZoneList
    Game.Logic.Service.ServiceManager Game.Logic.Service.ZoneInfo Game.Logic.Skill.BulletHitHelper
    Game.Logic.StartUpManager Game.Logic.Survival.SurvivalController Game.Logic.TimeManager
    Game.Logic.UnlimitedRaid.UnlimitedRaidAvatarScene Game.Logic.UnlimitedRaid.UnlimtedRaidParam
    Game.Logic.UpdateManager Game.Logic.VersionManager Game.Logic.Watermelon.Fruit
    Game.Logic.Watermelon.WatermelonController Game.Playerprefes.PlayerPrefses Game.State.GameState
    Game.State.GameStateManager Game.Utility.FrameDelayAction Game.Utility.ScreenShotUtil Game.Version GameObjectEx
    GameQuality GrayGroup GuajiWorldMapAvatar GuajiWorldMapScene GuildRaidAvatarNew HandUpCinemaController
    HeroAltarShowAvatar HeroAwakenResultAvatar HeroBubbleItem HeroCommonAvatar HeroFormationAvatar
    HeroFormationAvatar.FormationBuff HeroFormationAvatar.FormationHero HeroFormationAvatar.FormationInfo
    HeroSummonAvatar HeroSummonRaceAvatar HttpRequest HttpRequest2String LangManager LuaCtrl LuaInstance
    LuaUIListView MainInterface MapManager MathUtils MonopolyAvatar NewUIRichLabel NodeObjectContainer ObjectCommon
    PBProto.PBEntity PPController PaddingSetting PathAnimation QualityLevelType SDKManager SceneAvatar ScoreEffect
    SuperScrollLuaTable SuperScrollTableItem SuperScrollTableItemTween SuperScrollTableWrapper TPCamera TimerParam
    TreasureBayMapAvatar TreasureBayMapScene UIButtonToggle UIListView UIParticleController UIRenderTextureAtlasIcon
    UIRepositionable UIScrollAnimationList2 UITextureIcon UITextureMaterialSpecify UITextureSpecify
    UITiledSpriteAdapter UITimer UIWidgetEx UnlimitedSceneAvatar XmlInterface com.zemo.mirl.MirlClient
    larkspire.VellSdkUtil)";

// Collects the failures instead of stopping at the first, so that one run shows each name to be
// restored. They come back in the order of the list, each followed by a space: with just GrayGroup
// and LuaCtrl gone, the result is "GrayGroup LuaCtrl ". The Lua function IsThere must be defined
// before this is called.
std::string Missing(const char* names) {
  std::string missing;
  std::istringstream all(names);
  // Reading with >> skips spaces and line breaks alike, so the list can be wrapped and indented
  // freely, but a name may not contain a space.
  for (std::string name; all >> name;) {
    // A call that yields no bool counts as a name not found, so a broken IsThere cannot let the
    // test pass.
    if (!script::Call<bool>("IsThere", name).value_or(false)) missing += name + " ";
  }
  return missing;
}

// No module is loaded here, so the classes must be there as soon as the fixture has set up its
// interpreter.
TEST_F(ClassNames, AreThoseThatScriptsAreWrittenFor) {
  // Walks from _G one part at a time: Game.Common.PanelParams is looked up as Game, then Common in
  // it, then PanelParams in that. Once a part is missing or is no table, found is nil or false for
  // the remaining parts, which avoids an error from indexing it. rawget passes over metatables, so
  // a class that an __index would supply does not count. The last part must be a table too; a
  // function under the right name fails.
  Run(R"(
    function IsThere(name)
      local found = _G
      for part in name:gmatch("[^.]+") do found = type(found) == "table" and rawget(found, part) end
      return type(found) == "table"
    end)");
  // Comparing the text and not a bool makes a failed run print the missing names.
  EXPECT_EQ(Missing(kNames), "");
}

}  // namespace
