#pragma once

#include "messaging/request.h"

/// Files travel in two steps: the service's gate gives a token for one, and names another gate to which it is brought.
/// MirlClient does both for requests that have a file; their timeout of whole seconds is for all of it, and 0 is none.
namespace com::zemo::mirl {

class MirlAudioData;

/// What a token is for.
enum class FileTokenType { P2P, Group, Room, Upload };

struct FileToSend {
  FileTokenType actionType;
  std::int64_t xid;  // the user, group or room; 0 for an upload
  std::uint8_t mtype;
  core::Bytes content;
  std::string filename, fileExtension;  // perhaps empty
  std::string userAttrs;
  core::Map mirlAttrs;  // what the service's clients tell each other of it
  std::int64_t messageId;

  /// Makes the quest of the second step.
  proto::Quest BuildQuest(const std::string& token, std::int64_t projectId, std::int64_t uid) const;
};

/// The message's own number. Who waits gets it also with a failure, once the file is on its way: it may have arrived.
/// Types are 40 to 50.
Request<std::int64_t> SendFileTo(FileTokenType where, std::int64_t to, MessageType type, const core::Bytes& fileContent,
                                 const std::string& filename, const std::string& fileExtension,
                                 const std::string& attrs);
Request<std::int64_t> SendAudioTo(FileTokenType where, std::int64_t to, const MirlAudioData& audioData,
                                  const std::string& attrs);

template <FileTokenType where>
Request<std::int64_t> SendFileOf(std::int64_t to, MessageType type, const core::Bytes& fileContent,
                                 const std::string& filename, const std::string& fileExtension,
                                 const std::string& attrs) {
  return SendFileTo(where, to, type, fileContent, filename, fileExtension, attrs);
}
template <FileTokenType where>
Request<std::int64_t> SendAudioOf(std::int64_t to, const MirlAudioData& audioData, const std::string& attrs) {
  return SendAudioTo(where, to, audioData, attrs);
}
inline constexpr auto& SendFile = SendFileOf<FileTokenType::P2P>;
inline constexpr auto& SendGroupFile = SendFileOf<FileTokenType::Group>;
inline constexpr auto& SendRoomFile = SendFileOf<FileTokenType::Room>;
inline constexpr auto& SendAudio = SendAudioOf<FileTokenType::P2P>;
inline constexpr auto& SendGroupAudio = SendAudioOf<FileTokenType::Group>;
inline constexpr auto& SendRoomAudio = SendAudioOf<FileTokenType::Room>;

/// Where it can be fetched, and its size.
using Uploaded = Request<MaybeText, std::uint32_t>;
Uploaded UploadFile(MessageType type, const core::Bytes& fileContent, const std::string& filename,
                    const std::string& fileExtension, const std::string& attrs);
Uploaded UploadAudio(const MirlAudioData& audioData, const std::string& attrs);

/// Writes "192.0.2.33:80" as a network that only knows IPv6 reaches it, "64:ff9b::c000:221:80"; nothing for other
/// endpoints.
std::optional<std::string> ConvertIPv4EndpointToIPv6IPPort(const std::string& endpoint);

}  // namespace com::zemo::mirl
