/*
 * Edits paths purely as text, without looking at the disk. Both Replace methods go through
 * ReplaceTail, which finds the tail with GetPathTail and leaves a path without one unchanged.
 */
#include "common/files/path_string_util.h"

#include <algorithm>

namespace Game::Common {
namespace {

std::string ReplaceTail(std::string path, char split, const std::string& text) {
  const std::string tail = PathStringUtil::GetPathTail(path, split);
  if (tail.empty()) return path;
  // Moving on by the length of the new text keeps a replacement that contains the tail from being
  // replaced again without end. With ".tga", "a.png/b.png" becomes "a.tga/b.tga".
  for (std::size_t at = 0; (at = path.find(tail, at)) != path.npos; at += text.size()) {
    path.replace(at, tail.size(), text);
  }
  return path;
}

}  // namespace

std::string PathStringUtil::FormatPath(std::string path) {
  std::replace(path.begin(), path.end(), '\\', '/');
  return path;
}

std::string PathStringUtil::GetPathTail(const std::string& filePath, char split) {
  const std::size_t at = filePath.rfind(split);
  return at == filePath.npos || at == 0 ? "" : filePath.substr(at);
}

std::string PathStringUtil::ReplacePostfix(const std::string& texPath, const std::string& newPostfix) {
  return ReplaceTail(texPath, '.', newPostfix);
}

std::string PathStringUtil::ReplaceFileName(const std::string& texPath, const std::string& newFileName) {
  return ReplaceTail(texPath, '/', newFileName);
}

}  // namespace Game::Common
