/*
 * Binds the bubble item and the buff panel for Lua scripts; of their members, just those listed
 * here are bound.
 */
#include "entity/buff/hero_buff_panel.h"
#include "fight/headinfo/head_bubbles.h"
#include "script/host/binding.h"

namespace script {

void ExposeHeadInfo(lua_State* lua) {
  using B = HeroBubbleItem;
  Class<B, engine::Component>(lua, "HeroBubbleItem")
      .Fields<&B::Offset>()
      .Methods<&B::Show, &B::ShowWithEntityId, &B::OnTweenFinish, &B::Hide>();
  using P = Game::Logic::HeadInfo::HeroBuffPanel;
  // Scripts depend on this full dotted name, unlike the bare one above.
  Class<P, engine::Component>(lua, "Game.Logic.HeadInfo.HeroBuffPanel")
      .Methods<&P::RegisterEventsWithEntityId, &P::UnregisterEvents>();
}

}  // namespace script
