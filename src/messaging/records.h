#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/bytes.h"
#include "messaging/kinds.h"

/// What the messaging client hands to its callers.
namespace com::zemo::mirl {

/// What a file message says of its file.
struct FileInfo {
  std::string url;
  int size = 0;                     // bytes
  std::optional<std::string> surl;  // a picture's thumbnail
  bool isMirlAudio = false;         // a voice message; only these have the two below
  std::optional<std::string> language;
  int duration = 0;  // milliseconds

  static void Fields(auto& self, auto&& field) {
    field("url", self.url);
    field("size", self.size);
    field("surl", self.surl);
    field("isMirlAudio", self.isMirlAudio);
    field("language", self.language);
    field("duration", self.duration);
  }
};

struct TranslatedInfo {
  std::string sourceLanguage, targetLanguage, sourceText, targetText;

  static void Fields(auto& self, auto&& field) {
    field("sourceLanguage", self.sourceLanguage);
    field("targetLanguage", self.targetLanguage);
    field("sourceText", self.sourceText);
    field("targetText", self.targetText);
  }
};

/// The body is a text or bytes; that of a file message goes into fileInfo.
struct BaseMessage {
  std::uint8_t messageType = 0;  // a MessageType or an application's own
  std::optional<std::string> stringMessage;
  std::optional<core::Bytes> binaryMessage;
  std::optional<std::string> attrs;  // the sender's own
  std::int64_t modifiedTime = 0;     // the service's, milliseconds since 1970
  std::optional<FileInfo> fileInfo;  // for file messages

  static void Fields(auto& self, auto&& field) {
    field("messageType", self.messageType);
    field("stringMessage", self.stringMessage);
    field("binaryMessage", self.binaryMessage);
    field("attrs", self.attrs);
    field("modifiedTime", self.modifiedTime);
    field("fileInfo", self.fileInfo);
  }
};

struct MirlMessage : BaseMessage {
  std::int64_t fromUid = 0;
  std::int64_t toId = 0;                         // a user, a group or a room; 0 for a broadcast
  std::int64_t messageId = 0;                    // made by the sender
  std::optional<TranslatedInfo> translatedInfo;  // for pushed chat

  static void Fields(auto& self, auto&& field) {
    BaseMessage::Fields(self, field);
    field("fromUid", self.fromUid);
    field("toId", self.toId);
    field("messageId", self.messageId);
    field("translatedInfo", self.translatedInfo);
  }
};

struct HistoryMessage : MirlMessage {
  std::int64_t cursorId = 0;  // its place in the service's history

  static void Fields(auto& self, auto&& field) {
    MirlMessage::Fields(self, field);
    field("cursorId", self.cursorId);
  }
};

struct RetrievedMessage : BaseMessage {
  std::int64_t cursorId = 0;

  static void Fields(auto& self, auto&& field) {
    BaseMessage::Fields(self, field);
    field("cursorId", self.cursorId);
  }
};

/// One page of history.
struct HistoryMessageResult {
  int count = 0;                            // of messages
  std::int64_t lastCursorId = 0;            // where the next page begins
  std::int64_t beginMsec = 0, endMsec = 0;  // milliseconds since 1970
  std::vector<HistoryMessage> messages;

  static void Fields(auto& self, auto&& field) {
    field("count", self.count);
    field("lastCursorId", self.lastCursorId);
    field("beginMsec", self.beginMsec);
    field("endMsec", self.endMsec);
    field("messages", self.messages);
  }
};

struct Conversation {
  std::int64_t id = 0;  // of the peer or the group
  ConversationType conversationType = ConversationType::INVALID;
  int unreadCount = 0;
  HistoryMessage lastMessage;

  static void Fields(auto& self, auto&& field) {
    field("id", self.id);
    field("conversationType", self.conversationType);
    field("unreadCount", self.unreadCount);
    field("lastMessage", self.lastMessage);
  }
};

/// What a content check found.
struct CheckResult {
  int result = 0;
  std::optional<std::vector<int>> tags;

  static void Fields(auto& self, auto&& field) {
    field("result", self.result);
    field("tags", self.tags);
  }
};

struct TextCheckResult : CheckResult {
  std::optional<std::string> text;
  std::optional<std::vector<std::optional<std::string>>> wlist;
  std::optional<std::string> language;

  static void Fields(auto& self, auto&& field) {
    CheckResult::Fields(self, field);
    field("text", self.text);
    field("wlist", self.wlist);
    field("language", self.language);
  }
};

}  // namespace com::zemo::mirl
