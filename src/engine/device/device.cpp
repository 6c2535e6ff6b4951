/*
 * Answers questions about the machine from system files, library calls and the environment. Nearly
 * everything is read afresh on each call; only a newly made identifier is kept in memory. The
 * identifier lives in the data folder, so the data path must be set before it is asked for.
 */
#include "engine/device/device.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>
#include <random>
#include <string_view>
#include <thread>

#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/log.h"

namespace engine {
namespace {

/// The value behind "name<blanks>: value" in a file of the system.
std::string Fact(const char* path, std::string_view name) {
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    const std::size_t colon = line.find(':');
    // The first match wins, here the first processor's. For "cpu MHz", two tabs and ": 2400.000",
    // the colon is at 9 and the value begins at 11.
    if (!line.starts_with(name) || colon == line.npos) continue;
    const std::size_t value = line.find_first_not_of(" \t", colon + 1);
    return value == line.npos ? "" : line.substr(value);
  }
  return "";
}

}  // namespace

std::string Device::model() {
  char name[256] = "";
  // The last byte stays zero, so a name that is cut off is still terminated.
  gethostname(name, sizeof name - 1);
  return name;
}

std::string Device::uniqueId() {
  const std::string path = Application::dataPath() + "/device_id";
  if (const auto known = ReadFile(path); known && known->size() == 32) return *known;
  // Made once per run, so the answer stays the same even while the file cannot be written; each
  // further call tries again.
  static const std::string made = [] {
    std::random_device random;
    std::string id;
    while (id.size() < 32) id += "0123456789abcdef"[random() % 16];
    return id;
  }();
  Guard("keeping the device's identifier", [&] { ReplaceFile(path, made); });  // later, when the disk is full now
  return made;
}

std::string Device::processorType() {
  return Fact("/proc/cpuinfo", "model name");
}
int Device::processorCount() {
  return static_cast<int>(std::thread::hardware_concurrency());
}
int Device::processorFrequency() {
  // atoi stops at the decimal point and makes 0 of an empty text.
  return std::atoi(Fact("/proc/cpuinfo", "cpu MHz").c_str());
}
int Device::systemMemory() {
  // Pages of 4096 bytes count as 4 KB: 4194304 pages give 16384 MB.
  return static_cast<int>(sysconf(_SC_PHYS_PAGES) * (sysconf(_SC_PAGESIZE) / 1024) / 1024);
}

int Device::graphicsMemory() {
  std::ifstream own("/sys/class/drm/card0/device/mem_info_vram_total");
  std::int64_t bytes = 0;
  return own >> bytes ? static_cast<int>(bytes >> 20) : systemMemory() / 4;
}

std::string Device::operatingSystem() {
  utsname name{};
  uname(&name);
  return std::string(name.sysname) + " " + name.release;
}
std::string Device::language() {
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* const value = std::getenv(variable);
    // Passes over "C" and "POSIX" to the next variable, while "de_DE.UTF-8" gives "de".
    if (value && std::strlen(value) > 1 && std::islower(static_cast<unsigned char>(value[0]))) {
      return std::string(value, 2);
    }
  }
  return "en";
}

}  // namespace engine
