/*
 * Turns a class name into its HostType by pushing the name on the running interpreter's stack and
 * reading it back as a class, first behind each prefix in kAssemblies, then bare.
 */
#include "script/host/class_type_reflect.h"

#include "script/host/binding.h"
#include "script/host/call.h"

namespace script {
namespace {

const HostType* Find(const std::string& dottedName) try {
  LuaState* const state = RunningState();
  if (!state) return nullptr;
  const StackGuard guard(*state);
  Push(state->L(), dottedName);
  return Convert<const HostType*>::Read(state->L(), -1);
} catch (const std::exception&) {
  // A name that cannot be read as a class ends here, so GetType goes on to the next prefix.
  return nullptr;
}

}  // namespace

const HostType* ClassTypeReflect::GetType(const std::string& className) {
  for (const char* const assembly : kAssemblies) {
    if (const HostType* const found = LoadTypeFromAssembly(assembly, className)) return found;
  }
  return Find(className);
}
const HostType* ClassTypeReflect::LoadTypeFromAssembly(const std::string& assemblyName, const std::string& className) {
  return Find(assemblyName + "." + className);
}

}  // namespace script
