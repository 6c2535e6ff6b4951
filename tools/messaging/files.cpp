/*
 * Brings files into the hub in two steps: a token is handed out for one user and one method, then
 * the upload shows that token with the bytes and a signature. An accepted file is kept under a
 * path made from its token. Sending a file runs the same upload first and posts the description it
 * returns as the body of a message.
 */
#include "engine/files/digest.h"
#include "rpc/json.h"
#include "tools/messaging/handlers.h"

namespace tools::messaging {

using com::zemo::common::Json;
using core::Map;

Map GetFileToken(const Call& call) {
  // Each used token has left a file, so the number is new.
  const std::string token = "tok-" + std::to_string(call.hub.files.size() + call.hub.fileTokens.size() + 1);
  call.hub.fileTokens[token] = {call.line.uid, call.Text("cmd")};
  return {{"token", token}, {"endpoint", call.hub.fileGate}};
}

namespace {

std::string HexMd5(std::string_view bytes) {
  return engine::LowerHex(engine::Md5(bytes));
}

std::string SignatureIn(const std::string& attrs) {
  const Map all = Json::ParseObject(attrs);
  const core::Value* const own = all.Find("mirl");
  const core::Value* const signature = own ? own->map().Find("sign") : nullptr;
  if (!signature) throw Refusal(Refusal::FileWithoutSignature, "the file is not signed");
  return std::string(signature->text());
}

}  // namespace

/// Returns what a message says about the file.
Map UploadFile(const Call& call) {
  const auto token = call.hub.fileTokens.find(call.Text("token"));
  // The user comes from "from", since a line that only brings files has no uid.
  if (token == call.hub.fileTokens.end() || token->second != std::pair(call.Number("from"), call.quest.Method())) {
    throw Refusal(Refusal::InvalidFile, "the token is for something else");
  }
  const auto type = call.quest.Want<std::uint8_t>("mtype");
  if (type < 40 || type > 50) throw Refusal(Refusal::InvalidFileType, "files have types from 40 to 50");
  const std::string_view file = call.quest.Want("file").bytes();
  // Signed is the lower-case hex digest of the file, a colon and the token, so a signature fits
  // one token only.
  if (SignatureIn(call.Text("attrs")) != HexMd5(HexMd5(file) + ":" + token->first)) {
    throw Refusal(Refusal::InvalidFile, "the signature is wrong");
  }
  const std::string path = "/" + token->first;
  // The path is copied before this, as erasing ends the iterator. A refusal above leaves the token
  // usable.
  call.hub.fileTokens.erase(token);
  call.hub.files[path] = file;
  Map about{{"url", call.hub.fileServer + path}, {"size", file.size()}};
  if (type == 40) about.Insert("surl", call.hub.fileServer + path);  // pictures have a small copy
  return about;
}

Map SendFile(const Call& call) {
  const std::string about = Json::ToString(UploadFile(call));
  return PostFor(call, {call.channel, call.Number("from"), call.Target(), call.Number("mid"),
                        call.quest.Want<std::uint8_t>("mtype"), about, call.Text("attrs")});
}

}  // namespace tools::messaging
