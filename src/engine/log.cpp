#include "engine/log.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <thread>

#include "engine/delegate.h"

namespace engine {
namespace {

const std::thread::id kMainThread = std::this_thread::get_id();
bool delivering = false;

/// One line for each caller, innermost first.
std::string StackTrace() {
  void* frames[32];
  const int count = backtrace(frames, std::size(frames));
  char** symbols = backtrace_symbols(frames, count);
  std::string trace;
  for (int i = 2; symbols && i < count; ++i) {
    // "module(mangled+offset) [address]"
    std::string_view line = symbols[i];
    const std::size_t open = line.find('('), plus = line.find('+', open);
    if (open != line.npos && plus != line.npos && plus > open + 1) {
      const std::string mangled(line.substr(open + 1, plus - open - 1));
      int status = 0;
      char* name = abi::__cxa_demangle(mangled.c_str(), nullptr, nullptr, &status);
      trace += status == 0 ? name : mangled.c_str();
      std::free(name);
    } else {
      trace += line;
    }
    trace += '\n';
  }
  std::free(symbols);
  return trace;
}

}  // namespace

bool OnMainThread() noexcept {
  return std::this_thread::get_id() == kMainThread;
}

void OnWrongThread(const char* what) noexcept {
  std::fprintf(stderr, "%s may only be used on the main thread\n%s", what, StackTrace().c_str());
  std::abort();
}

LogEvent& Log::received() {
  static auto* event = new LogEvent;  // outlives every writer
  return *event;
}

void Log::Write(LogKind kind, std::string_view text) {
  if (console) {
    static constexpr const char* kLabels[] = {"error: ", "assertion: ", "warning: ", "", "exception: "};
    const std::string line = kLabels[static_cast<int>(kind)] + std::string(text) + '\n';
    std::FILE* const stream = kind == LogKind::Log || kind == LogKind::Warning ? stdout : stderr;
    std::fwrite(line.data(), 1, line.size(), stream);
    std::fflush(stream);  // whoever watches sees it now, and nothing is lost in a crash
  }
  if (!OnMainThread() || delivering || received().empty()) return;
  delivering = true;
  const bool traced = kind == LogKind::Error || kind == LogKind::Exception;
  received()(std::string(text), traced ? StackTrace() : std::string(), kind);
  delivering = false;
}

void Log::Failure(std::string_view doing) {
  Write(LogKind::Exception, std::string(doing) + ": " + CaughtMessage());
}

std::string Log::CaughtMessage() {
  try {
    throw;
  } catch (const std::exception& failure) {
    return failure.what();
  } catch (...) {
    return "a failure of unknown kind";
  }
}

}  // namespace engine
