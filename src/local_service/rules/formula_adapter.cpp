/*
 * Computes chosen attributes for many heroes without any fighter, by running each through one
 * CFormulaAttr: fill from the configuration, add the enhancement, add the scales, read. The names
 * are resolved before the first hero, so an unknown one throws before any work is done.
 */
#include "local_service/rules/formula_adapter.h"

#include <stdexcept>

#include "core/enum_names.h"
#include "local_service/rules/formula_attr.h"
#include "local_service/truncate.h"
#include "net/proto/enumerations.h"

namespace Game::LocalService {
namespace {

// A missing entry reads as 0, so scripts may leave out the altar or the skill flag.
int At(const std::map<int, int>& data, int key) {
  const auto found = data.find(key);
  return found == data.end() ? 0 : found->second;
}

}  // namespace

std::vector<PBProto::EPropertyType> CFormulaAdapter::GetAttrTypeList(const std::vector<std::string>& attrs) {
  const auto& names = core::EnumNames<PBProto::EPropertyType, 0, 1000, 10>();
  std::vector<PBProto::EPropertyType> types;
  for (const std::string& attr : attrs) {
    // Names must match exactly. Order and repetitions are kept, since the place in this list
    // becomes the key in each hero's result.
    const auto known = std::find_if(names.begin(), names.end(), [&](const auto& name) { return name.first == attr; });
    if (known == names.end()) throw std::invalid_argument("there is no attribute " + attr);
    types.push_back(static_cast<PBProto::EPropertyType>(known->second));
  }
  return types;
}

std::vector<std::map<int, float>> CFormulaAdapter::CalHeroListGs(const std::vector<std::string>& attrs,
                                                                 const std::map<int, HeroData>& initDataList,
                                                                 const std::vector<int>& enhanceAttrIdList,
                                                                 const std::map<int, Scales>& needScaleAttrList) {
  const auto types = GetAttrTypeList(attrs);
  std::vector<std::map<int, float>> results;
  results.reserve(initDataList.size());
  // One object serves all heroes; Init empties its layers, so nothing of the previous hero
  // remains. Enhancements and scales go to the same base layer and have to come after it.
  CFormulaAttr attributes;
  for (const auto& [hero, data] : initDataList) {
    attributes.Init(At(data, 1), At(data, 2), At(data, 3), At(data, 4), At(data, 5) == 1);
    // The hero's key is the index, not its place in the map: keys 1 and 3 take the second and
    // fourth ids. Keys outside the list get no enhancement.
    if (hero >= 0 && static_cast<std::size_t>(hero) < enhanceAttrIdList.size()) {
      attributes.EnhanceAttr(enhanceAttrIdList[static_cast<std::size_t>(hero)]);
    }
    if (const auto scales = needScaleAttrList.find(hero); scales != needScaleAttrList.end()) {
      for (const auto& [place, scale] : scales->second) {
        if (scale.size() < 2) throw std::invalid_argument("a scale needs an attribute and an amount");
        // A scale such as {102, 0.1} holds the component's id as a float, which is cut to a whole
        // number; further values are ignored.
        attributes.ScaleAttr(Truncate(scale[0]), scale[1]);
      }
    }
    results.push_back(attributes.GetAttrs(types, ATTR_TYPE_ALL));
  }
  return results;
}

}  // namespace Game::LocalService
