/*
 * Gives other modules ready-made messages for values that need no type of their own. Each type
 * lists its members once in Fields, and the same list serves Encoder, which passes a const
 * message, and Decoder, which passes a writable one. The tags are the wire contract: a field that
 * arrives under a tag or wire type not listed is kept as unknown.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/proto/message.h"

/// Messages that many modules share: single values, plain lists, a position.
namespace PBProto {

struct StringMsg : Message {
  std::string value;

  static void Fields(auto& self, auto&& field) { field(1, "value", self.value); }
};

struct IntMsg : Message {
  // An IntMsg of 0 adds no bytes and reads back as 0, while -1 takes ten bytes after its key
  // because it is sign-extended to 64 bits.
  std::int32_t value = 0;

  static void Fields(auto& self, auto&& field) { field(1, "value", self.value); }
};

struct LongMsg : Message {
  std::int64_t value = 0;

  static void Fields(auto& self, auto&& field) { field(1, "value", self.value); }
};

struct BoolMsg : Message {
  bool value = false;

  static void Fields(auto& self, auto&& field) { field(1, "value", self.value); }
};

struct EmptyMsg : Message {
  // With no field listed, whatever arrives is kept in unknown and written out again.
  static void Fields(auto&, auto&&) {}
};

struct IntListMsg : Message {
  std::vector<std::int32_t> values;

  static void Fields(auto& self, auto&& field) { field(1, "values", self.values); }
};

struct IntMapMsg : Message {
  // The two lists travel separately and nothing compares their sizes, so code that pairs them by
  // index has to check both.
  std::vector<std::int32_t> key;
  std::vector<std::int32_t> value;

  static void Fields(auto& self, auto&& field) {
    field(1, "key", self.key);
    field(2, "value", self.value);
  }
};

struct LongListMsg : Message {
  std::vector<std::int64_t> values;

  static void Fields(auto& self, auto&& field) { field(1, "values", self.values); }
};

struct StringListMsg : Message {
  std::vector<std::string> values;

  static void Fields(auto& self, auto&& field) { field(1, "values", self.values); }
};

struct StringMapMsg : Message {
  std::vector<std::string> key;
  std::vector<std::string> value;

  static void Fields(auto& self, auto&& field) {
    field(1, "key", self.key);
    field(2, "value", self.value);
  }
};

/// The 3D position record used by entity, scene, fight and mini-game messages.
struct PBPosition : Message {
  float x = 0;
  float y = 0;
  float z = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "x", self.x);
    field(2, "y", self.y);
    field(3, "z", self.z);
  }
};

}  // namespace PBProto
