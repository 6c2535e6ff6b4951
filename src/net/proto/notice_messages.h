/*
 * Declares messages that carry error reports, captions, command results and service addresses.
 * Each struct lists its members once in Fields, with tag and name, for a visitor to go through;
 * larger messages hold smaller ones as an optional or a vector. Tags identify the fields in the
 * bytes, so a tag in use must keep its member.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/message.h"

/// What the server reports, and the addresses of its services.
namespace PBProto {

/// A failure reported by the server.
struct ExceptionMsg : Message {
  std::string code;
  std::string message;
  std::string stacktrace;
  std::int32_t msg_code = 0;
  // A vector, so the order of the texts is kept and equal ones may repeat.
  std::vector<std::string> parameter;
  std::int32_t proto_code = 0;
  std::int32_t action = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "code", self.code);
    field(2, "message", self.message);
    field(3, "stacktrace", self.stacktrace);
    field(4, "msg_code", self.msg_code);
    field(5, "parameter", self.parameter);
    field(6, "proto_code", self.proto_code);
    field(7, "action", self.action);
  }
};

/// The caption.
struct MiniCaption : Message {
  std::int32_t caption_code = 0;
  std::vector<std::string> params;

  static void Fields(auto& self, auto&& field) {
    field(1, "caption_code", self.caption_code);
    field(2, "params", self.params);
  }
};

/// A caption for the client to show.
struct CaptionMsg_S2C : Message {
  // Empty until a caption is set, which differs from a present caption whose code is 0.
  std::optional<MiniCaption> caption;

  static void Fields(auto& self, auto&& field) { field(1, "caption", self.caption); }
};

// An error code and text beside a command string and a description.
struct GMCommand_S2C : Message {
  std::int32_t err_code = 0;
  std::string err_msg;
  std::string cmd_str;
  std::string gm_desc;

  static void Fields(auto& self, auto&& field) {
    field(1, "err_code", self.err_code);
    field(2, "err_msg", self.err_msg);
    field(3, "cmd_str", self.cmd_str);
    field(4, "gm_desc", self.gm_desc);
  }
};

/// One named address.
struct API : Message {
  std::string url;
  std::string desc;

  static void Fields(auto& self, auto&& field) {
    field(1, "url", self.url);
    field(2, "desc", self.desc);
  }
};

/// The addresses of the game's web services.
struct WebAPI_S2C : Message {
  std::string host;
  // Held as text, so a user who needs a number must convert it.
  std::string port;
  std::string gmUrl;
  std::vector<API> api;

  static void Fields(auto& self, auto&& field) {
    field(1, "host", self.host);
    field(2, "port", self.port);
    field(3, "gmUrl", self.gmUrl);
    field(4, "api", self.api);
  }
};

}  // namespace PBProto
