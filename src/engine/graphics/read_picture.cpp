#include "engine/graphics/read_picture.h"

#include <turbojpeg.h>

#include <algorithm>

namespace engine {

std::unique_ptr<Texture> ReadPicture(std::string_view bytes) {
  if (!bytes.starts_with("\xFF\xD8")) return Texture::FromPng(bytes);
  const std::unique_ptr<void, int (*)(tjhandle)> jpeg(tjInitDecompress(), tjDestroy);
  const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
  int width = 0, height = 0, sampling = 0, colors = 0;
  // It also reports what does no harm, such as stray bytes, which many cameras leave behind.
  tjDecompressHeader3(jpeg.get(), data, bytes.size(), &width, &height, &sampling, &colors);
  if (std::min(width, height) < 1 || std::max(width, height) > Texture::kLargest) return nullptr;
  auto texture = std::make_unique<Texture>(width, height);
  const int failed = tjDecompress2(jpeg.get(), data, bytes.size(), texture->ChangePixels().data(), width, 0, height,
                                   TJPF_RGBA, TJFLAG_BOTTOMUP | TJFLAG_LIMITSCANS);
  return failed && tjGetErrorCode(jpeg.get()) == TJERR_FATAL ? nullptr : std::move(texture);
}

}  // namespace engine
