/*
 * Grows pieces from start points, layer by layer, and keeps the list of the start points in use.
 * GenOneStep adds a piece at one spot, while GenToBounds_EndFirst grows in full from the lowest
 * layer up. Both merge the initial start points into actualStartPoints, sort that list into layers
 * and pass the pieces of a layer to GenToStop. AddNested then records the start points that new
 * pieces have brought, so that higher layers can follow.
 */
#include "idle/generation/scene_gen_root.h"

#include <algorithm>
#include <unordered_set>

#include "engine/scene/scene.h"
#include "idle/generation/collision_util.h"

namespace Game::Logic::OfflineBattle {

void SceneGenRoot::GenOneStep(StartPoint& spToGrow, ConnectPoint* cpToGrow, GenResult& genResultLast) {
  // Set first, so that the caller has a defined result even when the layer is not found.
  genResultLast = GenResult::NoCandidate;
  MergeInitSPIntoActualSP();
  Layers layers = SortByLayer_StartPoint(actualStartPoints);
  const auto layer = std::ranges::find(layers, spToGrow.layer, &Layers::value_type::first);
  if (layer == layers.end()) return;
  // Holds the pieces of every start point in the layer, not only those of spToGrow.
  NodeList pool = NodesOf(layer->second);
  StartPoint::Ends ends;
  if (cpToGrow) ends.push_back({cpToGrow, nullptr});
  int extraTry = 0;
  // The 1 stands where the full growth passes maxNode, which limits this call to one piece.
  if (spToGrow.GenToStop(TransformedLimitBounds(), pool, ends, false, false, 1, extraTry, genResultLast)) {
    AddNested(spToGrow, layers);
  }
}

NodeList SceneGenRoot::GenToBounds_EndFirst(StartPoint* spToGrow) {
  const Bounds bounds = TransformedLimitBounds();
  MergeInitSPIntoActualSP();
  Layers layers = SortByLayer_StartPoint(actualStartPoints);
  std::unordered_set<const SceneNode*> recorded;
  int extraTry = 0;
  // AddNested may insert layers during the loop, so the size is read again each time. Only higher
  // layers are added, so they land behind i: with layers 0 and 2, a piece at 0 that brings layer 1
  // gives 0, 1, 2, and 1 comes next.
  for (std::size_t i = 0; i < layers.size(); ++i) {  // pieces may bring more layers
    // A copy, because an insertion into layers would invalidate a reference.
    const StartPoints startPoints = layers[i].second;
    NodeList current = NodesOf(startPoints);
    for (const auto& sp : startPoints) {
      if (!sp || (spToGrow && sp.get() != spToGrow)) continue;
      GenResult result;
      auto grown = sp->GenToStop(bounds, current, std::nullopt, true, true, sp->maxNode, extraTry, result);
      if (!grown) continue;
      AddNested(*sp, layers);
      // The next start point of the layer continues with the pieces grown so far; a failed one
      // leaves the list as it was.
      current = std::move(*grown);
    }
    // Pieces of skipped start points are recorded as well, so growing a single one does not report
    // the others' pieces as left over.
    for (const auto& node : current) recorded.insert(node.get());
  }
  NodeList others;
  for (SceneNode* const node : object().GetAllBelow<SceneNode>(false)) {
    if (!recorded.contains(node)) others.emplace_back(node);
  }
  return others;
}

void SceneGenRoot::AddNested(StartPoint& sp, Layers& layers) {
  StartPoints nested;
  for (StartPoint* const each : sp.object().GetAllBelow<StartPoint>(false)) {
    if (each == &sp) continue;
    nested.emplace_back(each);
    // A start point of the same or a lower layer would sort at or before the layer being grown and
    // never have its turn. It still joins actualStartPoints below.
    if (each->layer > sp.layer) AddLayer_StartPoint(*each, layers);
  }
  MergeStartPoints(actualStartPoints, nested);
}

NodeList SceneGenRoot::NodesOf(const StartPoints& startPoints) {
  NodeList nodes;
  for (const auto& sp : startPoints) {
    if (sp) nodes.insert(nodes.end(), sp->nodeList.begin(), sp->nodeList.end());
  }
  return nodes;
}

SceneGenRoot::Layers SceneGenRoot::SortByLayer_StartPoint(const StartPoints& spList) {
  Layers layers;
  for (const auto& sp : spList) {
    if (sp) AddLayer_StartPoint(*sp, layers);
  }
  return layers;
}
void SceneGenRoot::AddLayer_StartPoint(StartPoint& sp, Layers& kvpList) {
  // The lower bound is both the place of an existing layer and the place to insert a missing one,
  // which keeps the list ascending without duplicates.
  auto at = std::ranges::lower_bound(kvpList, sp.layer, {}, &Layers::value_type::first);
  if (at == kvpList.end() || at->first != sp.layer) at = kvpList.insert(at, {sp.layer, {}});
  MergeStartPoints(at->second, {&sp});
}
void SceneGenRoot::MergeStartPoints(StartPoints& dest, const StartPoints& src) {
  for (const auto& sp : src) {
    // Skips null and duplicates and keeps the order, so merging the same list repeatedly changes
    // nothing.
    if (sp && std::ranges::find(dest, sp) == dest.end()) dest.push_back(sp);
  }
}
void SceneGenRoot::SearchActualSP() {
  for (StartPoint* const each : object().GetAllBelow<StartPoint>(false)) MergeStartPoints(actualStartPoints, {each});
  std::erase_if(actualStartPoints, [](const auto& sp) { return !sp; });
}

void SceneGenRoot::Clear() {
  for (const auto& sp : initStartPoints) {
    if (sp) sp->Clear();
  }
  // This drops the start points that pieces had brought.
  actualStartPoints = initStartPoints;
}
void SceneGenRoot::ClearSP(StartPoint* spClear) {
  if (!spClear) return;
  // Walks up the parents of each start point and removes those below spClear, which itself stays.
  // This comes before Clear, while the pieces that link them to it are still in place.
  std::erase_if(actualStartPoints, [spClear](const auto& sp) {
    if (!sp || sp.get() == spClear) return false;
    const engine::Transform* at = &sp->transform();
    while (at && at != &spClear->transform()) at = at->parent();
    return at != nullptr;
  });
  spClear->Clear();
}
void SceneGenRoot::ClearInit() {
  // Keeps the first entry and removes the other initial ones, which are expected at the front:
  // with 3 initial and 5 actual start points, indices 1 and 2 go and 0, 3 and 4 stay.
  const std::size_t end = std::min(initStartPoints.size(), actualStartPoints.size());
  if (end > 1) {
    actualStartPoints.erase(actualStartPoints.begin() + 1,
                            actualStartPoints.begin() + static_cast<std::ptrdiff_t>(end));
  }
}
// Only the centre is reset, since that is what moves along with the growth; the size is left
// alone.
void SceneGenRoot::RestoreStartPointGrowBounds() {
  for (const auto& sp : initStartPoints) {
    if (sp) sp->growBounds.center = sp->initBounds.center;
  }
}

StartPoint& SceneGenRoot::AddStartPoint() {
  // The number is the count before adding, so the first is "Start Point 0". The new one enters
  // actualStartPoints with the next merge.
  auto& added = engine::Scene::Create("Start Point " + std::to_string(initStartPoints.size()), &object());
  initStartPoints.emplace_back(&added.Add<StartPoint>());
  return *initStartPoints.back();
}
int SceneGenRoot::GetSceneNodeNum() const {
  return static_cast<int>(NodesOf(actualStartPoints).size());
}
engine::Bounds SceneGenRoot::TransformedLimitBounds() const {
  return CollisionUtil::TransformBounds(limitBounds, transform());
}

}  // namespace Game::Logic::OfflineBattle
