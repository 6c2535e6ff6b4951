#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace script {

/// Where modules are read from. Paths are names as scripts give them to `require`, such as "State/StateLogin".
class ModuleSource {
 public:
  virtual ~ModuleSource() = default;

  /// Whether the package's own scripts hold the path.
  virtual bool Exists(const std::string& path) = 0;
  /// Nothing when there is no such module.
  virtual std::optional<std::string> Read(const std::string& path) = 0;

  /// Whether an older package runs newer scripts.
  virtual bool IsCompatible() { return false; }
  virtual bool IsListedCompatible(const std::string& /*path*/) { return false; }
  /// The path of the variant that was made for older packages, when this is one and it is listed; else the path itself.
  std::string Preferred(const std::string& path);

  static ModuleSource& Current() { return *current_; }
  static void Use(std::unique_ptr<ModuleSource> source) { current_ = std::move(source); }

 private:
  static std::unique_ptr<ModuleSource> current_;
};

/// Modules in the packed stores. They are read from FileSystem::FileSysType, but the script store says which there are.
class StoreModules final : public ModuleSource {
 public:
  /// `isListed` answers from the list of scripts made for older packages.
  using IsListed = std::function<bool(const std::string& path)>;
  explicit StoreModules(IsListed isListed = [](const std::string&) { return false; })
      : isListed_(std::move(isListed)) {}

  bool Exists(const std::string& path) override;
  std::optional<std::string> Read(const std::string& path) override;
  bool IsCompatible() override;
  bool IsListedCompatible(const std::string& path) override { return isListed_(path); }

 private:
  IsListed isListed_;
};

/// Modules as "<path>.lua" in a folder. No path leads out of it.
class FolderModules final : public ModuleSource {
 public:
  explicit FolderModules(std::string folder) : folder_(std::move(folder)) {}

  bool Exists(const std::string& path) override { return Read(path).has_value(); }
  std::optional<std::string> Read(const std::string& path) override;

 private:
  std::string folder_;
};

}  // namespace script
