/*
 * Gives the engine's scene layers as plain int constants, for code that wants a number and not the
 * enum. Each value is converted from its enumerator at compile time, so a renumbering in the
 * engine carries over with the next build.
 */
#pragma once

#include "engine/scene/layer.h"

namespace Game::Common {

// A base of its own because LayerDefine could not call its own constexpr function in the
// initialisers of its constants: the function counts as undefined until the class is complete.
// LayerDefine inherits it privately, so Of stays hidden from users.
class LayerNumber {
 protected:
  static constexpr int Of(engine::Layer layer) { return static_cast<int>(layer); }
};

/// The numbers of the layers that the client uses.
class LayerDefine : LayerNumber {
 public:
  static constexpr int TerrainLayer = Of(engine::Layer::Terrain);
  static constexpr int Bone2DAvatar = Of(engine::Layer::Bone2DAvatar);
  static constexpr int ObjectLayer = Of(engine::Layer::Object);
  static constexpr int UserLayer = Of(engine::Layer::User);
  static constexpr int PlayerLayer = Of(engine::Layer::Player);
  static constexpr int NpcLayer = Of(engine::Layer::NPC);
  static constexpr int DefaultLayer = Of(engine::Layer::Default);
  static constexpr int UILayer = Of(engine::Layer::UI);
  static constexpr int TopUILayer = Of(engine::Layer::TopUI);
  static constexpr int EffectLayer = Of(engine::Layer::Effect);
  static constexpr int MainInterface = Of(engine::Layer::MainInterface);
  static constexpr int AvatarLayer = Of(engine::Layer::Avatar);
  static constexpr int ModelOverUI = Of(engine::Layer::ModelOverUI);
  static constexpr int CinemaLayer = Of(engine::Layer::Cinema);
  static constexpr int FightEffect = Of(engine::Layer::FightEffect);
  static constexpr int GuiderLayer = Of(engine::Layer::Guider);
  static constexpr int FreezeFramePlayerLayer = Of(engine::Layer::FreezeFramePlayer);
  static constexpr int FreezeFrameEffectLayer = Of(engine::Layer::FreezeFrameEffect);
  static constexpr int Anniversary = Of(engine::Layer::Anniversary);
};

}  // namespace Game::Common
