/*
 * Keeps a map from file name to MD5 and moves it to and from a text file with one "name,md5" line
 * per entry. Load adds to what the map holds, while Flush writes the map out whole.
 */
#include "resources/downloads/broken_file_list.h"

#include <filesystem>

#include "engine/files/file.h"
#include "engine/log.h"

namespace Game::Common {

void BrokenFileList::Load(const std::string& filePath) {
  const std::string text = engine::ReadFile(filePath).value_or("");
  for (std::size_t at = 0; at < text.size();) {
    // The last line may lack its newline; the end of the text then closes it.
    const std::size_t end = std::min(text.find('\n', at), text.size());
    const std::string line = text.substr(at, end - at);
    const std::size_t comma = line.find(',');
    // Exactly one comma is required: "a,b" is entered, "a" and "a,b,c" are skipped. A name that
    // comes twice keeps its later MD5.
    if (comma != line.npos && line.find(',', comma + 1) == line.npos) {
      Add(line.substr(0, comma), line.substr(comma + 1));
    }
    at = end + 1;
  }
}

std::optional<std::string> BrokenFileList::GetMd5(const std::string& fileName) const {
  const auto found = brokenFiles_.find(fileName);
  return found == brokenFiles_.end() ? std::nullopt : std::optional(found->second);
}

void BrokenFileList::Flush(const std::string& filePath) const {
  engine::Guard("writing " + filePath, [&] {
    if (brokenFiles_.empty()) {
      std::filesystem::remove(filePath);
      return;
    }
    std::string text;
    for (const auto& [name, md5] : brokenFiles_) text += name + "," + md5 + "\n";
    engine::ReplaceFile(filePath, text);
  });
}

}  // namespace Game::Common
