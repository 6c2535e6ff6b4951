#pragma once

#include "assets/archive.h"
#include "common/log/singleton.h"

namespace Game::Common {

/// Reports the atlases that texts name and no open archive has, and answers that there is none.
class SpriteAtlasManager : public Singleton<SpriteAtlasManager> {
 protected:
  void Init() override;
  void UnInit() override;

 private:
  void OnAtlasRequested(const std::string& atlasName, const assets::Archive::AtlasReply& reply);
};

}  // namespace Game::Common
