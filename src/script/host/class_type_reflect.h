#pragma once

#include <string>

namespace script {

struct HostType;

/// Finds the classes that scripts can see by their names: in each of the client's modules, in their order, then as the
/// name stands. Null when there is none, or no interpreter. Main thread only.
class ClassTypeReflect {
 public:
  static const HostType* GetType(const std::string& className);
  static const HostType* LoadTypeFromAssembly(const std::string& assemblyName, const std::string& className);

 private:
  static constexpr const char* kAssemblies[] = {"Engine", "Game", "Game.Common", "Kestrim"};
};

}  // namespace script
