#pragma once

#include "script/host/convert.h"

namespace script {

/// A list that a script hands over to be added to: a table of its own, or a list of the host. Only for parameters.
template <class T>
class OwnList {
 public:
  OwnList(lua_State* lua, int index) : lua_(lua), index_(lua_absindex(lua, index)) {}

  void Add(const T& value) const {
    NeedRoom(lua_, 4);
    Push(lua_, value);
    if (const ListHandle* const hosts = ListAt(lua_, index_)) {
      void* const list = hosts->place();
      hosts->type->set(lua_, list, hosts->type->size(list), -1);
      lua_pop(lua_, 1);
    } else {
      lua_rawseti(lua_, index_, static_cast<lua_Integer>(lua_rawlen(lua_, index_)) + 1);
    }
  }

 private:
  lua_State* lua_;
  int index_;
};

template <class T>
struct Convert<OwnList<T>> {
  static OwnList<T> Read(lua_State* lua, int index) {
    if (!Fits(lua, index)) Refuse(lua, index, "a list");
    return {lua, index};
  }
  static bool Fits(lua_State* lua, int index) { return lua_istable(lua, index) || ListAt(lua, index); }
};

}  // namespace script
