#pragma once

#include "script/host/convert.h"

namespace script {

/// The last parameter of an operation that takes any number of further arguments. It must have no other forms.
struct Rest : core::List {};

template <>
struct Convert<Rest> {
  static Rest Read(lua_State* lua, int index) {
    Rest rest;
    for (int i = index; i <= lua_gettop(lua); ++i) rest.push_back(Convert<core::Value>::Read(lua, i));
    return rest;
  }
};

}  // namespace script
