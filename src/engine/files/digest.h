#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The 16 bytes of the MD5 digest. It finds damage; it proves nothing about who made the bytes.
std::string Md5(std::string_view bytes);

/// Two hexadecimal digits for each byte.
std::string LowerHex(std::string_view bytes);
std::string UpperHex(std::string_view bytes);

}  // namespace engine
