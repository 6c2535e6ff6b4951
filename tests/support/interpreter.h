#pragma once

#include <map>

#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/world.h"

namespace support {

/// Modules as texts in the test.
struct Modules final : script::ModuleSource {
  bool Exists(const std::string& path) override { return texts.count(path) || onlyListed.count(path); }
  std::optional<std::string> Read(const std::string& path) override {
    ++reads;
    const auto found = texts.find(path);
    return found == texts.end() ? std::nullopt : std::optional(found->second);
  }
  bool IsCompatible() override { return compatible; }
  bool IsListedCompatible(const std::string& path) override { return listed.count(path) > 0; }

  std::map<std::string, std::string> texts;
  std::set<std::string> onlyListed;  // in the package, but not where modules are read from
  std::set<std::string> listed;
  bool compatible = false;
  int reads = 0;
};

/// A test with a running interpreter.
class Interpreter : public World {
 protected:
  Interpreter() {
    auto source = std::make_unique<Modules>();
    modules = source.get();
    script::ModuleSource::Use(std::move(source));
    script::LuaInstance::Instance().Init("/nowhere/");
  }
  ~Interpreter() override { script::LuaInstance::Instance().Dispose(); }

  static script::LuaState& state() { return *script::LuaInstance::Instance().Get(); }
  static void Run(std::string_view chunk) { state().DoString(chunk); }

  Modules* modules;
  LogCapture log;
};

}  // namespace support
