#include "engine/ui/font_type_data.h"

#include "core/record_value.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/log.h"
#include "engine/ui/font.h"
#include "rpc/json.h"

namespace engine::UI {
namespace {

template <class T>
T* FindNamed(const std::vector<T*>& loaded, const std::string& name) {
  if (loaded.empty()) Log::Warning("Search the entire project for required assets.");
  const auto found = std::ranges::find(loaded, name, [](const T* each) { return each->name; });
  return found == loaded.end() ? nullptr : *found;
}

}  // namespace

bool FontTypeData::CreateFromJson() {
  const std::string path = Application::dataPath() + "/Arts/NewUI/Config/fontType.json";
  const std::optional<std::string> text = ReadFile(path);
  if (!text) {
    Log::Error("Can't find file " + path);
    return false;
  }
  if (text->empty()) {
    Log::Error("Read text failed!");
    return false;
  }
  fontDatas_.clear();
  return Guard("reading " + path, [&] {
    const core::Map file = com::zemo::common::Json::ParseObject(*text);
    const core::Value* const items = file.Find("Items");
    if (!items || !core::FromValue(*items, fontDatas_)) throw std::runtime_error("there is no list of Items");
  });
}

bool FontTypeData::GetFontData(int type, FontData& data) {
  if (!CreateFromJson() || type < 0 || static_cast<std::size_t>(type) >= fontDatas_.size()) return false;
  data = fontDatas_[static_cast<std::size_t>(type)];
  return true;
}

Font* FontTypeData::GetBitmapFont(const std::string& name) {
  return FindNamed(Font::all(), name);
}
Typeface* FontTypeData::GetTrueTypeFont(const std::string& name) {
  return FindNamed(Typeface::all(), name);
}

}  // namespace engine::UI
