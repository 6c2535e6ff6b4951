#pragma once

#include <cstdint>
#include <string>

/// The numbers that client and messaging service share.
namespace com::zemo::mirl {

/// An application's own types begin at 51.
enum class MessageType : std::uint8_t {
  Withdraw = 1,
  GEO = 2,
  SystemNotification = 6,
  MultiLogin = 7,
  Chat = 30,
  Cmd = 32,
  RealAudio = 35,
  RealVideo = 36,
  ImageFile = 40,
  AudioFile = 41,
  VideoFile = 42,
  VoiceFile = 43,
  NormalFile = 50
};
constexpr bool IsFile(std::uint8_t messageType) {
  return messageType >= static_cast<std::uint8_t>(MessageType::ImageFile) &&
         messageType <= static_cast<std::uint8_t>(MessageType::NormalFile);
}

/// Where something is said.
enum class MessageCategory : std::uint8_t { P2PMessage = 1, GroupMessage, RoomMessage, BroadcastMessage };

enum class ConversationType { INVALID, P2P, GROUP, ROOM };

/// What the service's own messages tell.
enum class IMLIB_MessageType {
  AddFriendApply = 1,
  RefuseFriendApply = 2,
  EnterGroupApply = 3,
  RefuseEnterGroupApply = 4,
  InvitedIntoGroup = 5,
  RefuseInvitedIntoGroup = 7,
  FriendChanged = 15,
  GroupChanged = 17,
  GroupMemberChanged = 19,
  RoomMemberChanged = 20,
  AcceptFriendApply = 21,
  AcceptEnterGroupApply = 22,
  AcceptInvitedIntoGroup = 24,
  AddGroupManagers = 26,
  RemoveGroupManagers = 27,
  GroupOwnerChanged = 28,
  AddRoomManagers = 29,
  RemoveRoomManagers = 30,
  RoomOwnerChanged = 31
};

enum class TranslateLanguage {
  ar,
  nl,
  en,
  fr,
  de,
  el,
  id,
  it,
  ja,
  ko,
  no,
  pl,
  pt,
  ru,
  es,
  sv,
  tl,
  th,
  tr,
  vi,
  zh_cn,
  zh_tw,
  None
};
/// Returns the service's name of a language: "zh-CN" for zh_cn, empty for None, the number for what is no language.
std::string GetTranslatedLanguage(TranslateLanguage language);
/// Finds a language by its name, such as "zh_cn", or number. Throws std::invalid_argument.
TranslateLanguage ParseLanguage(const std::string& name);

enum class TranslateType { Chat, Mail };
enum class ProfanityType { Off, Stop, Censor };

/// The device's way into the internet; Uninited until it is first reported.
enum NetworkType {
  NetworkType_Uninited = -2,
  NetworkType_Unknown = -1,
  NetworkType_Unreachable = 0,
  NetworkType_4G = 1,
  NetworkType_Wifi = 2
};

}  // namespace com::zemo::mirl
