#pragma once

#include <utility>

#include "script/host/lua_state.h"

namespace script {

/// Keeps one script value alive for the host. Empty once its interpreter is closed.
class Reference {
 public:
  Reference() = default;
  Reference(lua_State* lua, int index);
  static Reference NewTable(LuaState& state);
  Reference(Reference&& other) noexcept : state_(std::move(other.state_)), id_(std::exchange(other.id_, -1)) {}
  Reference& operator=(Reference other) noexcept {
    std::swap(state_, other.state_);
    std::swap(id_, other.id_);
    return *this;
  }
  ~Reference() {
    if (LuaState* open = state()) open->L_Unref(id_);
  }

  /// Returns another reference to the same value.
  Reference Copy() const;

  /// Null when there is no value any more.
  LuaState* state() const {
    LuaState* state = id_ == -1 ? nullptr : state_.get();
    return state && state->open() ? state : nullptr;
  }
  int id() const { return id_; }

 private:
  engine::Ptr<LuaState> state_;
  int id_ = -1;
};

}  // namespace script
