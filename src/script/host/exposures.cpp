#include "script/host/exposures.h"

namespace script {

void ExposeAll(lua_State* lua) {
  for (auto* expose : {ExposeEngine, ExposeWidgets, ExposeControls, ExposeScriptHost, ExposeCommon, ExposeResources,
                       ExposeNet, ExposeLocalService, ExposeClient})
    expose(lua);
}

}  // namespace script
