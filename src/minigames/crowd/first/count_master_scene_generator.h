/*
 * Passes road calls from scripts on to an OfflineBattle::SceneGenerator and turns the engine's
 * frame callbacks into three delegates. The object also serves as the logic that this generator is
 * built with, answering where the road starts and whether it may be generated.
 */
#pragma once

#include <memory>

#include "common/log/mono_singleton.h"
#include "engine/delegate.h"
#include "idle/generation/scene_generator.h"

namespace Game::Logic::CountMaster {

/// Lets scripts that run the game themselves grow its road, and calls them in each frame.
class CountMasterSceneGenerator final : public Common::MonoSingleton<CountMasterSceneGenerator>,
                                        public OfflineBattle::ISceneGeneratorLogic {
 public:
  engine::Delegate<> m_Update, m_FixUpdate, m_LateTick;
  engine::Vector3 m_pos;  // near which the road grows

  // Answers from m_pos, so scripts steer the road by SetStartPosition or by writing the field.
  engine::Vector3 GetStartPosition() override { return m_pos; }
  void SetStartPosition(float x, float y, float z) { m_pos = {x, y, z}; }
  bool IsCanGeneratorConn() override { return true; }

  bool InitSceneGenRoot() { return generator().InitSceneGenRoot(); }
  void BeginProcess() { generator().BeginProcess(); }
  void ResetBegin() { generator().ResetBegin(); }
  void ShowConn() { generator().ShowConn(); }
  void GenNext(bool buildNav) { generator().GenNext(buildNav); }
  void ClearScene() { generator().ClearScene(); }
  engine::Transform* GetCameraTarget();

  void OnUpdate() override { m_Update(); }
  void OnFixedUpdate() override { m_FixUpdate(); }
  void OnLateUpdate() override { m_LateTick(); }
  void OnDestroy() override;

 private:
  OfflineBattle::SceneGenerator& generator();

  // Built from this object and null until generator() is first called, so reach it through that
  // method.
  std::unique_ptr<OfflineBattle::SceneGenerator> generator_;
};

}  // namespace Game::Logic::CountMaster
