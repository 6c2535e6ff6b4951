#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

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

/// The name of a member, a function or a static member: "Show" for MemberName<&Panel::Show>().
template <auto member>
constexpr std::string_view MemberName() {
  std::string_view name = __PRETTY_FUNCTION__;
  name = name.substr(0, name.find_first_of(";]", name.find("member = ")));
  while (name.ends_with(')')) name.remove_suffix(1);
  return name.substr(name.rfind(':') + 1);
}

/// A symbol of the C++ runtime as people write it; the symbol itself when it is none.
std::string Demangled(const char* symbol);
inline std::string Demangled(const std::type_info& type) {
  return Demangled(type.name());
}

}  // namespace engine
