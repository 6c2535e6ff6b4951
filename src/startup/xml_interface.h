#pragma once

#include <functional>
#include <optional>
#include <string>

namespace core {
struct XmlElement;
}

namespace Game::Common {

/// Fetches the announcement for the player's server and language, and reads XML for scripts. Main thread only.
class XmlInterface {
 public:
  static constexpr float INTERVAL_IN_SECOND = 0.1f, TOTAL_IN_SECOND = 20;

  /// Downloads an announcement. Scripts hear GEDownloadXml with the document's root, the announcement's id and its
  /// type.
  static void DownloadAnnouncement(int languageCode);
  /// Calls back with a text that has as many "<" as ">"; logs whatever else comes.
  static void DownloadXml(const std::string& url, std::function<void(const std::string&)> callback);
  /// Returns the root; nothing, and a line in the log, when the text cannot be read.
  static std::optional<core::XmlElement> FormatXml(const std::string& text);
  /// Reads a text asset in the same way.
  static std::optional<core::XmlElement> LoadXml(const std::string& path);
  /// Counts how often a text holds the part, without overlaps.
  static int SubstringCount(const std::string& text, const std::string& part);
};

}  // namespace Game::Common
