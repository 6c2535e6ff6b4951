#pragma once

#include <string>

#include "common/singleton.h"
#include "resources/version.h"

namespace Game::Common {

/// Knows which versions of the scripts and data are in the package and in the player's data folder.
class UpdateManager : public Singleton<UpdateManager> {
 public:
  /// The version in the data folder; 1.0.0 if the file is missing or damaged (logged). The same holds for the other
  /// two.
  Version GetLocalVersion() const;
  /// Of the resources of an older client.
  Version GetLocalResVersion() const;
  Version GetPackageVersion() const;

  /// Throw std::system_error when the file cannot be written.
  void SaveVersionToSD(const Version& version) const;
  void SaveCompatibleResVersionToSD(const Version& version) const;

  std::string GetVersionFilePath() const;
  std::string GetCompatibleResVersionFilePath() const;

  /// An EPkgType; read until it is known.
  int GetPkgType();
  bool IsFullPkg() const { return false; }
  bool IsMinPkg() const { return false; }
  bool IsSmallPkg() const { return true; }

 private:
  int pkgType_ = 0;
};

}  // namespace Game::Common
