/*
 * Keeps a fighter's attributes as components on layers and combines them only when one is read.
 * Init empties the layers, sets the defaults, adds the growth of the hero or the values of the
 * count master mode, and then passive skills if asked. Enhancements, halos and scales add to the
 * same base layer afterwards, so another Init drops them.
 */
#include "local_service/rules/formula_attr.h"

#include <cmath>
#include <limits>

#include "common/common_utils.h"
#include "common/log/game_debug_log.h"
#include "common/state/present_map.h"
#include "core/parse.h"
#include "local_service/fight_const_param.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_instance.h"
#include "net/proto/enumerations.h"
#include "net/proto/player_messages.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/hero_growth_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/monster_sheets.h"
#include "script/config/skill_sheets.h"

namespace Game::LocalService {

using namespace Config;
using enum PBProto::EPropertyType;

namespace {

// The component that holds the plain amount: an attribute with id 100 keeps it under 101.
constexpr int Fixed(PBProto::EPropertyType property) {
  return static_cast<int>(static_cast<std::int64_t>(property) + FIX_NUM);
}

}  // namespace

// Matches exactly one bit. A combination such as ATTR_TYPE_ALL, or a bit beyond the layers held,
// gives null, and callers that write then do nothing.
CAttrData* CFormulaAttr::Layer(EAttrDataType layer) {
  for (std::size_t i = 0; i < layers_.size(); ++i) {
    if (layer == 1 << i) return &layers_[i];
  }
  return nullptr;
}

void CFormulaAttr::Clear() {
  for (CAttrData& layer : layers_) layer.Clear();
}
void CFormulaAttr::Clear(EAttrDataType layer) {
  if (CAttrData* const data = Layer(layer)) data->Clear();
}

void CFormulaAttr::SetAttr(int id, double value, EAttrDataType layer) {
  if (CAttrData* const data = Layer(layer)) data->SetAttr(id, value);
}
void CFormulaAttr::AddAttr(int id, double value, EAttrDataType layer) {
  if (CAttrData* const data = Layer(layer)) data->AddAttr(id, value);
}

void CFormulaAttr::InitAttr(const std::vector<Row<ConfAttr>>& list, EAttrDataType layer) {
  for (const auto& attr : list) {
    // Rows name components by their full id, and empty rows are skipped. The value is set, not
    // added, so anything already there on this layer is replaced.
    if (attr) SetAttr(attr->att(), attr->num(), layer);
  }
}
void CFormulaAttr::InitAttr(const std::vector<PBProto::Capability>& list, EAttrDataType layer) {
  for (const PBProto::Capability& attr : list) SetAttr(attr.type, static_cast<float>(attr.value), layer);
}

// --- Reading --------------------------------------------------------------------------------------------------

float CFormulaAttr::GetAttrInternal(int id, int layers, int excluded) const {
  float sum = 0;
  for (std::size_t i = 0; i < layers_.size(); ++i) {
    // The shift binds tighter than the masks, so this tests the bit of layer i after the excluded
    // layers are taken out.
    if (layers & ~excluded & 1 << i) sum += layers_[i].GetAttr(id);
  }
  return sum;
}

float CFormulaAttr::GetAttr(EPropertyType property, int layers) const {
  const int id = static_cast<int>(property);
  // Keeps the additions to the id below from overflowing.
  if (id > std::numeric_limits<int>::max() - OVERALL_PERCENT) return 0;
  // Indexed by EAttrEnhanceType, from 1 to 4; place 0 stays unused.
  double component[5] = {};
  for (std::size_t i = 0; i < layers_.size(); ++i) {
    if (!(layers & 1 << i)) continue;
    const auto end = layers_[i].AttrDict().end();
    // Walks just the neighbouring ids of this attribute, which relies on the entries being sorted
    // by id.
    for (auto entry = layers_[i].From(id + FIX_NUM); entry != end && entry->id <= id + OVERALL_PERCENT; ++entry) {
      component[entry->id - id] += entry->value;
    }
  }
  // Each component is summed over the layers first, so percentages add up instead of compounding.
  // Fixed 1000, percent 0.1 from the base and 0.2 from a buff, overall fixed 50 and overall
  // percent 0.1 give (50 + 1000 * 1.3) * 1.1 = 1485.
  return static_cast<float>((component[OVERALL_FIX_NUM] + component[FIX_NUM] * (1 + component[PERCENT])) *
                            (1 + component[OVERALL_PERCENT]));
}

float CFormulaAttr::GetBodyAttr(EPropertyType property) const {
  return layers_[0].GetAttr(Fixed(property));
}

std::map<int, float> CFormulaAttr::GetAttrs(const std::vector<EPropertyType>& properties, int) const {
  std::map<int, float> values;
  // The size before the insertion is the next place, so the keys run 0, 1, 2 and a property listed
  // twice appears twice.
  for (const EPropertyType property : properties) values.emplace(static_cast<int>(values.size()), All(property));
  return values;
}

std::map<int, float> CFormulaAttr::GetBaseAllAttrs() const {
  std::map<int, float> values;
  for (const CAttrData& layer : layers_) {
    layer.Foreach([&](int id, float value) {
      // These are raw components, not finished attributes. A 0 on a later layer does not hide an
      // earlier value.
      if (value != 0) values[id] = value;
    });
  }
  return values;
}

void CFormulaAttr::PrintAttrs(int type) const {
  // The type only picks the label; the components logged are the same.
  const std::string who = type == 1 ? "背包里英雄" : "进攻英雄";
  for (const CAttrData& layer : layers_) {
    layer.Foreach([&](int id, float value) {
      if (value == 0) return;
      Common::GameDebugLog::LogByColor(who + "  Key:" + std::to_string(id) + "     Value:" + core::NumberText(value),
                                       {1, 0.92156863f, 0.015686275f, 1}, Common::LogTypeFlag::Log);
    });
  }
}

float CFormulaAttr::gs() const {
  // Hit points 10000, attack 1000 and defence 500 give 1500 + 975 + 600 = 3075.
  return 0.15f * All(PROPERTY_HP_FIXED) + 0.975f * All(PROPERTY_ATTACK_FIXED) + 1.2f * All(PROPERTY_DEFENCE_FIXED);
}

void CFormulaAttr::SetRage(std::int64_t rage) {
  // Limited while still wide, so a sum beyond the range of int is cut to maxRage before the cast.
  // Until Init has set maxRage, the limit is 0.
  rage_ = static_cast<int>(rage < 0 ? 0 : rage > maxRage ? maxRage : rage);
}

// --- From the configuration -----------------------------------------------------------------------------------

void CFormulaAttr::Init(int templateId, int newLevel, int newStage, int newAltarId, bool calculateSkill) {
  Clear();
  // The level must be stored before InitConfigAttrs, because the growth of a hero reads it from
  // the member.
  level = newLevel;
  stage = newStage;
  altarId = newAltarId;
  // At 1 a single hit or tick can take up to all of the target's full hit points.
  skillDamageMaxRate = dotDamageMaxRate = 1;
  maxRage = FightConstParam::maxRage;
  // Virtual: CServerFormulaAttr does nothing here, so its layers stay empty until computed values
  // are put in.
  InitConfigAttrs(templateId, stage, altarId, calculateSkill);
}

void CFormulaAttr::InitConfigAttrs(int templateId, int ofStage, int altar, bool calculateSkill) {
  // Defaults are set while all that follows is added, so they have to come first or they would
  // overwrite it.
  InitDefaults();
  if (Common::presentMap.IsCountMaster()) {
    InitCountMasterAttrs();
  } else {
    InitHeroAttrs(templateId, ofStage, altar);
  }
  if (calculateSkill) InitSkillAttrs(templateId, ofStage);
}

void CFormulaAttr::InitDefaults() {
  if (!cacheConfPropertyIntKeys) {
    const auto sheet = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfProperty");
    // Nothing is cached on failure, so the next call tries to load the sheet again. Once read, the
    // keys are shared by all objects.
    if (!sheet) return;
    cacheConfPropertyIntKeys = sheet->GetIntKeys();
  }
  for (const int id : *cacheConfPropertyIntKeys) {
    if (const auto row = script::FindRow<ConfProperty>(id)) {
      SetAttr(row->valueid(), row->valueinit(), ATTR_TYPE_BASE);
      SetAttr(row->percentid(), row->percentinit(), ATTR_TYPE_BASE);
    } else {
      Common::GameDebugLog::LogError("ConfProperty表里 id为 " + std::to_string(id) + " 是空值");
    }
  }
}

void CFormulaAttr::InitHeroAttrs(int templateId, int ofStage, int altar) {
  const auto hero = script::FindRow<ConfHero>(templateId, false);
  const auto growth = script::FindRow<ConfStage>(ofStage, false);
  // Without a row for the hero or the stage only the defaults remain; a missing altar row merely
  // means no blessing.
  if (!hero || !growth) return;
  const auto blessing = script::FindRow<ConfBlessingLevelUp>(altar, false);
  const auto add = [&](EPropertyType property, int thousandths, float factor, float initial, float perLevel) {
    const float blessed = static_cast<float>(thousandths) / 1000 + 1;
    // With 100 initially, 10 per level, level 20, stage factor 1.5 and a blessing of 50
    // thousandths this is 1.05 * (1.5 * 300) = 472.5.
    AddAttr(Fixed(property), blessed * (factor * (initial + perLevel * static_cast<float>(level))), ATTR_TYPE_BASE);
  };
  add(PROPERTY_HP_FIXED, blessing ? blessing->hp_add() : 0, growth->hp_add(), hero->hp_init(), hero->hp_add_lv());
  add(PROPERTY_ATTACK_FIXED, blessing ? blessing->atk_add() : 0, growth->atk_add(), hero->atk_init(),
      hero->atk_add_lv());
  add(PROPERTY_DEFENCE_FIXED, blessing ? blessing->def_add() : 0, growth->def_add(), hero->def_init(),
      hero->def_add_lv());
}

void CFormulaAttr::InitCountMasterAttrs() {
  if (!character_) return;
  const auto row = script::FindRow<ConfHeroAttribute>(character_->heroId);
  if (!row) return;
  const bool joins = character_->fightGroup == Common::EFightGroup::ATTACKER;
  // -1 marks that there is no average to take over, and the rows' own values are used.
  const float average = joins ? character_->fight->entities.GetPassDoorAddEntityHP() : -1;
  for (const auto& attr : row->att_list()) {
    if (!attr) continue;
    // These rows name whole attributes, so the offset of the fixed component is added here, unlike
    // in ScaleAttr, where the id already has it.
    AddAttr(attr->att_id() + FIX_NUM, average == -1 ? static_cast<float>(attr->value()) : average, ATTR_TYPE_BASE);
  }
}

void CFormulaAttr::InitSkillAttrs(int templateId, int ofStage) {
  const auto hero = script::FindRow<ConfHero>(templateId);
  if (!hero) return;
  std::array passives{hero->skill_passive1(), hero->skill_passive2(), hero->skill_passive3()};
  if (Common::CommonUtils::IsNewSkillFunctionOpen()) {
    // The key joins hero and stage: root 12 at stage 5 is row 1205. When it is missing no passive
    // counts; the hero's own three are not used instead.
    const auto skills = script::FindRow<ConfHeroStageSkill>(hero->root_id() * 100 + ofStage);
    if (!skills) return;
    passives = {skills->skill_passive1(), skills->skill_passive2(), skills->skill_passive3()};
  }
  for (const int id : passives) {
    const auto passive = script::FindRow<ConfPassive>(id, false);
    // Passives of other types, or of a later stage than the hero has reached, leave the attributes
    // as they are.
    if (!passive || ofStage < passive->need_stage() || passive->passiveskill_type() != 0) continue;
    for (const auto& attr : passive->attlist()) {
      if (attr) ScaleAttr(attr->att(), attr->num());
    }
  }
}

void CFormulaAttr::ScaleAttr(int id, double amount) {
  // The last digit tells the component: 102 is the percentage of attribute 100. The amount is
  // added, so 0.1 there means ten points more, not a tenth of what is stored. Ids ending in 0 or
  // in 5 to 9 are ignored.
  const int component = id % 10;
  if (component >= FIX_NUM && component <= OVERALL_PERCENT) AddAttr(id, amount, ATTR_TYPE_BASE);
}

void CFormulaAttr::EnhanceAttr(int enhanceId) {
  // An unknown id leaves the attributes unchanged.
  if (const auto row = script::FindRow<ConfMonsterEnhance>(enhanceId, false)) EnhanceAttr(row->att_list());
}
void CFormulaAttr::EnhanceAttr(const std::vector<Row<EnhanceAttrInfo>>& list) {
  for (const auto& attr : list) {
    if (attr) ScaleAttr(attr->att(), attr->scale_num());
  }
}
void CFormulaAttr::AddHaloAttr(int haloId) {
  const auto row = script::FindRow<ConfHalo>(haloId, false);
  if (!row) return;
  for (const auto& attr : row->attr_list()) {
    // Adds each time it is called, so the same halo given twice counts twice.
    if (attr) ScaleAttr(attr->attr_id(), attr->value());
  }
}

}  // namespace Game::LocalService
