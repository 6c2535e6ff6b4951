#pragma once

namespace engine {

/// What cameras and rays tell scene objects apart by.
enum class Layer {
  Default,
  TransparentFX,
  Terrain,
  Object,
  Water,
  UI,
  TopUI,
  User,
  Player,
  NPC,
  Monster,
  Pet,
  Building,
  Plant,
  DynamicObject,
  Fly_Object,
  Effect,
  SceneEffect,
  FightEffect,
  FreezeFramePlayer,
  FreezeFrameEffect,
  Avatar,
  Bone2DAvatar,
  ModelOverUI,
  MainInterface,
  Cinema,
  Guider,
  Anniversary,
  Reflection,
  Teleport,
  PointToObject,
  SPC
};

}  // namespace engine
