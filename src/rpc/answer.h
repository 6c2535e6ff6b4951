#pragma once

#include "rpc/quest.h"

namespace com::zemo::proto {

/// The answer to a quest: results, or an error code with a text.
class Answer : public Message {
 public:
  explicit Answer(const Quest& quest) : Answer(quest.SeqNum()) {}
  explicit Answer(std::uint32_t seqNum) : seqNum_(seqNum) {}
  Answer(std::uint32_t seqNum, bool error, core::Map map)
      : Message(std::move(map)), seqNum_(seqNum), errorAnswer_(error) {}

  std::uint32_t SeqNum() const { return seqNum_; }
  bool IsException() const { return errorAnswer_; }
  int ErrorCode() const { return Get<std::int32_t>("code", 0); }
  /// 0 for a normal answer. An error answer never passes for one: without a code that can be read it gives
  /// ZEMO_EC_CORE_INVALID_PACKAGE.
  int ResultCode() const noexcept;
  std::string Ex() const { return Get<std::string>("ex", ""); }

  /// Make it an error answer; once, on a fresh answer.
  void FillErrorCode(int code);
  void FillErrorInfo(int code, std::string_view ex);

  using Message::Raw;
  /// The whole frame.
  std::string Raw() const;
  /// The frame up to the payload.
  void BuildZEMOPackage(std::string& stream) const;

 private:
  std::uint32_t seqNum_;
  bool errorAnswer_ = false;
};

}  // namespace com::zemo::proto
