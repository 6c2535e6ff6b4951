#pragma once

#include <string>

namespace Game::Common {

enum class EResourceType : int {
  None = -1,
  Default = 0,
  Cinema = 1,
  UIPanel = 2,
  Animation = 3,
  Audio = 4,
  Material = 5,
  UITexture = 6,
  UITextureIcon = 7,
  UITextureIconChildDir = 8,
  Scene = 9,
  MapData = 10,
  Effect = 11,
  SkeletalAnim = 12,
};

/// The folders under which the assets of each kind are named: panel "xyz" is "UI/Panel/xyz". Main thread only.
class LoaderPathManager {
 public:
  static void Init();
  /// Sets the folder of a kind. It keeps the first one; another one is logged and ignored.
  static void Register(EResourceType resType, const std::string& resourceDir);
  /// Returns the name itself when the kind has no folder.
  static std::string GetAssetPath(const std::string& assetName, EResourceType resType);
};

}  // namespace Game::Common
