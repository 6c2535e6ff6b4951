/*
 * Plays short clips with constant or simple curves on one object and reads the result from its
 * local position. Each clip has its own number there, so the position tells which state is running
 * and how far it has come. The same clips are used through a controller with layers and
 * conditions, as plain states without a controller, and blended by a parameter. A small component
 * shows at the end that animated fields are announced.
 */
#include "engine/animation/animator.h"
#include "tests/support/world.h"

namespace engine {
namespace {

class AnimatorTest : public support::World {
 protected:
  AnimatorTest() {
    // The jump is left out, so it comes to an end and its transition without a condition can lead
    // back.
    for (AnimationClip* clip : {&idle_, &run_, &wave_}) clip->wrap = Wrap::Loop;
    // Along x, idle gives 1, run goes from 2 to 3 within a second, and jump gives 9. Only the
    // arm's wave moves y, so the two layers can be read apart.
    idle_.curves = {{"", "position.x", {{0, 1}}}, {"", "position.z", {{0, 0}}}};
    run_.curves = {{"", "position.x", {{0, 2}, {1, 3}}}};
    jump_.curves = {{"", "position.x", {{0, 9}}}};
    wave_.curves = {{"", "position.y", {{0, 5}}}};
    controller_.parameters = {{"speed"}, {"jump", AnimatorController::Kind::Trigger}};
    AnimatorController::Layer body{"Base", {}, {}, 1}, arm{"Arm", {}, {}, 0.5f};
    body.states = {{"idle", &idle_, {}, 1, {{"run", {{"speed", AnimatorController::Test::Greater, 0.5f}}, 0}}},
                   {"run", &run_, {}, 2, {{"idle", {{"speed", AnimatorController::Test::Less, 0.5f}}, 0}}},
                   {"jump", &jump_, {}, 1, {{"idle", {}, 0}}}};
    // Belongs to the layer and not to a state, so the trigger leads to the jump from whichever
    // state is running.
    body.transitions = {{"jump", {{"jump"}}, 0}};
    arm.states = {{"wave", &wave_}};
    controller_.layers = {body, arm};
    animator_ = &object_.Add<Animator>();
  }

  AnimationClip idle_, run_, jump_, wave_;
  AnimatorController controller_;
  SceneObject& object_ = Scene::Create("figure");
  Animator* animator_;
  // A reference, so it shows the place after every frame without being read anew.
  const Vector3& place_ = object_.transform().localPosition;
};

TEST_F(AnimatorTest, ParametersLeadFromStateToState) {
  animator_->controller = &controller_;
  Frames(2, 0.1f);
  EXPECT_EQ(place_.x, 1);
  EXPECT_NEAR(place_.y, 3.75f, 1e-3f);  // half of what is left, twice
  animator_->Set("speed", 1);
  // A quarter of a second at speed 2 is half of the clip, so x is halfway from 2 to 3.
  Frames(1, 0.25f);
  EXPECT_TRUE(animator_->IsCurrent("run") && animator_->IsCurrent("Base.run"));
  EXPECT_EQ(animator_->currentHash(), Animator::HashOf("Base.run"));
  EXPECT_NEAR(place_.x, 2.5f, 1e-5f);  // at double speed
  animator_->SetTrigger("jump");
  Frames(1, 0.1f);
  EXPECT_EQ(place_.x, 9);
  // Taking the transition uses up the trigger; otherwise the jump would start over and over.
  EXPECT_EQ(animator_->Get("jump"), 0);
  // The jump goes back to idle, and as speed is still 1, idle leads on to run.
  Frames(12, 0.1f);  // at its end it goes back, and on
  EXPECT_TRUE(animator_->IsCurrent("run"));
  animator_->Play("run", 0, 0.5f);
  // Evaluating with no time passed applies the pose that Play has chosen, without a frame moving
  // it on.
  animator_->Evaluate(0);
  EXPECT_NEAR(place_.x, 2.5f, 1e-5f);
  EXPECT_EQ(animator_->layerCount(), 2);
}

TEST_F(AnimatorTest, ClipsAreStatesWithoutAController) {
  animator_->Add(idle_, "idle");
  animator_->Add(jump_, "jump");
  animator_->Play("jump", 0, 0.5f);
  // A disabled animator can still be moved by hand, which keeps frames from adding time of their
  // own.
  animator_->SetEnabled(false);
  animator_->Evaluate(4);
  EXPECT_EQ(place_.x, 9);
  EXPECT_TRUE(animator_->IsPlaying("jump"));  // one is always on
  // The time started at a half and is not held at 1, although the clip does not loop and has long
  // ended.
  EXPECT_GT(animator_->current()->normalizedTime(), 4);
}

TEST_F(AnimatorTest, BlendsFollowTheirPlaces) {
  AnimatorController::State blend{"main"};
  blend.blends = {{&idle_, {-1, 0}}, {&jump_, {1, 0}}};
  controller_.layers = {{"Base", {blend}, {}, 1}};
  SceneObject& other = Scene::Create("other");
  Animator& animator = other.Add<Animator>();
  animator.controller = &controller_;
  // In the middle both clips count equally, so x is (1 + 9) / 2 = 5.
  for (const auto& [x, expected] : {std::pair{-1.0f, 1.0f}, {0.0f, 5.0f}, {1.0f, 9.0f}}) {
    animator.Set("x", x);
    Frames(1, 0.1f);
    EXPECT_NEAR(other.transform().localPosition.x, expected, 1e-3f);
  }
}

struct Billboard final : Component, Animated {
  float alpha = 1, shown = 1;
  void OnAnimated() override { shown = alpha; }
  // Makes alpha known by name to the curve "Billboard.alpha". As shown is not listed, it can
  // change only through OnAnimated.
  static void Fields(auto& self, auto&& field) { field("alpha", self.alpha); }
};

TEST_F(AnimatorTest, ComponentsHearThatTheirNumbersChanged) {
  AnimationClip fade;
  fade.curves = {{"", "Billboard.alpha", {{0, 0.25f}}}};
  const Billboard& screen = object_.Add<Billboard>();
  Animation& animation = object_.Add<Animation>();
  animation.Add(fade, "fade");
  animation.Play("fade");
  animation.Evaluate(0);
  // Would still be 1 if the number had been written without telling the component.
  EXPECT_EQ(screen.shown, 0.25f);
}

}  // namespace
}  // namespace engine
