#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "common/events/delegates.h"
#include "engine/scene/scene_object.h"
#include "exploration/a_star_search.h"
#include "exploration/fog_lists.h"
#include "exploration/journey_assist.h"
#include "exploration/journey_player.h"

namespace Game::Logic::Exploration {

struct MapConfigData;

/// Runs the map of a game: builds it when the scene and the player's progress are there, finds paths for the token and
/// leads the camera. Scripts say what a touch means. Places are those of the world; x and z name a cell.
class MapLogic {
 public:
  enum SearchPathResultEnum { Success = 1, TargetNotReachable = 2, NotInit = 3 };
  using Places = std::vector<engine::Vector3>;
  using EndHandler = JourneyAssist::EndHandler;

  MapLogic(const MapLogic&) = delete;
  MapLogic& operator=(const MapLogic&) = delete;

  /// Where the map lies: places in its frame are those of the cells.
  engine::Ptr<engine::Transform> Coordinate;

  /// Loads the scene of a map. The change of maps waits for Progress::IsInit, which builds the board.
  void LoadScene(int sceneId);
  bool isShown() const { return graph_ != nullptr; }

  // --- The token -----------------------------------------------------------------------------------------------------

  void ChangePlayerState(const std::string& animationName, const std::string& effectName,
                         Common::VoidDelegate onStateEndAction);
  void UpdatePlayerView(bool forceUpdate);
  bool IsPlayerIdleState() const { return player_ && player_->IsIdleState(); }
  bool IsPlayerMoving() const { return player_ && player_->IsMoving(); }
  /// Returns the id of the cell that it stands on, or 0.
  int GetPlayerNodeId() const;
  int GetDistanceToPlayer(int x, int z) const { return Location::GetDistance(PlayerCell(), {x, z}); }
  std::vector<Location> GetPlayerWalkList() const;
  void ClearPlayerWalkList();
  JourneyPlayer* player() const { return player_.get(); }

  // --- Cells and paths -----------------------------------------------------------------------------------------------

  engine::Vector3 GetNodePosition(int nodeId) const;
  static bool IsNeighbor(int ax, int az, int bx, int bz) { return HexGrid::IsNeighbor({ax, az}, {bx, bz}); }
  static bool AreNeighbors(Location a, Location b) { return HexGrid::IsNeighbor(a, b); }
  /// Returns the neighbours that lie on the map.
  std::vector<Location> GetNeighbors(int x, int z) const;
  /// Returns the neighbours where the token can go.
  std::vector<Location> GetSearchPathNeighbors(int x, int z) const;
  /// Returns how many steps lead there; -1 when none do, -2 while there is no map.
  int CheckSearchPath(int x, int z) const;
  /// Sends the token there: it walks short paths, and jumps along others.
  SearchPathResultEnum SearchPath(int x, int z);

  engine::Vector3 PlaceOf(Location cell) const;
  Location CellAt(engine::Vector3 place) const;

  // --- Marks ---------------------------------------------------------------------------------------------------------

  /// Draws the path from the token along the places from that index on.
  void DrawPath(const Places& positionArray, int index);
  void DrawArrow(const std::vector<int>& nodeIdList);
  void PlayEffect(int nodeId, const std::string& effectName, EndHandler onParticleEnd);
  void ClearEffect(int nodeId, const std::string& effectName);

  // --- The camera, which the player moves only while nobody else does -----------------------------------------------

  void MoveCameraByNodeId(int nodeId, Common::VoidDelegate moveEndCallBack);
  void MoveCameraToPlayer(bool setCameraMoveEndDelegate, Common::VoidDelegate moveEndCallBack);

  // --- Events, which scripts may raise as well -----------------------------------------------------------------------

  void OnAddUnLockNodes();
  void OnAddFinishedNodes();
  void OnReplaceNodeChanged() { OnAddFinishedNodes(); }
  void OnRemoveFinishedNode() { OnAddFinishedNodes(); }
  void OnWalkToStop() { EnableGestures(true); }
  void OnAdjustPlayerPoistion();

 protected:
  explicit MapLogic(const MapGame& game) : game_(game) {}
  ~MapLogic();

  /// Returns the component that this belongs to.
  virtual engine::Component& self() = 0;
  /// Returns the map's limits for the camera.
  virtual const MapConfigData* mapConfig(const engine::SceneObject& drawer) const = 0;
  /// Returns how many metres the fog has to cover, along the longer side.
  virtual int FogSide(const engine::SceneObject& drawer) const = 0;

  /// Listens to what all maps need.
  void Begin();
  void UpdateFrame(float deltaTime) {
    if (player_) player_->UpdateFrame(deltaTime);
  }

 private:
  bool IsOwnScene(int sceneId) const;
  void Clear();
  void InitScene();
  void InitPlayer();
  void InitFog();
  void InitCamera();
  engine::SceneObject* FindDrawer();

  Location PlayerCell() const;
  void EnableGestures(bool enable);
  bool HasCamera() const;
  void Follow(engine::Transform& target, bool tellsEnd, Common::VoidDelegate onEnd);
  void ListenToCamera(bool listen);
  void OnCameraMoveEnd();
  bool HasMarks() const;

  const MapGame& game_;
  std::unique_ptr<HexGrid> graph_;
  std::unique_ptr<JourneyPlayer> player_;
  std::unique_ptr<JourneyAssist> assist_;
  engine::Ptr<engine::SceneObject> drawer_;
  engine::Ptr<engine::SceneObject> cameraTarget_;  // survives scene loads
  bool isCameraInit_ = false;
  Common::VoidDelegate onCameraMoveEnd_, cameraListener_;
  FogLists fog_;
};

}  // namespace Game::Logic::Exploration
