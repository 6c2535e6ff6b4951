/*
 * Checks that map records survive the way through XML and that editor settings are looked up as
 * expected. The first test writes, reads and writes again, the second reads a sparse document, and
 * the third asks a settings object built from text. No files are touched, as the documents are
 * strings.
 */
#include "world/map_editor/map_records.h"

#include <gtest/gtest.h>

#include "world/map_editor/map_editor_settings.h"

namespace Game::Common::MapEditor {
namespace {

TEST(MapRecords, ComeBackAsTheyWereWritten) {
  Maps maps;
  MapXml& map = maps.ConfMap;
  map.MapId = "7", map.MapName = "\"Old\" <Road> & more";
  map.Creatures.resize(1);
  // Level 3 and a hidden creature differ from the defaults of 1 and shown, so an attribute lost in
  // reading changes the second document.
  map.Creatures[0].level = 3, map.Creatures[0].is_show = false, map.Creatures[0].born_position = {1.5f, 0, -2};
  MapAreaPolygon polygon;
  polygon.AreaName = "pond";
  polygon.MapPolygonPoints = {{1, 0, 1}, {2, 0, 0.1f}};
  map.Areas = {{MapArea()}, {polygon}};
  map.RevivePosLs.resize(1);
  map.RevivePosLs[0].position = {{4}, {5}};

  const std::string document = core::WriteXml("ConfMaps", maps);
  const auto read = core::ReadXml<Maps>(document);
  // Equal documents would not reveal a field that the writer leaves out, hence the direct checks
  // that follow.
  EXPECT_EQ(core::WriteXml("ConfMaps", read), document);
  EXPECT_EQ(read.ConfMap.MapName, map.MapName);
  EXPECT_EQ(read.ConfMap.Creatures.at(0).born_position.z, -2);
  EXPECT_EQ(std::get<MapAreaPolygon>(read.ConfMap.Areas.at(1).area).MapPolygonPoints.at(1).z, 0.1f);
  EXPECT_EQ(read.ConfMap.RevivePosLs.at(0).position.size(), 2u);
}

TEST(MapRecords, KeepDefaultsWhereADocumentSaysNothing) {
  const auto read = core::ReadXml<Maps>(R"(<ConfMaps><ConfMap id="1"><MapAreas/><creatures><creator tpl_id="9"/>
      </creatures></ConfMap></ConfMaps>)");
  EXPECT_TRUE(read.ConfMap.Areas.empty());
  EXPECT_TRUE(read.ConfMap.Creatures.at(0).is_show);
  EXPECT_EQ(read.ConfMap.Creatures[0].level, 1);
  // A value that is present but unreadable is refused, not replaced by a default.
  EXPECT_THROW(core::ReadXml<Maps>(R"(<ConfMaps><ConfMap type="many"/></ConfMaps>)"), core::BadXml);
}

TEST(MapRecords, SettingsAnswerByCodeAndType) {
  const auto settings = core::ReadXml<MapEditorSettings>(R"(<MapEditorSettings><InputPath>maps</InputPath>
    <ModelPaths><ModelPath ElementType="1" ElementModelPath="a" ElementParam="p"/>
      <ModelPath ElementType="1" ElementModelPath="b" ElementParam="q"/></ModelPaths>
    <ErrorMessages><ErrorMessage ErrorCode="-1" Message="first"/><ErrorMessage ErrorCode="-1" Message="second"/>
    </ErrorMessages></MapEditorSettings>)");
  EXPECT_EQ(settings.getInputPath(), "maps");
  // Both messages have code -1 and the later one wins.
  EXPECT_EQ(settings.getMessageByErrorCode(EMapEditorErrorCode::MapNameEmpty), "second");
  EXPECT_EQ(settings.getElementModelPath(EElementType::Creature, ""), "a");
  // Both paths have type 1, so the parameter decides: "q" picks the second entry.
  EXPECT_EQ(settings.getElementModelPath(EElementType::Creature, "q"), "b");
  EXPECT_EQ(settings.getElementModelPath(EElementType::Creature, "z"), "");
  EXPECT_EQ(settings.getElementNameByElementType(EElementType::Creature), "");
}

}  // namespace
}  // namespace Game::Common::MapEditor
