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
/// asks whether to quit. Who is writing only leaves the text.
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
  bool wasWriting_ = false;  // at the end of the last frame
  bool isForText_ = false;   // the key, as it was pressed
};

}  // namespace Game::Common::Escape
