/*
 * Checks the texts that rise above fighters' heads, in two halves. The first half gives actions to
 * HeadInfoMgr and reads the type, words and shield of the GEFloatText event that follows. The
 * second half pushes such events itself and looks at what the open head_name_panel makes of them:
 * where the texts stand, how they avoid each other, how many there are and when they go.
 * GELoadSceneEnd serves several tests as a way to clear the panel.
 */
#include "fight/headinfo/c_head_name_panel.h"
#include "fight/headinfo/head_info_mgr.h"
#include "fight/headinfo/ui_head_dynamic_info.h"
#include "tests/fight/headinfo/fixture.h"

namespace Game::Logic::Fight {
namespace {

class FloatTexts : public HeadUp {
 protected:
  /// The text that follows an action: its type, words and shield.
  std::string TextOf(PBProto::EFightActionType type, std::vector<int> numbers, int attacker) {
    // Emptied first, so that an action without a text gives "none" and not the text of the one
    // before. The test must have called Listen for GEFloatText, or each answer would be "none".
    heard.last.clear();
    HeadInfoMgr::GetInstance().Show(Act(type, std::move(numbers), 7, attacker));
    Live(0.15f);
    if (heard.last.empty()) return "none";
    EXPECT_EQ(heard.last[0].ToString(), "7");
    return heard.last[1].ToString() + " '" + heard.last[2].ToString() + "' " + heard.last[3].ToString();
  }
  // Goes past HeadInfoMgr: the arguments are fighter, type, words and shield, in the order in
  // which TextOf reads them.
  static void Say(int fighter, int type = 1) { Push(Common::GEFloatText, {fighter, type, "-100", 0}); }
  // The push by later texts sits on the child "above", apart from DynamicPosY, so it can be
  // measured on its own.
  static float PushedUp(const UIHeadDynamicInfo& text) { return text.transform().Find("above")->localPosition.y; }
};

TEST_F(FloatTexts, SayWhatAnActionMeantForItsSide) {
  // The side and kind of the attacker choose the type: the same 250 damage is 1 from the hero, 8
  // from the enemy and 20 from the artifact. An attacker who does not exist counts like the hero.
  constexpr int kHero = 1, kArtifact = 2, kTower = 3, kEnemy = 7, kEnemyArtifact = 8, kNobody = 99;
  Add(Record(kArtifact, ECreatureType::Artifact));
  Add(Record(kEnemyArtifact, ECreatureType::Artifact, EFightGroup::DEFENDER));
  Add(Record(kTower, ECreatureType::TowerDefense, EFightGroup::DEFENDER));  // the player's: towers defend
  Listen({Common::GEFloatText});
  const struct {
    PBProto::EFightActionType type;
    // Which numbers matter depends on the action. For a blow the first is the damage, the fourth
    // and sixth change the type, and the fifth is the shield: {250, 0, 0, 2, 40} from the hero
    // gives "18 '-250' 40". A revival takes the third, so {1, 2, 300} gives '+300'. Without damage
    // there is no text, yet a change of energy by 0 may have one.
    std::vector<int> numbers;
    int attacker;
    const char* text;
  } cases[] = {
      {FIGHT_ACTION_HURT, {250}, kHero, "1 '-250' 0"},
      {FIGHT_ACTION_HURT, {250}, kEnemy, "8 '-250' 0"},
      {FIGHT_ACTION_HURT, {250}, kTower, "1 '-250' 0"},
      {FIGHT_ACTION_HURT, {250}, kNobody, "1 '-250' 0"},
      {FIGHT_ACTION_HURT, {250}, kArtifact, "20 '-250' 0"},
      {FIGHT_ACTION_HURT, {250, 0, 0, 1}, kEnemy, "10 '-250' 0"},
      {FIGHT_ACTION_HURT, {250, 0, 0, 2}, kHero, "2 '-250' 0"},
      {FIGHT_ACTION_HURT, {250, 0, 0, 2}, kArtifact, "21 '-250' 0"},
      {FIGHT_ACTION_HURT, {250, 0, 0, 2}, kEnemyArtifact, "23 '-250' 0"},
      {FIGHT_ACTION_HURT, {250, 0, 0, 3, 0, 2}, kEnemy, "29 '-250' 0"},
      {FIGHT_ACTION_HURT, {250, 0, 0, 3, 0, 1}, kEnemy, "8 '-250' 0"},
      {FIGHT_ACTION_HURT, {250, 0, 0, 2, 40}, kHero, "18 '-250' 40"},
      {FIGHT_ACTION_HURT, {0}, kHero, "none"},
      {FIGHT_ACTION_HURT, {}, kHero, "none"},
      {FIGHT_ACTION_CURE, {250}, kHero, "5 '+250' 0"},
      {FIGHT_ACTION_RELIVE, {1, 2, 300}, kEnemy, "12 '+300' 0"},
      {FIGHT_ACTION_SUCK_HP, {50}, kEnemyArtifact, "25 '+50' 0"},
      {FIGHT_ACTION_DODGE, {}, kHero, "4 '' 0"},
      {FIGHT_ACTION_BACK_DAMAGE, {30}, kEnemy, "13 '-30' 0"},
      {FIGHT_CHANGE_ENERGY, {1, 3}, kHero, "15 '3' 0"},
      {FIGHT_CHANGE_ENERGY, {1, 0}, kEnemy, "16 '0' 0"},
      {FIGHT_CHANGE_ENERGY, {2, 3}, kEnemy, "17 '3' 0"},
      {FIGHT_CHANGE_ENERGY, {2, 0}, kHero, "none"},
      {FIGHT_IMMUNE, {}, kEnemy, "31 '' 0"},
      {FIGHT_ACTION_DEAD, {5}, kHero, "none"},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(TextOf(each.type, each.numbers, each.attacker), each.text)
        << "type " << static_cast<int>(each.type) << ", attacker " << each.attacker;
  }
}

TEST_F(FloatTexts, AreLeftOutForActionsThatTheSheetNames) {
  // Row 15 is the type this change of energy would get. The action's third number is looked up in
  // the list, so 5 is left out and 6 is shown.
  Run("require 'GameConfig/Data/ConfHeadInfo' ConfHeadInfo[15].prohibit_action = {5, 9}");
  Listen({Common::GEFloatText});
  EXPECT_EQ(TextOf(FIGHT_CHANGE_ENERGY, {1, 3, 5}, 1), "none");
  EXPECT_EQ(TextOf(FIGHT_CHANGE_ENERGY, {1, 3, 6}, 1), "15 '3' 0");
}

TEST_F(FloatTexts, MakeRoomForLaterOnesOfTheSameFighter) {
  auto& panel = Open<CHeadNamePanel>("head_name_panel");
  // Three texts for 7 with one for 1 in between. The newest stays at 0 and pushes the older ones
  // of its own fighter further up, to 80 at most.
  Say(7), Say(1), Say(7), Say(7);
  const auto& texts = panel.shownTexts();
  ASSERT_EQ(texts.size(), 4u);
  EXPECT_EQ(PushedUp(*texts[3]), 0);
  EXPECT_GT(PushedUp(*texts[2]), 0);
  EXPECT_GT(PushedUp(*texts[0]), PushedUp(*texts[2]));
  EXPECT_LE(PushedUp(*texts[0]), 80);
  EXPECT_EQ(PushedUp(*texts[1]), 0) << "of another fighter";

  Push(Common::GELoadSceneEnd);
  Say(7), Live(0.1f), Say(7);
  // The first text had a lead of 0.1 s. Their distance must stay above 24 in each of the five
  // frames, although the second one is rising towards it.
  for (int step = 0; step < 5; ++step) {  // the second one catches up
    Live(0.05f);
    EXPECT_GT(texts.at(0)->DynamicPosY() - texts.at(1)->DynamicPosY(), 24);
  }
}

TEST_F(FloatTexts, StepAsideForThoseOfANeighbour) {
  auto& panel = Open<CHeadNamePanel>("head_name_panel");
  const auto place = [&](std::size_t text) { return panel.shownTexts().at(text)->transform().localPosition.x; };
  Entity::CharacterEntity& neighbour = Add(Record(2));
  neighbour.SetPosition({5, 0, 0});
  Say(1), Say(2);
  const float apart = place(1) - place(0);
  // Clears the panel, so that indexes 0 and 1 mean the new pair.
  Push(Common::GELoadSceneEnd);
  // At 0.05 apart the two texts would nearly cover each other, so they must be moved more than 40
  // apart. They still have to be closer than the first pair, which shows that the shift is small.
  neighbour.SetPosition(Character(1).position + Vector3{0.05f, 0, 0});
  Say(1), Say(2);
  EXPECT_GT(std::abs(place(1) - place(0)), 40);
  EXPECT_LT(std::abs(place(1) - place(0)), std::abs(apart));
}

TEST_F(FloatTexts, KeepTheirWholeWayOnTheScreen) {
  auto& panel = Open<CHeadNamePanel>("head_name_panel");
  auto& fighter = Character(7);
  const auto stand = [&](float up, float ahead) {
    fighter.SetPosition(camera.transform().position() + Vector3{0, up, ahead});
  };
  const auto headSeen = [&] { return engine::Camera::main()->WorldToViewport(fighter.headInfoPos()).y; };
  float up = 5;
  // Lowers the fighter by 0.1 at a time until its head is at 0.99 of the screen's height or less.
  // The bound of -9 ends the search should that not happen.
  for (stand(up, 10); headSeen() > 0.99f && up > -9;) stand(up -= 0.1f, 10);  // the head is just below the upper edge
  for (int i = 0; i < 12; ++i) {
    Say(7), Live(0.1f);
    for (const auto& text : panel.shownTexts()) {
      // Base and rise together give the height of the text, which may not pass the upper edge at
      // 360 at any moment of its way.
      EXPECT_LE(text->transform().localPosition.y + text->DynamicPosY(), 360);
    }
  }
  // Whoever is out of sight has the text put beyond the upper edge. Behind the camera is a case of
  // its own, because projected points there can seem to lie on the screen.
  for (const auto& [above, ahead] : {std::pair(5.0f, 10.0f), {-5.0f, -5.0f}}) {  // far above, and behind
    stand(above, ahead);
    Say(7);
    EXPECT_GT(panel.shownTexts().back()->transform().localPosition.y, 360) << "of somebody who is not seen";
  }
}

TEST_F(FloatTexts, AreAtMostThirtyAndServeAgain) {
  auto& panel = Open<CHeadNamePanel>("head_name_panel");
  for (int i = 0; i < 40; ++i) Say(7);
  EXPECT_EQ(panel.shownTexts().size(), 30u);
  // Both are noted while they are shown, as the list is empty once the 3 s are over.
  const engine::Ptr<UIHeadDynamicInfo> first = panel.shownTexts()[0], second = panel.shownTexts()[1];
  Live(3);
  EXPECT_TRUE(panel.shownTexts().empty());

  // Texts that have run out wait to be used again. Two of them are destroyed meanwhile, and the
  // next forty calls must still bring thirty texts to the screen.
  for (const auto& text : {first, second}) text->object().Destroy();  // an idle one that is gone costs nothing
  Frames(1);
  for (int i = 0; i < 40; ++i) Say(7);
  EXPECT_EQ(panel.shownTexts().size(), 30u);
}

// Loading a map and closing the panel both clear the texts at once. One that comes while the panel
// is closed is dropped and must not turn up when it opens again.
TEST_F(FloatTexts, GoWithTheirPanelAndTheirMap) {
  auto& panel = Open<CHeadNamePanel>("head_name_panel");
  Say(7);
  Push(Common::GELoadSceneEnd);
  EXPECT_TRUE(panel.shownTexts().empty());
  Say(7);
  auto& panels = Common::GameUIManager::GetInstance();
  panels.OpenPanel("head_name_panel", false);
  EXPECT_TRUE(panel.shownTexts().empty());
  Say(7);  // nobody sees it
  panels.OpenPanel("head_name_panel", true);
  Frames(1);
  EXPECT_TRUE(panel.shownTexts().empty());
}

}  // namespace
}  // namespace Game::Logic::Fight
