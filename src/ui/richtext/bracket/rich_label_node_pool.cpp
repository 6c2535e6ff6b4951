/*
 * Hands text and picture pieces to labels and takes them back, so that a new text can reuse scene
 * objects. Take gives out the piece that was kept longest, or makes one; Keep puts a piece at the
 * end of its list, or destroys it when the list is full. The shared pool parks its pieces below a
 * hidden object that outlives scene loads, while a label's own pool leaves them under their
 * parents.
 */
#include "ui/richtext/bracket/rich_label_node_pool.h"

#include "engine/scene/scene.h"
#include "engine/ui/lumo_ex_tools.h"

using engine::SceneObject;

namespace {

constexpr float kFrameSeconds = 0.3f;  // of moving pictures

template <class T>
T& Make(SceneObject& parent) {
  constexpr bool isText = std::is_same_v<T, ExUIRSText>;
  SceneObject& object = parent.AddChild(isText ? "l" : "Image");
  object.layer = engine::UI::LumoExTools::mUILayer;
  // Pictures need Play because a frame sprite starts out stopped. The branch is settled at compile
  // time, so text widgets need none of these functions.
  T& piece = object.Add<T>();
  if constexpr (!isText) {
    piece.widget().SetIntervalSec(kFrameSeconds);
    piece.widget().SetPivot(engine::UI::Pivot::TopLeft);
    piece.widget().Play();
  }
  return piece;
}

}  // namespace

RichLabelNodePool& RichLabelNodePool::instance() {
  static RichLabelNodePool pool;
  pool.shared_ = true;
  return pool;
}

SceneObject& RichLabelNodePool::Home() {
  // Made on first use, and again should it have been destroyed.
  if (!home_) {
    home_ = &engine::Scene::Create("RichLabelNodePool");
    home_->KeepAcrossLoads();
    home_->SetActive(false);
  }
  return *home_;
}

template <class T>
T& RichLabelNodePool::Take(List<T>& list, SceneObject& parent) {
  // This has to come first: the front entry is dereferenced below, and dead entries would hide
  // that the list is empty.
  std::erase_if(list, [](const engine::Ptr<T>& piece) { return !piece; });  // gone with their parents
  // An empty shared list is filled with 20; one is given out and 19 stay.
  if (list.empty() && shared_) Preload(list, kPreloaded);
  if (list.empty()) return Make<T>(parent);
  T& piece = *list.front();
  list.erase(list.begin());
  // The resets clear the place, turn and size that the last label gave the piece.
  piece.transform().SetParent(&parent.transform(), false);
  piece.transform().localPosition = {};
  piece.transform().localRotation = {};
  piece.transform().localScale = engine::kOne;
  piece.object().SetActive(true);
  return piece;
}
template <class T>
void RichLabelNodePool::Keep(List<T>& list, T& piece) {
  if (list.size() >= kMostKept) return piece.object().Destroy();
  if (shared_) piece.transform().SetParent(&Home().transform(), false);
  list.push_back(&piece);
}
template <class T>
void RichLabelNodePool::Preload(List<T>& list, int count) {
  while (static_cast<int>(list.size()) < count) list.push_back(&Make<T>(Home()));
}

ExUIRSText& RichLabelNodePool::GetLabelNode(SceneObject& parent) {
  return Take(mLabelNodeList_, parent);
}
ExUIRSImage& RichLabelNodePool::GetSpriteNode(SceneObject& parent) {
  return Take(mSpriteNodeList_, parent);
}
void RichLabelNodePool::AddLabel2Cache(ExUIRSText& rsText) {
  Keep(mLabelNodeList_, rsText);
}
void RichLabelNodePool::AddSprite2Cache(ExUIRSImage& rsSprite) {
  Keep(mSpriteNodeList_, rsSprite);
}

void RichLabelNodePool::PreloadLabelNode(int count) {
  Preload(mLabelNodeList_, count);
}
void RichLabelNodePool::PreloadSpriteNode(int count) {
  Preload(mSpriteNodeList_, count);
}
void RichLabelNodePool::PreloadNode(int count) {
  // Zero leaves the lists as they are instead of emptying them.
  if (count < 1) return;
  const auto bring = [&](auto& list) {
    Preload(list, count);
    // With 8 kept and 5 asked for, the last 3 go.
    for (; static_cast<int>(list.size()) > count; list.pop_back()) {
      if (list.back()) list.back()->object().Destroy();
    }
  };
  bring(mLabelNodeList_);
  bring(mSpriteNodeList_);
}
