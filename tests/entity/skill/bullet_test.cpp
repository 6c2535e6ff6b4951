/*
 * Fires bullets of several kinds from one fighter at another and checks where they are and when
 * they report their end. Fire writes the configuration rows, starts a pooled bullet and has its
 * number added to a string when it finishes, so that string shows the order of the endings.
 * Bullets in flight are looked up by number in the BulletManager.
 */
#include "entity/skill/bullet.h"
#include "engine/clock.h"
#include "entity/skill/bullet_entity.h"
#include "entity/skill/bullet_manager.h"
#include "local_service/fighters/skill_action.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Skill {
namespace {

using Entity::BulletManager;
using Entity::CharacterEntity;
using Kind = LocalService::ESkillAttackType;

/// Two fighters stand 6 metres apart; bullets leave from the attacker's feet.
class Bullets : public Entity::Map {
 protected:
  Bullets() {
    Run("require 'GameConfig/Data/ConfEffect' ConfEffect.shot = {id = 'shot', attatch_mode = 0}"
        "ConfEffect.lob = {id = 'lob', attatch_mode = 0, effect_curve = 'none'}");
    Add(Record(1));
    Add(Record(7, ECreatureType::Monster, EFightGroup::DEFENDER));
  }

  /// Fires number `id`, which flies 12 metres a second.
  void Fire(int id, Kind kind, const std::string& effect = "shot", float speed = 12) {
    Row("ConfTriggerAnimation", id, "bullet_model = '" + effect + "'");
    Row("ConfAction", id,
        "range_element1 = 6, bullet_speed = " + std::to_string(speed) +
            ", bullet_type = " + std::to_string(static_cast<int>(kind)));
    auto* const bullet = Common::ClassObjPool<Bullet>::Get();
    bullet->Init(id, id, Character(1));
    // Set before Start, because a bullet that cannot fly already ends in there.
    bullet->OnFinishCallback = [this, id] { ended += std::to_string(id) + " "; };
    bullet->Start(7);
  }
  static bool Flies(int id) { return BulletManager::GetInstance().GetBullet(id) != nullptr; }
  // Only for a bullet that still flies, as the result of the lookup is not checked.
  static Vector3 Place(int id) { return BulletManager::GetInstance().GetBullet(id)->transform().position(); }

  std::string ended;
};

TEST_F(Bullets, FlyStraightOrAfterTheirTargetOrOutAndBack) {
  Fire(1, Kind::COLLISION_BULLET);
  Fire(2, Kind::BULLET);
  Fire(3, Kind::PING_PONG_BULLET);
  Live(0.25f);
  // 0.25 s at 12 metres a second is 3 metres, counted from the attacker at x = 1.
  for (const int id : {1, 2, 3}) EXPECT_NEAR(Place(id).x, 4, 0.01f) << id;
  Character(7).SetPosition({7, 0, 6});
  Live(0.3f);
  // After 0.55 s the straight bullet has passed its range of 6 metres, while the second one has
  // turned towards the target's new place.
  EXPECT_FALSE(Flies(1));
  EXPECT_TRUE(Flies(2));
  EXPECT_GT(Place(2).z, 2);
  Live(0.6f);
  // Out and back is 12 metres, or 1 s, so the third ends last.
  EXPECT_EQ(ended, "1 2 3 ");
}

TEST_F(Bullets, ReachWhereTheirTargetWasLast) {
  Fire(1, Kind::BULLET);
  Live(0.1f);
  entities().RemoveEntity(7);
  Live(0.3f);
  // After 0.4 s it has covered 4.8 of the 6 metres; the loss of the target must not end it early.
  EXPECT_TRUE(Flies(1));
  Live(0.2f);
  EXPECT_EQ(ended, "1 ");
}

TEST_F(Bullets, AlongACurveStandStillWithTheGame) {
  Fire(1, Kind::BULLET, "lob");
  Live(0.1f);
  engine::Clock::timeScale = 0;
  // One frame passes before the place is noted, so that the comparison starts with the clock
  // already standing still.
  Frames(1);
  const Vector3 place = Place(1);
  Live(1);
  EXPECT_EQ(Place(1), place);
  engine::Clock::timeScale = 1;
  Live(0.5f);
  EXPECT_EQ(ended, "1 ");
}

TEST_F(Bullets, EndAtOnceWhenTheyCannotFly) {
  Fire(1, Kind::PING_PONG_BULLET, "shot", 0);
  EXPECT_EQ(ended, "1 ");
  EXPECT_FALSE(Flies(1));

  Fire(2, Kind::BULLET);
  // The number is the key in the manager, so the first bullet is ended, and reports it, when the
  // second takes over.
  Fire(2, Kind::BULLET);  // takes the place of the first
  EXPECT_EQ(ended, "1 2 ");
  // There is no entity 99 to bounce to, which ends the bullet.
  BulletManager::GetInstance().GetBullet(2)->Bounce(99);
  EXPECT_EQ(ended, "1 2 2 ");
  EXPECT_FALSE(Flies(2));
  Fire(3, Kind::BULLET);
  BulletManager::GetInstance().Clear();  // tells nobody
  EXPECT_FALSE(Flies(3));
  EXPECT_EQ(ended, "1 2 2 ");

  Fire(4, Kind::BULLET, "unknown");  // and the attacker has no model yet that could send it
  EXPECT_EQ(ended, "1 2 2 4 ");
}

}  // namespace
}  // namespace Game::Logic::Skill
