/*
 * Drives the car minigame on two levels. The Yard tests build a bare scene with one vehicle and
 * call the controller's setters directly, so only physics and controller take part. The Downhill
 * tests enter the real game: keys and mouse go in through the player, Lua run by Run and Ask
 * prepares or reads the table of the fair, and CrashCarController::instance shows what reached the
 * car. Nothing moves between calls of Frames, Until or Click, so most expectations follow some
 * frames.
 */
#include "engine/physics/physics.h"
#include "engine/physics/vehicle.h"
#include "minigames/car/basic_input.h"
#include "minigames/car/crash_car_controller.h"
#include "render/sound/sound_manager.h"
#include "tests/minigames/fairground.h"

namespace Game::Logic::CrashCar {
namespace {

using engine::Scene;
using engine::SceneObject;
using engine::Vector3;

/// A vehicle of four wheels on level ground.
class Yard : public support::World {
 protected:
  Yard() {
    SceneObject& ground = Scene::Create("ground");
    ground.Add<engine::Collider>().size = {400, 2, 400};
    // The box is 2 high with its centre 1 below zero, so its top lies at y = 0, the level against
    // which the tests measure heights.
    ground.transform().localPosition = {0, -1, 0};
    SceneObject& car = Scene::Create("car");
    car.SetActive(false);
    car.Add<engine::Body>().mass = 4;
    auto& hull = car.Add<engine::Collider>();
    hull.center = {0, 0.7f, 0}, hull.size = {1.6f, 0.4f, 3};
    auto& vehicle = car.Add<engine::Vehicle>();
    for (const float x : {-0.9f, 0.9f}) {
      // The two flags divide the wheels by axle: the pair at z = 1 gets true and false, the pair
      // at z = -1 false and true.
      for (const float z : {-1.0f, 1.0f}) vehicle.wheels.push_back({{x, 0.4f, z}, 0.4f, z > 0, z < 0, nullptr});
    }
    car.Add<BasicInput>();
    game = &Scene::Create("game").Add<CrashCarController>();
    game->carMode = &Scene::Create("car mode");
    // Index 0 is the one usable entry. The null at index 1 lets a test ask for a car that is
    // listed but not there.
    game->carPerfab = {&car, nullptr};
    game->levelRoot = &Scene::Create("level");
  }
  // Input is shared by the whole process, so what one test leaves pressed would reach the next.
  ~Yard() override { engine::Input::Clear(); }

  // Can be called again within a test, also after a loss: clearing comes first, so that isLose and
  // the former car do not carry over. The lose value is a height, here 5 below the ground.
  void Spawn(int mode = CrashCarController::Car) {
    game->Clear();
    game->SetMode(mode);
    game->SetLoseValue(-5);
    game->SpawnCar(0, {0, 0.1f, 0}, {});
    game->SetInputEnabled(true);
  }
  // Looks up the current car at each call, so it needs a Spawn before it.
  Vector3 place() const { return game->curCar()->transform().position(); }

  engine::Ptr<CrashCarController> game;
};

TEST_F(Yard, AVehicleGoesWhereItsButtonsSay) {
  Spawn();
  // The car starts 0.1 above the ground and first has to settle on its wheels.
  Frames(20);
  EXPECT_NEAR(place().y, 0, 0.15f);
  game->SetAccele(1);
  Frames(40);
  EXPECT_GT(place().z, 5);
  EXPECT_NEAR(place().x, 0, 0.1f);
  game->SetRight(1);
  Frames(30);
  EXPECT_GT(place().x, 0.5f);
  const float x = place().x;
  // The right button is still down here. Left takes negative values, so -1 is a full press. The
  // car carries on to the right for a while, hence the wide limit for x; the nose is the stricter
  // check, as a forward x of 0.5 means 30 degrees to the right.
  game->SetLeft(-1);  // left wins
  Frames(80);
  EXPECT_LT(place().x, x + 20);
  EXPECT_LT(game->curCar()->transform().forward().x, 0.5f);
  game->SetAccele(0), game->SetBrake(1);
  Frames(100);
  EXPECT_LT(game->GetSpeed(), 0.3f);
}

TEST_F(Yard, ButtonsCountFromATenthOn) {
  game->SetAccele(1);
  EXPECT_FALSE(game->isAcclePress) << "there is no vehicle";
  Spawn();
  // NaN is false in every ordered comparison, so a check written as "not below a tenth" would let
  // it count as pressed.
  for (const auto& [value, counts] : {std::pair{0.1f, true}, {0.09f, false}, {-1.0f, false}, {NAN, false}}) {
    // Left gets the negated value, so the row with -1 hands it +1, which must not count as left.
    game->SetAccele(value), game->SetBrake(value), game->SetRight(value), game->SetLeft(-value);
    EXPECT_EQ(game->isAcclePress, counts) << value;
    EXPECT_TRUE(game->isBrakePress == counts && game->isRightPress == counts && game->isLeftPress == counts) << value;
  }
  // The expected state flips with each row, so a call of SetMode that did nothing would show.
  for (const auto& [mode, shown] : {std::pair{0, true}, {2, false}, {1, true}, {-1, false}}) {
    game->SetMode(mode);
    EXPECT_EQ(game->carMode->activeSelf(), shown) << mode;
  }
  // A negative index, the null entry, the first index past the end and a huge one: each must leave
  // the car from Spawn in place.
  for (const int index : {-1, 1, 2, 1 << 30}) game->SpawnCar(index, {}, {});
  EXPECT_TRUE(game->curCar());
}

TEST_F(Yard, IsLostByFallingLyingAndStanding) {
  Spawn();
  Frames(220);
  EXPECT_FALSE(game->isLose) << "it has not started";
  // A short push starts the ride, and only from then on does standing count. The limit lies
  // between 150 and 230 frames after the brake, while the 220 frames before the push cost nothing.
  game->SetAccele(1);
  Frames(3);
  game->SetAccele(0), game->SetBrake(1);
  Frames(150);
  EXPECT_FALSE(game->isLose);
  Frames(80);
  EXPECT_TRUE(game->isLose) << "ten seconds in one place";

  for (const int mode : {CrashCarController::Motor, CrashCarController::Car}) {
    Spawn(mode);
    // Turned onto its back and lifted a little, so that it lands lying. The loss needs more than
    // 50 frames of this and comes within 80, too early for standing still to be the cause.
    game->curCar()->transform().SetLocalEulerAngles({0, 0, 180});
    game->curCar()->transform().localPosition = {0, 1.2f, 0};
    Frames(50);
    EXPECT_FALSE(game->isLose);
    Frames(30);
    EXPECT_EQ(game->isLose, mode == CrashCarController::Motor) << "only riders fall";
  }
  Spawn();
  // One below the lose value of -5, where a single frame is enough.
  game->curCar()->transform().localPosition = {0, -6, 0};
  Frames(1);
  EXPECT_TRUE(game->isLose);
}

/// The hills of the sample game, with the keys of a keyboard or with one mouse.
class Downhill : public support::Fairground {
 protected:
  void Hold(SDL_Keycode key, bool down) {
    // Sends an event only when the state changes. A key not seen before reads as up, so letting go
    // of it sends nothing.
    if (held_[key] != down) player.Key(key, held_[key] = down);
  }
  /// The mouse holds one arrow of the screen at a time.
  void PointAt(int side) {
    if (side == side_) return;
    // Reads side_ when called, not when defined. The release must therefore come before side_ is
    // reset, and the press after it is set.
    const auto arrow = [this] { return PlaceOf("car_panel", side_ < 0 ? "lower_left/Left" : "lower_left/Right"); };
    // Changing sides takes two calls: with Left held, PointAt(1) only releases it, and the call in
    // the next frame presses Right.
    if (side_ != 0) {
      player.Release(arrow().x, arrow().y);
      side_ = 0;
    } else {
      side_ = side;
      player.Press(arrow().x, arrow().y);
    }
  }
  // Steers towards the point of the way that lies 7 ahead, until the result opens or 6000 frames
  // (120 seconds) are over. Each pair is z first, then x. With the mouse there is one push at the
  // start and then only steering; with keys the speed is held as well.
  void Follow(const std::vector<std::pair<float, float>>& way, bool hasMouse) {
    if (hasMouse) Click("car_panel", "lower_right/Push");
    for (int frame = 0; frame < 6000 && !IsOpen("fair_result_panel"); ++frame) {
      const SceneObject* const car = CrashCarController::instance->curCar();
      const bool isOver = Ask<bool>("Fair.table.isOver");
      if (car && !isOver) {
        const Vector3 at = car->transform().position();
        const float ahead = at.z + 7;
        const auto next = std::ranges::find_if(way, [&](const auto& point) { return point.first > ahead; });
        float x = next == way.end() ? way.back().second : next->second;
        // Between two points x is interpolated: on the first hill at z = 14, ahead is 21, halfway
        // from {16, 0} to {26, 1.4}, which gives 0.7. Before the first point and past the last,
        // the x of that point holds.
        if (next != way.begin() && next != way.end()) {
          const auto& before = *std::prev(next);
          x = engine::Lerp(before.second, x, (ahead - before.first) / (next->first - before.first));
        }
        // The sideways share of the wanted direction minus that of the present one. With x = 0.7,
        // the car at 0 and pointing straight, it is 0.1, so it steers right; within 0.04 it steers
        // neither way, which keeps it from flickering between the sides.
        const float turn = (x - at.x) / 7 - car->transform().forward().x;
        if (hasMouse) {
          PointAt(turn < -0.04f ? -1 : turn > 0.04f ? 1 : 0);
        } else {
          Hold('a', turn < -0.04f), Hold('d', turn > 0.04f);
          // Between 12 and 15 neither key is down and the car rolls.
          Hold('w', CrashCarController::instance->GetSpeed() < 12);
          Hold('s', CrashCarController::instance->GetSpeed() > 15);
        }
      }
      Frames(1, 0.02f);
    }
    // The next ride must not begin with a key or an arrow still held.
    for (const SDL_Keycode key : {'a', 'd', 'w', 's'}) Hold(key, false);
    PointAt(0);
  }

 private:
  int side_ = 0;  // -1 is left
  std::map<SDL_Keycode, bool> held_;
};

TEST_F(Downhill, EveryHillEndsAtTheFair) {
  const std::vector<std::pair<float, float>> ways[] = {
      {{2, 0}, {16, 0}, {26, 1.4f}, {40, 3.2f}, {50, 1.6f}, {64, -1.6f}, {76, -2}},
      {{4, 0}, {18, 0}, {30, 3}, {42, 3}, {54, -2}, {68, -2}, {80, -6}, {94, -6}, {106, -4}},
      {{4, 0}, {20, 0}, {32, -4}, {46, -4}, {58, 3}, {72, 3}, {84, -2}, {98, -2}, {110, 3}}};
  Enter("Car");
  for (int ride = 0; ride < 6; ++ride) {
    // Each hill is ridden twice, first with keys and then with the mouse: rides 0 and 1 are level
    // 1, rides 4 and 5 level 3.
    const int level = ride / 2 + 1;
    SCOPED_TRACE(ride);
    Run("Player.fair.levels = {} Fair.Play('Car', " + std::to_string(level) + ")");
    Frames(20);
    Follow(ways[level - 1], ride % 2 == 1);
    Frames(10);
    EXPECT_GE(Ask<int>("Fair.Best('Car', " + std::to_string(level) + ").lamps"), 1);
    ClickResult("Again");
    Frames(5);
  }
  ExpectNoErrors();
}

TEST_F(Downhill, EndsAtTheFairAlsoForThoseWhoTapTheBrakeThere) {
  Enter("Car");
  Run("Fair.table:Arrive()");
  Click("car_panel", "lower_right/Brake");
  // The brake has to stay on after the tap, as the car has already arrived.
  EXPECT_TRUE(CrashCarController::instance->isBrakePress);
}

TEST_F(Downhill, StandsAtTheFairAlsoWhileAKeyIsHeld) {
  const auto rattles = [] { return Common::Sound::SoundManager::GetInstance().GetSoundLength("car_rattle") > 0; };
  Enter("Car");
  Frames(20);
  EXPECT_FALSE(rattles()) << "it stands on the hill";
  Run("Fair.Again()");
  for (int frame = 0; frame < 20; ++frame) {
    Frames(1);
    EXPECT_EQ(Ask<std::string>("Fair.table.speed.text"), "0") << "it only settles on its wheels";
  }
  player.Key(SDLK_UP, true);
  Frames(40);
  EXPECT_GT(CrashCarController::instance->GetSpeed(), 5);
  EXPECT_TRUE(rattles());
  Run("Fair.table:Arrive()");
  Frames(80);
  EXPECT_LT(CrashCarController::instance->GetSpeed(), 1);
  EXPECT_FALSE(rattles());
}

TEST_F(Downhill, StandsBehindTheResultHoweverFastItCame) {
  Enter("Car");
  for (const auto& [aside, won] : {std::pair{0, true}, {12, false}}) {
    // Having one try left makes both cases end in the result: the hit keeps it, the miss, 12 to
    // the side, uses it up. At a speed of 45 the 6 units to the trigger take about 0.13 seconds.
    Run(R"(
      local table, aside = Fair.table, )" +
        std::to_string(aside) + R"(
      table.tries_ = 1
      local car = table.game.curCar
      car.transform.position = table.place.winTrigger.transform.position + Engine.Vector3(aside, -1.3, -6)
      car:GetComponent(Engine.Body).velocity = Engine.Vector3(0, 0, 45))");
    player.Key(SDLK_UP, true);
    Until([] { return IsOpen("fair_result_panel"); });
    EXPECT_EQ(Ask<int>("Fair.table.tries_"), won ? 1 : 0);
    const auto place = [] { return CrashCarController::instance->curCar()->transform().position(); };
    const Vector3 there = place();
    EXPECT_GT(there.y, -0.5f) << "it is still on the ground";
    Frames(60);
    EXPECT_LT(Distance(place(), there), 0.1f);
    EXPECT_EQ(Ask<std::string>("Fair.table.speed.text"), "0");
    player.Key(SDLK_UP, false);
    Run("Fair.Again()");
    Frames(5);
  }
}

TEST_F(Downhill, LeadsBackWhenTheNextHillCannotBeRead) {
  Enter("Car");
  // The replacement sets out nothing and puts the real function back, so just one attempt fails.
  Run(R"(
    Fair.table.isOver = true  -- it has just been won
    local SetOut = Fair.SetOut
    function Fair.SetOut()
      Fair.SetOut = SetOut
    end
    Fair.Again())");
  Frames(5);
  ExpectNoErrors();
}

TEST_F(Downhill, GoesOnFromTheTopWhileAButtonIsHeld) {
  Enter("Car");
  const Vector3 push = PlaceOf("car_panel", "lower_right/Push");
  player.Press(push.x, push.y);
  Frames(5);
  // Setting the flag from outside counts as a loss and costs one of three tries, while the pointer
  // stays on the button throughout.
  Run("Fair.table.game.isLose = true");
  Frames(5);
  EXPECT_EQ(Ask<std::string>("Fair.table.tries.text"), "2");
  EXPECT_TRUE(CrashCarController::instance->isAcclePress);
  Frames(60);
  EXPECT_GT(CrashCarController::instance->GetSpeed(), 6);
  player.Release(push.x, push.y);
  Frames(60);
  EXPECT_LT(CrashCarController::instance->GetSpeed(), 6) << "it strolls on";

  player.Press(push.x, push.y);
  for (int tries = 2; tries > 0; --tries) {
    Run("Fair.table.game.isLose = true");
    Frames(5);
  }
  EXPECT_FALSE(CrashCarController::instance->isAcclePress) << "nobody drives on behind the result";
  Run("Fair.Again()");
  Frames(5);
  EXPECT_TRUE(CrashCarController::instance->isAcclePress) << "as with a key";
}

TEST_F(Downhill, KeepsTheTryOfThoseWhoStand) {
  Enter("Car");
  Click("car_panel", "lower_right/Push");
  EXPECT_TRUE(CrashCarController::instance->isStarted);
  const Vector3 brake = PlaceOf("car_panel", "lower_right/Brake");
  player.Press(brake.x, brake.y);
  // Standing under the brake ends the started state by itself, before it can become a loss.
  Until([] { return !CrashCarController::instance->isStarted; });
  EXPECT_EQ(Ask<std::string>("Fair.table.tries.text"), "3");
}

TEST_F(Downhill, TheFirstHillTakesOnePush) {
  Enter("Car");
  Click("car_panel", "lower_right/Push");
  Until([] { return IsOpen("fair_result_panel"); });
  EXPECT_GE(Ask<int>("Fair.Best('Car', 1).lamps"), 1);
  Run("Fair.Again()");
  Frames(30);
  EXPECT_FALSE(Ask<bool>("Fair.table.isOver")) << "the last cart stands at the fair";
}

TEST_F(Downhill, BeginsAnewForThoseWhoMissTheFair) {
  Enter("Car");
  // Far past the end, far to the left and behind the start. The rows build on each other, each
  // costing one more try.
  for (const auto& [place, tries] : {std::pair{"30, 3, 190", "2"}, {"-40, 30, 10", "1"}, {"0, 24, -20", "0"}}) {
    Run("Fair.table.game.curCar.transform.position = Engine.Vector3(" + std::string(place) + ")");
    Frames(5);
    EXPECT_EQ(Ask<std::string>("Fair.table.tries.text"), tries) << place;
  }
}

TEST_F(Downhill, NothingFallsOverBeforeTheCarComes) {
  Enter("Car");
  for (int level = 1; level <= 3; ++level) {
    Run("Fair.Play('Car', " + std::to_string(level) + ")");
    Frames(1, 0.02f);
    std::map<const engine::Body*, Vector3> before;
    for (const auto* const body : engine::Scene::Find("car/game/level")->GetAllBelow<engine::Body>(false)) {
      before[body] = body->transform().up();
    }
    // Without this an empty hill would pass, since the loops below would check nothing.
    ASSERT_GT(before.size(), 10u);
    Frames(100, 0.02f);
    for (const auto& [body, up] : before) {
      // An up.y of 0.9 allows about 26 degrees of lean at the start; the 0.1 below allows about 6
      // degrees of change since.
      EXPECT_GT(up.y, 0.9f) << body->object().name << " on hill " << level;
      EXPECT_LT(Distance(body->transform().up(), up), 0.1f) << body->object().name << " on hill " << level;
    }
  }
}

TEST_F(Downhill, IsTheSameRideAtAnyFrameRate) {
  Enter("Car");
  std::vector<Vector3> ends;
  // Each run lasts 5 seconds, as 250 frames of 0.02 or 125 of 0.04. The second 50 shows whether a
  // ride repeats at all, apart from the frame rate.
  for (const int rate : {50, 25, 50}) {
    Run("Fair.table.game:Clear()");  // or the first car would be pushed by the one that stands there
    Frames(1, 0.02f);
    Run("Fair.table:Begin(1)");
    Frames(1, 0.02f);
    player.Key('w', true);
    Frames(5 * rate, 1.0f / static_cast<float>(rate));
    player.Key('w', false);
    ends.push_back(CrashCarController::instance->curCar()->transform().position());
  }
  EXPECT_GT(ends[0].z, 20);
  // Depending on how frames and fixed steps line up, one run may have made a step more; at a speed
  // of 15 that is this distance.
  const float step = 15 * engine::Clock::kFixedStep;  // by which one may be ahead
  EXPECT_LT(Distance(ends[0], ends[1]), step);
  EXPECT_LT(Distance(ends[0], ends[2]), step);
}

}  // namespace
}  // namespace Game::Logic::CrashCar
