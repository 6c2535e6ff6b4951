#include "script/config/sheet_types.h"

#include <algorithm>
#include <vector>

namespace Game::Config {

std::span<const script::RowType* const> BossSheets();
std::span<const script::RowType* const> BuffSheets();
std::span<const script::RowType* const> CinemaSheets();
std::span<const script::RowType* const> CollectingGameSheets();
std::span<const script::RowType* const> CrowdRunnerSheets();
std::span<const script::RowType* const> EffectSheets();
std::span<const script::RowType* const> FormationSheets();
std::span<const script::RowType* const> GeneralSheets();
std::span<const script::RowType* const> HeroSheets();
std::span<const script::RowType* const> HeroGrowthSheets();
std::span<const script::RowType* const> HeroOutfitSheets();
std::span<const script::RowType* const> JourneySheets();
std::span<const script::RowType* const> LanguageSheets();
std::span<const script::RowType* const> MapSheets();
std::span<const script::RowType* const> ModelSheets();
std::span<const script::RowType* const> MonsterSheets();
std::span<const script::RowType* const> PanelSheets();
std::span<const script::RowType* const> PinballSheets();
std::span<const script::RowType* const> SceneSheets();
std::span<const script::RowType* const> SkillSheets();
std::span<const script::RowType* const> SkillAnimationSheets();
std::span<const script::RowType* const> SoundSheets();

std::span<const script::RowType* const> RowTypes() {
  static const std::vector<const script::RowType*> types = [] {
    std::vector<const script::RowType*> all;
    for (const auto group : {BossSheets(),           BuffSheets(),       CinemaSheets(),     CollectingGameSheets(),
                             CrowdRunnerSheets(),    EffectSheets(),     FormationSheets(),  GeneralSheets(),
                             HeroSheets(),           HeroGrowthSheets(), HeroOutfitSheets(), JourneySheets(),
                             LanguageSheets(),       MapSheets(),        ModelSheets(),      MonsterSheets(),
                             PanelSheets(),          PinballSheets(),    SceneSheets(),      SkillSheets(),
                             SkillAnimationSheets(), SoundSheets()})
      all.insert(all.end(), group.begin(), group.end());
    std::ranges::sort(all, {}, &script::RowType::name);
    return all;
  }();
  return types;
}

const script::RowType* FindRowType(std::string_view name) {
  const auto types = RowTypes();
  const auto found = std::ranges::lower_bound(types, name, {}, &script::RowType::name);
  return found != types.end() && (*found)->name == name ? *found : nullptr;
}

}  // namespace Game::Config
