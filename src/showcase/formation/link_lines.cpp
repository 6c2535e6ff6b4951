/*
 * Keeps attack lines in maps keyed by place, and arrows in one keyed by hero. Show works out the
 * targets for somebody being moved, reuses the lines that still fit and ends the rest. FadeOut
 * later passes both maps through Flash, which hands the lines over to flashing_. The timer fading_
 * is shared by Show, FadeOut and ClearAttackLinkEffects, and each of them kills the pending one
 * first.
 */
#include "showcase/formation/link_lines.h"

#include "common/settings/layer_define.h"
#include "render/effects/particle_manager.h"
#include "showcase/avatar_scene.h"
#include "showcase/formation/attack_preview.h"
#include "showcase/formation/formation_targets.h"

using namespace Game::Common;

// Works on a local copy, because listeners to Play may clear the map. Without an effect an empty
// entry stays behind, so callers test the result, and the next call tries again.
LinkLines::Line LinkLines::Take(Lines& lines, int key, bool isAttacker) {
  Line line = lines[key];
  if (!line) {
    lines[key] = line = GetAttackTargetEffect(isAttacker);
    if (line) line->Play();  // whoever hears it may clear them
  }
  if (line) line->SetDuration(-1);
  return line;
}
// Empties the map before the first line ends, so nothing that End sets off can find a line there
// that is on its way out.
void LinkLines::GiveBack(Lines& lines) {
  for (const auto& [key, line] : std::exchange(lines, {})) ParticleManager::End(line);
}
void LinkLines::Keep(Lines& lines, const std::vector<int>& wanted) {
  Lines others;
  for (const auto& [key, line] : lines) {
    if (std::ranges::find(wanted, key) == wanted.end()) others.emplace(key, line);
  }
  for (const auto& [key, line] : others) lines.erase(key);
  GiveBack(others);
}

void LinkLines::Show(const Moved& moved) {
  engine::Tweens::Kill(std::exchange(fading_, 0));
  const FormationTargets targets(moved.scene);
  std::vector<int> attackers, attacked;
  for (const FormationHero& other : moved.others) {
    // The flag is turned round, since here the others attack. Below, moved.isSelf picks their side
    // of the board for PlaceOf.
    const FormationHero* const target = targets.FindAttackFormationHero(other, moved.heroes, !moved.isSelf);
    const engine::Transform* const from = moved.scene.PlaceOf(other.pos, moved.isSelf);
    if (!target || target->pos != moved.pos || !from) continue;
    attackers.push_back(other.pos);
    if (const Line& line = Take(incoming_, other.pos, !moved.isSelf)) line->LinkWave(from->position(), &moved.figure);
  }
  const FormationHero* const self = GetFormationHero(moved.heroes, moved.pos);
  const FormationHero* const target =
      self ? targets.FindAttackFormationHero(*self, moved.others, moved.isSelf) : nullptr;
  if (target) {
    attacked.push_back(target->pos);
    // The line may load later, so the figure and the place are held as pointers and tested again
    // then.
    const auto aim = [from = engine::Ptr(&moved.figure),
                      to = engine::Ptr(moved.scene.PlaceOf(target->pos, moved.isSelf))](ParticleInstance& loaded) {
      if (!from || !to) return;
      loaded.SetLineWaveFollowTarget(&from->transform());
      loaded.SetLineWaveTarget(&to->object());
    };
    if (const Line& line = Take(outgoing_, target->pos, moved.isSelf)) line->AddLoadedCallBack(aim);
  }
  // If the target changes from place 2 to 5, Take has added 5 and this ends 2. Without a target
  // the list is empty, and the old line ends too.
  Keep(incoming_, attackers);
  Keep(outgoing_, attacked);
}

void LinkLines::Flash(Lines& lines) {
  for (const auto& [key, line] : std::exchange(lines, {})) {
    if (!line) continue;
    line->SetDuration(1);  // and then it ends by itself
    line->Reset();
    line->RePlay();
    flashing_.push_back(line);
  }
}
// The incoming lines stay in their map while the timer runs, so Show or ClearAttackLinkEffects can
// still call off their flash.
void LinkLines::FadeOut() {
  Flash(outgoing_);
  for (const auto& [key, line] : Lines(incoming_)) {
    if (line) line->Stop();
  }
  engine::Tweens::Kill(fading_);
  fading_ = engine::Tweens::After(owner_, 1, [this] { Flash(incoming_); });
}
// The timer's callback holds `this`, and the destructor counts on this call to kill it.
void LinkLines::ClearAttackLinkEffects() {
  engine::Tweens::Kill(std::exchange(fading_, 0));
  GiveBack(incoming_);
  ClearOutgoing();
  for (const Line& line : std::exchange(flashing_, {})) ParticleManager::End(line);
}
void LinkLines::ClearOutgoing() {
  GiveBack(outgoing_);
}

// A hero who has an arrow keeps it and it is only aimed anew; `effect` matters again after
// ClearArrows.
void LinkLines::ShowArrow(int hero, const std::string& effect, engine::Vector3 from, engine::Vector3 to) {
  Line arrow = arrows_[hero];
  if (!arrow) {
    arrow = ParticleManager::GetInstance().GetParticleInstance(effect, EParticleType::UI);
    if (!arrow) return;
    arrow->object().SetLayerOfAll(LayerDefine::AvatarLayer);
    arrow->transform().SetPosition({});
    arrow->transform().SetRotation({});
    arrows_[hero] = arrow;
  }
  arrow->SetDuration(-1);
  arrow->Play();
  arrow->LineWave(from, to);
}
void LinkLines::ClearArrows() {
  GiveBack(arrows_);
}
