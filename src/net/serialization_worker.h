#pragma once

#include <string_view>

#include "engine/delegate.h"
#include "net/proto_buff.h"

namespace Game::Common::Net {

/// Receives the messages of one id.
class ISerilization {
 public:
  virtual ~ISerilization() = default;
  virtual void OnDataArrived(int msgId, std::string_view bytes) = 0;
  virtual void OnDataArrived(int msgId, const ProtoMessage& message) = 0;
  /// Nothing for a damaged body, nor for an empty one of a class that has fields. Any thread.
  virtual ProtoMessage DeSerialize(std::string_view bytes) const = 0;
};

/// Decodes the bodies of one id and calls back in the order of registration. A callback gets null for a message that
/// could not be read.
template <class T>
class SerializationWorker : public ISerilization {
 public:
  using Callback = engine::Delegate<int, const T*>;

  explicit SerializationWorker(int msgId) : msgId_(msgId) {}
  /// Throws std::invalid_argument when the worker is one for another message class.
  static SerializationWorker& Of(ISerilization& worker) {
    if (auto* const typed = dynamic_cast<SerializationWorker*>(&worker)) return *typed;
    throw std::invalid_argument("the id is served for another message class than " +
                                std::string(PBProto::TypeOf<T>::value.name));
  }

  void AddCallback(Callback callback) { callbackActionList.Add(std::move(callback)); }
  void RemoveCallback(const Callback& callback) { callbackActionList.Remove(callback); }

  void OnDataArrived(int msgId, std::string_view bytes) override { OnDataArrived(msgId, DeSerialize(bytes)); }
  void OnDataArrived(int, const ProtoMessage& message) override { callbackActionList(msgId_, message.As<T>()); }
  ProtoMessage DeSerialize(std::string_view bytes) const override {
    constexpr bool hasFields = sizeof(T) > sizeof(PBProto::Message);
    return bytes.empty() && hasFields ? ProtoMessage() : ProtoBuff::DeSerialize<T>(bytes);
  }

 private:
  const int msgId_;
  engine::Event<int, const T*> callbackActionList;
};

/// Takes what the client sends in place of the server. Here every empty body is a message.
template <class T>
class ClientMsgHandler final : public SerializationWorker<T> {
 public:
  using SerializationWorker<T>::SerializationWorker;
  ProtoMessage DeSerialize(std::string_view bytes) const override { return ProtoBuff::DeSerialize<T>(bytes); }
};

}  // namespace Game::Common::Net
