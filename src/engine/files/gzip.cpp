/*
 * Packs and unpacks whole gzip streams in memory. Deflater and Inflater own zlib's state and free
 * it on any exit, while Run drives either of them through the same loop and collects the output in
 * pieces of 64 KiB.
 */
#include "engine/files/gzip.h"

#include <zlib.h>

#include <limits>
#include <stdexcept>

namespace engine {
namespace {

constexpr int kGzip = MAX_WBITS + 16;  // zlib's way to say gzip and not its own format

/// Runs deflate or inflate over all of the input, piece by piece.
std::string Run(std::string_view bytes, int (*step)(z_stream*, int), z_stream& stream) {
  // zlib counts its input in uInt, so the cast below would cut a longer size short.
  if (bytes.size() > std::numeric_limits<uInt>::max()) throw std::runtime_error("too long for gzip");
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  std::string result;
  char buffer[65536];
  int code = Z_OK;
  while (code == Z_OK) {
    stream.next_out = reinterpret_cast<Bytef*>(buffer);
    stream.avail_out = sizeof buffer;
    code = step(&stream, Z_FINISH);
    result.append(buffer, sizeof buffer - stream.avail_out);
    // A full buffer means that more may follow. Input that ends too early sooner or later leaves
    // room in it, so the loop stops and the check below throws.
    if (code == Z_BUF_ERROR && stream.avail_out == 0) code = Z_OK;  // only room was missing
  }
  if (code != Z_STREAM_END) throw std::runtime_error(stream.msg ? stream.msg : "the gzip stream is cut off");
  return result;
}

struct Deflater : z_stream {
  // The zeroed base leaves zalloc, zfree and opaque null, which makes zlib use its own allocator.
  Deflater() : z_stream{} {
    if (deflateInit2(this, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzip, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
      throw std::runtime_error("no memory for gzip");
    }
  }
  ~Deflater() { deflateEnd(this); }
};

struct Inflater : z_stream {
  Inflater() : z_stream{} {
    if (inflateInit2(this, kGzip) != Z_OK) throw std::runtime_error("no memory for gzip");
  }
  ~Inflater() { inflateEnd(this); }
};

}  // namespace

std::string Gzip(std::string_view bytes) {
  Deflater stream;
  return Run(bytes, deflate, stream);
}

std::string Gunzip(std::string_view stream) {
  Inflater state;
  return Run(stream, inflate, state);
}

}  // namespace engine
