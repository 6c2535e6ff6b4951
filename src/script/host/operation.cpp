#include "script/host/operation.h"

namespace script {

int RunFitting(lua_State* lua, std::span<const OperationForm> forms) {
  return Guarded(lua, [&] {
    // Nil beyond the last parameter of all forms does not count; before it, it is an argument like others.
    const int most = std::ranges::max(forms, {}, &OperationForm::parameters).parameters;
    int count = lua_gettop(lua);
    while (count > most && lua_isnil(lua, count)) --count;
    for (const OperationForm& form : forms) {
      if (form.fits(lua, count)) return form.run(lua);
    }
    throw core::BadValue("no form of the operation takes these arguments");
  });
}

}  // namespace script
