/*
 * Appends the gathered bytes to the stream and empties the buffer.
 */
#include "rpc/byte_sink.h"

namespace com::zemo {

void ByteSink::Flush() {
  stream_.append(gathered_, used_);
  used_ = 0;
}

}  // namespace com::zemo
