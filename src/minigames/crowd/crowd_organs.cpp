#include "common/events/client_event_manager.h"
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

std::optional<SDoorData> CountMasterBattleCore::AddOrganConf(int id, int checkpoint, bool isLeft) {
  const auto row = script::FindRow<Config::ConfOrgan>(id);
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

CountMasterBattleCore::Doors CountMasterBattleCore::GetPointData(const Config::ConfRoom& row, int checkpoint) {
  const auto& entry = row.checkpoint_list()[static_cast<std::size_t>(checkpoint)];
  Doors doors(2);
  if (!entry) return doors;
  const int left = entry->organ_id1(), right = entry->organ_id2();
  if (left != 0) doors[0] = AddOrganConf(left, checkpoint, true);
  if (doors[0] && left == right) doors[0]->m_IsSingle = script::FindRow<Config::ConfOrgan>(left)->show() == 1;
  if (right != 0 && !(doors[0] && doors[0]->m_IsSingle)) doors[1] = AddOrganConf(right, checkpoint, false);
  return doors;
}

void CountMasterBattleCore::CreateSceneObject(const Doors& doors, PointNode& point) {
  point.SetLeftPos(ESceneNodeDir::Left);
  pendingDoors_ = 0;
  for (std::size_t i = 0; i < doors.size(); ++i) {
    if (!doors[i] || doors[i]->m_path.empty()) continue;
    const SDoorData& data = *doors[i];
    const Vector3 place = point.GetPos(data.m_IsSingle ? ESceneNodeDir::Mid
                                       : i == 0        ? ESceneNodeDir::Left
                                                       : ESceneNodeDir::Right);
    if (pools_.contains(data.m_path)) {
      SetObject(data, place);
      continue;
    }
    ++pendingDoors_;
    // What arrives too late for its part of the road is kept for the next.
    CountMasterHandler::CreateObject(
        data.m_path, CountMasterHandler::Loaded::While(this, [this, data, place, stretch = stretch_](auto* model) {
          if (model && !pools_.contains(data.m_path)) {
            pools_[data.m_path].Add(*model, data.m_path);
          }
          if (stretch != stretch_) return;
          if (model) SetObject(data, place);
          if (--pendingDoors_ <= 0) genDoorStatus_ = EGenStatus::FINISHED;
        }));
  }
  if (pendingDoors_ <= 0) genDoorStatus_ = EGenStatus::FINISHED;
}

void CountMasterBattleCore::SetObject(const SDoorData& data, Vector3 position) {
  engine::SceneObject* const object = pools_[data.m_path].GetObject();
  auto* const organ = object ? object->GetBelow<CMTrapOrDoor>(true) : nullptr;
  if (!organ) return;
  object->transform().SetPosition(position);
  object->transform().localScale = engine::kOne;
  object->transform().SetEulerAngles({});
  organ->SetDefault(data.playAnimation);
  organ->SetData(data);
  organs_.emplace_back(organ);
  Common::ClientEventManager::GetInstance().PushEvent(
      Common::GESceneDoorPositionChange, {engine::Ptr<engine::Object>(object), core::ToValue(data), false});
}

void CountMasterBattleCore::DealTrigerDoor(std::size_t door, std::size_t hero) {
  const engine::Ptr<CMTrapOrDoor> organ = organs_[door];
  const SDoorData data = organ->GetData().value_or(SDoorData());
  const int entityId = hero < playerHeroes_.size() && playerHeroes_[hero] ? playerHeroes_[hero]->entityId() : 0;
  organ->SimulationTriggerEnter(entityId);
  for (const auto& other : organs_) {
    if (other) other->HindenItemEff(data.realindex);
  }
  Common::ClientEventManager::GetInstance().PushEvent(
      Common::GESceneDoorPositionChange,
      {engine::Ptr<engine::Object>(&organ->object()), core::ToValue(data), true, entityId});
}

void CountMasterBattleCore::OnCollideDoor(const ClientEvent& event) {
  constexpr int kSilent = 501010;  // an organ that only scripts act on
  if (!event.GetParameter<bool>(2) || !leader()) return;
  const auto data = event.GetParameter<SDoorData>(1);
  if (data.m_key == kSilent || data.m_monster_type != SDoorData::AddsHero) return;
  if (data.addhero_id != 0) SetGenPlayerStatus();
  if (!data.hitEff.empty()) leader()->effects().Play(data.hitEff);
}

void CountMasterBattleCore::ReBackItem() {
  ++stretch_;
  organs_.clear();
  for (auto& [path, pool] : pools_) pool.ReBackAllItem();
}

}  // namespace Game::Logic::CountMasterNew
