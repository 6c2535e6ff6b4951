#pragma once

#include <string_view>

#include "engine/delegate.h"
#include "net/proto_buff.h"

namespace Game::Common::Net {

/// Who takes the messages of one id.
class ISerilization {
 public:
  virtual ~ISerilization() = default;
  virtual void OnDataArrived(int msgId, std::string_view bytes) = 0;
  virtual void OnDataArrived(int msgId, const ProtoMessage& message) = 0;
  /// Nothing for an empty or a damaged body. Any thread.
  virtual ProtoMessage DeSerialize(std::string_view bytes) const = 0;
};

/// Decodes the bodies of one id and calls back in the order of registration. A callback gets null for a message that
/// could not be read.
template <class T>
class SerializationWorker final : public ISerilization {
 public:
  using Callback = engine::Delegate<int, const T*>;

  explicit SerializationWorker(int msgId) : msgId_(msgId) {}

  void AddCallback(Callback callback) { callbackActionList.Add(std::move(callback)); }
  void RemoveCallback(const Callback& callback) { callbackActionList.Remove(callback); }

  void OnDataArrived(int msgId, std::string_view bytes) override { OnDataArrived(msgId, DeSerialize(bytes)); }
  void OnDataArrived(int, const ProtoMessage& message) override { callbackActionList(msgId_, message.As<T>()); }
  ProtoMessage DeSerialize(std::string_view bytes) const override {
    return bytes.empty() ? ProtoMessage() : ProtoBuff::DeSerialize<T>(bytes);
  }

 private:
  const int msgId_;
  engine::Event<int, const T*> callbackActionList;
};

}  // namespace Game::Common::Net
