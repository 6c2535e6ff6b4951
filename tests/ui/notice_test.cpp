/*
 * Checks how message codes, language texts, icon atlases and grey groups decide what is shown.
 * Tests that need configuration put Lua tables into modules->texts first and then call the
 * managers, from Lua or from C++. Messages gather in MsgPanelManager and are moved to a local list
 * to be read. Icons get their cells from an atlas that counts uses, and grey groups must give back
 * the colours they found.
 */
#include "engine/ui/label.h"
#include "engine/ui/root.h"
#include "engine/ui/texture_widget.h"
#include "tests/support/interpreter.h"
#include "ui/game_ui_manager.h"
#include "ui/widgets/atlas_manager.h"
#include "ui/widgets/gray_group.h"
#include "ui/widgets/lang_manager.h"
#include "ui/widgets/message_code_manager.h"
#include "ui/widgets/msg_panel_manager.h"
#include "ui/widgets/render_texture_atlas.h"

/// Messages, texts and icons.
namespace Game::Common {
namespace {

using support::Interpreter;

TEST_F(Interpreter, MessageCodesGoWhereTheirRowsSay) {
  modules->texts["GameConfig/Data/ConfUpdatePanel"] = "ConfUpdatePanel = {}";
  modules->texts["GameConfig/Data/ConfUIPanel"] = "ConfUIPanel = {}";
  modules->texts["GameConfig/Data/ConfMessageCode"] = R"(ConfMessageCode = {
    [1] = {id = 1, channel = 4, value = "{0} of {1}, {0}!"},
    [2] = {id = 2, channel = 2, value = "nowhere"},
    [3] = {id = 3, channel = 5, value = "{0}", show_mode = 1, pos = {{channel = 4, value = ""}, {channel = 4, value = "own {0}"}}},
    [4] = {id = 4, channel = 4},
  })";
  // Channel 5 reaches the script's chat, hence 5x, and the pos entries of that row send it to the
  // message list as well. Setting enable to false stops code 1, while the Coins item still arrives
  // with its 7.
  Run(R"(chat = {}
    GameDataMgr = {ChatMgr = {MessageCodeNotify = function(self, channel, text) chat[#chat + 1] = channel .. text end}}
    local function Text(text)
      local parameter = Game.Common.MessageCodePramData()
      parameter.m_Type, parameter.m_Pram = Game.Common.EMessageCodePramType.EMCPT_Text, text
      return parameter
    end
    local messages = Game.Common.Message.MessageCodeManager.GetInstance()
    messages:ShowMessage(1, Text("{1}"), Text("10"))
    messages:ShowMessage(1, Game.Common.MessageCodePramData())
    messages:ShowMessage(2)
    messages:ShowMessage(3, Text("x"))
    messages:ShowMessage(4)
    messages:ShowMessage(99)
    messages.enable = false
    messages:ShowMessage(1)
    messages:ShowMessage("Coins", {icon = "coin"}, 7)
    assert(table.concat(chat) == "5x"))");
  MsgInfoList list;
  MsgPanelManager::GetInstance().AddMsgToList(list);
  std::string texts;
  while (const auto info = list.Pop()) {
    texts += info->GetMessageContent() + (info->showMode == EMsgShowMode::StayCenter ? "(centre); " : "; ");
  }
  // Parameters are put in once: a {1} given for {0} is not replaced again. A parameter with
  // nothing set leaves a gap, one that was not passed leaves its placeholder, and a code without a
  // text or without a row shows its number.
  EXPECT_EQ(texts, "{1} of 10, {1}!;  of {1}, !; x(centre); own x; 4; 99; ");
  MsgPanelManager::GetInstance().AddItemToList(list);
  EXPECT_EQ(list.Pop()->item.number, 7);
}

TEST_F(Interpreter, TextsComeWithTheirValues) {
  // D2 pads to two digits, so 7 becomes 07. The value may come bare or in a table.
  modules->texts["GameConfig/Data/ConfText"] = "ConfText = {[1] = {text = '{0:D2} lamps'}}";
  Run("text = LangManager.GetInstance():GetLangValue(1, 7) assert(text == '07 lamps', text)");
  Run("text = LangManager.GetInstance():GetLangValue(1, {8}) assert(text == '08 lamps', text)");
  EXPECT_EQ(LangManager::GetInstance().GetLangValue(2), "");
  EXPECT_TRUE(log.Has("ConfText not exist.2"));
}

// An atlas of 1024 by 1024 with cells of 100 by 100 whose loads are recorded but not answered. As
// loads is constructed after atlas, the loader must not be called while the atlas is being built.
struct Atlas : support::World {
  RenderTextureAtlas atlas{"icons", {1024, 1024, 100, 100}, [this](const std::string& path, int, auto callback) {
                             loads.emplace_back(path, std::move(callback));
                           }};
  std::vector<std::pair<std::string, RenderTextureAtlas::LoadedCallback>> loads;

  // Takes one more use of the icon on each call that finds a cell, so two calls need two releases.
  // The uv is a fraction of the atlas and becomes pixels here; -1, -1 means there was no cell.
  engine::Vector2 Place(const std::string& path) {
    const auto icon = atlas.GetIcon(path, nullptr, 0);
    return icon ? engine::Vector2{icon->uv.x * 1024, icon->uv.y * 1024} : engine::Vector2{-1, -1};
  }
};

TEST_F(Atlas, CellsAreSharedAndUsedAgain) {
  EXPECT_EQ(Place("a"), (engine::Vector2{1, 1}));
  EXPECT_EQ(Place("a"), (engine::Vector2{1, 1}));
  EXPECT_EQ(Place("b"), (engine::Vector2{102, 1}));
  EXPECT_EQ(loads.size(), 2u);
  // Cells lie 101 apart starting at 1, so ten fit in a row. With a and b these eight fill the
  // first row, and c opens the second at y = 102. The 89 after it bring the total to 10 * 10 =
  // 100, which is full.
  for (int i = 0; i < 8; ++i) Place("row" + std::to_string(i));
  EXPECT_EQ(Place("c"), (engine::Vector2{1, 102}));
  for (int i = 0; i < 89; ++i) Place("more" + std::to_string(i));
  EXPECT_TRUE(atlas.IsFull());
  EXPECT_EQ(Place("d"), (engine::Vector2{-1, -1}));
  atlas.ReleaseIcon("a");
  EXPECT_TRUE(atlas.IsFull());  // somebody else still uses it
  atlas.ReleaseIcon("a");
  EXPECT_EQ(Place("d"), (engine::Vector2{1, 1}));
}

TEST_F(Interpreter, ScriptsFindAnAtlasForAnIcon) {
  modules->texts["GameConfig/Data/ConfAtlasGroup"] =
      "ConfAtlasGroup = {g = {atlas_width = 512, atlas_height = 256, sprite_width = 100, sprite_height = 60}}";
  engine::Scene::Create("icon").Add<engine::UI::TextureWidget>();
  Run(R"(
    local widget = Engine.Scene.Find('icon'):GetComponent('Engine.UI.TextureWidget')
    assert(Game.Logic.IconAtlas.AtlasManager.GetInstance():SetIcon(nil, 'g', 'coin', widget, nil).group == 'g'))");
}

TEST_F(Interpreter, AnAtlasThatHasNoRoomForAnIconIsNotMade) {
  modules->texts["GameConfig/Data/ConfAtlasGroup"] =
      "ConfAtlasGroup = {g = {atlas_width = 256, atlas_height = 64, sprite_width = 100, sprite_height = 100}}";
  // A sprite 100 high does not fit into a height of 64, so there would be no cell to give out and
  // the lookup yields null.
  EXPECT_FALSE(AtlasManager::GetInstance().GetAtlas("g"));
}

TEST_F(Interpreter, GreyingAGroupSparesWhatAsksForIt) {
  engine::SceneObject& root = engine::Scene::Create("root");
  std::vector<engine::UI::Widget*> widgets;
  for (const char* name : {"grey", "own", "spared"}) {
    widgets.push_back(&root.AddChild(name).Add<engine::UI::TextureWidget>());
    widgets.back()->SetColor({1, 0, 0, 1});
  }
  widgets[1]->SetGrey(true);
  widgets[2]->object().Add<IgnoreGrayGroup>();
  auto& group = root.Add<GrayGroup>();
  group.SetIsGray(true);
  EXPECT_TRUE(widgets[0]->grey() && widgets[1]->grey() && !widgets[2]->grey());
  // Cloned while grey, so the copy needs the colours from before the greying as well, or it could
  // not return to red. Its three widgets join the list and six are compared.
  engine::SceneObject& copy = engine::Scene::Clone(root);
  copy.Get<GrayGroup>()->SetIsGray(false);
  for (auto* widget : copy.GetAllBelow<engine::UI::Widget>(true)) widgets.push_back(widget);
  group.SetIsGray(false);
  for (const auto* widget : widgets) EXPECT_EQ(widget->color(), (engine::Color{1, 0, 0, 1}));
}

}  // namespace
}  // namespace Game::Common
