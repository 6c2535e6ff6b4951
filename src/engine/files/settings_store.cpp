#include "engine/files/settings_store.h"

#include <charconv>
#include <map>
#include <optional>
#include <variant>

#include "engine/files/file.h"
#include "engine/log.h"
#include "engine/percent.h"

namespace engine {
namespace {

using Setting = std::variant<int, float, std::string>;

std::map<std::string, Setting, std::less<>> settings;
std::string file;
bool changed = false;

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

bool ReadLine(std::string_view line) {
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

template <class T>
std::optional<T> Get(std::string_view key) {
  const auto found = settings.find(key);
  const T* value = found == settings.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? std::optional<T>(*value) : std::nullopt;
}

void Set(std::string_view key, Setting value) {
  settings.insert_or_assign(std::string(key), std::move(value));
  changed = true;
}

}  // namespace

void SettingsStore::Open(const std::string& path) {
  settings.clear();
  changed = false;
  file = path;
  const std::string text = ReadFile(path).value_or("");
  int unreadable = 0;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t end = std::min(text.find('\n', at), text.size());
    if (end > at && !ReadLine(std::string_view(text).substr(at, end - at))) ++unreadable;
    at = end + 1;
  }
  if (unreadable) Log::Warning("settings: " + std::to_string(unreadable) + " unreadable lines left out");
}

void SettingsStore::Save() {
  if (!changed || file.empty()) return;
  std::string text;
  for (const auto& [key, setting] : settings) text += WriteLine(key, setting) + '\n';
  try {
    ReplaceFile(file, text);
    changed = false;
  } catch (...) {
    Log::Failure("saving the settings");
  }
}

bool SettingsStore::Has(std::string_view key) {
  return settings.find(key) != settings.end();
}
void SettingsStore::Delete(std::string_view key) {
  const auto found = settings.find(key);
  if (found == settings.end()) return;
  settings.erase(found);
  changed = true;
}
void SettingsStore::DeleteAll() {
  settings.clear();
  changed = true;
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
