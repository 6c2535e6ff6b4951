/*
 * Plays the one line puzzle by touch: a figure of dots and lines has to be drawn in one path. The
 * fixture shows the scene, keeps the manager and its graph, and collects each result event in
 * results, where 1 means that all is drawn and 0 that no line leads on. Tests either load a figure
 * of the game or Build their own, then press at a dot, move along lines and release. The rest of
 * the tests change, save and load the graph itself, with damaged texts among them.
 */
#include "minigames/one_line/one_line_draw_manager.h"

#include "assets/text_asset.h"
#include "common/events/client_event_manager.h"
#include "engine/animation/spline.h"
#include "engine/files/file.h"
#include "engine/graphics/renderer.h"
#include "engine/random.h"
#include "minigames/one_line/one_line_draw_graph.h"
#include "tests/minigames/board.h"

namespace Game::Logic {
namespace {

class OneLine : public support::Board {
 protected:
  OneLine() {
    engine::SceneObject& scene = Show("one_line");
    game = scene.GetBelow<OneLineDrawManager>(true);
    graph = game->level;
    frameSeconds = 0.02f;
    Common::ClientEventManager::GetInstance().RegisterEvent(
        Common::GEOnOneLineDrawResult,
        [this](const Common::ClientEvent& event) { results.push_back(event.GetParameter<int>(0)); });
  }

  Vector3 Dot(int vertex) const { return graph->PlaceOf(vertex); }
  // Moves the finger in six steps, the first of them at the starting dot. With share 0.79 on a
  // line of length 3 it stops after 2.37, a little short of the other dot.
  void Draw(int from, int to, float share = 1) {
    for (int step = 0; step <= 5; ++step) {
      Move(Dot(from) + (Dot(to) - Dot(from)) * (share * static_cast<float>(step) / 5));
    }
  }
  /// Along a line that may be curved.
  void Follow(const OneLineDrawEdge& edge) {
    // A straight line has no curve to ask for points, so it must leave here.
    if (!edge.IsCurve()) return Draw(edge.begin, edge.end);
    for (int step = 0; step <= 20; ++step) Move(edge.curve->PointAt(static_cast<float>(step) / 20));
  }
  /// Some dots and lines between them.
  void Build(const std::vector<Vector3>& dots, const std::vector<std::pair<int, int>>& lines) {
    graph->Clear();
    for (const Vector3 dot : dots) graph->AddVertex(dot);
    for (const auto& [from, to] : lines) graph->AddEdge(from, to, false);
    // The graph has been changed behind the manager's back, so the path that it remembers has to
    // go before anybody draws.
    game->ResetLevel();
    Frames(1);
    // What the earlier level may have told does not count for the test.
    results.clear();
  }
  std::vector<std::string> names() const {
    std::vector<std::string> all;
    for (std::size_t i = 0; i < graph->transform().childCount(); ++i) {
      all.push_back(graph->transform().child(i).object().name);
    }
    return all;
  }

  engine::Ptr<OneLineDrawManager> game;
  engine::Ptr<OneLineDrawGraph> graph;
  std::vector<int> results;
};

/// Also by those who draw straight where a line is curved.
TEST_F(OneLine, EveryFigureCanBeDrawnAsItIsWritten) {
  ASSERT_GE(game->figures.size(), 3u);
  // Goes through the figures twice over: even numbers follow the curves and odd ones go straight,
  // so 5 is figure 2 drawn straight.
  for (int figure = 0; figure < 2 * static_cast<int>(game->figures.size()); ++figure) {
    SCOPED_TRACE(figure / 2);
    ASSERT_TRUE(game->LoadFigure(figure / 2));
    EXPECT_LE(graph->hintVertexList.size(), game->hintObjList.size()) << "a hint would end early";
    Frames(1);
    results.clear();
    // A copy, so the loop below does not depend on what the game does to its own list while lines
    // are drawn.
    const auto edges = graph->edgeList;
    // The one press of this figure: all lines follow without letting go, in the order in which
    // they are written.
    Press(Dot(edges[0]->begin));
    for (const auto& edge : edges) figure % 2 == 0 ? Follow(*edge) : Draw(edge->begin, edge->end);
    EXPECT_EQ(results, std::vector{1});
    EXPECT_TRUE(game->bFinished);
    // Letting go after the end must not tell the result a second time.
    Release(Dot(edges.back()->end));
    EXPECT_EQ(results.size(), 1u);
  }
  EXPECT_FALSE(game->LoadFigure(99));
}

TEST_F(OneLine, ALineCountsFromFourFifthsOnAndIsTakenBackTheSameWay) {
  Build({{-3, 0, 0}, {0, 0, 0}, {3, 0, 0}}, {{0, 1}, {1, 2}});
  // A press 1.5 away from a dot begins nothing.
  Press(Dot(1) + Vector3{0, 1.5f, 0});
  EXPECT_FALSE(game->bDraging);
  Release(Dot(1));
  Press(Dot(0));
  // The line is 3 long and four fifths of it are 2.4. This stops at 2.37, and the one below at
  // 2.46, which counts.
  Draw(0, 1, 0.79f);
  EXPECT_TRUE(game->edgeStack.empty());
  Release(Dot(0));
  // The press at dot 0 has fixed the beginning, even though no line has been drawn from there yet.
  Press(Dot(2));
  EXPECT_FALSE(game->bDraging) << "the path has begun elsewhere";
  Release(Dot(2));
  Press(Dot(0));
  Draw(0, 1, 0.82f);
  EXPECT_EQ(game->edgeStack, std::vector{0});
  EXPECT_EQ(game->vertexFrom, 1);
  // Going back 0.85 of the same line takes it off the stack instead of drawing it again.
  Draw(1, 0, 0.85f);
  EXPECT_TRUE(game->edgeStack.empty());
  Move(Dot(0) + Vector3{0, 0.9f, 0});
  EXPECT_FALSE(game->bDraging) << "too far from the line";
  EXPECT_TRUE(results.empty());
}

TEST_F(OneLine, MayBeClosedByWhoeverHearsThatAllIsDrawn) {
  Build({{-3, 0, 0}, {3, 0, 0}}, {{0, 1}});
  // This listener destroys the whole scene while the manager is still telling its result, so the
  // manager must not use its own members afterwards.
  Common::ClientEventManager::GetInstance().RegisterEvent(
      Common::GEOnOneLineDrawResult, [this](const auto&) { game->transform().root().object().DestroyNow(); });
  Press(Dot(0));
  Move(Dot(1));
  EXPECT_EQ(results, std::vector{1});
  // The pointer notices that its object is gone; the frames below then run without the game.
  EXPECT_FALSE(game);
  Frames(2);
}

TEST_F(OneLine, TellsOnceThatNoLineLeadsOn) {
  // Both lines begin at dot 1, so whoever draws one of them stands at an end with the other line
  // out of reach.
  Build({{-3, 0, 0}, {0, 0, 0}, {3, 0, 0}}, {{1, 0}, {1, 2}});
  Press(Dot(1));
  Draw(1, 2);
  Release(Dot(2));
  // Touching the dead end again must not repeat the result.
  Press(Dot(2));
  Release(Dot(2));
  EXPECT_EQ(results, std::vector{0});
  // One step back leads to dot 1 again. The other line ends just as badly, and that is a new dead
  // end, told a second time.
  game->GoBackStep();
  Press(Dot(1));
  Draw(1, 0);
  Release(Dot(0));
  EXPECT_EQ(results, (std::vector{0, 0}));
}

TEST_F(OneLine, OneWayLinesBurnOneWay) {
  graph->Clear();
  for (const Vector3 dot : {Vector3{-3, 0, 0}, {0, 0, 0}}) graph->AddVertex(dot);
  // The line may be drawn from 0 to 1 alone, and the finger below tries it from 1 to 0.
  graph->AddEdge(0, 1, true);
  game->ResetLevel();
  Frames(1);
  EXPECT_TRUE(graph->edgeList[0]->arrow->object().active());
  Press(Dot(1));
  Draw(1, 0);
  Release(Dot(0));
  EXPECT_TRUE(game->edgeStack.empty());
  EXPECT_TRUE(results.empty()) << "a line is left, though it leads here";
}

TEST_F(OneLine, FiguresStayWhatTheyAreInTexts) {
  ASSERT_TRUE(game->LoadFigure(1));
  support::TemporaryFolder folder;
  graph->SaveToTxt(folder / "figure.json");
  const std::string text = engine::ReadFile(folder / "figure.json").value();
  // Counted before loading, which replaces both lists.
  const auto dots = graph->vertexList.size(), lines = graph->edgeList.size();
  const float length = graph->edgeList[1]->GetDistance({}, {});
  ASSERT_TRUE(graph->LoadFromTxt(text));
  // Lets a frame pass before the children are counted; dots and lines of the old figure that were
  // still there would make the sum too large.
  Frames(1);
  EXPECT_EQ(names().size(), dots + lines);
  EXPECT_EQ(graph->edgeList.size(), lines);
  EXPECT_TRUE(graph->edgeList[1]->IsCurve());
  EXPECT_NEAR(graph->edgeList[1]->GetDistance({}, {}), length, 1e-3f);
  graph->SaveToTxt(folder / "again.json");
  // Saving what was loaded gives the same text to the letter, so nothing is lost or rounded
  // further on the way.
  EXPECT_EQ(engine::ReadFile(folder / "again.json").value(), text);
}

TEST_F(OneLine, FiguresMayHaveNullForWhatALineDoesNotNeed) {
  // Null and a missing entry are both accepted: the first dot has null for y, the second has no y
  // at all.
  ASSERT_TRUE(graph->LoadFromTxt(R"({
    "vertexList": [{"x": 0, "y": null}, {"x": 1}], "hintVertexList": null,
    "edgeList": [{"begin": 0, "end": 1, "curvePts": null}]})"));
  ASSERT_EQ(graph->edgeList.size(), 1u);
  EXPECT_FALSE(graph->edgeList[0]->IsCurve());
}

TEST_F(OneLine, ARemovedDotTakesItsLinesAlong) {
  Build({{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}}, {{0, 2}, {1, 3}, {3, 4}});
  graph->RemoveVertex(2);
  // There is no dot 17, and asking for it changes nothing.
  graph->RemoveVertex(17);
  graph->ApplyName();
  Frames(1);
  EXPECT_EQ(names(), (std::vector<std::string>{"v0", "v1", "v2", "v3", "e1 - 2", "e2 - 3"}));
  EXPECT_EQ(graph->GetEdgeIdx(1, 2), 0);
  // The order of the two dots counts: the line goes from 1 to 2, so 2 to 1 is not found.
  EXPECT_EQ(graph->GetEdgeIdx(2, 1), -1);
}

TEST_F(OneLine, DamagedFiguresAreNamedByLineAndCrashNobody) {
  const std::string good = game->figures[0]->text;
  const auto expect = [&](const std::string& from, const std::string& to, const char* complaint) {
    std::string text = good;
    // Changes the first place where the words stand. The complaints name lines, so the text of
    // figure 0 has to keep both these words and its line breaks; without the words, replace
    // throws.
    text.replace(text.find(from), from.size(), to);
    EXPECT_FALSE(graph->LoadFromTxt(text));
    EXPECT_TRUE(log.Has(complaint)) << complaint;
  };
  expect(R"("begin": 3, "end": 4)", R"("begin": 3, "end": 9)", "line 11: edge 1 leads to vertex 9, and there are 5");
  expect(R"("begin": 4, "end": 2)", R"("begin": 2, "end": 2)", "line 12: edge 2 leads back to where it begins");
  expect(R"("x": 2.1, "y": 0.2)", R"("x": 1e30, "y": 0.2)", "line 5: vertex 2 is too far away");
  expect("[0, 3, 4", "[0, -3, 4", "a hint shows vertex -3");
  // Counted after the damaged figures above, because the promise to change nothing is tested for
  // the two texts that follow.
  const std::size_t before = graph->edgeList.size();
  EXPECT_FALSE(graph->LoadFromTxt("{\"vertexList\": ["));
  EXPECT_FALSE(graph->LoadFromTxt("[]"));
  EXPECT_EQ(graph->edgeList.size(), before) << "what is no figure at all changes nothing";
}

TEST_F(OneLine, TheGuideRunsUntilAPressAndHintsEndByThemselves) {
  ASSERT_TRUE(game->LoadFigure(0));
  int ended = 0;
  game->bPlayingGuide = true;  // a script may say so, with nothing to run along
  Rest(1);
  game->PlayGuide([&] { ++ended; });
  Rest(10);
  const Vector3 place = game->guideObj->position();
  Rest(10);
  EXPECT_NE(game->guideObj->position(), place);
  // Two presses come while a guide may be running, but its callback must be called just once.
  Press({0, 0, 0});
  Release({0, 0, 0});
  Press({0, 0, 0});
  Release({0, 0, 0});
  EXPECT_EQ(ended, 1);
  graph->hintVertexList = {0, 1, 2};
  // The hint starts while a finger holds a line, and that has to end the drag.
  Press(Dot(0));
  game->PlayHint();
  Release(Dot(0));
  EXPECT_FALSE(game->bDraging) << "the line would follow nobody";
  std::set<int> shown;
  // Looks at the index after each step: all three entries of the list must turn up, as well as -1,
  // which stands for no hint.
  for (int i = 0; i < 160; ++i) {
    Rest(1);
    shown.insert(game->hintIdx);
  }
  EXPECT_EQ(shown, (std::set{-1, 0, 1, 2}));
  EXPECT_FALSE(game->bPlayingHint);
}

TEST_F(OneLine, WildFingersBreakNothing) {
  // A fixed seed makes all rounds the same in every run, so a failure can be repeated.
  engine::Random::Seed(5);
  for (int round = 0; round < 300; ++round) {
    // Loads another figure every 30 rounds, in turn: round 120 gives 120 / 30 % 3 = 1.
    if (round % 30 == 0) game->LoadFigure(round / 30 % 3);
    const auto some = [] {
      return Vector3{engine::Random::Range(-9.0f, 9.0f), engine::Random::Range(-5.0f, 5.0f), -1};
    };
    const int from = engine::Random::Range(0, static_cast<int>(graph->vertexList.size()));
    Press(Dot(from));
    for (int i = engine::Random::Range(0, 12); i > 0; --i) {
      const int to = engine::Random::Range(0, static_cast<int>(graph->vertexList.size()));
      // Nine moves in ten try a line from where the path stands, as long as there is a path; a
      // negative vertexFrom has no place to start from. The others go anywhere.
      engine::Random::Value() < 0.9f && game->vertexFrom >= 0 ? Draw(game->vertexFrom, to) : Move(some());
    }
    Release(some());
    if (round % 7 == 0) game->GoBackStep();
    // A line can be on the path once at most, so the stack cannot outgrow the figure.
    ASSERT_LE(game->edgeStack.size(), graph->edgeList.size());
  }
}

}  // namespace
}  // namespace Game::Logic
