#pragma once

#include <string>

#include "fight/start/fight_start_controller.h"

namespace engine {
class Director;
}

/// The snake appears, in some fights after it has changed its shape.
class GiantSnakeFightStartController final : public FightStartController {
 public:
  static FightStartController& Make();

  bool AddEntity(CharacterEntity* entity) override;
  void Execute() override;
  void Clear() override;
  void BeforeExecute() override { ShowSnake(); }
  /// Goes on where a story has interrupted it.
  void OnStateInit() override;

  static void Fields(auto&, auto&&) {}

 protected:
  void StartBattle() override;

 private:
  void OnTimelineLoaded(const std::string& path, engine::Object* asset);
  void OnTimelineStopped(engine::Director& director);
  void ShowSnake();
  void OnStartBattle();
  void EndChange();

  engine::Ptr<engine::SceneObject> change_;  // shows how it changes its shape
  engine::Ptr<CharacterEntity> giantSnake_;
};
