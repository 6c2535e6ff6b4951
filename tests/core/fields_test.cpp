#include "core/fields.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <sstream>

namespace {

struct Described {
  std::string base;
  std::string firstCall;  // what stands first in its Fields; empty when it has none of its own
};

/// All classes of the sources by name, as far as their text tells.
std::map<std::string, Described> AllClasses() {
  const std::regex kClass(R"(\n *(?:class|struct) (\w+)(?: final)?(?: : public ([\w:]+))?[^;{]*\{)");
  const std::regex kFields(R"(static void Fields\(auto& self, auto&& field\) \{\s*([^;]*;))");
  std::map<std::string, Described> classes;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(GAME_FOLDER "/../src")) {
    if (entry.path().extension() != ".h") continue;
    std::ostringstream stream;
    stream << std::ifstream(entry.path()).rdbuf();
    const std::string text = stream.str();
    for (std::sregex_iterator at(text.begin(), text.end(), kClass), end; at != end;) {
      const std::smatch match = *at++;
      const auto from = text.begin() + match.position() + match.length();
      const auto to = at == end ? text.end() : text.begin() + at->position();
      Described& described = classes[match[1]];
      described.base = match[2].str().substr(match[2].str().rfind(':') + 1);
      std::smatch fields;
      if (std::regex_search(from, to, fields, kFields)) described.firstCall = fields[1];
    }
  }
  return classes;
}

/// Else clones, content and scripts would miss the base's members, silently.
TEST(Fields, OfADerivedClassBeginWithThoseOfItsBase) {
  const std::map<std::string, Described> classes = AllClasses();
  ASSERT_GT(classes.size(), 300u);
  for (const auto& [name, described] : classes) {
    if (described.firstCall.empty()) continue;
    auto base = classes.find(described.base);
    while (base != classes.end() && base->second.firstCall.empty()) base = classes.find(base->second.base);
    if (base == classes.end()) continue;
    EXPECT_NE(described.firstCall.find("::Fields(self, field);"), std::string::npos)
        << name << "::Fields must begin with " << base->first << "::Fields(self, field);";
  }
}

}  // namespace
