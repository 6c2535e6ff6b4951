/*
 * Adds the scene cameras and other scene components to the class registry, then lists the methods
 * of the world boss camera and of MediaPlayManager as engine operations. The other classes get no
 * operation here.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "world/map_editor/map_editor_element_area_vertex.h"
#include "world/scene/scene_attachment.h"
#include "world/scene/scene_cameras.h"
#include "world/scene/special_scenes.h"
#include "world/scene/world_boss_scene_camera.h"

namespace assets {

void DescribeSpecialScenes() {
  using namespace Game::Common;
  Classes::Add<CommonSceneCamera, AnniversaryAvatarSceneCamera, SceneAttachment, MediaPlayManager, HeroSummonScene,
               WorldBossSceneCamera, MapEditor::MapEditorElementAreaVertex>();
  using Boss = WorldBossSceneCamera;
  // Ontart is the name of the class's member, so the two must be renamed together.
  engine::Operations::Add<&Boss::SetToFirstFrame, &Boss::SetToLastFrame, &Boss::PlayCameraAnimation,
                          &Boss::CameraSetActive, &Boss::Ontart, &Boss::OnFinish, &MediaPlayManager::PlayerEnd>();
}

}  // namespace assets
