/*
 * Turns the byte stream of a connection into quests and answers by switching between two states,
 * header and body. Each state sets buffer, offset and requireLength for the reader, and Done acts
 * once that many bytes are in. A header yields no message; it fixes the type and the length of the
 * body, from which the message is then built.
 */
#include "rpc/receiver.h"

#include "core/utf8.h"
#include "rpc/byte_order.h"
#include "rpc/client_engine.h"
#include "rpc/msg_unpacker.h"

namespace com::zemo {

using proto::Frame;

namespace {

std::uint32_t ReadLittle(const char* at) {
  std::uint32_t number;
  std::memcpy(&number, at, sizeof number);
  return LittleEndian(number);
}

}  // namespace

void StandardReceiver::Done(std::optional<proto::Quest>& quest, std::optional<proto::Answer>& answer) {
  quest.reset();
  answer.reset();
  if (offset != requireLength) return;
  if (receivingHeader_) return ProcessHeader();
  if (type_ == Frame::Answer) {
    answer = BuildAnswer();
  } else {
    quest = BuildQuest();
  }
  // Comes last, because the builders read the body through buffer and requireLength, which this
  // sets back to the header.
  ChangeToReceiveHeader();
}

void StandardReceiver::ChangeToReceiveHeader() {
  receivingHeader_ = true;
  buffer = headerBuffer_;
  offset = 0;
  requireLength = sizeof headerBuffer_;
}

void StandardReceiver::ProcessHeader() {
  if (std::string_view(headerBuffer_, 4) != Frame::kMagic) {
    throw ReceiverErrorMessageException("Package is not ZEMO package, magic code mismatched.");
  }
  if (headerBuffer_[5] != Frame::kMsgPack) {
    throw ReceiverErrorMessageException("Package is not encoded by msgpack.");
  }
  // A length from 0x80000000 up turns negative here and is refused along with zero.
  const auto payloadLength = static_cast<std::int32_t>(ReadLittle(headerBuffer_ + 8));
  if (payloadLength <= 0 || payloadLength > ClientEngine::maxPayloadSize()) {
    throw ReceiverErrorMessageException("Received invalid package, package payload length: " +
                                        std::to_string(payloadLength));
  }
  const std::size_t nameLength = static_cast<std::uint8_t>(headerBuffer_[7]);
  std::size_t bodyLength = static_cast<std::size_t>(payloadLength);
  type_ = headerBuffer_[6];
  switch (type_) {
    case Frame::OneWayQuest:
      bodyLength += nameLength;
      break;
    case Frame::TwoWayQuest:
      // A number of 4 bytes and the name precede the payload: a name of 5 and a payload of 20 make
      // a body of 29.
      bodyLength += nameLength + sizeof(std::uint32_t);
      break;
    case Frame::Answer:
      bodyLength += sizeof(std::uint32_t);
      break;
    default:
      throw ReceiverErrorMessageException("Received invalid package, mtype is " +
                                          std::to_string(static_cast<std::uint8_t>(type_)));
  }
  // The buffer only grows, so it may be larger than this body; requireLength marks where the body
  // ends.
  if (bodyCapacity_ < bodyLength) {
    bodyBuffer_ = std::make_unique_for_overwrite<char[]>(bodyLength);
    bodyCapacity_ = bodyLength;
  }
  receivingHeader_ = false;
  buffer = bodyBuffer_.get();
  offset = 0;
  requireLength = bodyLength;
}

// Only for answers and two-way quests, whose bodies begin with the number.
std::uint32_t StandardReceiver::FetchSeqNum() const {
  return ReadLittle(buffer);
}

proto::Answer StandardReceiver::BuildAnswer() const {
  return {FetchSeqNum(), headerBuffer_[7] != 0,
          msgpack::MsgUnpacker::Unpack({buffer, requireLength}, sizeof(std::uint32_t))};
}

proto::Quest StandardReceiver::BuildQuest() const {
  const bool twoWay = type_ == Frame::TwoWayQuest;
  const std::size_t nameAt = twoWay ? sizeof(std::uint32_t) : 0;
  const std::size_t nameLength = static_cast<std::uint8_t>(headerBuffer_[7]);
  // Stays within the body, since ProcessHeader has added the name's length to it.
  const std::string_view method(buffer + nameAt, nameLength);
  if (!core::IsUtf8(method)) throw std::invalid_argument("The method name is not UTF-8.");
  return {std::string(method), !twoWay, twoWay ? FetchSeqNum() : 0,
          msgpack::MsgUnpacker::Unpack({buffer, requireLength}, nameAt + nameLength)};
}

}  // namespace com::zemo
