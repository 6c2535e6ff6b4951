#pragma once

#include <memory>

#include "common/log/mono_singleton.h"
#include "minigames/crowd/i_core.h"
#include "script/config/lua_row.h"

namespace Game::Config {
class ConfScene;
}

namespace Game::Logic::CountMasterNew {

class BattleFactory {
 public:
  /// Makes the game for a type of scene; null when that has none.
  static std::unique_ptr<ICore> GetFactor(int sceneType);
};

/// What scripts see of the game that a scene's type stands for. It has no rules itself; without a game its answers are
/// nothing and 0.
class BattleCore final : public Common::MonoSingleton<BattleCore> {
 public:
  void BattleCoreStart(int sceneId, int configid, int needPassPoint);
  /// Called when the run's panel is shown.
  void InitAfterPanelShow();
  void Pasuse();
  void Resume();
  /// Says where the player steers.
  void MoveActor(float x, float y, float z);
  ICore::Heroes GetHeroList() const;
  engine::SceneObject* GetMonsterRoot() const;
  int GetMoveDistance() const;
  int GetHeroListHp() const;
  void Destory();

  void OnDisableUpdate();
  void OnFightStart();

  void OnUpdate() override;
  void OnFixedUpdate() override;
  void OnLateUpdate() override;
  void OnDestroy() override { Destory(); }

 protected:
  void Init() override;

 private:
  void OnBeforeLoadSceneEnd();
  void OnLoadSceneResFinished(int sceneId);
  void OnEntityDeath(int entityId);
  /// Calls the game, which may end itself in what it does.
  template <class Call>
  void Tell(Call&& call) {
    if (const engine::Ptr<ICore> core = battleCore_.get()) call(*core);
  }
  void DropCore();

  std::unique_ptr<ICore> battleCore_;
  int currentSceneType_ = 0;
  script::Row<Config::ConfScene> confScene_;
};

}  // namespace Game::Logic::CountMasterNew
