#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>

#include "core/value.h"

namespace tools::messaging {

/// How the service replies for once, instead of giving the right answer at once:
///
///     service.Prepare("delmsg", {.code = 200021, .text = "no"});
///     service.Prepare("getattrs", {.spoil = DropHalf, .hang = true});
///
/// A quest that gets its code or payload from here has no other effect. Every other one has been carried out, whatever
/// becomes of its answer.
struct Reply {
  int code = 0;                               // refuses with this code
  std::string text{};                         // and this text
  std::optional<core::Map> payload{};         // answers this
  std::chrono::milliseconds delay{};          // later; other answers overtake this one
  std::function<void(std::string&)> spoil{};  // changes the bytes that go out
  bool hang = false;                          // ends the connection after them
  int times = 1;                              // for so many quests; 0 for all that come
};

// What may happen to the bytes of an answer, as Reply::spoil takes it.
inline void DropAll(std::string& frame) {
  frame.clear();
}
inline void DropHalf(std::string& frame) {
  frame.resize(frame.size() / 2);
}
inline void SayTwice(std::string& frame) {
  frame += std::string(frame);
}
inline void TalkNonsense(std::string& frame) {
  frame = "HTTP/1.1 200 OK\r\n\r\n";
}
inline void ClaimGigabytes(std::string& frame) {
  frame.replace(8, 4, "\xff\xff\xff\x7f");  // the payload's size
}
inline void ClaimBillionsOfEntries(std::string& frame) {
  frame.replace(8, 4, {5, 0, 0, 0});
  frame.replace(16, frame.npos, "\xdf\xff\xff\xff\xff");  // the head of a map
}

}  // namespace tools::messaging
