#include "script/host/exposures.h"

namespace script {

void ExposeAll(lua_State* lua) {
  for (auto* expose : {ExposeEngine, ExposeScriptHost, ExposeCore, ExposeResources, ExposeNet}) expose(lua);
}

}  // namespace script
