#include "engine/log.h"

#include <dlfcn.h>
#include <execinfo.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <thread>

#include "engine/delegate.h"
#include "engine/function_names.h"

namespace engine {
namespace {

const std::thread::id kMainThread = std::this_thread::get_id();
bool delivering = false;

struct Frames {
  void* addresses[32];
  int first = 0, count = 0;

  /// Keeps the frames from the caller on to which `address` returns.
  void Take(void* address) {
    count = backtrace(addresses, std::size(addresses));
    first = static_cast<int>(std::find(addresses, addresses + count, address) - addresses);
  }
};
thread_local Frames lastThrow;

/// Writes one line for each caller, innermost first.
std::string StackTrace(const Frames& frames) {
  return FunctionNames({frames.addresses + frames.first, frames.addresses + frames.count});
}

}  // namespace

bool OnMainThread() noexcept {
  return std::this_thread::get_id() == kMainThread;
}

void OnWrongThread(const char* what) noexcept {
  Frames here;
  here.Take(__builtin_return_address(0));
  std::fprintf(stderr, "%s may only be used on the main thread\n%s", what, StackTrace(here).c_str());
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
  std::string trace;
  if (kind == LogKind::Exception && std::current_exception()) {
    trace = StackTrace(lastThrow);
  } else if (kind == LogKind::Error || kind == LogKind::Exception) {
    Frames here;
    here.Take(__builtin_return_address(0));
    trace = StackTrace(here);
  }
  received()(std::string(text), trace, kind);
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

/// Every throw passes here on its way to the C++ library, so that a report names where it happened and not where it was
/// caught. Scripts bring traces of their own; their errors pass quickly.
extern "C" [[noreturn]] void PassThrow(void*, std::type_info*, void (*)(void*)) asm("__cxa_throw");
void PassThrow(void* thrown, std::type_info* type, void (*destroy)(void*)) {
  using Throw = void (*)(void*, std::type_info*, void (*)(void*));
  static const auto next = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
  if (!std::strstr(type->name(), "lua_longjmp")) engine::lastThrow.Take(__builtin_return_address(0));
  next(thrown, type, destroy);
  std::abort();
}
