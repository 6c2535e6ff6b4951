#include "messaging/files.h"

#include <cstdio>

#include "core/parse.h"
#include "engine/files/digest.h"
#include "messaging/audio/mirl_audio_data.h"
#include "messaging/error_code.h"
#include "messaging/file_message.h"
#include "messaging/mid_generator.h"

namespace com::zemo::mirl {
namespace {

/// By FileTokenType.
struct Way {
  const char *method, *target;
};
constexpr Way kWays[] = {{"sendfile", "to"}, {"sendgroupfile", "gid"}, {"sendroomfile", "rid"}, {"uploadfile", "uid"}};

const Way& WayOf(FileTokenType type) {
  return kWays[static_cast<int>(type)];
}

std::string HexMd5(std::string_view bytes) {
  return engine::LowerHex(engine::Md5(bytes));
}

/// Reads both fields, or none.
void ReadUpload(const Reply& reply, MaybeText& url, std::uint32_t& size) {
  MaybeText address;
  Answers("url", "size")(reply, address, size);
  url = std::move(address);
}

/// Asks for the token, and has the file with it.
template <class... R>
Request<R...> Send(FileToSend file, std::type_identity_t<std::function<void(const Reply&, R&...)>> read) {
  const bool hasTarget = file.actionType != FileTokenType::Upload;
  const Way& way = WayOf(file.actionType);
  Request<R...> request{
      .quest = Ask("filetoken", {{"cmd", way.method},
                                 {way.target, hasTarget ? std::optional<core::Value>(file.xid) : std::nullopt}}),
      .read = std::move(read)};
  if (!IsFile(file.mtype)) {
    request.refusal = ErrorCode::MIRL_EC_INVALID_MTYPE;
    request.complaint = "Send file require mtype between [40, 50], current mtype is " + std::to_string(file.mtype);
  }
  request.file = std::make_shared<const FileToSend>(std::move(file));
  return request;
}

Request<std::int64_t> SendMessage(FileToSend file) {
  const std::int64_t number = file.messageId;
  auto request = Send<std::int64_t>(std::move(file), [number](const Reply&, std::int64_t& mid) { mid = number; });
  request.waited = {number};
  return request;
}

FileToSend Named(FileTokenType where, std::int64_t to, MessageType type, const core::Bytes& content,
                 const std::string& filename, const std::string& fileExtension, const std::string& attrs) {
  return {where, to, static_cast<std::uint8_t>(type), content, filename, fileExtension, attrs, {}, MidGenerator::Gen()};
}
FileToSend Voice(FileTokenType where, std::int64_t to, const MirlAudioData& audio, const std::string& attrs) {
  FileToSend file = Named(where, to, MessageType::AudioFile, audio.Audio(), "", "", attrs);
  file.mirlAttrs = {{"type", "audiomsg"},
                    {"codec", audio.CodecType()},
                    {"srate", audio.Frequency()},
                    {"lang", audio.Language()},
                    {"duration", audio.Duration()}};
  return file;
}

}  // namespace

proto::Quest FileToSend::BuildQuest(const std::string& token, std::int64_t projectId, std::int64_t uid) const {
  core::Map own = mirlAttrs;
  own.Insert("sign", HexMd5(HexMd5(content.data) + ":" + token));
  std::string extension = fileExtension;
  if (!filename.empty()) {
    own.Insert("filename", filename);
    const std::size_t dot = filename.rfind('.');
    if (extension.empty() && dot != filename.npos) extension = filename.substr(dot + 1);
  }
  if (!extension.empty()) own.Insert("ext", extension);
  const Way& way = WayOf(actionType);
  return Ask(way.method, {{way.target, actionType == FileTokenType::Upload ? uid : xid},
                          {"pid", projectId},
                          {"from", uid},
                          {"token", token},
                          {"mtype", mtype},
                          {"mid", messageId},
                          {"file", content},
                          {"attrs", BuildFileAttrs(std::move(own), userAttrs)}});
}

Request<std::int64_t> SendFileTo(FileTokenType where, std::int64_t to, MessageType type, const core::Bytes& fileContent,
                                 const std::string& filename, const std::string& fileExtension,
                                 const std::string& attrs) {
  return SendMessage(Named(where, to, type, fileContent, filename, fileExtension, attrs));
}
Request<std::int64_t> SendAudioTo(FileTokenType where, std::int64_t to, const MirlAudioData& audioData,
                                  const std::string& attrs) {
  return SendMessage(Voice(where, to, audioData, attrs));
}

Uploaded UploadFile(MessageType type, const core::Bytes& fileContent, const std::string& filename,
                    const std::string& fileExtension, const std::string& attrs) {
  return Send<MaybeText, std::uint32_t>(
      Named(FileTokenType::Upload, 0, type, fileContent, filename, fileExtension, attrs), ReadUpload);
}
Uploaded UploadAudio(const MirlAudioData& audioData, const std::string& attrs) {
  return Send<MaybeText, std::uint32_t>(Voice(FileTokenType::Upload, 0, audioData, attrs), ReadUpload);
}

std::optional<std::string> ConvertIPv4EndpointToIPv6IPPort(const std::string& endpoint) {
  const std::size_t colon = endpoint.rfind(':');
  if (colon == endpoint.npos) return std::nullopt;
  unsigned parts[4];
  std::string_view host = std::string_view(endpoint).substr(0, colon);
  for (int i = 0; i < 4; ++i) {
    const std::size_t dot = host.find('.');
    if ((dot == host.npos) != (i == 3)) return std::nullopt;
    const std::optional<std::uint8_t> part = core::TryParseNumber<std::uint8_t>(host.substr(0, dot));
    if (!part) return std::nullopt;
    parts[i] = *part;
    host.remove_prefix(std::min(dot + 1, host.size()));
  }
  char address[32];
  std::snprintf(address, sizeof address, "64:ff9b::%x:%x", parts[0] * 256 + parts[1], parts[2] * 256 + parts[3]);
  return address + endpoint.substr(colon);
}

}  // namespace com::zemo::mirl
