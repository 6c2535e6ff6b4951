#pragma once

#include <array>
#include <memory>
#include <string>

#include "common/log/singleton.h"
#include "engine/math.h"

namespace script {
class LuaDataInfo;
}

namespace Game::Common {

/// The colours that tell the quality of items, from the scripts' table UIConfig.QualityColor: as colours, and as texts
/// for markup. Each is read when it is first asked for.
class UIConfig : public Singleton<UIConfig> {
 public:
  /// Forgets the table until something is asked for that was not read yet.
  void Clear();

  engine::Color QualityColorGray() { return ColorOf(Gray); }
  engine::Color QualityColorWhite() { return ColorOf(White); }
  engine::Color QualityColorGreen() { return ColorOf(Green); }
  engine::Color QualityColorBlue() { return ColorOf(Blue); }
  engine::Color QualityColorPurple() { return ColorOf(Purple); }
  engine::Color QualityColorOrange() { return ColorOf(Orange); }
  engine::Color QualityColorRed() { return ColorOf(Red); }
  engine::Color QualityColorViolet() { return ColorOf(Violet); }
  engine::Color QualityColorLightGreen() { return ColorOf(LightGreen); }
  const std::string& QualityColorGrayString() { return TextOf(Gray); }
  const std::string& QualityColorWhiteString() { return TextOf(White); }
  const std::string& QualityColorGreenString() { return TextOf(Green); }
  const std::string& QualityColorBlueString() { return TextOf(Blue); }
  const std::string& QualityColorPurpleString() { return TextOf(Purple); }
  const std::string& QualityColorOrangeString() { return TextOf(Orange); }
  const std::string& QualityColorRedString() { return TextOf(Red); }
  const std::string& QualityColorVioletString() { return TextOf(Violet); }
  const std::string& QualityColorLightGreenString() { return TextOf(LightGreen); }

  /// Finds a colour by its key in the table, such as "Green"; white when there is none.
  engine::Color GetQualityColor(const std::string& color);
  /// Finds a colour by its key in the table, such as "Green16"; empty when there is none.
  std::string GetQualityColorString(const std::string& color);

 protected:
  void Init() override { colors_.fill({1, 1, 1, 1}); }
  void UnInit() override { Clear(); }

 private:
  enum Quality { Gray, White, Green, Blue, Purple, Orange, Red, Violet, LightGreen, kQualities };

  engine::Color ColorOf(Quality quality);
  const std::string& TextOf(Quality quality);
  /// Null when there is none.
  std::shared_ptr<script::LuaDataInfo> Table();

  std::shared_ptr<script::LuaDataInfo> data_;
  bool isLoaded_ = false;  // or has been looked for in vain
  std::array<engine::Color, kQualities> colors_;
  std::array<std::string, kQualities> texts_;
};

}  // namespace Game::Common
