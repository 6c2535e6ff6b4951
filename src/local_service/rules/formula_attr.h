#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/object.h"
#include "local_service/rules/attr_data.h"

namespace PBProto {
struct Capability;
enum class EPropertyType : std::int32_t;
}  // namespace PBProto

namespace Game::Config {
class ConfAttr;
class EnhanceAttrInfo;
}  // namespace Game::Config

namespace Game::LocalService {

class CCharacter;

/// Layers of attributes, as bits.
enum EAttrDataType : int {
  ATTR_TYPE_NONE = 0,
  ATTR_TYPE_BASE = 1,
  ATTR_TYPE_BUFF = 2,
  ATTR_TYPE_EQUIP = 4,
  ATTR_TYPE_SKILL = 8,  // counts while a skill's action is resolved
  ATTR_TYPE_ALL = 0xFFFF,
};

/// The components of an attribute are stored under its id plus one of these. Percentages are fractions.
enum EAttrEnhanceType : int { FIX_NUM = 1, PERCENT = 2, OVERALL_FIX_NUM = 3, OVERALL_PERCENT = 4 };

/// The attributes of a fighter or, without one, of a hero that scripts reckon with, and what they limit: hit points and
/// rage. An attribute is (overall fixed + fixed * (1 + percent)) * (1 + overall percent), each summed over the layers.
class CFormulaAttr : public engine::Object {
 public:
  using EPropertyType = PBProto::EPropertyType;

  /// Without a fighter there is only the base layer.
  CFormulaAttr() = default;
  explicit CFormulaAttr(CCharacter* character) : layers_(4), character_(character) {}

  /// Takes what the configuration says of a hero at that level and stage. Altars bless; 0 is none.
  virtual void Init(int templateId, int level, int stage, int altarId, bool calculateSkill);
  virtual void InitConfigAttrs(int templateId, int stage, int altarId, bool calculateSkill);
  void InitAttr(const std::vector<std::shared_ptr<const Config::ConfAttr>>& list, EAttrDataType layer);
  void InitAttr(const std::vector<PBProto::Capability>& list, EAttrDataType layer);
  /// Empties the layers; hit points, rage and level stay.
  void Clear();
  void Clear(EAttrDataType layer);

  /// Sets one component, on one layer; nothing happens when there is no such layer.
  void SetAttr(int id, double value, EAttrDataType layer);
  void AddAttr(int id, double value, EAttrDataType layer);
  void SubAttr(int id, double value, EAttrDataType layer) { AddAttr(id, -value, layer); }

  virtual float GetAttr(EPropertyType property, int layers) const;
  float All(EPropertyType property) const { return GetAttr(property, ATTR_TYPE_ALL); }
  /// The sum of one component.
  float GetAttrInternal(int id, int layers, int excluded) const;
  /// The fixed value of the base layer.
  float GetBodyAttr(EPropertyType property) const;
  /// Returns them over all layers, by place in the list, counted from 0. The second argument does not count.
  virtual std::map<int, float> GetAttrs(const std::vector<EPropertyType>& properties, int layers) const;
  /// Every component that is not 0; later layers win.
  std::map<int, float> GetBaseAllAttrs() const;

  /// Raises one component of the base layer; ids of whole attributes, which end in 0, do not count.
  void ScaleAttr(int id, double amount);
  void EnhanceAttr(int enhanceId);
  void EnhanceAttr(const std::vector<std::shared_ptr<const Config::EnhanceAttrInfo>>& list);
  void AddHaloAttr(int haloId);
  /// Logs all components that are not 0.
  void PrintAttrs(int type) const;

  float gs() const;  // combat power
  int rage() const { return rage_; }
  void SetRage(std::int64_t rage);  // kept between 0 and maxRage
  CCharacter* character() const { return character_; }

  int maxRage = 0;
  float hp = 0;
  int level = 0, stage = 0, altarId = 0;
  float skillDamageMaxRate = 0, dotDamageMaxRate = 0;  // most that a hit and a tick take, as a part of all hit points

  /// The rows of ConfProperty; read anew when there are none.
  static inline std::optional<std::vector<int>> cacheConfPropertyIntKeys;

 private:
  void InitDefaults();
  void InitHeroAttrs(int templateId, int stage, int altarId);
  void InitCountMasterAttrs();
  void InitSkillAttrs(int templateId, int stage);
  /// Null when the attributes lack it.
  CAttrData* Layer(EAttrDataType layer);

  std::vector<CAttrData> layers_ = std::vector<CAttrData>(1);  // the bit of layer i is 1 << i
  CCharacter* character_ = nullptr;
  int rage_ = 0;
};

/// Attributes that arrive computed: one is the plain sum under its own id.
class CServerFormulaAttr final : public CFormulaAttr {
 public:
  using CFormulaAttr::CFormulaAttr;
  void InitConfigAttrs(int, int, int, bool) override {}
  float GetAttr(EPropertyType property, int layers) const override {
    return GetAttrInternal(static_cast<int>(property), layers, ATTR_TYPE_NONE);
  }
};

}  // namespace Game::LocalService
