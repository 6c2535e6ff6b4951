#pragma once

#include <memory>
#include <string_view>

#include "engine/graphics/texture.h"

namespace engine {

/// A picture from the web: PNG or JPEG, whatever its name says. Null for anything else, and for too large a one.
std::unique_ptr<Texture> ReadPicture(std::string_view bytes);

}  // namespace engine
