/*
 * Fills the static hooks through which maps, the camera and entities call into fights, so that
 * those need not include fight code. Call it before any of these hooks is used. Most of the hooks
 * forward to the current opening, if there is one.
 */
#include "fight/join_fights.h"

#include "common/state/present_map.h"
#include "entity/character_entity.h"
#include "entity/entity_hooks.h"
#include "fight/cinema/cinema_manager.h"
#include "fight/fight_hooks.h"
#include "fight/headinfo/head_info_mgr.h"
#include "fight/start/fight_start_controller.h"
#include "world/camera/camera_stage.h"
#include "world/scene/map_life.h"

namespace Game::Logic::Fight {

using Common::CameraStage;
using Common::MapLife;
using Entity::EntityHooks;

void JoinFights() {
  using Opening = FightStartController;
  MapLife::prepareFight = [] { Opening::Create(); };
  // A fight that was aborted meanwhile has no opening.
  CameraStage::initFight = [] {
    if (Opening::current()) Opening::current()->Init();
  };
  CameraStage::executeFight = [] {
    if (Opening::current()) Opening::current()->Execute();
  };
  EntityHooks::joinOpening = [](Entity::CharacterEntity& character) { Opening::GetInstance().AddEntity(&character); };
  FightHooks::clearGuide = &Opening::GuideClear;
  // A reconnection matters to the opening only while the present map is a fight.
  FightHooks::onReconnected = [](bool isSuccess) {
    if (Opening::current() && Common::presentMap.isFight) {
      Opening::current()->OnReconnected(isSuccess);
    }
  };

  EntityHooks::isCinemaPlaying = [] {
    // HasInstance comes first, so that the question is answered with false when there is no
    // manager.
    return Cinema::CinemaManager::HasInstance() && Cinema::CinemaManager::GetInstance().isPlaying();
  };
  EntityHooks::showAction = [](const PBProto::FightAction& action) { return HeadInfoMgr::GetInstance().Show(action); };
}

}  // namespace Game::Logic::Fight
