#pragma once

#include "idle/generation/start_point.h"

namespace Game::Logic::OfflineBattle {

/// A land that grows: its limits, and the start points of its layers. Pieces may bring start points of a higher layer.
class SceneGenRoot final : public engine::Component {
 public:
  using Bounds = engine::Bounds;
  using GenResult = ConnectPoint::GenResult;
  using StartPoints = std::vector<engine::Ptr<StartPoint>>;
  /// The lowest first.
  using Layers = std::vector<std::pair<int, StartPoints>>;

  Bounds limitBounds;  // local; none when it has no size
  StartPoints initStartPoints;
  StartPoints actualStartPoints;  // those, and the ones that pieces have brought

  /// Grows one piece there; without a point only the start point's first one, if that is missing.
  void GenOneStep(StartPoint& spToGrow, ConnectPoint* cpToGrow, GenResult& genResultLast);
  /// Grows a start point, or all, as far as they may, and closes their ends. Returns the active pieces that none of
  /// them has recorded.
  NodeList GenToBounds_EndFirst(StartPoint* spToGrow);

  static Layers SortByLayer_StartPoint(const StartPoints& spList);
  static void AddLayer_StartPoint(StartPoint& sp, Layers& kvpList);
  /// Adds those of the second list that the first one lacks.
  static void MergeStartPoints(StartPoints& dest, const StartPoints& src);
  static bool IsNull(const StartPoint* sp) { return !sp; }
  void MergeInitSPIntoActualSP() { MergeStartPoints(actualStartPoints, initStartPoints); }
  void SearchActualSP();

  void Clear();
  /// Clears it with the start points that its pieces have brought.
  void ClearSP(StartPoint* spClear);
  void ClearInit();
  void RestoreStartPointGrowBounds();
  StartPoint& AddStartPoint();
  int GetSceneNodeNum() const;
  Bounds TransformedLimitBounds() const;

  void OnStart() override { MergeInitSPIntoActualSP(); }

  static void Fields(auto& self, auto&& field) {
    field("limitBounds", self.limitBounds);
    field("initStartPoints", self.initStartPoints);
  }

 private:
  /// Adds the start points that the pieces of `sp` have brought, if they are of a higher layer.
  void AddNested(StartPoint& sp, Layers& layers);
  static NodeList NodesOf(const StartPoints& startPoints);
};

}  // namespace Game::Logic::OfflineBattle
