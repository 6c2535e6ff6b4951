/*
 * Makes messages, translated texts and icons reachable from Lua. ExposeNotices runs one function
 * for messages and one for icons, and each binds C++ types to the names that scripts use. Where a
 * script may call a method in more ways than C++ allows, a small lambda stands in between and
 * sorts the arguments. Members listed without a text take their script name from C++, so renaming
 * one, even to mend its spelling, changes what scripts must write.
 */
#include "engine/ui/texture_widget.h"
#include "resources/assets/loader_path_manager.h"
#include "script/host/binding.h"
#include "script/host/rest.h"
#include "ui/widgets/atlas_manager.h"
#include "ui/widgets/gray_group.h"
#include "ui/widgets/lang_manager.h"
#include "ui/widgets/message_code_manager.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"
#include "ui/widgets/ui_texture_icon.h"
#include "ui/widgets/ui_texture_specify.h"

namespace script {
namespace {

using namespace Game::Common;
using engine::Component;

/// A code with any number of parameters, or the text, picture and number of an item.
constexpr auto kShowMessage = [](MessageCodeManager& manager, const core::Value& what, const Rest& rest) {
  // The type of the first argument decides: a text is shown as it is, with a missing picture
  // passed as an empty value and a missing number as nullopt. Anything else is read as a code.
  if (what.isText()) {
    return manager.ShowMessage(std::string(what.text()), rest.empty() ? core::Value() : rest[0],
                               rest.size() > 1 ? rest[1].Number<int>() : std::nullopt);
  }
  MessageCodeManager::Parameters parameters;
  for (const core::Value& each : rest) {
    // A value that does not convert to a whole list becomes one parameter. It is appended before
    // it is read, so it keeps its place: code 7 followed by two single values gives two parameters
    // in that order.
    if (!core::FromValue(each, parameters)) core::FromValue(each, parameters.emplace_back());
  }
  manager.ShowMessage(what.To<int>(), parameters);
};
/// One list of values, or each on its own.
constexpr auto kGetLangValue = [](LangManager& manager, int key, const Rest& replaces) {
  // A key alone takes the overload without replacements; a key with a and b, loose or in one list,
  // passes both on.
  return replaces.empty() ? manager.GetLangValue(key) : manager.GetLangValue(key, replaces.Unpacked());
};

/// Scripts also name the icon and its mask, which do not matter for the atlas.
constexpr auto kSetIcon = [](AtlasManager& manager, const AtlasManager::Atlas& atlas, const std::string& group,
                             const std::string& /*path*/, const engine::UI::TextureWidget* texture,
                             const engine::Texture* /*mask*/) { return manager.SetIcon(atlas, group, texture); };

void ExposeMessages(lua_State* lua) {
  using M = MessageCodeManager;
  using Channel = M::EMessageCodeChannel;
  using Pram = M::EMessageCodePramType;
  // The same enumeration goes under two names, so scripts can use either path.
  Enumeration<Channel>(lua, "Game.Common.EMessageCodeChannel");
  Enumeration<Channel>(lua, "Game.Common.Message.MessageCodeManager.EMessageCodeChannel");
  Enumeration<Pram>(lua, "Game.Common.EMessageCodePramType");
  Class<M::MessageCodePramData>(lua, "Game.Common.MessageCodePramData")
      .Fields()
      .Methods<&M::MessageCodePramData::GetMessageCodePram>();
  // Both m_Enable and enable lead to the same flag, so a change through one shows in the other.
  Class<M>(lua, "Game.Common.Message.MessageCodeManager")
      .Singleton()
      .Method<kShowMessage>("ShowMessage")
      .Methods<&M::ShowCustomMessage, &M::ChatChannelNotify, &M::ChatChannelNotNotify>()
      .Field<&M::m_Enable>("m_Enable")
      .Field<&M::m_Enable>("enable");
  Class<LangManager>(lua, "LangManager")
      .Singleton()
      .Method<kGetLangValue>("GetLangValue")
      .Methods<&LangManager::Clear>();
}

void ExposeIcons(lua_State* lua) {
  using A = UIRenderTextureAtlasIcon;
  Class<RenderTextureAtlas>(lua, "Game.Common.RenderTextureAtlas").Properties<&RenderTextureAtlas::group>();
  // SetIcon goes through kSetIcon, which drops the third and fifth arguments of the script; the
  // texture must stay the fourth.
  Class<AtlasManager>(lua, "Game.Logic.IconAtlas.AtlasManager")
      .Singleton()
      .Method<kSetIcon>("SetIcon")
      .Methods<&AtlasManager::UpdateFrame, &AtlasManager::Clear, &AtlasManager::GetAtlas,
               &AtlasManager::ReleaseAllAtlas>();
  Class<A, Component>(lua, "UIRenderTextureAtlasIcon")
      .Methods<&A::SetIcon, &A::SetDepth, &A::SetGrayColor, &A::SetRealIcon>()
      .Property<&A::Group, &A::SetGroup>("Group")
      .Fields<&A::mask, &A::isInIconChildDir>();
  Class<UITextureIcon, Component>(lua, "UITextureIcon")
      .Methods<&UITextureIcon::SetIcon, &UITextureIcon::SetTexture, &UITextureIcon::SetGrayColor>()
      .Property<&UITextureIcon::bGray, &UITextureIcon::SetBGray>("bGray")
      .Fields<&UITextureIcon::m_Texture>();
  using T = UITextureSpecify;
  // TextureProperty is a second name for m_Texture, not a separate value.
  Class<T, Component>(lua, "UITextureSpecify")
      .Methods<&T::LoadImage, &T::Destory>()
      .Fields<&T::ShouldMakePixelPerfect, &T::m_Texture>()
      .Field<&T::m_Texture>("TextureProperty")
      .Field<&T::OnLoaded>("OnTextureLoadedEvent");
  using M = UITextureMaterialSpecify;
  // The member is called OnLoaded here too, but scripts know it by another name than that of
  // UITextureSpecify.
  Class<M, Component>(lua, "UITextureMaterialSpecify")
      .Methods<&M::LoadMaterial, &M::Destory>()
      .Fields<&M::ShouldMakePixelPerfect, &M::m_Texture>()
      .Field<&M::OnLoaded>("OnMaterialLoadedEvent");
  // Assigning isGray in a script runs SetIsGray instead of writing a field.
  Class<GrayGroup, Component>(lua, "GrayGroup").Property<&GrayGroup::isGray, &GrayGroup::SetIsGray>("isGray");
}

}  // namespace

// The functions it calls have internal linkage, so other sources can reach these bindings only
// through here.
void ExposeNotices(lua_State* lua) {
  ExposeMessages(lua);
  ExposeIcons(lua);
}

}  // namespace script
