/*
 * Keeps a pool of floating texts. A new one comes from idle_ or is cloned from the template, makes
 * room for itself among those in active_, and goes back through Release when it reports its end.
 * CheckEnds prompts the shown texts for that after each frame. Closing the panel releases what is
 * shown; removing it destroys both lists.
 */
#include "fight/headinfo/c_head_name_panel.h"

#include "common/events/notices.h"
#include "common/settings/layer_define.h"
#include "engine/scene/scene.h"
#include "fight/headinfo/ui_head_dynamic_info.h"

using namespace Game::Common;

void CHeadNamePanel::OnRegisterEvent() {
  FloatText.Hear<&CHeadNamePanel::OnFloatText>(this);
  SceneLoadEnded.Hear<&CHeadNamePanel::ReleaseAll>(this);
}

void CHeadNamePanel::OnPanelStart() {
  if (!window_) return;
  while (static_cast<int>(idle_.size()) <= INIT_REMOVE_COUNT) {
    UIHeadDynamicInfo* const text = Make(*window_);
    // A failed clone must end the loop, as idle_ would no longer grow.
    if (!text) break;
    text->object().SetActive(false);
    idle_.push_back(text);
  }
  ClientEventManager::GetInstance().PushEvent(GEUIHeadBarOk);
}

void CHeadNamePanel::OnShow() {
  isEnabled_ = true;
  // The new routine is started and stored before the former one is stopped, so a second show
  // leaves just one running.
  engine::Routines::Stop(std::exchange(check_, StartRoutine(CheckEnds())));
}
void CHeadNamePanel::OnClose() {
  isEnabled_ = false;
  ReleaseAll();
  engine::Routines::Stop(std::exchange(check_, {}));
  depths_.clear();
}
void CHeadNamePanel::OnRemove() {
  for (auto* const texts : {&active_, &idle_}) {
    for (const auto& text : *texts) {
      if (text) text->object().Destroy();
    }
    texts->clear();
  }
  window_ = nullptr;
  template_ = nullptr;
}

// --- One text ----------------------------------------------------------------------------------------------------

void CHeadNamePanel::OnFloatText(int entityId, int kind, const std::string& words, int shield) {
  if (!isEnabled_) return;  // or it would pop up late, with all others, when the panel opens again
  UIHeadDynamicInfo* const text = Take();
  if (!text) return;
  text->transform().localScale = engine::kOne;
  text->entityId = entityId;
  text->DelegateDestoryHandler = [this](UIHeadDynamicInfo& done) { Release(done); };
  text->Init(kind, words, shield, spriteAtlas_.get());
  text->SetDepth(NextDepth(entityId));

  for (const auto& other : active_) {
    if (other && other->entityId != entityId) text->StepAside(*other);
  }
  UIHeadDynamicInfo* pusher = text;
  // Goes from the newest back to the oldest: with A, B and C on show, the new text pushes C, C
  // pushes B and B pushes A. The first that returns false ends the chain. The new text joins
  // active_ only afterwards, or it would push itself.
  for (auto older = active_.rbegin(); older != active_.rend(); ++older) {
    if (!*older || (*older)->entityId != entityId) continue;
    if (!(*older)->PushUp(*pusher)) break;
    pusher = older->get();
  }
  active_.push_back(text);
}

// Idle texts go first, so one is made only when idle_ is empty and active_ holds all there are:
// with 11 made in advance, 19 more can follow up to 30. Past that the request gets null and its
// words are not shown.
UIHeadDynamicInfo* CHeadNamePanel::Take() {
  engine::SceneObject* const parent = FindContainer();
  if (!parent) return nullptr;
  std::erase_if(idle_, [](const auto& text) { return !text; });
  UIHeadDynamicInfo* text = nullptr;
  if (!idle_.empty()) {
    text = idle_.front().get();
    idle_.erase(idle_.begin());
    text->transform().SetParent(&parent->transform(), false);
  } else if (static_cast<int>(active_.size()) < MAX_SCENECOUNT) {
    text = Make(*parent);
  }
  if (!text) return nullptr;
  text->object().SetActive(true);
  text->object().SetLayerOfAll(LayerDefine::UILayer);
  return text;
}

UIHeadDynamicInfo* CHeadNamePanel::Make(engine::SceneObject& parent) {
  if (!template_) return nullptr;
  auto& object = engine::Scene::Clone(*template_, &parent);
  object.SetLayerOfAll(LayerDefine::UILayer);
  return object.Get<UIHeadDynamicInfo>();
}

// With 2, 1 and 0 children the second container is chosen; if all are full, the first takes the
// text anyway.
engine::SceneObject* CHeadNamePanel::FindContainer() const {
  if (namePanels_.empty()) return window_.get();
  const auto hasRoom = [](const auto& container) {
    return container && container->childCount() < static_cast<std::size_t>(MAX_UIPANELCHILDCOUNT);
  };
  const auto found = std::ranges::find_if(namePanels_, hasRoom);
  const auto& container = found == namePanels_.end() ? namePanels_.front() : *found;
  return container ? &container->object() : window_.get();
}

// Starts at 0 for a new fighter and counts up to 10000, then goes on at 1, not 0.
int CHeadNamePanel::NextDepth(int entityId) {
  int& next = depths_[entityId];
  const int depth = next++;
  if (next > s_MaxDynamicDepth) next = 1;
  return depth;
}

// --- Its end -----------------------------------------------------------------------------------------------------

engine::Routine CHeadNamePanel::CheckEnds() {
  for (;;) {
    co_await engine::EndOfFrame();
    std::erase_if(active_, [](const auto& text) { return !text; });
    // Backwards, because EndCheck may lead to Release, which erases an entry and shifts those
    // behind it.
    for (std::size_t i = active_.size(); i-- > 0;) active_[i]->EndCheck();
  }
}

void CHeadNamePanel::Release(UIHeadDynamicInfo& text) {
  const auto found = std::ranges::find(active_, &text);
  // A text that reports its end twice is ignored the second time, so it cannot stand in idle_
  // twice.
  if (found == active_.end()) return;
  active_.erase(found);
  if (static_cast<int>(idle_.size()) >= MAX_REMOVECOUNT) return text.object().Destroy();
  text.Release();
  idle_.push_back(&text);
  if (unseenNode_) text.transform().SetParent(unseenNode_.get(), true);
}
void CHeadNamePanel::ReleaseAll() {
  while (!active_.empty()) {
    const auto text = active_.back();
    if (text) Release(*text);
    // Release takes out a living text itself; an empty entry has to go here, or the loop would not
    // end.
    if (!active_.empty() && active_.back() == text) active_.pop_back();
  }
}
