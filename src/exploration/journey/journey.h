/*
 * Ties the shared exploration classes to the journey. Each manager is a singleton that also
 * derives from a shared base and gives it kJourney, whose functions return these same instances.
 * InitData hands the saved state of a map to the progress, JourneyLogic passes each update on to
 * the shared logic, and the touch handler gives that logic its coordinate when it is created.
 */
#pragma once

#include "common/log/mono_singleton.h"
#include "common/log/singleton.h"
#include "exploration/map_logic.h"
#include "exploration/map_touch.h"
#include "exploration/node_maps.h"
#include "exploration/node_objects.h"
#include "exploration/progress.h"

/// A journey: behind the fog there are chests, fights and people, and one way on. All parts are those of the
/// exploration games; see MapGame.
namespace Game::Logic::Journey {

/// Their numbers in the sheets of maps.
enum class MapNodeEnum {
  // Counted from 0 in this order, so TreasureBox is 1 and Npc is 9. A name put in between would
  // shift all that follow and part them from the rows of kKinds.
  Empty,
  TreasureBox,
  Monster,
  BarrierGate,
  BarrierGateControlAuthority,
  Forest,
  Mountain,
  BuffAltar,
  HeroTent,
  Npc,
  Spring
};

extern const Exploration::MapGame kJourney;

class JourneyConfDataManager final : public Common::Singleton<JourneyConfDataManager>, public Exploration::NodeMaps {
 public:
  JourneyConfDataManager() : NodeMaps(kJourney) {}

 protected:
  void UnInit() override { NodeMaps::Clear(); }
};

class JourneyDataManager final : public Common::Singleton<JourneyDataManager>, public Exploration::Progress {
 public:
  using Replacements = std::vector<Exploration::SpecialReplaceNodeData>;

  JourneyDataManager() : Progress(kJourney) {}

  void InitData(int mapId, const Ids& unLockNodeIdList, const Ids& finishedNodeIdList,
                const Replacements& specialReplaceNodeDataList) {
    Begin(mapId, unLockNodeIdList, finishedNodeIdList, specialReplaceNodeDataList);
  }
  /// Keeps what UpdateReplaceNodeData will show.
  void AddSpecialReplaceNode(const Exploration::SpecialReplaceNodeData& data) { Replace(data); }

 private:
  // Progress asks which node map belongs to the present map; in the journey both have the same
  // number.
  int nodeMapId() const override { return mapId(); }
};

class JourneyEntityManager final : public Common::Singleton<JourneyEntityManager>, public Exploration::NodeObjects {
 public:
  JourneyEntityManager() : NodeObjects(kJourney) {}

 protected:
  void Init() override;
  void UnInit() override { NodeObjects::Clear(); }
};

class JourneyLogic final : public Common::MonoSingleton<JourneyLogic>, public Exploration::MapLogic {
 public:
  JourneyLogic() : MapLogic(kJourney) {}

  void OnUpdate() override;

 protected:
  void Init() override;

 private:
  // This object is itself the engine component that MapLogic needs, so it returns itself.
  engine::Component& self() override { return *this; }
  const Exploration::MapConfigData* mapConfig(const engine::SceneObject& drawer) const override;
  int FogSide(const engine::SceneObject& drawer) const override;
};

/// See Exploration::MapTools.
class JourneyTools {};

class JourneyEventHandle final : public Exploration::MapTouch {
 public:
  JourneyEventHandle() : MapTouch(kJourney) {}

  // Each new handler overwrites the coordinate of the one before, so the logic works with that of
  // the latest.
  void OnCreate() override { JourneyLogic::GetInstance().Coordinate = coordinate; }

  // Adds no fields of its own; those of MapTouch are all there are.
  static void Fields(auto& self, auto&& field) { MapTouch::Fields(self, field); }
};

}  // namespace Game::Logic::Journey
