/*
 * Tests what hangs over fighters: health bars with their buff icons and words, a boss panel that
 * drains in layers, and bubbles. The tests change characters directly or push game events, let
 * time pass with Live, then read the widgets by their path. A bar is asked for by an event, and
 * its answer is taken from the shared heard record. Tests that read a bar therefore call OpenBars
 * first, which starts the listening and opens the panel. Bars are pooled, so several tests keep a
 * pointer to one and watch it pass to another fighter.
 */
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "entity/buff/buff_info.h"
#include "entity/buff/buff_manager.h"
#include "entity/buff/c_buff_icon_item.h"
#include "entity/buff/c_buff_icon_panel.h"
#include "fight/headinfo/c_boss_head_panel.h"
#include "fight/headinfo/head_bubbles.h"
#include "fight/headinfo/head_info_mgr.h"
#include "fight/headinfo/ui_head_info.h"
#include "fight/headinfo/ui_head_panel.h"
#include "tests/fight/headinfo/fixture.h"
#include "ui/effects/ui_particle_controller.h"
#include "ui/widgets/common_hp_bar.h"

namespace Game::Logic::Fight {
namespace {

using Entity::CharacterEntity;

class HeadInfos : public HeadUp {
 protected:
  // Listening starts before the panel opens, because InfoOf reads only what was heard. The wait
  // gives the fighters who are already there time to get their bars.
  void OpenBars() {
    Listen({Common::GEOnSendCharacterHeadObj});
    Open<UIHeadPanel>("phb_hpbar_panel");
    Live(1.1f);
  }
  /// What follows a fighter's head; null when nothing does.
  UIHeadInfo* InfoOf(int id) {
    // An earlier answer would otherwise pass for this one, and a fighter without a bar would seem
    // to have the last bar asked for.
    heard.last.clear();
    Push(Common::GEOnAskCharacterHeadObj, {id});
    return heard.last.empty() ? nullptr : heard.last[0].object<UIHeadInfo>();
  }
  template <class T>
  static T& Part(engine::Component& of, const char* path) {
    // Neither lookup is checked, so the path must exist in the template and its object must carry
    // a T.
    return *of.transform().Find(path)->object().template Get<T>();
  }
  static CBuffIconPanel& Icons(UIHeadInfo& info) { return Part<CBuffIconPanel>(info, "buffs"); }
  // The id names this one buff and templateId its row in ConfBuff, so two buffs of the same row
  // can be removed one by one. Thirty seconds outlast the tests; the short wait lets the bar take
  // notice.
  static void Put(CharacterEntity& character, int id, int templateId) {
    character.buffMgr()->InsertBuff(1, id, templateId, 30, 1);
    Live(0.15f);
  }
};

TEST_F(HeadInfos, HaveTheTemplateOfTheirKind) {
  using enum ECreatureType;
  // shown is nil at first, which counts as false, until the end of the test sets it.
  Run("GameDataMgr = {GuildRaidManager = {GetShowBossHeadInfo = function(self) return self.shown end}}");
  for (const std::string sheet : {"ConfBoss", "ConfSummerActivityBoss"}) {  // which the sample game does not have
    // A require of the sheet runs this function, which makes the global table that Row then fills.
    Run("package.preload['GameConfig/Data/" + sheet + "'] = function() " + sheet + " = {} return " + sheet + " end");
    Row(sheet, 2001, "model_id = 101, height = 2, radius = 1, scale = 1");
  }
  // The template depends on kind and side together: a hero has 0 among attackers and 1 among
  // defenders. -1 means that there is none.
  const struct {
    ECreatureType kind;
    EFightGroup group;
    int index;
  } cases[] = {{Hero, EFightGroup::ATTACKER, 0},      {Hero, EFightGroup::DEFENDER, 1},
               {Monster, EFightGroup::DEFENDER, 1},   {Monster_Elite, EFightGroup::DEFENDER, 2},
               {Boss, EFightGroup::DEFENDER, 2},      {TowerDefense, EFightGroup::DEFENDER, 3},
               {NPC, EFightGroup::NONE, -1},          {GuildBoss, EFightGroup::DEFENDER, 1},
               {SummerBoss, EFightGroup::DEFENDER, 1}};
  // The first case gets 21, so the guild boss, the eighth, is 28 and can be asked for again below.
  int id = 20;
  for (const auto& each : cases) {
    const CharacterEntity& character = Add(Record(++id, each.kind, each.group));
    EXPECT_EQ(HeadInfoMgr::GetHeadInfoIndex(&character), each.index) << "kind " << static_cast<int>(each.kind);
  }
  EXPECT_EQ(HeadInfoMgr::GetHeadInfoIndex(99), -1);
  Run("GameDataMgr.GuildRaidManager.shown = true");
  // The same guild boss had 1 before; once the raid shows its head info, the index falls to -1.
  EXPECT_EQ(HeadInfoMgr::GetHeadInfoIndex(28), -1);
}

TEST_F(HeadInfos, FollowHealthAndFightMode) {
  OpenBars();
  UIHeadInfo* const hero = InfoOf(1);
  ASSERT_TRUE(hero);
  EXPECT_FALSE(hero->object().activeSelf());
  Character(1).SetMode(Entity::ENTITY_MODE_FIGHT);
  EXPECT_TRUE(hero->object().activeSelf());
  // Taken before any frame passes, so a bar that is placed only by its next update would betray
  // itself by a jump.
  const engine::Vector3 first = hero->transform().position();
  Live(0.02f);
  EXPECT_LT((hero->transform().position() - first).Length(), 0.01f) << "it appears where it belongs";
  Character(1).UpdateHp(400, 0);
  EXPECT_FLOAT_EQ(Part<engine::UI::Slider>(*hero, "common_hp_bar").value(), 0.4f);
  EXPECT_EQ(Part<engine::UI::Sprite>(*hero, "common_hp_bar/fill").spriteName(), "frame_xuetiao_biglv");
  EXPECT_EQ(Part<engine::UI::Sprite>(*InfoOf(7), "common_hp_bar/fill").spriteName(), "frame_xuetiao_bighong");

  Live(0.05f);
  const float ahead = hero->transform().position().z;
  camera.transform().SetRotation(engine::Quaternion::Euler({0, 180, 0}));
  Live(0.05f);
  EXPECT_LT(hero->transform().position().z, ahead) << "it lies behind the camera now";
  Character(1).SetModes(Entity::ENTITY_MODE_NONE);
  EXPECT_FALSE(hero->object().activeSelf());
  // Coming back to life must not show the bar by itself, since the fight mode is gone.
  Character(1).Relive();
  Live(0.15f);
  EXPECT_FALSE(hero->object().activeSelf()) << "it comes back to life after the fight";
}

TEST_F(HeadInfos, AreBoundAnewNotTwice) {
  OpenBars();
  CharacterEntity& hero = Character(1);
  Put(hero, 50, 1);
  UIHeadInfo* const info = InfoOf(1);
  EXPECT_EQ(Icons(*info).GetShowBuffCount(), 1);
  // Both events name a fighter who already has a bar. The same object must answer for it, with one
  // icon and not two.
  Push(Common::GEAddHeadInfo, {1});
  Push(Common::GEUpdateHeadInfo, {1});
  EXPECT_EQ(InfoOf(1), info);
  EXPECT_EQ(Icons(*info).GetShowBuffCount(), 1);
  hero.buffMgr()->DeleteBuff(50);
  EXPECT_EQ(Icons(*info).GetShowBuffCount(), 0);
  QualityLevels::mHardWareLevel = QualityLevelType::Low;  // tells late of new ones
  // No wait follows as in Put, so the bar may be bound again, and read the buff, before the news
  // of it arrives. That late news must not add a second icon.
  hero.buffMgr()->InsertBuff(1, 51, 1, 30, 1);
  Push(Common::GEAddHeadInfo, {1});
  Live(0.2f);
  EXPECT_EQ(Icons(*info).GetShowBuffCount(), 1);

  // Removal frees the bar for the pool, and the next fighter must get this very object.
  entities().RemoveEntity(1);
  EXPECT_FALSE(InfoOf(1));
  Add(Record(2));
  Live(1.2f);
  EXPECT_EQ(InfoOf(2), info) << "an idle one serves the next";
}

TEST_F(HeadInfos, HideForBuffsThatWantIt) {
  Row("ConfBuff", 50, "keep_time = 3, performid = {}, hide_hp = 1");
  OpenBars();
  Character(1).SetMode(Entity::ENTITY_MODE_FIGHT);
  UIHeadInfo* const info = InfoOf(1);
  Put(Character(1), 9, 50);
  // Two buffs of one row hide the bar, so it may return only when the last of them ends, not at
  // the first removal.
  Put(Character(1), 10, 50);
  EXPECT_FALSE(info->object().activeSelf());
  Character(1).buffMgr()->DeleteBuff(9);
  EXPECT_FALSE(info->object().activeSelf()) << "the other one goes on";
  Character(1).buffMgr()->DeleteBuff(10);
  EXPECT_TRUE(info->object().activeSelf());
  Put(Character(1), 9, 50);
  // The end of a hiding buff must not bring back the bar of somebody who is dead.
  Character(1).SetCurrentStateId(ID::DEATH);
  Character(1).buffMgr()->DeleteBuff(9);
  EXPECT_FALSE(info->object().activeSelf());
}

TEST_F(HeadInfos, AnnounceBuffsOnlyOverWhoeverHasThem) {
  Row("ConfBuff", 50, "keep_time = 3, performid = {50}");
  Row("ConfBuffPerform", 50,
      "show_bigicon = 2, buff_word = 'Dizzy!', color_gradation_up = 'ffffff', color_gradation_down = 'ffffff', "
      "ui_effect = 'stars', ui_effect_type = 1");
  OpenBars();
  Character(1).SetMode(Entity::ENTITY_MODE_FIGHT);
  UIHeadInfo* const info = InfoOf(1);
  const engine::SceneObject& word = info->transform().Find("word")->object();
  auto& bar = Part<CommonHpBar>(*info, "common_hp_bar");
  bar.m_buffPerformUIParticleController = &bar.object().AddChild("effect").Add<UIParticleController>();
  Put(Character(1), 9, 50);
  const engine::SceneObject& stars = bar.transform().child(bar.transform().childCount() - 1).object();
  EXPECT_TRUE(word.active() && stars.active());
  // The word and the effect live inside the pooled bar. Unless they are switched off with their
  // owner, they would appear over the next fighter.
  entities().RemoveEntity(1);
  Add(Record(2)).SetMode(Entity::ENTITY_MODE_FIGHT);
  Live(1.2f);
  EXPECT_EQ(InfoOf(2), info);
  EXPECT_FALSE(word.active() || stars.active());
}

TEST_F(HeadInfos, ShowTheFirstBuffsOfTheirOrder) {
  OpenBars();
  CharacterEntity& hero = Character(1);
  hero.SetMode(Entity::ENTITY_MODE_FIGHT);
  CBuffIconPanel& icons = Icons(*InfoOf(1));
  // Gives the rounded x of each icon by buff id, with a dash for a buff that has no icon.
  const auto shown = [&] {
    std::string places;
    for (int id = 1; id <= 5; ++id) {
      const CBuffIconItem* const item = icons.GetBuffItem(id);
      places += item ? std::to_string(static_cast<int>(std::round(item->transform().localPosition.x))) + " " : "- ";
    }
    return places;
  };
  // By icon_sort: 3 (Thorns), 1 (Behind the Door), 7 (Mossy Shoes), 2 (Shield First), 8 (Toll Paid)
  int id = 0;
  for (const int buff : {3, 1, 7, 2, 8}) Put(hero, ++id, buff);
  EXPECT_EQ(icons.GetShowBuffCount(), 5);
  // The four places are 26 apart around the middle: -39, -13, 13 and 39. Ids 1 to 5 carry rows 3,
  // 1, 7, 2 and 8, so from the left stand rows 1, 2, 3 and 7. Row 8 has no place, though the count
  // above includes it.
  EXPECT_EQ(shown(), "13 -39 39 -13 - ");
  hero.buffMgr()->DeleteBuff(2);
  // Without row 1 the others move up, and row 8 takes the free place at 39.
  EXPECT_EQ(shown(), "-13 - 13 -39 39 ");

  Push(Common::GEAddHeadInfo, {1});  // in one frame: old icons leave no gaps
  EXPECT_EQ(shown(), "-13 - 13 -39 39 ");
}

TEST_F(HeadInfos, KeepTheIconOfARenewedBuffUntilItEnds) {
  Row("ConfBuff", 50, "keep_time = 30, performid = {50}");
  Row("ConfBuffPerform", 50, "icon = 'star'");
  OpenBars();
  // Six equal buffs compete for four places. If equals stay in the order they came, 5 moves in
  // when 2 ends, and 6 comes before 7 when 1 ends.
  for (int id = 1; id <= 6; ++id) Put(Character(1), id, 50);
  Character(1).buffMgr()->UpdateBuff(1, 1, 30, 1);
  Character(1).buffMgr()->DeleteBuff(2);
  EXPECT_TRUE(Icons(*InfoOf(1)).GetBuffItem(1));
  Put(Character(1), 7, 50);
  Character(1).buffMgr()->DeleteBuff(1);
  EXPECT_TRUE(Icons(*InfoOf(1)).GetBuffItem(6)) << "which had no place before";
}

TEST_F(HeadInfos, BossesDrainLayerByLayer) {
  CharacterEntity& boss = Add(Record(9, ECreatureType::Boss, EFightGroup::DEFENDER));
  auto& panel = Open<CBossHeadPanel>("boss_head_panel", {engine::Ptr(&boss)});
  engine::SceneObject& shaking = panel.transform().Find("top/place/shaking")->object();
  const auto text = [&](const char* name) {
    return shaking.transform().Find(name)->object().Get<engine::UI::Label>()->text();
  };
  const struct {
    int hp;
    const char* number;
    // Each layer holds 200 of the 1000 health. 500 is two full layers and half of the third, so x3
    // and 0.5; 1 is 1/200 of the last, so 0.005.
    float value;
  } cases[] = {{1000, "x5", 1}, {500, "x3", 0.5f}, {1, "x1", 0.005f}};
  for (const auto& each : cases) {
    boss.UpdateHp(each.hp, 0);
    Live(0.4f);
    EXPECT_EQ(text("layers"), each.number);
    EXPECT_NEAR(shaking.transform().Find("slider")->object().Get<engine::UI::Slider>()->value(), each.value, 1e-4f);
    EXPECT_EQ(text("health"), std::to_string(each.hp) + "/1000");
  }
  boss.UpdateHp(1000, 0);
  Live(0.15f);
  // Halfway through an even climb from 1 to 1000 the panel shows about 500, which lies in the
  // third layer.
  EXPECT_EQ(text("layers"), "x3") << "it follows within 0.3 seconds";

  Push(Common::GEShakeBossPanel);
  Live(0.1f);
  EXPECT_NE(shaking.transform().localPosition, engine::Vector3());
  Push(Common::GEWorldBossEndNotify);
  EXPECT_FALSE(entities().ExistEntity(9));
  // The boss is gone at once, but the panel is looked at only a frame later. Its shaking part must
  // be back at rest by then, or the next opening would start displaced.
  Frames(1);
  EXPECT_FALSE(Common::GameUIManager::GetInstance().IsPanelVisible("boss_head_panel"));
  EXPECT_EQ(shaking.transform().localPosition, engine::Vector3());
}

TEST_F(HeadInfos, BubblesStickToHeroesAndThings) {
  auto& parent = engine::UI::Root::current()->object();
  engine::SceneObject& speech = parent.AddChild("speech");
  // The object is already inactive when the component joins it, so the first call to show it has
  // to switch it on.
  speech.SetActive(false);
  auto& bubble = speech.Add<HeroBubbleItem>();
  bubble.ShowWithEntityId(1);
  EXPECT_TRUE(speech.active()) << "also the first time";
  Live(0.05f);
  const engine::Vector3 place = speech.transform().position();
  Character(1).SetPosition({3, 0, 0});
  Live(0.05f);
  EXPECT_GT(speech.transform().position().x, place.x);
  bubble.Hide();
  EXPECT_FALSE(speech.active());
  // Nobody has the id 99; the bubble appears all the same.
  bubble.ShowWithEntityId(99);
  EXPECT_TRUE(speech.active());

  engine::SceneObject& count = parent.AddChild("count");
  auto& crowd = count.Add<CountMasterBubble>();
  // This bubble is hidden as soon as it is added, and null gives it nothing to follow, so it stays
  // hidden.
  EXPECT_FALSE(count.active());
  crowd.Show(nullptr);
  EXPECT_FALSE(count.active());
  crowd.Show(&camera.object());
  EXPECT_TRUE(count.active());
}

}  // namespace
}  // namespace Game::Logic::Fight
