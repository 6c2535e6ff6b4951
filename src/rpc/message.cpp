/*
 * Builds the frames of quests and answers and looks up values in their payload. The argumentless
 * Raw of either class lets BuildZEMOPackage write what precedes the payload, with zeros for the
 * size; Complete then appends the payload and fills the size in. The frame must start at the
 * beginning of its string, because Complete patches a fixed position.
 */
#include "rpc/message.h"

#include <stdexcept>

#include "core/utf8.h"
#include "engine/clock.h"
#include "rpc/answer.h"
#include "rpc/byte_order.h"
#include "rpc/error_code.h"
#include "rpc/msg_packer.h"

namespace com::zemo::proto {

void Message::Param(std::string_view key, core::Value value) {
  if (!payload.Insert(key, std::move(value))) throw std::invalid_argument(std::string(key) + " is set already");
}

const core::Value& Message::Get(std::string_view key) const noexcept {
  // Shared by all calls, so the reference returned for an absent key stays valid. A key that holds
  // nil gives the same answer.
  static const core::Value nil;
  const core::Value* value = payload.Find(key);
  return value ? *value : nil;
}

const core::Value& Message::Want(std::string_view key) const {
  if (const core::Value* value = payload.Find(key)) return *value;
  throw std::out_of_range(std::string(key) + " is missing");
}

void Message::Raw(std::string& stream) const {
  msgpack::MsgPacker::Pack(stream, payload);
}

void Message::Complete(std::string& frame) const {
  const std::size_t head = frame.size();
  Raw(frame);
  // The size is known only after packing. It covers the payload alone, not the sequence number or
  // method name, and goes to bytes 8 to 11, after the magic and four single bytes.
  const std::uint32_t payloadSize = LittleEndian(static_cast<std::uint32_t>(frame.size() - head));
  std::memcpy(frame.data() + 8, &payloadSize, sizeof payloadSize);
}

std::int32_t Quest::SeqNumGenerator::Gen() {
  static std::atomic<std::uint32_t> count = [] {
    const auto now = std::chrono::floor<std::chrono::milliseconds>(engine::Clock::utcNow()).time_since_epoch();
    return static_cast<std::uint32_t>(now.count() % 1'000'000);
  }();
  // The increment is atomic, so threads calling at once get different numbers.
  return static_cast<std::int32_t>(++count);
}

namespace {

void AppendHeader(std::string& stream, Frame::Type type, std::size_t nameLengthOrError) {
  stream += Frame::kMagic;
  // The four zeros keep the place of the size for Complete.
  stream += {Frame::kVersion, Frame::kMsgPack, type, static_cast<char>(nameLengthOrError), 0, 0, 0, 0};
}
void AppendSeqNum(std::string& stream, std::uint32_t seqNum) {
  seqNum = LittleEndian(seqNum);
  stream.append(reinterpret_cast<const char*>(&seqNum), sizeof seqNum);
}

}  // namespace

std::size_t Quest::BuildZEMOPackage(std::string& stream) {
  // The length has one byte in the header. Both checks run before anything is appended, so a
  // refused name leaves the stream as it was.
  if (method_.size() > 255) throw std::length_error("the method name is longer than 255 bytes");
  if (!core::IsUtf8(method_)) throw std::invalid_argument("the method name is not UTF-8");
  // 0 stands for a number not yet drawn. Once drawn it is kept, so building the same quest again
  // repeats it.
  if (seqNum_ == 0) seqNum_ = static_cast<std::uint32_t>(SeqNumGenerator::Gen());
  AppendHeader(stream, isOneWay_ ? Frame::OneWayQuest : Frame::TwoWayQuest, method_.size());
  if (!isOneWay_) AppendSeqNum(stream, seqNum_);
  stream += method_;
  return method_.size();
}

std::string Quest::Raw() {
  std::string frame;
  BuildZEMOPackage(frame);
  Complete(frame);
  return frame;
}

int Answer::ResultCode() const noexcept {
  if (!errorAnswer_) return com::zemo::ErrorCode::ZEMO_EC_OK;
  try {
    // An error answer never counts as OK: a code of 0, or an exception while reading it, falls
    // through to the invalid package code.
    if (const int code = ErrorCode()) return code;
  } catch (const std::exception&) {
  }
  return com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_PACKAGE;
}

void Answer::FillErrorCode(int code) {
  errorAnswer_ = true;
  // Param refuses a key that is there already, so a second call on the same answer throws.
  Param("code", std::int32_t{code});
}
void Answer::FillErrorInfo(int code, std::string_view ex) {
  FillErrorCode(code);
  Param("ex", ex);
}

void Answer::BuildZEMOPackage(std::string& stream) const {
  AppendHeader(stream, Frame::Answer, errorAnswer_);
  AppendSeqNum(stream, seqNum_);
}

std::string Answer::Raw() const {
  std::string frame;
  BuildZEMOPackage(frame);
  Complete(frame);
  return frame;
}

}  // namespace com::zemo::proto
