/*
 * Drives the one AvatarSceneManager through opening, covering, closing and destroying stages, and
 * checks which stage is seen, which is the present one and who gets an answer. With the archives
 * at hand, a stage is there as soon as the opening call returns. Holders puts panels in between,
 * whose activity and lifetime decide what is shown and kept. LateStages makes the archives come
 * from a local server, so a stage may arrive after it was closed or covered; there the tests must
 * step the download and asset managers themselves. The flag that holds back the server's replies
 * fixes the order of events.
 */
#include "showcase/avatar_scene_manager.h"

#include "engine/random.h"
#include "resources/downloads/down_utils.h"
#include "showcase/hero/hero_summon_race_avatar.h"
#include "showcase/scene_avatar.h"
#include "tests/showcase/stages.h"
#include "tests/support/http_server.h"

namespace {

using engine::Vector3;
using support::Stages;

TEST_F(Stages, OneIsPresentAndOthersStandBesideIt) {
  EXPECT_EQ(stages().OpenAvatarScene("hall"), "hall");
  EXPECT_EQ(stages().GetCurrentScenePath(), "hall");
  EXPECT_TRUE(IsShown("hall"));
  stages().OpenAvatarScene("cellar", false);
  EXPECT_TRUE(IsShown("hall") && IsShown("cellar"));
  EXPECT_EQ(stages().GetCurrentScenePath(), "hall");
  // Opening attic as the present stage hides hall, the present one before it, but not cellar,
  // which was opened with false to stand beside. Closing attic does not bring hall back: there is
  // no present stage then.
  stages().OpenAvatarScene("attic");
  EXPECT_FALSE(IsShown("hall"));
  EXPECT_TRUE(IsShown("attic") && IsShown("cellar"));
  stages().CloseAvatarScene("attic");
  EXPECT_FALSE(IsShown("attic") || stages().currentAvatarScene());
  stages().CloseAllAvatarScenes();
  EXPECT_FALSE(IsShown("cellar"));
  EXPECT_TRUE(Find("cellar"));
  stages().ClearAllScenes();
  Frames(1);
  EXPECT_FALSE(Find("hall") || Find("attic") || Find("cellar"));
}

/// Else two that open each other would go on for ever.
TEST_F(Stages, StayWhenTheyAreOpenedWhileAllOthersGo) {
  stages().OpenAvatarScene("hall");
  // Clearing hides hall, and that opens attic in the middle of the clearing. What is added
  // meanwhile is kept, so the clearing comes to an end.
  Find("hall")->object().Add<support::OnHidden>().act = [] { stages().OpenAvatarScene("attic"); };
  stages().ClearAllScenes();
  EXPECT_TRUE(IsShown("attic"));
}

TEST_F(Stages, LieBelowTheLandEachOnItsOwnLevel) {
  // Index 0 does not stand for a fixed level: the same stage, disposed of and opened again, comes
  // 100 lower. Index 7 gives -800, while 12 is back at -300 instead of lying deeper still.
  const std::pair<int, float> kLevels[] = {{0, -300}, {0, -400}, {7, -800}, {12, -300}};
  for (const auto& [index, height] : kLevels) {
    stages().OpenAvatarScene("hall", true, index);
    EXPECT_EQ(Find("hall")->transform().position().y, height) << index;
    stages().DisposeScene("hall");
  }
}

TEST_F(Stages, AnswerEachWhoAsksOnce) {
  int answers = 0;
  const AvatarSceneManager::Action count = [&] { ++answers; };
  stages().OpenAvatarScene("hall", true, 0, count);
  EXPECT_EQ(answers, 1);
  const AvatarScene* const hall = Find("hall");
  stages().CloseAvatarScene("hall");
  stages().OpenAvatarScene("hall", true, 0, count);
  stages().OpenAvatarScene("hall");
  // The answers are the first opening's and the one after the closing. The last opening brings no
  // callback and must not repeat an older one, and the closed stage was shown again, not made
  // anew.
  EXPECT_EQ(answers, 2);
  EXPECT_EQ(Find("hall"), hall);

  // One that closes or replaces the stage while it is told is obeyed.
  stages().OpenAvatarScene("attic", true, 0, [&] { stages().DisposeScene("attic"); });
  EXPECT_FALSE(Find("attic"));
  stages().OpenAvatarScene("cellar", true, 0, [&] { stages().OpenAvatarScene("hall"); });
  EXPECT_EQ(stages().GetCurrentScenePath(), "hall");
  EXPECT_FALSE(IsShown("cellar"));
}

TEST_F(Stages, ThatCannotBeHadNeverHideThePresentOne) {
  stages().OpenAvatarScene("hall");
  for (const char* path : {"nowhere", "shed", ""}) {
    stages().OpenAvatarScene(path, true, 0, [] { ADD_FAILURE() << "there is no stage"; });
    for (int i = 0; i < 5; ++i) {
      Game::Common::AssetManager::GetInstance().UpdateFrame(0);
      Frames(1);
    }
    EXPECT_TRUE(IsShown("hall")) << path;
    EXPECT_EQ(stages().GetCurrentScenePath(), "hall") << path;
    EXPECT_FALSE(Find(path));
  }
  EXPECT_FALSE(engine::Scene::Find("shed"));
  EXPECT_TRUE(log.Has("the root of shed has no AvatarScene"));
}

TEST_F(Stages, TellWhatIsTouched) {
  stages().OpenAvatarScene("hall");
  AvatarScene& hall = *Find("hall");
  std::string heard;
  hall.onFocusChanged.Add([&](bool has) { heard += has ? "focus " : "blur "; });
  hall.onClick.Add([&](engine::SceneObject& object) { heard += "click:" + object.name + " "; });
  const auto name = [&](const char* what) {
    return [&heard, what](engine::SceneObject& object, Vector3) { heard += what + object.name + " "; };
  };
  const auto play = [&](Vector3 from, Vector3 to) {
    Touch(hall, Phase::Began, from);
    Touch(hall, Phase::Moved, to);
    Touch(hall, Phase::Ended, to);
    return std::exchange(heard, "");
  };
  hall.onPressUp.Add(name("up:"));
  EXPECT_EQ(play({}, {}), "focus up:door ");  // nobody listens to presses, so there are no clicks
  hall.onPressDown.Add(name("down:"));
  hall.onMove.Add(name("move:"));
  EXPECT_EQ(play({}, {}), "down:door move:door click:door up:door ");
  // The door is 1 deep, so z = -0.5 is its front, where the finger's ray meets it. A way of 0.39
  // there still counts as a click and 0.41 no longer does, so the limit lies between them.
  EXPECT_EQ(play({0, 0, -0.5f}, {0.39f, 0, -0.5f}), "down:door move:door click:door up:door ");
  EXPECT_EQ(play({0, 0, -0.5f}, {0.41f, 0, -0.5f}), "down:door move:door up:door ");
  Touch(hall, Phase::Began, {});
  // Touch works out the pixel from the camera, so after this shift the finger ends on the same
  // point of the stage but elsewhere on the screen. No click comes: it is the way on the screen
  // that counts.
  hall.avatarCamera()->transform().localPosition.x -= 0.5f;  // the finger pulls the door along
  Touch(hall, Phase::Ended, {});
  EXPECT_EQ(std::exchange(heard, ""), "down:door up:door ");
  // The door reaches from x = -1 to 1, so 3 is beside it. A finger that comes from there gives a
  // move and an up but no click, for nothing was pressed. One that leaves the door ends without an
  // up, and the repeated line shows that nothing of that press is left over.
  EXPECT_EQ(play({3, 0, 0}, {}), "move:door up:door ");
  EXPECT_EQ(play({}, {3, 0, 0}), "down:door ");
  EXPECT_EQ(play({}, {3, 0, 0}), "down:door ");

  engine::Input::overUi = [](auto*) { return true; };
  EXPECT_EQ(play({}, {}), "blur ");
  stages().passThroughUI = true;
  EXPECT_EQ(play({}, {}), "focus down:door move:door click:door up:door ");
}

TEST_F(Stages, MayGoWhileTheyAreTouched) {
  stages().OpenAvatarScene("hall");
  int heard = 0;
  Find("hall")->onPressDown.Add([&](engine::SceneObject&, Vector3) {
    ++heard;
    // The stage goes while its own event is still running, so nothing may touch it after the
    // listener returns.
    Find("hall")->object().DestroyNow();
  });
  Touch(*Find("hall"), Phase::Began, {});
  Frames(2);
  EXPECT_EQ(heard, 1);
  EXPECT_FALSE(Find("hall"));
  stages().OpenAvatarScene("hall");  // comes anew
  EXPECT_TRUE(IsShown("hall"));
}

/// Panels that show the stages behind them.
class Holders : public Stages {
 protected:
  static CommonSceneAvator& Hold(const std::string& path, SceneAvatar::Action complete = {}) {
    auto& holder = engine::Scene::Create("panel").Add<CommonSceneAvator>();
    holder.avatarScenePrefabPath = path;
    holder.OnLoadAvatarSceneComplete = std::move(complete);
    holder.LoadAvatarScene();
    return holder;
  }
};

TEST_F(Holders, ShowTheirStagesAsLongAsTheyAreSeen) {
  int told = 0;
  CommonSceneAvator& hall = Hold("hall", [&] { ++told; });
  CommonSceneAvator& attic = Hold("attic");
  EXPECT_TRUE(IsShown("attic") && !IsShown("hall"));
  attic.object().SetActive(false);  // the one that it had covered comes back
  EXPECT_TRUE(IsShown("hall") && !IsShown("attic"));
  attic.object().SetActive(true);
  // The panel of hall is switched off while attic covers it, so nothing changes on the screen. It
  // matters when attic goes: hall must not come back for a panel that nobody sees.
  hall.object().SetActive(false);
  EXPECT_TRUE(IsShown("attic") && !IsShown("hall"));
  attic.object().DestroyNow();
  EXPECT_FALSE(Find("attic") || IsShown("hall"));
  hall.object().SetActive(true);
  EXPECT_TRUE(IsShown("hall"));
  EXPECT_EQ(told, 1);
}

TEST_F(Holders, DoNotTakeAStageFromEachOther) {
  CommonSceneAvator &first = Hold("hall"), &second = Hold("hall");
  const AvatarScene* const hall = Find("hall");
  first.object().SetActive(false);
  EXPECT_TRUE(IsShown("hall"));
  first.object().DestroyNow();
  EXPECT_EQ(Find("hall"), hall);
  second.object().SetActive(false);
  EXPECT_FALSE(IsShown("hall"));
  second.object().DestroyNow();
  EXPECT_FALSE(Find("hall"));
}

TEST_F(Holders, LeaveNoStageBehindWhenTheyChooseAnother) {
  CommonSceneAvator& holder = Hold("hall");
  holder.avatarScenePrefabPath = "attic";
  holder.ShowAvatarScene();
  EXPECT_TRUE(IsShown("attic") && !Find("hall"));
  // The panel must let go of the stage that it really opened, attic, and not of the one that its
  // path names by now.
  holder.avatarScenePrefabPath = "cellar";  // never opened
  holder.object().DestroyNow();
  EXPECT_FALSE(Find("attic"));
}

TEST_F(Holders, KeepTheOrderOfTheirPanelsWhenTwoShareAStage) {
  CommonSceneAvator &lowest = Hold("attic"), &between = Hold("hall"), &foremost = Hold("attic");
  EXPECT_TRUE(IsShown("attic"));
  foremost.object().SetActive(false);
  // The hall's panel came after the lowest one, so hall is next in line although attic still has a
  // holder below it. The order goes by panels, not by stages.
  EXPECT_TRUE(IsShown("hall") && !IsShown("attic"));
  between.object().SetActive(false);
  EXPECT_TRUE(IsShown("attic") && !IsShown("hall"));
  lowest.avatarScenePrefabPath = "cellar";  // the attic is still held by one that nobody sees
  lowest.ShowAvatarScene();
  // Only the hidden foremost panel still holds attic, and a hidden panel brings no stage back. So
  // there is no present stage once cellar goes too.
  lowest.object().SetActive(false);
  EXPECT_FALSE(stages().currentAvatarScene());
}

/// Archives come when the server sends them.
class LateStages : public Stages {
 protected:
  LateStages() {
    Game::Common::AutoLoadManager::files = {server.Address("")};
    Game::Common::AutoLoadManager::GetInstance().TakeList(ListOf(kNames));
    MissAll();
  }
  ~LateStages() override {
    // A reply may still be waiting for this flag. It is set before the members are destroyed, so
    // that the server need not sit out the wait when it goes.
    sends = true;
    Game::Common::AutoLoadManager::files = {};
  }

  /// It goes from the device, unless it is just coming.
  static void Miss(const std::string& name) {
    const auto file = Game::Common::AutoLoadManager::GetInstance().GetFileItem(name);
    if (file->IsDone()) file->status = Game::Common::LoaderStatus::None;
  }
  static void MissAll() {
    for (const std::string& name : kNames) Miss(name);
  }
  static void Step(int count = 1) {
    for (int i = 0; i < count; ++i) {
      Game::Common::AutoLoadManager::GetInstance().UpdateFrame(0);
      Game::Common::AssetManager::GetInstance().UpdateFrame(0);
      Frames(1);
    }
  }
  template <class Over>
  static void Await(Over over) {
    FramesUntil([&] {
      Step();
      return over();
    });
  }

  // The server's handler reads and counts these while the test runs, hence the atomics. They are
  // declared before the server, so they are destroyed after it and outlive its last reply.
  std::atomic<bool> sends = true;
  std::atomic<int> requests = 0;
  support::HttpServer server{[this](const auto& request, auto& to) {
    support::Within(20, [&] { return sends.load(); });
    ++requests;
    to.Answer(200, built.bytes.at(request.target.substr(1)));
  }};
};

TEST_F(LateStages, ComeOnceAndOnlyToThoseWhoStillWait) {
  EXPECT_FALSE(Game::Common::DownUtils::CheckIsInPack("hall"));
  int answers = 0;
  stages().OpenAvatarScene("hall", true, 0, [&] { ++answers; });
  stages().OpenAvatarScene("hall", true, 0, [&] { ++answers; });
  EXPECT_FALSE(Find("hall"));
  Await([&] { return answers > 0; });
  Step(5);
  EXPECT_EQ(answers, 2);
  EXPECT_TRUE(IsShown("hall"));
}

TEST_F(LateStages, AreNotMadeWhenTheyWereClosedMeanwhile) {
  const std::pair<const char*, void (AvatarSceneManager::*)(const std::string&)> kEnds[] = {
      {"hall", &AvatarSceneManager::CloseAvatarScene}, {"attic", &AvatarSceneManager::DisposeScene}};
  stages().OpenAvatarScene("cellar");
  Await([&] { return IsShown("cellar"); });
  for (const auto& [path, end] : kEnds) {
    // The reply is held back until the stage has been closed or disposed of, so the archive surely
    // arrives too late. Twenty steps then give it time to arrive; it must neither make a stage nor
    // answer, nor hide cellar.
    sends = false;
    stages().OpenAvatarScene(path, true, 0, [] { ADD_FAILURE() << "it was closed"; });
    Step(2);
    (stages().*end)(path);
    sends = true;
    Step(20);
    EXPECT_FALSE(Find(path));
    EXPECT_FALSE(engine::Scene::Find(path));
    EXPECT_TRUE(IsShown("cellar"));
  }
}

TEST_F(LateStages, StayBehindThoseThatWereOpenedMeanwhile) {
  stages().OpenAvatarScene("cellar");
  Await([&] { return IsShown("cellar"); });
  stages().CloseAvatarScene("cellar");
  sends = false;
  int answers = 0;
  // The order of asking is hall, attic, cellar, but cellar had been loaded before and is there
  // first. The late two are answered as they come, yet stay hidden behind it. Going back then
  // follows the order of asking in reverse, not that of arrival.
  for (const char* late : {"hall", "attic"}) stages().OpenAvatarScene(late, true, 0, [&] { ++answers; });
  stages().OpenAvatarScene("cellar");
  sends = true;
  Await([&] { return answers == 2; });
  for (const char* next : {"cellar", "attic", "hall"}) {
    EXPECT_EQ(stages().GetCurrentScenePath(), next);
    for (const std::string& name : kNames) EXPECT_EQ(IsShown(name), name == next) << name;
    stages().CloseAvatarScene(next);
    stages().ReturnToLast();
  }
}

TEST_F(LateStages, TellAPanelThatOpensItsStageOnlyWhenItIsSeen) {
  int told = 0;
  auto& wheel = engine::Scene::Create("panel").Add<HeroSummonRaceAvatar>();
  wheel.avatarScenePrefabPath = "hall";
  wheel.OnLoadAvatarSceneComplete = [&] { ++told; };
  for (int i = 0; i < 2; ++i) {
    wheel.object().SetActive(false);
    wheel.object().SetActive(true);
    Await([] { return IsShown("hall"); });
  }
  EXPECT_EQ(told, 1);
}

/// Whatever is opened, closed and disposed of, in whatever order it arrives.
TEST_F(LateStages, AThousandOfThemLeaveNothingBehind) {
  // Each callback below holds a copy of this pointer. A use count of 1 at the end therefore proves
  // that the manager has let go of every callback, answered or not.
  auto held = std::make_shared<int>(0);
  const auto below = [](int end) { return engine::Random::Range(0, end); };
  engine::Random::Seed(27);
  for (int i = 0; i < 5000; ++i) {
    const std::string& name = kNames[static_cast<std::size_t>(below(3))];
    switch (below(7)) {
      case 0:
        Miss(name);
        break;
      case 1:
        stages().CloseAvatarScene(name);
        break;
      case 2:
        stages().DisposeScene(name);
        Game::Common::AssetManager::GetInstance().UnloadUnusedAssets(false);
        break;
      case 3:
        Step(below(4));
        if (below(4) > 0) break;
        stages().OpenAvatarScene(name);  // whoever waits for it gets it
        Await([&] { return Find(name) != nullptr; });
        break;
      // Three of the seven draws land here, so about 2100 of the 5000 rounds open a stage with a
      // callback. Many are closed before it arrives, which is why only more than 500 answers are
      // asked for.
      default:
        stages().OpenAvatarScene(name, below(3) > 0, 0, [held] { ++*held; });
    }
    // At most one managed stage is seen, and it is the present one.
    const AvatarScene* const present = stages().currentAvatarScene();
    ASSERT_TRUE(!present || present->object().active()) << i;
    if (below(100) == 0) stages().ClearAllScenes();
    log.lines.clear();
  }
  EXPECT_GT(*held, 500);
  EXPECT_GT(requests, 50);
  stages().ClearAllScenes();
  Step(20);
  EXPECT_EQ(engine::Scene::roots().size(), 1u);  // the managers'
  EXPECT_EQ(held.use_count(), 1);
}

}  // namespace
