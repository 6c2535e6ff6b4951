/*
 * Switches picture finishing on and off for the object it sits on. The main controller adds a
 * layer and a volume and destroys them again; the others enable or disable those already there.
 * Each controller joins a static list when first enabled and leaves it on destruction, which is
 * how EnableAll and GetMain find it.
 */
#include "render/post/pp_controller.h"

#include "common/log/game_debug_log.h"
#include "render/quality/game_quality_base.h"

namespace {

void Log(const char* what) {
  Game::Common::GameDebugLog::Log(std::string("PPController.") + what + " " + std::to_string(engine::Clock::frame()));
}

}  // namespace

void PPController::Register() {
  // OnEnable runs again after each disabling, so the search keeps the list free of duplicates.
  if (std::ranges::find(all_, engine::Ptr(this)) == all_.end()) all_.emplace_back(this);
}
void PPController::Unregister() {
  std::erase(all_, engine::Ptr(this));
}

void PPController::OnEnable() {
  Register();
  // Makes nothing until EnablePP has asked for it, as bEnablePP_ starts out false.
  if (isMain) CreatePP();
}
void PPController::OnStart() {
  if (!isMain) EnablePP_CompOnly(GameQualityBase::CanEnablePP());
}
void PPController::OnDisable() {
  if (isMain) DestroyPP();
}

void PPController::EnableAll(bool bEnable, bool /*bEnableFXAA*/) {
  // Walks a copy, so the list may change during the calls without upsetting the loop.
  const std::vector<engine::Ptr<PPController>> all = all_;
  for (const auto& each : all) {
    if (each) each->EnablePP(bEnable, false);
  }
}
PPController* PPController::GetMain() {
  const auto main = std::ranges::find_if(all_, [](const auto& each) { return each && each->isMain; });
  return main == all_.end() ? nullptr : main->get();
}

void PPController::EnablePP(bool bEnable, bool /*bEnableFXAA*/) {
  if (!isMain) return EnablePP_CompOnly(bEnable);
  // Remembered beyond this call: OnDisable removes the layer and volume without resetting it, so
  // the next OnEnable brings them back.
  bEnablePP_ = bEnable;
  bEnable ? CreatePP() : DestroyPP();
}
void PPController::EnablePP_CompOnly(bool bEnable) {
  EnablePP_PPLOnly(bEnable);
  EnablePP_PPVOnly(bEnable);
}
void PPController::EnablePP_PPLOnly(bool bEnable) {
  if (auto* const layer = Newest<PostProcessLayer>()) layer->SetEnabled(bEnable);
}
void PPController::EnablePP_PPVOnly(bool bEnable) {
  if (auto* const volume = Newest<PostProcessVolume>()) volume->SetEnabled(bEnable);
}
void PPController::Enabel_StopNAN(bool b) {
  if (auto* const layer = Newest<PostProcessLayer>()) layer->stopNaNPropagation = b;
}
void PPController::Enabel_IsGlobal(bool b) {
  if (auto* const volume = Newest<PostProcessVolume>()) volume->isGlobal = b;
}

PostProcessLayer* PPController::CachePPLayer() {
  // Looks again only when the kept pointer is empty.
  if (!pplayer_) pplayer_ = Newest<PostProcessLayer>();
  return pplayer_.get();
}
PostProcessVolume* PPController::CachePPVolume() {
  if (!ppvolume_) ppvolume_ = Newest<PostProcessVolume>();
  return ppvolume_.get();
}
void PPController::SetPPProfile(PostProcessProfile* profile) {
  // Kept as well as passed on, so that a volume made later by CreatePP gets it too.
  ppp = profile;
  if (auto* const volume = Newest<PostProcessVolume>()) volume->profile = profile;
}

void PPController::CreatePP() {
  auto* const present = Newest<PostProcessLayer>();
  // A layer that is on its way out does not count as present. Otherwise switching off and on
  // within one frame would leave the camera with none.
  if (!bEnablePP_ || (present && present != going_.get())) return;
  Log("CreatePP begin");
  auto& layer = object().Add<PostProcessLayer>();
  layer.volumeLayer = 1;
  layer.stopNaNPropagation = false;
  layer.Init(resources.get());
  auto& volume = object().Add<PostProcessVolume>();
  volume.isGlobal = true;
  volume.profile = ppp;
  Log("CreatePP end");
}
void PPController::DestroyPP() {
  Log("DestroyPP begin");
  if (auto* const volume = Newest<PostProcessVolume>()) object().Destroy(*volume);
  // Noted before destruction, because the layer can still be found among the components until the
  // frame ends, and CreatePP must recognise it.
  going_ = Newest<PostProcessLayer>();
  if (going_) object().Destroy(*going_);
  Log("DestroyPP end");
}
