#pragma once

namespace core {

/// Whether this program is for developers: one with sanitizers. Players get the others.
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
inline constexpr bool kDebugBuild = true;
#else
inline constexpr bool kDebugBuild = false;
#endif

}  // namespace core
