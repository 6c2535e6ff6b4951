/*
 * Keeps typed settings in a sorted map and saves them as lines of text. Open fills the map from
 * the file or from a whole copy beside it, and setters mark it as changed. Update, called again
 * and again, hands the text to a background thread; Save writes it at once. Finish takes in the
 * result of either, and a failure marks the map as changed again. This state has no lock, so
 * callers must stay on one thread; the background one works on copies of path and text.
 */
#include "engine/files/settings_store.h"

#include <xxhash.h>

#include <charconv>
#include <filesystem>
#include <future>
#include <map>
#include <optional>
#include <stdexcept>
#include <variant>

#include "engine/clock.h"
#include "engine/files/file.h"
#include "engine/log.h"
#include "engine/percent.h"

namespace engine {
namespace {

using Setting = std::variant<int, float, std::string>;
using Settings = std::map<std::string, Setting, std::less<>>;

constexpr double kPause = 0.5;      // seconds from one save to the next
constexpr double kRetryPause = 60;  // the same after a failure

Settings settings;
std::string file;
bool isChanged = false;    // since the last save
bool hasFailed = false;    // the last save
double nextSave = 0;       // not before this real time
std::future<bool> saving;  // whether a save in the background went well

/// One line a setting: its kind (i, f, t), the key, "=" and the value; "%" begins two hex digits.
std::string Escape(std::string_view text) {
  // A bare "=" ends the key and a line break ends the setting, so neither may stand in a text.
  // "50%" becomes "50%25".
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

// Returns nothing when a "%" lacks its two digits, as in "5%" or "%4x": from_chars must stop right
// behind the second.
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

// The whole text must be the number: "12x", an empty text or one beyond T's range gives nothing.
template <class T>
std::optional<Setting> Number(std::string_view text) {
  T value{};
  const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (failure != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

// "ivolume=7" sets "volume" to the int 7. An unknown kind leaves `value` empty, and the line is
// refused. The parameter hides the map of the same name above.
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
  // A file without a checksum line is whole when each of its lines can be read.
  bool whole =
      !text.starts_with('#') || (first != text.npos && text.substr(0, first) == Checksum(text.substr(first + 1)));
  // Starts at the line break behind the checksum, which passes as an empty line. When that break
  // is missing, `first` is npos and nothing is read.
  for (std::size_t at = text.starts_with('#') ? first : 0; at < text.size();) {
    const std::size_t end = std::min(text.find('\n', at), text.size());
    if (end > at && !ReadLine(std::string_view(text).substr(at, end - at), settings)) whole = false;
    at = end + 1;
  }
  return whole && !text.empty();
}

constexpr const char* kNext = ".next";      // lies beside the file until it replaces it
constexpr const char* kBefore = ".before";  // the file that was replaced

bool Write(const std::string& path, const std::string& lines) {
  return Guard("saving the settings", [&] {
    const std::string text = Checksum(lines) + '\n' + lines;
    const bool hasFile = std::filesystem::exists(path);
    try {
      ReplaceFile(path + kNext, text);
    } catch (const std::system_error&) {  // a full disk may have the room of the older file
      // Without a file in place, the older one may be the last good copy, so it stays.
      if (!hasFile || !std::filesystem::remove(path + kBefore)) throw;
      ReplaceFile(path + kNext, text);
    }
    // Should the process end between the two renames, no file has the plain name, but Open finds
    // the new text under kNext.
    if (hasFile) std::filesystem::rename(path, path + kBefore);
    std::filesystem::rename(path + kNext, path);
    FlushFolderOf(path);
  });
}

std::string Lines() {
  std::string lines;
  for (const auto& [key, setting] : settings) lines += WriteLine(key, setting) + '\n';
  return lines;
}

/// What could not be written is still to be saved.
void Finish(bool isSaved) {
  hasFailed = !isSaved;
  // Success leaves isChanged alone: it was cleared for this save, and a Set since then still has
  // to be saved.
  if (isSaved) return;
  isChanged = true;
  nextSave = Clock::preciseRealTime() + kRetryPause;
}
void FinishSaving() {
  // get waits for the thread and empties the future, so a result counts once.
  if (saving.valid()) Finish(saving.get());
}

// A setting of another kind counts as missing; nothing is converted.
template <class T>
std::optional<T> Get(std::string_view key) {
  const auto found = settings.find(key);
  const T* value = found == settings.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? std::optional<T>(*value) : std::nullopt;
}

void Set(std::string_view key, Setting value) {
  const auto found = settings.find(key);
  // Variants are equal only when their kinds are, so an int 1 in place of a float 1 is a change.
  if (found != settings.end() && found->second == value) return;
  settings.insert_or_assign(std::string(key), std::move(value));
  isChanged = true;
}

}  // namespace

void SettingsStore::Open(const std::string& path) {
  // Comes first, as a failure collected later would land in the flags of the new file.
  FinishSaving();
  isChanged = hasFailed = false;
  nextSave = 0;
  file = path;
  settings.clear();
  if (Read(path, settings)) return;
  // The newer copy goes first, and each is read into a map of its own, so a damaged one leaves
  // nothing behind.
  for (const char* other : {kNext, kBefore}) {
    Settings found;
    if (!Read(path + other, found)) continue;
    settings = std::move(found);
    std::error_code ignored;
    std::filesystem::remove(path, ignored);  // it must not take the place of the other one
    return Log::Warning("settings: the file is damaged; what was saved beside it counts");
  }
  if (!settings.empty()) return Log::Warning("settings: the file is damaged; what can be read of it counts");
  std::error_code ignored;
  if (!std::filesystem::exists(path, ignored)) return;
  // A file that exists but cannot be read must not pass for an empty one, or the next save would
  // put it aside.
  if (!ReadFile(path)) throw std::runtime_error(path + " cannot be read");
  Log::Error("settings: nothing can be read, the player starts anew: " + path);
}

void SettingsStore::Save() {
  // A background save that failed sets isChanged again here, so this save makes up for it.
  FinishSaving();
  if (!isChanged || file.empty()) return;
  isChanged = false;
  Finish(Write(file, Lines()));
}

void SettingsStore::Update() {
  const bool isSaving = saving.valid() && saving.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  if (isSaving || file.empty()) return;
  // Comes before the checks below, as a failure moves nextSave 60 seconds on. It does not block:
  // the thread is done by now.
  FinishSaving();
  const double now = Clock::preciseRealTime();
  if (!isChanged || now < nextSave) return;
  // After a save at 10.0, changes at 10.1 and 10.3 go out together with the first call from 10.5
  // on.
  nextSave = now + kPause;
  // Lines runs on the caller's thread, before the new one starts. isChanged is cleared afterwards,
  // so it stays true when async throws.
  saving = std::async(std::launch::async, Write, file, Lines());  // fails where no thread can be had just now
  isChanged = false;
}

bool SettingsStore::canSave() {
  // Tells of the last save whose result was collected: a failure in the background shows once
  // Update or Save has taken it in.
  return !hasFailed;
}

bool SettingsStore::Has(std::string_view key) {
  return settings.find(key) != settings.end();
}
void SettingsStore::Delete(std::string_view key) {
  const auto found = settings.find(key);
  if (found == settings.end()) return;
  settings.erase(found);
  isChanged = true;
}
void SettingsStore::DeleteAll() {
  settings.clear();
  isChanged = true;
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
  // The text is copied explicitly, as a string_view does not turn into a Setting by itself.
  Set(key, std::string(value));
}

}  // namespace engine
