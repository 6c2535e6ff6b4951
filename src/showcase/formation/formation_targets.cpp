/*
 * Chooses the opponent a hero attacks by the distance between their places in the scene, and
 * counts the attackers for each place. FindAttackFormationHero sorts the others onto sixteen
 * places and weighs them row by row in a Best; Count repeats that for a whole side. The pointer
 * returned leads into `others`, so it is good only as long as that list is unchanged.
 */
#include "showcase/formation/formation_targets.h"

#include <array>

#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "showcase/avatar_scene.h"

namespace {

constexpr int kRows = 4, kColumns = 4;
constexpr int kThief = 1;  // a job

/// The best so far. Among equals own heroes take the last place, the others the first.
struct Best {
  const FormationHero* hero = nullptr;
  float distance = 0;

  void Weigh(const FormationHero& candidate, float away, float tolerance, bool isAttacker) {
    if (!hero || away < distance - tolerance) {
      *this = {&candidate, away};
    } else if (std::abs(away - distance) <= tolerance) {
      // Only the hero changes on a tie, not the distance, so a chain of near ties cannot creep
      // away. With a tolerance of 0.1 and a best of 2.00, one at 2.05 may take over, but the next
      // is still compared with 2.00.
      if (isAttacker ? candidate.pos > hero->pos : candidate.pos < hero->pos) hero = &candidate;
    }
  }
};

}  // namespace

const FormationHero* FormationTargets::FindAttackFormationHero(const FormationHero& hero, const FormationHeroes& others,
                                                               bool isAttacker) const {
  const auto row = script::FindRow<Game::Config::ConfHero>(hero.templateId);
  const engine::Transform* const own = scene_.PlaceOf(hero.pos, !isAttacker);
  if (!row || !own) return nullptr;
  const engine::Vector3 from = own->position();

  // The first hero on a place wins, as in GetFormationHero. Places outside 0 to 15 are ignored.
  std::array<const FormationHero*, kRows * kColumns> onPlace{};
  for (const FormationHero& other : others) {
    if (other.pos < 0 || other.pos >= std::ssize(onPlace)) continue;
    const FormationHero*& first = onPlace[static_cast<std::size_t>(other.pos)];
    if (!first) first = &other;
  }
  const auto weighRow = [&](Best& best, int line, float tolerance) {
    for (int i = 0; i < kColumns; ++i) {
      // In row 1, own heroes look at 7, 6, 5, 4 and the others at 4, 5, 6, 7.
      const int pos = line * kColumns + (isAttacker ? kColumns - 1 - i : i);
      const FormationHero* const candidate = onPlace[static_cast<std::size_t>(pos)];
      const engine::Transform* const place = scene_.PlaceOf(pos, isAttacker);
      if (!candidate || candidate->templateId < 1 || !place) continue;
      best.Weigh(*candidate, engine::Distance(from, place->position()), tolerance, isAttacker);
    }
  };

  Best best;
  if (row->job() == kThief) {
    // Stops at the first occupied row from the back: with somebody on 13, a closer hero on 2 is
    // never weighed.
    for (int line = kRows - 1; line >= 0 && !best.hero; --line) weighRow(best, line, 0.1f);
  } else {
    for (int line = 0; line < kRows; ++line) weighRow(best, line, 0.01f);
  }
  return best.hero;
}

std::map<int, int> FormationTargets::Count(const FormationHeroes& heroes, const FormationHeroes& others,
                                           bool isAttacker) const {
  std::map<int, int> counts;
  for (const FormationHero& hero : heroes) {
    if (const FormationHero* const target = FindAttackFormationHero(hero, others, isAttacker)) ++counts[target->pos];
  }
  return counts;
}
