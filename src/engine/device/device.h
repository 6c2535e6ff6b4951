#pragma once

#include <string>

namespace engine {

/// Facts about the machine.
class Device {
 public:
  static std::string model();
  /// The same on every start with the same data folder.
  static std::string uniqueId();
  static std::string processorType();
  static int processorCount();
  static int processorFrequency();  // MHz, 0 when the system does not say
  static int systemMemory();        // MB
  static int graphicsMemory();      // MB; a quarter of the system's where the two share one
  static std::string operatingSystem();
  /// Two letters, such as "en".
  static std::string language();
};

}  // namespace engine
