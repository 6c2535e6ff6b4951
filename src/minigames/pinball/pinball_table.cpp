/*
 * Hands parameters to balls and things and fills the table from layoutEnemy. SetEnemyLayout turns
 * the entries of scripts into middles counted from the lower left cell, while RandomLayout draws
 * entries in that form and leaves the cloning to ApplyEnemyLayout. New hit points go to blocks and
 * templates, not to copies that already stand, so they have to be set before the layout is
 * applied.
 */
#include <cmath>

#include "common/log/game_debug_log.h"
#include "core/record_value.h"
#include "engine/random.h"
#include "engine/scene/scene.h"
#include "minigames/pinball/pinball_manager.h"

// What stands on the table, and where.
namespace Game::Logic {

using engine::Random;
using engine::Vector3;

void PinballManager::SetBulletParam(const std::vector<PinballBullet::BulletParam>& params) {
  for (std::size_t i = 0; i < bulletList.size() && i < params.size(); ++i) {
    if (bulletList[i]) bulletList[i]->SetParam(params[i]);
  }
}

void PinballManager::SetEnemyParam(const std::vector<PinballObject::ObjParam>& params) {
  if (params.empty()) return;
  for (const auto& block : blockList) {
    if (block) block->SetParam(params[0].hpMax);
  }
  // Row 0 belongs to the blocks, so template 0 takes row 1, template 1 takes row 2, and templates
  // beyond the last row keep what they have.
  for (std::size_t i = 0; i < objEnemyTmplList.size() && i + 1 < params.size(); ++i) {
    if (objEnemyTmplList[i]) objEnemyTmplList[i]->SetParam(params[i + 1].hpMax);
  }
}

void PinballManager::SetSpeedLossRatio(SpeedLoss ratio, std::vector<float> destroy) {
  speedLossRatio = std::move(ratio);
  speedLossRatioDestroy = std::move(destroy);
}

void PinballManager::SetEnemyLayout(const std::vector<XYIndex>& layout) {
  layoutEnemy.clear();
  for (const XYIndex& entry : layout) {
    // An idx of 0 becomes -1 and, without a sign, a huge number, so the one comparison with the
    // size turns away both ends.
    const std::size_t index = static_cast<std::size_t>(entry.idx - 1);
    const PinballObject* const thing = index < objEnemyTmplList.size() ? objEnemyTmplList[index].get() : nullptr;
    const auto fits = [](float place, int size, int cells) {
      return place >= 0 && place + static_cast<float>(size) <= static_cast<float>(cells);
    };
    if (!thing || !fits(entry.x, thing->gridSize.x, gridNum.x) || !fits(entry.y, thing->gridSize.y, gridNum.y)) {
      Common::GameDebugLog::LogError("nothing can stand on the pinball table as its layout says: " +
                                     core::ToValue(entry).ToString());
      continue;
    }
    const auto width = static_cast<float>(thing->gridSize.x), height = static_cast<float>(thing->gridSize.y);
    // Turns rows around. With 8 rows, a thing of 2 by 2 cells at x 3, y 1 covers rows 1 and 2 from
    // the top; its lowest row from below is 8 - 1 - 2 = 5, and its middle is 3.5, 5.5.
    const float lowest = static_cast<float>(gridNum.y) - 1 - (entry.y + height - 1);
    layoutEnemy.push_back({entry.x + (width - 1) * 0.5f, lowest + (height - 1) * 0.5f, entry.idx - 1, entry.unitId});
  }
  ApplyEnemyLayout();
}

void PinballManager::ApplyEnemyLayout() {
  ClearEnemy();
  for (const XYIndex& entry : std::vector(layoutEnemy)) {  // scripts on the things may change it
    const std::size_t index = static_cast<std::size_t>(entry.idx);
    if (index >= objEnemyTmplList.size() || !objEnemyTmplList[index]) continue;
    const PinballObject& thing = *objEnemyTmplList[index];
    Vector3 place{gridInterval.x * entry.x, gridInterval.y * entry.y, gridInterval.z * entry.y};
    // The shift leaves z alone, so depth still follows the row.
    if (thing.randomOffset) {
      place.x += Random::Range(-randomPosMax, randomPosMax);
      place.y += Random::Range(-randomPosMax, randomPosMax);
    }
    engine::SceneObject& copy =
        engine::Scene::Clone(thing.object(), objEnemyParent ? &objEnemyParent->object() : nullptr);
    copy.transform().localPosition = place;
    copy.transform().localRotation = {};
    copy.SetActive(true);
    ballEnemyList.push_back(copy.Get<PinballObject>());
    ballEnemyList.back()->unitId = entry.unitId;
  }
  // Has to come after the loop, since it goes through the copies just placed.
  CheckWillDieOnHit();
}

void PinballManager::ClearEnemy() {
  // The member is emptied before the first thing goes, so whatever runs during the destruction
  // finds an empty list and not a half-cleared one.
  for (const auto& thing : std::exchange(ballEnemyList, {})) {
    if (thing) thing->object().Destroy();
  }
}

// The flags hold for the present ball's attack and the present hit points, so a change of either
// calls for another run. It also clears flags that no longer apply; without a ball they stay as
// they were.
void PinballManager::CheckWillDieOnHit() {
  if (!bulletNow) return;
  for (const auto& thing : ballEnemyList) {
    if (thing && !thing->immortal && thing->collid)
      thing->collid->trigger = thing->WillDieIfApplyDamage(bulletNow->atk);
  }
}

// --- By lot --------------------------------------------------------------------------------------------------------

bool PinballManager::CheckGridOccupied(const XYIndexSize& place, Occupied& grid) {
  const int rows = static_cast<int>(grid.size()), columns = rows > 0 ? static_cast<int>(grid[0].size()) : 0;
  // The edges are checked first because the cell access below has no bounds check of its own.
  if (place.x < 0 || place.y < 0 || place.x + place.w > columns || place.y + place.h > rows) return false;
  const auto eachCell = [&](auto call) {
    for (int y = place.y; y < place.y + place.h; ++y) {
      for (int x = place.x; x < place.x + place.w; ++x) {
        call(grid[static_cast<std::size_t>(y)][static_cast<std::size_t>(x)]);
      }
    }
  };
  bool isFree = true;
  // A cell of a vector of bool is passed as a proxy, so even a copy of it writes through to the
  // grid.
  eachCell([&](auto cell) { isFree &= !cell; });
  // Marking waits until the whole area is known to be free; a refused place leaves no cells taken.
  if (isFree) eachCell([](auto cell) { cell = true; });
  return isFree;
}

void PinballManager::RandomLayout() {
  constexpr int kTries = 100;  // then it stands wherever it is
  constexpr int kMost = 500;   // things, and cells along a side: scripts may have set anything
  bulletIndex = Random::Range(0, static_cast<int>(bulletList.size()));
  layoutEnemy.clear();
  if (objEnemyTmplList.empty() || gridNum.x < 1 || gridNum.y < 1) return;
  const int columns = std::min(gridNum.x, kMost), rows = std::min(gridNum.y, kMost);
  Occupied grid(static_cast<std::size_t>(rows), std::vector<bool>(static_cast<std::size_t>(columns)));
  const int last = static_cast<int>(objEnemyTmplList.size()) - 1;
  const auto draw = [&] {
    // The clamp keeps the template within the list: with 5 templates, a drawn 7 becomes 4.
    XYIndexSize place{Random::Range(0, columns), Random::Range(0, rows),
                      std::clamp(Random::Range(enemyRandomRange.x, enemyRandomRange.y), 0, last)};
    if (const auto& thing = objEnemyTmplList[static_cast<std::size_t>(place.idx)]) {
      place.w = thing->gridSize.x;
      place.h = thing->gridSize.y;
    }
    return place;
  };
  for (int i = 0; i < std::min(enemyNum, kMost); ++i) {
    XYIndexSize place = draw();
    // A successful check has already taken the cells, so the loop must end there. After the
    // hundredth refusal the last draw is kept unchecked and may overlap others or reach past the
    // edge.
    for (int tries = 0; tries < kTries && !CheckGridOccupied(place, grid); ++tries) place = draw();
    const engine::Vector2 middle = place.center();
    layoutEnemy.push_back({middle.x, middle.y, place.idx, 0});
  }
}

}  // namespace Game::Logic
