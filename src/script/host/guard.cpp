/*
 * Builds the Lua error message for a C++ exception that host code threw while a script called it:
 * place, operation, argument and the exception's own text. PushFailure only leaves it on the
 * stack; Guarded raises it.
 */
#include "script/host/guard.h"

#include <cstring>

#include "script/host/convert.h"

namespace script {

int RunGuarded(lua_State* lua, lua_CFunction function) {
  return Guarded(lua, [=] { return function(lua); });
}

void PushFailure(lua_State* lua, const std::exception& failure, const char* member) {
  lua_Debug call;
  const bool known = lua_getstack(lua, 0, &call) && lua_getinfo(lua, "nu", &call) && call.name;
  std::string message;
  if (member) {
    message = std::string(member) + ": ";
  } else {
    if (known && std::strcmp(call.namewhat, "metamethod") != 0) message = std::string(call.name) + ": ";
    const auto* bad = dynamic_cast<const BadArgument*>(&failure);
    // Scripts do not count the object; an operation of the class, which carries two values, has dropped it.
    const int self = known && std::strcmp(call.namewhat, "method") == 0 && call.nups < 2;
    // With an object at index 1, a bad index 2 is reported as "argument 1"; in a plain function it
    // stays "argument 2".
    if (bad && bad->index > self) message += "argument " + std::to_string(bad->index - self) + ": ";
    if (bad && bad->index == self && self) message += "the object: ";
  }
  message += failure.what();
  luaL_where(lua, 1);
  lua_pushlstring(lua, message.data(), message.size());
  lua_concat(lua, 2);
}

}  // namespace script
