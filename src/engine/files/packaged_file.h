#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Whether an address names a file on the device: "file://" and a path, or a file inside an archive, as the package's
/// own data has it: "jar:file://" and the archive's path, "!/" and the name inside.
bool IsPackagedAddress(std::string_view address);

/// The file at such an address or at a plain path, which lies in the package or the data folder. Throws when it cannot
/// be read.
std::string ReadPackagedFile(std::string_view address);

}  // namespace engine
