/*
 * Panels that show heroes are driven here the way a UI would drive them, and the tests note which
 * animations the hero then plays. HeroCommonAvatar loads a stage and brings a hero onto it over
 * several frames, so requests can overtake each other, arrive before the stage, or outlive their
 * panel. The fixture gets at the hero by clicking on the holder, whose click callback hands him
 * over. AvatarRenderTexture is tested with the same hero shared by two pictures.
 */
#include "engine/device/screen.h"
#include "engine/ui/texture_widget.h"
#include "resources/assets/loader_path_manager.h"
#include "showcase/avatar_render_texture.h"
#include "showcase/hero/hero_common_avatar.h"
#include "tests/entity/figures.h"

namespace {

/// A stage for imps, who can stand, hit and win.
class HeroesOnShow : public Game::Logic::Entity::Figures {
 protected:
  using ActorInstance = Game::Logic::Entity::ActorInstance;
  using CharacterInstance = Game::Logic::Entity::CharacterInstance;

  HeroesOnShow() {
    engine::Application::SetDataPath(folder / "data");
    Install({{"stage",
              "return Object 'stage' { layer = 'Avatar', AvatarScene { avatarPos = {'place'} }, "
              "Object 'eye' { position = {0, 0, -10}, Camera {} }, Object 'place' { position = {1, 0, 0} } }"}});
    holder.OnClickAvatarEvent = [this](ActorInstance* actor) { shown = dynamic_cast<CharacterInstance*>(actor); };
  }
  void Open() {
    holder.avatarScenePrefabPath = "stage";
    holder.LoadAvatarScene();
  }
  // Clears the field first, so a click that reaches nobody yields null and not the hero of an
  // earlier call.
  CharacterInstance* Shown() {
    shown = nullptr;
    holder.OnClickEvent(holder.object());
    return shown;
  }
  /// Returns what the main hero plays within two seconds from when it is there.
  std::string Plays() {
    Await([&] { return Shown() && shown->IsReady(); });
    return ShownPlays();
  }
  std::string ShownPlays() {
    std::string played, last;
    // Each of the 40 steps is a twentieth of a second. A name is added just when it differs from
    // the one before, so an animation that lasts many frames appears once.
    for (int frame = 0; frame < 40; ++frame) {
      const std::string now = shown->GetCurrentAnimation()->param.name;
      if (std::exchange(last, now) != now) played += now + " ";
      Step();
    }
    return played;
  }

  HeroCommonAvatar& holder = engine::Scene::Create("panel").Add<HeroCommonAvatar>();
  CharacterInstance* shown = nullptr;
};

TEST_F(HeroesOnShow, DoWhatTheyAreAskedForAndGoOn) {
  Open();
  const struct {
    std::function<void()> show;
    const char* plays;
    int told;  // how often that it is there
  } cases[] = {
      {[&] { holder.ShowAvatarByTemplateId(1, "hit,win"); }, "hit win ", 1},
      {[&] { holder.ShowAvatarByTemplateId(1, ""); }, "stand ", 1},
      {[&] { holder.ShowAvatarByTemplateIdThenStand(1, "win"); }, "win stand ", 1},
      {[&] { holder.ShowAvatarAndQueueAnimation(1, "hit", "win"); }, "hit win ", 1},
      {[&] { holder.ShowAvatarOnUIPosition(1, 0, {}, -1, "hit", {}); }, "hit ", 0},
  };
  for (const auto& each : cases) {
    // Each request is made twice, first on an empty stage and then with the hero already there.
    // Both must play the same, but the second has to keep the same instance. After HideAvatar last
    // is null, so a fresh hero differs from it.
    for (const bool isThere : {false, true}) {
      if (!isThere) holder.HideAvatar();
      const CharacterInstance* const last = Shown();
      int told = 0;
      holder.SetLoadedCallback([&] { ++told; });
      each.show();
      EXPECT_EQ(Plays(), each.plays) << &each - cases << isThere;
      EXPECT_EQ(told, each.told) << &each - cases << isThere;
      EXPECT_EQ(shown == last, isThere);  // who is there stays
    }
  }
}

TEST_F(HeroesOnShow, DoWhatTheyWereAskedForLast) {
  Open();
  holder.ShowAvatarByTemplateId(1, "hit");
  // The second request replaces the first, so hit must not be played at all.
  holder.ShowAvatarByTemplateId(1, "win");  // while he is still on the way
  EXPECT_EQ(Plays(), "win ");
  holder.HideAvatar();
  holder.ShowAvatarByTemplateId(1);
  // The hero is not there yet, so the animation has to be kept until he is, and then be followed
  // by stand.
  holder.PlayAnimation("hit", 0);
  EXPECT_EQ(Plays(), "hit stand ");
}

TEST_F(HeroesOnShow, MakeRoomWhenTheNextOneIsThere) {
  Open();
  int ended = 0;
  holder.ShowAvatarByTemplateId(1, "win", [&] { ++ended; });
  Plays();
  engine::Ptr first = shown->fightObjectBehaviour();
  const auto countSeen = [] {
    const auto all = engine::Scene::Find("Character_Root")->GetAllBelow<CharacterInstance>(false);
    return std::ranges::count_if(all, &CharacterInstance::IsReady);
  };
  for (const int next : {3, 2}) {
    holder.ShowAvatarByTemplateId(next);
    // The former hero may still report the end of his animation after the next one was asked for.
    // That must not call the callback of the replaced request. The Ptr turns false once he is
    // destroyed, hence the test before the call.
    if (first) first->ShowCompleteEvent();
    EXPECT_EQ(ended, 0) << "nobody waits for him any more";
    // The count is checked on every pass of the wait: the old hero stays until the new one is
    // ready, so the stage shows neither two nor none.
    Await([&] {
      EXPECT_EQ(countSeen(), 1);
      return Shown()->IsReady();
    });
    EXPECT_EQ(shown->templateId(), next);
  }
  holder.ShowAvatarByTemplateId(1);
  // Hiding has to cancel a hero who is still being loaded, or he would turn up later on an empty
  // stage.
  holder.HideAvatar();
  Step();
  EXPECT_EQ(countSeen(), 0);
  holder.ShowAvatarByTemplateId(1);
  Plays();
  holder.ShowAvatarByTemplateId(99);
  for (int i = 0; i < 20; ++i) Step();
  EXPECT_EQ(countSeen(), 0) << "there is no such hero";
}

TEST_F(HeroesOnShow, WearWhatTheyGetOnTheWay) {
  Game::Common::LoaderPathManager::Init();
  Install({{"effect/glow_lod", "return Object 'glow' {}"}});
  Run("require 'GameConfig/Data/ConfEffect' ConfEffect.glow_lod = {id = 'glow_lod', attatch_mode = 0}");
  Open();
  holder.ShowAvatarByTemplateIdThenStand(1);
  holder.AttachEffect(0, "glow_lod");
  // The search includes inactive objects, because the effect exists already but must stay hidden
  // until its hero is ready.
  const auto* const glow = engine::Scene::Find("Fx_Active")->GetBelow<Game::Common::ParticleInstance>(true);
  ASSERT_TRUE(glow && !glow->object().active());
  Plays();
  EXPECT_TRUE(glow->object().active());
}

TEST_F(HeroesOnShow, ObeyInPicturesToo) {
  Install({{"pictures",
            "return Object 'pictures' { RenderTextureAvatarScene { multiRT = true, avatarPosTmpl = 'place' }, "
            "Object 'place' { Object 'eye' { Camera {} } } }"}});
  engine::SceneObject& frame = engine::Scene::Create("frame");
  frame.Add<engine::UI::TextureWidget>();
  auto& picture = frame.Add<Game::Common::AvatarRenderTexture>();
  picture.avatarScenePrefabPath = "pictures";
  picture.LoadAvatarScene();
  picture.ShowAvatar(1, "hit");
  picture.ShowAvatar(1, "win");
  shown = engine::Scene::Find("Character_Root")->GetBelow<CharacterInstance>(true);
  Await([&] { return shown->IsReady(); });
  EXPECT_EQ(ShownPlays(), "win stand ");
  frame.SetActive(false);
  // The clone shows the same hero from the same scene, so he has two users from here on. The first
  // picture, though inactive, must not keep him hidden.
  engine::SceneObject& another = engine::Scene::Clone(frame);
  another.SetActive(true);
  another.Get<Game::Common::AvatarRenderTexture>()->ShowAvatar(1);
  EXPECT_TRUE(shown->object().active()) << "whoever hid him is not the only one who shows him";
  // The Ptr tells after the step whether he is still alive. The first picture lets go of him and
  // turns to hero 2, while the clone goes on using him.
  const engine::Ptr hero = shown;
  picture.HideAvatarScene();
  picture.ShowAvatar(2);
  Step();
  EXPECT_TRUE(hero) << "he is still in the other picture";
}

TEST_F(HeroesOnShow, MayComeWhileTheirPanelGoes) {
  // Destroys the object it was put under as soon as it is created, which is in the middle of
  // ShowAvatarOnUIPosition.
  struct Ending final : engine::Component {
    void OnCreate() override { transform().parent()->object().DestroyNow(); }
  };
  const auto turning = engine::SceneObject::MakeTemplate("turning");
  turning->Add<Ending>();
  Open();
  // The holder gets a bare pointer, so turning must own the template until the call is over.
  holder.loadingTemplate = turning.get();
  holder.ShowTest = true;
  holder.ShowAvatarOnUIPosition(1, 0, {}, 0, "", {});
  EXPECT_FALSE(Shown());
}

TEST_F(HeroesOnShow, TurnAsFarUnderAFingerOnAScreenOfAnySize) {
  Open();
  holder.ShowAvatarByTemplateId(1);
  Plays();
  holder.OnPressEvent(holder.object(), true);
  for (const int width : {640, 1280, 3840}) {
    engine::Screen::SetResolution(width, width * 9 / 16, false);
    // The turn starts from zero for each width, so that the turns don't add up.
    shown->transform().localRotation = {};
    // The finger moves a sixteenth of the width, 40, 80 or 240 pixels, and each time the hero
    // turns by 80 degrees backwards, which reads as 360 - 80 = 280.
    holder.OnDragEvent(holder.object(), {static_cast<float>(width) / 16, 0});
    EXPECT_NEAR(shown->transform().localEulerAngles().y, 280, 0.1f) << width;
  }
}

TEST_F(HeroesOnShow, WaitForTheirStage) {
  // There is no stage yet, so the requests have to wait for Open, and the later one replaces the
  // earlier.
  holder.ShowAvatarByTemplateIdThenStand(2, "win");
  holder.ShowAvatarByTemplateIdThenStand(1, "hit");
  EXPECT_FALSE(Shown());
  Open();
  EXPECT_EQ(Plays(), "hit ");
  EXPECT_EQ(shown->templateId(), 1);
}

}  // namespace
