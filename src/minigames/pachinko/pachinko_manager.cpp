/*
 * Runs the board: it lays prizes into slots, throws balls and notes the slot in which each ball
 * comes down. Balls go round between two lists: CreateBall takes one from resting_ or clones the
 * template and puts it into playing_, OnUpdate looks for its landing, and once it sleeps Rest puts
 * it back or destroys it. ResetHolePos has to run after OnCreate, which reads the places of the
 * slots, and before balls land, since Land looks up rewardPosDic to choose the shine.
 */
#include "minigames/pachinko/pachinko_manager.h"

#include <charconv>
#include <cmath>
#include <optional>

#include "common/log/game_debug_log.h"
#include "engine/scene/scene.h"
#include "minigames/pachinko/pachinko_ball.h"
#include "render/effects/effect_controller.h"
#include "render/sound/sound_manager.h"

namespace Game::Logic::Pachinko {
namespace {

/// Nothing for what is no whole number.
std::optional<int> ReadNumber(std::string_view text) {
  int number = 0;
  // from_chars stops at the first character that doesn't fit, so the end is compared too: "12a"
  // gives nothing, and neither does an empty or overflowing text.
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

void PlaySound(const char* name) {
  Common::Sound::SoundManager::GetInstance().PlaySound(name);
}

}  // namespace

void PachinkoManager::OnCreate() {
  for (int n = 1; n <= kSlots; ++n) {
    const std::string path = "RewardBg/rewardbg_" + std::to_string(n);
    const Transform* const background = transform().Find(path);
    const Transform* const shine = transform().Find(path + "/EffectRoot/fx_ui_danzhu_zi_bj_lod");
    Slot& slot = slots_[static_cast<std::size_t>(n)];
    if (background) slot.place = {background->localPosition.x, background->localPosition.y};
    if (!background) Common::GameDebugLog::LogError("the pachinko board has no " + path);
    if (!shine) continue;
    slot.shine = shine->object().Get<EffectController>();
    shine->object().SetActive(false);
    if (slot.shine) slot.shine->Stop();
  }
}

// --- Prizes --------------------------------------------------------------------------------------------------------

void PachinkoManager::ResetHolePos(const std::vector<int>& pos1, const std::vector<int>& pos2,
                                   const std::vector<int>& pos3) {
  // Emptied first, because RecordRewardPos doesn't overwrite, and old prizes would win over the
  // new ones.
  rewardPosDic.clear();
  PlacePrizes(holeGroup_Golden, pos1);
  PlacePrizes(holeGroup_Purple, pos2);
  PlacePrizes(holeGroup_Blue, pos3);
}

void PachinkoManager::PlacePrizes(const Prizes& prizes, const std::vector<int>& slots) {
  for (std::size_t i = 0; i < prizes.size() && i < slots.size(); ++i) {
    if (!prizes[i]) continue;
    if (slots[i] < 1 || slots[i] > kSlots) {
      Common::GameDebugLog::LogError("the pachinko board has no slot " + std::to_string(slots[i]));
      continue;
    }
    const engine::Vector2 place = slots_[static_cast<std::size_t>(slots[i])].place;
    prizes[i]->localPosition = {place.x, place.y, 0};
    RecordRewardPos(prizes[i].get(), slots[i]);
  }
}

void PachinkoManager::RecordRewardPos(const Transform* hole, int slot) {
  if (!hole) return;
  const std::string& name = hole->object().name;
  // "hole_3" gives 3; without an underscore find returns npos, npos + 1 wraps to 0, and the whole
  // name is read.
  const auto number = ReadNumber(std::string_view(name).substr(name.find('_') + 1));
  if (number) rewardPosDic.emplace(slot, *number);
}

// --- Balls ---------------------------------------------------------------------------------------------------------

PachinkoBall* PachinkoManager::MakeBall() {
  if (!templateBall) return nullptr;
  engine::SceneObject& copy = engine::Scene::Clone(*templateBall, &object());
  copy.SetActive(true);  // so that it finds its parts
  return &copy.GetOrAdd<PachinkoBall>();
}

void PachinkoManager::PreCreateBall() {
  // Nine resting balls still get ten more, which makes nineteen; ten or more get none.
  if (resting_.size() >= kPreloaded) return;
  for (int i = 0; i < kPreloaded; ++i) {
    PachinkoBall* const ball = MakeBall();
    if (!ball) return;
    ball->object().SetActive(false);
    resting_.emplace_back(ball);
  }
}

PachinkoBall* PachinkoManager::CreateBall() {
  PachinkoBall* ball = nullptr;
  // Null entries are dropped until a ball that still exists turns up.
  while (!ball && !resting_.empty()) {
    ball = resting_.back().get();
    resting_.pop_back();
  }
  if (!ball) ball = MakeBall();
  if (!ball) return nullptr;
  // A reused ball still carries the slot of its last landing; -1 stands for none.
  ball->CollisionIndex = -1;
  ball->IsTouchBottom = false;
  ball->object().SetActive(true);
  playing_.emplace_back(ball);
  return ball;
}

void PachinkoManager::Shoot(PachinkoBall* ball, int launcher, float strength) {
  // A negative launcher turns into a huge index, so the one comparison with size() rejects it too.
  const std::size_t index = static_cast<std::size_t>(launcher);
  if (!ball || index >= launcherGroup.size() || !launcherGroup[index]) return;
  const engine::Vector3 way = launcherGroup[index]->rotation() * -engine::kRight;
  ball->transform().SetPosition(launcherGroup[index]->position());
  // Taking the absolute x makes a positive strength push to the left however the launcher is
  // turned; y keeps its sign.
  ball->AddForce({-std::abs(way.x) * strength, way.y * strength}, static_cast<int>(engine::ForceMode::Force));
}

void PachinkoManager::OnUpdate() {
  // Scripts on the balls may shorten the list.
  for (std::size_t i = playing_.size(); i-- > 0; i = std::min(i, playing_.size())) {
    // A copy, not a reference: the erase below and scripts change the list while the ball is still
    // in use.
    const engine::Ptr<PachinkoBall> ball = playing_[i];
    if (ball) Land(*ball);
    if (ball && !ball->IsSleeping()) continue;
    std::erase(playing_, ball);
    if (ball) Rest(ball);
  }
}

/// The sensors of the slots are named by their numbers.
void PachinkoManager::Land(PachinkoBall& ball) {
  constexpr std::uint32_t kSensors = 1u << 11;
  // One landing counts for each throw; the flag is cleared again in Rest and CreateBall.
  if (ball.IsTouchBottom) return;
  const engine::Vector3 at = ball.transform().position();
  const auto hit = engine::Physics2D::Cast({at.x, at.y}, {0, -1}, 1, kSensors);
  if (!hit) return;
  ball.IsTouchBottom = true;
  PlaySound("ui_summer_egg_dropbox");
  ball.CollisionIndex = ReadNumber(hit->collider->object().name).value_or(-1);
  const auto prize = rewardPosDic.find(ball.CollisionIndex);
  // The prize's number, not the slot's, picks the shine, so it needs its own range check before it
  // serves as an index.
  if (prize == rewardPosDic.end() || prize->second < 1 || prize->second > kSlots) return;
  const auto& shine = slots_[static_cast<std::size_t>(prize->second)].shine;
  if (!shine) return;
  shine->object().SetActive(true);
  shine->Play();
}

void PachinkoManager::Rest(const engine::Ptr<PachinkoBall>& ball) {
  // Compared while CollisionIndex still holds this landing; a ball that never touched a sensor has
  // -1.
  Compare(*ball);
  ball->IsTouchBottom = false;
  if (ball->isGhost) return ball->object().Destroy();
  ball->object().SetActive(false);
  resting_.push_back(ball);
}

/// Notes the texts whose expected number is wrong, each once.
void PachinkoManager::Compare(const PachinkoBall& ball) {
  const std::string& data = ball.DataStr;
  // DataStr begins with the expected slot: "3,x" for a ball that landed in 5 is noted as "5,x".
  const std::size_t comma = data.find(',');
  const auto expected = ReadNumber(std::string_view(data).substr(0, comma));
  if (!expected || *expected == ball.CollisionIndex || erroDic.contains(data)) return;
  const std::string corrected = std::to_string(ball.CollisionIndex) + "," + data.substr(comma + 1);  // all, without one
  erroDic[data] = corrected;
  Common::GameDebugLog::Log(data + " | " + corrected + " | " + std::to_string(erroDic.size()));
}

void PachinkoManager::HideSlots() {
  for (const Slot& slot : slots_) {
    if (slot.shine) slot.shine->object().SetActive(false);
  }
}

void PachinkoManager::DestroyBalls() {
  HideSlots();
  for (Balls* balls : {&playing_, &resting_}) {
    // Each list is emptied before its balls are destroyed, so whatever that sets off finds none of
    // them there.
    for (const auto& ball : std::exchange(*balls, {})) {
      if (ball) ball->object().Destroy();
    }
  }
}

}  // namespace Game::Logic::Pachinko
