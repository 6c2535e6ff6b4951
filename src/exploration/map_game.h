#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "common/entity_kinds.h"
#include "common/events/game_event_id.h"
#include "common/events/notice.h"
#include "exploration/location.h"
#include "script/config/lua_data_manager.h"

/// What the games on maps of hexagons share: the journey and the collecting game.
namespace Game::Logic::Exploration {

class MapLogic;
class NodeMaps;
class NodeObjects;
class Progress;

/// A cell of a map as its sheet describes it.
struct MapNode {
  int Id = 0;
  int X = 0, Z = 0;     // see Location
  int ObjectType = 0;   // a number of the game's kinds
  int ObjectId = 0;     // in the sheet of that kind
  int OutLineHide = 0;  // 1: a drawn board leaves out its edges

  Location GetLocation() const { return {X, Z}; }
  /// Returns the same cell with something else on it.
  MapNode DeepCopyWithSpecialNodeData(int objectId, int objectType) const {
    MapNode copy = *this;
    copy.ObjectId = objectId;
    copy.ObjectType = objectType;
    return copy;
  }

  static void Fields(auto& self, auto&& field) {
    field("Id", self.Id);
    field("X", self.X);
    field("Z", self.Z);
    field("ObjectType", self.ObjectType);
    field("ObjectId", self.ObjectId);
    field("OutLineHide", self.OutLineHide);
  }
};

enum class PassableEnum { NotPassable = 0, Passable = 1, PassableWhenInteractiveCompletion = 2 };

/// What lies on a cell, as far as the rules go.
enum class Nature {
  Ground,   // nothing; one can walk there
  Barrier,  // a part of the land that one cannot walk on
  Leaves,   // stands in the way until the player has done with it, and then is gone
  Stays,    // always stands in the way, and looks different afterwards
  Person    // stays when its row says type 0, and leaves otherwise
};

struct Kind {
  std::string_view name;
  Nature nature;
  const char* sheet = nullptr;  // a module with the states of all things of the kind
  bool isMonster = false;
};

/// How something looks on the map.
struct Look {
  int model = 0;  // a ConfModel id
  float scale = 1;
  float angle = 0;  // degrees about the vertical axis
  std::string effect;
  std::string effectOffset;  // "x,y,z"
};

/// Who walks on a map.
struct Walker {
  int model = 0;
  float scale = 1;
  std::string stand, run;  // animations
  float speed = 2;         // steps a second
};

/// What both games read from sheets of their own.
struct Sheets {
  const char* nodeMaps;  // the format of a module's name
  Look (*look)(int id);
  std::optional<Look> (*monster)(int id);
  int (*personType)(int id);
  Walker (*walker)(int map);
  core::Value (*map)(int id);  // the whole row

  template <class Map, class Monster, class Person, class State>
  static constexpr Sheets Of(const char* nodeMaps) {
    return {nodeMaps, ReadLook<State>, ReadMonster<Monster>, ReadPersonType<Person>, ReadWalker<Map>, ReadRow<Map>};
  }

 private:
  template <class State>
  static Look ReadLook(int id) {
    const auto row = script::FindRow<State>(id);
    if (!row) return {};
    return {row->model_id(), row->model_scale(), static_cast<float>(row->angle()), row->effect_id(),
            row->effect_offset_map()};
  }
  template <class Monster>
  static std::optional<Look> ReadMonster(int id) {
    const auto row = script::FindRow<Monster>(id);
    if (!row) return std::nullopt;
    ExpectMonsterGroup(row->monster_group_id());
    return Look{row->model(), row->model_scale(), 180, "", ""};
  }
  /// Looks for a group, and reports a missing one while somebody still looks at the map.
  static void ExpectMonsterGroup(int id);
  template <class Person>
  static int ReadPersonType(int id) {
    const auto row = script::FindRow<Person>(id);
    return row ? row->type() : 0;  // nobody known stays where he is
  }
  template <class Map>
  static Walker ReadWalker(int map) {
    const auto row = script::FindRow<Map>(map);
    if (!row) return {};
    return {row->player_model(), row->model_scale(), row->stand_animation(), row->run_animation(),
            row->run_speed() > 0 ? row->run_speed() : 2};
  }
  template <class Map>
  static core::Value ReadRow(int id) {
    const auto row = script::FindRow<Map>(id);
    return row ? script::RowType::Of<Map>().Describe(*row) : core::Value();
  }
};

/// One of the games: its parts, and what tells it from the other one.
struct MapGame {
  std::span<const Kind> kinds;  // by their numbers
  Sheets sheets;
  const char* stateOperation;  // as errors name it
  Common::ESceneType sceneType;
  const char* drawer;        // the object in the scene with the fog and the map's limits
  const char* cameraTarget;  // what the camera follows to a cell

  struct Events {
    Common::Notice<Location> hexGridClick;
    Common::Notice<> walkToStop;
    Common::Notice<std::vector<int>> addUnLockNodes, addFinishedNodes;  // the ids of the cells
    Common::Notice<> adjustPlayerPosition;
    /// Whether the token is out of view, and where it last was there.
    Common::Notice<bool, std::optional<engine::Vector3>> playerViewChanged;
  } events;

  bool isTalkative;                          // writes down what it does
  void (*complain)(std::string_view error);  // about requests that make no sense

  Progress& (*progress)();
  NodeMaps& (*nodeMaps)();
  NodeObjects& (*objects)();
  MapLogic& (*logic)();

  /// Returns Barrier for a number that there is not.
  Nature NatureOf(const MapNode& node) const;
  /// Returns the kind's name, or the number when there is none.
  std::string NameOf(int kind) const;
  const Kind* FindKind(int kind) const {
    return kind >= 0 && kind < static_cast<int>(kinds.size()) ? &kinds[static_cast<std::size_t>(kind)] : nullptr;
  }
  /// Returns where one can walk: never on what is no cell of the map.
  PassableEnum GetPassable(const MapNode* node) const;
  void Tell(std::string_view message) const;
};

/// Only the journey has these, with the id of the cell.
inline constexpr Common::Notice<int> NodeReplaced{Common::GEOnJourneyReplaceNodeChanged};
inline constexpr Common::Notice<int> FinishedNodeRemoved{Common::GEOnJourneyRemoveFinishedNode};

/// Returns the key by which maps and marks find a cell: unique for rows from 0 to 65535.
constexpr int GetHashCode(int x, int z) {
  return static_cast<int>(static_cast<std::uint32_t>(x) << 16 | static_cast<std::uint32_t>(z));
}
constexpr int GetHashCode(Location cell) {
  return GetHashCode(cell.x, cell.z);
}

}  // namespace Game::Logic::Exploration
