#pragma once

#include <string>

#include "common/entity_kinds.h"
#include "engine/math.h"
#include "engine/object.h"
#include "entity/entity_state.h"

namespace engine {
class Transform;
}
namespace PBProto {
struct PBEntity;
}

namespace Game::Logic::Entity {

class ActorInstance;
using Common::ECreatureType;
using Common::EFightGroup;

/// Everything that stands on a map. What the player sees of it is its view, which may come later or never.
class EntityBase : public engine::Object {
 public:
  using Vector3 = engine::Vector3;

  EntityBase();
  ~EntityBase() override;

  int entityId() const { return entityId_; }  // -1 once it is cleared
  void SetEntityId(int id) { entityId_ = id; }
  int templateId() const { return templateId_; }
  int modelId() const { return modelId_; }
  ECreatureType creatureType() const { return creatureType_; }
  const std::string& name() const { return name_; }
  ActorInstance* actorInstance() const;

  Vector3 position;                                 // written directly, it does not move the view
  Vector3 headPos, headPosOffset;                   // from the position
  Vector3 direction() const { return direction_; }  // horizontal, length 1
  float scale() const { return scale_; }
  /// Sets at most kLargest; what is no size counts as 1.
  void SetScale(float scale);
  static constexpr float kLargest = 100;
  float radius() const { return radius_ * scale_; }
  float height() const { return height_ * scale_; }

  bool isVisible() const { return isVisible_; }
  /// Scripts write it, and it stays true.
  void SetIsVisible(bool) { isVisible_ = true; }
  EntityShowState showState() const { return showState_; }
  virtual void Show(EntityShowState state, bool hideHeadInfo);

  /// Turns to a direction, of which only the horizontal part counts; a half turn takes `turnSeconds`. False when
  /// nothing changes.
  virtual bool SetDirection(Vector3 direction, float turnSeconds, bool force);
  /// Turns to an angle in degrees, counted from +x towards +z.
  bool SetDirection(float angle, float turnSeconds);
  /// Whether it looks that way, and its view does, too; only the horizontal part counts.
  bool LooksAlong(Vector3 way) const;

  /// Fills the entity from the record. Comes again when the server sends the same id again.
  virtual bool BuildEntity(const PBProto::PBEntity& pbEntity, bool enableAI, bool actorInstanceSys);
  virtual void AfterBuild() {}
  virtual float ComputePosHeight(Vector3 pos) = 0;
  /// Returns the layer of its view.
  virtual int GetLayerMask() const = 0;
  virtual void OnUpdate(float deltaTime) = 0;
  virtual void SetPosition(Vector3 pos) = 0;
  virtual void SetPositionForce(Vector3) {}
  virtual void InitAIBehavior() {}
  virtual void UpdateAI() {}
  /// Ends it: it has left the map. No other call follows.
  virtual void Clear() { entityId_ = -1; }
  virtual engine::Transform* GetBoneByIndex(int) { return nullptr; }
  virtual engine::Transform* GetBoneByHashName(int) { return nullptr; }
  virtual void SetServerState(int) {}
  virtual bool IsDead() const { return false; }
  virtual bool IsBorn() const { return false; }
  virtual bool IsPrepared() const { return true; }
  virtual bool IsShowInScene() const { return true; }
  virtual Vector3 headInfoPos() const { return {}; }

 protected:
  /// Turns the view at once to where the entity looks.
  void FaceDirection();

  int entityId_ = 0, templateId_ = 0, modelId_ = 0;
  ECreatureType creatureType_ = ECreatureType::None;
  std::string name_;
  Vector3 direction_ = engine::kForward;
  engine::Quaternion directionQuaternion_;  // of a view that looks there
  float changeDirectionLeftSeconds_ = 0;    // of the timed turn; 0 when there is none
  bool isVisible_ = true;
  EntityShowState showState_ = EntityShowState::ShowFull;
  engine::Ptr<ActorInstance> actor_;
  float height_ = 2, radius_ = 0.5f, scale_ = 1;
};

}  // namespace Game::Logic::Entity
