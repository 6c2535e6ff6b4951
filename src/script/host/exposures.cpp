/*
 * Runs the subsystems' expose functions on one interpreter, one after another, in the order of a
 * fixed table.
 */
#include "script/host/exposures.h"

namespace script {
namespace {

// This order is the one that counts, and it differs from that of the declarations in the header. A
// new entry belongs behind those that expose the bases of its classes.
constexpr void (*kExposures[])(lua_State*) = {
    ExposeEngine,         //
    ExposeWidgets,        //
    ExposeControls,       //
    ExposeScriptHost,     //
    ExposeBehaviours,     //
    ExposeCommon,         //
    ExposeResources,      //
    ExposeNet,            //
    ExposeRendering,      //
    ExposeLocalService,   //
    ExposeItemLists,      //
    ExposeWidgetEffects,  //
    ExposePublisher,      //
    ExposePlatform,       //
    ExposeStartup,        //
    ExposePanels,         //
    ExposeNotices,        //
    ExposePanelParts,     //
    ExposeMaps,           //
    ExposePlayerCamera,   //
    ExposeActors,         //
    ExposeEntities,       //
    ExposeCharacters,     //
    ExposeFights,         //
    ExposeIdleBattle,     //
    ExposeHeadInfo,       //
    ExposeOpenings,       //
    ExposeLooks,          //
    ExposeClient,         //
};

}  // namespace

void ExposeAll(lua_State* lua) {
  for (auto* expose : kExposures) expose(lua);
}

}  // namespace script
