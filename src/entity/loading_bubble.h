#pragma once

#include "engine/object.h"

class HeroBubbleLoading;

namespace Game::Logic::Entity {

class CharacterEntity;

/// A bubble over a character while its model is downloaded.
class LoadingBubble {
 public:
  explicit LoadingBubble(CharacterEntity& character);
  ~LoadingBubble();

  /// Shows it until the model is there; hides it when that model needs no download.
  void Show(int modelId);
  void Hide();

 private:
  void Make();

  CharacterEntity& character_;
  engine::Ptr<HeroBubbleLoading> bubble_;
};

}  // namespace Game::Logic::Entity
