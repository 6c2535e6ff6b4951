#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <string>
#include <thread>
#include <vector>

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

/// A test that steps frames by hand, in an empty scene that is empty again afterwards.
class World : public testing::Test {
 protected:
  ~World() override {
    engine::Scene::Clear();
    engine::Routines::StopEverything();
    engine::Clock::timeScale = 1;
  }

  static void Frames(int count, float seconds = 0.05f) {
    for (int i = 0; i < count; ++i) engine::Loop::Frame(seconds);
  }
  /// For what other threads and peers do meanwhile.
  template <class Over>
  static void FramesUntil(Over&& over) {
    while (!over()) {
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
};

}  // namespace support
