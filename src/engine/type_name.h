#pragma once

#include <string_view>

namespace engine {

/// The full name of a class as it is written in the source, such as "Game::Common::Net::NetManager".
template <class T>
constexpr std::string_view TypeName() {
  std::string_view name = __PRETTY_FUNCTION__;
  name.remove_prefix(name.find("T = ") + 4);
  return name.substr(0, name.find_first_of(";]"));
}

/// The name without its namespaces.
template <class T>
constexpr std::string_view SimpleName() {
  constexpr std::string_view name = TypeName<T>();
  const std::size_t scope = name.substr(0, name.find('<')).rfind("::");
  return scope == std::string_view::npos ? name : name.substr(scope + 2);
}

}  // namespace engine
