#pragma once

#include <functional>
#include <string>

namespace Game::Common {

/// Turns the game's texts into the data that the application package carries. In the stores, "script/<path>.lua"
/// becomes the entry "<path>" of scripts and "assetbundle/<path>" the entry "<path>" of asset archives, beside those
/// that are made of "assets/" (see assets/archive_builder.h); "pkglist.txt" lists the latter. Everything else is copied
/// as it is. Replaces what the package folder held once all is there. Throws when two names have the same hash, or a
/// file cannot be read or written.
void BuildPackage(const std::string& gameFolder, const std::string& packageFolder);

/// Copies a package without some of its archives, for players who download the rest while they play. `carries` answers
/// for the name of each. Replaces what `smallFolder` held.
void BuildSmallPackage(const std::string& packageFolder, const std::string& smallFolder,
                       const std::function<bool(const std::string& archive)>& carries);

}  // namespace Game::Common
