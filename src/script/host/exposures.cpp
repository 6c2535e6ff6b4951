#include "script/host/exposures.h"

namespace script {

void ExposeAll(lua_State* lua) {
  for (auto* expose : {ExposeEngine, ExposeMotion, ExposePhysics, ExposeScriptHost, ExposeCommon, ExposeObjects,
                       ExposeResources, ExposeNet, ExposeClient})
    expose(lua);
}

}  // namespace script
