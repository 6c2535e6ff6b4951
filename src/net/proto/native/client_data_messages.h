#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/enumerations.h"
#include "net/proto/native/proto.h"

/// Client data, function switches and the packet head.
namespace PBProto {

/// The progress of one guide.
struct PBGuideData : ProtoOf<PBGuideData> {
  std::uint32_t guide_id = 0;
  std::uint32_t step = 0;
  std::uint32_t is_skip = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "guide_id", self.guide_id);
    field(2, "step", self.step);
    field(3, "is_skip", self.is_skip);
  }
};

/// An entry of a skill-talent set.
struct PBClientTalentData : ProtoOf<PBClientTalentData> {
  std::int32_t secial_id = 0;
  std::int32_t talent_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "secial_id", self.secial_id);
    field(2, "talent_id", self.talent_id);
  }
};

/// A skill-talent set.
struct PBClientTalentDataList : ProtoOf<PBClientTalentDataList> {
  std::vector<PBClientTalentData> lst;

  static void Fields(auto& self, auto&& field) { field(1, "lst", self.lst); }
};

/// What the server keeps for the client: guide progress, and three skill-talent sets with the number of the one in use.
struct PBClientData : ProtoOf<PBClientData> {
  std::vector<PBGuideData> guide_data;
  std::optional<PBClientTalentDataList> skill_talent_data1;
  std::optional<PBClientTalentDataList> skill_talent_data2;
  std::optional<PBClientTalentDataList> skill_talent_data3;
  std::int32_t use_skill_talent_data_no = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "guide_data", self.guide_data);
    field(2, "skill_talent_data1", self.skill_talent_data1);
    field(3, "skill_talent_data2", self.skill_talent_data2);
    field(4, "skill_talent_data3", self.skill_talent_data3);
    field(5, "use_skill_talent_data_no", self.use_skill_talent_data_no);
  }
};

/// A request about client data of one kind.
struct PBMsgC2SClientDataRequest : ProtoOf<PBMsgC2SClientDataRequest> {
  EClientDataType type{};
  std::optional<PBGuideData> guide_data;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "guide_data", self.guide_data);
  }
};

/// Tells the server whether fights run by themselves.
struct PBMsgC2SClientAutoCombatNotify : ProtoOf<PBMsgC2SClientAutoCombatNotify> {
  std::int32_t client_autofight = 0;

  static void Fields(auto& self, auto&& field) { field(1, "client_autofight", self.client_autofight); }
};

/// Which functions are switched on, as one text.
struct FunctionSwitchs : ProtoOf<FunctionSwitchs> {
  std::optional<std::string> switchs;

  static void Fields(auto& self, auto&& field) { field(1, "switchs", self.switchs); }
};

/// A head record with an error; game frames have another.
struct PacketHead : ProtoOf<PacketHead> {
  std::int32_t msgId = 0;
  std::int32_t errorCode = 0;
  std::string errorInfo;
  std::int32_t sid = 0;
  std::int64_t uid = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "msgId", self.msgId);
    field(2, "errorCode", self.errorCode);
    field(3, "errorInfo", self.errorInfo);
    field(4, "sid", self.sid);
    field(5, "uid", self.uid);
  }
};

}  // namespace PBProto
