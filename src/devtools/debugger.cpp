/*
 * Gathers the engine's log lines, measures the frame rate and draws both as a small draggable
 * window or a full-screen panel. Init subscribes LogHandler to the log, OnUpdate counts frames,
 * and OnGui draws from what those two have stored. Buttons change members such as expansion_,
 * debugType_ and logIndexBegin_ while drawing, so much of what a click does shows up in the next
 * pass. The log tab is drawn here; DrawTab takes over for the rest.
 */
#include "devtools/debugger.h"

#include <algorithm>

#include "core/date_time.h"
#include "devtools/gm_command.h"
#include "engine/clock.h"
#include "engine/delegate.h"
#include "engine/device/input.h"
#include "script/host/call.h"

namespace Game::Utility {
namespace {

// Counts on the function keys having consecutive codes: the seventh is six after the first.
constexpr int kF7 = engine::Input::kF1 + 6;
constexpr int kPage = 1000;  // lines that are listed at once
constexpr std::size_t kKept = 20 * kPage;
constexpr float kStrip = 20, kButton = 60, kLine = 20, kDetail = 100;  // high

// The four names returned here must match the types in kinds_, because LogHandler uses what Find
// returns without checking it.
const char* TypeOf(engine::LogKind kind) {
  switch (kind) {
    case engine::LogKind::Assert:
      return "Fatal";
    case engine::LogKind::Warning:
      return "Warning";
    case engine::LogKind::Log:
      return "Info";
    default:
      return "Error";
  }
}

}  // namespace

void Debugger::Init() {
  engine::Log::received().Add(engine::Bind<&Debugger::LogHandler>(this));
  engine::Log::Info("Debugger.Start");
}

Debugger::Kind* Debugger::Find(const std::string& type) {
  return std::ranges::find(kinds_, type, &Kind::type);
}
// The type has to be one of the four in kinds_; for another, find returns the end of the array,
// which must not be read.
int Debugger::CountOf(const std::string& type) const {
  return std::ranges::find(kinds_, type, &Kind::type)->count;
}
engine::Color Debugger::fpsColor() const {
  return CountOf("Error") > 0 ? Gui::kRed : CountOf("Warning") > 0 ? Gui::kYellow : Gui::kWhite;
}

void Debugger::LogHandler(const std::string& condition, const std::string& stackTrace, engine::LogKind type) {
  if (!AllowDebugging) return;
  Kind* const kind = Find(TypeOf(type));
  // Counting comes before the check of logAdd_, so the totals and the colour of the frame rate
  // keep up while adding is stopped.
  ++kind->count;
  if (!logAdd_) return;
  logInformations_.push_front({core::FormatTime(core::LocalNow(), "%H:%M:%S"), kind->type, condition, stackTrace});
  if (logInformations_.size() > kKept) logInformations_.pop_back();
}

void Debugger::OnUpdate() {
  if (!AllowDebugging) return;
  ++frameNumber_;
  const double now = engine::Clock::preciseRealTime(), passed = now - lastShowFPSTime_;
  if (passed >= 1) {
    // Divides by the time that really passed, not by one second: 61 frames in 1.02 seconds give
    // 59. The exchange also starts the next count at zero.
    fps_ = static_cast<int>(std::exchange(frameNumber_, 0) / passed);
    lastShowFPSTime_ = now;
  }
  if (engine::Input::Pressed(kF7)) GMClientInterface::CallCmd("debug");
}

void Debugger::Expand(bool expand) {
  expansion_ = expand;
  windowRect_.y = Gui::kHeight / 2;
}

void Debugger::OnGui() {
  if (!AllowDebugging) return;
  const std::string rate = "FPS:" + std::to_string(fps_);
  if (expansion_) {
    Gui::Box({0, 0, Gui::Width(), Gui::kHeight}, blocksTouches_);
    Gui::Label({0, 0, Gui::Width(), kStrip}, "DEBUGGER");
    if (Gui::Button({0, kStrip, 80, kButton}, rate, fpsColor())) return Expand(false);
    DrawHeader();
    if (debugType_ == DebugType::Console) {
      DrawLogButtons();
      return DrawLogs();
    }
    const float top = kStrip + kButton;
    return DrawTab({0, top, Gui::Width(), Gui::kHeight - top});
  }
  const engine::Vector2 way = Gui::Handle({windowRect_.x, windowRect_.y, windowRect_.width, kStrip}, "DEBUGGER");
  // Clamping keeps the whole window on the screen after a drag, also when Expand has just put it
  // at half height.
  windowRect_.x = std::clamp(windowRect_.x + way.x, 0.0f, Gui::Width() - windowRect_.width);
  windowRect_.y = std::clamp(windowRect_.y + way.y, 0.0f, Gui::kHeight - windowRect_.height);
  if (Gui::Button({windowRect_.x + 10, windowRect_.y + kStrip, 80, 30}, rate, fpsColor())) Expand(true);
}

void Debugger::DrawHeader() {
  using enum DebugType;
  constexpr std::pair<DebugType, const char*> kTabs[] = {
      {Console, "Console"}, {Performance, "性能"},        {Memory, "Memory"}, {System, "System"}, {Screen, "Screen"},
      {Quality, "Quality"}, {Environment, "Environment"}, {Debug, "Debug"},   {GM, "GM"}};
  const float width = (Gui::Width() - 80) / std::size(kTabs);
  float x = 80;
  for (const auto& [type, caption] : kTabs) {
    if (Gui::Button({x, kStrip, width, kButton}, caption, type == debugType_ ? Gui::kWhite : Gui::Dim(Gui::kWhite))) {
      debugType_ = type;
      // The tabs share one scroll position, so it would otherwise carry over to a tab of another
      // length.
      scrollTab_ = 0;
      if (type == GM) Gui::Focus();
    }
    x += width;
  }
}

void Debugger::DrawLogButtons() {
  const float width = Gui::Width() / 9;
  float x = 0;
  // Hands out the next of nine equal slots with each call: Clear, four kinds, three for paging and
  // the switch for adding. Another button needs a smaller width.
  const auto place = [&] { return engine::Rect{std::exchange(x, x + width), kStrip + kButton, width, kButton}; };
  if (Gui::Button(place(), "Clear")) {
    logInformations_.clear();
    for (Kind& kind : kinds_) kind.count = 0;
    currentLogIndex_ = -1;
  }
  for (Kind& kind : kinds_) {
    const std::string caption = std::string(kind.type) + " [" + std::to_string(kind.count) + "]";
    if (Gui::Button(place(), caption, kind.isShown ? kind.color : Gui::Dim(kind.color))) kind.isShown = !kind.isShown;
  }
  if (Gui::Button(place(), "Prev 1000")) logIndexBegin_ = std::max(logIndexBegin_ - kPage, 0);
  Gui::Label(place(), std::to_string(logIndexBegin_) + "/" + std::to_string(logInformations_.size()));
  if (Gui::Button(place(), "Next 1000")) logIndexBegin_ = std::min(logIndexBegin_ + kPage, static_cast<int>(kKept));
  if (Gui::Button(place(), logAdd_ ? "STOP ADD" : "START ADD")) logAdd_ = !logAdd_;
}

void Debugger::DrawLogs() {
  const float top = kStrip + 2 * kButton, width = Gui::Width();
  {
    Gui::Page page({0, top, width, Gui::kHeight - kDetail - top}, scrollLogView_);
    // Positions count lines of all kinds, so a page can list fewer than 1000 when some kinds are
    // hidden. A start beyond the stored lines lists nothing.
    const int end = std::min(logIndexBegin_ + kPage, static_cast<int>(logInformations_.size()));
    for (int i = logIndexBegin_; i < end; ++i) {
      const LogData& line = logInformations_[static_cast<std::size_t>(i)];
      const Kind* const kind = Find(line.type);
      if (!kind->isShown) continue;
      if (const auto at = page.Place(width, kLine)) {
        if (Gui::Button({at->x, at->y, kLine, kLine}, i == currentLogIndex_ ? "x" : "")) currentLogIndex_ = i;
        Gui::Label({at->x + kLine, at->y, width - kLine, kLine},
                   "[" + line.type + "] [" + line.time + "] " + line.message.substr(0, line.message.find('\n')),
                   kind->color);
      }
      // Runs for a line that got no place too, so that the lines after it keep their positions.
      page.NextLine();
    }
  }
  if (currentLogIndex_ < 0 || currentLogIndex_ >= static_cast<int>(logInformations_.size())) return;
  const LogData& line = logInformations_[static_cast<std::size_t>(currentLogIndex_)];
  Gui::Label({0, Gui::kHeight - kDetail, width, kDetail}, line.message + "\r\n\r\n" + line.stackTrace);
}

void Debugger::ExecuteLuaScript(const std::string& script) {
  if (!mayRunScripts || !script::RunningState()) return;
  engine::Guard("running what was typed", [&] { script::RunningState()->DoString(script); });
}

}  // namespace Game::Utility
