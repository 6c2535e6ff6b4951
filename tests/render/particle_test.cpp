/*
 * Effects are requested from the particle manager and followed until they end. A request returns a
 * holder at once, while the effect object may arrive some frames later; when the holder ends, the
 * object is parked under its name for the next request. The holder pointer turns empty once its
 * use is over, so loops test it before they look inside. The remaining tests cover lines drawn
 * between two points and the choice of an effect's name by quality.
 */
#include "common/settings/layer_define.h"
#include "render/effects/line_wave.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "tests/support/client.h"

namespace Game::Common {
namespace {

using engine::Ptr;
using engine::Scene;
using engine::SceneObject;
using Holder = Ptr<ParticleInstance>;

class Effects : public support::Client {
 protected:
  Effects() { Start(); }
  ~Effects() override { Scene::Clear(); }  // the last effects end while somebody counts them

  static ParticleManager& manager() { return ParticleManager::GetInstance(); }
  // The listener is added to each instance played through here, so `ended` counts the endings of
  // all of them together.
  Holder Play(const std::string& name = "hit_lod1", float duration = 0, float cutTime = 0) {
    const Holder holder =
        manager().GetParticleInstance(name, EParticleType::Player, LayerDefine::EffectLayer, true, cutTime);
    holder->SetDuration(duration);
    holder->OnParticleEnd.Add([this](ParticleInstance&) { ++ended; });
    return holder;
  }
  /// Plays on until the effect is there.
  Holder PlayLoaded(const std::string& name = "hit_lod1", float duration = 0, float cutTime = 0) {
    const Holder holder = Play(name, duration, cutTime);
    // An effect that ends before it arrives would have no object to wait for, so an empty holder
    // stops the waiting too.
    FramesUntil([&] { return !holder || holder->particleObj(); });
    return holder;
  }
  // Counts just the kind that `Play` asks for.
  static std::size_t Live() { return manager().GetParticleList(EParticleType::Player).size(); }

  int ended = 0;
};

// However an effect ends, its listeners must hear of it exactly once and the manager's list must
// be empty afterwards.
TEST_F(Effects, EndOnceWhateverHappens) {
  // Puts the holder beneath a new object, so that destroying the owner takes the effect along.
  const auto hang = [](const Holder& holder) {
    SceneObject& owner = Scene::Create("owner");
    holder->transform().SetParent(&owner.transform());
    return Ptr(&owner);
  };
  // Each entry only brings the end about; the loop below does the checking. The entries that must
  // end before loading use names not played earlier in the table: `hit_lod1` is parked by then and
  // would be there at once.
  const std::pair<const char*, std::function<void()>> kEnds[] = {
      {"its time is over", [&] { PlayLoaded("hit_lod1", 0.2f); }},
      {"it is given back, twice",
       [&] {
         const Holder holder = PlayLoaded();
         manager().AddToCache(holder.get());
         manager().AddToCache(holder.get());
       }},
      {"a listener gives it back",
       [&] {
         const Holder holder = PlayLoaded("hit_lod1", 0.1f);
         // This gives the effect back from within its own ending, which must not set off a second
         // one.
         holder->OnParticleEnd.Add([](ParticleInstance& ending) { manager().AddToCache(&ending); });
       }},
      {"it is destroyed as it is hidden",
       [&] {
         const Holder holder = PlayLoaded();
         // The holder is destroyed in the middle of `AddToCache`, at the moment it is hidden.
         holder->object().Add<support::OnHidden>().act = [&] { holder->object().DestroyNow(); };
         manager().AddToCache(holder.get());
       }},
      {"it is given back before it is loaded", [&] { manager().AddToCache(Play("dust_lod2").get()); }},
      {"there is no such effect", [&] { Play("nothing"); }},
      {"its owner goes", [&] { hang(PlayLoaded())->Destroy(); }},
      {"its owner goes before it is loaded", [&] { hang(Play("dust_lod1"))->Destroy(); }},
      {"its owner goes while it is paused",
       [&] {
         const Holder holder = PlayLoaded();
         holder->Pause();
         hang(holder)->Destroy();
       }},
      {"the scene goes",
       [&] {
         // Without a parent it belongs to the scene alone and goes when that is unloaded.
         PlayLoaded()->transform().SetParent(nullptr);
         Scene::Unload();
       }},
      {"all effects go", [&] { PlayLoaded(), manager().ClearAll(); }},
  };
  for (const auto& [what, end] : kEnds) {
    ended = 0;
    end();
    FramesUntil([&] { return ended > 0; });
    // The first ending stops the wait; these further frames give a second one time to show itself.
    Frames(10);
    EXPECT_EQ(ended, 1) << what;
    EXPECT_EQ(Live(), 0u) << what;
  }
}

TEST_F(Effects, PlayAgainWithoutLoading) {
  const Holder first = PlayLoaded();
  const Ptr<SceneObject> effect = first->particleObj();
  manager().AddToCache(first.get());
  EXPECT_FALSE(first) << "whoever keeps it does not reach the next user";
  EXPECT_FALSE(effect->active());
  Frames(2);

  const Holder second = Play();
  // The very same object, and available without a frame in between.
  EXPECT_EQ(second->particleObj(), effect.get());
  EXPECT_TRUE(second->IsPlaying() && effect->active());
  EXPECT_EQ(effect->layer, LayerDefine::EffectLayer);
  int loaded = 0;
  // Where the effect is already there, the callback runs inside this call. An empty callback is
  // refused.
  EXPECT_TRUE(second->AddLoadedCallBack([&](ParticleInstance&) { ++loaded; }));
  EXPECT_EQ(loaded, 1);
  EXPECT_FALSE(second->AddLoadedCallBack(nullptr));
  second->SetScale(3);
  manager().AddToCache(second.get());
  Frames(2);
  // The scale of 3 belonged to the last user and must not be inherited.
  EXPECT_EQ(Play()->transform().localScale, engine::kOne);
}

TEST_F(Effects, ALateOneIsKeptForLater) {
  // Given back while still loading. Its object will arrive with nobody waiting, and must not be
  // handed to `next`, which asked for another name.
  manager().AddToCache(Play("heal_lod1").get());
  Frames(2);
  std::vector<std::string> loaded;
  const Holder next = Play("dust_lod1");
  next->AddLoadedCallBack([&](ParticleInstance&) { loaded.emplace_back("the first"); });
  next->AddLoadedCallBack([&](ParticleInstance& holder) { loaded.push_back(holder.particleObj()->name); });
  FramesUntil([&] { return !loaded.empty(); });
  EXPECT_EQ(loaded.size(), 1u) << "a new callback replaces the one before";
  EXPECT_TRUE(loaded[0].starts_with("dust")) << loaded[0];
  // Time for the abandoned load to finish. The next request then has its object at once, so it
  // came from the cache.
  Frames(20);
  EXPECT_TRUE(Play("heal_lod1")->particleObj()) << "the first one's effect was parked under its own name";
}

TEST_F(Effects, TimeRunsAsItIsTold) {
  // Played and parked first, so that later requests for it start without a loading time that would
  // blur the measurement.
  manager().AddToCache(PlayLoaded("heal_lod1").get());
  Frames(2);
  const auto seconds = [&](const Holder& holder) {
    float passed = 0;
    // Assumes that a plain frame lasts 0.05 seconds. The limit of 5 ends the loop for an effect
    // that does not end.
    for (; holder && passed < 5; passed += 0.05f) Frames(1);
    return passed;
  };
  // Cutting 0.5 from 2 leaves 1.5. The tolerance is a little more than one frame.
  EXPECT_NEAR(seconds(Play("heal_lod1", 2, 0.5f)), 1.5f, 0.06f);
  Frames(1);
  const Holder fetched = Play("dust_lod1", 0.5f);
  // One frame of three seconds while the effect may still be on its way. Counted from the request,
  // its half second would be long over.
  Frames(1, 3);
  FramesUntil([&] { return !fetched || fetched->particleObj(); });
  EXPECT_NEAR(seconds(fetched), 0.5f, 0.06f) << "its time begins when it has arrived";
  Frames(1);
  engine::Clock::timeScale = 0;
  const Holder frozen = Play("heal_lod1", 2, 0.5f);
  frozen->OnFreezeFrame(2);
  EXPECT_EQ(frozen->particleObj()->layer, LayerDefine::FreezeFrameEffectLayer);
  const auto& systems = *frozen->ParticleSystems();
  const engine::Vector3 before = systems.back()->particles().back().position;
  Frames(3);
  EXPECT_FALSE(systems.back()->particles().back().position == before) << "the game stands still, the effect does not";
  // 2 - 0.5 = 1.5 seconds played at double speed take 0.75. Three frames, 0.15, have gone by,
  // which leaves 0.6.
  EXPECT_NEAR(seconds(frozen), 0.6f, 0.06f);
}

TEST_F(Effects, AreClearedByKind) {
  std::vector<Holder> holders;
  // Must exist before the requests, because the last kind is placed beneath it.
  Scene::Create("UI Root");
  for (int type = 0; type <= 11; ++type) {
    holders.emplace_back(manager().GetParticleInstance("dust_lod1", static_cast<EParticleType>(type)));
  }
  manager().ClearType(EParticleType::Bullet);
  // The index is the kind's number, so 7 is the one cleared and its neighbours show that nothing
  // else was.
  EXPECT_FALSE(holders[7]);
  EXPECT_TRUE(holders[6] && holders[8]);
  EXPECT_EQ(holders[11]->transform().parent()->object().name, "UI Root");
  manager().ClearAll();
  Frames(1);
  for (const Holder& holder : holders) EXPECT_FALSE(holder);
  EXPECT_EQ(manager().GetParticleInstance("", EParticleType::UI), nullptr);
}

TEST_F(Effects, AimTheirLines) {
  const Holder holder = PlayLoaded("dust_lod1");
  // The global type is meant; the holder has a method of the same name, which passes both ends on
  // to this component.
  auto& line = holder->particleObj()->Add<::LineWave>();
  holder->LineWave({1, 0, 0}, {1, 0, 5});
  Frames(1);
  // From (1, 0, 0) to (1, 0, 5).
  EXPECT_EQ(line.lengh, 5);
  const auto* const shown = line.object().Get<engine::LineRenderer>();
  ASSERT_EQ(shown->points.size(), 2u);
  EXPECT_EQ(shown->points[1], (engine::Vector3{1, 0, 5}));
  manager().AddToCache(holder.get());
  // A parked effect must not keep its old line, or the next user would briefly show it.
  EXPECT_TRUE(shown->points.empty());
}

TEST_F(Effects, LinesFindOutWhoseChildTheyHaveBecome) {
  SceneObject &first = Scene::Create("first"), &second = Scene::Create("second");
  second.transform().localPosition = {0, 0, 3};
  SceneObject& child = first.AddChild("line");
  auto& line = child.Add<::LineWave>();
  line.SetTargetPosition({0, 0, 5});
  Frames(2);
  EXPECT_EQ(line.lengh, 5);
  child.SetActive(false);
  // The local position is kept, so the line moves with its new parent to z = 3. The change happens
  // while it is inactive and the old parent is then destroyed, so a parent remembered from before
  // would no longer exist.
  child.transform().SetParent(&second.transform(), false);
  first.DestroyNow();
  child.SetActive(true);
  Frames(1);
  // The target stays at z = 5 and the line now starts at 3, so 5 - 3 = 2.
  EXPECT_EQ(line.lengh, 2);
}

TEST(EffectNames, SayHowMuchDetail) {
  using enum QualityLevelType;
  EXPECT_EQ(ParticleResMgr::GetEffectLodName("hit", High, "fx"), "fx/hit_lod1");
  EXPECT_EQ(ParticleResMgr::GetEffectLodName("hit", Low, ""), "hit_lod2");
  // A level outside the known ones gets the full detail of `_lod1`.
  EXPECT_EQ(ParticleResMgr::GetEffectLodName("hit", static_cast<QualityLevelType>(0), ""), "hit_lod1");
  // A name that already carries `_lod` is left as it is, even for low quality.
  EXPECT_EQ(ParticleResMgr::GetEffectLodName("hit_lod", Low, ""), "hit_lod");
}

}  // namespace
}  // namespace Game::Common
