/*
 * Checks the tools that show testers how the game performs: the frame rate label, the mesh
 * counter, the immediate buttons, and the records of effects and failed downloads. Displays are
 * driven by frames of a chosen length and then read back, while records are saved to files and
 * compared as text. The fixture points the data path at a temporary folder, so what is saved there
 * does not outlast the test.
 */
#include <filesystem>

#include "client/show_fps.h"
#include "common/calculate_verts_and_tris.h"
#include "common/files/down_load_file_record.h"
#include "common/log/performance_analysis_manager.h"
#include "common/time/frame_statistics_effect_controller.h"
#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/files/file.h"
#include "engine/graphics/renderer.h"
#include "engine/ui/immediate.h"
#include "engine/ui/label.h"
#include "render/shadow/shadow_render.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

/// What testers see.
class Diagnostics : public support::World {
 protected:
  Diagnostics() { engine::Application::SetDataPath(folder.path()); }
  support::TemporaryFolder folder;
};

TEST_F(Diagnostics, TheFrameRateHasTheColourOfItsValue) {
  engine::SceneObject& object = engine::Scene::Create("fps");
  auto& label = object.Add<engine::UI::Label>();
  object.Add<ShowFPS>();
  struct Case {
    int rate;
    engine::Color color;
  };
  // The lengths are chosen so that each rate falls into another colour: green at 30, yellow at 24,
  // red at 20.
  for (const Case& each : {Case{30, {0, 1, 0, 1}}, {24, {1, 0.92156863f, 0.015686275f, 1}}, {20, {1, 0, 0, 1}}}) {
    Frames(2, 1.0f / static_cast<float>(each.rate));
    EXPECT_EQ(label.color(), each.color) << each.rate;
    EXPECT_EQ(label.text(), std::to_string(each.rate));
  }
  // The rate follows scaled time: a frame of 1/32 second at double speed counts as 1/16, which is
  // shown as 16.
  engine::Clock::timeScale = 2;
  Frames(2, 1.0f / 32);
  EXPECT_EQ(label.text(), "16");
}

TEST_F(Diagnostics, TheDetailsNameTheShadowMap) {
  engine::SceneObject& object = engine::Scene::Create("fps");
  auto& label = object.Add<engine::UI::Label>();
  auto& fps = object.Add<ShowFPS>();
  fps.FpsOnly = false;
  fps.shadowRender = &engine::Scene::Create("light").Add<ShadowRender>();
  Frames(2);
  EXPECT_NE(label.text().find("\n shadow : "), std::string::npos) << label.text();
}

TEST_F(Diagnostics, TheScreenKeepsItsShape) {
  engine::Screen::SetResolution(2400, 1080, true);
  // The width becomes 1600 and the height follows in proportion: 1080 * 1600 / 2400 = 720.
  engine::Scene::Create("fps").Add<ShowFPS>().Set1600();
  EXPECT_EQ(engine::Screen::width, 1600);
  EXPECT_EQ(engine::Screen::height, 720);
  EXPECT_TRUE(engine::Screen::fullScreen);
}

TEST_F(Diagnostics, AMeshCountsForEachObjectAboveIt) {
  engine::Mesh mesh;
  // A quad has 4 vertices and 2 triangles. The sums below are twice that, since the mesh counts
  // for "inner" and again for "top".
  mesh.Change().AddQuad({0, 0, 1, 1});
  engine::SceneObject& top = engine::Scene::Create("top");
  top.AddChild("inner").Add<engine::Renderer>().mesh = &mesh;
  auto& counter = top.Add<Utility::CalculateVertsAndTris>();
  Frames(2, 2);
  EXPECT_EQ(counter.verts, 8);
  EXPECT_EQ(counter.tris, 4);
  using engine::UI::Immediate;
  ASSERT_EQ(Immediate::controls().size(), 3u);
  EXPECT_EQ(Immediate::controls()[1].text, "8 verts");
  // Set by hand to see the separators; one short frame redraws the text without a new count.
  counter.verts = 1'234'567;
  Frames(1);
  EXPECT_EQ(Immediate::controls()[1].text, "1,234,567 verts");
}

TEST_F(Diagnostics, ButtonsAreClickedInOneFrame) {
  struct Tester : engine::Component {
    void OnGui() override { clicks += engine::UI::Immediate::Button("more"); }
    int clicks = 0;
  };
  auto& tester = engine::Scene::Create("tester").Add<Tester>();
  // The button's area is known only after it has been drawn once, so a first frame has to pass
  // before the mouse can be put on it.
  Frames(1);
  const engine::Rect area = engine::UI::Immediate::controls().at(0).area;
  engine::Input::mousePosition = {area.x + area.width / 2, area.y + area.height / 2, 0};
  engine::Input::pressed = {engine::Input::kLeftMouseButton};
  Frames(1);
  engine::Input::Clear();
  // Further frames without input must not repeat the click.
  Frames(3);
  EXPECT_EQ(tester.clicks, 1);
}

TEST_F(Diagnostics, EffectsAreCountedByFrame) {
  auto& statistics = FrameStatisticsEffectController::GetInstance();
  // Frame 5 comes twice with another in between, yet both entries end up in one group with the
  // total 3 + 2 = 5.
  for (const auto& [frame, count] : {std::pair(5, 3), {7, 4}, {5, 2}}) {
    statistics.AddFrameEffectInfo({frame, "effect/fire", count});
  }
  PerformanceAnalysisManager::GetInstance().Save();
  EXPECT_EQ(engine::ReadFile(folder / "FrameData.txt"),
            R"({"effectFrameList":[{"frameCount":5,"totalParticleCount":5,"frameList":[)"
            R"({"frameCount":5,"effectPath":"effect/fire","particleCount":3},)"
            R"({"frameCount":5,"effectPath":"effect/fire","particleCount":2}]},)"
            R"({"frameCount":7,"totalParticleCount":4,"frameList":[)"
            R"({"frameCount":7,"effectPath":"effect/fire","particleCount":4}]}]})");
  PerformanceAnalysisManager::GetInstance().Clear();
  EXPECT_TRUE(statistics.effectFrameList.empty());
}

TEST_F(Diagnostics, DownloadRecordsGoToEightFiles) {
  auto& record = DownLoadFileRecord::GetInstance();
  record.WriteLoadFailInfo("a");
  record.WriteLoadFailInfo("b");
  record.Save();
  // Saving does not empty the record, so the second call writes both names again.
  record.Save();
  std::string saved;
  int files = 0;
  for (const auto& file : std::filesystem::directory_iterator(folder.path())) {
    ++files;
    // Files are listed in no fixed order, but both saves wrote the same text, so the joined result
    // does not depend on it.
    if (file.path().string().ends_with("loadfail.txt")) saved += *engine::ReadFile(file.path().string());
  }
  // One save writes eight files. If both fall into the same second they share their names and the
  // text is appended, otherwise there are sixteen.
  EXPECT_TRUE(files == 8 || files == 16) << files;  // the second may have changed in between
  EXPECT_EQ(saved, "a\r\nb\r\n\na\r\nb\r\n\n");
}

}  // namespace
}  // namespace Game::Common
