#include "engine/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string_view detail::MemberIn(std::string_view signature) {
  std::string_view name = signature.substr(0, signature.find_first_of(";]", signature.find("member = ")));
  while (name.ends_with(')')) name.remove_suffix(1);
  return name.substr(name.rfind(':') + 1);
}

std::string Demangled(const char* symbol) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, &status),
                                                         std::free);
  return status == 0 ? name.get() : symbol;
}

}  // namespace engine
