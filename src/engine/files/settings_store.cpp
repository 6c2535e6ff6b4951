#include "engine/files/settings_store.h"

#include <xxhash.h>

#include <charconv>
#include <filesystem>
#include <future>
#include <map>
#include <optional>
#include <variant>

#include "engine/clock.h"
#include "engine/files/file.h"
#include "engine/log.h"
#include "engine/percent.h"

namespace engine {
namespace {

using Setting = std::variant<int, float, std::string>;
using Settings = std::map<std::string, Setting, std::less<>>;

constexpr double kDelay = 5;        // seconds from a change until it is saved
constexpr double kRetryDelay = 60;  // the same after a failure

Settings settings;
std::string file;
std::optional<double> due;  // the real time at which the changes are saved; nothing while there are none
std::future<bool> saving;   // whether a save in the background went well

/// One line a setting: its kind (i, f, t), the key, "=" and the value; "%" begins two hex digits.
std::string Escape(std::string_view text) {
  std::string line;
  for (const char c : text) {
    if (c == '%' || c == '=' || c == '\n' || c == '\r') {
      AppendPercent(line, c);
    } else {
      line += c;
    }
  }
  return line;
}

std::optional<std::string> Unescape(std::string_view line) {
  std::string text;
  for (std::size_t i = 0; i < line.size(); ++i) {
    unsigned code = 0;
    if (line[i] != '%') {
      text += line[i];
    } else if (i + 2 < line.size() &&
               std::from_chars(line.data() + i + 1, line.data() + i + 3, code, 16).ptr == line.data() + i + 3) {
      text += static_cast<char>(code);
      i += 2;
    } else {
      return std::nullopt;
    }
  }
  return text;
}

template <class T>
std::optional<Setting> Number(std::string_view text) {
  T value{};
  const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (failure != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

bool ReadLine(std::string_view line, Settings& settings) {
  const std::size_t equals = line.find('=');
  if (line.size() < 2 || equals == line.npos) return false;
  const auto key = Unescape(line.substr(1, equals - 1));
  const std::string_view text = line.substr(equals + 1);
  std::optional<Setting> value;
  if (line[0] == 'i') value = Number<int>(text);
  if (line[0] == 'f') value = Number<float>(text);
  if (line[0] == 't') value = Unescape(text);
  if (!key || !value) return false;
  settings[*key] = std::move(*value);
  return true;
}

std::string WriteLine(const std::string& key, const Setting& setting) {
  char number[32];
  const auto print = [&](auto value) {
    return std::string(number, std::to_chars(number, number + sizeof number, value).ptr);
  };
  const std::string name = Escape(key) + '=';
  if (const int* value = std::get_if<int>(&setting)) return 'i' + name + print(*value);
  if (const float* value = std::get_if<float>(&setting)) return 'f' + name + print(*value);
  return 't' + name + Escape(std::get<std::string>(setting));
}

/// The first line of a file, before these ones.
std::string Checksum(std::string_view lines) {
  return '#' + std::to_string(XXH3_64bits(lines.data(), lines.size()));
}

/// Adds what can be read. Returns false when that is not all: the file is missing, damaged or cut off.
bool Read(const std::string& path, Settings& settings) {
  const std::string text = ReadFile(path).value_or("");
  const std::size_t first = text.find('\n');
  bool whole =
      !text.starts_with('#') || (first != text.npos && text.substr(0, first) == Checksum(text.substr(first + 1)));
  for (std::size_t at = text.starts_with('#') ? first : 0; at < text.size();) {
    const std::size_t end = std::min(text.find('\n', at), text.size());
    if (end > at && !ReadLine(std::string_view(text).substr(at, end - at), settings)) whole = false;
    at = end + 1;
  }
  return whole && !text.empty();
}

std::string CopyOf(const std::string& path) {
  return path + ".before";
}

/// The file that was there stays as the copy.
bool Write(const std::string& path, const std::string& lines) {
  return Guard("saving the settings", [&] {
    const std::string next = path + ".next";
    ReplaceFile(next, Checksum(lines) + '\n' + lines);
    if (std::filesystem::exists(path)) std::filesystem::rename(path, CopyOf(path));
    std::filesystem::rename(next, path);
    FlushFolderOf(path);
  });
}

std::string Lines() {
  std::string lines;
  for (const auto& [key, setting] : settings) lines += WriteLine(key, setting) + '\n';
  return lines;
}

/// What a save in the background could not write is still to be saved.
void FinishSaving() {
  if (saving.valid() && !saving.get() && !due) due = Clock::preciseRealTime() + kRetryDelay;
}

void Change() {
  if (!due) due = Clock::preciseRealTime() + kDelay;
}

template <class T>
std::optional<T> Get(std::string_view key) {
  const auto found = settings.find(key);
  const T* value = found == settings.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? std::optional<T>(*value) : std::nullopt;
}

void Set(std::string_view key, Setting value) {
  const auto found = settings.find(key);
  if (found != settings.end() && found->second == value) return;
  settings.insert_or_assign(std::string(key), std::move(value));
  Change();
}

}  // namespace

void SettingsStore::Open(const std::string& path) {
  FinishSaving();
  due.reset();
  file = path;
  Settings found, before;
  if (!Read(path, found)) {
    const bool isKept = Read(CopyOf(path), before);
    if (isKept || !found.empty()) Log::Warning("settings: the file is damaged; what was saved before it counts");
    if (isKept) {
      found = std::move(before);
      std::error_code ignored;
      std::filesystem::remove(path, ignored);  // it must not take the place of the copy
    }
  }
  settings = std::move(found);
}

void SettingsStore::Save() {
  FinishSaving();
  if (!due || file.empty()) return;
  due.reset();
  if (!Write(file, Lines())) due = Clock::preciseRealTime() + kRetryDelay;
}

void SettingsStore::Update() {
  if (!due || Clock::preciseRealTime() < *due || file.empty()) return;
  FinishSaving();
  due.reset();
  saving = std::async(std::launch::async, Write, file, Lines());
}

bool SettingsStore::Has(std::string_view key) {
  return settings.find(key) != settings.end();
}
void SettingsStore::Delete(std::string_view key) {
  const auto found = settings.find(key);
  if (found == settings.end()) return;
  settings.erase(found);
  Change();
}
void SettingsStore::DeleteAll() {
  settings.clear();
  Change();
}

int SettingsStore::GetInt(std::string_view key, int fallback) {
  return Get<int>(key).value_or(fallback);
}
float SettingsStore::GetFloat(std::string_view key, float fallback) {
  return Get<float>(key).value_or(fallback);
}
std::string SettingsStore::GetText(std::string_view key, std::string_view fallback) {
  return Get<std::string>(key).value_or(std::string(fallback));
}
void SettingsStore::SetInt(std::string_view key, int value) {
  Set(key, value);
}
void SettingsStore::SetFloat(std::string_view key, float value) {
  Set(key, value);
}
void SettingsStore::SetText(std::string_view key, std::string_view value) {
  Set(key, std::string(value));
}

}  // namespace engine
