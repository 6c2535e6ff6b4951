/*
 * Turns rows of config sheets into buttons that write commands. Draw reads the sheets on its first
 * call, shows the classes on the left and the tools of the chosen class on the right, and hands
 * back the finished text for its caller to run. At most one parameter has its list of choices
 * open: open_ points at it inside tools_, and options_ holds the choices. That pointer stays good
 * because tools_ does not change after Load.
 */
#include "devtools/gm_tool_window.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "devtools/gui.h"
#include "script/config/lua_data_manager.h"

namespace Game::Utility {
namespace {

constexpr float kClasses = 160, kColumn = 250, kRow = 80, kName = 60, kOption = 30;
constexpr std::size_t kParameters = 3;  // that fit into a line, and into a command

script::DataHandle Sheet(const std::string& name) {
  return script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/" + name, false);
}

/// Calls with each row and its id, in the order of the sheet, until it returns false.
template <class Call>
void ForEachRow(const std::string& name, Call&& call) {
  // A sheet that cannot be had gives an empty handle, and the walk then visits nothing.
  const script::DataHandle sheet = Sheet(name);
  if (!sheet) return;
  for (const int key : sheet->GetIntKeys()) {
    const script::DataHandle row = sheet->GetValue<script::LuaDataInfo>(key);
    if (row && !call(key, *row)) return;
  }
}

std::string TextOf(const script::LuaDataInfo& row, const std::string& column) {
  script::LuaState& state = *row.table().state();
  // The table and the field are both pushed below and not popped by hand; the guard is there to
  // restore the stack. Index -1 is the table first, and the field's value after GetField.
  const script::StackGuard guard(state);
  state.PushReference(row.table().id());
  state.GetField(-1, column.c_str());
  return state.ToString(-1);  // a number's, too
}

}  // namespace

std::vector<GMToolWindow::IntStr> GMToolWindow::TableName2OptionList(std::string tableName,
                                                                     const std::string& columnName,
                                                                     const std::string& columnName2, int idBegin,
                                                                     int idEnd) {
  // The name is a copy, so the caller's stays as it was: "item" is looked up as "Item".
  if (!tableName.empty() && tableName[0] >= 'a' && tableName[0] <= 'z') tableName[0] -= 'a' - 'A';
  std::vector<IntStr> options;
  ForEachRow(tableName, [&](int id, script::LuaDataInfo& row) {
    // Ends the whole walk, so this relies on ids that rise through the sheet. With limits 10 and
    // 20, row 9 is skipped, 10 to 20 are listed, and 21 stops the search.
    if (idEnd > 0 && id > idEnd) return false;
    if (idBegin != 0 && id < idBegin) return true;
    std::string text = TextOf(row, columnName);
    if (!columnName2.empty()) text += " " + TextOf(row, columnName2);
    options.push_back({id, text});
    return true;
  });
  return options;
}

void GMToolWindow::Load() {
  // Set before anything is read, so a sheet that throws half-way is not read again in each frame.
  // What was read up to then stays.
  isLoaded_ = true;
  ForEachRow("ConfGMToolLabel", [&](int, script::LuaDataInfo& row) {
    const auto label = row.GetValue<std::string>("label");
    try {
      // The label's order doubles as the id of its class, which Draw compares with the label_id of
      // each tool.
      classes_.push_back({label, row.GetValue<int>("label_order")});
      return true;
    } catch (const core::BadValue&) {
      Common::GameDebugLog::LogWarning("Can not find the label order of" + label);
      // Ends the walk: labels before this one are kept, later ones are not read.
      return false;
    }
  });
  ForEachRow("ConfGMTool", [&](int, script::LuaDataInfo& row) {
    Tool tool{row.GetValue<std::string>("button_id"),
              row.GetValue<std::string>("command"),
              row.GetValue<int>("label_id"),
              {}};
    const script::DataHandle parameters = row.GetValue<script::LuaDataInfo>("parameter_list");
    // Lua lists count from 1, hence the inclusive end. A tool without a list of parameters skips
    // the loop and keeps none.
    for (int i = 1; parameters && i <= parameters->GetCount(); ++i) {
      const script::DataHandle each = parameters->GetValue<script::LuaDataInfo>(i);
      if (!each) continue;
      const auto text = [&](const char* column) { return each->GetValue<std::string>(column); };
      tool.parameters.push_back({text("parameter_name"), std::to_string(each->GetValue<int>("original_value")),
                                 text("source_locat"), text("source_name"), text("source_name2"),
                                 each->GetValue<int>("source_begin"), each->GetValue<int>("source_end")});
    }
    tools_.push_back(std::move(tool));
    return true;
  });
}

std::string GMToolWindow::CommandOf(const Tool& tool) {
  if (tool.command.empty()) Common::GameDebugLog::LogWarning("Can not find gmTool command! Please try again.");
  // With no parameters, or more than fit, the command goes out as the sheet has it, with nothing
  // filled in.
  if (tool.parameters.empty() || tool.parameters.size() > kParameters) return tool.command;
  std::vector<core::Value> values;
  // A picked value still carries its words, so "7 Gold" is cut to "7" here; a typed "7" passes
  // unchanged. The order of the parameters is the order of the values.
  for (const Parameter& each : tool.parameters) values.emplace_back(GetIDFromParam(each.value));
  return core::FormatText(tool.command, values);
}

std::optional<std::string> GMToolWindow::Draw(engine::Rect at) {
  if (!isLoaded_ && !engine::Guard("reading the tools for commands", [this] { Load(); })) {
    Common::GameDebugLog::LogWarning("GM Data did not load successfully, try again Later.");
  }
  {
    Gui::Page classes({at.x, at.y, kClasses, at.height}, classScroll_);
    for (const Class& each : classes_) {
      if (classes.Button(each.label, each.id == classId_ ? Gui::kWhite : Gui::Dim(Gui::kWhite), kRow)) {
        classId_ = each.id;
        // Without this, a list left open would show again on coming back to its class.
        open_ = nullptr;
      }
      classes.NextLine();
    }
  }
  std::optional<std::string> command;
  Gui::Page page({at.x + kClasses, at.y, at.width - kClasses, at.height}, toolScroll_);
  for (Tool& tool : tools_) {
    if (tool.classId != classId_) continue;
    const std::size_t count = std::min(tool.parameters.size(), kParameters);
    // Takes three columns even for a tool with fewer parameters, so that on a wide enough page
    // each button starts at 3 * 250 = 750. Boxes are drawn before the button, so a change made in
    // this frame is already in the command.
    for (std::size_t i = 0; i < kParameters; ++i) {
      const auto place = page.Place(kColumn, kRow);
      if (place && i < count) DrawParameter(tool.parameters[i], *place);
    }
    if (page.Button(tool.caption, Gui::kYellow, kRow)) command = CommandOf(tool);
    page.NextLine();
    for (std::size_t i = 0; i < count; ++i) {
      if (open_ != &tool.parameters[i]) continue;
      for (const IntStr& option : options_) {
        // An empty stretch that puts the choices below their own parameter: 500 units for the
        // third, none for the first.
        page.Place(kColumn * static_cast<float>(i), kOption);
        const auto place = page.Place(kColumn, kOption);
        const std::string caption = std::to_string(option.id) + " " + option.str;
        if (place && Gui::Button(*place, caption)) {
          tool.parameters[i].value = caption;
          // options_ is not emptied here, because the loop is still running over it. DrawParameter
          // empties it at the next press of a "V" button.
          open_ = nullptr;
        }
        page.NextLine();
      }
    }
  }
  return command;
}

void GMToolWindow::DrawParameter(Parameter& parameter, engine::Rect at) {
  // A parameter with a sheet gives 80 units to the "V" button, which leaves 250 - 60 - 80 = 110
  // for the text; without one the text gets 190.
  const float button = parameter.sheet.empty() ? 0 : kRow;
  Gui::Label({at.x, at.y, kName, at.height}, parameter.name);
  Gui::Edit({at.x + kName, at.y, at.width - kName - button, at.height}, parameter.value);
  if (parameter.sheet.empty() || !Gui::Button({at.x + at.width - button, at.y, button, at.height}, "V")) return;
  // Pressing the same button again closes the list, and pressing another moves it there. The old
  // choices go at once, so they cannot appear below a different parameter when reading its sheet
  // fails.
  open_ = open_ == &parameter ? nullptr : &parameter;
  options_.clear();
  if (!open_ || parameter.column.empty()) return;
  engine::Guard("listing " + parameter.sheet, [&] {
    options_ =
        TableName2OptionList(parameter.sheet, parameter.column, parameter.column2, parameter.first, parameter.last);
  });
}

}  // namespace Game::Utility
