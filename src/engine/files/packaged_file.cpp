#include "engine/files/packaged_file.h"

#include <filesystem>
#include <stdexcept>

#include "core/data_folder.h"
#include "engine/files/file.h"
#include "engine/files/zip_reader.h"

namespace engine {
namespace {

constexpr std::string_view kFile = "file://", kArchive = "jar:";

[[noreturn]] void Fail(std::string_view address) {
  throw std::runtime_error("cannot read " + std::string(address));
}

/// Servers and scripts name addresses, too: none leads to anything else on the device.
std::string Own(std::string_view path) {
  return core::InDataFolderOrPackage(std::filesystem::absolute(path).string());
}

}  // namespace

bool IsPackagedAddress(std::string_view address) {
  return address.starts_with(kFile) || address.starts_with(kArchive);
}

std::string ReadPackagedFile(std::string_view address) {
  if (!address.starts_with(kArchive)) {
    const std::string_view path = address.substr(address.starts_with(kFile) ? kFile.size() : 0);
    if (auto bytes = ReadFile(Own(path))) return std::move(*bytes);
    Fail(address);
  }
  const std::size_t end = address.find("!/");
  std::string_view archive = address.substr(kArchive.size());
  if (end == address.npos || !archive.starts_with(kFile)) Fail(address);
  archive = address.substr(kArchive.size() + kFile.size(), end - kArchive.size() - kFile.size());
  const ZipReader reader{Own(archive)};
  const std::optional<int> entry = reader.Find(std::string(address.substr(end + 2)));
  if (!entry) Fail(address);
  return reader.Read(*entry);
}

}  // namespace engine
