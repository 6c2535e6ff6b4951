/*
 * Adds the network library and then the smaller set, so a library put into that set reaches both
 * registers.
 */
#include "script/libs/wrapper_register.h"

#include "script/host/call.h"
#include "script/libs/libraries.h"

namespace script {

void WrapperRegister::Register() {
  AddLuaNetwork(RunningState()->L());
  UpdateWrapperRegister().Register();
}

void UpdateWrapperRegister::Register() {
  AddLuaNTools(RunningState()->L());
  AddLuaUtil(RunningState()->L());
}

}  // namespace script
