/*
 * Puts the look of a buff on its carrier and takes it off again. SwitchModel goes through the
 * perform rows of the buff and handles model parts, materials and animations for each, in the
 * direction that begin gives. Parts and animations are passed on directly, while materials go
 * through an asynchronous load first.
 */
#include "engine/graphics/shader.h"
#include "entity/actor_instance.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/character_materials.h"
#include "resources/assets/asset_manager.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

// What a buff changes about the look of its carrier, apart from effects.
namespace Game::Logic::Buff {
namespace {

using Entity::ActorInstance;
using Entity::CharacterEntity;

// At the end both lists are turned round: opened nodes are hidden and closed ones shown, whatever
// they were before the buff.
void SwitchParts(ActorInstance& actor, const Config::ConfBuffPerform& perform, bool begin) {
  for (const auto& part : perform.node_open_list()) {
    if (part) actor.SetActiveChild(part->node(), begin);
  }
  for (const auto& part : perform.node_close_list()) {
    if (part) actor.SetActiveChild(part->node(), !begin);
  }
}

void ReplaceMaterials(const BuffInfo& buff, CharacterEntity& character, const Config::ConfBuffPerform& perform) {
  for (const auto& part : perform.material_list()) {
    if (!part) continue;
    // The buff may end while the material loads. The pointers are tested on arrival, since Revert
    // has run by then and nothing would take a late material off again.
    const auto putOn = [buff = engine::Ptr(&buff), carrier = engine::Ptr(&character), name = part->replace_material()](
                           const std::string&, engine::Object* asset) {
      auto* const material = dynamic_cast<engine::Material*>(asset);
      if (buff && carrier && material) carrier->materials().Change(name, material);
    };
    Common::AssetManager::GetInstance().LoadAsync(part->material_path(), putOn);
  }
}

void SwitchAnimations(CharacterEntity& character, const Config::ConfBuffPerform& perform, bool begin) {
  std::map<CharacterEntity::ID, std::string> animations;
  for (const auto& state : perform.replace_animation_list()) {
    // Only the start fills the map; at the end Replace gets it empty.
    if (state && begin) {
      animations[static_cast<CharacterEntity::ID>(state->replace_state_id())] = state->replace_animation();
    }
  }
  character.animations().Replace(begin, std::move(animations));
}

}  // namespace

void BuffManager::SwitchModel(const BuffInfo& buff, const ConfBuff& row, bool begin) {
  for (const int id : row.performid()) {
    const auto perform = script::FindRow<Config::ConfBuffPerform>(id, false);
    if (!perform || !character_) continue;
    if (ActorInstance* const actor = character_->actorInstance()) SwitchParts(*actor, *perform, begin);
    if (begin) {
      ReplaceMaterials(buff, *character_, *perform);
    } else if (!perform->material_list().empty()) {
      // A buff without materials does not get here, so its end leaves those of other buffs on.
      character_->materials().Revert();
    }
    if (!perform->replace_animation_list().empty()) SwitchAnimations(*character_, *perform, begin);
  }
}

}  // namespace Game::Logic::Buff
