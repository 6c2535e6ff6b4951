#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/layer.h"
#include "entity/animation_parameter.h"
#include "minigames/bridge/bridge_grid.h"
#include "minigames/bridge/bridge_view.h"
#include "minigames/bridge/cell.h"

namespace Game::Common {
class JoystickInput;
}
namespace Game::Logic::Entity {
class ActorInstance;
}

namespace Game::Logic::BuildBridge {

class Bridge;
class SnapPoint;

enum class ActionType : int { Add = 0, Remove = 1, RemovePoint = 2 };
/// Something that can be undone: to a beam, or to a point.
struct ActionBridge {
  ActionType type;
  engine::Ptr<engine::Component> obj;
};

/// Where bridges are built: the player draws beams from point to point of a grid, as long as there are coins, and
/// removes them by double taps; then a train tries them. Points are registered by their cells, at most one for each.
/// Events 1710 to 1712 and 1715 tell scripts what happens. Fingers that draw nothing move and zoom the camera.
class BuildBridgeController final : public engine::Component, public BridgeView, public BridgeGrid {
 public:
  using Vector3 = engine::Vector3;
  using SceneObject = engine::SceneObject;
  using Templates = std::vector<Part>;

  static inline engine::Ptr<BuildBridgeController> instance;

  Templates bridgePrefab, bridgeBPrefab;  // beams by kind, in look A and B
  Part bridgeParent;
  Part pointPrefab, pointBPrefab;
  Part pointParent;
  Part levelRoot;                // the level: anchors, and the train
  float doubleClickTime = 0.3f;  // seconds
  std::string unlockLevel;       // for scripts
  bool isNeedOffest = true;      // the end that one draws is turned upwards:
  float offsetAngle = 15, offsetAngleMin = 5,
        offsetDistance = 1;   // by so many degrees near the start, and that far away
  bool isNeedInitPos = true;  // ... and raised above the finger,
  bool isNeedOffestY = true;  // already where it begins
  bool isAttract = true;      // points nearby draw the end to them:
  int attaractDistance = 1;   // cells
  bool isCanDraw = false;
  bool isRuning = false;  // a test run is on, as scripts say

  // --- Coins and looks ---
  void SetTotalMoney(int money) { totalMoney_ = currentMoney_ = money; }
  /// Adds to the coins.
  void SetCurrentMoney(int delta);
  int currentMoney() const { return currentMoney_; }
  void ChooseAB(int type) { abType_ = type; }
  int GetAB() const { return abType_; }
  void SetBridgeType(int kind) { curType_ = kind; }

  // --- Points and beams ---
  /// Registers the level's anchors.
  void GetInitPoint();
  bool IsHavePoint(Cell cell) const { return GetPoint(cell) != nullptr; }
  SnapPoint* GetPoint(Cell cell) const;
  /// Registers a point, unless the cell has one.
  void AddPoint(Cell cell, SnapPoint* point);
  void RemovePoint(Cell cell);
  /// Makes a point that is not registered; null without a template.
  SnapPoint* CreatePoint(Cell cell);
  /// Joins an end of a beam to the point of that cell, made when there is none. Null without a template.
  SceneObject* JoinAt(Cell cell, Bridge& beam);
  void AddBridgeData(Bridge* beam);
  void RemoveBridgeData(const Bridge* beam);
  /// Whether a beam joins the same two cells.
  bool IsHaveSameBridge(const Bridge* beam) const;
  const std::vector<engine::Ptr<Bridge>>& bridges() const { return bridges_; }
  const std::map<Cell, engine::Ptr<SnapPoint>>& points() const { return points_; }
  /// Adds a beam that costs nothing and cannot be undone.
  void InitBridge(int kind, Cell start, Cell end);

  // --- Drawing ---
  /// Returns which of the points around a cell draws the end of a beam to it; (10000, 10000) for none.
  Cell CheckAttractPoint(Cell start, Cell end) const;
  Vector3 GetInputOffest(Vector3 center, Vector3 point, float limit) const;
  static bool HasObstacleBetweenPoints(Vector3 a, Vector3 b);
  static bool IsOverUI();
  /// Asks for a beam between these cells. Until it is there, no other can be drawn.
  void CreateSpecifiedBridge(Cell start, Cell end);
  /// Asks for the removal of a beam. Until it is gone, no other can be removed, and none drawn.
  void RemoveSpecifiedBridge(Cell start, Cell end);
  bool isDrawing() const { return isDrawing_; }

  void AddAction(ActionBridge action) { actions_.push_back(std::move(action)); }
  void Revoke();

  // --- The test run, and a new start ---
  void TestRoad();
  void TestRoadInEditor() { TestRoad(); }
  void ResetToSetup();
  void Clear();
  void ClearBridge();
  void ClearPoint();
  void DestroyBridge();
  static void ActorPlayAnimation(Entity::ActorInstance* actor, const std::string& clip, Entity::OnAnimationEnd onEnd);
  void DirForce(engine::Transform*, Vector3) {}

  /// Lays the grid as far as the camera sees.
  void GetGridWidth();

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    BridgeView::Fields(self, field);
    BridgeGrid::Fields(self, field);
    field("bridgePrefab", self.bridgePrefab);
    field("bridgeBPrefab", self.bridgeBPrefab);
    field("bridgeParent", self.bridgeParent);
    field("pointPrefab", self.pointPrefab);
    field("pointBPrefab", self.pointBPrefab);
    field("pointParent", self.pointParent);
    field("levelRoot", self.levelRoot);
    field("doubleClickTime", self.doubleClickTime);
    field("unlockLevel", self.unlockLevel);
    field("isNeedOffest", self.isNeedOffest);
    field("offsetAngle", self.offsetAngle);
    field("offsetAngleMin", self.offsetAngleMin);
    field("offsetDistance", self.offsetDistance);
    field("isNeedInitPos", self.isNeedInitPos);
    field("isNeedOffestY", self.isNeedOffestY);
    field("isAttract", self.isAttract);
    field("attaractDistance", self.attaractDistance);
  }

 private:
  /// Returns the first thing of that layer below the first finger.
  SceneObject* GetPointClicked(engine::Layer layer) const;
  void Begin();
  void TapBeam(SceneObject& hit);
  void StartDrawing(SnapPoint& from);
  void Drag();
  void Release();
  /// Whether the beam that is being drawn may stay, for so many coins.
  bool IsAccepted(int coins) const;
  void Accept(int coins);
  void DropDrawn();
  void ForgetAddition(const Bridge* beam);
  /// Returns a finger's place in this object's space.
  Vector3 PlaceBelow(Vector3 finger) const;
  Bridge* MakeBeam(int kind) const;
  Bridge* CreateBridge(SceneObject& start, Cell end) const;
  void UpdateBridge(const SceneObject& start, Cell end) const;

  bool IsCameraFree() const override;
  float gridHeight() const override;
  void ListenToFingers(bool listen);

  std::map<Cell, engine::Ptr<SnapPoint>> points_;
  std::vector<engine::Ptr<Bridge>> bridges_;  // each once; a removed one stays in the scene, inactive
  std::vector<ActionBridge> actions_;         // the last one is undone first
  int totalMoney_ = 0, currentMoney_ = 0;
  int abType_ = 0, curType_ = 0;

  // What is drawn.
  engine::Ptr<SnapPoint> currentPoint_, startPoint_;  // the free end, and where it begins
  engine::Ptr<Bridge> currentBridge_;
  Cell inputPos_;
  bool isDrawing_ = false;
  bool isStartCreate_ = false;  // the end has left the start
  float lastClickTime_ = 0;
  Part lastTouched_;  // a beam or a point
  bool isSpecifiedAdd_ = false, isSpecifiedRemove_ = false;
  Cell specifiedStartPos_, specifiedEndPos_;

  bool isTesting_ = false;  // a test run has begun, whatever scripts say
  int solverBefore_ = 0;    // how hard physics worked before there were beams
};

}  // namespace Game::Logic::BuildBridge
