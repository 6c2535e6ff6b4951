#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"

namespace engine {
class SceneObject;
}
namespace script {
class LuaBehaviour;
}

namespace ClientCode::GameLogic::PeakArena {

/// While a player waits for the peak arena, some buttons would end the wait. A click on one of them asks first: whoever
/// confirms gets the click, and loses the wait. Scripts decide, in their table PeakArenaUtil; without it all clicks are
/// free.
class PeakArenaUtils {
 public:
  /// Whether the click waits for an answer.
  static bool CheckIsLimit(engine::SceneObject& go, script::LuaBehaviour& luaBehaviour);
  static bool CheckIsAvailableToClick();
  /// Whether the sheet ConfWorldArenaForbid lists it.
  static bool checkIsLimitBtn(const engine::SceneObject& go);
  /// Returns the path from below the root of the interface, such as "panel/window/Button".
  static std::string GetUiNodePath(const engine::SceneObject* go);
  static int GetKey();
  static void CanCelInviteOrMatching();
  static void OnTriggerConfirm(engine::SceneObject& go, script::LuaBehaviour& luaBehaviour);
  static void OnSureCallBack();
  static void OnCancelCallBack() {}

  /// Asks the scripts. A question that they do not know, or fail to answer, counts as a yes: it must not lock the
  /// player in.
  static bool Ask(std::string_view question, std::optional<std::string> building = {});

  /// Looks the rows up anew; what they forbid stays.
  static void ClearCache() { cacheConfWorldArenaForbidIntKeys.reset(); }
  /// Forgets that as well, as a new run does.
  static void Reset() { ClearCache(), forbidden_.clear(); }

 private:
  static inline engine::Ptr<engine::SceneObject> go_;  // whose click waits
  static inline engine::Ptr<script::LuaBehaviour> luaBehaviour_;
  static inline std::optional<std::vector<int>> cacheConfWorldArenaForbidIntKeys;
  static inline std::vector<std::string> forbidden_;  // paths
};

}  // namespace ClientCode::GameLogic::PeakArena
