#include "resources/packs/ab_spanner_read_stream.h"

#include <algorithm>

#include "resources/packs/ab_spanner.h"

namespace TAsset {

int ABSpannerReadStream::Read(char* buffer, int count) {
  const int read = abf_.ReadABFContent(buffer, position_, count, catalog_);
  position_ += read;
  return read;
}

std::int64_t ABSpannerReadStream::Seek(std::int64_t offset, SeekOrigin origin) {
  const std::int64_t last = std::max<std::int64_t>(length_ - 1, 0);
  const std::int64_t from = origin == SeekOrigin::Begin ? 0 : origin == SeekOrigin::Current ? position_ : last;
  position_ = std::clamp<std::int64_t>(from + std::clamp(offset, -length_, length_), 0, last);
  return position_;
}

}  // namespace TAsset
