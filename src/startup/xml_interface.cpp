#include "startup/xml_interface.h"

#include "assets/text_asset.h"
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "core/xml.h"
#include "resources/assets/asset_manager.h"
#include "resources/web/http_accessor.h"
#include "rpc/json.h"
#include "startup/service_manager.h"

namespace Game::Common {
namespace {

std::string Member(const core::Map& map, const char* name) {
  const core::Value* const value = map.Find(name);
  if (!value) throw core::BadValue(std::string("there is no ") + name);
  return value->isNil() ? "" : value->ToString();
}

void Publish(const std::string& body) {
  GameDebugLog::Log(body);
  const core::Map answer = com::zemo::common::Json::ParseObject(body);
  const std::string id = Member(answer, "id"), type = Member(answer, "type");
  const std::string lines = Member(answer, "content");
  std::string content;
  for (std::size_t from = 0, end = 0; end != lines.npos; from = end + 2) {
    end = lines.find("\r\n", from);
    content.append(lines, from, end - from);
  }
  if (const auto root = XmlInterface::FormatXml(content)) {
    ClientEventManager::GetInstance().PushEvent(GEDownloadXml, {core::ToValue(*root), id, type});
  }
}

}  // namespace

void XmlInterface::DownloadAnnouncement(int languageCode) {
  ServiceManager& service = ServiceManager::GetInstance();
  std::string url = service.serverZoneList() ? service.serverZoneList()->announcement : "";
  if (url.empty()) return GameDebugLog::Log("urlPath is null");
  if (const int server = service.activeServerID()) {
    url += "/" + std::to_string(server) + "/" + std::to_string(languageCode);
  }
  url += "?platform=" + std::to_string(service.GetOsPlatform()) +
         "&marketChannel=" + std::to_string(service.GetMarketChannelIDByChannelName());
  DownloadXml(url, [](const std::string& body) { engine::Guard("reading the announcement", [&] { Publish(body); }); });
}

void XmlInterface::DownloadXml(const std::string& url, std::function<void(const std::string&)> callback) {
  const auto onAnswer = [url, callback = std::move(callback)](const std::string& body, bool isSuccess) {
    if (!isSuccess) return GameDebugLog::LogError("DownLoad XML error, url is :" + url + " error:" + body);
    if (SubstringCount(body, "<") != SubstringCount(body, ">")) return GameDebugLog::LogError("xml <> error:" + body);
    callback(body);
  };
  HttpAccessorManager::GetInstance().StartRequestGet(url, onAnswer, 3, false);
}

std::optional<core::XmlElement> XmlInterface::FormatXml(const std::string& text) {
  try {
    return core::ParseXml(text);
  } catch (const core::BadXml& failure) {
    GameDebugLog::LogError(failure.what());
    return std::nullopt;
  }
}
std::optional<core::XmlElement> XmlInterface::LoadXml(const std::string& path) {
  const auto* const asset = AssetManager::GetInstance().Load<assets::TextAsset>(path);
  return asset ? FormatXml(asset->text) : std::nullopt;
}

int XmlInterface::SubstringCount(const std::string& text, const std::string& part) {
  int count = 0;
  if (part.empty()) return count;
  for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; at += part.size()) ++count;
  return count;
}

}  // namespace Game::Common
