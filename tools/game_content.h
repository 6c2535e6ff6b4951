#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/http_server.h"

namespace tools {

/// A packed game as its servers offer it: "serverinfo.xml" says that no server has moved, "serverlist.xml" leads here,
/// "<anything>/filelist.txt" names all archives, and "<anything>/<name of an archive>" is one.
class GameContent {
 public:
  /// Reads the package that the build has made. Throws std::runtime_error when it is not whole.
  explicit GameContent(const std::string& packageFolder);

  /// The bytes behind the path of an address; null when there is nothing.
  const std::string* Find(std::string_view target) const;
  void Answer(const HttpServer::Request& request, HttpServer::Connection& to) const;

  const std::map<std::string, std::string>& archives() const { return archives_; }  // bytes by name

 private:
  std::map<std::string, std::string> archives_;
  std::string list_;
};

}  // namespace tools
