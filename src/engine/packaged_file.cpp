#include "engine/packaged_file.h"

#include <zip.h>

#include <memory>
#include <stdexcept>

#include "engine/file.h"

namespace engine {
namespace {

constexpr std::string_view kFile = "file://", kArchive = "jar:";

[[noreturn]] void Fail(std::string_view address) {
  throw std::runtime_error("cannot read " + std::string(address));
}

}  // namespace

bool IsPackagedAddress(std::string_view address) {
  return address.starts_with(kFile) || address.starts_with(kArchive);
}

std::string ReadPackagedFile(std::string_view address) {
  if (address.starts_with(kFile)) {
    if (auto bytes = ReadFile(std::string(address.substr(kFile.size())))) return std::move(*bytes);
    Fail(address);
  }
  const std::size_t end = address.find("!/");
  std::string_view archive = address.substr(kArchive.size());
  if (end == address.npos || !archive.starts_with(kFile)) Fail(address);
  archive = address.substr(kArchive.size() + kFile.size(), end - kArchive.size() - kFile.size());
  const std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open(std::string(archive).c_str(), ZIP_RDONLY, nullptr),
                                                           &zip_discard);
  if (!zip) Fail(address);
  const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(
      zip_fopen(zip.get(), std::string(address.substr(end + 2)).c_str(), 0), &zip_fclose);
  if (!file) Fail(address);
  std::string bytes;
  char buffer[65536];
  zip_int64_t count;
  while ((count = zip_fread(file.get(), buffer, sizeof buffer)) > 0)
    bytes.append(buffer, static_cast<std::size_t>(count));
  if (count < 0) Fail(address);  // also when the checksum is wrong
  return bytes;
}

}  // namespace engine
