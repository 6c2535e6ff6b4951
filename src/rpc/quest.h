#pragma once

#include "rpc/message.h"

namespace com::zemo::proto {

/// Asks the other side to run a method. A two-way quest gets exactly one answer, a one-way quest none.
class Quest : public Message {
 public:
  /// Numbers for quests, process-wide. Any thread.
  class SeqNumGenerator {
   public:
    static std::int32_t Gen();
  };

  explicit Quest(std::string method, bool isOneWay = false) : isOneWay_(isOneWay), method_(std::move(method)) {}
  Quest(std::string method, bool isOneWay, std::uint32_t seqNum, core::Map map)
      : Message(std::move(map)), seqNum_(seqNum), isOneWay_(isOneWay), method_(std::move(method)) {}

  /// 0 until the quest is first written.
  std::uint32_t SeqNum() const { return seqNum_; }
  const std::string& Method() const { return method_; }
  bool IsOneWay() const { return isOneWay_; }
  bool IsTwoWay() const { return !isOneWay_; }

  using Message::Raw;
  /// The whole frame. The first call gives the quest its number. Throws what the encoder throws, and
  /// std::length_error for a method name of more than 255 bytes.
  std::string Raw();
  /// The frame up to the payload; returns the length of the method name in bytes.
  std::size_t BuildZEMOPackage(std::string& stream);

 private:
  std::uint32_t seqNum_ = 0;
  bool isOneWay_;
  std::string method_;
};

}  // namespace com::zemo::proto
