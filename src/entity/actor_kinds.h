#pragma once

/// The numbers are those of the configuration and of scripts.
namespace Game::Logic::Entity {

enum class EActorType : int { Item_Type = 0, Character_Type = 1, Type_Count = 2 };

/// Kinds of views that can be asked for; only the first is made.
enum class EInstanceType : int { Hero = 1, ObjectsWithBones = 3 };

enum class EResourceState : int { NONE = 0, LOADING = 1, SUCCEEDED = 2 };

/// How something, mostly an effect, is placed on a figure.
enum class EAttachMode : int {
  Spawn = 0,                   // where the figure stands now, turned like it
  UserBone = 1,                // below a bind node
  FullScreen = 2,              // in the middle of its parent
  Follow = 3,                  // goes with a bind node, but does not turn with it
  HeadUp = 4,                  // goes with the figure
  FollowWithInitRotation = 5,  // goes with a bind node, turned as that is now
  SpawnWithoutRotation = 6,
  FollowTarget = 7,  // goes with a bind node of another figure
  UIFullScreen = 8,
  None = 9,
};

/// On whom an effect is placed.
enum EAttachOnTarget : int {
  ATTACH_SELF = 1,
  ATTACH_SELF_TARGET = 2,  // leads from the caster to its target
  ATTACH_TARGET = 3,
};

/// The common bind nodes, as GlobalDefine::BindNodeHashArray has them.
enum class EBindNode : int {
  Bind_Root = 0,
  Bind_Hit = 1,
  Bind_L_Hand = 2,
  Bind_L_Weapon = 3,
  Bind_R_Hand = 4,
  Bind_R_Weapon = 5,
  Bind_L_Foot = 6,
  Bind_R_Foot = 7,
  Bind_L_Shoulder = 8,
  Bind_R_Shoulder = 9,
  Bind_Head_Up = 10,
  Bind_Wing = 11,
  Base_Root = 12,
  Bind_Bullet = 13,
  Base_Root_Ex = 14,
  Bind_Max = 15,
};

}  // namespace Game::Logic::Entity
