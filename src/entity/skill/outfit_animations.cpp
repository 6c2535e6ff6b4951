/*
 * Finds the animation rows of a skill or trigger, exchanged for those of the outfit worn. The
 * overloads for a character reduce it to a model id and pass that to the overloads for a model,
 * which share one search.
 */
#include "entity/skill/outfit_animations.h"

#include "entity/character_entity.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"

namespace Game::Logic::Skill {
namespace {

template <class T, class Find>
script::Row<T> WithOutfit(int id, int outfitModelId, Find&& idOf) {
  const script::Row<T> row = script::FindRow<T>(id, false);
  if (!row || outfitModelId <= 0) return row;
  for (const auto& outfit : row->outfit_list()) {
    // The first entry for the model decides. If the row it names does not exist, the result is
    // null and not the plain row.
    if (outfit && outfit->model_id() == outfitModelId) return script::FindRow<T>(idOf(*outfit), false);
  }
  return row;
}
int OutfitModelId(const Entity::CharacterEntity* character) {
  // Clones count as dressed even without an outfit id; -1 makes the search return the plain row.
  return character && (character->heroOutfitId() > 0 || character->isOutfitClone) ? character->modelId() : -1;
}

}  // namespace

SkillAnimationRow GetSkillAnimationConfWithOutfit(int id, int outfitModelId) {
  return WithOutfit<Config::ConfSkillAnimation>(id, outfitModelId,
                                                [](const auto& outfit) { return outfit.skillanimation_id(); });
}
TriggerAnimationRow GetTriggerAnimationConfWithOutfit(int id, int outfitModelId) {
  return WithOutfit<Config::ConfTriggerAnimation>(id, outfitModelId,
                                                  [](const auto& outfit) { return outfit.triggeranimation_id(); });
}
SkillAnimationRow GetSkillAnimationConfWithOutfit(int id, const Entity::CharacterEntity* character) {
  return GetSkillAnimationConfWithOutfit(id, OutfitModelId(character));
}
TriggerAnimationRow GetTriggerAnimationConfWithOutfit(int id, const Entity::CharacterEntity* character) {
  return GetTriggerAnimationConfWithOutfit(id, OutfitModelId(character));
}

}  // namespace Game::Logic::Skill
