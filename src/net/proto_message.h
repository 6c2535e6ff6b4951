#pragma once

#include <concepts>
#include <memory>
#include <stdexcept>
#include <string>

#include "net/proto/message.h"

namespace Game::Common::Net {

/// A decoded message of any class. Copies share it, and nobody changes it any more.
class ProtoMessage {
 public:
  ProtoMessage() = default;
  template <std::derived_from<PBProto::Message> T>
  ProtoMessage(T message) : type_(&PBProto::TypeOf<T>::value), message_(std::make_shared<T>(std::move(message))) {}
  ProtoMessage(const PBProto::MessageType& type, std::shared_ptr<const PBProto::Message> message)
      : type_(&type), message_(std::move(message)) {}

  explicit operator bool() const { return message_ != nullptr; }
  const PBProto::MessageType* type() const { return type_; }

  /// Null when there is none. Throws std::invalid_argument when it is of another class.
  template <class T>
  const T* As() const {
    if (!message_) return nullptr;
    if (type_ != &PBProto::TypeOf<T>::value) {
      throw std::invalid_argument("a message of another type: " + std::string(type_->name));
    }
    return static_cast<const T*>(message_.get());
  }
  std::string Encode() const {
    std::string bytes;
    type_->encode(*message_, bytes);
    return bytes;
  }

 private:
  const PBProto::MessageType* type_ = nullptr;
  std::shared_ptr<const PBProto::Message> message_;
};

}  // namespace Game::Common::Net
