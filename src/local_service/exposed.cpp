/*
 * Makes the fighters' attributes available to Lua. ExposeLocalService binds CFormulaAttr, its
 * enumerations and CFormulaAdapter; the helpers before it bridge what the two sides see
 * differently. Each property becomes a getter with a name of its own, and tables of attributes are
 * read entry by entry through the Fields descriptions and passed on to CFormulaAttr. The strings
 * are the names that scripts use, so renaming one here means changing the scripts as well.
 */
#include "core/record_value.h"
#include "local_service/fighters/character.h"
#include "local_service/rules/formula_adapter.h"
#include "local_service/rules/formula_attr.h"
#include "net/proto/enumerations.h"
#include "net/proto/player_messages.h"
#include "script/config/buff_sheets.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace Game::LocalService;
using PBProto::EPropertyType;
using enum PBProto::EPropertyType;

// The property is a template argument because the binding takes each getter as one too, and so has
// no place for a value at run time. Every property thus gets a function of its own.
template <EPropertyType property>
float All(CFormulaAttr& attributes) {
  return attributes.All(property);
}
/// Scripts know these, and nothing ever sets them.
float Nothing(CFormulaAttr&) {
  return 0;
}

/// An entry of a list of attributes as scripts hold it: from a sheet, or a hero's capability.
struct ListedAttr {
  // An entry names its attribute in one of two ways: att goes with num, type with value. The ids
  // are optional so that a missing key can be told from an id of 0.
  std::optional<int> att, type;
  float num = 0, value = 0;

  // The strings are the keys in the script's table and must match them. Taking self as auto& lets
  // one description serve constant and changeable entries alike.
  static void Fields(auto& self, auto&& field) {
    field("att", self.att);
    field("num", self.num);
    field("type", self.type);
    field("value", self.value);
  }
};
// Bound below as a method, with the attributes as its first argument. Both {att = 5, num = 100}
// and {type = 5, value = 100} lead to SetAttr(5, 100, layer). An entry with both pairs sets both,
// att first; one with neither sets nothing.
void InitAttr(CFormulaAttr& attributes, const std::vector<core::Value>& list, EAttrDataType layer) {
  for (const core::Value& entry : list) {
    ListedAttr attr;
    // Stops at the first entry that cannot be read; those before it have been set already and stay
    // so.
    if (!core::FromValue(entry, attr)) throw core::BadValue("a list of attributes holds something else");
    if (attr.att) attributes.SetAttr(*attr.att, attr.num, layer);
    if (attr.type) attributes.SetAttr(*attr.type, attr.value, layer);
  }
}

/// An entry of a list of what makes a monster stronger.
struct ListedEnhancement {
  int att = 0;
  float scale_num = 0;

  static void Fields(auto& self, auto&& field) {
    field("att", self.att);
    field("scale_num", self.scale_num);
  }
};
// The form of EnhanceAttr that takes a list; the member function of that name takes a single int.
// Entries are applied in order, and if one cannot be read, the scaling done before it is not
// undone.
void EnhanceAttr(CFormulaAttr& attributes, const std::vector<core::Map>& list) {
  for (const core::Map& entry : list) {
    ListedEnhancement each;
    if (!core::FromValue(entry, each)) throw core::BadValue("a list of enhancements holds something else");
    attributes.ScaleAttr(each.att, each.scale_num);
  }
}

/// An attribute for each property.
void ExposeAttributes(Class<CFormulaAttr>& attributes) {
  // Each value is asked of All whenever a script reads it, so it follows later changes of the
  // attributes. Scripts find a value by exactly the spelling given here.
  attributes.Property<All<PROPERTY_HP_FIXED>>("maxHp")
      .Property<All<PROPERTY_ATTACK_FIXED>>("attack")
      .Property<All<PROPERTY_DEFENCE_FIXED>>("defence")
      .Property<All<PROPERTY_SPEED>>("speed")
      .Property<All<PROPERTY_ATTACK_SPEED>>("attackSpeed")
      .Property<All<PROPERTY_BREAK>>("armorBreak")
      .Property<All<PROPERTY_HIT>>("hit")
      .Property<All<PROPERTY_DODGE>>("dodge")
      .Property<All<PROPERTY_CRITI>>("criti")
      .Property<All<PROPERTY_CRITI_DEFENCE>>("critiDefence")
      .Property<All<PROPERTY_CRITI_DAMAGE>>("critiDamage")
      .Property<All<PROPERTY_BLOCK>>("block")
      .Property<All<PROPERTY_ACCURATE>>("accurate")
      .Property<All<PROPERTY_DAMAGE_ADD>>("damageAdd")
      .Property<All<PROPERTY_DAMAGE_RED>>("damageRed")
      .Property<All<PROPERTY_DOT_DEFENCE>>("dotDefence")
      .Property<All<PROPERTY_BAKE_ADD>>("bakeAdd")
      .Property<All<PROPERTY_POISONING_ADD>>("posioningAdd")
      .Property<All<PROPERTY_BLOOD_ADD>>("bloodAdd")
      .Property<All<PROPERTY_EFFECT_HIT>>("effectHit")
      .Property<All<PROPERTY_EFFECT_DEFENCE>>("effectDefence")
      .Property<All<PROPERTY_SUCK_HP>>("suckHp")
      .Property<All<PROPERTY_BACK_DAMAGE>>("backDamage")
      .Property<All<PROPERTY_CURE_ADD>>("cureAdd")
      .Property<All<PROPERTY_DAMAGE_ADD_ZHANSHI>>("damageAddZhanShi")
      .Property<All<PROPERTY_DAMAGE_ADD_YOUXIA>>("damageAddYouXia")
      .Property<All<PROPERTY_DAMAGE_ADD_FASHI>>("damageAddFaShi")
      .Property<All<PROPERTY_DAMAGE_ADD_MUSHI>>("damageAddMuShi")
      .Property<All<PROPERTY_DAMAGE_ADD_DAOZEI>>("damageAddDaoZei")
      .Property<All<PROPERTY_DAMAGE_ADD_GIDDY>>("damageAddGiddy")
      .Property<All<PROPERTY_DAMAGE_ADD_BLOOD>>("damageAddBlood")
      .Property<All<PROPERTY_DAMAGE_ADD_FROZEN>>("damageAddFrozen")
      .Property<All<PROPERTY_DAMAGE_ADD_PETRIFY>>("damageAddPetrify")
      .Property<All<PROPERTY_DAMAGE_ADD_POISONING>>("damageAddPoisoning")
      .Property<All<PROPERTY_DAMAGE_ADD_BAKE>>("damageAddBake")
      .Property<All<PROPERTY_DAMAGE_ADD_SILENT>>("damageAddSilent")
      .Property<All<PROPERTY_HOLY_DAMAGE>>("holyDamage")
      .Property<All<PROPERTY_RAGE_ADD_PER_INTERVAL>>("rageAddPerInterval");
}

void ExposeUnused(Class<CFormulaAttr>& attributes) {
  // These names stay readable so that a script which still uses one gets the number 0.
  for (const char* name : {"x1", "x2", "x3", "x4", "x5", "va", "exva", "mova", "khp", "katt", "kdef", "baseAttack",
                           "baseDefence", "baseHp"}) {
    attributes.Property<Nothing>(name);
  }
}

}  // namespace

void ExposeLocalService(lua_State* lua) {
  Class<CFormulaAttr> attributes(lua, "Game.LocalService.CFormulaAttr");
  // Overload picks one form of a function whose name alone would be ambiguous. EnhanceAttr gets
  // two under the same name, for an int and for a list. InitAttr is a free function from above
  // that acts as a method. Rage is written through SetRage, while the lambdas only read: maxRage,
  // stage, altarId and the two rates get no setter here.
  attributes.Constructor<>()
      .Methods<&CFormulaAttr::Init>()
      .Method<Overload<void()>(&CFormulaAttr::Clear)>("Clear")
      .Methods<&CFormulaAttr::SetAttr, &CFormulaAttr::AddAttr, &CFormulaAttr::SubAttr, &CFormulaAttr::GetAttr>()
      .Methods<&CFormulaAttr::GetAttrs, &CFormulaAttr::GetBodyAttr, &CFormulaAttr::GetBaseAllAttrs>()
      .Methods<&CFormulaAttr::ScaleAttr, &CFormulaAttr::AddHaloAttr, &CFormulaAttr::PrintAttrs>()
      .Method<InitAttr>("InitAttr")
      .Method<Overload<void(int)>(&CFormulaAttr::EnhanceAttr), EnhanceAttr>("EnhanceAttr")
      .Property<&CFormulaAttr::gs>("gs")
      .Property<&CFormulaAttr::rage, &CFormulaAttr::SetRage>("rage")
      .Property<&CFormulaAttr::character>("character")
      .Property<[](CFormulaAttr& attributes) { return attributes.maxRage; }>("maxRage")
      .Property<[](CFormulaAttr& attributes) { return attributes.stage; }>("stage")
      .Property<[](CFormulaAttr& attributes) { return attributes.altarId; }>("altarId")
      .Property<[](CFormulaAttr& attributes) { return attributes.skillDamageMaxRate; }>("skillDamageMaxRate")
      .Property<[](CFormulaAttr& attributes) { return attributes.dotDamageMaxRate; }>("dotDamageMaxRate")
      .Fields<&CFormulaAttr::hp, &CFormulaAttr::level, &CFormulaAttr::cacheConfPropertyIntKeys>();
  // Adds to the same class object, so these properties stand beside the methods bound above.
  ExposeAttributes(attributes);
  ExposeUnused(attributes);
  Enumeration<EAttrDataType>(lua, "Game.LocalService.EAttrDataType");
  // Added by hand under the same name as the enumeration before it, so scripts find it among the
  // other layers.
  AddConstant(lua, "Game.LocalService.EAttrDataType", "ATTR_TYPE_ALL", ATTR_TYPE_ALL);
  Enumeration<EAttrEnhanceType>(lua, "Game.LocalService.EAttrEnhanceType");
  Enumeration<EPropertyType, 0, 1000, 10>(lua, "PBProto.EPropertyType");
  Class<CFormulaAdapter>(lua, "Game.LocalService.CFormulaAdapter")
      .Methods<&CFormulaAdapter::CalHeroListGs, &CFormulaAdapter::GetAttrTypeList>();
}

}  // namespace script
