#pragma once

#include <string>

#include "idle/generation/growth_spot.h"

namespace engine {
class NavSurface;
}

namespace Game::Logic::OfflineBattle {

/// Who the land grows for.
class ISceneGeneratorLogic {
 public:
  virtual ~ISceneGeneratorLogic() = default;
  /// The land goes on near that place.
  virtual engine::Vector3 GetStartPosition() = 0;
  virtual bool IsCanGeneratorConn() = 0;  // whether it can be said by now
};

/// Grows an endless road, one piece at a time towards +x, and forgets what lies behind. Whoever hears of a new piece
/// may clear the road.
class SceneGenerator final : public engine::Object {
 public:
  explicit SceneGenerator(ISceneGeneratorLogic& owner) : sceneLogic_(owner) {}

  /// Finds the land of the present scene. False when it has no "SceneRoot".
  bool InitSceneGenRoot();
  /// The first two pieces.
  void BeginProcess();
  /// Chooses where the land goes on.
  void ShowConn();
  /// Grows there, if anything fits.
  void GenNext(bool buildNav);
  bool GenOne_NoXMinus();
  void GenOne();
  void BuildNavMesh();
  void UpdateNearestGrowBoundCenter();
  /// So far away that positions become inexact.
  bool IsOutOfMaxExtent() const;
  /// The pieces of the road, the oldest first; null without a road.
  const NodeList* GetNearestNodeList() const;
  engine::Transform* GetSceneGenRootTrans() const;
  /// Destroys the land and forgets it.
  void ClearScene();
  /// Destroys the land; it may begin anew.
  void ResetBegin();
  /// The names of the objects from the top down, each with a slash.
  static std::string GetPath(const engine::Transform* t);

  const engine::Ptr<SceneGenRoot>& sceneGenRoot() const { return sceneGenRoot_; }
  const GrowthSpot& nearest() const { return nearest_; }

 private:
  ISceneGeneratorLogic& sceneLogic_;
  engine::Ptr<SceneGenRoot> sceneGenRoot_;
  engine::Ptr<engine::NavSurface> navMeshSurface_;
  GrowthSpot nearest_;
};

}  // namespace Game::Logic::OfflineBattle
