#pragma once

struct lua_State;

namespace script {

/// Shows every class that scripts may use to a new interpreter.
void ExposeAll(lua_State* lua);

// What each subsystem offers, in its exposed.cpp. Bases come before what derives from them.
void ExposeEngine(lua_State* lua);
void ExposeWidgets(lua_State* lua);
void ExposeControls(lua_State* lua);
void ExposeScriptHost(lua_State* lua);
void ExposeBehaviours(lua_State* lua);
void ExposeCommon(lua_State* lua);
void ExposeResources(lua_State* lua);
void ExposeNet(lua_State* lua);
void ExposeRendering(lua_State* lua);
void ExposePlayerCamera(lua_State* lua);
void ExposeLocalService(lua_State* lua);
void ExposeItemLists(lua_State* lua);
void ExposeWidgetEffects(lua_State* lua);
void ExposePublisher(lua_State* lua);
void ExposePlatform(lua_State* lua);
void ExposeStartup(lua_State* lua);
void ExposePanels(lua_State* lua);
void ExposePanelParts(lua_State* lua);
void ExposeNotices(lua_State* lua);
void ExposeMaps(lua_State* lua);
void ExposeActors(lua_State* lua);
void ExposeIdleBattle(lua_State* lua);
void ExposeEntities(lua_State* lua);
void ExposeCharacters(lua_State* lua);
void ExposeFights(lua_State* lua);
void ExposeHeadInfo(lua_State* lua);
void ExposeOpenings(lua_State* lua);
void ExposeLooks(lua_State* lua);
void ExposeClient(lua_State* lua);

}  // namespace script
