/*
 * Checks what texts have in braces, in two ways. For a description, CheckWords cuts each part at
 * '%' and CheckPath follows its dotted steps through the given row, or through a sheet when the
 * part starts with "Conf"; the first step that leads nowhere throws assets::BadText. For
 * translations, CheckTranslations loads each Lua file of a folder and compares the braces of both
 * languages. It catches the faults and gathers them as text, so one bad entry does not hide the
 * next.
 */
#include "script/config/words_check.h"

#include <algorithm>
#include <filesystem>
#include <ranges>
#include <set>

#include "assets/formats.h"
#include "core/parse.h"
#include "engine/files/file.h"
#include "script/host/time_limit.h"

namespace script {
namespace {

using core::Value;

/// Returns what a table has under a name or a number. Throws assets::BadText when it has nothing there.
const Value& Find(const core::Map& table, std::string_view part, const std::string& name) {
  const auto number = core::TryParseNumber<int>(part);
  if (const Value* const found = table.Find(number ? Value(*number) : Value(part))) return *found;
  std::vector<std::string_view> names;
  for (const auto& [key, value] : table) names.push_back(key.isText() ? key.text() : "");
  assets::Refuse(part, "something that " + name + " has", names);
}
const Value& Find(const Value& table, std::string_view part, const std::string& name) {
  if (table.kind() == Value::Kind::Map) return Find(table.map(), part, name);
  // Scripts count from 1, so "1" gives index 0. For "0" and for a part that is no number, 0 - 1
  // wraps to the largest size_t, which fails the range check below.
  const std::size_t index = core::TryParseNumber<std::size_t>(part).value_or(0) - 1;
  if (table.kind() == Value::Kind::List && index < table.list().size()) return table.list()[index];
  assets::Refuse(part, "something that " + name + " has");
}

void CheckPath(std::string_view path, const core::Map& row, std::string name, const Sheets& sheets) {
  const core::Map* table = &row;
  if (path.starts_with("Conf")) {
    name = path.substr(0, path.find('.'));
    const auto sheet = sheets.find(name);
    if (sheet == sheets.end()) {
      const auto names = std::views::keys(sheets);
      assets::Refuse(name, "the name of a sheet", {names.begin(), names.end()});
    }
    table = &sheet->second;
    // Without a dot, as in "ConfAction", name.size() + 1 is one more than the path has, hence the
    // min.
    path.remove_prefix(std::min(name.size() + 1, path.size()));
  }
  const Value* found = nullptr;
  for (const auto part : std::views::split(path, '.')) {
    const std::string_view next(part.begin(), part.end());
    found = found ? &Find(*found, next, name) : &Find(*table, next, name);
    name.append(".").append(next);
  }
}

/// Returns what stands in braces, such as "ConfAction.1.damage_act1%" and "0".
std::vector<std::string_view> InBraces(std::string_view words) {
  std::vector<std::string_view> found;
  for (std::size_t at = 0, end; (at = words.find('{', at)) != words.npos; at = end) {
    // An unclosed brace reaches to the end: "a {x} b {y" gives "x" and "y".
    end = std::min(words.find('}', at), words.size());
    found.push_back(words.substr(at + 1, end - at - 1));
  }
  return found;
}

}  // namespace

void CheckWords(std::string_view words, const core::Map& row, const std::string& name, const Sheets& sheets) {
  for (const std::string_view path : InBraces(words)) {
    CheckPath(path.substr(0, path.find('%')), row, name, sheets);
  }
}

std::string CheckTranslations(LuaState& lua, const std::string& folder) {
  std::string faults;
  std::error_code missing;  // a game may have none
  for (const auto& entry : std::filesystem::directory_iterator(folder, missing)) {
    if (!entry.exists() || entry.path().extension() != ".lua") continue;  // an editor's, perhaps
    const std::string file = entry.path().string(), text = engine::ReadFile(file).value_or("");
    Value translations;
    try {
      const TimeLimit limit;
      translations = lua.DoString("return require('Texts/" + entry.path().stem().string() + "')").at(0);
    } catch (const std::exception& failure) {
      faults += file + ": " + failure.what() + "\n";
      continue;
    }
    // Must come before the checks of the kind, which are meant for the copy.
    if (translations.kind() == Value::Kind::Foreign) translations = translations.foreign().Copy();
    if (translations == Value(core::List())) continue;  // none yet
    if (translations.kind() != Value::Kind::Map) {
      faults += file + ": it must return a table with a translation for each English text\n";
      continue;
    }
    // Holds views of the texts, so `translations` must not change while it is in use. It starts
    // empty for each file.
    std::set<std::string_view> others;
    for (const auto& [english, other] : translations.map()) {
      try {
        if (!english.isText()) assets::Refuse(other, "an English text for each translation");
        if (!other.isText()) assets::Refuse(other, "a text");
        if (!others.insert(other.text()).second) assets::Refuse(other, "a text that no other has");
        const std::vector<std::string_view> known = InBraces(english.text());
        for (const std::string_view part : InBraces(other.text())) {
          // The '%' counts here: "{hp}" does not match "{hp%}". A translation may leave parts out
          // or repeat them.
          if (std::ranges::count(known, part) == 0) assets::Refuse(part, "what the English text has in braces", known);
        }
      } catch (const assets::BadText& bad) {
        const std::size_t at = std::min(text.find((other.isText() ? other : english).ToString()), text.size());
        faults += file + ":" + std::to_string(1 + std::count(text.begin(), text.begin() + at, '\n')) + ": " +
                  bad.what() + "\n";
      }
    }
  }
  return faults;
}

}  // namespace script
