/*
 * Declares the task messages as plain structs whose static Fields lists the members once, each
 * with its tag and name. ProtoOf builds writing, reading and conversion to a map on that list, so
 * a member missing from it takes no part in them. Tags are what the bytes carry, and names are the
 * keys of the map; changing either changes what the other side or the users of the map see. The
 * bytes do not name their class, so the reader must know it beforehand. Reading appends to
 * vectors, so an object used again keeps its earlier elements unless they are cleared.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/enumerations.h"
#include "net/proto/native/proto.h"

/// Tasks: requests, answers and notices.
namespace PBProto {

/// A counter of a task and the value that completes it.
struct PBTaskProgress : ProtoOf<PBTaskProgress> {
  std::int32_t cur_progress = 0;
  std::int32_t max_progress = 0;

  // `self` is a deduced reference, so the same list can serve a const message and one being
  // filled. Zeros are written too: a default object takes the four bytes 08 00 10 00.
  static void Fields(auto& self, auto&& field) {
    field(1, "cur_progress", self.cur_progress);
    field(2, "max_progress", self.max_progress);
  }
};

/// A task.
struct PBTask : ProtoOf<PBTask> {
  std::int32_t task_id = 0;
  // Each element is a nested message under tag 2. A default one adds 12 04 08 00 10 00: the key,
  // the length 4 and its two fields.
  std::vector<PBTaskProgress> progress;
  // The braces give the enum the value 0, whether or not an enumerator has that value.
  ETaskStatus task_status{};
  std::int32_t start_time = 0;
  ETaskStatusType status_type{};
  std::int32_t param1 = 0;
  std::int32_t param2 = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "progress", self.progress);
    field(3, "task_status", self.task_status);
    field(4, "start_time", self.start_time);
    field(5, "status_type", self.status_type);
    field(6, "param1", self.param1);
    field(7, "param2", self.param2);
  }
};

/// How often tasks of one kind were done.
struct PBTaskTimes : ProtoOf<PBTaskTimes> {
  // Tells the entries of a list apart; nothing here keeps two entries from having the same type.
  ETaskType type{};
  std::int32_t times = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "times", self.times);
  }
};

/// The bounty tasks on offer.
struct PBBountyTask : ProtoOf<PBBountyTask> {
  std::int32_t refresh_count = 0;
  // Elements may come as separate fields or in one run, as ProtoDLL's number reading takes both.
  std::vector<std::int32_t> task_id_list;

  static void Fields(auto& self, auto&& field) {
    field(1, "refresh_count", self.refresh_count);
    field(2, "task_id_list", self.task_id_list);
  }
};

/// Where the monster of a task stands.
struct PBTaskMonster : ProtoOf<PBTaskMonster> {
  std::int32_t creature_id = 0;
  std::int32_t scene_id = 0;
  // A float takes four bytes behind its key whatever its value, so a default message has 2 * 2 + 4
  // * 5 = 24 bytes.
  float x = 0;
  float y = 0;
  float z = 0;
  float r = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "creature_id", self.creature_id);
    field(2, "scene_id", self.scene_id);
    field(3, "x", self.x);
    field(4, "y", self.y);
    field(5, "z", self.z);
    field(6, "r", self.r);
  }
};

/// The state of the tasks; del_task_id names those to remove.
struct PBMsgS2CTaskNotify : ProtoOf<PBMsgS2CTaskNotify> {
  std::vector<PBTask> acceptable_task;
  std::vector<PBTask> doing_task;
  // A list in spite of its singular name, as is del_task_id; both hold bare ids, while the two
  // lists above carry whole tasks.
  std::vector<std::int32_t> task_id;
  std::vector<PBTaskTimes> task_times;
  // Must be set before Serialize, which throws std::invalid_argument for a missing nested message.
  // After reading, an empty optional means that the field did not come.
  std::optional<PBBountyTask> bounty_task;
  std::vector<std::int32_t> del_task_id;

  static void Fields(auto& self, auto&& field) {
    field(1, "acceptable_task", self.acceptable_task);
    field(2, "doing_task", self.doing_task);
    field(3, "task_id", self.task_id);
    field(4, "task_times", self.task_times);
    field(5, "bounty_task", self.bounty_task);
    field(6, "del_task_id", self.del_task_id);
  }
};

/// Triggers a task.
struct PBMsgC2STriggerTaskRequest : ProtoOf<PBMsgC2STriggerTaskRequest> {
  std::int32_t task_id = 0;

  // In the answer tag 1 is ret_code and task_id moves to tag 2, so the two layouts cannot stand in
  // for each other.
  static void Fields(auto& self, auto&& field) { field(1, "task_id", self.task_id); }
};

/// The answer to PBMsgC2STriggerTaskRequest.
struct PBMsgS2CTriggerTaskResponse : ProtoOf<PBMsgS2CTriggerTaskResponse> {
  std::int32_t ret_code = 0;
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "task_id", self.task_id);
  }
};

/// Accepts a task.
struct PBMsgC2SAcceptTaskRequest : ProtoOf<PBMsgC2SAcceptTaskRequest> {
  std::int32_t task_id = 0;
  std::int32_t entityid = 0;

  // The same layout as PBMsgC2SCompleteTaskRequest: equal values give equal bytes, and only the
  // class chosen by the caller tells the two apart.
  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "entityid", self.entityid);
  }
};

/// The answer to PBMsgC2SAcceptTaskRequest.
struct PBMsgS2CAcceptTaskResponse : ProtoOf<PBMsgS2CAcceptTaskResponse> {
  std::int32_t ret_code = 0;
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "task_id", self.task_id);
  }
};

/// Completes a task.
struct PBMsgC2SCompleteTaskRequest : ProtoOf<PBMsgC2SCompleteTaskRequest> {
  std::int32_t task_id = 0;
  std::int32_t entityid = 0;

  // Both fields are whole numbers, so exchanged tags would still be read without an error, with
  // the two values swapped.
  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "entityid", self.entityid);
  }
};

/// The answer to PBMsgC2SCompleteTaskRequest.
struct PBMsgS2CCompleteTaskResponse : ProtoOf<PBMsgS2CCompleteTaskResponse> {
  std::int32_t ret_code = 0;
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "task_id", self.task_id);
  }
};

/// Links a child task to its father.
struct PBMsgC2SFatherChildTaskRequest : ProtoOf<PBMsgC2SFatherChildTaskRequest> {
  // The child comes first, at tag 1, and the father at tag 2.
  std::int32_t child_task_id = 0;
  std::int32_t father_task_id = 0;
  std::int32_t entityid = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "child_task_id", self.child_task_id);
    field(2, "father_task_id", self.father_task_id);
    field(3, "entityid", self.entityid);
  }
};

/// The answer to PBMsgC2SFatherChildTaskRequest.
struct PBMsgS2CFatherChildTaskResponse : ProtoOf<PBMsgS2CFatherChildTaskResponse> {
  // Neither task id comes back with the code, unlike in the answers that repeat task_id.
  std::int32_t ret_code = 0;

  static void Fields(auto& self, auto&& field) { field(1, "ret_code", self.ret_code); }
};

/// Gets a task by hand.
struct PBMsgC2SManualGetTaskRequest : ProtoOf<PBMsgC2SManualGetTaskRequest> {
  // An ETaskType, whereas the field of the same name in PBMsgC2SRefreshTaskRequest is an
  // ETaskCondition.
  ETaskType type{};
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "task_id", self.task_id);
  }
};

/// Refreshes a task.
struct PBMsgC2SRefreshTaskRequest : ProtoOf<PBMsgC2SRefreshTaskRequest> {
  std::int32_t task_id = 0;
  ETaskCondition type{};
  std::int32_t param1 = 0;
  std::int32_t param2 = 0;

  // param1 and param2 have tags 3 and 4 here but 6 and 7 in PBTask.
  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "type", self.type);
    field(3, "param1", self.param1);
    field(4, "param2", self.param2);
  }
};

/// Refreshes the bounty tasks.
struct PBMsgC2SRefreshBountyTaskRequest : ProtoOf<PBMsgC2SRefreshBountyTaskRequest> {
  // No fields: nothing is visited, and the message is zero bytes long, which is also valid input
  // when reading.
  static void Fields(auto&, auto&&) {}
};

/// Delivers items for a task.
struct PBMsgC2SDeliverItemsTaskRequest : ProtoOf<PBMsgC2SDeliverItemsTaskRequest> {
  std::int32_t item_id = 0;
  std::int32_t num = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "item_id", self.item_id);
    field(2, "num", self.num);
  }
};

/// Asks for the remaining days and the server's start time.
struct PBMsgC2SAcDataRequest : ProtoOf<PBMsgC2SAcDataRequest> {
  static void Fields(auto&, auto&&) {}
};

/// The answer to PBMsgC2SAcDataRequest.
struct PBMsgC2SAcDataResponse : ProtoOf<PBMsgC2SAcDataResponse> {
  std::int32_t ret_code = 0;
  std::uint32_t remain_days = 0;
  std::uint32_t server_start_time = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "remain_days", self.remain_days);
    field(3, "server_start_time", self.server_start_time);
  }
};

/// Where the monster of a task stands.
struct PBMsgS2CTaskMonsterNotify : ProtoOf<PBMsgS2CTaskMonsterNotify> {
  std::int32_t task_id = 0;
  std::int32_t scene_id = 0;
  float x = 0;
  float z = 0;
  std::int32_t creature_id = 0;

  // Not the layout of PBTaskMonster: there is no y or r, z has tag 4, and tag 5 is a whole number.
  // Bytes of a PBTaskMonster read as this would throw at tag 5, where a float lies.
  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "scene_id", self.scene_id);
    field(3, "x", self.x);
    field(4, "z", self.z);
    field(5, "creature_id", self.creature_id);
  }
};

/// Names the guild to spy on.
struct PBMsgS2CGuildSpyNotify : ProtoOf<PBMsgS2CGuildSpyNotify> {
  // An empty name is left out when writing, so the message is then zero bytes long and reads back
  // as empty.
  std::string target_guild;

  static void Fields(auto& self, auto&& field) { field(1, "target_guild", self.target_guild); }
};

/// Jumps to the map of a guild task.
struct PBMsgC2SGuildTaskJumpMapRequest : ProtoOf<PBMsgC2SGuildTaskJumpMapRequest> {
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "task_id", self.task_id); }
};

/// The answer to PBMsgC2SGuildTaskJumpMapRequest.
struct PBMsgS2CGuildTaskJumpMapResponse : ProtoOf<PBMsgS2CGuildTaskJumpMapResponse> {
  // Called result rather than ret_code, so users of the map must look under that key.
  std::int32_t result = 0;

  static void Fields(auto& self, auto&& field) { field(1, "result", self.result); }
};

/// Where the summoned monster of a task stands, and when it leaves.
struct PBMsgS2CCbtTaskMonsterNotify : ProtoOf<PBMsgS2CCbtTaskMonsterNotify> {
  std::int32_t task_id = 0;
  std::int32_t scene_id = 0;
  float x = 0;
  float z = 0;
  std::int32_t creature_id = 0;
  std::uint32_t creature_expire_time = 0;
  std::int32_t creature_entityid = 0;

  // Tags 1 to 5 match PBMsgS2CTaskMonsterNotify; the expiry time and the entity id follow behind
  // them.
  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "scene_id", self.scene_id);
    field(3, "x", self.x);
    field(4, "z", self.z);
    field(5, "creature_id", self.creature_id);
    field(6, "creature_expire_time", self.creature_expire_time);
    field(7, "creature_entityid", self.creature_entityid);
  }
};

/// Summons the monster of a task.
struct PBMsgC2SCbtTaskSummonMonsterRequest : ProtoOf<PBMsgC2SCbtTaskSummonMonsterRequest> {
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "task_id", self.task_id); }
};

/// The answer to PBMsgC2SCbtTaskSummonMonsterRequest.
struct PBMsgS2CCbtTaskSummonMonsterResponse : ProtoOf<PBMsgS2CCbtTaskSummonMonsterResponse> {
  std::int32_t task_id = 0;
  std::int32_t creature_id = 0;
  // Unsigned, so values from 2147483648 up do not turn negative, as they would in the signed
  // start_time of PBTask.
  std::uint32_t creature_expire_time = 0;
  std::int32_t creature_entityid = 0;

  // Has no ret_code, and its creature fields have tags 2 to 4 instead of the 5 to 7 of
  // PBMsgS2CCbtTaskMonsterNotify.
  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "creature_id", self.creature_id);
    field(3, "creature_expire_time", self.creature_expire_time);
    field(4, "creature_entityid", self.creature_entityid);
  }
};

/// Gives up a task.
struct PBMsgC2SGiveupTaskRequest : ProtoOf<PBMsgC2SGiveupTaskRequest> {
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "task_id", self.task_id); }
};

/// The answer to PBMsgC2SGiveupTaskRequest.
struct PBMsgS2CGiveupTaskResponse : ProtoOf<PBMsgS2CGiveupTaskResponse> {
  std::int32_t ret_code = 0;
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "task_id", self.task_id);
  }
};

/// Gets a task again after its time ran out.
struct PBMsgC2STaskTimeoutRegetRequest : ProtoOf<PBMsgC2STaskTimeoutRegetRequest> {
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "task_id", self.task_id); }
};

/// The answer to PBMsgC2STaskTimeoutRegetRequest.
struct PBMsgC2STaskTimeoutRegetResponse : ProtoOf<PBMsgC2STaskTimeoutRegetResponse> {
  std::int32_t ret_code = 0;
  std::int32_t task_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "task_id", self.task_id);
  }
};

/// A notice about automatic way-finding.
struct PBMsgS2CTaskAutoFindWayNotify : ProtoOf<PBMsgS2CTaskAutoFindWayNotify> {
  std::int32_t ret_code = 0;

  static void Fields(auto& self, auto&& field) { field(1, "ret_code", self.ret_code); }
};

}  // namespace PBProto
