#pragma once

#include <map>
#include <string>
#include <vector>

namespace PBProto {
enum class EPropertyType : std::int32_t;
}

namespace Game::LocalService {

/// The attributes of a whole list of heroes in one call, for scripts.
class CFormulaAdapter {
 public:
  /// A hero's template id, level, stage, altar id, and 1 when skills count, under 1 to 5.
  using HeroData = std::map<int, int>;
  /// Lists of an attribute component and the amount that it gains.
  using Scales = std::map<int, std::vector<float>>;

  /// One map for each hero, in the order of their keys: the attributes of those names by place, counted from 0.
  /// Enhancements (ConfMonsterEnhance) and scales are found by the hero's key. Throws std::invalid_argument for an
  /// unknown name.
  static std::vector<std::map<int, float>> CalHeroListGs(const std::vector<std::string>& attrs,
                                                         const std::map<int, HeroData>& initDataList,
                                                         const std::vector<int>& enhanceAttrIdList,
                                                         const std::map<int, Scales>& needScaleAttrList);
  /// Finds them by names such as "PROPERTY_HP_FIXED".
  static std::vector<PBProto::EPropertyType> GetAttrTypeList(const std::vector<std::string>& attrs);
};

}  // namespace Game::LocalService
