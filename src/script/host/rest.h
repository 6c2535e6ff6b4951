#pragma once

#include "core/record_value.h"
#include "script/host/convert.h"

namespace script {

/// The last parameter of an operation that takes any number of further arguments. It must have no other forms.
struct Rest : core::List {
  /// The values of the only argument when that is a list, else all arguments.
  core::List Unpacked() const {
    core::List list;
    if (size() != 1 || !core::FromValue(front(), list)) list = *this;
    return list;
  }
};

template <>
struct Convert<Rest> {
  static Rest Read(lua_State* lua, int index) {
    Rest rest;
    const Copying copying;
    for (int i = index; i <= lua_gettop(lua); ++i) {
      copying.Add(lua, i);
      rest.push_back(Convert<core::Value>::Read(lua, i));
    }
    return rest;
  }
};

}  // namespace script
