/*
 * Sets up a map for entity tests in which messages take the client's own way: Receive hands one to
 * the NetManager, and the registered handlers change the EntityManager. Views come from a source
 * that loads nothing, and they note what they were asked to play. An entity exists as soon as Add
 * returns, but its model appears in a later frame, so tests call Live before they depend on it.
 */
#pragma once

#include <set>

#include "common/events/client_event_manager.h"
#include "common/time/timer_manager.h"
#include "engine/animation/animation.h"
#include "engine/graphics/renderer.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/entity_msg_handler.h"
#include "entity/fsm/character_state_manager.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "resources/assets/asset_manager.h"
#include "tests/local_service/fixture.h"

namespace Game::Logic::Entity {

/// A view whose model appears when the manager makes it, and that remembers what it was asked for.
class RecordingActor final : public ActorInstance {
 public:
  void OnCreate() override { ++alive; }
  void OnDestroy() override { --alive; }
  void CreateInstanceActor() override {
    // Counts models, while alive counts views: a view exists before the manager gives it a model.
    ++made;
    actorObj_ = &object().AddChild("model");
    mAnimation = &actorObj_->Add<engine::Animation>();
    OnModelLoaded();
  }
  void PlayAnimation(const std::string& name) override { played.push_back(name); }
  void PlayAnimation(const AnimationParameter& param, const AnimationParameter&) override {
    played.push_back(param.name);
    // Keeps the whole parameter, with what is to happen at its end, so that a test can end the
    // clip itself.
    last = param;
  }
  // Marked with a prefix, so after queueing "stand" the last entry is "then stand" and
  // IsPlaying("stand") is false.
  void QueueAnimation(const QueueAnimationParameter& param) override { played.push_back("then " + param.name); }
  bool IsPlaying(const std::string& name) const override { return !played.empty() && played.back() == name; }

  std::vector<std::string> played;
  AnimationParameter last;
  static inline int made = 0, alive = 0;
};

struct Views final : engine::Object, IActorSource {
  ActorInstance* CreateActorInstance(int modelId, const std::vector<std::string>&, bool actorInstanceSys,
                                     Common::EPriorityLevel level) override {
    auto& actor = engine::Scene::Create("view").Add<RecordingActor>();
    actor.InitInstance(modelId, true, {}, actorInstanceSys, level, false, false);
    // The manager makes models for the views on this list, a few in a frame, so a view left off it
    // would stay without one.
    EntityManager::GetInstance().AddActorInstanceToTickList(actor);
    return &actor;
  }
  void RemoveInstance(ActorInstance& actorInstance, bool) override { actorInstance.object().Destroy(); }
};

/// A map on which the server lets entities appear, with the sample game's sheets.
class Map : public LocalService::LocalFight {
 protected:
  using ID = FSM::CharacterStateID;
  using ECreatureType = Common::ECreatureType;
  using EFightGroup = Common::EFightGroup;
  using Vector3 = engine::Vector3;

  Map() {
    IActorSource::current = &views;
    EntityMsgHandler::Register();
    RecordingActor::made = 0;
  }
  ~Map() override {
    if (!HasFailure()) return;
    for (const auto& line : log.lines) std::cout << line.text << "\n";
  }

  static EntityManager& entities() { return EntityManager::GetInstance(); }
  static CharacterEntity& Character(int id) { return *entities().GetEntity<CharacterEntity>(id); }
  template <class Message>
  static void Receive(int msgId, const Message& message) {
    Common::Net::NetManager::GetInstance().SendToClient(msgId, message);
  }

  static PBProto::PBEntity Record(int id, ECreatureType type = ECreatureType::Hero,
                                  EFightGroup group = EFightGroup::ATTACKER) {
    PBProto::PBEntity record;
    record.entity_id = id;
    record.template_id = type == ECreatureType::Hero ? 1001 : 2001;
    record.entity_type = static_cast<int>(type);
    record.fight_group = static_cast<int>(group);
    record.hp = record.max_hp = 1000;
    record.max_rage = 100;
    record.scale = 1;
    record.run_speed = 4;
    record.state = 3;
    // x = id lines entities up one unit apart; the distance checks rely on it.
    record.position = PBProto::PBPosition{{}, static_cast<float>(id), 0, 0};
    return record;
  }
  // Also renews an entity whose id is known. A record that may be refused has to go through
  // Receive, since there would be no character to return.
  static CharacterEntity& Add(const PBProto::PBEntity& record) {
    Receive(PBProto::ID_ADD_ENTITY, PBProto::AddEntity_S2C{{}, {record}});
    return Character(record.entity_id);
  }
  /// 20 by 20 units of flat ground around the origin, to walk on.
  void MakeLand() {
    ground.Change().AddQuad({-10, -10, 20, 20});
    // The quad is laid out in x and y, so y moves over to z: (-10, 10, 0) becomes (-10, 0, 10).
    for (engine::Vertex& vertex : ground.Change().vertices) vertex.point = {vertex.point.x, 0, vertex.point.y};
    engine::SceneObject& land = engine::Scene::Create("land");
    // The renderer holds a pointer to the mesh, which is why ground is a member and not a local.
    land.Add<engine::Renderer>().mesh = &ground;
    land.Add<engine::NavSurface>();
  }
  static RecordingActor& View(const CharacterEntity& character) {
    return dynamic_cast<RecordingActor&>(*character.actorInstance());
  }

  /// Frames as the client has them.
  static void Live(float seconds, float frame = 0.05f) {
    // The half frame absorbs rounding in the sum: 0.1 s at 0.05 gives exactly two frames.
    for (float time = 0; time < seconds - frame / 2; time += frame) {
      Frames(1, frame);
      Common::AssetManager::GetInstance().UpdateFrame(engine::Clock::delta());
      Common::TimerManager::GetInstance().UpdateFrame(frame);
      // Entities come last, so they meet the assets and timers of the same frame.
      entities().UpdateFrame(engine::Clock::delta());
    }
  }

  Views views;
  engine::Mesh ground;
};

}  // namespace Game::Logic::Entity
