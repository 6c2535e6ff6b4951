#include "messaging/file_message.h"

#include <cmath>
#include <functional>

#include "messaging/private_text.h"
#include "rpc/conversion.h"
#include "rpc/json.h"

namespace com::zemo::mirl {
namespace {

using common::Json;
using core::Value;

void Read(const core::Map& object, const char* key, auto& member) {
  const Value* value = object.Find(key);
  if (value && value->isText()) member = value->text();
}
/// A number that the member cannot hold is as good as none.
void Read(const core::Map& object, const char* key, int& member) {
  const Value* value = object.Find(key);
  if (!value || !value->isNumber()) return;
  member = Value(std::nearbyint(value->To<double>())).Number<int>().value_or(member);
}

void ParseBody(BaseMessage& message) {
  const Value parsed = Json::Parse(*message.stringMessage);
  if (parsed.kind() != Value::Kind::Map) return;
  const core::Map& body = parsed.map();
  Read(body, "url", message.fileInfo->url);
  Read(body, "size", message.fileInfo->size);
  if (message.messageType == static_cast<std::uint8_t>(MessageType::ImageFile)) {
    Read(body, "surl", message.fileInfo->surl);
  }
  message.stringMessage.reset();
}

void ParseAttrs(BaseMessage& message) {
  const Value parsed = Json::Parse(*message.attrs);
  if (parsed.kind() != Value::Kind::Map) return;
  const Value* own = parsed.map().Find("mirl");
  if (own && own->kind() == Value::Kind::Map) {
    const Value* type = own->map().Find("type");
    FileInfo& file = *message.fileInfo;
    file.isMirlAudio = type && type->isText() && type->text() == "audiomsg";
    if (file.isMirlAudio) {
      Read(own->map(), "lang", file.language);
      Read(own->map(), "duration", file.duration);
    }
  }
  const Value* custom = parsed.map().Find("custom");
  if (custom && custom->isText()) {
    message.attrs = custom->text();
  } else if (custom && custom->kind() == Value::Kind::Map) {
    message.attrs = Json::ToString(*custom);
  }
}

/// What of a text cannot be read is reported with it, unless it is private.
void Attempt(const std::shared_ptr<common::ErrorRecorder>& recorder, const char* failure, const std::string& text,
             const std::function<void()>& parse) {
  try {
    parse();
  } catch (const std::exception& exception) {
    if (recorder) recorder->RecordError(failure + Private(text), exception);
  }
}

}  // namespace

void BuildFileInfo(BaseMessage& message, const std::shared_ptr<common::ErrorRecorder>& recorder) {
  message.fileInfo.emplace();
  if (const auto body = message.stringMessage) {
    Attempt(recorder, "Parse file msg error. Full msg: ", *body, [&] { ParseBody(message); });
  }
  if (const auto attrs = message.attrs) {
    Attempt(recorder, "Parse file attrs error. Full attrs: ", *attrs, [&] { ParseAttrs(message); });
  }
}

std::string BuildFileAttrs(core::Map own, const std::string& userAttrs) {
  Value custom = userAttrs;
  try {
    if (Value parsed = Json::Parse(userAttrs); parsed.kind() == Value::Kind::Map) custom = std::move(parsed);
  } catch (const common::InvalidJsonException&) {
  }
  return Json::ToString(core::Map{{"mirl", std::move(own)}, {"custom", std::move(custom)}});
}

void ReadBody(const Value& body, BaseMessage& message) {
  if (body.kind() == Value::Kind::Bytes) {
    message.binaryMessage = core::Bytes{std::string(body.bytes())};
  } else if (body.isNil()) {
    throw core::BadValue("a message has no body");
  } else {
    message.stringMessage = Convert<std::string>(body);
  }
}

}  // namespace com::zemo::mirl
