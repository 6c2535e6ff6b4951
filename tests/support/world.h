#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <string>
#include <thread>
#include <vector>

#include "common/log/singleton.h"
#include "engine/delegate.h"
#include "engine/device/application.h"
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

/// A test that steps frames by hand, in an empty scene. Scene and managers end with it.
class World : public testing::Test {
 protected:
  ~World() override {
    engine::Scene::Clear();
    engine::Routines::StopEverything();
    Game::Common::Singletons::DestroyAll();
    engine::Scene::Clear();  // the managers' last words may have created something
    engine::Clock::timeScale = 1;
  }

  static void Frames(int count, float seconds = 0.05f) {
    for (int i = 0; i < count; ++i) engine::Loop::Frame(seconds);
  }
  /// Plays on until it is over; the test fails when that takes minutes. On a busy machine each flush to the disk may
  /// take seconds, and a start has dozens.
  template <class Over>
  static void FramesUntil(Over&& over) {
    constexpr double kPatience = 200;  // seconds
    const bool ended = Within(kPatience, [&] {
      if (over()) return true;
      Frames(1);
      return false;
    });
    ASSERT_TRUE(ended) << "still waiting after " << kPatience << " seconds";
  }
};

}  // namespace support
