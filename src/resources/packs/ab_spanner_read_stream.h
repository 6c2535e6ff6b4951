#pragma once

#include <algorithm>
#include <cstdint>

#include "resources/packs/ab_spanner_catalog.h"

namespace TAsset {

class ABSpanner;

/// The bytes of one archive, wherever in the pack files they lie. Only for reading.
class ABSpannerReadStream {
 public:
  enum class SeekOrigin { Begin, Current, End };

  ABSpannerReadStream(const ABSpanner& abf, const ABSpannerCatalog::ABCatalogInfo& abCatalog, std::int64_t streamLength)
      : abf_(abf), catalog_(abCatalog), length_(streamLength) {}

  /// Returns how many bytes it put at `buffer`: less than `count` where the archive or a pack file ends.
  int Read(char* buffer, int count);
  /// Stays within the archive. The end is its last byte, not the place behind it.
  std::int64_t Seek(std::int64_t offset, SeekOrigin origin);

  std::int64_t length() const { return length_; }
  void SetLength(std::int64_t length) { length_ = std::max<std::int64_t>(length, 0); }
  std::int64_t position() const { return position_; }
  void SetPosition(std::int64_t position) { position_ = position; }

 private:
  const ABSpanner& abf_;
  const ABSpannerCatalog::ABCatalogInfo catalog_;
  std::int64_t length_, position_ = 0;
};

}  // namespace TAsset
