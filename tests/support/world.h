#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <source_location>
#include <string>
#include <thread>
#include <vector>

#include "common/log/singleton.h"
#include "engine/delegate.h"
#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/scene/loop.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene.h"

namespace support {

/// A folder of the test's own that is gone afterwards.
class TemporaryFolder {
 public:
  explicit TemporaryFolder(const std::filesystem::path& parent = std::filesystem::temp_directory_path()) {
    std::string pattern = (parent / "test-XXXXXX").string();
    path_ = mkdtemp(pattern.data());
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
  ~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path_, ignored);
  }
  const std::string& path() const { return path_; }
  std::string operator/(const std::string& name) const { return path_ + "/" + name; }

 private:
  std::string path_;
};

/// The lines that the main thread logs meanwhile; nothing of it is printed.
class LogCapture : public engine::Object {
 public:
  struct Line {
    std::string text;
    engine::LogKind kind;
  };

  LogCapture() : console_(std::exchange(engine::Log::console, false)) {
    engine::Log::received().Add(engine::LogEvent::Handler::To<&LogCapture::Take>(this));
  }
  ~LogCapture() override {
    engine::Log::received().Remove(engine::LogEvent::Handler::To<&LogCapture::Take>(this));
    engine::Log::console = console_;
  }

  std::vector<Line> lines;
  bool Has(std::string_view part) const { return Count(part) > 0; }
  int Count(std::string_view part) const {
    return static_cast<int>(std::count_if(lines.begin(), lines.end(),
                                          [&](const Line& line) { return line.text.find(part) != line.text.npos; }));
  }

 private:
  void Take(const std::string& text, const std::string&, engine::LogKind kind) { lines.push_back({text, kind}); }
  bool console_;
};

/// Waits for what other threads and peers do, at most some seconds: "EXPECT_TRUE(support::Within(5, [&] { return ...;
/// }))".
template <class Over>
bool Within(double seconds, Over&& over) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  while (!over()) {
    if (std::chrono::steady_clock::now() > end) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}

inline std::string lastError;  // in the log of a World; the first one of a script stays
inline bool isInVain = false;  // whether a test has waited for what never came

/// Ends a test where it waits.
[[noreturn]] inline void GiveUp(const std::string& why, std::source_location caller,
                                testing::TestPartResult::Type type = testing::TestPartResult::kFatalFailure) {
  const auto line = static_cast<int>(caller.line());
  GTEST_MESSAGE_AT_(caller.file_name(), line, why.c_str(), type) << "The latest error: " << lastError;
  throw testing::AssertionException({type, caller.file_name(), line, why.c_str()});
}

/// Waits for what has to come; the test ends here when that takes minutes. On a busy machine each flush to the disk may
/// take seconds, and a start has dozens. Tests that would have to wait after that are skipped: each might take as long.
template <class Over>
void Await(Over&& over, std::source_location caller = std::source_location::current()) {
  if (Within(isInVain ? 0 : 200, over)) return;
  if (isInVain) GiveUp("another test has waited in vain", caller, testing::TestPartResult::kSkip);
  isInVain = true;
  GiveUp("still waiting after 200 seconds", caller);
}

/// A test that steps frames by hand, in an empty scene. Scene and managers end with it.
class World : public testing::Test {
 protected:
  World() {
    lastError.clear();
    scriptsMayFail = false;
    engine::Log::received().Add(engine::LogEvent::Handler::To<&World::Hear>());
  }
  ~World() override {
    engine::Scene::Clear();
    engine::Routines::StopEverything();
    Game::Common::Singletons::DestroyAll();
    engine::Scene::Clear();  // the managers' last words may have created something
    engine::Clock::timeScale = 1;
    engine::Screen::SetResolution(1920, 1080, false);
    engine::Screen::safe.reset();
    engine::Log::received().Remove(engine::LogEvent::Handler::To<&World::Hear>());
  }

  static void Frames(int count, float seconds = 0.05f) {
    for (int i = 0; i < count; ++i) engine::Loop::Frame(seconds);
  }
  static inline bool scriptsMayFail = false;  // in this test

  /// Plays on until it is over, which nobody waits for once a script has failed.
  template <class Over>
  static void FramesUntil(Over&& over, std::source_location caller = std::source_location::current()) {
    Await(
        [&] {
          if (over()) return true;
          if (HasScriptFailed()) GiveUp("a script has failed", caller);
          Frames(1);
          return false;
        },
        caller);
  }

 private:
  static bool HasScriptFailed() { return !scriptsMayFail && lastError.starts_with("lua Error"); }
  static void Hear(const std::string& text, const std::string&, engine::LogKind kind) {
    const bool isError = kind == engine::LogKind::Error || kind == engine::LogKind::Exception;
    if (isError && !HasScriptFailed()) lastError = text;
  }
};

/// Does something once, when its object is hidden or goes.
struct OnHidden final : engine::Component {
  std::function<void()> act;
  void OnDisable() override {
    if (const auto once = std::exchange(act, nullptr)) once();
  }
};

}  // namespace support
