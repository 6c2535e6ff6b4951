/*
 * Plays the Java plug-in in C++: a table of methods by name, which PluginTool reaches through the
 * class's SharedInstance. Arguments come as a list and are read by position, in the order in which
 * PluginTool puts them. CopyOne works on the calling thread; the two later copies resolve their
 * paths there, then leave the work to CopyLater, which joins the pieces in the background. Its
 * news travels back through Tell and the main queue to a scene object.
 */
#include "platform/phone_plugin.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/parse.h"
#include "core/record_value.h"
#include "engine/background.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/device/java_object.h"
#include "engine/device/screen.h"
#include "engine/files/file.h"
#include "engine/log.h"
#include "engine/main_queue.h"
#include "engine/scene/operations.h"
#include "engine/scene/scene.h"

namespace Game::Common {
namespace {

namespace fs = std::filesystem;

std::string Text(const core::List& arguments, std::size_t index) {
  return std::string(arguments.at(index).text());
}

/// Calls an operation of the components on an object of the scene, in a later frame. Any thread.
void Tell(const std::string& object, const char* message, const std::string& text) {
  // The object is looked up only when the call runs, as it may be gone by then. The capture copies
  // the strings but just the pointer of `message`, so callers must pass literals.
  engine::MainQueue::Post([=] {
    const core::Value argument = text;
    engine::SceneObject* const receiver = engine::Scene::Find(object);
    if (receiver && engine::Operations::Send(*receiver, message, {&argument, 1})) return;
    engine::Log::Warning("nobody hears " + std::string(message) + " at " + object);
  });
}

/// Writes the pieces one behind the other as one file.
void Join(const std::vector<fs::path>& pieces, const fs::path& target, const std::function<void(float)>& progress) {
  constexpr std::size_t kBuffer = 1 << 20;
  // An empty list would pass the check at the end, 0 bytes of 0, and leave an empty file as the
  // target.
  if (pieces.empty()) throw std::runtime_error("no pieces are listed for " + target.string());
  std::uintmax_t total = 0, done = 0;
  // file_size throws for a missing piece, before the target is touched.
  for (const fs::path& piece : pieces) total += fs::file_size(piece);
  fs::create_directories(target.parent_path());
  engine::ReplaceFile(target.string(), [&](engine::FileWriter& file) {
    std::string buffer(kBuffer, '\0');
    for (const fs::path& piece : pieces) {
      std::ifstream from(piece, std::ios::binary);
      // The last read of a piece usually fails for being short, yet gcount tells what it got: 2.5
      // MiB arrive as 1, 1 and 0.5. A piece of exactly 1 MiB takes a second read of 0 bytes.
      while (from) {
        from.read(buffer.data(), kBuffer);
        const auto size = static_cast<std::size_t>(from.gcount());
        file.Write(std::string_view(buffer).substr(0, size));
        done += size;
        // Skipping empty reads also avoids dividing by zero when all pieces are empty.
        if (size) progress(static_cast<float>(done) / static_cast<float>(total));
      }
      if (from.bad()) throw std::runtime_error("cannot read " + piece.string());
    }
    // Catches a piece that could not be opened, too: that sets failbit and not badbit, so its
    // bytes are simply absent from `done`.
    if (done != total) throw std::runtime_error("the pieces of " + target.string() + " changed meanwhile");
  });
}

/// Copies on a thread of its own, and tells the object of the progress and the end.
void CopyLater(const std::string& receiver, std::vector<fs::path> pieces, const fs::path& target) {
  engine::RunInBackground([=, pieces = std::move(pieces)](const std::stop_token& stop) {
    try {
      Join(pieces, target, [&](float share) {
        // Asked after each buffer, so the end of the program waits for 1 MiB at most. The
        // exception leaves Join and is reported below like any other failure.
        if (stop.stop_requested()) throw std::runtime_error("the program ends");
        Tell(receiver, "AndroidReadFileProgress", core::NumberText(share));
      });
      Tell(receiver, "AndroidReadFileSuccess", target.string());
    } catch (const std::exception& failure) {
      Tell(receiver, "AndroidReadFileError", failure.what());
    }
  });
}

/// Throws when the name leads out of the folder.
fs::path Inside(const std::string& folder, const std::string& name) {
  const auto path = engine::PathInFolder(folder, name);
  if (!path) throw std::invalid_argument(name + " leads out of its folder");
  return *path;
}
fs::path InPackage(const std::string& file) {
  return Inside(engine::Application::packagePath, file);
}

core::Value CopyOne(const core::List& arguments) {
  const std::string file = Text(arguments, 0);
  return engine::Guard("copying " + file + " out of the package", [&] {
    // The target keeps the subfolders of the name: "video/a.mp4" copied to "d" becomes
    // "d/video/a.mp4", whose folder may have to be created.
    const fs::path from = InPackage(file), target = Inside(Text(arguments, 1), file);
    fs::create_directories(target.parent_path());
    engine::CopyFile(from.string(), target.string());
  });
}

core::Value CopyOneLater(const core::List& arguments) {
  const std::string file = Text(arguments, 1);
  // Both paths are resolved before the thread starts, so a name that leads outside throws to the
  // caller and is not told to the receiver.
  CopyLater(Text(arguments, 0), {InPackage(file)}, Inside(Text(arguments, 2), file));
  return {};
}

/// The package carries a large file of a folder in pieces; a list beside them names them in order.
core::Value CopyPiecesLater(const core::List& arguments) {
  const std::string folder = Text(arguments, 1), name = Text(arguments, 4);
  const fs::path target = Inside(Text(arguments, 2), folder + "/" + name);
  std::vector<fs::path> pieces;
  // Without a list the name itself serves as a list of one line, so a file that was packaged whole
  // is copied as its only piece.
  std::istringstream list(engine::ReadFile(InPackage(folder + "/" + Text(arguments, 3)).string()).value_or(name));
  for (std::string line; std::getline(list, line);) {
    // A blank line, such as one at the end of the list, would otherwise name the folder itself as
    // a piece.
    if (!core::Trim(line).empty()) pieces.push_back(InPackage(folder + "/" + std::string(core::Trim(line))));
  }
  CopyLater(Text(arguments, 0), std::move(pieces), target);
  return {};
}

core::Value FreeStorage(const core::List&) {
  std::error_code unknown;
  const auto space = fs::space(engine::Application::dataPath(), unknown);
  // A shift by 20 turns bytes into MB: 5 GiB give 5120. The cap keeps the number within an int,
  // and a failed query counts as 0.
  return unknown ? 0 : static_cast<int>(std::min<std::uintmax_t>(space.available >> 20, INT32_MAX));  // MB
}

double ScreenInches() {
  // The diagonal in pixels over pixels per inch: 1920 by 1080 at 400 dpi gives about 5.5.
  return std::hypot(engine::Screen::width, engine::Screen::height) / engine::Screen::dpi;
}

}  // namespace

void InstallPhonePlugin() {
  // Static because PluginTool keeps hold of this object long after the function has returned.
  static engine::JavaObject plugin;
  // The keys must equal the names that PluginTool asks for, which can differ from its own:
  // GetMobileCPUInfo asks for GetCpuInfo.
  plugin.methods = {
      {"GetMemoryInfo", [](auto&) { return std::to_string(engine::Device::systemMemory()) + " MB"; }},
      {"GC", [](auto&) { return core::Value(); }},
      {"GetClientFreeStorage", FreeStorage},
      {"SDCardExists", [](auto&) { return true; }},
      {"ThreadCopyAssetFromPackageToSdcard", CopyOneLater},
      {"ThreadCopySpitAssetFromPackageToSdcard", CopyPiecesLater},
      {"CopyAssetFromPackageToSdcard", CopyOne},
      // There is no system that could install anything.
      {"InstallApk", [](auto& arguments) { return engine::Log::Info("install " + Text(arguments, 0)), core::Value(); }},
      {"GetCpuInfo", [](auto&) { return engine::Device::processorType(); }},
      {"GetScreenSize", [](auto&) { return ScreenInches(); }},
      {"GetScreenPPI", [](auto&) { return static_cast<int>(engine::Screen::dpi); }},
      {"GetImei", [](auto&) { return engine::Device::uniqueId(); }},
  };
  engine::JavaObject::Class("com.zq.plugin.PluginTool").methods["SharedInstance"] = [](auto&) { return &plugin; };
}

}  // namespace Game::Common
