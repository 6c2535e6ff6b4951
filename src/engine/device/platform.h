#pragma once

namespace engine {

/// What kind of machine the client runs as. Tests and ports choose another.
enum class Platform { Android, IPhone, Windows, Mac, Linux, Editor, Other };
inline Platform platform = Platform::Android;

inline bool IsDesktop(Platform which) {
  return which == Platform::Windows || which == Platform::Mac || which == Platform::Linux;
}

}  // namespace engine
