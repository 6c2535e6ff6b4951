#pragma once

#include "tools/http_server.h"

namespace support {

using tools::HttpServer;

}  // namespace support
