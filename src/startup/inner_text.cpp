/*
 * Reads the key and text pairs of one language from the package into a single table, which GetText
 * searches until Init or Clear empties it.
 */
#include "startup/inner_text.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "core/decode_text.h"
#include "core/parse.h"
#include "engine/device/application.h"
#include "resources/assets/res_loader.h"

namespace Game::Common {
namespace {

// The transparent comparison lets GetText search by string_view without making a string.
std::map<std::string, std::string, std::less<>> texts;

std::optional<std::string> Read(const std::string& language) {
  return ResLoader::SyncReadBytesByPath(engine::Application::packagePath + "/Config/InnerText_" + language + ".txt");
}

}  // namespace

void InnerText::Init(const std::string& language) {
  texts.clear();
  auto file = Read(language);
  if (!file && language != "en") file = Read("en");
  // When the English file is missing too, the text is empty and so is the table.
  std::istringstream lines(core::DecodeText(file.value_or("")));
  for (std::string line; std::getline(lines, line);) {
    // A line needs exactly one equals sign: "a = b = c" is skipped, as is a line without any.
    if (std::ranges::count(line, '=') != 1) continue;
    const std::string_view whole = line;
    const std::size_t equals = whole.find('=');
    // emplace keeps the first text when a key comes twice.
    texts.emplace(core::Trim(whole.substr(0, equals)), core::Trim(whole.substr(equals + 1)));
  }
}

std::string InnerText::GetText(std::string_view key) {
  const auto found = texts.find(key);
  return found == texts.end() ? "" : found->second;
}
void InnerText::Clear() {
  texts.clear();
}

}  // namespace Game::Common
