/*
 * Connects marked texts to the game's assets: fonts, pictures and the table of styles.
 * JoinRichTextAssets installs the two lookup functions and then starts loading the styles.
 * FindFrames shares its atlases among all lookups through Loaded, so an atlas that was fetched for
 * one picture serves the next.
 */
#include "ui/richtext/bracket/rich_text_assets.h"

#include <set>

#include "assets/text_asset.h"
#include "engine/ui/atlas.h"
#include "engine/ui/font.h"
#include "resources/assets/asset_bundle_manager.h"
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

/// Each text asks again for a font that is missing, since it may still come; that it is missing is told once.
engine::UI::Font* FindFont(const std::string& path) {
  static std::set<std::string> told;
  // The file of the bundle is looked for before the font is loaded, so a missing font ends in null
  // and one message.
  const std::string archive = Game::Common::AssetBundleManager::GetInstance().GetBundleName(path);
  if (Game::Common::FileSystem::IsExists(archive)) return AssetManager::GetInstance().Load<engine::UI::Font>(path);
  if (told.insert(path).second) engine::Log::Error("a style of texts names a font that is missing: " + path);
  return nullptr;
}

void FindFrames(const std::string& symbol, ExUIRSImage::Frames& frames, std::function<void()> complete) {
  frames.clear();
  for (std::size_t i = 0; i < std::size(kAtlases); ++i) {
    engine::Ptr<Atlas>& atlas = Loaded(i);
    if (!atlas) atlas = AssetManager::GetInstance().Load<Atlas>(kAtlases[i]);
    // With a callback, the search stops here with no frames yet. The callback runs once the atlas
    // has come, and a search made then gets past this point.
    if (!atlas && complete) {  // it has to be fetched first
      // The atlas is captured by reference, which holds after the return because it lives in a
      // static array.
      const auto ready = [&atlas, complete](const std::string&, engine::Object* asset) {
        atlas = dynamic_cast<Atlas*>(asset);
        if (atlas) complete();
      };
      return AssetManager::GetInstance().LoadAsync(kAtlases[i], ready);
    }
    if (!atlas || !atlas->Find(symbol)) continue;
    frames.push_back({atlas, symbol});
    // Counting ends at the first gap: with "5", "5_2" and "5_4" there are two frames.
    for (int next = 2; atlas->Find(symbol + "_" + std::to_string(next)); ++next) {
      frames.push_back({atlas, symbol + "_" + std::to_string(next)});
    }
    // The first atlas that has the picture wins, so faces go before toys.
    return;
  }
}

}  // namespace

void JoinRichTextAssets() {
  ExUIRichCommon::GetFont = FindFont;
  ExUIRSImage::GetSpriteHandler = [](const std::string& symbol, ExUIRSImage::Frames& frames, UIExFrameASprite&,
                                     std::function<void()> complete) {
    FindFrames(symbol, frames, std::move(complete));
  };
  AssetManager::GetInstance().LoadAsync("UI/Font/text_styles", [](const std::string&, engine::Object* asset) {
    // Null or an asset of another type leaves the styles as they are.
    if (const auto* const styles = dynamic_cast<assets::TextAsset*>(asset)) {
      ExUIRichStyle::ParserAllFontInfo(styles->text);
    }
  });
}
