/*
 * Turns the JSON text of a figure into a level and back. Read drops null members first, lets the
 * field lists fill the level, then checks vertices, edges and hints in that order, because edges
 * and hints refer to vertices by index. What fails a check is put right or left out and reported
 * with its line, which LineOf finds by searching the raw text again, as the parsed values carry no
 * positions.
 */
#include "minigames/one_line/one_line_level.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "common/files/json_helper.h"

namespace Game::Logic {
namespace {

constexpr float kFarthest = 1000;  // units from the middle of the board

/// The line of the text in which the key stands for the `count`th time after another key.
int LineOf(std::string_view text, std::string_view list, std::string_view key, std::size_t count) {
  std::size_t at = text.find(list);
  for (std::size_t i = 0; i <= count && at != text.npos && !key.empty(); ++i) at = text.find(key, at + 1);
  const std::string_view before = text.substr(0, at == text.npos ? 0 : at);
  return 1 + static_cast<int>(std::ranges::count(before, '\n'));
}

// Makes a null member read like one that is left out, so the level keeps its default. Nulls inside
// a list stay, since removing them would shift the index of later items: {"a": null, "b": [null,
// 1]} becomes {"b": [null, 1]}.
core::Value WithoutNulls(core::Value value) {
  using Kind = core::Value::Kind;
  if (value.kind() == Kind::List) {
    for (core::Value& item : value.list()) item = WithoutNulls(std::move(item));
  }
  if (value.kind() != Kind::Map) return value;
  core::Map members;
  for (const auto& [name, member] : value.map()) {
    if (!member.isNil()) members.Insert(name, WithoutNulls(member));
  }
  return members;
}

// NaN fails these comparisons too, so it counts as too far away.
bool IsNear(engine::Vector3 point) {
  return std::abs(point.x) <= kFarthest && std::abs(point.y) <= kFarthest && std::abs(point.z) <= kFarthest;
}

}  // namespace

OneLineLevel OneLineLevel::Read(std::string_view text, std::vector<std::string>& faults) {
  OneLineLevel level;
  const core::Value fields = WithoutNulls(com::zemo::common::Json::ParseObject(text));
  if (!core::FromValue(fields, level)) throw std::invalid_argument("it is no figure");
  const auto fault = [&](int line, const std::string& what) { faults.push_back(std::to_string(line) + ": " + what); };
  const int count = static_cast<int>(level.vertexList.size());
  const auto exists = [&](int vertex) { return vertex >= 0 && vertex < count; };
  const std::string andThereAre = ", and there are " + std::to_string(count);

  for (std::size_t i = 0; i < level.vertexList.size(); ++i) {
    if (IsNear(level.vertexList[i])) continue;
    fault(LineOf(text, "\"vertexList\"", "\"x\"", i), "vertex " + std::to_string(i) + " is too far away");
    // Moved to the middle instead of erased, because erasing would renumber the vertices that
    // edges and hints name.
    level.vertexList[i] = {};
  }
  std::vector<Edge> edges;
  for (std::size_t i = 0; i < level.edgeList.size(); ++i) {
    Edge& edge = level.edgeList[i];
    const auto line = [&] { return LineOf(text, "\"edgeList\"", "\"begin\"", i); };
    const std::string name = "edge " + std::to_string(i);
    const auto isFar = [](const CurvePoint& point) {
      return !IsNear(point.pos) || !IsNear(point.ctrl0) || !IsNear(point.ctrl1);
    };
    if (!exists(edge.begin) || !exists(edge.end)) {
      // When both ends are missing, the beginning is the one reported.
      const int missing = exists(edge.begin) ? edge.end : edge.begin;
      fault(line(), name + " leads to vertex " + std::to_string(missing) + andThereAre);
    } else if (edge.begin == edge.end) {
      fault(line(), name + " leads back to where it begins");
    } else if (std::ranges::any_of(edge.curvePts, isFar)) {
      fault(line(), name + " bends too far away");
    } else {
      edges.push_back(std::move(edge));
    }
  }
  level.edgeList = std::move(edges);
  if (level.edgeList.empty()) fault(LineOf(text, "\"edgeList\"", "", 0), "there is nothing to draw");
  // The predicate runs once for each hint, so a bad one is reported once.
  std::erase_if(level.hintVertexList, [&](int vertex) {
    if (!exists(vertex)) {
      fault(LineOf(text, "\"hintVertexList\"", "", 0), "a hint shows vertex " + std::to_string(vertex) + andThereAre);
    }
    return !exists(vertex);
  });
  return level;
}

std::string OneLineLevel::Write() const {
  return Common::Utils::JsonHelper::Indent(com::zemo::common::Json::ToString(core::ToValue(*this)));
}

}  // namespace Game::Logic
