#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "common/log/mono_singleton.h"
#include "devtools/command_history.h"
#include "engine/rect.h"

namespace script {
class Function;
}

namespace Game::Utility {

/// An entry of the console's menu, with the entries below it. The one that was chosen last draws beside the menu.
class ConsoleNode {
 public:
  explicit ConsoleNode(std::string name = {}) : name_(std::move(name)) {}
  ConsoleNode(const ConsoleNode&) = delete;
  virtual ~ConsoleNode() = default;

  virtual std::string Name() const { return name_; }
  virtual void OnClick() {}
  virtual void OnDraw(engine::Rect) {}

  /// Adds an entry: "fights/arena" is "arena" in the sub-menu "fights", which is made when there is none.
  void Add(std::string_view path, std::unique_ptr<ConsoleNode> node);

  ConsoleNode* parent() const { return parent_; }
  const std::vector<std::unique_ptr<ConsoleNode>>& children() const { return children_; }

 private:
  std::string name_;
  ConsoleNode* parent_ = nullptr;
  std::vector<std::unique_ptr<ConsoleNode>> children_;
};

/// Does something when it is clicked.
class ActionNode final : public ConsoleNode {
 public:
  ActionNode(std::string name, std::function<void()> onClick)
      : ConsoleNode(std::move(name)), onClick_(std::move(onClick)) {}
  void OnClick() override { onClick_(); }

 private:
  std::function<void()> onClick_;
};

/// A box in which a command is typed, or changed, and sent to the server.
class GMActionNode final : public ConsoleNode {
 public:
  explicit GMActionNode(std::string text = {}) : txtDefault_(std::move(text)) {}
  void OnDraw(engine::Rect at) override;
  /// Runs a command, which the console remembers.
  static void ExecuteGM(const std::string& cmd);

 private:
  std::string txtDefault_;
};

/// An entry that scripts define in GMCmd: a function, or {Action = ..., Desc = ...}, where Desc returns the caption.
class LuaConsole final : public ConsoleNode {
 public:
  using Function = std::shared_ptr<const script::Function>;

  explicit LuaConsole(Function action, Function desc = {}) : action_(std::move(action)), desc_(std::move(desc)) {}
  std::string Name() const override;
  void OnClick() override;
  /// Adds all of them to the console.
  static void LuaConsoleInit();

 private:
  Function action_, desc_;
};

/// A menu over the whole screen: commands for the server, what scripts offer, and the commands sent before, which stay
/// from one run to the next.
class GameConsole final : public Common::MonoSingleton<GameConsole> {
 public:
  bool Enable() const { return enable_; }
  /// Opens it with a new menu, or closes it.
  void SetEnable(bool enable);
  void Close() { SetEnable(false); }

  /// Adds an entry below the present menu, under the first word of `path`. A command for the history is refused when
  /// there is one with that word.
  void AddNode(const std::string& path, std::unique_ptr<ConsoleNode> node, bool isCommand);
  ConsoleNode* current() const { return curNode_; }

  void OnGui() override;

 private:
  void Reset();
  void LoadGM();
  void SaveGM() const;
  void DrawMenu();
  void GoBack();

  static constexpr int kRows = 10, kListed = 7;

  bool enable_ = false;
  std::shared_ptr<ConsoleNode> root_;  // whoever clicks in a menu keeps it: the click may open a new one
  ConsoleNode* curNode_ = nullptr;     // whose children are listed
  ConsoleNode* renderNode_ = nullptr;  // what draws on the right
  int childIndex_ = 0;                 // the first one listed
  CommandHistory data_;
};

}  // namespace Game::Utility
