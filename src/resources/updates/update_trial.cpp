#include "resources/updates/update_trial.h"

#include <filesystem>
#include <stdexcept>

#include "engine/device/application.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/log.h"

namespace Game::Common {
namespace {

namespace fs = std::filesystem;

constexpr char kStarted = '!';
constexpr const char* kGivenUp = "!!";  // two starts came to nothing; one may just have been interrupted

bool isRunning = false;    // scripts have started in this run of the program
bool isFromStart = false;  // the first of them were those of the update on trial

/// Holds the MD5 of the update on trial, and behind it a mark for each start whose scripts are still on their way to
/// the login screen, or did not get there.
std::string TrialFile() {
  return engine::Application::dataPath() + "/update_trial";
}
/// Holds the MD5 of the update that failed last.
std::string FailureFile() {
  return engine::Application::dataPath() + "/update_failed";
}

std::string Read(const std::string& file) {
  return engine::ReadFile(file).value_or("");
}
/// A full disk keeps nobody from playing.
void Write(const std::string& file, const std::string& text) {
  engine::Guard("keeping what is known of an update", [&] { engine::ReplaceFile(file, text); });
}
void Remove(const std::string& file) {
  std::error_code ignored;
  fs::remove(file, ignored);
}

}  // namespace

bool UpdateTrial::HasFailed(const std::string& md5) {
  if (md5.empty() || Read(FailureFile()) != md5) return false;
  std::error_code gone;
  const auto since = fs::file_time_type::clock::now() - fs::last_write_time(FailureFile(), gone);
  return std::chrono::abs(since) < std::chrono::hours(1);  // the clock may have been put back
}

void UpdateTrial::Begin(const std::string& archivePath) {
  const std::string md5 = engine::LowerHex(engine::Md5(Read(archivePath)));
  if (HasFailed(md5)) throw std::runtime_error("the game did not start with " + archivePath);
  engine::ReplaceFile(TrialFile(), md5);
}

bool UpdateTrial::Enter() {
  const bool isFirst = !std::exchange(isRunning, true);
  const std::string trial = Read(TrialFile());
  if (trial.empty() || (!isFirst && trial.ends_with(kStarted))) return true;
  if (trial.ends_with(kGivenUp)) return false;
  isFromStart = isFirst;
  Write(TrialFile(), trial + kStarted);
  return true;
}

bool UpdateTrial::Fail() {
  const std::string trial = Read(TrialFile());
  if (trial.empty()) return false;
  Write(FailureFile(), trial.substr(0, trial.find(kStarted)));
  Remove(TrialFile());
  return true;
}

/// A start that was begun by older scripts says nothing yet of those that fetch the next update.
void UpdateTrial::Succeed() {
  const std::string trial = Read(TrialFile());
  if (!trial.ends_with(kStarted)) return;
  if (isFromStart) return Remove(TrialFile());
  Write(TrialFile(), trial.substr(0, trial.find(kStarted)));
}

void UpdateTrial::Leave() {
  isRunning = isFromStart = false;
}

}  // namespace Game::Common
