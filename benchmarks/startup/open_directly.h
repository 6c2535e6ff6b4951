#pragma once

/// The benchmarks' own program, started with this word, opens a window, loads what the client's first panels need,
/// draws it and ends.
inline constexpr const char* kOpenDirectly = "--open-directly";
int OpenDirectly();
