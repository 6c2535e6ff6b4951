#pragma once

#include <set>
#include <tuple>

#include "script/host/convert.h"

/// What few operations have: sets, and several results at once.
namespace script {

/// Scripts get each by itself, see PushResults.
template <class... T>
struct Convert<std::tuple<T...>> {};

/// A table with the elements from 1 on.
template <class T>
struct Convert<std::set<T>> {
  static constexpr const HostType* kNeeds = Needs<T>();
  using List = std::vector<T>;

  static void Push(lua_State* lua, const std::set<T>& set) { Convert<List>::Push(lua, List(set.begin(), set.end())); }
  static std::set<T> Read(lua_State* lua, int index) {
    const List list = Convert<List>::Read(lua, index);
    return std::set<T>(list.begin(), list.end());
  }
  static bool Fits(lua_State* lua, int index) { return Convert<List>::Fits(lua, index); }
};

}  // namespace script
