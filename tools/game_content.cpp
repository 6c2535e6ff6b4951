/*
 * Serves a packed game over HTTP from memory. The constructor reads the package's list, loads each
 * archive it names and writes a new list with digests and sizes. Answer() handles the fixed
 * documents first and leaves other targets to Find(), which looks among the list and the archives.
 */
#include "tools/game_content.h"

#include <stdexcept>

#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/files/packed_reader.h"
#include "resources/downloads/file_list.h"

namespace tools {
namespace {

std::string ServerList(const std::string& address) {
  return "<server_list updateserver=\"" + address + "/\" resourceurl=\"" + address + "\" resourceurl_alternative=\"" +
         address + R"(">
  <server_set>
    <page id="1" name="The old road">
      <server name="Milestone" srv_id="1" state="1" login="127.0.0.1:8401"/>
    </page>
  </server_set>
</server_list>
)";
}

}  // namespace

// Throws if the list or an archive named in it is absent, so no object exists with part of a
// package.
GameContent::GameContent(const std::string& packageFolder) {
  const auto text = engine::ReadFile(packageFolder + "/pkglist.txt");
  if (!text) throw std::runtime_error(packageFolder + " holds no packed game");
  Game::Common::FileList packaged;
  packaged.Load(*text, Game::Common::EFileListType::Client, false);
  list_ = "version:" + packaged.version().ToString() + "\n";
  const engine::PackedReader stored(packageFolder + "/assetbundle");
  packaged.Foreach([&](const auto& item) {
    auto bytes = stored.Get(item->name);
    if (!bytes) throw std::runtime_error("the package lacks " + item->name);
    archives_.emplace(item->name, std::move(*bytes));
  });
  // The smallest first: whoever needs another one at once waits for the one that is on its way.
  for (const auto& [name, bytes] : archives_) {
    const std::string size = std::to_string(bytes.size());
    // Digest and size come from the loaded bytes, so the list agrees with what Find() returns.
    list_ += name + "," + engine::LowerHex(engine::Md5(bytes)) + "," + size + "," + size + "\n";
  }
}

const std::string* GameContent::Find(std::string_view target) const {
  target = target.substr(0, target.find('?'));
  while (!target.empty()) {
    // Drops one leading folder per turn: "/res/v1/a" is tried as "res/v1/a", "v1/a" and "a".
    // Without a slash the minimum removes the rest, where adding 1 to npos would give 0 and loop
    // forever.
    target.remove_prefix(std::min(target.find('/'), target.size() - 1) + 1);
    if (target == Game::Common::FileList::NAME) return &list_;
    if (const auto found = archives_.find(std::string(target)); found != archives_.end()) return &found->second;
  }
  return nullptr;
}

void GameContent::Answer(const HttpServer::Request& request, HttpServer::Connection& to) const {
  if (request.target.starts_with("/serverlist.xml")) {
    const auto host = request.headers.find("host");
    // The links repeat the host the client asked for, so they lead back here under the name it
    // used.
    return to.Answer(200, ServerList("http://" + (host == request.headers.end() ? "localhost" : host->second)));
  }
  if (request.target.starts_with("/serverinfo.xml")) return to.Answer(200, "<ServerInfoConfig/>");
  // The newest scripts are those of the package.
  if (request.target.starts_with("/update.txt")) return to.Answer(200, "version = 1.0.0\nfile = none\n");
  const std::string* const bytes = Find(request.target);
  bytes ? to.Answer(200, *bytes) : to.Answer(404, "");
}

}  // namespace tools
