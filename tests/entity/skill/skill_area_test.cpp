/*
 * Checks the marks that show on the ground where a skill will strike, first as bare shapes and
 * then around a hero. The shapes grow for duration, stay until totalTime, then call back and
 * disappear. In the Areas fixture a configuration row and SkillAttackAreaControl decide when the
 * circle shows, and the skill's cooldown and the hero's death govern it. The last test covers a
 * sector made of particles, which must remember its measures until its effect has loaded.
 */
#include "entity/skill/skill_area.h"
#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/skill/skill_area_particle.h"
#include "entity/skill/skill_attack_area_control.h"
#include "entity/skill/skill_manager.h"
#include "net/proto/scene_messages.h"
#include "render/effects/fan_range.h"
#include "render/effects/particle_manager.h"
#include "tests/support/client.h"

namespace Game::Logic::Skill {
namespace {

using engine::Scene;
using engine::SceneObject;
using engine::Vector3;

struct Shapes : support::World {};

TEST_F(Shapes, GrowAndDisappear) {
  int hidden = 0;
  const SkillAreaParams params{
      .position = {1, 0, 0}, .forward = engine::kRight, .height = 3, .width = 90, .duration = 1, .totalTime = 2};
  SceneObject& circle = Scene::Create("circle");
  circle.Add<SkillAreaCircle>().Show(params, [&] { ++hidden; });
  SceneObject& fan = Scene::Create("fan");
  FanRange& range = fan.Add<FanRange>();
  range.angles = {0, 0, 0, 0, 0};
  fan.Add<SkillAreaFan>().Show(params, [&] { ++hidden; });
  SceneObject& rect = Scene::Create("rect");
  SceneObject& head = rect.AddChild("head");
  SkillAreaRect& strip = rect.Add<SkillAreaRect>();
  strip.head = &head.transform();
  strip.Show(params, [&] { ++hidden; });

  // Ten frames of 0.05 are half of duration. The scale of 2 is midway between 1 and height = 3,
  // and the fan stands at 45 of its 90 degrees.
  Frames(10, 0.05f);
  EXPECT_NEAR(circle.transform().localScale.x, 2, 0.1f);
  EXPECT_NEAR(fan.transform().localScale.x, 2, 0.1f);
  EXPECT_EQ(fan.transform().localScale.y, 1);
  EXPECT_NEAR(range.GetAngle(), 45, 3);
  // Now 1.05 seconds have passed: fully grown, but not yet hidden, as totalTime is 2.
  Frames(11, 0.05f);
  EXPECT_NEAR(range.GetAngle(), 90, 1e-3f);
  EXPECT_EQ(rect.transform().localScale, (Vector3{90, 1, 1}));
  EXPECT_FLOAT_EQ(head.transform().localPosition.x, -2.25f);  // what is more than its own length
  EXPECT_EQ(hidden, 0);
  // This pointer turns empty when its object is destroyed, which shows that the shape is really
  // gone and not merely switched off.
  const engine::Ptr<SceneObject> last(&rect);
  // 42 frames in all make 2.1 seconds, past totalTime. The count of 3 means one call for each
  // shape.
  Frames(21, 0.05f);
  EXPECT_EQ(hidden, 3);
  EXPECT_FALSE(last);
}

/// A hero whose skill 100102 marks the ground around him.
struct Areas : support::Client {
  Areas() {
    Start();
    Run("require 'GameConfig/Data/ConfSkillAnimation' ConfSkillAnimation[100102] = {id = 100102, range = 1, "
        "range_element1 = 2, range_time = 0.4, duration = 0.2, range_effect_1 = 'area_circle'}");
    PBProto::PBEntity record;
    record.entity_id = 1;
    record.template_id = 1001;
    record.fight_group = 1;
    record.hp = record.max_hp = record.max_rage = record.rage = 100;
    record.run_speed = 4;
    // A failed cast would give a null pointer here, and the lines below would use it unchecked.
    // The record must therefore describe a character.
    hero = dynamic_cast<Entity::CharacterEntity*>(
        Entity::EntityManager::GetInstance().AddEntity(record, false, false, false));
    hero->SetModes(1);
    hero->rage().Set(100);
    hero->skills().AddAll({100102});
    SkillAttackAreaControl::GetInstance().RegisterData(*hero, 100102);
  }
  static SkillAreaCircle* Shown() { return Scene::FindComponent<SkillAreaCircle>(); }

  engine::Ptr<Entity::CharacterEntity> hero;
};

TEST_F(Areas, AppearShortlyBeforeTheSkillIsReady) {
  Frames(3, 0.05f);
  EXPECT_TRUE(Shown());  // it is ready at once
  // Twelve frames are 0.6 seconds, as much as range_time and duration together.
  Frames(12, 0.05f);
  EXPECT_FALSE(Shown());
  // A cooldown of one second. After 15 frames (0.75) there is no mark yet, after 17 (0.85) there
  // is, which fits a lead of duration = 0.2 before the skill is ready.
  hero->skills().manager()->ChangeSkillCDTime(100102, 1, 0);
  Frames(15, 0.05f);
  EXPECT_FALSE(Shown());
  Frames(2, 0.05f);
  ASSERT_TRUE(Shown());
  EXPECT_NEAR(Shown()->transform().position().y, hero->position.y + 0.1f, 1e-4f);
  hero->SetCurrentStateId(Entity::CharacterEntity::ID::DEATH);
  // A single frame, so the mark goes with the hero's death and does not wait for its own time to
  // end.
  Frames(1, 0.05f);
  EXPECT_FALSE(Shown());
}

TEST_F(Areas, OfParticlesKeepTheirShapeWhileTheyLoad) {
  SkillAreaParticle area;
  ASSERT_TRUE(area.Load("area_sector"));
  // Nothing is loaded yet when the angle and radii are set. Both must be kept and applied when the
  // effect arrives.
  area.SetAngle(120);
  area.ScaleSector(1, 4);
  FramesUntil([&] { return area.particle()->particleObj(); });
  SceneObject& effect = *area.particle()->particleObj();
  // The parts are addressed by their place in the effect, so the order of its children matters.
  const auto part = [&](std::size_t i) -> engine::Transform& { return effect.transform().child(i); };
  EXPECT_EQ(part(0).localScale, engine::kOne * 4);
  EXPECT_EQ(part(1).localScale, engine::kOne);
  // Part 3 is turned by half of the angle of 120. Part 2 disappears once the angle is a full
  // circle.
  EXPECT_NEAR(part(3).localEulerAngles().y, 60, 1e-3f);
  EXPECT_TRUE(part(2).object().activeSelf());
  const auto value = [&](std::size_t i, const char* name) {
    return part(i).object().GetBelow<engine::Renderer>(true)->material()->Get<engine::Vector4>(name).x;
  };
  EXPECT_EQ(value(0, "_Angle"), 120);
  EXPECT_EQ(value(2, "_MaxDistance"), 4);
  area.SetAngle(360);
  EXPECT_FALSE(part(2).object().activeSelf());
}

}  // namespace
}  // namespace Game::Logic::Skill
