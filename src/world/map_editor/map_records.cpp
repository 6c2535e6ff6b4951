/*
 * Reads and writes an area whose shape is known only at run time, with "xsi:type" as the link
 * between the document and the variant.
 */
#include "world/map_editor/map_records.h"

namespace Game::Common::MapEditor {

void AnyArea::Xml(AnyArea& self, const core::XmlRecordReader& xml) {
  const core::Value* const found = xml.element().Attribute("xsi:type");
  const std::string_view type = found ? found->text() : "";
  if (type == kTypes[1]) {
    // The alternative must be in place before the visit below, which reads the fields of whichever
    // shape is held.
    self.area.emplace<1>();
  } else if (type == kTypes[2]) {
    self.area.emplace<2>();
  } else if (type == kTypes[3]) {
    self.area.emplace<3>();
  }
  std::visit([&](auto& area) { std::remove_cvref_t<decltype(area)>::Xml(area, xml); }, self.area);
}

void AnyArea::Xml(const AnyArea& self, core::XmlRecordWriter& xml) {
  // A plain area gets no type attribute; reading takes a missing one as plain too.
  if (self.area.index() > 0) xml.Attribute("xsi:type", std::string(kTypes[self.area.index()]));
  std::visit([&](const auto& area) { std::remove_cvref_t<decltype(area)>::Xml(area, xml); }, self.area);
}

}  // namespace Game::Common::MapEditor
