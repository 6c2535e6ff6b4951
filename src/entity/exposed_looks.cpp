/*
 * Adds the visual side to the script class of characters: materials, effects, shadows, the loading
 * bubble and things attached to bones. It opens the class under the same script name and base as
 * the rest of the character binding, so scripts see a single class. Calls are mostly forwarded to
 * the part that does the work. Both ways of naming a bone in AttachChild are brought to a hash and
 * end in Attach.
 */
#include "engine/graphics/shader.h"
#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "entity/character_effects.h"
#include "entity/character_materials.h"
#include "entity/entity_kinds.h"
#include "entity/exposed_part.h"
#include "entity/loading_bubble.h"
#include "entity/round_shadow.h"
#include "render/effects/material_fade.h"
#include "render/effects/particle_instance.h"
#include "render/lighting/projector_shadow.h"
#include "script/config/effect_sheets.h"
#include "script/config/row_argument.h"
#include "script/host/binding.h"

using namespace Game::Logic::Entity;

// What scripts may do to the looks of a character.
namespace script {
namespace {

using C = CharacterEntity;
using E = CharacterEffects;
using M = CharacterMaterials;
using Effect = Game::Common::ParticleInstance;
using EffectRow = Row<Game::Config::ConfEffect>;
using Text = const std::string&;

// Fetches the effects of the character and runs the operation on them, so scripts call it on the
// character.
template <auto operation>
constexpr auto Effects = OfPart<&C::effects, operation>;
template <auto operation>
constexpr auto Materials = OfPart<&C::materials, operation>;

/// Attaches something to a bind node by its hash. A warning about a missing one names the effect.
void Attach(C& character, engine::SceneObject* child, EAttachMode mode, int bone, engine::Vector3 offset,
            ActorInstance* followed, bool isOnPet, const EffectRow& effect) {
  // The named initializers have to keep the order in which the struct declares its members, or
  // this won't compile.
  character.effects().Attach(
      child,
      {.mode = mode, .bone = bone, .offset = offset, .followed = followed, .isOnPet = isOnPet, .row = effect.get()});
}
/// ... or by its name.
constexpr auto kAttachByName = [](C& character, engine::SceneObject* child, EAttachMode mode, Text bone,
                                  engine::Vector3 offset, ActorInstance* followed, bool isOnPet,
                                  const EffectRow& effect) {
  // Hashing here lets one C++ path serve both forms, as the nodes are found by hash from here on.
  Attach(character, child, mode, Game::Common::NameHash(bone), offset, followed, isOnPet, effect);
};
/// ... or by its place in EBindNode, which no hash is.
constexpr auto kAttachByNumber = [](C& character, engine::SceneObject* child, EAttachMode mode, int bone,
                                    engine::Vector3 offset, ActorInstance* followed, bool isOnPet,
                                    const EffectRow& effect) {
  constexpr auto& kNodes = Game::Common::GlobalDefine::BindNodeHashArray;
  // The signed size keeps the comparison right for negative numbers. If the array had 10 nodes, 3
  // would be replaced by the hash at place 3, while 10 or -5 would be taken as a hash already and
  // passed on unchanged.
  const bool isPlace = bone >= 0 && bone < std::ssize(kNodes);
  Attach(character, child, mode, isPlace ? kNodes[bone] : bone, offset, followed, isOnPet, effect);
};

}  // namespace

// Three forms of Play and one of Place share the name AttachFx and are told apart by their
// arguments. AddTo is bound directly and not through the roundShadow part. In AttachChild the type
// of the bone argument, text or number, picks the form, and WithDefaults lets a script leave out
// the effect row at the end.
void ExposeLooks(lua_State* lua) {
  Class<MaterialFadeData>(lua, "MaterialFadeData").Fields<&MaterialFadeData::totalTime>();
  Class<ProjectorShadow, engine::Component>(lua, "ProjectorShadow")
      .Methods<&ProjectorShadow::SetProjectorShadowEnable>();
  Class<C, EntityBase>(lua, "Game.Logic.Entity.CharacterEntity")
      .Methods<&C::ResetCharacterOutfit, &C::ResetChangeModel, &C::OnBlackShadow>()
      .Method<OfPart<&C::loadingBubble, &LoadingBubble::Show>>("ShowModelLoading")
      .Method<OfPart<&C::roundShadow, &RoundShadow::Show>>("OnBlackShadowInner")
      .Method<&RoundShadow::AddTo>("CreateBlackShadowInner")
      .Method<Materials<&M::Switch>>("SwitchShader")
      .Method<Materials<&M::Restore>>("RestoreMaterial")
      .Method<Materials<&M::Change>>("ChangeMaterial")
      .Method<Materials<&M::Revert>>("RevertMaterial")
      .Method<Materials<&M::Fade>>("EnterMaterialFade")
      .Method<Materials<&M::EndFade>>("ExitMaterialFade")
      .Method<Effects<Overload<Effect*(Text)>(&E::Play)>,
              Effects<Overload<Effect*(Text, EAttachMode, float)>(&E::Play)>,
              Effects<Overload<Effect*(Text, float, EAttachMode, float)>(&E::Play)>, Effects<&E::Place>>("AttachFx")
      .Method<Effects<&E::PlayOnModel>>("AttachFxAfterModelLoaded")
      .Method<Effects<&E::PlaceAttack>>("AttachAttackParticle")
      .Method<WithDefaults<kAttachByName, Empty{}>{}, WithDefaults<kAttachByNumber, Empty{}>{}>("AttachChild");
  // Adds nothing of its own; with C as its base, an artifact offers scripts what a character does.
  Class<ArtifactEntity, C>(lua, "Game.Logic.Entity.ArtifactEntity");
}

}  // namespace script
