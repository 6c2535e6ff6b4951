/*
 * Hands the functions that list row types to the core as one constant. They are declared here by
 * hand, with Sheets as their return type, so no sheet header is needed; the constant keeps the
 * functions themselves and calls none.
 */
#include "core/module.h"

namespace Game::Config {
core::Module::Sheets BossSheets(), BuffSheets(), CinemaSheets(), CrowdRunnerSheets(), EffectSheets(),
    ExplorationSheets(), FormationSheets(), GeneralSheets(), HeroSheets(), HeroGrowthSheets(), HeroOutfitSheets(),
    LanguageSheets(), MapSheets(), ModelSheets(), MonsterSheets(), PanelSheets(), PinballSheets(), SceneSheets(),
    SkillSheets(), SkillAnimationSheets(), SoundSheets();
}  // namespace Game::Config

using namespace Game::Config;

// Without extern a const at this level would be visible in this file alone.
extern const core::Module script_config_module{
    .sheets = {BossSheets,        BuffSheets,      CinemaSheets,  CrowdRunnerSheets, EffectSheets,
               ExplorationSheets, FormationSheets, GeneralSheets, HeroSheets,        HeroGrowthSheets,
               HeroOutfitSheets,  LanguageSheets,  MapSheets,     ModelSheets,       MonsterSheets,
               PanelSheets,       PinballSheets,   SceneSheets,   SkillSheets,       SkillAnimationSheets,
               SoundSheets}};
