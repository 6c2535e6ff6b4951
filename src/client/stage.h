#pragma once

#include <memory>
#include <string>

namespace assets {
class PackagedArchive;
}

namespace Game::Common {

/// Where the game can be seen: a window when there is a display, a picture of the last frame when one is asked for.
/// The game plays the same without both.
class Stage {
 public:
  /// `picture` is the file of that picture; empty for none.
  explicit Stage(std::string picture);
  Stage(const Stage&) = delete;
  ~Stage();

  /// Writes the picture. Asks to quit with status 1 when that is impossible.
  void Finish() const;

 private:
  std::string picture_;
  std::unique_ptr<assets::PackagedArchive> application_;  // what the whole run has of graphics and sound
};

}  // namespace Game::Common
