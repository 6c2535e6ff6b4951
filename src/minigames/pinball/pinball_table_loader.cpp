/*
 * Reads both sheets and passes their rows on by position: the manager matches ball rows to its
 * balls, and the first row of things to the blocks, the rest to the templates. Keys matter only
 * for the order.
 */
#include "minigames/pinball/pinball_table_loader.h"

#include "engine/log.h"
#include "minigames/pinball/pinball_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/pinball_sheets.h"

namespace Game::Logic {
namespace {

/// The rows in the order of their keys.
template <class T>
std::vector<script::Row<T>> RowsOf(const char* module) {
  std::vector<script::Row<T>> rows;
  engine::Guard("reading a sheet of the pinball table", [&] {
    const auto sheet = script::LuaDataManager::GetInstance().LoadLuaData(module);
    for (const int id : sheet ? sheet->GetIntKeys() : std::vector<int>()) {
      // An id without a row is skipped, which moves all later rows up by one place.
      if (auto row = script::FindRow<T>(id)) rows.push_back(std::move(row));
    }
  });
  return rows;
}

float Share(int percent) {
  // The conversion comes before the division; 25 gives 0.25, where whole numbers would give 0.
  return static_cast<float>(percent) / 100;
}

}  // namespace

void PinballTableLoader::Load(PinballManager& manager) {
  std::vector<PinballBullet::BulletParam> balls;
  for (const auto& row : RowsOf<Config::ConfPinballTableBullet>("GameConfig/Data/ConfPinballTableBullet")) {
    // The phases are listed from the slowest up: second_phase 30 and first_phase 70 give friction
    // c from 0, b from 0.3 and a from 0.7.
    balls.push_back({static_cast<float>(row->atk()),
                     row->velocity_min(),
                     row->velocity_max(),
                     {{0, row->speed_friction_c()},
                      {Share(row->second_phase()), row->speed_friction_b()},
                      {Share(row->first_phase()), row->speed_friction_a()}}});
  }
  if (!balls.empty()) manager.SetBulletParam(balls);

  std::vector<PinballObject::ObjParam> things;
  PinballManager::SpeedLoss losses;
  std::vector<float> destroying;
  for (const auto& row : RowsOf<Config::ConfPinballTableObject>("GameConfig/Data/ConfPinballTableObject")) {
    things.push_back({static_cast<float>(row->hp())});
    losses.push_back({Share(row->speed_lose_bullett1()), Share(row->speed_lose_bullett2()),
                      Share(row->speed_lose_bullett3()), Share(row->speed_lose_bullett4())});
    destroying.push_back(Share(row->speed_lose_destroy()));
  }
  // Hit points and losses come from the same rows, so either both are replaced or neither is.
  if (things.empty()) return;
  manager.SetSpeedLossRatio(std::move(losses), std::move(destroying));
  manager.SetEnemyParam(things);
}

}  // namespace Game::Logic
