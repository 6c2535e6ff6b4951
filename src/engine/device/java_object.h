#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "core/value.h"

namespace engine {

/// An object or a class of the phone's other runtime, whose fields and methods the bridge reaches by name. Whoever
/// stands in for the phone fills them in. Main thread only.
class JavaObject final : public Object {
 public:
  using Method = std::function<core::Value(const core::List& arguments)>;

  std::map<std::string, core::Value> fields;
  std::map<std::string, Method> methods;

  /// The static members of a class; it has none until somebody adds them.
  static JavaObject& Class(const std::string& name) {
    std::unique_ptr<JavaObject>& found = classes_[name];
    if (!found) found = std::make_unique<JavaObject>();
    return *found;
  }

  /// Nil when there is no such field.
  core::Value Get(const std::string& name) const {
    const auto found = fields.find(name);
    return found == fields.end() ? core::Value() : found->second;
  }
  /// Nil when there is no such method.
  core::Value Call(const std::string& name, const core::List& arguments = {}) const {
    const auto found = methods.find(name);
    return found == methods.end() ? core::Value() : found->second(arguments);
  }

 private:
  static inline std::map<std::string, std::unique_ptr<JavaObject>> classes_;
};

}  // namespace engine
