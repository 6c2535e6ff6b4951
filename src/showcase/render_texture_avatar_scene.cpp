/*
 * Gives panels pictures drawn by cameras: one for the whole stage or, with multiRT, one for each
 * slot. A request shares an active slot with the same avatarID and picture size, else takes the
 * first inactive one, else clones a new place up to the limit. allRef holds those who keep a
 * slot's place active, openRef those who keep its camera on. When the last holder leaves, the
 * place goes inactive at once, but the picture's memory waits for OnUpdate, so a quick return can
 * still use it.
 */
#include "showcase/render_texture_avatar_scene.h"

#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "engine/graphics/texture.h"
#include "engine/scene/scene.h"

namespace Game::Common {
namespace {

constexpr int kSamples = 2;
constexpr int kFramesKept = 10;  // a picture's memory stays so long after its last user

std::unique_ptr<engine::Texture> MakePicture(int width, int height) {
  const auto side = [](int pixels) { return std::clamp(pixels, 1, engine::Texture::kLargest); };
  auto picture = std::make_unique<engine::Texture>(side(width), side(height), engine::Texture::Format::Rgba, true);
  picture->SetSamples(kSamples);
  picture->mipmaps = false;
  return picture;
}

}  // namespace

// --- A slot ---------------------------------------------------------------------------------------------------------

void RenderTextureAvatarScene::APInfo::Add(Users& users, User& user) {
  // Each user is listed once however often it asks, so a single removal is enough.
  if (std::ranges::none_of(users, [&](const auto& each) { return each.get() == &user; })) users.emplace_back(&user);
}
bool RenderTextureAvatarScene::APInfo::RemoveRef(const User& refObj) {
  std::erase_if(allRef, [&](const auto& each) { return each.get() == &refObj; });
  return GetAllRefCount() > 0;
}
bool RenderTextureAvatarScene::APInfo::RemoveOpenRef(const User& refObj) {
  std::erase_if(openRef, [&](const auto& each) { return !each || each.get() == &refObj; });
  return !openRef.empty();
}
int RenderTextureAvatarScene::APInfo::GetAllRefCount() {
  // A user destroyed without giving its slot up is logged and dropped here, so it does not count
  // as a holder.
  std::erase_if(allRef, [](const auto& user) {
    if (!user) engine::Log::Error("apInfo.allRef missing " + std::to_string(engine::Clock::frame()));
    return !user;
  });
  return static_cast<int>(allRef.size());
}
void RenderTextureAvatarScene::APInfo::PrepareReleaseRT() {
  // Clears the hero and starts the countdown that OnUpdate checks; a new reservation stops it by
  // setting hideFrameNum back to -1.
  avatarID = -1;
  hideFrameNum = engine::Clock::frame();
}
void RenderTextureAvatarScene::APInfo::ReleaseRT() {
  if (picture) picture->Release();  // the next one who draws into it makes it anew
  hideFrameNum = -1;
}

// --- The stage ------------------------------------------------------------------------------------------------------

void RenderTextureAvatarScene::OnCreate() {
  AvatarScene::OnCreate();
  if (!multiRT) return;
  // Even an empty place gets a slot, so that slot numbers match the indices of avatarPos.
  // GetCamByIndex then returns null for it.
  for (std::size_t i = 0; i < avatarPos.size(); ++i) {
    APInfo& slot = AddSlot();
    slot.place = avatarPos[i];
    if (i < apInfoList.size()) slot.cam = apInfoList[i].cam;
    if (slot.place && !slot.cam) slot.cam = slot.place->object().GetBelow<engine::Camera>(true);
  }
}

engine::Texture& RenderTextureAvatarScene::CreateRenderTexture(int width, int height) {
  if (multiRT) engine::Log::Error("true == multiRT, please use CreateRenderTexture_Multi");
  picture_ = MakePicture(width, height);
  if (avatarCamera()) avatarCamera()->target = picture_.get();
  return *picture_;
}

RenderTextureAvatarScene::APInfo* RenderTextureAvatarScene::GetCamByIndex(int i) const {
  const bool isThere = i >= 0 && i < std::ssize(slots_) && slots_[static_cast<std::size_t>(i)]->place;
  return isThere ? slots_[static_cast<std::size_t>(i)].get() : nullptr;
}

RenderTextureAvatarScene::APInfo& RenderTextureAvatarScene::AddSlot() {
  // Slots live behind unique_ptr, so pointers and references to them stay valid while the vector
  // grows.
  return *slots_.emplace_back(std::make_unique<APInfo>());
}

void RenderTextureAvatarScene::Fit(APInfo& slot, int width, int height) {
  const auto& last = slot.picture;
  // A picture of the right size is kept, even if its memory was released. A new one destroys the
  // old, so the camera must be given its target again below.
  if (!last || last->width() != width || last->height() != height) slot.picture = MakePicture(width, height);
  slot.picture->name = slot.place->object().name;
  if (slot.cam) slot.cam->target = slot.picture.get();
}

RenderTextureAvatarScene::Reserved RenderTextureAvatarScene::CreateRenderTexture_Multi(int width, int height,
                                                                                       int avatarID, User& refObj,
                                                                                       bool bOpen) {
  const auto take = [&](int i) -> Reserved {
    APInfo& slot = *GetCamByIndex(i);
    // The first holder is read before AddRef, or a newcomer to an empty slot would be there
    // already. If A holds the slot, B gets A as first, while A asking again gets null.
    User* const first = slot.GetAllRefCount() == 0 ? nullptr : slot.allRef[0].get();
    slot.avatarID = avatarID;
    slot.hideFrameNum = -1;
    slot.AddRef(refObj);
    if (bOpen) slot.AddOpenRef(refObj);
    return {i, first == &refObj ? nullptr : first};
  };
  int free = -1;
  for (int i = 0; i < std::ssize(slots_); ++i) {
    const APInfo* const slot = GetCamByIndex(i);
    if (!slot) continue;
    const bool isUsed = slot->place->object().activeSelf();
    const bool fits = slot->picture && slot->picture->width() == width && slot->picture->height() == height;
    if (isUsed && slot->avatarID == avatarID && fits) return take(i);
    // A free slot is only remembered, since a later one may match. If slot 0 is inactive and slot
    // 1 shows hero 7 in the wanted size, a request for 7 shares slot 1.
    if (!isUsed && free < 0) free = i;
  }
  if (free < 0) {
    if (std::ssize(slots_) >= maxAvatarNum || !avatarPosTmpl) return {};
    free = static_cast<int>(slots_.size());
    SceneObject* const parent = avatarPosTmpl->parent() ? &avatarPosTmpl->parent()->object() : nullptr;
    SceneObject& copy = engine::Scene::Clone(avatarPosTmpl->object(), parent);
    copy.name = "avatar pos " + std::to_string(free);
    // Places are spread by their number: with a gap of (3, 0, 0), slot 2 stands 6 along x from the
    // template.
    copy.transform().localPosition = avatarPosTmpl->localPosition + avatarPosGap * static_cast<float>(free);
    APInfo& slot = AddSlot();
    slot.place = &copy.transform();
    slot.cam = copy.GetBelow<engine::Camera>(true);
    // Reserving a slot does not switch its camera on; ShowCam does that.
    if (slot.cam) slot.cam->SetEnabled(false);
    avatarPos.emplace_back(slot.place);
  }
  APInfo& slot = *GetCamByIndex(free);
  Fit(slot, width, height);
  slot.place->object().SetActive(true);
  return slot.place ? take(free) : Reserved();  // whoever saw it appear may have destroyed it
}

// Adds the user to openRef but not to allRef, so the slot should be reserved first.
void RenderTextureAvatarScene::ShowAvatarPos(int i, User& refObj) {
  const APInfo* const slot = GetCamByIndex(i);
  if (!slot) return;
  ShowCam(i, true, refObj);
  slot->place->object().SetActive(true);
}

bool RenderTextureAvatarScene::HideAvatarPos(int i, User& refObj) {
  if (APInfo* const slot = GetCamByIndex(i)) {
    ShowCam(i, false, refObj);
    // If A and B share a slot, A's leaving changes nothing for the place; B's leaving switches it
    // off and starts the countdown.
    if (!slot->RemoveRef(refObj)) {
      slot->PrepareReleaseRT();
      slot->place->object().SetActive(false);
    }
  }
  return std::ranges::none_of(slots_,
                              [](const auto& slot) { return slot->place && slot->place->object().activeSelf(); });
}

void RenderTextureAvatarScene::ShowCam(int i, bool show, User& refObj) {
  APInfo* const slot = GetCamByIndex(i);
  if (!slot || !slot->cam || (show && !refObj.object().active())) return;
  if (show) slot->AddOpenRef(refObj);
  // RemoveOpenRef runs only when hiding, and the camera then stays on as long as another user
  // wants to see the slot.
  slot->cam->SetEnabled(show || slot->RemoveOpenRef(refObj));
  CheckLight();
}

void RenderTextureAvatarScene::CheckLight() {
  const bool isSeen = std::ranges::any_of(slots_, [](const auto& slot) { return slot->cam && slot->cam->enabled(); });
  if (avatarLight) avatarLight->object().SetActive(isSeen);
}

void RenderTextureAvatarScene::OnUpdate() {
  for (const auto& slot : slots_) {
    // A slot given up at frame 100 keeps its memory through frame 110 and loses it at 111.
    // ReleaseRT resets the number, so this happens once.
    if (slot->hideFrameNum >= 0 && engine::Clock::frame() - slot->hideFrameNum > kFramesKept) slot->ReleaseRT();
  }
}

}  // namespace Game::Common
