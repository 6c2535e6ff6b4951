#pragma once

#include <map>
#include <string>

#include "engine/device/input.h"
#include "engine/physics/physics.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "showcase/avatar_scene.h"
#include "showcase/avatar_scene_manager.h"
#include "tests/support/stored_assets.h"

namespace support {

/// Small stages in the archives "hall", "attic" and "cellar": each is 10 deep, with a door that is 2 wide and high.
/// "shed" is no stage.
class Stages : public World, public StoredAssets {
 protected:
  using Phase = engine::Input::Touch::Phase;

  Stages() {
    engine::Application::SetDataPath(folder / "data");
    std::map<std::string, std::string> texts{{"shed", "return Object 'shed' {}"}};
    for (const std::string& name : kNames) {
      texts[name] = "return Object '" + name + R"(' { layer = 'Avatar', AvatarScene { avatarPos = {'place'} },
          Object 'eye' { position = {0, 0, -10}, Camera {} },
          Object 'place' { position = {1, 0, 0}, scale = {2, 2, 2} },
          Object 'door' { layer = 'Avatar', Collider { size = {2, 2, 1} } } })";
    }
    Install(texts);
  }
  ~Stages() override {
    engine::Input::touches.clear();
    engine::Input::overUi = nullptr;
  }

  static AvatarSceneManager& stages() { return AvatarSceneManager::GetInstance(); }
  static AvatarScene* Find(const std::string& path) { return stages().GetAvatarScene(path); }
  static bool IsShown(const std::string& path) { return Find(path) && Find(path)->object().active(); }

  /// The first finger on a point of the stage, in a frame of its own.
  static void Touch(const AvatarScene& scene, Phase phase, engine::Vector3 point) {
    const engine::Vector3 seen = scene.avatarCamera()->WorldToScreen(scene.transform().position() + point);
    engine::Input::touches = {{0, {seen.x, seen.y}, phase}};
    Frames(1);
    engine::Input::touches.clear();
  }

  static inline const std::vector<std::string> kNames{"hall", "attic", "cellar"};
  LogCapture log;
};

}  // namespace support
