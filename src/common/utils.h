#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/math.h"
#include "engine/scene/scene_object.h"

namespace engine {
class Animation;
}

namespace Game::Common::Utils {

/// Small recurring jobs of the game's logic. Vectors are seen from above where a name says XZ; angles are degrees.
class Utils {
 public:
  using Vector3 = engine::Vector3;
  using Ids = std::vector<std::int64_t>;
  using Positions = std::vector<std::pair<std::int64_t, Vector3>>;  // by id, in the order of their map

  // Angles. The first two turn back by at most one round.
  static float RestrictAngle(float angle);       // beyond 360 either way
  static float RestrictInnerAngle(float angle);  // beyond 180 either way
  static float ClampAngle(float angle, float min, float max);
  /// Returns the angle, or the nearest one that is at most so far from the current one.
  static float RestrictAngleBetween(float currentAngle, float angle, float firstAmount, float secondAmount);
  static float GetVectorAngle(Vector3 pos1, Vector3 pos2) { return engine::Angle(pos1, pos2); }
  static float GetAngle(Vector3 dir1, Vector3 dir2);
  static float GetRadian(Vector3 dir1, Vector3 dir2) { return GetAngle(dir1, dir2) * engine::kDegreesToRadians; }
  static float Sin(Vector3 dir1, Vector3 dir2) { return std::sin(GetRadian(dir1, dir2)); }
  static float Cos(Vector3 dir1, Vector3 dir2) { return std::cos(GetRadian(dir1, dir2)); }

  static float GetDistanceXZ(Vector3 pos1, Vector3 pos2);
  static bool IsEqual(float a, float b) { return std::abs(a - b) < 0.0001f; }
  static bool IsEqual(Vector3 a, Vector3 b) { return IsEqual(a.x, b.x) && IsEqual(a.y, b.y) && IsEqual(a.z, b.z); }
  static bool IsEqual(engine::Quaternion a, engine::Quaternion b) {
    return IsEqual(a.x, b.x) && IsEqual(a.y, b.y) && IsEqual(a.z, b.z) && IsEqual(a.w, b.w);
  }
  static bool IsXZEqual(Vector3 pos1, Vector3 pos2);
  static bool InLayerMask(int layer, int layerMask) { return layerMask >> (layer & 31) & 1; }
  /// Whether v1 to v2 and v3 to v4 meet.
  static bool CrossPoint(Vector3 v1, Vector3 v2, Vector3 v3, Vector3 v4);
  static float mulptis(Vector3 ps, Vector3 pe, Vector3 p);
  static bool InRect(Vector3 p, Vector3 v0, Vector3 v1, Vector3 v2, Vector3 v3);

  // The ids of those in an area, the nearest first.
  static Ids GetEntitiesInRange(const Positions& target, Vector3 pos, Vector3 dir, float radius);
  static Ids GetEntitiesInSector(const Positions& target, Vector3 pos, Vector3 dir, float radius, float angle,
                                 float inradius);
  static Ids GetEntitiesFrontLine_Rect(const Positions& target, Vector3 pos, Vector3 dir, float distance, float width,
                                       float offsetX, float offsetY);
  static void SortByDistance(Vector3 pos, Ids& gos, const Positions& target);

  // Texts. Lengths and places are counted in 16-bit characters, as scripts and servers do.
  static float ToFloat(std::string_view str);  // 0 for what is no number
  static int ToInt(std::string_view str);
  /// Returns nothing, and logs a line, for an empty text.
  static std::optional<std::vector<std::string>> SplitString(std::string_view src, char splitChar);
  static std::string GetUTF8String(std::string_view content);
  static bool IsAccountValid(std::string_view account);  // letters, digits and underscores
  static bool NameCheck(std::string_view name);          // digits and underscores
  static bool IsLegalText(std::string_view str);         // without punctuation
  static std::string Trim(std::string_view str);
  static std::string ToDBC(std::string_view str);               // full-width characters become half-width
  static int GetStrLength(std::string_view str);                // 2 for each character beyond ASCII
  static int StringBytesLengthByUTF8(std::string_view source);  // 2 for each of more than two bytes
  static int StringLength(std::string_view str);
  static std::string Substring(std::string_view str, int startIndex, int length = -1);
  static std::string FormatText(std::int64_t logicNum);
  /// Removes a marker such as "$12_" before it.
  static std::string FormatInternationalText(std::string_view value);
  static std::string GetLoginMd5(const std::string& user_name, const std::string& passwd);
  /// Throws std::invalid_argument for what is no hexadecimal number; an empty text has no colour.
  static engine::Color StringToColor(std::string_view hexString);

  // Scene objects.
  static bool IsNull(const engine::Ptr<engine::Object>& obj) { return !obj; }
  static void DeleteAllChildrenImmediate(engine::SceneObject& parentGO, std::string_view name);
  /// Starts all animations of the tree anew.
  static void ResetAnimation(engine::SceneObject& go);
  /// Sets the time of a state; no name means every state.
  static void SetAnimationStateTime(engine::Animation& ani, float time, const std::string& name);
  /// Finds a component, and looks only once for each object and class, also when there is none.
  template <class T>
  static T* GetComponentForType(engine::SceneObject& target, bool allowParentComponents = false) {
    engine::Ptr<engine::Component>* known = FindKnown(target, typeid(T));
    if (!known) {
      known = &Remember(target, typeid(T), allowParentComponents ? target.GetInParents<T>() : target.Get<T>());
    }
    return dynamic_cast<T*>(known->get());
  }

  // What scripts show and do.
  using Callback = std::function<void()>;
  static void ShowConfirmMessage(int msgId, Callback onSureCallback, Callback onCancelCallback);
  static void ShowTopConfirmMessage(int msgId, Callback onSureCallback, Callback onCancelCallback);
  static void ShowEscapeConfirmBox();
  static void OnStartCinemaStopped();
  static void EnterGuaJi();

  // Configuration.
  static bool IsHaveLanuage(const std::string& language);
  static int GetStageSkillConfKey(int rootId, int stage) {
    return static_cast<int>(std::int64_t{rootId} * 100 + stage);  // stages come from the server
  }

  /// Exchanges the two sides of a FightStart_S2C or FightReport_S2C.
  template <class Message>
  static void ReverseAttackerAndDefender(Message& msg) {
    std::swap(msg.attacker_team, msg.defender_team);
    std::swap(msg.attack_player_id, msg.defender_player_id);
    std::swap(msg.attack_fight_capacity, msg.defender_fight_capacity);
    if constexpr (requires { msg.is_win; }) {
      msg.is_win = !msg.is_win;
      std::swap(msg.attacker_legacy_property, msg.defender_legacy_property);
      std::swap(msg.attacker_damage_stat, msg.defender_damage_stat);
      std::swap(msg.attacker_kill_count, msg.defender_kill_count);
    }
  }

 private:
  static engine::Ptr<engine::Component>* FindKnown(engine::SceneObject& target, std::type_index type);
  static engine::Ptr<engine::Component>& Remember(engine::SceneObject& target, std::type_index type,
                                                  engine::Component* component);
};

}  // namespace Game::Common::Utils
