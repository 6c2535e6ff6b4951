/*
 * Draws attack lines and puts timed marks on targets, in one look for each side. Delayed steps go
 * through After, which remembers their timers; the marks' callbacks look up their entry again when
 * they run. Clearing therefore kills the timers before it drops the entries.
 */
#include "showcase/formation/attack_preview.h"

#include "common/settings/layer_define.h"
#include "core/format_text.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "resources/updates/version_manager.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

using namespace Game::Common;

namespace {

struct Look {
  const char* mark;
  const char* line;
  float delay;  // seconds until the mark appears
};
// Indexed by isAttacker, as marks_ is: false is red, true blue. Both marks end at 3 seconds, so a
// blue one shows for 2.5 seconds and a red one for 1.5.
constexpr Look kLooks[] = {{"hero_subscript_red_targets", "fx_bz_red_line_lod", 1.5f},
                           {"hero_subscript_blue_targets", "fx_bz_blue_line_lod", 0.5f}};
constexpr float kMarkEnds = 3, kLineWaits = 1;  // seconds

}  // namespace

ParticleInstance* GetAttackTargetEffect(bool isAttacker) {
  const std::string name = kLooks[isAttacker].line;
  ParticleInstance* const line = ParticleManager::GetInstance().GetParticleInstance(
      ParticleResMgr::GetEffectLodName(name), EParticleType::Static, LayerDefine::ObjectLayer);
  if (!line) return nullptr;
  const auto row = script::FindRow<Game::Config::ConfEffect>(name);
  // An effect without a row in the sheet lasts 1 second.
  line->SetDuration(row ? row->remove_time() : 1);
  line->object().SetLayerOfAll(LayerDefine::AvatarLayer);
  line->transform().SetPosition({});
  line->transform().SetRotation({});
  return line;
}

void AttackPreview::After(float seconds, std::function<void()> call) {
  std::erase_if(timers_, [](engine::TweenHandle timer) { return !engine::Tweens::IsRunning(timer); });
  timers_.push_back(engine::Tweens::After(owner_, seconds, std::move(call)));
}

void AttackPreview::Mark(engine::Transform& place, float height, bool isAttacker) {
  auto& marks = marks_[isAttacker];
  // Searches anew each time, since an iterator would not survive other marks being added or
  // removed before the timers fire.
  const auto find = [&marks, at = &place] {
    return std::ranges::find(marks, at, [](const auto& each) { return each->place; });
  };
  if (find() != marks.end()) return;
  marks.push_back(std::make_unique<Marked>(&place));
  const Look& look = kLooks[isAttacker];
  // The entry is sure to be found: it goes only with the later timer below, or in ClearMarks,
  // which kills this one first. The place may be gone, hence the Ptr. A height of 2 at scale 0.5
  // lifts by 1.
  After(look.delay, [find, &look, height, at = engine::Ptr(&place)] {
    if (at) (*find())->mark.Show(look.mark, at->root(), at->position(), height * at->localScale.y);
  });
  After(kMarkEnds, [find, &marks] {
    const auto& versions = VersionManager::GetInstance();
    engine::Log::Info(
        core::FormatText("HeroFormationAvatar:ClearAttackTargetObjects isCompatible -->{0}  switchVersion -->{1}",
                         {versions.isCompatible(), versions.switchVersion}));
    // Moving leaves a null in the list, which must go at once because find reads through each
    // entry.
    const auto mark = std::move(*find());  // it ends last: scripts may hear of it
    std::erase(marks, nullptr);
  });
}

void AttackPreview::DrawLine(Vector3 from, Vector3 to, bool isAttacker) {
  ParticleInstance* const line = GetAttackTargetEffect(isAttacker);
  if (!line) return;
  std::erase_if(lines_, [](const auto& each) { return !each; });  // those that have ended
  lines_.emplace_back(line);
  line->LineWave(from, to);
}
void AttackPreview::DrawLineLater(Vector3 from, Vector3 to, bool isAttacker) {
  // Captures this, which holds because the destructor kills the timer by way of Clear.
  After(kLineWaits, [=, this] { DrawLine(from, to, isAttacker); });
}

void AttackPreview::ClearMarks() {
  // Also stops lines from DrawLineLater and whatever else was passed to After.
  for (const engine::TweenHandle timer : std::exchange(timers_, {})) engine::Tweens::Kill(timer);
  const auto marks = std::exchange(marks_, {});  // they end last: scripts may hear of it
}
void AttackPreview::Clear() {
  ClearMarks();
  for (const auto& line : std::exchange(lines_, {})) ParticleManager::End(line);
}
