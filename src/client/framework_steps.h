#pragma once

#include <span>

namespace Game::Common {

/// One entry of the framework's ordered lists. A manager that is built later adds its line in framework_steps.cpp.
struct FrameworkStep {
  const char* name;  // as it shows in the log, where the list is logged
  void (*run)();
};
struct FrameworkTick {
  const char* name;
  void (*run)(float deltaTime);
};

std::span<const FrameworkStep> BaseSystems();    // made with the framework; each name is logged
std::span<const FrameworkStep> CoreSystems();    // made at every start-up, unless they exist
std::span<const FrameworkTick> FrameTicks();     // every frame
std::span<const FrameworkStep> CachesToClear();  // when a scene starts loading, at start-up and at quit
std::span<const FrameworkStep> LogicToClear();   // at start-up
std::span<const FrameworkStep> SystemsToDestroy();

}  // namespace Game::Common
