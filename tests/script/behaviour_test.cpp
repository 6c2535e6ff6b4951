/*
 * Tests how script behaviours tie Lua tables to scene objects. A fixture supplies a recording
 * module named Door, and each test binds a behaviour with DelayInitLua, then drives it through the
 * host: clicks, frames, activation, cloning, destruction. What the script heard comes back through
 * Lua globals, which live only as long as the current interpreter. Later tests end or replace that
 * interpreter while objects remain, and the last one exercises the helper libraries that scripts
 * call.
 */
#include "script/behaviour/lua_behaviour.h"

#include <fstream>

#include "assets/archive.h"
#include "assets/archive_builder.h"
#include "assets/class.h"
#include "common/log/game_debug_log.h"
#include "engine/graphics/texture.h"
#include "engine/scene/operations.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/tweens.h"
#include "platform/local_notification.h"
#include "script/libs/wrapper_register.h"
#include "startup/lua_ctrl.h"
#include "tests/support/interpreter.h"

namespace {

using script::LuaBehaviour;

// Start, Update and the other names in the loop share one recorder: each appends its own name to
// self.heard and joins the list into the global last. Awake only creates the list, so last is
// still unset when nothing but Awake has run.
class Behaviours : public support::Interpreter {
 protected:
  Behaviours() {
    modules->texts["Door"] = R"(
      Door = {}
      function Door:Awake() self.heard = {"Awake"} end
      for _, name in ipairs {"Start", "OnEnable", "Update", "OnDisable", "OnDestroy", "OnClick", "OnClickClose", "OnSelectedDoor",
                             "OnDraggedClose"} do
        Door[name] = function(self) table.insert(self.heard, name)  last = table.concat(self.heard, " ") end
      end
      function Door:Sum(a, b) return a + b end
      return Door)";
    // Registers the classes before a test runs, since the scripts below refer to LuaUtil,
    // LuaNTools and the engine's classes as globals.
    script::LuaCtrl::RegisterClass();
  }
  // Reads the history as of the most recent recorded call. It needs at least one call other than
  // Awake beforehand, because nothing else sets the global.
  static std::string Last() { return std::string(state().DoString("return last")[0].text()); }
};

TEST_F(Behaviours, AScriptHearsOfTheLifeOfItsObjectAndOfClicks) {
  engine::SceneObject& door = engine::Scene::Create("Door");
  engine::SceneObject& close = door.AddChild("Close");
  auto& behaviour = door.Add<script::LuaBehaviourUpdate>();
  behaviour.luaVals = {{"frame", &close, &close.transform(), 0}};
  // The frame passes before the script is bound, so Start is already due when DelayInitLua runs
  // and follows Awake at once. The next test lets no frame pass and hears no Start.
  Frames(1);
  behaviour.DelayInitLua("Door", "");
  // Binding a second time must not add another Start to the history.
  behaviour.DelayInitLua("Door", "");
  EXPECT_EQ(Last(), "Awake Start");
  // A click on the behaviour's own object calls plain OnClick, while a click on another object
  // appends that object's name, giving OnClickClose. Selecting and dragging append the name even
  // for the own object, hence OnSelectedDoor.
  behaviour.OnClicked(door);
  behaviour.OnClicked(close);
  behaviour.OnSelected(door);
  behaviour.OnDragged(close);
  door.SetActive(false);
  door.SetActive(true);
  Frames(1);
  EXPECT_EQ(Last(), "Awake Start OnClick OnClickClose OnSelectedDoor OnDraggedClose OnDisable OnEnable Update");
  EXPECT_EQ((behaviour.CallFunction<int>("Sum", 2, 3)), 5);
  // Asked for a result, a missing function yields the type's default and is logged. Called without
  // a result type, as below, it stays silent, and so does a click on a child that has no
  // OnClickFrame.
  EXPECT_EQ((behaviour.CallFunction<int>("Missing", 2)), 0);
  EXPECT_TRUE(log.Has("Missing not exist."));
  log.lines.clear();
  behaviour.CallFunction("Missing");
  behaviour.OnClicked(door.AddChild("Frame"));
  EXPECT_TRUE(log.lines.empty());
  // The entry in luaVals named frame has become a field of the script's table. It holds the
  // transform of Close, so its object leads back to Close.
  Run("local self = LuaNTools.GetLuaBehaviour(Engine.Scene.Find('Door'))  assert(self.frame.object.name == 'Close')");
  // With this flag the handler also receives the clicked object. The new OnClickClose is put on
  // the class table after binding and still takes effect, so the bound table must look functions
  // up there at each call.
  behaviour.IsOnClickPassGameObject = true;
  Run("function Door:OnClickClose(go) clicked = go.name end");
  behaviour.OnClicked(close);
  Run("assert(clicked == 'Close')");
  door.DestroyNow();
  EXPECT_TRUE(Last().ends_with("OnDisable OnDestroy"));
}

TEST_F(Behaviours, AButtonWhoseFunctionIsMissingSaysSo) {
  engine::SceneObject& door = engine::Scene::Create("Door");
  auto& behaviour = door.Add<LuaBehaviour>();
  behaviour.DelayInitLua("Door", "");
  // The flag is static and would outlast the test, which is why it is changed again below before
  // the test ends.
  Game::Common::GameDebugLog::logTypeFlag = 17;  // as players have it
  for (const char* name : {"Close", "Open"}) {
    // The child's name completes the function name. Close leads to OnClickClose, which Door has,
    // and Open to OnClickOpen, which it lacks and which must be reported.
    auto& button = door.AddChild(name).Add<engine::UI::Button>();
    button.onClick.Add([&] { behaviour.OnClicked(button.object()); });
    button.OnClick();
  }
  EXPECT_EQ(Last(), "Awake OnClickClose");
  Game::Common::GameDebugLog::logTypeFlag = 29;
  EXPECT_TRUE(log.Has("Door has no OnClickOpen"));
  EXPECT_FALSE(log.Has("OnClickClose"));
}

TEST_F(Behaviours, HearWhatTheTextsOfAPanelLetItsWidgetsTell) {
  // This module answers every name with a function that notes the name and its argument. Calls
  // made while the room is bound would be noted too, so heard is emptied before the widgets are
  // used.
  modules->texts["Room"] = R"(
    heard = ""
    return setmetatable({}, {__index = function(_, name) return function() heard = heard .. name .. " " end end}))";
  const support::TemporaryFolder folder;
  std::ofstream(folder / "room.lua") << R"(return Object 'room' { LuaBehaviour { scriptShortPath = 'Room' },
    Object 'door' { EventListener { onPress = {'OnPressed', 'OnReleased'} }, Button { onPress = 'OnReleased' },
                    TweenAlpha { onFinished = 'room:OnFinished' } } })";
  const assets::BuiltArchives built = assets::BuildArchives(folder.path());
  assets::Archive* const archive = assets::Archive::Open(built.bytes.at("room"));
  engine::SceneObject& room = engine::Scene::Clone(*archive->Load<engine::SceneObject>("assets/resources/room.lua"));
  engine::SceneObject& door = room.transform().Find("door")->object();
  // The copy is renamed only after cloning. Its calls must carry the new name, so handlers may
  // neither stay tied to the door they were copied from nor keep its name.
  engine::Scene::Clone(door, &room).name = "gate";
  Run("heard = ''");
  for (const char* name : {"door", "gate"}) {
    const engine::SceneObject& widget = room.transform().Find(name)->object();
    // For each widget, pressing gives OnPressed from the listener and nothing from the button,
    // whose single name stands for the release. Releasing gives OnReleased twice, once from each,
    // and the tween adds OnFinished, so four words per widget are expected.
    for (const bool pressed : {true, false}) {
      widget.Get<engine::UI::EventListener>()->OnPress(pressed);
      widget.Get<engine::UI::Button>()->onPress(pressed);
    }
    widget.Get<engine::UI::TweenAlpha>()->onFinished();
  }
  EXPECT_EQ(state().DoString("return heard")[0].text(),
            "OnPresseddoor OnReleaseddoor OnReleaseddoor OnFinisheddoor "
            "OnPressedgate OnReleasedgate OnReleasedgate OnFinishedgate ");
  archive->Unload(true);
}

TEST_F(Behaviours, MoveTheirObjectsUntilTheirInterpreterEnds) {
  modules->texts["Lift"] = R"(
    return { OnClick = function(self) LuaUtil.SetLocalPosition(self.cabin, 0, 3, 0) end,
             ShowCompleteEvent = function() arrived = true end })";
  engine::SceneObject& lift = engine::Scene::Create("Lift");
  auto& behaviour = lift.Add<LuaBehaviour>();
  behaviour.luaVals = {{"cabin", &lift, &lift, 0}};
  behaviour.DelayInitLua("Lift", "");
  behaviour.OnClicked(lift);
  EXPECT_EQ(lift.transform().localPosition.y, 3);
  lift.Add<script::LuaAnimationEvent>().luaBehaviour = &behaviour;
  assets::Classes::Named("LuaAnimationEvent");                       // knows the operations from then on
  EXPECT_TRUE(engine::Operations::Send(lift, "ShowCompleteEvent"));  // as a clip does
  Run("assert(arrived)");
  // From here the behaviour outlives its interpreter. The click would set y to 3 again if it
  // reached the script, so y staying 0 after the reset shows that it does nothing. Destroying the
  // object must also work without an interpreter.
  script::LuaInstance::Instance().Dispose();
  lift.transform().localPosition = {};
  behaviour.OnClicked(lift);
  Frames(1);
  EXPECT_EQ(lift.transform().localPosition.y, 0);
  lift.DestroyNow();
}

TEST_F(Behaviours, ParentsBindTheirChildrenAndEndThem) {
  engine::SceneObject& room = engine::Scene::Create("Room");
  auto& child = room.AddChild("Door").Add<LuaBehaviour>();
  child.scriptName = "Global";
  auto& parent = room.Add<LuaBehaviour>();
  // The parent binds this child before its own Awake, where the child's table is already reachable
  // as self.Door. That table is a new one with Global as its metatable, not Global itself.
  parent.luaBehavs = {{&child, ""}};
  Run("Global = {OnDestroy = function(self) ended = (ended or 0) + 1 end}  Room = {Awake = function(self) inner = "
      "self.Door end}");
  parent.DelayInitLua("", "Room");
  EXPECT_TRUE(child.isInited());
  Run("assert(getmetatable(inner) == Global)");
  // Starts the count afresh, so that the assertion below covers the destruction alone.
  Run("ended = 0");
  room.DestroyNow();
  Run("assert(ended == 2, ended)");  // by its parent, and by itself
}

TEST_F(Behaviours, AreThereForWhoeverFillsAHiddenList) {
  engine::Scene::Create("List");
  engine::Scene::Create("Item").Add<LuaBehaviour>().scriptShortPath = "Door";
  // The list is inactive, so its new child does not become active by itself. AddChild must
  // nevertheless return a bound table whose Awake has run, which the existence of heard proves.
  Run(R"(
    local list, item = Engine.Scene.Find("List"), Engine.Scene.Find("Item")
    list:SetActive(false)
    assert(LuaNTools.AddChild(list, item).heard))");
}

TEST_F(Behaviours, AreBoundAgainByTheNextInterpreter) {
  modules->texts["Bell"] = "return { Start = function() started = true end, OnClick = function() rung = true end }";
  engine::SceneObject& bell = engine::Scene::Create("Bell");
  bell.KeepAcrossLoads();
  auto& behaviour = bell.Add<LuaBehaviour>();
  behaviour.DelayInitLua("Bell", "");
  Frames(1);
  // The new interpreter has none of the old globals, so started and rung can only come from the
  // second binding. Start has to run again even though it ran in the first interpreter.
  script::LuaInstance::Instance().Init("/nowhere/");
  EXPECT_FALSE(behaviour.isInited());
  behaviour.DelayInitLua("Bell", "");
  behaviour.OnClicked(bell);
  Run("assert(started and rung)");
}

TEST_F(Behaviours, DeletingAllObjectsSparesWhatOutlivesScenes) {
  engine::Scene::Create("manager").KeepAcrossLoads();
  engine::Scene::Create("tree").AddChild("leaf");
  Run("LuaUtil.DeleteAllGameObject()");
  EXPECT_TRUE(engine::Scene::Find("manager"));
  EXPECT_FALSE(engine::Scene::Find("tree"));
}

TEST_F(Behaviours, LibrariesHelpScripts) {
  // Many helpers accept both dot and colon calls, so a leading LuaUtil argument has to be skipped.
  // StringToInt returns the number and whether it succeeded, with 0 and false for "4x".
  // CreateIntList turns nil and texts into 0 and cuts 4.7 to 4.
  Run(R"(
    assert(LuaUtil.UIntToInt(2 ^ 32 - 1) == -1 and LuaUtil.UIntToInt(5) == 5)
    local n, ok = LuaUtil.StringToInt(" 42 ")
    assert(n == 42 and ok)
    n, ok = LuaUtil.StringToInt("4x")
    assert(n == 0 and not ok)
    assert(LuaUtil:StringToInt("7") == 7 and LuaUtil.StringToInt({}) == 0 and LuaUtil:GetServerCurTime(5) >= 5)
    assert(LuaUtil.ComputeMd5("") == "d41d8cd98f00b204e9800998ecf8427e")
    assert(LuaUtil.GetTouchPhase() == nil and LuaUtil.BitAnd(6, 3) == 2 and LuaUtil.BitOr(6, 3) == 7)
    assert(LuaVector3.Equal(LuaVector3.Create(0, 0, 0), LuaVector3.Create(0.00001, 0, 0)))
    assert(LuaVector3.Angle(1, 0, 0, 0, 1, 0) == 90 and LuaVector3.Angle(0, 0, 0, 0, 1) == 0)
    local turned = LuaVector3.Rotate(LuaVector3.Create(1, 0, 0), 90)
    assert(math.abs(turned.y - 1) < 1e-6 and math.abs(LuaVector3.Rotate(turned, 90).x + 1) < 1e-6)
    assert(LuaVector3.Vector3(LuaVector3.Create(1, 2, 3)).z == 3)
    assert(LuaVector3.Create(1, 2).z == 0 and LuaUtil.BitAnd(nil, 3) == 0 and LuaUtil.BitOr(nil, 3) == 3)
    assert(table.concat(LuaUtil.CreateIntList{2, nil, "x", 4.7}, " ") == "2 0 0 4")
    assert(LuaNetwork.__index == LuaNetwork and LuaNTools.GetLuaBehaviour(nil) == nil)
    assert(LuaNTools.ToString(6 / 2) == "3" and LuaNTools.ToString(0.5) == "0.5")
    mask = LuaUtil.CreateTexture2DAlpha8(640, 320)
    LuaUtil.ChangeTextureData(mask, LuaVector3.GetVector2(320, 160), 128)
    all = LuaUtil.CreateTexture2DAlpha8(64, 64)
    LuaUtil.ChangeTextureData(all, LuaVector3.GetVector2(0, 0), 2147483647)
    LuaUtil.NotificationOnceMessage(1, 60, "title", "text"))");
  state().GetGlobal("mask");
  const auto* mask = dynamic_cast<engine::Texture*>(state().ToUserDataObject(-1));
  ASSERT_TRUE(mask);
  EXPECT_EQ(mask->width(), 10);
  // The texture has one pixel for 64 units, so 640 by 320 becomes 10 by 5. The point (320, 160)
  // falls into column 5 and row 2, which is index 25.
  EXPECT_EQ(mask->pixels()[5 + 2 * 10], 16);
  EXPECT_EQ(mask->pixels()[0], 255);
  state().GetGlobal("all");
  // The radius was the largest 32-bit integer, which must not overflow when distances are
  // compared: the pixel has to be cleared.
  EXPECT_EQ(dynamic_cast<engine::Texture*>(state().ToUserDataObject(-1))->pixels()[0], 0);
  ASSERT_EQ(GameNotification::LocalNotification::scheduled().size(), 1u);
  // Scheduled notifications are kept statically and would otherwise still be there for later
  // tests.
  GameNotification::LocalNotification::ClearNotifications();

  Run("LuaNetwork = nil");
  // The update registration leaves a removed library alone; only the full registration brings
  // LuaNetwork back.
  script::UpdateWrapperRegister().Register();
  Run("assert(not LuaNetwork)");
  script::WrapperRegister().Register();
  Run("assert(LuaNetwork)");

  Run("LuaDebug.Log('x')");
  EXPECT_TRUE(log.Has("x\nchunk1\nStackInfo:\n"));
  Run("LuaDebug.Log(Engine.Vector3(1, 2, 3))");
  EXPECT_TRUE(log.Has("{x: 1, y: 2, z: 3}\nchunk1\n"));
}

}  // namespace
