#include <algorithm>
#include <map>

#include "script/config/lua_data_manager.h"
#include "script/config/sheet_types.h"
#include "script/host/convert.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/world.h"

namespace {

using core::Value;
using script::LuaDataManager;
using script::RowType;

const std::filesystem::path kSheets = GAME_FOLDER "/script/GameConfig/Data";

/// The columns that hold ids, and of which sheet.
const std::map<std::string, std::string> kReferences = {
    {"ConfHalo.buff_id", "ConfBuff"},
    {"ConfHero.fsminfo_id", "ConfFSMInfo"},
    {"ConfHero.model_id", "ConfModel"},
    {"ConfHero.skill_active", "ConfSkill"},
    {"ConfHero.skill_normal", "ConfSkill"},
    {"ConfHero.skill_passive1", "ConfPassive"},
    {"ConfHero.star", "ConfStar"},
    {"ConfScene.music", "ConfSoundInfo"},
    {"ConfScene.ui_type", "ConfUIMap"},
    {"ConfSiteMap.scene", "ConfScene"},
    {"ConfSkillActionGroup.animation_id", "ConfSkillAnimation"},
    {"ConfSkillActionGroup.single_action", "ConfAction"},
    {"ConfSkillAnimation.audio", "ConfSoundInfo"},
    {"ConfSkillAnimation.effect", "ConfEffect"},
    {"ConfSkillAnimation.shake_id", "ConfShock"},
    {"ConfSkillAnimationSeq.effect_seq", "ConfEffect"},
    {"ConfStar.stage", "ConfStage"},
    {"ConfTriggerAnimation.bullet_model", "ConfEffect"},
    {"ConfTriggerAnimation.hit_effect", "ConfEffect"},
    {"ConfTriggerAnimation.hit_sound", "ConfSoundInfo"},
    {"MonsterInfo.hero_id", "ConfHero"},
    {"ConfUIMap.accompany", "ConfUIPanel"},
    {"ConfUIPanel.groupid", "ConfUIGroup"},
};

class SampleGame : public testing::Test {
 protected:
  SampleGame() {
    script::ModuleSource::Use(std::make_unique<script::FolderModules>(GAME_FOLDER "/script"));
    script::LuaInstance::Instance().Init("/nowhere/");
  }
  ~SampleGame() override { script::LuaInstance::Instance().Dispose(); }

  /// As scripts see it.
  static core::Map Sheet(const std::string& name) {
    LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/" + name);
    script::LuaState& state = *script::LuaInstance::Instance().Get();
    state.GetGlobal(name.c_str());
    core::Map sheet = script::Convert<core::Map>::Read(state.L(), -1);
    state.Pop(1);
    return sheet;
  }

  static void CheckFields(const RowType& type, const core::Map& row) {
    const auto columns = type.Columns();
    for (const auto& [name, value] : row) {
      SCOPED_TRACE(name.text());
      const auto column = std::ranges::find(columns, name.text(), &RowType::Entry::name);
      ASSERT_TRUE(column != columns.end()) << "no column of " << type.name;
      const core::List values = value.kind() == Value::Kind::List ? value.list() : core::List{value};
      const auto sheet = kReferences.find(std::string(type.name) + "." + column->name);
      for (const Value& each : values) {
        if (column->element) CheckFields(*column->element, each.map());
        if (sheet == kReferences.end()) continue;
        EXPECT_TRUE(Sheet(sheet->second).Find(each)) << "no " << each.ToString() << " in " << sheet->second;
      }
    }
  }

  support::LogCapture log;
};

TEST_F(SampleGame, ItsSheetsFitTheirClassesAndEachOther) {
  for (const auto& file : std::filesystem::directory_iterator(kSheets)) {
    const std::string name = file.path().stem().string();
    const RowType* const type = Game::Config::FindRowType(name);
    ASSERT_TRUE(type) << name;
    const core::Map sheet = Sheet(name);
    const core::List& keys = sheet.Find("keys")->list();
    EXPECT_EQ(keys.size(), sheet.size() - 1) << name;
    for (const Value& id : keys) {
      SCOPED_TRACE(name + " " + id.ToString());
      ASSERT_TRUE(sheet.Find(id));
      CheckFields(*type, sheet.Find(id)->map());
      auto& data = LuaDataManager::GetInstance();
      const auto row = id.isText() ? data.GetEntitySheetById(std::string(id.text()), *type, true)
                                   : data.GetEntitySheetById(id.To<int>(), *type, true);
      EXPECT_EQ(*type->Describe(*row).map().Find("id"), id);
    }
  }
  for (const auto& line : log.lines) EXPECT_EQ(line.kind, engine::LogKind::Log) << line.text;
}

}  // namespace
