#pragma once

#include "assets/packaged.h"
#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "tests/support/interpreter.h"

namespace support {

/// A scene of the sample game without the client around it, and a finger on the board.
class Board : public Interpreter {
 protected:
  using Vector3 = engine::Vector3;
  using Phase = engine::Input::Touch::Phase;

  Board() {
    for (const std::string sheet : {"ConfSoundInfo", "ConfEffect", "ConfScene"}) {
      modules->texts["GameConfig/Data/" + sheet] = sheet + " = { keys = {} }";
    }
    modules->texts["GameLogic/Scene/Guests"] = "return {}";  // there is no player whose heroes could stand there
  }
  ~Board() override { engine::Input::Clear(); }

  static engine::SceneObject& Show(const std::string& scene) {
    return assets::LoadScene("scenes/levelexport/" + scene);
  }

  /// Each touch is seen for a frame, which takes that long.
  void Press(Vector3 point) { Touch(Phase::Began, point), held_ = true; }
  void Move(Vector3 point) { Touch(Phase::Moved, point); }
  void Release(Vector3 point) { Touch(Phase::Ended, point), held_ = false; }
  void Rest(int frames) {
    for (int i = 0; i < frames; ++i) held_ ? Touch(Phase::Stationary, last_) : Frames(1, frameSeconds);
  }

  float frameSeconds = 1.0f / 60;

 private:
  void Touch(Phase phase, Vector3 point) {
    last_ = point;
    const Vector3 at = engine::Camera::main()->WorldToScreen(point);
    engine::Input::touches = {{0, {at.x, at.y}, phase}};
    engine::Input::mousePosition = {at.x, at.y, 0};
    Frames(1, frameSeconds);
    engine::Input::touches.clear();
  }

  bool held_ = false;
  Vector3 last_;
};

}  // namespace support
