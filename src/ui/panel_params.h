#pragma once

#include <string>

#include "core/value.h"

namespace Game::Common {

/// The arguments that a panel was shown with. Scripts may keep it.
class PanelParams : public engine::Object {
 public:
  explicit PanelParams(core::List args) : m_Args(std::move(args)) {}

  core::List m_Args;

  int Length() const { return static_cast<int>(m_Args.size()); }
  /// Returns nil outside of the list.
  core::Value Get(int index) const { return IsInside(index) ? m_Args[static_cast<std::size_t>(index)] : core::Value(); }
  /// Only replaces what is not nil.
  void Set(int index, core::Value obj) {
    if (IsInside(index) && !Get(index).isNil()) m_Args[static_cast<std::size_t>(index)] = std::move(obj);
  }

 private:
  bool IsInside(int index) const { return index >= 0 && index < Length(); }
};

/// A place on the back-navigation stack: a panel, and what it is shown with when it comes back.
struct BaseContext {
  std::string panelName;
  core::List args;
};

}  // namespace Game::Common
