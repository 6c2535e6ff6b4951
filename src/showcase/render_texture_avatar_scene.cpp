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

template <class Users, class User>
void AddOnce(Users& users, User& user) {
  if (std::ranges::none_of(users, [&](const auto& each) { return each.get() == &user; })) users.emplace_back(&user);
}
/// With those that have ended.
template <class Users, class User>
void Remove(Users& users, const User& user) {
  std::erase_if(users, [&](const auto& each) { return !each || each.get() == &user; });
}

}  // namespace

void RenderTextureAvatarScene::OnCreate() {
  AvatarScene::OnCreate();
  if (!multiRT) return;
  for (const auto& place : avatarPos) AddSlot().place = place;
  for (const auto& slot : slots_) {
    if (slot->place) slot->eye = slot->place->object().GetBelow<engine::Camera>(true);
  }
}

engine::Texture& RenderTextureAvatarScene::CreateRenderTexture(int width, int height) {
  if (multiRT) engine::Log::Error("true == multiRT, please use CreateRenderTexture_Multi");
  picture_ = MakePicture(width, height);
  if (avatarCamera()) avatarCamera()->target = picture_.get();
  return *picture_;
}

// --- Slots ----------------------------------------------------------------------------------------------------------

RenderTextureAvatarScene::Slot* RenderTextureAvatarScene::SlotAt(int i) {
  const bool isThere = i >= 0 && i < std::ssize(slots_) && slots_[static_cast<std::size_t>(i)]->place;
  return isThere ? slots_[static_cast<std::size_t>(i)].get() : nullptr;
}
engine::Camera* RenderTextureAvatarScene::GetCamByIndex(int i) const {
  return i >= 0 && i < std::ssize(slots_) ? slots_[static_cast<std::size_t>(i)]->eye.get() : nullptr;
}

RenderTextureAvatarScene::Slot& RenderTextureAvatarScene::AddSlot() {
  return *slots_.emplace_back(std::make_unique<Slot>());
}

void RenderTextureAvatarScene::Fit(Slot& slot, int width, int height) {
  const auto& last = slot.picture;
  if (!last || last->width() != width || last->height() != height) slot.picture = MakePicture(width, height);
  slot.picture->name = slot.place->object().name;
  if (slot.eye) slot.eye->target = slot.picture.get();
}

RenderTextureAvatarScene::Reserved RenderTextureAvatarScene::CreateRenderTexture_Multi(int width, int height,
                                                                                       int avatarID, User& refObj,
                                                                                       bool bOpen) {
  const auto take = [&](int i) -> Reserved {
    Slot& slot = *SlotAt(i);
    std::erase_if(slot.users, [](const auto& user) { return !user; });
    User* const first = slot.users.empty() || slot.users[0].get() == &refObj ? nullptr : slot.users[0].get();
    slot.avatarId = avatarID;
    slot.freedAt = -1;
    AddOnce(slot.users, refObj);
    if (bOpen) AddOnce(slot.watchers, refObj);
    return {i, first};
  };
  int free = -1;
  for (int i = 0; i < std::ssize(slots_); ++i) {
    const Slot* const slot = SlotAt(i);
    if (!slot) continue;
    const bool isUsed = slot->place->object().activeSelf();
    const bool fits = slot->picture && slot->picture->width() == width && slot->picture->height() == height;
    if (isUsed && slot->avatarId == avatarID && fits) return take(i);
    if (!isUsed && free < 0) free = i;
  }
  if (free < 0) {
    if (std::ssize(slots_) >= maxAvatarNum || !avatarPosTmpl) return {};
    free = static_cast<int>(slots_.size());
    SceneObject* const parent = avatarPosTmpl->parent() ? &avatarPosTmpl->parent()->object() : nullptr;
    SceneObject& copy = engine::Scene::Clone(avatarPosTmpl->object(), parent);
    copy.name = "avatar pos " + std::to_string(free);
    copy.transform().localPosition = avatarPosTmpl->localPosition + avatarPosGap * static_cast<float>(free);
    Slot& slot = AddSlot();
    slot.place = &copy.transform();
    slot.eye = copy.GetBelow<engine::Camera>(true);
    if (slot.eye) slot.eye->SetEnabled(false);
    avatarPos.emplace_back(slot.place);
  }
  Slot& slot = *SlotAt(free);
  Fit(slot, width, height);
  slot.place->object().SetActive(true);
  return take(free);
}

int RenderTextureAvatarScene::UserCount(int i) {
  Slot* const slot = SlotAt(i);
  if (!slot) return 0;
  std::erase_if(slot->users, [](const auto& user) {
    if (!user) engine::Log::Error("apInfo.allRef missing " + std::to_string(engine::Clock::frame()));
    return !user;
  });
  return static_cast<int>(slot->users.size());
}

void RenderTextureAvatarScene::ShowAvatarPos(int i, User& refObj) {
  Slot* const slot = SlotAt(i);
  if (!slot) return;
  ShowCam(i, true, refObj);
  slot->place->object().SetActive(true);
}

bool RenderTextureAvatarScene::HideAvatarPos(int i, User& refObj) {
  if (Slot* const slot = SlotAt(i)) {
    ShowCam(i, false, refObj);
    Remove(slot->users, refObj);
    if (slot->users.empty()) {
      slot->avatarId = -1;
      slot->freedAt = engine::Clock::frame();
      slot->place->object().SetActive(false);
    }
  }
  return std::ranges::none_of(slots_,
                              [](const auto& slot) { return slot->place && slot->place->object().activeSelf(); });
}

void RenderTextureAvatarScene::ShowCam(int i, bool show, User& refObj) {
  Slot* const slot = SlotAt(i);
  if (!slot || !slot->eye || (show && !refObj.object().active())) return;
  if (show) {
    AddOnce(slot->watchers, refObj);
  } else {
    Remove(slot->watchers, refObj);
  }
  slot->eye->SetEnabled(!slot->watchers.empty());
  CheckLight();
}

void RenderTextureAvatarScene::CheckLight() {
  const bool isSeen = std::ranges::any_of(slots_, [](const auto& slot) { return slot->eye && slot->eye->enabled(); });
  if (avatarLight) avatarLight->object().SetActive(isSeen);
}

void RenderTextureAvatarScene::OnUpdate() {
  for (const auto& slot : slots_) {
    if (slot->freedAt < 0 || engine::Clock::frame() - slot->freedAt <= kFramesKept) continue;
    slot->freedAt = -1;
    if (slot->picture) slot->picture->Release();  // the next one who draws into it makes it anew
  }
}

}  // namespace Game::Common
