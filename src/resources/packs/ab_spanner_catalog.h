#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace TAsset {

/// Which parts of which pack files make up each archive, as "ABSpannerCatalogs.bytes" says.
class ABSpannerCatalog {
 public:
  static constexpr std::uint32_t kLargestPack = 1 << 20;       // bytes
  static constexpr std::uint32_t kLargestArchive = 256 << 20;  // bytes

  /// A piece of a pack file. All pieces of an archive but the first begin at byte 0.
  struct ABRangeElem {
    std::uint32_t ABFId;  // the place of its pack in the list
    std::uint32_t ABBeginInFatherElem;
    std::uint32_t ABEndInFatherElem;  // the last byte

    std::uint32_t size() const { return ABEndInFatherElem - ABBeginInFatherElem + 1; }
  };
  struct ABCatalogInfo {
    static constexpr std::uint32_t cstAMRSize[] = {8192, 16384, 32768, 65536, 131072};  // of read buffers

    std::string ABShortPath;            // the archive's name
    std::uint32_t ABBeginInRangeElems;  // its first piece
    std::uint32_t ABEndInRangeElems;    // and its last
    std::uint32_t crc;                  // of its bytes; 0 when nobody has computed it
    std::uint8_t AMRType = 0;           // the smallest buffer that holds it, else the largest
    std::uint32_t size = 0;             // bytes
  };

  ABSpannerCatalog() = default;
  /// Throws std::runtime_error for what is no catalogue, and for one that points outside of its own tables.
  explicit ABSpannerCatalog(std::string_view bytes);

  std::vector<std::string> packs;  // names without extension
  std::vector<ABRangeElem> ranges;
  std::vector<ABCatalogInfo> archives;
  bool complete = false;  // nothing followed

  /// Throws std::out_of_range for an unknown name.
  const ABCatalogInfo& Named(const std::string& archive) const { return archives[byName_.at(archive)]; }
  /// Null for an unknown name.
  const ABCatalogInfo* Find(const std::string& archive) const {
    const auto found = byName_.find(archive);
    return found == byName_.end() ? nullptr : &archives[found->second];
  }

 private:
  std::unordered_map<std::string, std::size_t> byName_;
};

}  // namespace TAsset
