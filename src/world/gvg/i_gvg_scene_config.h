#pragma once

#include <memory>
#include <string>

#include "engine/math.h"
#include "engine/object.h"

namespace engine {
class Material;
class SceneObject;
class Transform;
}  // namespace engine

namespace Game::Logic::Gvg {

class GvgPointHud;
class GvgPointOrder;
class GvgTimeline;

/// What strongholds need to know of the map that they are on. States are the ids of camps; what a camp lacks is null.
class IGvgSceneConfig {
 public:
  virtual ~IGvgSceneConfig() = default;
  virtual const std::string& BuildingPath() const = 0;  // {0}: kind of building, {1}: how broken it is
  virtual engine::Vector3 HudPosOffset() const = 0;
  virtual engine::Vector3 HudBossPosOffset() const = 0;
  virtual engine::Transform* HudBatchRoot() const = 0;
  virtual GvgPointOrder* OrderTemplate() const = 0;
  virtual std::shared_ptr<GvgTimeline> Timeline() const = 0;
  virtual int GetBuildingType(int index) const = 0;  // -1 for an unknown point
  virtual engine::Material* GetBuildingMaterial(int occupyState) const = 0;
  virtual GvgPointHud* GetHudTemplate(int occupyState) const = 0;
  virtual int GetActorModelId(int occupyState) const = 0;  // -1 when unknown
  virtual engine::SceneObject* GetBattleMarkTemplate(int battleState) const = 0;
  virtual engine::Vector3 OrderColliderOffset() const = 0;
  virtual engine::Vector3 OrderColliderSize() const = 0;
};

}  // namespace Game::Logic::Gvg
