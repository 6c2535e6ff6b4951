#include <filesystem>
#include <regex>
#include <set>
#include <sstream>

#include "engine/files/file.h"

/// What keeps the source tree as it is meant to be.
namespace {

namespace fs = std::filesystem;

const fs::path kSources = GAME_FOLDER "/../src";

/// What an expression captures first, in each of its matches.
std::vector<std::string> Matches(const std::string& text, const char* expression) {
  const std::regex regex(expression);
  std::vector<std::string> found;
  for (std::sregex_iterator at(text.begin(), text.end(), regex), end; at != end; ++at) found.push_back((*at)[1]);
  return found;
}

/// Each file with that extension, by its path below src/.
std::map<std::string, std::string> Files(std::string_view extension) {
  std::map<std::string, std::string> files;
  for (const auto& entry : fs::recursive_directory_iterator(kSources)) {
    if (!entry.is_regular_file() || entry.path().extension() != extension) continue;
    files[entry.path().lexically_relative(kSources)] = engine::ReadFile(entry.path()).value();
  }
  return files;
}

/// From 0 for the lowest; folders that are not among the layers stand above them all.
std::size_t LayerOf(const std::string& path) {
  std::istringstream layers(LAYERS);
  const std::vector<std::string> all{std::istream_iterator<std::string>(layers), {}};
  return static_cast<std::size_t>(std::ranges::find(all, path.substr(0, path.find('/'))) - all.begin());
}

TEST(House, HeadersIncludeOnlyWhatLiesBelow) {
  // Not one more: what a header needs from above it declares forward.
  std::set<std::pair<std::string, std::string>> upwards{
      {"core/value.h", "engine/object.h"},
  };
  for (const auto& [header, text] : Files(".h")) {
    const std::string folder = header.substr(0, header.find('/') + 1);
    for (const std::string& included : Matches(text, "#include \"([^\"]+)\"")) {
      const bool isBelow = included.starts_with(folder) || LayerOf(included) < LayerOf(header);
      EXPECT_TRUE(isBelow || upwards.erase({header, included}) > 0) << header << " includes " << included;
    }
  }
  for (const auto& [header, included] : upwards) ADD_FAILURE() << header << " no longer includes " << included;
}

/// So each header is compiled with nothing before it; the build compiles those without a source by themselves.
TEST(House, SourcesIncludeTheirOwnHeaderFirst) {
  const auto headers = Files(".h");
  for (const auto& [source, text] : Files(".cpp")) {
    const std::string own = fs::path(source).replace_extension(".h");
    if (!headers.contains(own)) continue;
    EXPECT_EQ(Matches(text, "#include [<\"]([^>\"]+)").at(0), own);
  }
}

/// g++ 12 destroys twice what an awaiting expression puts together in braces, and what a lambda written there has
/// copied. References may die twice; whatever else is needed gets a name before.
TEST(House, RoutinesAwaitNothingThatDiesTwice) {
  constexpr const char* kCopies = R"(co_await ([^;{]*(?:[({, ]\[(?!&\])|(?:\w|\(|, )\{(?!\[&\])).*))";
  auto sources = Files(".cpp");
  sources.merge(Files(".h"));
  for (const auto& [source, text] : sources) {
    if (text.find("co_await") == text.npos) continue;  // expressions take their time
    for (const std::string& awaited : Matches(text, kCopies)) ADD_FAILURE() << source << " awaits " << awaited;
  }
}

/// What a folder shows to scripts and texts does not count until its module names it.
TEST(House, ModulesNameAllThatTheirFoldersOffer) {
  auto sources = Files(".cpp");
  for (const auto& [source, text] : sources) {
    const fs::path path = source;
    if (!Matches(path.filename(), "^(exposed|described)").size()) continue;
    fs::path folder = path.parent_path();  // or one above it
    while (!sources.contains(folder / "module.cpp") && folder.has_parent_path()) folder = folder.parent_path();
    const std::string& module = sources[folder / "module.cpp"];
    const std::size_t helpers = text.rfind("}  // namespace\n");
    const std::string offered = text.substr(helpers == text.npos ? 0 : helpers);
    for (const std::string& name : Matches(offered, "\nvoid ((?:Expose|Describe)\\w+)\\(")) {
      EXPECT_NE(module.find("::" + name), module.npos) << source << ": " << name;
    }
  }
}

}  // namespace
