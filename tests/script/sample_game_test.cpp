#include "script/config/lua_data_manager.h"
#include "script/config/sheet_types.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/world.h"

namespace {

using script::LuaDataManager;

/// Every table of the sample game can be read with its typed rows.
TEST(SampleGame, AllItsSheetsFitTheirClasses) {
  const support::LogCapture log;
  script::ModuleSource::Use(std::make_unique<script::FolderModules>(GAME_FOLDER "/script"));
  script::LuaInstance::Instance().Init("/nowhere/");
  int rows = 0;
  const std::string folder = GAME_FOLDER "/script/GameConfig/Data";
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const std::string name = file.path().stem().string();
    SCOPED_TRACE(name);
    const script::RowType* const type = Game::Config::FindRowType(name);
    ASSERT_TRUE(type);
    const auto module = LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/" + name);
    const auto read = [&](const auto& id) {
      const auto row = LuaDataManager::GetInstance().GetEntitySheetById(id, *type, true);
      ASSERT_TRUE(row);
      const core::Value columns = type->Describe(*row);
      EXPECT_EQ(columns.map().Find("id")->ToString(), core::Value(id).ToString());
      ++rows;
    };
    for (const int id : module->GetIntKeys()) read(id);
    for (const std::string& id : module->GetStringKeys()) read(id);
  }
  EXPECT_GT(rows, 15);
  EXPECT_TRUE(log.lines.empty() || !log.Has("rror"));
  LuaDataManager::DestroyInstance();
  script::LuaInstance::Instance().Dispose();
}

}  // namespace
