/*
 * Replaces the views of the map fixture by puppets, so that tests can look at materials, bones and
 * animation names without loading a model. Looks installs a Puppets source, which creates a Puppet
 * whenever a view is wanted and counts how views are given back. The puppet builds its small model
 * in CreateInstanceActor, which has to run before Coat or Hat is used.
 */
#pragma once

#include "engine/graphics/renderer.h"
#include "entity/fight_object_behaviour.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Entity {

/// A view whose model is a coat, a hat and a hand, without any assets. What it plays is only noted.
class Puppet final : public ActorInstance {
 public:
  // One material for all puppets, so tests can recognise it by its address; code under test must
  // copy it before changing it.
  static engine::Material& Cloth() {
    static engine::Material cloth;
    return cloth;
  }

  void CreateInstanceActor() override {
    // A second call replaces the model, and references to the old coat or hat are then no longer
    // valid.
    if (actorObj_) actorObj_->DestroyNow();
    engine::SceneObject& model = object().AddChild("model");
    auto& behaviour = model.Add<FightObjectBehaviour>();
    for (const char* const name : {"coat", "hat"}) {
      auto& renderer = model.AddChild(name).Add<engine::Renderer>();
      renderer.SetSharedMaterial(&Cloth());
      behaviour.renderNodeArray.push_back({name, &renderer, Common::NameHash(name)});
    }
    engine::SceneObject& hand = model.AddChild("hand");
    hand.transform().localPosition = {1, 1, 0};
    // Both bind names lead to the same hand, which is moved off the origin so that it differs from
    // the root.
    for (const char* const name : {"Bind_Hit", "Base_Root"}) {
      behaviour.bindNodeArray.push_back({name, &hand.transform(), {}, {}, 1, Common::NameHash(name)});
    }
    behaviour.m_allBoneNameHashArr = {Common::NameHash("hand")};
    behaviour.m_allBoneTransformArr = {&hand.transform()};
    actorObj_ = &model;
    behaviour_ = &behaviour;
    // Comes last, because whoever is told of the loaded model may look at the object and behaviour
    // set just above.
    OnModelLoaded();
  }
  using ActorInstance::PlayAnimation;
  // The using declaration keeps the other overloads visible, which this override would hide.
  void PlayAnimation(const AnimationParameter& param, const AnimationParameter&) override {
    played.push_back(param.name);
  }
  // The prefix tells queued animations from those played at once.
  void QueueAnimation(const QueueAnimationParameter& param) override { played.push_back("then " + param.name); }

  engine::Renderer& Coat() const { return *behaviour_->GetRenderNodeByName("coat")->nodeRenderer; }
  engine::Renderer& Hat() const { return *behaviour_->GetRenderNodeByName("hat")->nodeRenderer; }

  std::vector<std::string> played;
};

struct Puppets final : engine::Object, IActorSource {
  ActorInstance* CreateActorInstance(int modelId, const std::vector<std::string>&, bool actorInstanceSys,
                                     Common::EPriorityLevel level) override {
    auto& puppet = engine::Scene::Create("puppet").Add<Puppet>();
    puppet.InitInstance(modelId, true, {}, actorInstanceSys, level, false, false);
    // Registers the puppet so that the entity manager ticks it like any other view.
    EntityManager::GetInstance().AddActorInstanceToTickList(puppet);
    return &puppet;
  }
  // The cache flag is only counted: the object is destroyed in both cases, so no puppet serves
  // twice.
  void RemoveInstance(ActorInstance& actorInstance, bool cache) override {
    (cache ? kept : destroyed)++;
    actorInstance.object().Destroy();
  }
  int kept = 0, destroyed = 0;
};

/// The map with puppets for views.
class Looks : public Map {
 protected:
  // Runs before the body of a test, so entities added there get puppets.
  Looks() { IActorSource::current = &puppets; }

  static Puppet& PuppetOf(const CharacterEntity& character) {
    // Throws std::bad_cast if the view is not a puppet.
    return dynamic_cast<Puppet&>(*character.actorInstance());
  }
  /// With its model.
  static CharacterEntity& Dressed(const PBProto::PBEntity& record) {
    CharacterEntity& character = Add(record);
    // The model arrives while time passes, not within Add.
    Live(0.1f);
    return character;
  }

  Puppets puppets;
};

}  // namespace Game::Logic::Entity
