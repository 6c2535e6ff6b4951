/*
 * Turns a checkpoint's config into organs on the road, and takes them back at the next stop.
 * GetPointData() pairs each organ's data with a position, CreateSceneObject() sees to it that a
 * pool for the model exists, and SetObject() places an instance and lists it in organs_. The run
 * tests that list and hands an organ that was reached to DealTrigerDoor(). Placing and reaching
 * push the same notice, told apart by its flag.
 */
#include "engine/scene/scene.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "minigames/crowd/count_master_handler.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

// Doors and traps: at most two at each checkpoint.
namespace Game::Logic::CountMasterNew {

// Gives nothing for id 0 or an unknown id, so a side may stay empty. Distances come in hundredths:
// 150 becomes 1.5. For checkpoint 0, m_door_index is 1 and realindex 0.
std::optional<SDoorData> CountMasterBattleCore::AddOrganConf(int id, int checkpoint, bool isLeft) {
  const auto row = id != 0 ? script::FindRow<Config::ConfOrgan>(id) : nullptr;
  if (!row) return std::nullopt;
  const auto model = script::FindRow<Config::ConfModel>(row->model_id());
  const auto units = [](int hundredths) { return static_cast<float>(hundredths) / 100; };
  return SDoorData{.m_key = id,
                   .m_monster_type = row->monster_type(),
                   .m_model_id = row->model_id(),
                   .trap_hurt = row->trap_hurt(),
                   .count1 = row->count1(),
                   .num1 = row->num1(),
                   .addhero_id = row->addhero_id(),
                   .distancex = units(row->distancex()),
                   .distancey = units(row->distancey()),
                   .distancez = units(row->distancez()),
                   .playAnimation = row->playAnimation(),
                   .hitEff = row->hitEff(),
                   .m_left = isLeft,
                   .m_path = model ? model->model_path() : "",
                   .m_door_index = checkpoint + 1,
                   .realindex = checkpoint};
}

std::vector<CountMasterBattleCore::Place> CountMasterBattleCore::GetPointData(int checkpoint,
                                                                              const PointNode& point) const {
  std::vector<Place> places;
  const auto row = room();
  const auto entry = row ? row->checkpoint_list().at(static_cast<std::size_t>(checkpoint)) : nullptr;
  if (!entry) return places;
  const int left = entry->organ_id1(), right = entry->organ_id2();
  if (auto organ = AddOrganConf(left, checkpoint, true)) {
    // The same id on both sides means one organ in the middle, but only if its row has show at 1;
    // otherwise it stands on the left and on the right. The row exists here, as AddOrganConf() has
    // just found it.
    organ->m_IsSingle = left == right && script::FindRow<Config::ConfOrgan>(left)->show() == 1;
    places.push_back({*organ, point.GetPos(organ->m_IsSingle ? ESceneNodeDir::Mid : ESceneNodeDir::Left)});
    if (organ->m_IsSingle) return places;
  }
  if (auto organ = AddOrganConf(right, checkpoint, false)) {
    places.push_back({*organ, point.GetPos(ESceneNodeDir::Right)});
  }
  return places;
}

/// Its model may have to be loaded first. What arrives too late for its part of the road is kept for the next.
void CountMasterBattleCore::CreateSceneObject(const SDoorData& data, Vector3 position) {
  if (data.m_path.empty()) return;
  if (pools_.contains(data.m_path)) return SetObject(data, position);
  // The stretch is copied when the load begins. If it begins in stretch 0 and ReBackItem() makes
  // it 1 meanwhile, the model still goes into its pool, but no organ is placed.
  CountMasterHandler::CreateObject(
      data.m_path, CountMasterHandler::Loaded::While(this, [this, data, position, stretch = stretch_](auto* model) {
        if (!model) return;
        // Two organs with the same model may both have started a load before either arrived; only
        // the first adds it.
        if (!pools_.contains(data.m_path)) pools_[data.m_path].Add(*model, data.m_path);
        if (stretch == stretch_) SetObject(data, position);
      }));
}

void CountMasterBattleCore::SetObject(const SDoorData& data, Vector3 position) {
  engine::SceneObject* const object = pools_[data.m_path].GetObject();
  auto* const organ = object ? object->GetBelow<CMTrapOrDoor>(true) : nullptr;
  if (!organ) return;
  // Instances are used again, so position, scale and rotation are all set anew.
  object->transform().SetPosition(position);
  object->transform().localScale = engine::kOne;
  object->transform().SetEulerAngles({});
  organ->SetDefault(data.playAnimation);
  organ->SetData(data);
  organs_.emplace_back(organ);
  OrganChanged.Push(object, data, false, std::nullopt);
}

void CountMasterBattleCore::DealTrigerDoor(CMTrapOrDoor& organ) {
  const SDoorData data = organ.GetData().value_or(SDoorData());
  const int hero = leader()->entityId();
  organ.SimulationTriggerEnter(hero);
  // Goes to all organs on the road, with the checkpoint of the one that was reached, so that its
  // neighbour on the other side hears of it too.
  for (const auto& other : organs_) {
    if (other) other->HindenItemEff(data.realindex);
  }
  OrganChanged.Push(&organ.transform().root().object(), data, true, hero);
}

void CountMasterBattleCore::OnOrganChanged(engine::SceneObject*, const SDoorData& data, bool isReached) {
  constexpr int kSilent = 501010;  // an organ that only scripts act on
  // SetObject() pushes this notice as well, with false; nothing is to happen then.
  if (!isReached || !leader()) return;
  if (data.m_key == kSilent || data.m_monster_type != SDoorData::AddsHero) return;
  if (data.addhero_id != 0) SetGenPlayerStatus();
  if (!data.hitEff.empty()) leader()->effects().Play(data.hitEff);
}

void CountMasterBattleCore::ReBackItem() {
  // Must rise before new organs are asked for, since it is what tells late models of the old
  // stretch from those of the new one.
  ++stretch_;
  organs_.clear();
  for (auto& [path, pool] : pools_) pool.ReBackAllItem();
}

}  // namespace Game::Logic::CountMasterNew
