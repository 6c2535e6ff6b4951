#include "core/slab_memory.h"

#include <malloc.h>

void core::KeepFreedMemory() {
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
  mallopt(M_TOP_PAD, 1 << 20);
  mallopt(M_MMAP_THRESHOLD, 8 << 20);  // else each piece of 128 KB and more may take fresh pages
}
