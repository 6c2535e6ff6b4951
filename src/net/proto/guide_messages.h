#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "core/value.h"
#include "net/proto/message.h"

/// The tutorial and the opening of functions.
namespace PBProto {

/// The client executes step step_id of guide guide_id.
struct ExecuteGuide_C2S : Message {
  std::int32_t guide_id = 0;
  std::int32_t step_id = 0;
  std::int32_t msg_code = 0;
  std::optional<core::Bytes> msg_content;

  static void Fields(auto& self, auto&& field) {
    field(1, "guide_id", self.guide_id);
    field(2, "step_id", self.step_id);
    field(3, "msg_code", self.msg_code);
    field(4, "msg_content", self.msg_content);
  }
};

/// Ask for and receive the current guide.
struct GetCurrentGuide_C2S : Message {
  static void Fields(auto&, auto&&) {}
};

struct CurrentGuide_S2C : Message {
  std::int32_t guide_id = 0;
  std::int32_t step_id = 0;
  bool is_in_progress = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "guide_id", self.guide_id);
    field(2, "step_id", self.step_id);
    field(3, "is_in_progress", self.is_in_progress);
  }
};

/// Pass the current guide by force.
struct ForcePassCurrentGuide_C2S : Message {
  static void Fields(auto&, auto&&) {}
};

/// Pass guide guide_id by force.
struct ForcePassGuides_C2S : Message {
  std::int32_t guide_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "guide_id", self.guide_id); }
};

/// Branch guide guide_id is finished.
struct CompleteBranchGuide_C2S : Message {
  std::int32_t guide_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "guide_id", self.guide_id); }
};

/// The branch guides finished so far.
struct BranchGuides_S2C : Message {
  std::vector<std::int32_t> finished_guide_id;

  static void Fields(auto& self, auto&& field) { field(1, "finished_guide_id", self.finished_guide_id); }
};

/// A client guide is finished.
struct FinishClientGuide_C2S : Message {
  static void Fields(auto&, auto&&) {}
};

/// One game function and its state.
struct Func : Message {
  std::int32_t id = 0;
  std::int32_t state = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "state", self.state);
  }
};

/// All functions with their states, and a list of interface ids uiId.
struct AllOpenFunction_S2C : Message {
  std::vector<Func> func;
  std::vector<std::int32_t> uiId;

  static void Fields(auto& self, auto&& field) {
    field(1, "func", self.func);
    field(2, "uiId", self.uiId);
  }
};

/// Functions just opened.
struct NewOpenFunction_S2C : Message {
  std::vector<std::int32_t> function_id;

  static void Fields(auto& self, auto&& field) { field(1, "function_id", self.function_id); }
};

/// The player used function function_id.
struct UseFunction_C2S : Message {
  std::int32_t function_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "function_id", self.function_id); }
};

}  // namespace PBProto
