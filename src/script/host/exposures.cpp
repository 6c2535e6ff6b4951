#include "script/host/exposures.h"

namespace script {

void ExposeAll(lua_State*) {}

}  // namespace script
