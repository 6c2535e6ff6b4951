/*
 * Gathers helpers for angles, ground geometry, target searches, text and colours, and calls into
 * the engine and the script host. The line and rectangle tests look at x and z alone. Each search
 * filters a map of positions and then passes the ids to SortByDistance. Text lengths and
 * substrings go by 16-bit units, split off by one shared walk over the UTF-8 text. State that
 * outlasts a call is the table of found components, which Remember fills and prunes and FindKnown
 * reads.
 */
#include "common/utils.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cstdio>
#include <map>
#include <stdexcept>
#include <unordered_map>

#include "common/common_utils.h"
#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "core/utf8.h"
#include "engine/animation/animator.h"
#include "engine/files/digest.h"
#include "script/host/call.h"
#include "script/host/function.h"

namespace Game::Common::Utils {

using engine::Vector3;

namespace {

/// Calls with each 16-bit character: those beyond 65535 are two.
template <class Call>
void ForEachUnit(std::string_view text, Call&& call) {
  while (!text.empty()) {
    const char32_t character = core::TakeCharacter(text);
    if (character > 0xFFFF) {
      // The upper ten bits go into the first unit and the lower ten into the second: 0x1F600
      // becomes 0xD83D and 0xDE00.
      call(static_cast<char32_t>(0xD800 + ((character - 0x10000) >> 10)));
      call(static_cast<char32_t>(0xDC00 + ((character - 0x10000) & 0x3FF)));
    } else {
      call(character);
    }
  }
}

int CountUnits(std::string_view text, char32_t wideFrom) {
  int length = 0;
  // A character beyond 65535 arrives as two units and so counts 4 when wideFrom is 0x80 or 0x800.
  // With 0x10000, which no unit reaches, it counts 2.
  ForEachUnit(text, [&](char32_t unit) { length += unit >= wideFrom ? 2 : 1; });
  return length;
}

/// The components that were found before, for objects that still live.
struct Known {
  // Reads as null once the object is gone; the key is a bare address that a later object may get
  // again.
  engine::Ptr<engine::SceneObject> object;
  std::map<std::type_index, engine::Ptr<engine::Component>> components;
};
std::unordered_map<const engine::SceneObject*, Known> knownComponents;
std::size_t pruneAt = 1024;  // entries

void Confirm(const char* function, int msgId, const Utils::Callback& onSure, const Utils::Callback& onCancel) {
  const std::string path = std::string("Util.") + function;
  if (!script::HasFunction(path)) return GameDebugLog::LogError(std::string(function) + " function is null.");
  script::Call<>(path, msgId, core::Value(), onSure, onCancel);
}

void CallGameUtil(const char* function) {
  // Lua's require enters the module in package.loaded, so the path below can be found only after
  // it has run.
  if (!script::RunningState() || !script::Call<bool>("require", "Utils/GameUtil")) return;
  const std::string path = std::string("package.loaded.Utils/GameUtil.") + function;
  if (script::HasFunction(path)) script::Call<>(path, true);
}

}  // namespace

float Utils::RestrictAngle(float angle) {
  // At most one turn is added or taken, so the input has to lie within 720 either way to end
  // within 360: -400 becomes -40.
  if (angle < -360) angle += 360;
  return angle > 360 ? angle - 360 : angle;
}
float Utils::RestrictInnerAngle(float angle) {
  // One turn at most here too, which is enough up to 540 either way: 190 becomes -170.
  if (angle < -180) angle += 360;
  return angle > 180 ? angle - 360 : angle;
}
float Utils::ClampAngle(float angle, float min, float max) {
  angle = RestrictAngle(angle);
  return angle < min ? min : angle > max ? max : angle;
}

float Utils::RestrictAngleBetween(float currentAngle, float angle, float firstAmount, float secondAmount) {
  const auto inner = [](float a) { return a <= -180 ? a + 360 : a > 180 ? a - 360 : a; };
  const float low = inner(currentAngle + firstAmount);
  float high = inner(currentAngle + secondAmount);
  // Keeps the range in one piece across the 180 seam. From 170 with -30 and 40, low is 140 and
  // high goes from -150 to 210; an angle of -160 is then lifted to 200 and lies inside. The result
  // can therefore exceed 180.
  if (high < low) high += 360;
  if (angle < high - 360) {
    angle += 360;
  } else if (angle > low + 360) {
    angle -= 360;
  }
  return angle < low ? low : angle > high ? high : angle;
}

float Utils::GetAngle(Vector3 dir1, Vector3 dir2) {
  const float dot = Dot(engine::Quaternion::LookRotation(dir1), engine::Quaternion::LookRotation(dir2));
  if (dot > 0.999999f) return 0;
  // The dot product of two rotations is the cosine of half the angle between them, hence the
  // doubling: directions 90 degrees apart on the ground give about 0.7071, then 45, then 90. A
  // quaternion and its negative are the same rotation, so the sign is dropped, and the cap keeps
  // rounding errors out of acos.
  return 2 * std::acos(std::min(std::abs(dot), 1.0f)) * engine::kRadiansToDegrees;
}

float Utils::GetDistanceXZ(Vector3 pos1, Vector3 pos2) {
  return engine::Vector2{pos1.x - pos2.x, pos1.z - pos2.z}.Length();
}
bool Utils::IsXZEqual(Vector3 pos1, Vector3 pos2) {
  const float x = pos1.x - pos2.x, z = pos1.z - pos2.z;
  // The square of the distance is compared, so the limit is 0.01 units.
  return x * x + z * z < 0.0001f;
}

float Utils::mulptis(Vector3 ps, Vector3 pe, Vector3 p) {
  // The cross product on the ground. Its sign tells on which side of the line from ps to pe the
  // point lies, and 0 means on the line.
  return (pe.x - ps.x) * (p.z - ps.z) - (pe.z - ps.z) * (p.x - ps.x);
}
bool Utils::CrossPoint(Vector3 v1, Vector3 v2, Vector3 v3, Vector3 v4) {
  const auto apart = [](float a, float b, float c, float d) {
    return std::max(a, b) < std::min(c, d) || std::max(c, d) < std::min(a, b);
  };
  // Needed for segments on one line: their products below are all 0 and would count as a crossing
  // even when a gap lies between them.
  if (apart(v1.x, v2.x, v3.x, v4.x) || apart(v1.z, v2.z, v3.z, v4.z)) return false;
  // The ends of each segment must lie on different sides of the other, or on it, so touching
  // counts as well.
  return mulptis(v1, v2, v3) * mulptis(v1, v2, v4) <= 0 && mulptis(v3, v4, v1) * mulptis(v3, v4, v2) <= 0;
}
bool Utils::InRect(Vector3 p, Vector3 v0, Vector3 v1, Vector3 v2, Vector3 v3) {
  // From inside, a line along x leaves through exactly one side; from outside it meets none or
  // two. The corners have to follow one another round the rectangle, which must end within 50
  // units of the point in that direction.
  const Vector3 far = p + Vector3{50, 0, 0};
  return CrossPoint(p, far, v0, v1) + CrossPoint(p, far, v1, v2) + CrossPoint(p, far, v2, v3) +
             CrossPoint(p, far, v3, v0) ==
         1;
}

Utils::Ids Utils::GetEntitiesInRange(const Positions& target, Vector3 pos, Vector3 /*dir*/, float radius) {
  Ids found;
  for (const auto& [id, place] : target) {
    if (Distance(place, pos) <= radius) found.push_back(id);
  }
  SortByDistance(pos, found, target);
  return found;
}

Utils::Ids Utils::GetEntitiesInSector(const Positions& target, Vector3 pos, Vector3 dir, float radius, float angle,
                                      float inradius) {
  constexpr float kBody = 0.5f;  // the radius of whoever stands there
  Ids found;
  for (const auto& [id, place] : target) {
    const float distance = Distance(place, pos);
    if (distance > radius || distance < inradius) continue;
    // Widens the sector by the angle that a body covers: at distance 1 it is 30 degrees, so a
    // sector of 60 accepts centres up to 60 off the direction. Nearer than the body's radius asin
    // has no result, and 360 lets every direction in.
    const float half = distance < kBody ? 360 : std::asin(kBody / distance) * engine::kRadiansToDegrees;
    if (engine::Angle(dir, place - pos) - half <= angle / 2) found.push_back(id);
  }
  SortByDistance(pos, found, target);
  return found;
}

Utils::Ids Utils::GetEntitiesFrontLine_Rect(const Positions& target, Vector3 pos, Vector3 dir, float distance,
                                            float width, float offsetX, float offsetY) {
  // The direction turned by a quarter on the ground, half the width to each side. Both vectors
  // scale with dir, which therefore has to be of length 1 for the sizes to hold.
  const Vector3 side = Vector3{-dir.z, 0, dir.x} * ((width + offsetX) / 2), ahead = dir * (distance + offsetY);
  const Vector3 a = pos + side, b = pos - side;
  Ids found;
  for (const auto& [id, place] : target) {
    // The corners go round, far pair first; swapping two would make InRect test the diagonals.
    if (InRect(place, a + ahead, b + ahead, b, a)) found.push_back(id);
  }
  SortByDistance(pos, found, target);
  return found;
}

void Utils::SortByDistance(Vector3 pos, Ids& gos, const Positions& target) {
  std::unordered_map<std::int64_t, float> distances;
  for (const auto& [id, place] : target) distances[id] = (place - pos).SquaredLength();
  // Squared distances sort like the distances themselves. Equal ones keep their order, and an id
  // that target lacks gets 0 and comes first.
  std::ranges::stable_sort(gos, {}, [&](std::int64_t id) { return distances[id]; });
}

float Utils::ToFloat(std::string_view str) {
  return core::TryParseNumber<float>(str).value_or(0);
}
int Utils::ToInt(std::string_view str) {
  return core::TryParseNumber<int>(str).value_or(0);
}

std::optional<std::vector<std::string>> Utils::SplitString(std::string_view src, char splitChar) {
  if (src.empty()) {
    GameDebugLog::LogError("src is null or empty");
    return std::nullopt;
  }
  std::vector<std::string> parts;
  // The last part runs to the end of the text, and empty parts are kept: "a,,b" gives three, and
  // "a," gives two.
  for (std::size_t from = 0, end = 0; end != src.npos; from = end + 1) {
    end = src.find(splitChar, from);
    parts.emplace_back(src.substr(from, end - from));
  }
  return parts;
}

std::string Utils::GetUTF8String(std::string_view content) {
  return core::RepairUtf8(content);
}
bool Utils::NameCheck(std::string_view name) {
  // Passes digits and underscores alone: 10_2 passes, Bob1 does not.
  return !name.empty() && name.find_first_not_of("0123456789_") == name.npos;
}
bool Utils::IsAccountValid(std::string_view account) {
  // The parameter is unsigned because isalnum must not get a negative value, and the limit of 128
  // leaves out letters that a locale might add.
  return !account.empty() &&
         std::ranges::all_of(account, [](unsigned char c) { return c < 128 && (std::isalnum(c) || c == '_'); });
}
bool Utils::IsLegalText(std::string_view str) {
  return str.find_first_of(".,@ *^$#~!()_-+=[]{}:;\"/?<>|\\") == str.npos;
}
std::string Utils::Trim(std::string_view str) {
  // Repeats until a pass removes nothing, since the kinds of blank may alternate. The first value
  // of before differs from any size, so one pass takes place even for empty text.
  for (std::size_t before = str.npos; str.size() != before;) {
    before = str.size();
    str = core::Trim(str);
    for (const std::string_view blank : {"\u3000", "\u00A0"}) {  // of Chinese keyboards, and of web pages
      if (str.starts_with(blank)) str.remove_prefix(blank.size());
      if (str.ends_with(blank)) str.remove_suffix(blank.size());
    }
  }
  return std::string(str);
}

std::string Utils::ToDBC(std::string_view str) {
  std::string half;
  while (!str.empty()) {
    const char32_t character = core::TakeCharacter(str);
    const bool wide = character >= 0xFF01 && character <= 0xFF5E;
    // The full-width forms lie 0xFEE0 above their ASCII partners: 0xFF21 becomes 0x41, the letter
    // A. The wide space is outside that row and needs its own case.
    core::AppendUtf8(half, character == 0x3000 ? U' ' : wide ? character - 0xFEE0 : character);
  }
  return half;
}

int Utils::GetStrLength(std::string_view str) {
  // ASCII counts 1 and the rest 2, so one Latin letter and one Chinese character give 3.
  return CountUnits(str, 0x80);
}
int Utils::StringBytesLengthByUTF8(std::string_view source) {
  // Units count 2 only from 0x800 on, so an accented Latin letter such as 0xE9 counts 1 here but 2
  // in GetStrLength.
  return CountUnits(source, 0x800);
}
int Utils::StringLength(std::string_view str) {
  return CountUnits(str, 0x10000);
}

std::string Utils::Substring(std::string_view str, int startIndex, int length) {
  std::u32string units;
  ForEachUnit(str, [&](char32_t unit) { units.push_back(unit); });
  const auto from = static_cast<std::size_t>(startIndex);
  // A negative length means up to the end. The minimum keeps the subtraction from wrapping when
  // the start lies beyond the text; the check below then throws.
  const std::size_t count = length < 0 ? units.size() - std::min(from, units.size()) : static_cast<std::size_t>(length);
  // The start is checked before the subtraction, and the count is compared with what remains, so
  // neither side can overflow.
  if (startIndex < 0 || from > units.size() || count > units.size() - from) {
    throw std::out_of_range("the text is shorter than that");
  }
  std::string part;
  for (std::size_t i = from; i < from + count; ++i) {
    // Joins two halves again, 0xD83D and 0xDE00 to 0x1F600, but only when both lie in the range; a
    // half that was cut off is passed on alone.
    const bool pair = units[i] >= 0xD800 && units[i] < 0xDC00 && i + 1 < from + count && units[i + 1] >= 0xDC00 &&
                      units[i + 1] < 0xE000;
    core::AppendUtf8(part, pair ? 0x10000 + ((units[i] - 0xD800) << 10) + (units[i + 1] - 0xDC00) : units[i]);
    if (pair) ++i;
  }
  return part;
}

std::string Utils::FormatText(std::int64_t logicNum) {
  if (logicNum < 1'000'000) return std::to_string(logicNum);
  // From a million on the unit is ten thousand, and from a hundred million on it is that: 1234567
  // gives 123.5 and 250000000 gives 2.5. Smaller and negative numbers are written in full.
  const bool large = logicNum > 99'999'999;
  char text[32];
  std::snprintf(text, sizeof text, "%.1f", static_cast<double>(logicNum) / (large ? 1e8 : 1e4));
  return text + std::string(large ? "亿" : "万");
}

std::string Utils::FormatInternationalText(std::string_view value) {
  // Looks for the end of the digits behind the first character. "$12_Name" gives "Name", while
  // "$_Name", without a digit, stays whole.
  const std::size_t end = value.find_first_not_of("0123456789", 1);
  const bool marked = value.starts_with('$') && end != value.npos && end > 1 && value[end] == '_';
  return std::string(marked ? value.substr(end + 1) : value);
}

std::string Utils::GetLoginMd5(const std::string& user_name, const std::string& passwd) {
  return engine::UpperHex(engine::Md5(user_name + " " + passwd));
}

engine::Color Utils::StringToColor(std::string_view hexString) {
  if (hexString.empty()) return {0, 0, 0, 0};
  std::uint32_t number = 0;
  const char* const end = hexString.data() + hexString.size();
  const auto [last, error] = std::from_chars(hexString.data(), end, number, 16);
  // The whole text has to be hexadecimal, so a leading # or 0x is refused too. FF8000 gives 1,
  // about 0.5 and 0; digits above the lowest six do not count, and alpha is 1.
  if (error != std::errc() || last != end) throw std::invalid_argument("the text is no colour");
  const auto channel = [&](int shift) { return static_cast<float>(number >> shift & 255) / 255; };
  return {channel(16), channel(8), channel(0), 1};
}

void Utils::DeleteAllChildrenImmediate(engine::SceneObject& parentGO, std::string_view name) {
  // Collected first, because destroying a child during the walk would shift the indices of those
  // behind it.
  std::vector<engine::Ptr<engine::SceneObject>> named;
  for (std::size_t i = 0; i < parentGO.transform().childCount(); ++i) {
    engine::SceneObject& child = parentGO.transform().child(i).object();
    if (child.name == name) named.emplace_back(&child);
  }
  for (const auto& child : named) {
    // An earlier removal may already have ended this one.
    if (child) child->DestroyNow();
  }
}

void Utils::ResetAnimation(engine::SceneObject& go) {
  for (engine::Animation* animation : go.GetAllBelow<engine::Animation>(true)) animation->Rewind();
  for (engine::Animator* animator : go.GetAllBelow<engine::Animator>(true)) {
    for (int layer = 0; layer < animator->layerCount(); ++layer) {
      // Starts the state that is playing again from its beginning; a layer without one is left
      // alone.
      if (engine::AnimationState* const state = animator->current(layer)) animator->Play(state->name, layer, 0);
    }
  }
}

void Utils::SetAnimationStateTime(engine::Animation& ani, float time, const std::string& name) {
  // An empty name means all states, and then having none is no error.
  bool found = name.empty();
  for (const auto& state : ani.states()) {
    if (!name.empty() && state->name != name) continue;
    state->time = time;
    found = true;
  }
  if (!found) GameDebugLog::LogError("SetAnimationStateTime state not found!");
}

engine::Ptr<engine::Component>* Utils::FindKnown(engine::SceneObject& target, std::type_index type) {
  const auto found = knownComponents.find(&target);
  // An entry whose object is gone is ignored, as its address may now belong to a new object. Null
  // means that nothing was remembered; the Ptr of an entry may itself be empty.
  if (found == knownComponents.end() || !found->second.object) return nullptr;
  const auto component = found->second.components.find(type);
  return component == found->second.components.end() ? nullptr : &component->second;
}
engine::Ptr<engine::Component>& Utils::Remember(engine::SceneObject& target, std::type_index type,
                                                engine::Component* component) {
  if (knownComponents.size() >= pruneAt) {
    std::erase_if(knownComponents, [](const auto& entry) { return !entry.second.object; });
    // Twice the survivors, so that the full scan stays rare: 900 left set the next one at 1800.
    pruneAt = std::max<std::size_t>(1024, knownComponents.size() * 2);
  }
  Known& known = knownComponents[&target];
  // Also true for an entry just created. The whole entry is replaced, so no component of the
  // former object remains.
  if (!known.object) known = {&target, {}};  // another object lived there
  // The reference outlives later insertions, as both maps keep their nodes in place, but not the
  // pruning or replacement of its entry.
  return known.components[type] = component;
}

void Utils::ShowConfirmMessage(int msgId, Callback onSureCallback, Callback onCancelCallback) {
  Confirm("OpenSecondaryConfirmBox", msgId, onSureCallback, onCancelCallback);
}
void Utils::ShowTopConfirmMessage(int msgId, Callback onSureCallback, Callback onCancelCallback) {
  Confirm("OpenTopSecondaryConfirmBox", msgId, onSureCallback, onCancelCallback);
}
void Utils::ShowEscapeConfirmBox() {
  // Checks for itself instead of using Confirm, which would pass an id and two callbacks that this
  // box does not take.
  if (!script::HasFunction("Util.OpenEscapeConfirmBox")) {
    return GameDebugLog::LogError("OpenEscapeConfirmBox function is null.");
  }
  script::Call<>("Util.OpenEscapeConfirmBox");
}
void Utils::OnStartCinemaStopped() {
  CallGameUtil("OnStartCinemaStopped");
}
void Utils::EnterGuaJi() {
  CallGameUtil("EnterGuaJi");
}

bool Utils::IsHaveLanuage(const std::string& language) {
  return CommonUtils::FindLanguageId(language).has_value();
}

}  // namespace Game::Common::Utils
