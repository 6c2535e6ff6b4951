#pragma once

#include <vector>

#include "common/log/mono_singleton.h"

namespace Game::Common::Escape {

class EscapeButton;

/// What became of the back key when a button was offered it.
enum class EscapeResult : int {
  Disabled = 0,  // this one cannot take it
  Closed = 1,    // its panel is closed: the player is asked whether to quit
  Escaped = 2,   // the button was pressed
};

/// Makes the back key press the foremost "back" or "close" button that the player can see. When there is none, the game
/// asks whether to quit.
class EscapeManager : public MonoSingleton<EscapeManager> {
 public:
  bool Enable = false;

  void Add(EscapeButton* escapeButton);
  void Remove(EscapeButton* escapeButton);
  void Escape();
  void Sort();

  void OnLateUpdate() override;

 private:
  std::vector<engine::Ptr<EscapeButton>> buttons_;
  bool isSortDirty_ = false;
};

}  // namespace Game::Common::Escape
