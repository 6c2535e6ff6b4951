#include "ui/richtext/bracket/rich_text_assets.h"

#include "assets/text_asset.h"
#include "engine/ui/atlas.h"
#include "engine/ui/font.h"
#include "resources/assets/asset_manager.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/bracket/ex_ui_rs.h"

using engine::UI::Atlas;
using Game::Common::AssetManager;

namespace {

constexpr const char* kAtlases[] = {"UI/Atlas/faces", "UI/Atlas/toys"};

engine::Ptr<Atlas>& Loaded(std::size_t index) {
  static engine::Ptr<Atlas> atlases[std::size(kAtlases)];
  return atlases[index];
}

void FindFrames(const std::string& symbol, ExUIRSImage::Frames& frames, std::function<void()> complete) {
  frames.clear();
  for (std::size_t i = 0; i < std::size(kAtlases); ++i) {
    engine::Ptr<Atlas>& atlas = Loaded(i);
    if (!atlas) atlas = AssetManager::GetInstance().Load<Atlas>(kAtlases[i]);
    if (!atlas && complete) {  // it has to be fetched first
      const auto ready = [&atlas, complete](const std::string&, engine::Object* asset) {
        atlas = dynamic_cast<Atlas*>(asset);
        if (atlas) complete();
      };
      return AssetManager::GetInstance().LoadAsync(kAtlases[i], ready);
    }
    if (!atlas || !atlas->Find(symbol)) continue;
    frames.push_back({atlas, symbol});
    for (int next = 2; atlas->Find(symbol + "_" + std::to_string(next)); ++next) {
      frames.push_back({atlas, symbol + "_" + std::to_string(next)});
    }
    return;
  }
}

}  // namespace

void JoinRichTextAssets() {
  ExUIRichCommon::GetFont = [](const std::string& name) {
    return AssetManager::GetInstance().Load<engine::UI::Font>(name);
  };
  ExUIRSImage::GetSpriteHandler = [](const std::string& symbol, ExUIRSImage::Frames& frames, UIExFrameASprite&,
                                     std::function<void()> complete) {
    FindFrames(symbol, frames, std::move(complete));
  };
  AssetManager::GetInstance().LoadAsync("UI/Font/text_styles", [](const std::string&, engine::Object* asset) {
    if (const auto* const styles = dynamic_cast<assets::TextAsset*>(asset)) {
      ExUIRichStyle::ParserAllFontInfo(styles->text);
    }
  });
}
