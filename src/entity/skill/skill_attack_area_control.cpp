/*
 * Warns on the ground of skills that are about to be ready again. Each registered AttackAreaData
 * stands for one skill of one character, and its display flag means that a warning is due.
 * OnUpdate waits for the moment, DisplayAttackArea finds target and effect and loads the asset,
 * and GetSkillAreaComplete places the area and clears the flag. UpdateAreaDisplayTime sets the
 * flag again for the next cooldown, until the character's death or Clear takes the entry out.
 */
#include "entity/skill/skill_attack_area_control.h"

#include <algorithm>

#include "common/objects/game_object_ex.h"
#include "common/utils.h"
#include "engine/clock.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/skill/skill_area.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_manager.h"
#include "fight/ai/battle_agent.h"
#include "net/proto/enumerations.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"

namespace Game::Logic::Skill {

using Common::AssetManager;
using Entity::CharacterEntity;

// --- AttackAreaData --------------------------------------------------------------------------------------------------

AttackAreaData::AttackAreaData(CharacterEntity& character, int skillId) : character_(&character), skillId_(skillId) {
  character.OnDeathEvent.Add(engine::Bind<&AttackAreaData::OnDeath>(this));
}
void AttackAreaData::OnDeath(int) {
  if (character_) character_->OnDeathEvent.Remove(engine::Bind<&AttackAreaData::OnDeath>(this));
  character_ = nullptr;
  // Leads back to OnHide through the callback given to Show, which empties skillArea.
  if (skillArea) skillArea->Hide();
  // Has to stay last: the list may hold the last reference, and this object is then gone. Find may
  // give null, so the control need not exist.
  if (auto* const areas = SkillAttackAreaControl::Find()) areas->UnRegisteData(*this);
}
void AttackAreaData::OnHide() {
  skillArea = nullptr;
  display = false;
}

// --- SkillAttackAreaControl ------------------------------------------------------------------------------------------

void SkillAttackAreaControl::Init() {
  // Without this row the advance time keeps its default.
  if (const auto row = script::FindRow<Config::ConfCommonParam>(8)) {
    s_AttackAreaDisplayAdvanceTime = Common::Utils::Utils::ToFloat(row->param1());
  }
}

void SkillAttackAreaControl::RegisterData(CharacterEntity& character, int skillId) {
  RegisterData(std::make_shared<AttackAreaData>(character, skillId));
}
void SkillAttackAreaControl::RegisterData(std::shared_ptr<AttackAreaData> data) {
  // Compares pointers, so only the very same object counts as registered already, not another one
  // for the same character and skill.
  if (!data || !data->character() || std::ranges::find(dataList_, data) != dataList_.end()) return;
  dataList_.push_back(data);
  // Sets the flag at once, so that the first warning does not have to wait for a new cooldown to
  // be reported.
  UpdateAreaDisplayTime(*data->character(), data->skillId());
}
void SkillAttackAreaControl::UnRegisteData(const AttackAreaData& data) {
  // Goes by address, since callers have only a reference. That reference may be dangling
  // afterwards.
  std::erase_if(dataList_, [&](const auto& each) { return each.get() == &data; });
}
void SkillAttackAreaControl::UpdateAreaDisplayTime(const CharacterEntity& character, int skillId) {
  const auto found = std::ranges::find_if(dataList_, [&](const auto& each) {
    return each->skillId() == skillId && each->character() && each->character()->entityId() == character.entityId();
  });
  if (found != dataList_.end()) (*found)->display = true;
}

void SkillAttackAreaControl::OnUpdate() {
  for (const std::shared_ptr<AttackAreaData>& data : dataList_) {
    CharacterEntity* const character = data->character();
    if (!character || character->IsDead() || !character->IsInFightMode()) continue;
    const Entity::CharacterSkills& skills = character->skills();
    if (!skills.IsAllowed(data->skillId())) return;
    // With a cooldown that ends at 30.0 and an advance of 0.2 seconds, the area is due from 29.8
    // on.
    const double showTime = skills.manager()->GetSkillCDEndTime(data->skillId()) - s_AttackAreaDisplayAdvanceTime;
    // Leaves the loop together with the call, so that at most one area is begun in a frame.
    if (data->display && engine::Clock::preciseTime() >= showTime) return DisplayAttackArea(data);
  }
}

CharacterEntity* SkillAttackAreaControl::GetAttackRangeTarget(const AttackAreaData& data) {
  // Relies on the character being there, which OnUpdate has tested.
  CharacterEntity* const character = data.character();
  const SkillBase* const skill = character->skills().FindOrAdd(data.skillId());
  if (!skill) return nullptr;
  if (skill->skillTargetType() == PBProto::ESkillTargetType::SKILL_TARGET_SELF) return character;
  const auto* const agent = character->battleAgent();
  if (!agent) return nullptr;
  CharacterEntity* const target = agent->attackTarget();
  // The agent's present target comes first; a search around the character is made only if there is
  // none.
  return target ? target : character->skills().manager()->SelectAttackTarget(character->position, *skill, false);
}

void SkillAttackAreaControl::DisplayAttackArea(const std::shared_ptr<AttackAreaData>& data) {
  const auto row = script::FindRow<Config::ConfSkillAnimation>(data->skillId());
  const engine::Ptr<CharacterEntity> target = row ? GetAttackRangeTarget(*data) : nullptr;
  // The flag is still set here, so the next frames try again until there is a target.
  if (!target) return;
  const bool isAttacker = data->character()->fightGroup == Common::EFightGroup::ATTACKER;
  const std::string name = isAttacker ? row->range_effect_1() : row->range_effect_2();
  if (name.empty()) return;
  // Holds data by shared pointer, so the entry outlives a slow load even if it is unregistered
  // meanwhile. Character and target may be gone by then, so both are tested again.
  const auto complete = [data, row, target](const std::string& path, engine::Object* asset) {
    auto* const area = Common::GameObjectEx::CreateInstance(dynamic_cast<engine::SceneObject*>(asset), path);
    if (area && data->character() && target) GetSkillAreaComplete(*data, area->Get<SkillAreaBase>(), *row, *target);
  };
  const std::string path = Common::LoaderPathManager::GetAssetPath(name, Common::EResourceType::Effect);
  AssetManager& assets = AssetManager::GetInstance();
  // An asset that is at hand is shown in this same call, and GetSkillAreaComplete clears the flag.
  if (engine::Object* const asset = assets.Load(path)) return complete(path, asset);
  // Cleared before the load begins, or each frame until the asset arrives would ask for one more
  // area.
  data->display = false;  // asked for
  assets.LoadAsync(path, complete);
}

void SkillAttackAreaControl::GetSkillAreaComplete(AttackAreaData& data, SkillAreaBase* skillArea,
                                                  const Config::ConfSkillAnimation& row,
                                                  const CharacterEntity& attackTarget) {
  if (!skillArea) return;
  constexpr int kAttacker = 1;  // EActionRangeTarget: the area lies around the caster
  const CharacterEntity& character = *data.character();
  const CharacterEntity& centre = row.start_point() == kAttacker ? character : attackTarget;
  // A skill on the caster itself has no direction between the two, as the difference would be
  // zero, so the way the caster faces is used. Otherwise a caster at (0, 0, 0) and a target at (3,
  // 0, 4) give (0.6, 0, 0.8).
  const engine::Vector3 forward =
      &attackTarget == &character ? character.direction() : (attackTarget.position - character.position).Normalized();
  // Raised by 0.1 above the position of its centre.
  skillArea->Show({.position = centre.position + engine::kUp * 0.1f,
                   .forward = forward,
                   .height = row.range_element1(),
                   .width = row.range_element2(),
                   .duration = row.duration(),
                   .totalTime = row.range_time()},
                  [data = engine::Ptr<AttackAreaData>(&data)] {
                    // The area may outlast its entry, so the pointer is tested before use.
                    if (data) data->OnHide();
                  });
  data.skillArea = skillArea;
  data.display = false;
}

void SkillAttackAreaControl::Clear() {
  // The list is emptied before anything is destroyed, so a call that comes back meanwhile finds no
  // entries. The areas are destroyed without Hide, so their callbacks do not run.
  for (const auto& data : std::exchange(dataList_, {})) {
    if (data->skillArea) data->skillArea->object().Destroy();
  }
}
void SkillAttackAreaControl::OnDestroy() {
  Clear();
  MonoSingleton::OnDestroy();
}

}  // namespace Game::Logic::Skill
