#pragma once

#include <string>
#include <vector>

namespace engine::UI {

class Font;
class Typeface;

/// The numbers of the presets that labels use.
enum class EFontType {
  Title_LT_24 = 5,
  Title_LT_22,
  Title_LT_20,
  Title_LT_18,
  Title_LT_16,
  Title_LT_28,
  Title_LT_14,
  Title_LT_32,
};

/// Presets of font and size, from a file in the data folder that only the game's authors have.
class FontTypeData {
 public:
  enum class FontType { Lumo, Kiln };  // a font of ours, or a typeface
  struct FontData {
    FontType mFamily = FontType::Lumo;
    std::string mFontName;
    int mFontSize = 0;

    static void Fields(auto& self, auto&& field) {
      field("mFamily", self.mFamily);
      field("mFontName", self.mFontName);
      field("mFontSize", self.mFontSize);
    }
  };

  /// Returns what was last read.
  static const std::vector<FontData>& fontDatas() { return fontDatas_; }
  /// Reads the file each time. False when it, or the preset, is missing.
  static bool GetFontData(int type, FontData& data);
  static bool CreateFromJson();
  /// Null when none of that name is loaded.
  static Font* GetBitmapFont(const std::string& name);
  static Typeface* GetTrueTypeFont(const std::string& name);

 private:
  static inline std::vector<FontData> fontDatas_;
};

}  // namespace engine::UI
