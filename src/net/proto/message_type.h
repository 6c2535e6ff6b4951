#pragma once

#include <array>
#include <span>

#include "core/fields.h"
#include "engine/type_name.h"
#include "net/proto/decoder.h"

/// What makes a MessageType of a message class; only the sources beside the classes include this.
namespace PBProto {

template <class T>
const MessageType TypeOf<T>::value{
    engine::SimpleName<T>(),
    []() -> std::shared_ptr<Message> { return std::make_shared<T>(); },
    [](const Message& message, std::string& out) {
      Encoder encoder;
      encoder.Run(static_cast<const T&>(message));
      out += encoder.bytes();
    },
    [](Message& message, std::string_view bytes) { Decoder(bytes).Run(static_cast<T&>(message)); },
    [](const Message& message) { return core::ToValue(static_cast<const T&>(message)); },
    [](Message& message, const core::Value& map) { return core::FromValue(map, static_cast<T&>(message)); }};

template <class... T>
std::span<const MessageType* const> MessageTypes() {
  static constexpr std::array<const MessageType*, sizeof...(T)> types{&TypeOf<T>::value...};
  return types;
}

}  // namespace PBProto
