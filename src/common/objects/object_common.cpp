/*
 * Searches trees of scene objects by name or path, and changes activity, layer and existence of
 * whole subtrees. The operations that change children one by one recurse through ForEachChild,
 * which works on a list taken beforehand; the searches walk the live tree. Most entry points
 * accept null, but DestoryChildren and Instantiate take references and need an object.
 */
#include "common/objects/object_common.h"

#include "engine/scene/named_layer.h"
#include "engine/scene/scene.h"

namespace Game::Common {

using engine::SceneObject;
using engine::Transform;

namespace {

/// Children may go or come in the call.
template <class Call>
void ForEachChild(SceneObject& object, Call&& call) {
  // The list is complete before the first call, so calls that remove children cannot shift the
  // indexes. Children added meanwhile are not visited.
  std::vector<engine::Ptr<SceneObject>> children;
  for (std::size_t i = 0; i < object.transform().childCount(); ++i) {
    children.emplace_back(&object.transform().child(i).object());
  }
  for (const engine::Ptr<SceneObject>& child : children) {
    // An earlier call may have destroyed this one.
    if (child) call(*child);
  }
}

SceneObject* FindNamed(SceneObject& object, std::string_view name) {
  const Transform& transform = object.transform();
  for (std::size_t i = 0; i < transform.childCount(); ++i) {
    if (transform.child(i).object().name == name) return &transform.child(i).object();
  }
  // Only when no direct child matches does the search go down, finishing each subtree before the
  // next: A/B/X is found before C/X, although it lies deeper.
  for (std::size_t i = 0; i < transform.childCount(); ++i) {
    if (SceneObject* const found = FindNamed(transform.child(i).object(), name)) return found;
  }
  return nullptr;
}

}  // namespace

SceneObject* ObjectCommon::GetChild(SceneObject* go, std::string_view name, bool includeSelf) {
  if (!go || name.empty()) return nullptr;
  if (includeSelf && go->name == name) return go;
  // A name with a slash is a path from `go` and goes to the transform's own search; FindNamed
  // compares single names only.
  if (name.find('/') == name.npos) return FindNamed(*go, name);
  const Transform* const found = go->transform().Find(name);
  return found ? &found->object() : nullptr;
}

SceneObject* ObjectCommon::GetDirectChild(SceneObject* go, std::string_view name) {
  for (std::size_t i = 0; go && i < go->transform().childCount(); ++i) {
    if (go->transform().child(i).object().name == name) return &go->transform().child(i).object();
  }
  return nullptr;
}

SceneObject* ObjectCommon::GetParentGameObject(SceneObject* childObj, std::string_view name) {
  // Starts at the parent, so the object itself never matches.
  for (const Transform* at = childObj ? childObj->transform().parent() : nullptr; at; at = at->parent()) {
    if (at->object().name == name) return &at->object();
  }
  return nullptr;
}

void ObjectCommon::SetObjActive(SceneObject* go, bool active) {
  if (go) go->SetActive(active);
}
void ObjectCommon::SetActive(SceneObject* gobj, bool active) {
  SetChildrenActive(gobj, active);
  SetObjActive(gobj, active);
}
void ObjectCommon::SetChildrenActive(SceneObject* gobj, bool active) {
  // SetActive calls this function in turn, and so the change reaches every level, the deepest
  // objects first.
  if (gobj) ForEachChild(*gobj, [active](SceneObject& child) { SetActive(&child, active); });
}

void ObjectCommon::SetObjLayer(Transform* tran, int layer, bool recursively) {
  if (!tran) return;
  if (recursively) {
    tran->object().SetLayerOfAll(layer);
  } else {
    tran->object().layer = engine::NumberedLayer(layer);
  }
}
bool ObjectCommon::SetObjAllChildLayer(SceneObject* parentObj, int layer) {
  if (parentObj) parentObj->SetLayerOfAll(layer);
  return parentObj != nullptr;
}
void ObjectCommon::SetObjectAndChildrenLayerEx(SceneObject* gObj, int fromLayer, int toLayer) {
  if (!gObj) return;
  if (gObj->layer == fromLayer) gObj->layer = engine::NumberedLayer(toLayer);
  // Children are visited even when their parent was on another layer and stayed there.
  ForEachChild(*gObj, [=](SceneObject& child) { SetObjectAndChildrenLayerEx(&child, fromLayer, toLayer); });
}

// Works from the deepest level up: each child loses its own children, is switched off and is then
// destroyed. `gobj` itself stays.
void ObjectCommon::DestoryChildren(SceneObject& gobj) {
  ForEachChild(gobj, [](SceneObject& child) {
    DestoryChildren(child);
    child.SetActive(false);
    child.DestroyNow();
  });
}

SceneObject& ObjectCommon::Instantiate(const SceneObject& go, SceneObject* parent) {
  SceneObject& clone = engine::Scene::Clone(go, parent);
  // The copy may come from an inactive template, and its scale is replaced whatever the template
  // had.
  clone.SetActive(true);
  clone.transform().localScale = engine::kOne;
  return clone;
}

}  // namespace Game::Common
