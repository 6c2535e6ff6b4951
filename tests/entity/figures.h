/*
 * Lets tests run character views whose models, clips and effects are loaded from small assets
 * stored as script text. The constructor writes the model rows and installs the assets, then
 * creates the ActorManager; Create asks it for a view, and Ready also waits until that view is
 * loaded. Await runs frames until a condition holds, while Pass runs a given time in Steps.
 */
#pragma once

#include "common/pools/mono_pool_manager.h"
#include "common/state/frame_sync_mgr.h"
#include "entity/fight_object_behaviour.h"
#include "entity/view/actor_manager.h"
#include "entity/view/animation_control.h"
#include "render/quality/game_quality_base.h"
#include "tests/entity/fixture.h"
#include "tests/support/stored_assets.h"

namespace Game::Logic::Entity {

/// Views with models that are loaded: 1 is an imp, 2 one with a bat on its shoulder, 3 one that has no clips.
template <class Place>
class FiguresOn : public Place, public support::StoredAssets {
 protected:
  using Place::Row, Place::Live;

  FiguresOn() {
    Row("ConfModel", 1,
        "model_path = 'figure/Imp', model_name = 'imp', animationlist = {{name = 'hit', effect_ban = 'glow'}}");
    Row("ConfModel", 2,
        "model_path = 'figure/Imp', model_name = 'imp', is_pet_model = 1, pet_model_name = 'bat', "
        "pet_action_list = {{owner_action = 'hit', pet_action = 'fly_pet'}}");
    Row("ConfModel", 3, "model_path = 'figure/Stone', model_name = 'stone'");
    // Left unclosed: an entry adds the length and the closing brace, as in clip + "0.5 }".
    const std::string clip = "return AnimationClip { name = 'clip', length = ";
    // Paths follow a model's row: model_path, then Prefab and model_name, or AnimationClip and
    // model_name@clip. The stone has no clip entries, and the bat's fly_pet lies among the imp's.
    // In the imp, the hand at x = 1 under a root scaled by 2 sits 2 units out.
    Install({
        {"figure/Imp", "return Object 'imp' {}"},
        {"figure/Imp/Prefab/imp", R"(return Object 'imp' { scale = {2, 2, 2},
            FightObjectBehaviour { mAnimation = '.',
              bindNodeArray = {{name = 'Bind_Hit', transform = 'hand'}, {name = 'Bind_Root', transform = 'imp', scale = 0}},
              bindEffectArray = {{transfrom = 'hand', effectPath = 'figure/glow'}},
              highQualityBindEffectArray = {{transfrom = 'hand', effectPath = 'figure/glow'}, {transfrom = 'imp', effectPath = 'figure/glow'}},
              signatureEffectArray = {{transfrom = 'hand', effectPath = 'figure/star'}, {transfrom = 'imp', effectPath = 'figure/star'}},
            },
            Animation {}, Object 'hand' { position = {1, 0, 0} } })"},
        {"figure/Imp/Prefab/bat", "return Object 'bat' { FightObjectBehaviour { mAnimation = '.' }, Animation {} }"},
        {"figure/Imp/AnimationClip/imp@stand", clip + "1, wrap = 'Loop' }"},
        {"figure/Imp/AnimationClip/imp@hit", clip + "0.5 }"},
        {"figure/Imp/AnimationClip/imp@win", clip + "0.3 }"},
        {"figure/Imp/AnimationClip/imp@fly_pet", clip + "0.4 }"},
        {"figure/Stone", "return Object 'stone' {}"},
        {"figure/Stone/Prefab/stone",
         "return Object 'stone' { FightObjectBehaviour { mAnimation = '.' }, Animation {} }"},
        {"figure/glow", "return Object 'glow' {}"},
        {"figure/star", "return Object 'star' {}"},
    });
    ActorManager::CreateInstance();
  }
  // The quality level is static, so a test that changes it must not pass it on to the next.
  ~FiguresOn() override { GameQualityBase::mQualityLevel = QualityLevelType::High; }

  static CharacterInstance& Create(int modelId, std::vector<std::string> animations = {"stand"}) {
    return dynamic_cast<CharacterInstance&>(*ActorManager::GetInstance().CreateActorInstance(
        modelId, animations, true, Common::EPriorityLevel::Medium, false, false));
  }
  static CharacterInstance& Ready(int modelId, std::vector<std::string> animations = {"stand"}) {
    CharacterInstance& actor = Create(modelId, std::move(animations));
    Await([&] { return actor.IsReady(); });
    return actor;
  }
  static void Step(float seconds = 0.05f) {
    // With both numbers equal, Map's Live runs one frame; the two managers below are not part of
    // it.
    Live(seconds, seconds);
    Common::FrameSyncMgr::GetInstance().UpdateFrame(seconds);
    Common::MonoPoolManager::GetInstance().UpdateFrame(seconds);
  }
  template <class Over>
  static void Await(Over over) {
    support::Await([&] {
      // Checked first, so a condition that already holds costs no frame.
      if (over()) return true;
      Common::AutoLoadManager::GetInstance().UpdateFrame(0);
      Step();
      return false;
    });
  }
  static void Pass(float seconds, float frame = 0.05f) {
    for (float time = 0; time < seconds - frame / 2; time += frame) Step(frame);
  }
  static bool Plays(const CharacterInstance& actor, const std::string& name) {
    // Clips are looked up as imp@name, so this suits models 1 and 2; a view that has no animation
    // yet counts as playing nothing.
    return actor.mAnimation && actor.mAnimation->IsPlaying("imp@" + name);
  }
};
using Figures = FiguresOn<Map>;

}  // namespace Game::Logic::Entity
