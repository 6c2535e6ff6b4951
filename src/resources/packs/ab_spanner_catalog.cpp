/*
 * Turns the bytes of a catalogue into tables of packs, pieces and archives. The order of reading
 * matters: pieces are checked against the packs before them, and archives against the pieces.
 * Since a bad index throws here, code that uses the tables can follow their indices without
 * checking again.
 */
#include "resources/packs/ab_spanner_catalog.h"

#include <algorithm>
#include <stdexcept>

namespace TAsset {
namespace {

constexpr std::string_view kMagic = "ABSpannerCatalogs";
constexpr std::size_t kReserved = 3;  // bytes

/// Throws where the file ends too early.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : rest_(bytes) {}

  std::string_view Take(std::size_t size) {
    if (size > rest_.size()) throw std::runtime_error("the catalogue ends too early");
    const std::string_view taken = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return taken;
  }
  // The lowest byte comes first: 1, 2, 0, 0 gives 513. The cast keeps bytes above 127 from turning
  // negative.
  std::uint32_t Number() {
    std::uint32_t number = 0;
    int shift = 0;
    for (const char byte : Take(4)) {
      number |= std::uint32_t{static_cast<unsigned char>(byte)} << shift;
      shift += 8;
    }
    return number;
  }
  std::string Text() { return std::string(Take(static_cast<unsigned char>(Take(1)[0]))); }
  /// The length of a list whose elements take at least so many bytes.
  std::size_t Count(std::size_t elementSize) {
    const std::uint32_t count = Number();
    // Stops a false count before the lists grow: with 30 bytes left and 12 for each element, at
    // most 2 pass.
    if (count > rest_.size() / elementSize) throw std::runtime_error("the catalogue is shorter than its lists");
    return count;
  }
  bool ended() const { return rest_.empty(); }

 private:
  std::string_view rest_;
};

void Require(bool condition, const std::string& what) {
  if (!condition) throw std::runtime_error("the catalogue points outside of its tables: " + what);
}

}  // namespace

ABSpannerCatalog::ABSpannerCatalog(std::string_view bytes) {
  Reader reader(bytes);
  if (!bytes.starts_with(kMagic)) throw std::runtime_error("ABSpannerCatalogs file read error");
  reader.Take(kMagic.size() + kReserved);
  reader.Text();
  for (std::size_t count = reader.Count(1); count > 0; --count) packs.push_back(reader.Text());
  for (std::size_t count = reader.Count(12); count > 0; --count) {
    // Braces evaluate from left to right, so the numbers are taken in file order.
    const ABRangeElem range{reader.Number(), reader.Number(), reader.Number()};
    Require(range.ABFId < packs.size() && range.ABBeginInFatherElem <= range.ABEndInFatherElem &&
                range.ABEndInFatherElem < kLargestPack,
            "range " + std::to_string(ranges.size()));
    ranges.push_back(range);
  }
  for (std::size_t count = reader.Count(13); count > 0; --count) {
    ABCatalogInfo archive{reader.Text(), reader.Number(), reader.Number(), reader.Number()};
    Require(archive.ABBeginInRangeElems <= archive.ABEndInRangeElems && archive.ABEndInRangeElems < ranges.size(),
            archive.ABShortPath);
    for (std::size_t i = archive.ABBeginInRangeElems; i <= archive.ABEndInRangeElems; ++i) {
      archive.size += ranges[i].size();
      // Checked after each piece of at most 1 MB, so the sum cannot overflow.
      Require(archive.size <= kLargestArchive, archive.ABShortPath + " is too large");
      Require(i == archive.ABBeginInRangeElems || ranges[i].ABBeginInFatherElem == 0, archive.ABShortPath);
    }
    // 20000 bytes give index 2, the buffer of 32768; 200000 exceed them all, and 5 is cut to 4.
    const auto* const buffer = std::ranges::lower_bound(ABCatalogInfo::cstAMRSize, archive.size);
    archive.AMRType = static_cast<std::uint8_t>(std::min<std::ptrdiff_t>(buffer - ABCatalogInfo::cstAMRSize, 4));
    // Has to come before the move, which takes the name away. Of two archives with one name, the
    // later is found.
    byName_[archive.ABShortPath] = archives.size();
    archives.push_back(std::move(archive));
  }
  complete = reader.ended();
}

}  // namespace TAsset
