/*
 * Creates a figure for every hero and monster in the ConfHero table and checks that it can play
 * the animations its states and skills name, and has the render nodes and bones that are looked up
 * by hash. The names come from the configuration tables, and the same list is used to create a
 * figure and later to try it. All figures load side by side before the first is tried.
 */
#include "common/settings/global_define.h"
#include "entity/fight_object_behaviour.h"
#include "entity/view/actor_manager.h"
#include "resources/assets/loader_status.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "tests/support/client.h"

namespace {

using namespace Game;
using Logic::Entity::ActorInstance;
using script::FindRow;
using Figures = support::Client;

/// What its states and skills play.
std::vector<std::string> AnimationsOf(const Config::ConfHero& hero) {
  std::vector<std::string> names;
  for (const auto& state : FindRow<Config::ConfFSMInfo>(hero.fsminfo_id())->state_list()) {
    names.push_back(state->animation());
  }
  for (const int skill : {hero.skill_normal(), hero.skill_active()}) {
    // Without its second argument this lookup would not be told that the row may be absent; such a
    // skill simply adds no names.
    const auto row = FindRow<Config::ConfSkillAnimation>(skill, false);
    if (!row) continue;
    names.push_back(row->skill_action());
    for (const auto& step : row->action_list()) names.push_back(step->action_seq());
  }
  // A state or step may name no animation; an empty name would fail the check for a clip.
  std::erase(names, "");
  return names;
}

TEST_F(Figures, OfAllHeroesAndMonstersHaveWhatFightsAskOfThem) {
  Start();
  std::vector<std::pair<std::shared_ptr<const Config::ConfHero>, ActorInstance*>> all;
  const auto heroes = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfHero");
  for (const int id : heroes->GetIntKeys()) {
    const auto hero = FindRow<Config::ConfHero>(id);
    all.emplace_back(hero, Logic::Entity::ActorManager::GetInstance().CreateActorInstance(
                               hero->model_id(), AnimationsOf(*hero), true, Common::EPriorityLevel::Urgent));
  }
  // An empty list would count as ready and pass every loop below, so a minimum is demanded first.
  ASSERT_GE(all.size(), 11u);
  FramesUntil([&] { return std::ranges::all_of(all, [](const auto& each) { return each.second->IsReady(); }); });
  for (const auto& [hero, figure] : all) {
    for (const std::string& animation : AnimationsOf(*hero)) {
      figure->PlayAnimation(animation);
      EXPECT_TRUE(figure->GetCurrentAnimationClip()) << hero->name() << " cannot " << animation;
    }
    EXPECT_GT(figure->fightObjectBehaviour()->GetRenderNodeCount(), 0);
    for (const int node : Common::GlobalDefine::BindNodeHashArray) {
      EXPECT_TRUE(figure->GetBoneByNameHash(node, false)) << hero->name();
    }
  }
}

}  // namespace
