#include "engine/files/zip_reader.h"

#include <zip.h>

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace engine {
namespace {

constexpr std::size_t kPiece = 1 << 20;

std::string TextOf(int error) {
  zip_error_t details;
  zip_error_init_with_code(&details, error);
  const std::string text = zip_error_strerror(&details);
  zip_error_fini(&details);
  return text;
}

}  // namespace

void ZipReader::Closer::operator()(zip* archive) const {
  zip_discard(archive);
}

ZipReader::ZipReader(const std::string& path) : path_(path) {
  int error = 0;
  archive_.reset(zip_open(path.c_str(), ZIP_RDONLY, &error));
  if (!archive_) Fail(TextOf(error));
}

int ZipReader::count() const {
  return static_cast<int>(zip_get_num_entries(archive_.get(), 0));
}

ZipReader::Entry ZipReader::At(int index) const {
  zip_stat_t facts;
  if (zip_stat_index(archive_.get(), static_cast<zip_uint64_t>(index), 0, &facts) != 0) {
    Fail(zip_strerror(archive_.get()));
  }
  Entry entry{.name = facts.name, .size = facts.size};
  std::ranges::replace(entry.name, '\\', '/');
  entry.isFolder = entry.name.ends_with('/');
  return entry;
}

std::optional<int> ZipReader::Find(const std::string& name) const {
  for (int i = 0; i < count(); ++i) {
    if (At(i).name == name) return i;
  }
  return std::nullopt;
}

std::uint64_t ZipReader::CheckSizes() const {
  std::uint64_t sum = 0;
  for (int i = 0; i < count(); ++i) {
    const Entry entry = At(i);
    if (entry.size > kLargest) Fail(entry.name + " is too large");
    sum += entry.size;
    if (sum > kLargestSum) Fail("the entries are too large together");
  }
  return sum;
}

std::string ZipReader::Read(int index) const {
  const Entry entry = At(index);
  if (entry.size > kLargest) Fail(entry.name + " is too large");
  std::string bytes;
  Read(index, [&](std::string_view piece) { bytes += piece; });
  return bytes;
}

void ZipReader::Read(int index, const std::function<void(std::string_view)>& take) const {
  const Entry entry = At(index);
  const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(
      zip_fopen_index(archive_.get(), static_cast<zip_uint64_t>(index), 0), &zip_fclose);
  if (!file) Fail(entry.name + ": " + zip_strerror(archive_.get()));
  std::vector<char> piece(std::min<std::uint64_t>(kPiece, entry.size + 1));
  std::uint64_t left = entry.size;
  for (;;) {
    const zip_int64_t count = zip_fread(file.get(), piece.data(), piece.size());
    if (count < 0) Fail(entry.name + ": " + zip_file_strerror(file.get()));
    if (count == 0) break;
    if (static_cast<std::uint64_t>(count) > left) Fail(entry.name + " is longer than announced");
    left -= static_cast<std::uint64_t>(count);
    take({piece.data(), static_cast<std::size_t>(count)});
  }
  if (left > 0) Fail(entry.name + " is shorter than announced");
}

void ZipReader::Fail(const std::string& reason) const {
  throw std::runtime_error("reading " + path_ + ": " + reason);
}

}  // namespace engine
