/*
 * Checks the Lua sheets in GameConfig/Data against their row classes and against each other, and
 * returns the faults as text, one line each with file and place. Run loads the sheets first and
 * ends there if one fails, since later checks look up rows across sheets_. Then come keys, column
 * types and ids, the checks added by AddRowCheck, and last assets, animations, descriptions and
 * translations. Helpers report a wrong value by throwing BadText, which Try turns into a fault at
 * the row in question.
 */
#include "script/config/sheet_check.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <ranges>
#include <set>

#include "assets/formats.h"
#include "core/decode_text.h"
#include "core/parse.h"
#include "core/utf8.h"
#include "engine/files/file.h"
#include "script/config/sheet_types.h"
#include "script/config/words_check.h"
#include "script/host/convert.h"
#include "script/host/time_limit.h"

namespace script {
namespace {

using core::List;
using core::Map;
using core::Value;

/// The columns that hold ids, and of which sheet. Nothing, 0 and an empty text name no row.
const std::map<std::string_view, const char*> kSheetOf = {
    {"ConfAudio.audio_name", "ConfSoundInfo"},
    {"ConfBuff.audio", "ConfSoundInfo"},
    {"ConfBuff.performid", "ConfBuffPerform"},
    {"ConfBuff.send", "ConfBuff"},
    {"ConfBuffPerform.effect", "ConfEffect"},
    {"ConfCollectingGameMap.player_model", "ConfModel"},
    {"ConfCollectingGameMonster.model", "ConfModel"},
    {"ConfCollectingGameMonster.monster_group_id", "ConfMonsterGroup"},
    {"ConfCollectingGamePhysicalState.model_id", "ConfModel"},
    {"ConfFairGame.panel", "ConfUIPanel"},
    {"ConfFairGame.scene", "ConfScene"},
    {"ConfHalo.buff_id", "ConfBuff"},
    {"ConfHero.fsminfo_id", "ConfFSMInfo"},
    {"ConfHero.model_id", "ConfModel"},
    {"ConfHero.skill_active", "ConfSkill"},
    {"ConfHero.skill_normal", "ConfSkill"},
    {"ConfHero.skill_other", "ConfSkill"},
    {"ConfHero.skill_passive1", "ConfPassive"},
    {"ConfHero.star", "ConfStar"},
    {"ConfHeroAttribute.hero_id", "ConfHero"},
    {"ConfHeroOutfit.model_id", "ConfModel"},
    {"ConfJourneyMap.player_model", "ConfModel"},
    {"ConfJourneyMonster.model", "ConfModel"},
    {"ConfJourneyMonster.monster_group_id", "ConfMonsterGroup"},
    {"ConfJourneyPhysicalState.model_id", "ConfModel"},
    {"ConfMonsterDoor.monsterformation_id", "ConfMonsterFormation"},
    {"ConfMonsterDoor.organ_id1", "ConfOrgan"},
    {"ConfMonsterDoor.organ_id2", "ConfOrgan"},
    {"ConfOrgan.addhero_id", "ConfHeroAttribute"},
    {"ConfOrgan.model_id", "ConfModel"},
    {"ConfRoom.hero_id", "ConfHeroAttribute"},
    {"ConfRoom.scene_id", "ConfScene"},
    {"ConfScene.music", "ConfSoundInfo"},
    {"ConfScene.ui_type", "ConfUIMap"},
    {"ConfSite.idle_monster_group", "ConfMonsterGroup"},
    {"ConfSite.next_id", "ConfSite"},
    {"ConfSiteMap.scene", "ConfScene"},
    {"ConfSkillActionGroup.animation_id", "ConfSkillAnimation"},
    {"ConfSkillActionGroup.single_action", "ConfAction"},
    {"ConfSkillAnimation.audio", "ConfSoundInfo"},
    {"ConfSkillAnimation.effect", "ConfEffect"},
    {"ConfSkillAnimation.shake_id", "ConfShock"},
    {"ConfSkillAnimationSeq.effect_seq", "ConfEffect"},
    {"ConfSkillBuffTrigger.buffid", "ConfBuff"},
    {"ConfStar.stage", "ConfStage"},
    {"ConfTriggerAnimation.action_effect", "ConfEffect"},
    {"ConfTriggerAnimation.attack_effect", "ConfEffect"},
    {"ConfTriggerAnimation.attack_sound", "ConfSoundInfo"},
    {"ConfTriggerAnimation.bullet_model", "ConfEffect"},
    {"ConfTriggerAnimation.hit_effect", "ConfEffect"},
    {"ConfTriggerAnimation.hit_sound", "ConfSoundInfo"},
    {"ConfUIMap.accompany", "ConfUIPanel"},
    {"ConfUIPanel.groupid", "ConfUIGroup"},
    {"CountMonster_list.formation_id", "ConfMonsterPosition"},
    {"CountMonster_list.hero_id", "ConfHeroAttribute"},
    {"MonsterInfo.hero_id", "ConfHero"},
};

/// The columns that hold pictures, and in which folder these are.
const std::map<std::string_view, std::string> kFolderOf = {
    {"ConfBuffPerform.icon", "UI/Texture/Icon/"},
    {"ConfFairGame.picture", "UI/Atlas/fair.atlas/"},
    {"ConfSkill.icon", "UI/Atlas/toys.atlas/"},
};

// Negative numbers count as nothing too, so an id of -1 is not looked up.
bool NamesNothing(const Value& id) {
  return id.isNil() || (id.isText() && id.text().empty()) || (id.isNumber() && id.To<double>() <= 0);
}
// Lets callers loop over a column that may hold one value or several: nil gives no round, 5 gives
// {5}, and {5, 6} stays as it is. A table with named keys comes back as one element.
List Each(const Value& value) {
  if (value.isNil()) return {};
  return value.kind() == Value::Kind::List ? value.list() : List{value};
}
/// Some columns list their numbers in a text, "3;7", and music its names: "arena,fair".
List Ids(const Value& value, std::string_view column) {
  // "3;7" gives the numbers 3 and 7. A text with any other character, such as "hit_1", stays whole
  // as one id, unless the column is music.
  const bool isMusic = column == "music";
  const auto areNumbers = [&] { return value.text().find_first_not_of("0123456789;") == std::string_view::npos; };
  if (!value.isText() || !(isMusic || areNumbers())) return Each(value);
  List ids;
  for (const auto part : std::views::split(value.text(), isMusic ? ',' : ';')) {
    const std::string_view id(part.begin(), part.end());
    // Rows with number ids are stored under numbers, so "3" must become 3 to be found. The empty
    // part after a closing separator, as in "3;7;", stays an empty text, which names nothing.
    const auto number = core::TryParseNumber<int>(id);
    ids.push_back(number ? Value(*number) : Value(id));
  }
  return ids;
}
// Returns a reference into the row, so the row must outlive it. For a missing column it refers to
// a shared nil, which is static because a local one would be gone on return.
const Value& In(const Map& row, std::string_view column) {
  static const Value nothing;
  const Value* const found = row.Find(column);
  return found ? *found : nothing;
}

/// Returns an empty text for a column that holds none.
std::string TextIn(const Map& row, std::string_view column) {
  const Value& text = In(row, column);
  return text.isText() ? std::string(text.text()) : "";
}

bool IsNumber(const Value& value) {
  return value.isNumber();
}
/// Rows cut off fractions, and what is too large becomes another number.
bool IsWhole(const Value& value) {
  return value.Number<int>().has_value();
}
bool IsText(const Value& value) {
  return value.isText();
}
// The test for the items is a template argument, so that AreAll<IsWhole> is a plain function and
// fits the pointer in kWanted.
template <bool (*fits)(const Value&)>
bool AreAll(const Value& value) {
  // An empty Lua table shows no sign of being a list and can arrive as a Map, so an empty one
  // passes as an empty list.
  if (value.kind() == Value::Kind::Map) return value.map().empty();
  return value.kind() == Value::Kind::List && std::ranges::all_of(value.list(), fits);
}

/// What the types of columns ask for; all others ask for a table.
const struct {
  // A type_info cannot be copied, but it lives until the program ends, so a reference is enough.
  const std::type_info& type;
  const char* words;
  bool (*fits)(const Value& value);
} kWanted[] = {
    {typeid(bool), "true or false", [](const Value& value) { return value.kind() == Value::Kind::Bool; }},
    {typeid(int), "a whole number up to 2147483647", IsWhole},
    {typeid(float), "a number", IsNumber},
    {typeid(std::string), "a text", IsText},
    {typeid(std::vector<int>), "whole numbers in { }", AreAll<IsWhole>},
    {typeid(std::vector<float>), "numbers in { }", AreAll<IsNumber>},
    {typeid(std::vector<std::string>), "texts in { }", AreAll<IsText>},
};
// Begins with the rule for tables, which a matching entry of kWanted replaces. Nested rows and
// vectors have no entry there, so for them a list and a table with named keys both pass.
void CheckType(const RowType::Entry& column, const Value& value) {
  const char* words = "a table";
  bool fits = value.kind() == Value::Kind::Map || value.kind() == Value::Kind::List;
  for (const auto& wanted : kWanted) {
    if (wanted.type == *column.type) words = wanted.words, fits = wanted.fits(value);
  }
  if (!fits) assets::Refuse(value, std::string(column.name) + " to be " + words);
}

// The map is made at the first call, so AddRowCheck also works while globals of other files are
// still being constructed, in whatever order.
std::map<std::string_view, RowCheck>& rowChecks() {
  static std::map<std::string_view, RowCheck> checks;
  return checks;
}

// Serves a single Run: Load fills sheets_, the later steps read it, and faults_ grows all the way
// through and is not cleared.
class SheetCheck {
 public:
  // findAssets is kept by reference and must live until Run has returned.
  SheetCheck(const std::string& folder, const FindAssets& findAssets) : folder_(folder), findAssets_(findAssets) {}

  std::string Run() {
    // Stays open for the whole run, because CheckSense and CheckTranslations use it after the
    // sheets are loaded.
    LuaState lua;
    for (const auto& entry : std::filesystem::directory_iterator(folder_ + "/GameConfig/Data")) {
      const bool isThere = entry.exists();  // an editor marks an unsaved text with a link to nowhere
      if (isThere && entry.path().extension() == ".lua") Load(lua, entry.path().stem());
    }
    if (!faults_.empty()) return faults_;  // others may need these sheets
    for (const auto& [name, sheet] : sheets_) {
      CheckSheet(name, sheet);
      const auto check = rowChecks().find(name);
      if (check != rowChecks().end()) CheckSense(lua, *Game::Config::FindRowType(name), check->second);
    }
    CheckAssets();
    // The entry "keys" has a text as its id, so the test for a number passes over it.
    for (const auto& [id, hero] : sheets_["ConfHero"]) {
      if (id.isNumber() && hero.kind() == Value::Kind::Map) CheckAnimations(hero.map());
    }
    if (faults_.empty()) CheckDescriptions();  // else they may miss what is only misspelt
    // Runs even when the sheets have faults, and its own are added after theirs.
    return faults_ + CheckTranslations(lua, folder_ + "/Texts");
  }

 private:
  std::string FileOf(const std::string& sheet) const { return folder_ + "/GameConfig/Data/" + sheet + ".lua"; }

  // Loading a sheet runs it as Lua, and the limit covers that as well as the reading of its table.
  // A failure becomes one line of text and does not stop the loop in Run, so one run shows all the
  // sheets that do not load.
  void Load(LuaState& lua, const std::string& name) {
    const TimeLimit limit;
    try {
      lua.Require("GameConfig/Data/" + name);
      // Made before GetGlobal pushes the table, which nothing here pops.
      const StackGuard guard(lua);
      lua.GetGlobal(name.c_str());
      // The name of the file decides: ConfHero.lua must make a global table ConfHero.
      if (!lua.IsTable(-1)) throw core::BadValue("it makes no table " + name);
      sheets_[name] = Convert<Map>::Read(lua.L(), -1);
    } catch (const std::exception& failure) {
      faults_ += FileOf(name) + ": " + failure.what() + "\n";
    }
  }

  // Compares keys and rows in both directions, since a key without a row and a row without a key
  // are both faults, and then looks into each row.
  void CheckSheet(const std::string& name, const Map& sheet) {
    const RowType* const type = Game::Config::FindRowType(name);
    if (!type) {
      faults_ += FileOf(name) + ": no module.cpp names a class " + name +
                 " among its sheets; those for scripts alone lie elsewhere\n";
      return;
    }
    // A sheet without keys gives an empty list here, so that each of its rows is reported as
    // missing.
    const List keys = Each(In(sheet, "keys"));
    for (const Value& key : keys) {
      if (!sheet.Find(key)) Fault(name, "keys", "", NameOf(key) + " has no row");
      // With keys = {1, 1} this is true in both rounds; Fault drops the second line, as it equals
      // the first.
      if (std::ranges::count(keys, key) > 1) Fault(name, "keys", "", NameOf(key) + " stands there twice");
    }
    CheckCopies(name, sheet);
    // If no row has an id, none is asked for; as soon as one has it, the rows without it are
    // faults.
    const bool haveIds = std::ranges::any_of(sheet, [](const auto& entry) {  // some have another column for them
      return entry.second.kind() == Value::Kind::Map && !In(entry.second.map(), "id").isNil();
    });
    for (const auto& [id, row] : sheet) {
      if (id.isText() && id.text() == "keys") continue;
      if (std::ranges::find(keys, id) == keys.end()) Fault(name, id, "", "it is missing in keys");
      if (row.kind() != Value::Kind::Map) continue;
      const Value& own = In(row.map(), "id");
      if (own.isNil() && haveIds) Fault(name, id, "id", "it has no id");
      if (!own.isNil() && own != id) Fault(name, id, "id", "its id is another");
      CheckRow(*type, row.map(), name, id);
    }
  }

  /// Lua keeps the last of several rows with one id, and says nothing.
  void CheckCopies(const std::string& name, const Map& sheet) {
    // Once loaded, a sheet holds one row for each id, so copies can only be found in its text. The
    // ids are kept as the sheet writes them, to be compared with its lines.
    std::set<std::string> ids, seen;
    for (const auto& [id, row] : sheet) ids.insert(NameOf(id));
    int number = 0;
    bool isInSheet = false;  // there may be other tables beside it
    for (const std::string& line : core::SplitLines(engine::ReadFile(FileOf(name)).value_or(""))) {
      ++number;
      // Text in the first column opens or ends a table: "ConfHero = {" sets this for ConfHero,
      // while "}" or the start of another table clears it.
      if (!line.empty() && line[0] != ' ') isInSheet = line.starts_with(name + " =");
      if (!isInSheet || !line.starts_with("  ")) continue;
      // In "  [12] = {" the " =" stands at 6, so the 4 characters from 2 on give "[12]". A line
      // indented further gives a text that begins with spaces, which is no id.
      const std::string id = line.substr(2, line.find(" =") - 2);
      if (!ids.contains(id) || seen.insert(id).second) continue;
      faults_ += FileOf(name) + ":" + std::to_string(number) + ": " + id + ": another row has the same id\n";
    }
  }

  /// What the class of the rows itself has to say.
  void CheckSense(LuaState& lua, const RowType& type, RowCheck ask) {
    const std::string name(type.name);
    const StackGuard guard(lua);
    lua.GetGlobal(name.c_str());
    LuaDataInfo sheet(lua);
    // Works on the table in Lua, not on the copy in sheets_, because a row object of the class is
    // filled from there. The check then reads its columns as the game does.
    const auto check = [&](const Value& id, const DataHandle& table) {
      if (!table) return;
      const auto row = type.make();
      row->InitData(*table);
      try {
        // The column serves twice: it finds the line and begins the message.
        for (const auto& [column, what] : ask(*row)) Fault(name, id, column, column + ": " + what);
      } catch (const core::BadValue&) {  // said already
      }
    };
    // Lua keeps 5 and "5" apart, so number ids and text ids are walked one after the other.
    for (const int id : sheet.GetIntKeys()) check(id, sheet.GetValue<LuaDataInfo>(id));
    for (const std::string& id : sheet.GetStringKeys()) check(id, sheet.GetValue<LuaDataInfo>(id.c_str()));
  }

  // Calls itself for nested rows but passes on the outer sheet and id, so a fault deep inside is
  // reported at the row that can be found in the file. The type changes with the level, which is
  // why kSheetOf has entries such as MonsterInfo.hero_id.
  void CheckRow(const RowType& type, const Map& row, const std::string& sheet, const Value& id) {
    const std::vector<RowType::Entry> columns = type.Columns();
    for (const auto& [key, value] : row) {
      const std::string name = key.ToString();
      const auto column = std::ranges::find(columns, name, &RowType::Entry::name);
      // Each column has a Try of its own, so a wrong value does not hide faults in the columns
      // after it.
      Try(sheet, id, name, [&, &value = value] {
        if (column == columns.end()) {
          std::vector<std::string_view> names;
          for (const RowType::Entry& each : columns) names.emplace_back(each.name);
          // Throws, so the lines below can rely on column being found.
          assets::Refuse(name, "a column of " + std::string(type.name), names);
        }
        // Comes before the other checks, as CheckPicture reads the value as a text without asking.
        CheckType(*column, value);
        if (column->element) {
          // A list column with a single row written without the outer braces, {hero_id = 3}, is
          // looked into as well.
          for (const Value& each : column->isList ? Each(value) : List{value}) {
            if (each.kind() == Value::Kind::Map) CheckRow(*column->element, each.map(), sheet, id);
          }
        }
        const auto other = kSheetOf.find(std::string(type.name) + "." + name);
        if (other != kSheetOf.end()) CheckIds(value, other->second, name);
        const auto folder = kFolderOf.find(std::string(type.name) + "." + name);
        if (folder != kFolderOf.end()) CheckPicture(value, folder->second, name);
      });
    }
  }

  void CheckPicture(const Value& picture, const std::string& folder, const std::string& column) {
    std::vector<std::string> pictures = findAssets_(core::LowerCase(folder));
    // What is found begins with the folder asked for, so cutting off its length turns
    // "ui/atlas/fair.atlas/wheel" into "wheel".
    for (std::string& each : pictures) each.erase(0, folder.size());
    // The name is compared as the sheet writes it, while CheckAnimations puts names of clips in
    // lower case first.
    if (NamesNothing(picture) || std::ranges::count(pictures, picture.text()) > 0) return;
    assets::Refuse(picture, column + " to be a picture in " + folder, {pictures.begin(), pictures.end()});
  }

  void CheckIds(const Value& ids, const std::string& sheet, const std::string& column) {
    for (const Value& id : Ids(ids, column)) {
      // For a sheet that was not loaded the lookup makes an empty one, so that an id pointing into
      // it is refused.
      if (NamesNothing(id) || sheets_[sheet].Find(id)) continue;
      std::vector<std::string_view> names;
      // The names are views, and a number has no text to point at, so number ids go in as empty
      // texts.
      for (const auto& [other, row] : sheets_[sheet]) names.push_back(other.isText() ? other.text() : "");
      assets::Refuse(id, column + " to be the id of a " + sheet, names);
    }
  }

  /// What rows name by a path must be there.
  void CheckAssets() {
    // The search goes by how a path begins, so an equal path must be among the results; otherwise
    // "effect/fire_lod10" would do for "effect/fire_lod1".
    const auto find = [&](const char* sheet, const Value& id, const char* column, std::string path) {
      path = core::LowerCase(path);
      if (std::ranges::count(findAssets_(path), path) == 0) Fault(sheet, id, column, "there is no asset " + path);
    };
    // A row without the column is passed on with an empty text, and check decides what that means:
    // a scene is skipped, while a sound or an effect lies directly in the main folder.
    const auto each = [&](const char* sheet, const char* column, auto&& check) {
      for (const auto& [id, row] : sheets_[sheet]) {
        if (row.kind() != Value::Kind::Map || (id.isText() && id.text() == "keys")) continue;
        check(id, TextIn(row.map(), column));
      }
    };
    each("ConfScene", "resource_name", [&](const Value& id, const std::string& name) {
      if (!name.empty()) find("ConfScene", id, "resource_name", "scenes/levelexport/" + name);
    });
    each("ConfSoundInfo", "path", [&](const Value& id, const std::string& folder) {
      // The id is the name of the file: folder "hero" and id "hit" give "audio/hero/hit", and
      // without a folder "audio/hit".
      find("ConfSoundInfo", id, "path", "audio/" + folder + (folder.empty() ? "" : "/") + id.ToString());
    });
    each("ConfEffect", "effect_path", [&](const Value& id, const std::string& folder) {
      const std::string path = "effect/" + folder + (folder.empty() ? "" : "/") + id.ToString();
      // An id that already ends in _lod stands for one asset. Any other needs two: "fire" asks for
      // "fire_lod1" and "fire_lod2".
      if (path.ends_with("_lod")) return find("ConfEffect", id, "id", path);
      for (const char* detail : {"_lod1", "_lod2"}) find("ConfEffect", id, "id", path + detail);  // for weak devices: 2
    });
  }

  /// What a hero's states and skills play must be among the clips of its figure.
  void CheckAnimations(const Map& hero) {
    const Map* const model = Row("ConfModel", In(hero, "model_id"));
    const std::string path = model ? TextIn(*model, "model_path") : "";
    // Nothing is reported here, as an unknown model_id was refused by CheckIds before.
    if (path.empty()) return;
    // The model_path "Hero/Wolf" gives "hero/wolf/animationclip/wolf@", and cutting this off a
    // clip leaves "run" or the like. In a path without a slash rfind returns npos, plus 1 is 0,
    // and the whole path is the name.
    const std::string start = core::LowerCase(path + "/AnimationClip/" + path.substr(path.rfind('/') + 1) + "@");
    std::vector<std::string> clips = findAssets_(start);
    for (std::string& clip : clips) clip.erase(0, start.size());
    const std::vector<std::string_view> names(clips.begin(), clips.end());
    const auto check = [&](const char* sheet, const Value& id, const Map& row, const std::string& column) {
      const Value& clip = In(row, column);
      if (NamesNothing(clip) || !clip.isText() || std::ranges::count(clips, core::LowerCase(clip.text())) > 0) return;
      // Without any clip each animation would be refused in turn; this gives the same line each
      // time instead, of which Fault keeps one.
      if (clips.empty()) {  // a copy that still has the other's name
        return Fault("ConfModel", In(hero, "model_id"), "model_path",
                     "there is no " + start + "...; a figure is made under the name of its text");
      }
      Try(sheet, id, column, [&] { assets::Refuse(clip, column + " to be an animation of " + path, names); });
    };
    check("ConfModel", In(hero, "model_id"), *model, "stand");
    check("ConfModel", In(hero, "model_id"), *model, "show");
    // For rows that keep their animations one level down, in a list of tables. A missing row or
    // list is passed over.
    const auto each = [&](const char* sheet, const Value& id, const char* list, const char* column) {
      const Map* const row = Row(sheet, id);
      if (!row || In(*row, list).kind() != Value::Kind::List) return;
      for (const Value& part : In(*row, list).list()) {
        if (part.kind() == Value::Kind::Map) check(sheet, id, part.map(), column);
      }
    };
    each("ConfFSMInfo", In(hero, "fsminfo_id"), "state_list", "animation");
    for (const char* column : {"skill_normal", "skill_active", "skill_other"}) {
      for (const Value& skill : Each(In(hero, column))) {
        // The row is looked up under the skill's own id, and a skill that has none is passed over.
        if (const Map* const row = Row("ConfSkillAnimation", skill))
          check("ConfSkillAnimation", skill, *row, "skill_action");
        each("ConfSkillAnimation", skill, "action_list", "action_seq");
      }
    }
  }

  /// What players read about skills and buffs takes numbers from the sheets.
  void CheckDescriptions() {
    // Takes two rows: the one found by sheet and id has the words, and row has the numbers they
    // refer to. For a skill both are the same; for a buff the words are in ConfBuffPerform.
    const auto check = [&](const char* sheet, const Value& id, const char* column, const Map& row,
                           const std::string& name) {
      const Map* const described = Row(sheet, id);
      const Value* const words = described ? described->Find(column) : nullptr;
      if (words && words->isText()) Try(sheet, id, column, [&] { CheckWords(words->text(), row, name, sheets_); });
    };
    for (const auto& [id, skill] : sheets_["ConfSkill"]) {
      if (skill.kind() == Value::Kind::Map) check("ConfSkill", id, "des", skill.map(), "ConfSkill." + id.ToString());
    }
    for (const auto& [id, buff] : sheets_["ConfBuff"]) {
      if (buff.kind() != Value::Kind::Map) continue;
      // Buffs can share a ConfBuffPerform, and its words must suit the numbers of each, so they
      // are checked again for every buff that names it.
      for (const Value& look : Each(In(buff.map(), "performid"))) {
        check("ConfBuffPerform", look, "dec", buff.map(), "ConfBuff." + id.ToString());
      }
    }
  }

  // Null when the id names nothing, when there is no such row, or when it is no table. The pointer
  // leads into sheets_.
  const Map* Row(const std::string& sheet, const Value& id) {
    const Value* const row = NamesNothing(id) ? nullptr : sheets_[sheet].Find(id);
    return row && row->kind() == Value::Kind::Map ? &row->map() : nullptr;
  }

  // Catches BadText alone, the sign of a wrong value in a sheet; any other exception ends the run
  // and reaches the caller.
  template <class Work>
  void Try(const std::string& sheet, const Value& id, const std::string& column, Work&& work) {
    try {
      work();
    } catch (const assets::BadText& bad) {
      Fault(sheet, id, column, bad.what());
    }
  }
  // Makes lines such as "ConfHero.lua:12: [5]: its id is another", with the folder in front. An
  // empty column points to the row itself.
  void Fault(const std::string& sheet, const Value& id, const std::string& column, const std::string& what) {
    const std::string name = NameOf(id), at = FileOf(sheet) + ":" + std::to_string(LineOf(sheet, name, column));
    const std::string line = at + ": " + name + ": " + what + "\n";
    if (faults_.find(line) == faults_.npos) faults_ += line;  // heroes share figures and skills
  }
  /// As the sheet writes it.
  static std::string NameOf(const Value& id) {
    // The number 5 gives "[5]" and the text wolf gives "wolf". CheckCopies and LineOf compare this
    // with the text of the file, so it must match the way rows are written there.
    return id.isText() ? std::string(id.text()) : "[" + id.ToString() + "]";
  }
  /// Where a row gives a value to a column; the row's own line where it does not, and 1 when a function makes the row.
  int LineOf(const std::string& sheet, const std::string& row, const std::string& column) const {
    const std::string text = engine::ReadFile(FileOf(sheet)).value_or("");
    // Begins at the sheet's own table, as another one in the file may have a row with the same id.
    // The result is the line break before the row.
    const std::size_t start = text.find("\n  " + row + " =", text.find(sheet + " ="));
    if (start == text.npos) return 1;
    std::size_t end = start;  // rows are indented by two
    // Steps over the lines of the row and stops at the first with text right after two spaces,
    // which is the row's closing brace or the next row.
    do {
      end = text.find("\n  ", end + 1);
    } while (end != text.npos && text[end + 3] == ' ');
    std::size_t at = text.find(column + " =", start + 1);
    // Skips a hit inside a longer name: for "id" the search also finds "model_id =", where the
    // character before is an underscore.
    while (at < end && (std::isalnum(static_cast<unsigned char>(text[at - 1])) || text[at - 1] == '_')) {
      at = text.find(column + " =", at + 1);
    }
    // Without a column in this row it falls back to the row's first line, which begins one
    // character after start.
    return Line(text, at < end && !column.empty() ? at : start + 1);
  }
  static int Line(const std::string& text, std::size_t at) {
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n'));
  }

  std::string folder_;
  const FindAssets& findAssets_;
  // The sheets by name, as plain values read from Lua.
  Sheets sheets_;
  std::string faults_;
};

}  // namespace

// A second check for the same type replaces the first. The map keeps a view of the name, which
// must therefore stay alive, and the type must be among a module's sheets, since Run finds it
// again by that name.
void AddRowCheck(const RowType& type, RowCheck check) {
  rowChecks()[type.name] = check;
}

// A script folder without sheets gives an empty text, the same as sheets without faults.
std::string CheckSheets(const std::string& scriptFolder, const FindAssets& findAssets) {
  if (!std::filesystem::exists(scriptFolder + "/GameConfig/Data")) return {};
  return SheetCheck(scriptFolder, findAssets).Run();
}

}  // namespace script
