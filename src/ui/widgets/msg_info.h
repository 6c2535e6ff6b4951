#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <utility>

#include "core/value.h"

namespace Game::Common {

/// How a notice appears; the numbers of ConfMessageCode.show_mode.
enum class EMsgShowMode : int {
  FloatUp = 0,
  StayCenter = 1,  // one at a time
};
/// What a waiting notice holds.
enum class TMsgType : int {
  MsgString = 0,
  MsgID = 1,  // a message code, as a text
  MsgItem = 2,
};

/// An item that the player got.
struct ItemMsg {
  std::string text;
  core::Value iconData;  // for the item's script; none: no item
  std::optional<int> number;

  void Clear() { *this = {}; }
};

/// A notice on its way to the message panel.
struct MsgInfo {
  TMsgType type = TMsgType::MsgString;
  std::string message;
  std::uint32_t msgId = 0;  // a ConfMessageCode id
  ItemMsg item;
  EMsgShowMode showMode = EMsgShowMode::FloatUp;

  /// Empty for an item, and for an unknown code.
  std::string GetMessageContent() const;
};

/// Notices that wait their turn, the oldest first.
class MsgInfoList {
 public:
  void Add(MsgInfo info) { waiting_.push_back(std::move(info)); }
  std::optional<MsgInfo> Pop() {
    if (waiting_.empty()) return std::nullopt;
    MsgInfo oldest = std::move(waiting_.front());
    waiting_.pop_front();
    return oldest;
  }
  bool IsEmpty() const { return waiting_.empty(); }
  int Count() const { return static_cast<int>(waiting_.size()); }
  void Clear() { waiting_.clear(); }

 private:
  std::deque<MsgInfo> waiting_;
};

}  // namespace Game::Common
