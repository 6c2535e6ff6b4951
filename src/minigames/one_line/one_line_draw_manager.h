#pragma once

#include <functional>
#include <vector>

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"
#include "minigames/interact_manager_base.h"

namespace assets {
class TextAsset;
}

namespace Game::Logic {

class OneLineDrawEdge;
class OneLineDrawGraph;

/// Lets the player draw a figure without lifting the finger. Lines that are drawn lie on a stack: going back along the
/// last one takes it back. Event 1716 says 1 when all is drawn, and 0 when no line leads on. Beside it, a guide runs
/// along the solution, and a hint shows its dots; a press ends either.
class OneLineDrawManager final : public InteractManagerBase {
 public:
  using Vector3 = engine::Vector3;

  engine::Ptr<OneLineDrawGraph> level;
  std::vector<engine::Ptr<assets::TextAsset>> figures;  // to be loaded into it
  engine::Ptr<engine::Transform> dragingPoint;          // follows the finger along the line
  engine::Ptr<engine::Transform> guideObj;
  std::vector<engine::Ptr<engine::Transform>> hintObjList;
  float guideSpeed = 1;          // units a second
  float distanceRelease = 0.5f;  // units that the finger may stray from the line
  float ratioReach = 0.8f;       // share of a line that draws it
  float hintTimePerVertex = 1;   // seconds

  bool bDraging = false;
  std::vector<int> edgeStack;  // drawn, in this order
  int vertexFrom = -1;         // where the drawn path ends
  int eIdxLastFrame = -1;
  bool bFinished = false, bFailed = false;
  float distToEdge = 0.5f;

  bool bPlayingGuide = false;
  float guideStartTime = 0;
  std::vector<float> guideDistList;
  float guideDistTotal = 1, guideDistCur = 0, guideDistInEdge = 0;
  bool bPlayingHint = false;
  float hintStartTime = 0;
  int hintIdx = -1;

  /// Loads the figure of that number, from 0 on, ready to be drawn. False when there is none, or when it is damaged.
  bool LoadFigure(int number);
  void GoBackStep();
  void ResetLevel();
  void ClearLevel();
  /// Lets the guide run until the player ends it; then it calls back, once.
  void PlayGuide(engine::Delegate<> callBack);
  void PlayHint();
  void EndHint();
  void HideAllHint();

  int CheckAllVertexCollider(Vector3 point) const;
  bool CheckVertexCollider(int vIdx, Vector3 point) const;
  bool IsLastEdgeInStack(int eIdx) const { return !edgeStack.empty() && edgeStack.back() == eIdx; }
  bool IsEdgeInStack(int eIdx) const;
  /// Whether a line can be drawn from where the path ends. Event 1716 also counts those that only lead there.
  bool LeadsOn() const;
  /// Returns where the line through both points is nearest; `ratio` says how far along.
  static Vector3 GetFootPoint(float& ratio, Vector3 start, Vector3 end, Vector3 point);
  /// Returns the line that the finger means, among those that lead on from the vertex or back; -1 for none.
  int GetShortestDistanceToEdge(const OneLineDrawGraph& graph, Vector3 point, int vIdx, float& ratioClamp,
                                Vector3& posOnEdge) const;
  static void DestroySafe(engine::SceneObject& go) { go.Destroy(); }

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    InteractManagerBase::Fields(self, field);
    field("level", self.level);
    field("figures", self.figures);
    field("dragingPoint", self.dragingPoint);
    field("guideObj", self.guideObj);
    field("hintObjList", self.hintObjList);
    field("guideSpeed", self.guideSpeed);
    field("distanceRelease", self.distanceRelease);
    field("ratioReach", self.ratioReach);
    field("hintTimePerVertex", self.hintTimePerVertex);
  }

 private:
  /// Null for no edge.
  OneLineDrawEdge* EdgeAt(int eIdx) const;
  void BeginDrag();
  void Drag();
  void EndDrag();
  void ShowProgress(OneLineDrawEdge& edge, float ratio, bool isLast);
  void Draw(int eIdx, OneLineDrawEdge& edge);
  void TakeBack(OneLineDrawEdge& edge);
  void ShowAsUndrawn(OneLineDrawEdge& edge);
  void StepGuide();
  void StepHint();

  engine::Delegate<> guideFinishCallBack_;
};

}  // namespace Game::Logic
