/*
 * Checks the repair game, first its parts alone and then whole levels in the fairground. Bench
 * hangs a plate on two screws by joints, which are switched off when a screw leaves and on again
 * when it is back in place; Held shows them as a row of digits. Layers looks at collision layers
 * and at the looks of a place. Repairs plays through the real panels: turn clicks a screw and then
 * a hole and lets the plates swing, while the Lua table Fair is asked for turns, fallen plates and
 * stars.
 */
#include <sstream>

#include "engine/graphics/renderer.h"
#include "engine/physics/joint_2d.h"
#include "engine/scene/layer.h"
#include "minigames/repair/repair_hole.h"
#include "minigames/repair/repair_plate.h"
#include "minigames/repair/repair_reset_ab.h"
#include "minigames/repair/screwdriver_controller.h"
#include "tests/minigames/fairground.h"

namespace Game::Logic::Screwdriver {
namespace {

using engine::Physics2D;
using engine::Scene;
using engine::SceneObject;

/// A plate that hangs on two screws.
class Bench : public support::World {
 protected:
  Bench() {
    SceneObject& object = Scene::Create("plate");
    object.Add<engine::Body2D>();
    for (int i = 0; i < 2; ++i) {
      screws[i] = &Scene::Create("screw" + std::to_string(i));
      screws[i]->transform().localPosition = {static_cast<float>(2 * i), 0, 0};
      screws[i]->Add<engine::Body2D>().kinematic = true;
      auto& joint = object.Add<engine::Joint2D>();
      joint.settings.anchor = {static_cast<float>(2 * i), 0};
      joint.connected = screws[i]->Get<engine::Body2D>();
    }
    // Added last, when the body and both joints are there for it to find.
    plate = &object.Add<RepairPlate>();
  }
  std::string Held() const {
    std::string held;
    // One digit for each joint in the order of the list: "01" means that the first has let go and
    // the second still holds.
    for (const auto& joint : plate->Joints) held += joint->enabled() ? '1' : '0';
    return held;
  }

  engine::Ptr<SceneObject> screws[2];
  engine::Ptr<RepairPlate> plate;
};

TEST_F(Bench, PlatesLetGoOfScrewsAndTakeThemBackWhereTheyWere) {
  EXPECT_EQ(plate->GetOffset(), 2);
  plate->CheckBody(screws[0].get());
  plate->CheckBody(&plate->object());  // no screw of this plate
  EXPECT_EQ(Held(), "01");
  // The screw must be back almost exactly: 0.03 off along one axis is too far, while 0.01 along
  // both is taken.
  for (const auto& [x, y, held] : {std::tuple{0.03f, 0.0f, "01"}, {0.0f, -0.03f, "01"}, {0.01f, 0.01f, "11"}}) {
    screws[0]->transform().localPosition = {x, y, 0};
    plate->RecoveJoint(screws[0].get());
    EXPECT_EQ(Held(), held) << x << ", " << y;
  }
  plate->Joints[0]->connected = plate->Joints[1]->connected;  // one screw holds both
  plate->CheckBody(screws[1].get());
  EXPECT_EQ(Held(), "10") << "one for each call, the last one first";
  plate->CheckBody(screws[1].get());
  EXPECT_EQ(Held(), "00");
  Frames(10);
  EXPECT_GT(plate->GetPosOffset(), 0.3f);

  // The second joint moves to the front of the list. Were places kept by index, it would be
  // compared with the place of the removed one and stay off.
  plate->RemoveJoint(plate->Joints[0].get());
  plate->RecoveJoint(screws[1].get());
  EXPECT_EQ(Held(), "1") << "each joint keeps its own place";

  // These joints were not there when the plate was set up, so it has to cope with a longer list
  // than it began with.
  for (int i = 0; i < 9; ++i) {  // scripts hang it on more screws
    auto& joint = plate->object().Add<engine::Joint2D>();
    joint.connected = screws[0]->Get<engine::Body2D>();
    plate->Joints.emplace_back(&joint);
  }
  plate->CheckBody(screws[0].get());
  EXPECT_EQ(Held(), "1111111110");
  plate->RecoveJoint(screws[0].get());
  EXPECT_EQ(Held(), "1111111111");
}

using Layers = support::World;

TEST_F(Layers, PassThroughEachOtherWhileTheBenchIsThere) {
  using engine::Layer;
  const int monster = static_cast<int>(Layer::Monster), pet = static_cast<int>(Layer::Pet),
            plant = static_cast<int>(Layer::Plant);
  // Set before the bench comes, to see that the bench leaves alone what it did not set itself.
  Physics2D::IgnoreLayers(monster, plant);
  SceneObject& template_ = Scene::Create("bench");
  // Kept inactive until ignoreLayers is filled, since the layers are set when the object becomes
  // active. The name that is no layer must be passed over.
  template_.SetActive(false);
  template_.Add<ScrewdriverController>().ignoreLayers = {"Monster", "no layer", "Pet", "Plant"};
  template_.SetActive(true);
  EXPECT_TRUE(Physics2D::Ignores(monster, pet) && Physics2D::Ignores(pet, plant));
  template_.DestroyNow();
  EXPECT_FALSE(Physics2D::Ignores(monster, pet) || Physics2D::Ignores(pet, plant));
  EXPECT_TRUE(Physics2D::Ignores(monster, plant)) << "as before";
  // The layer table belongs to the whole process, so the test puts it back for those that follow.
  Physics2D::IgnoreLayers(monster, plant, false);
}

TEST_F(Layers, LooksStayUntilTheyAreHidden) {
  SceneObject& place = Scene::Create("place");
  auto& look = place.Add<RepairResetAB>();
  look.style = &Scene::Create("a"), look.style_b = &Scene::Create("b");
  look.isAutoLoad = false;
  const auto shown = [&] {
    // The first letter is enough, whatever else the name of a copy may have behind it.
    return place.transform().childCount() == 0 ? "" : place.transform().child(0).object().name.substr(0, 1);
  };
  look.ShowB();
  // Show does not replace a look that is already there; after Hide the place is empty, and Load
  // brings the first look.
  look.Show();
  EXPECT_EQ(shown(), "b");
  look.Hide();
  EXPECT_EQ(shown(), "");
  look.Load();
  EXPECT_EQ(shown(), "a");
}

class Repairs : public support::Fairground {
 protected:
  void turn(const char* screw, const char* hole) {
    for (const char* const name : {screw, hole}) {
      // Looked up again for each click, because the plate that was found before may have fallen
      // and gone.
      const auto* const any = Scene::FindComponent<RepairPlate>();
      if (!any) return;  // the last one has fallen
      const engine::Vector3 at = OnScreen(any->transform().parent()->Find(name)->position());
      player.Click(at.x, at.y);
      Frames(3);
    }
    // Gives loose plates time to swing and fall before the next screw is clicked.
    Frames(40);
  }
};

TEST_F(Repairs, EndWhenEverythingHasFallen) {
  Enter("Repair");
  // A refused turn costs nothing, so 9 are left; below, Undo gives the turn back and it is 9
  // again.
  turn("screw1", "hole4");  // is locked
  EXPECT_EQ(Ask<int>("Fair.table.turns"), 9);
  turn("screw1", "hole1");
  Click("repair_panel", "lower_left/Undo");
  EXPECT_EQ(Ask<int>("Fair.table.turns"), 9);
  // Were a joint not taken back by the undo, a plate would fall during these frames.
  Frames(40);
  EXPECT_EQ(Ask<int>("Fair.table.fallen"), 0);
  turn("screw4", "hole1");
  EXPECT_EQ(Ask<int>("Fair.table.fallen"), 0) << "the foot dips into the crate, and hangs on a screw";
  turn("screw5", "hole2"), turn("screw1", "hole3");
  const auto* const lock = Scene::FindComponent<RepairPlate>()->transform().parent()->Find("hole4/lock");
  EXPECT_TRUE(lock->object().GetAllBelow<engine::Renderer>(false).empty()) << "it is open, and looks so";
  // The hole that refused screw1 at the beginning takes a screw now that its lock is open.
  turn("screw3", "hole4");
  turn("screw2", "place4"), turn("screw6", "place5"), turn("screw6", "place1");
  Until([] { return IsOpen("fair_result_panel"); });
  Frames(10);
  EXPECT_EQ(Ask<int>("Fair.table.fallen"), 7);
  ExpectNoErrors();
}

/// From the second one on, each with as few turns as its three stars ask for.
TEST_F(Repairs, CanAllBeDone) {
  Enter("Repair");
  for (int level = 2;
       const char* const turns :
       {"screw1 hole2 screw2 hole1 screw5 place1 screw4 place2 screw3 place4",
        "screw2 hole1 screw1 hole2 screw8 place2 screw7 hole4 screw6 place1 screw5 place8 screw4 place7 screw3 place6",
        "screw4 hole2 screw7 hole1 screw5 place7 screw3 place5 screw6 hole3 screw2 place6 screw1 place4",
        "screw3 hole1 screw4 hole2 screw6 place3 screw2 place4 screw1 place6 screw5 place1",
        "screw4 hole2 screw7 hole1 screw3 hole3 screw2 place7 screw1 place2 screw5 hole5 screw6 place4"}) {
    SCOPED_TRACE(level);
    Run("Fair.Play('Repair', " + std::to_string(level++) + ")");
    Frames(10);
    std::istringstream words(turns);
    for (std::string screw, hole; words >> screw >> hole;) turn(screw.c_str(), hole.c_str());
    Until([] { return IsOpen("fair_result_panel"); });
    // Three lamps depend on the number of turns, so a solution with a needless turn would fail
    // here.
    EXPECT_EQ(Ask<int>("Fair.Best('Repair', Fair.level).lamps"), 3);
    Frames(10);
  }
  ExpectNoErrors();
}

TEST_F(Repairs, KeepWhatLiesBehindADoorUntilItIsOff) {
  Enter("Repair", 4);
  // Starts the level over while the old one is still there. The hole must count the new door and
  // not the old one as well.
  Run("Fair.Again()");
  Frames(10);
  const auto* const level = Scene::FindComponent<RepairPlate>()->transform().parent();
  EXPECT_EQ(level->Find("hole4")->object().Get<RepairHole>()->collisionObjs.size(), 1u)
      << "the old door lies there, too";
  turn("screw5", "hole4");
  // Nothing has been added to the turns made, so the screw was not let into the covered hole.
  EXPECT_EQ(Ask<int>("#Fair.table.past"), 0);
}

TEST_F(Repairs, SayWhenNoHoleIsFree) {
  Enter("Repair", 3);
  // Replaces the message by a mark that the test can ask for.
  Run("Util.Tell = function() IsTold = true end");
  turn("screw4", "hole2"), turn("screw8", "hole4");
  // Time for a message that would come too early, while a hole is still free.
  Frames(100);
  EXPECT_FALSE(Ask<bool>("IsTold"));
  turn("screw3", "hole1");  // plates hang over the other places
  Until([] { return Ask<bool>("IsTold"); });
}

}  // namespace
}  // namespace Game::Logic::Screwdriver
