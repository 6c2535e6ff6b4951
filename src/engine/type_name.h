#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

namespace engine {

namespace detail {
template <class T>
constexpr std::string_view Signature() {
  return __PRETTY_FUNCTION__;
}
/// What stands in a signature after "member = ", without its scopes.
std::string_view MemberIn(std::string_view signature);
}  // namespace detail

/// The full name of a class as it is written in the source, such as "Game::Common::Net::NetManager".
template <class T>
constexpr std::string_view TypeName() {
  constexpr std::size_t kBefore = detail::Signature<int>().find("int"), kAround = detail::Signature<int>().size() - 3;
  const std::string_view signature = detail::Signature<T>();
  return {signature.data() + kBefore, signature.size() - kAround};
}

/// The name without its namespaces.
template <class T>
constexpr std::string_view SimpleName() {
  const std::string_view name = TypeName<T>();
  std::size_t begin = 0;
  for (std::size_t i = 0; i < name.size() && name[i] != '<'; ++i) {
    if (name[i] == ':') begin = i + 1;
  }
  return {name.data() + begin, name.size() - begin};
}

/// The name of a member, a function or a static member: "Show" for MemberName<&Panel::Show>().
template <auto member>
std::string_view MemberName() {
  return detail::MemberIn(__PRETTY_FUNCTION__);
}

/// A symbol of the C++ runtime as people write it; the symbol itself when it is none.
std::string Demangled(const char* symbol);
inline std::string Demangled(const std::type_info& type) {
  return Demangled(type.name());
}

}  // namespace engine
