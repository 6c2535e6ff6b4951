/*
 * Registers the components of growing land with the class registry, and some of their methods as
 * operations. It creates no objects; it only names types and methods.
 */
#include "assets/class.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/operations.h"
#include "idle/generation/condition_tree_node.h"
#include "idle/generation/gen_monster_node.h"
#include "idle/generation/nav_link_custom.h"
#include "idle/generation/scene_gen_logic.h"
#include "idle/generation/scene_markers.h"
#include "idle/generation/scene_node_set.h"
#include "idle/generation/section_def.h"
#include "idle/generation/small_parts.h"
#include "world/navigation/contact_relays.h"

namespace assets {

void DescribeGrowingLand() {
  using namespace Game::Logic::OfflineBattle;
  Classes::Add<SceneNode, ConnectPoint, SceneNodeSet, GameObjectSet, SectionDef, ConditionTreeNode, StartPoint,
               SceneGenRoot, SceneGenLogic>();
  Classes::Add<GenMonsterNode, GenSceneNode, GenSecenRootNode, NavLinkCustom, AreaFill, RandomYRotateScale, DelayHide,
               Selector>();
  // These two live outside the namespace opened above and so need their full names.
  Classes::Add<Game::Common::SPhysics::Base3DCollider, Game::Common::SPhysics::Base3DCollision>();
  using engine::Operations;
  // Methods are passed as template arguments, so renaming or removing one stops the build here
  // until the list is changed too.
  Operations::Add<&SceneGenLogic::GenNext, &SceneGenLogic::GenOne, &SceneGenLogic::GenOne_NoXMinus,
                  &SceneGenLogic::NavTo, &SceneGenLogic::NoGrow>();
  Operations::Add<&Selector::ActiveCollidEffect, &Selector::ActiveCollidBoundEffect, &Selector::ActiveNoCandidateEffect,
                  &Selector::HideAllEffect>();
  Operations::Add<&DelayHide::FromNow>();
}

}  // namespace assets
