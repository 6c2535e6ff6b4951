#pragma once

#include <algorithm>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "common/entity_kinds.h"
#include "engine/scene/scene.h"

namespace Game::Common {

/// Questions that many subsystems ask the configuration, and small helpers that they share.
class CommonUtils {
 public:
  /// Reads a text of binary digits; other characters count as 0. The 33rd from the right is the first again.
  static int GetMask(std::string_view str);
  /// Returns the occupation that the rule prefers; INVALID for a rule of another kind.
  static EOccupationType GetOccupationType(int skillRuleType);
  static int GetHeroStageId(int templateId, int stage) { return templateId * 100 + stage; }
  /// Whether heroes take their skills from their stage (ConfHeroStageSkill).
  static bool IsNewSkillFunctionOpen();

  /// Returns the id of a language by its short code; 2, which is English, when there is none.
  static int GetLanguageId(const std::string& language) { return FindLanguageId(language).value_or(2); }
  static std::optional<int> FindLanguageId(const std::string& language);
  static inline std::map<std::string, int> cacheLanguageId;  // those that were found since the last change of maps
  /// Returns the path of its opening video; empty when it has none.
  static std::string GetKaiChangVideoPath(const std::string& language);

  /// Appends the items, those that are there already only when `autoUniqueness` is off.
  template <class T>
  static void CopyFrom(std::vector<T>& dest, const std::vector<T>& src, bool autoUniqueness = true) {
    for (std::size_t i = 0, count = src.size(); i < count; ++i) {
      if (!autoUniqueness || std::ranges::find(dest, src[i]) == dest.end()) dest.push_back(src[i]);
    }
  }
  static engine::SceneObject& CreateInstanceAtParent(const engine::SceneObject& go, engine::SceneObject& parent) {
    return engine::Scene::Clone(go, &parent);
  }
};

}  // namespace Game::Common
