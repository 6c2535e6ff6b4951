#include "engine/graphics/shader.h"
#include "entity/actor_instance.h"
#include "entity/entity_kinds.h"
#include "render/effects/material_fade.h"
#include "render/effects/particle_instance.h"
#include "render/lighting/projector_shadow.h"
#include "script/config/effect_sheets.h"
#include "script/host/binding.h"

using namespace Game::Logic::Entity;

namespace {

/// To a bind node, by its name or its hash.
template <class Bone>
constexpr auto Attach = [](CharacterEntity& character, engine::SceneObject* child, EAttachMode mode, Bone bone,
                           engine::Vector3 offset, ActorInstance* followTarget, bool isPet) {
  character.AttachChild(child, mode, bone, offset, followTarget, isPet, nullptr);
};

}  // namespace

// What scripts may do to the looks of a character.
namespace script {

void ExposeLooks(lua_State* lua) {
  using C = CharacterEntity;
  using Effect = Game::Common::ParticleInstance;
  using Text = const std::string&;
  Class<MaterialFadeData>(lua, "MaterialFadeData").Fields<&MaterialFadeData::totalTime>();
  Class<ProjectorShadow, engine::Component>(lua, "ProjectorShadow")
      .Methods<&ProjectorShadow::SetProjectorShadowEnable>();
  Class<C, EntityBase>(lua, "Game.Logic.Entity.CharacterEntity")
      .Methods<&C::ShowModelLoading, &C::ResetCharacterOutfit, &C::ResetChangeModel, &C::OnBlackShadow,
               &C::OnBlackShadowInner, &C::CreateBlackShadowInner, &C::AttachAttackParticle,
               &C::AttachFxAfterModelLoaded, &C::SwitchShader, &C::RestoreMaterial, &C::ChangeMaterial,
               &C::RevertMaterial, &C::EnterMaterialFade, &C::ExitMaterialFade>()
      .Method<Overload<Effect*(Text)>(&C::AttachFx), Overload<Effect*(Text, EAttachMode, float)>(&C::AttachFx),
              Overload<Effect*(Text, float, EAttachMode, float)>(&C::AttachFx),
              Overload<void(Text, Effect*, int)>(&C::AttachFx)>("AttachFx")
      .Method<Attach<Text>, Attach<int>>("AttachChild");
  Class<ArtifactEntity, C>(lua, "Game.Logic.Entity.ArtifactEntity");
}

}  // namespace script
