#pragma once

#include "engine/type_name.h"
#include "net/proto/decoder.h"

/// Makes the MessageType of a message class. Include it only in the sources beside the classes.
namespace PBProto {

template <class T>
const MessageType TypeOf<T>::value{
    engine::SimpleName<T>(), []() -> std::shared_ptr<Message> { return std::make_shared<T>(); },
    [](const Message& message, std::string& out) {
      Encoder encoder;
      encoder.Run(static_cast<const T&>(message));
      out += encoder.bytes();
    },
    [](Message& message, std::string_view bytes) { Decoder(bytes).Run(static_cast<T&>(message)); }};

/// `template struct Compiled<A, B>;` compiles the types of A and B in that source.
template <class... T>
struct Compiled {
  static constexpr const MessageType* types[] = {&TypeOf<T>::value...};
};

}  // namespace PBProto
