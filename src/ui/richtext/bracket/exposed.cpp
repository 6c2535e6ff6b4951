#include "engine/ui/font.h"
#include "script/host/binding.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/utf16.h"

namespace script {

void ExposeMarkedTexts(lua_State* lua) {
  using C = ExUIRichCommon;
  Class<C>(lua, "ExUIRichCommon")
      .Event<&C::RichEventClickHandler>("RichEventClickHandler")
      .Event<&C::LinkClickHandler>("LinkClickHandler")
      .Method<Overload<bool(std::string_view)>(&C::SendGameEvent)>("SendGameEvent")
      .Method<&richtext::AsPlainText>("AsPlainText");
}

}  // namespace script
