/*
 * Shows a full-screen menu of commands, built as a tree from a fixed entry, the Lua table GMCmd
 * and the commands that worked before. SetEnable starts it: Reset builds a fresh tree, and closing
 * saves the history. OnGui then draws the menu on the left and the chosen node on the right. The
 * root owns the nodes, while curNode_ and renderNode_ are plain pointers into the tree, so they
 * must be reset together with root_.
 */
#include "devtools/game_console.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "common/log/game_debug_log.h"
#include "devtools/gm_command.h"
#include "devtools/gui.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "script/host/function.h"

namespace Game::Utility {

using Common::GameDebugLog;

namespace {

constexpr int kDeepest = 16;  // sub-menus in each other

std::string HistoryFile() {
  return engine::Application::dataPath() + "/GM/GM.dat";
}

}  // namespace

// Walks down menu by menu and creates those that are missing, so "Fight/Hero/Kill" puts Kill into
// Hero inside Fight. From the seventeenth slash on, the rest of the path stays in the name. Nodes
// of the same name are not merged at the last step.
void ConsoleNode::Add(std::string_view path, std::unique_ptr<ConsoleNode> node) {
  ConsoleNode* level = this;
  std::size_t end;
  for (int depth = 0; depth < kDeepest && (end = path.find('/')) != path.npos; ++depth) {
    const std::string_view menu = path.substr(0, end);
    path.remove_prefix(end + 1);
    const auto found = std::ranges::find(level->children_, menu, [](const auto& child) { return child->name_; });
    if (found == level->children_.end()) {
      auto created = std::make_unique<ConsoleNode>(std::string(menu));
      created->parent_ = level;
      level->children_.push_back(std::move(created));
      level = level->children_.back().get();
    } else {
      level = found->get();
    }
  }
  node->name_ = path;
  node->parent_ = level;
  level->children_.push_back(std::move(node));
}

void GMActionNode::OnDraw(engine::Rect at) {
  const float width = Gui::Width(), line = Gui::kHeight / 10;
  const bool entered = Gui::Edit({at.x, at.y, width / 2, line}, txtDefault_);
  if (Gui::Button({at.x, line, width / 5, line}, "发送", Gui::kYellow) || entered) ExecuteGM(txtDefault_);
}

void GMActionNode::ExecuteGM(const std::string& cmd) {
  if (!GMCommand::GetInstance().ExecuteCmd(cmd)) return;
  GameConsole::GetInstance().AddNode(cmd, std::make_unique<GMActionNode>(cmd), true);
}

std::string LuaConsole::Name() const {
  script::LuaState* const state = script::RunningState();
  if (!desc_ || !state) return ConsoleNode::Name();
  script::StackGuard guard(*state);
  if (!desc_->Push(state->L()) || state->PCall(0, 1, 0) != 0) return ConsoleNode::Name();
  return state->ToString(-1);
}
void LuaConsole::OnClick() {
  if (action_) action_->Call<void>();
}

void LuaConsole::LuaConsoleInit() {
  script::LuaState* const state = script::RunningState();
  if (!state) return;
  script::StackGuard guard(*state);
  state->GetGlobal("GMCmd");
  if (!state->IsTable(-1)) return;
  const auto keep = [&](int index) {
    return state->IsFunction(index) ? script::KeepFunction(state->L(), index) : nullptr;
  };
  std::multimap<std::string, std::unique_ptr<LuaConsole>> nodes;  // the interpreter's order differs from run to run
  for (state->PushNil(); state->Next(-2); state->Pop(1)) {
    Function action = keep(-1), desc;
    if (state->IsTable(-1)) {
      state->GetField(-1, "Action");
      state->GetField(-2, "Desc");
      // With both fields on the stack, Action is at -2 and Desc at -1. Popping two brings the
      // value back to the top, and the loop's Pop leaves the key that Next needs.
      action = keep(-2);
      desc = keep(-1);
      state->Pop(2);
    } else if (!action) {
      GameDebugLog::LogWarning("Lua ConsoleNode Error " + std::string(state->TypeName(state->Type(-1))) + " " +
                               state->ToString(-1) + " ");
    }
    if (action || desc) nodes.emplace(state->ToString(-2), std::make_unique<LuaConsole>(action, desc));
  }
  for (auto& [path, node] : nodes) GameConsole::GetInstance().AddNode(path, std::move(node), false);
}

void GameConsole::SetEnable(bool enable) {
  // Saving happens only on the change from on to off; switching on always rebuilds the menu, even
  // when it is already open.
  const bool closes = enable_ && !enable;
  enable_ = enable;
  if (enable) Reset();
  if (closes) engine::Guard("saving the commands", [this] { SaveGM(); });
}

void GameConsole::Reset() {
  // Dropped first, so that the AddNode below makes a new root before the other sources add to it.
  // data_ is kept.
  root_ = nullptr;
  curNode_ = renderNode_ = nullptr;
  childIndex_ = 0;
  AddNode("GM命令", std::make_unique<GMActionNode>(), false);
  LuaConsole::LuaConsoleInit();
  engine::Guard("reading the commands of before", [this] { LoadGM(); });
}

void GameConsole::AddNode(const std::string& path, std::unique_ptr<ConsoleNode> node, bool isCommand) {
  if (!root_) {
    root_ = std::make_shared<ActionNode>("Close", [] { GetInstance().Close(); });
    curNode_ = root_.get();
  }
  // The first word is both the label and the key: the command "additem 5 1" is filed under
  // additem, and a later additem with other numbers is dropped.
  const std::string key = path.substr(0, path.find(' '));
  if (key.empty()) return;
  if (isCommand) {
    if (path.size() > kLongestCommand || data_.size() >= kMostCommands) return;
    std::string& known = data_[key];
    if (!known.empty()) return;
    known = path;
  }
  curNode_->Add(key, std::move(node));
}

void GameConsole::LoadGM() {
  // merge leaves entries already in data_ as they are, so commands of this run win over the file.
  // They are added with false, because AddNode would turn away keys it knows.
  if (const auto file = engine::ReadFile(HistoryFile())) data_.merge(ParseHistory(*file));
  for (const auto& [key, command] : data_) AddNode(key, std::make_unique<GMActionNode>(command), false);
}
void GameConsole::SaveGM() const {
  if (data_.empty()) return;
  std::filesystem::create_directories(std::filesystem::path(HistoryFile()).parent_path());
  engine::ReplaceFile(HistoryFile(), FormatHistory(data_));
}

void GameConsole::OnGui() {
  if (!enable_) return;
  // A click can lead to Reset, which lets go of root_. This copy keeps the old nodes alive until
  // the pass is over.
  const std::shared_ptr<ConsoleNode> menu = root_;
  const float left = Gui::Width() / 5;
  Gui::Box({0, 0, Gui::Width(), Gui::kHeight});
  DrawMenu();
  if (enable_ && renderNode_) renderNode_->OnDraw({left, 0, Gui::Width() - left, Gui::kHeight});
}

void GameConsole::GoBack() {
  if (!curNode_ || !curNode_->parent()) return Close();
  curNode_ = renderNode_ = curNode_->parent();
  childIndex_ = 0;
}

void GameConsole::DrawMenu() {
  const float width = Gui::Width() / 5, row = Gui::kHeight / kRows, indent = width / 5;
  if (Gui::Button({0, 0, width, row}, "<--后退", Gui::kYellow)) GoBack();
  if (!enable_ || !curNode_) return;
  if (Gui::Button({0, row, width, row}, curNode_->Name(), Gui::kYellow)) curNode_->OnClick();
  if (!enable_) return;

  const ConsoleNode* const listed = curNode_;
  const int count = static_cast<int>(listed->children().size());
  int shown = 0;
  for (; shown < kListed && childIndex_ + shown < count; ++shown) {
    ConsoleNode* const child = listed->children()[static_cast<std::size_t>(childIndex_ + shown)].get();
    const bool isMenu = !child->children().empty();
    const engine::Rect at{indent, row * static_cast<float>(2 + shown), width - indent, row};
    if (!Gui::Button(at, child->Name() + (isMenu ? "=>" : ""), Gui::kYellow)) continue;
    const std::shared_ptr<ConsoleNode> menu = root_;
    if (isMenu) {
      curNode_ = child;
      childIndex_ = 0;
    } else {
      child->OnClick();
    }
    // If the click rebuilt the tree, child belongs to the old one and must not be kept beyond this
    // pass.
    if (menu == root_) renderNode_ = child;
    return;
  }
  if (shown < kListed) return;
  const engine::Rect half{indent, row * (kRows - 1), (width - indent) / 2, row};
  if (Gui::Button(half, "上一个", Gui::kYellow)) childIndex_ = std::max(childIndex_ - 1, 0);
  if (Gui::Button({half.x + half.width, half.y, half.width, row}, "下一个", Gui::kYellow)) {
    // Reached only with a full list, so count is at least kListed and the index stays at 0 or
    // above.
    childIndex_ = std::min(count - kListed, childIndex_ + 1);
  }
}

}  // namespace Game::Utility
