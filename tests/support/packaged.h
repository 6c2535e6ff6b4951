#pragma once

#include "assets/packaged.h"

namespace support {

using assets::Packaged;
using assets::PackagedArchive;

}  // namespace support
