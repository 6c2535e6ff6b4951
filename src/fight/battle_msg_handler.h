#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "common/log/singleton.h"

namespace PBProto {
struct BoolMsg;
struct ChangeScene_S2C;
struct EmptyMsg;
struct FightFormations_CS2C;
struct FightReport_CS2C;
struct FightReport_S2C;
struct FightStart_S2C;
struct FormationHero;
struct GMCommand_S2C;
struct SceneLoadFinish_S2C;
struct SkillCDInfo_S2C;
struct SkillInfoList_S2C;
struct Team;
struct UseSkill_S2C;
struct WaitCastPassiveSkill_S2C;
}  // namespace PBProto

namespace Game::Common::Net {

/// Receives what the server says of fights, skills and maps, unless scripts do: a fight's start leads to its map and
/// puts both teams there, its report goes to the replay. Main thread only.
class BattleMsgHandler final : public Singleton<BattleMsgHandler> {
 public:
  using Heroes = std::vector<PBProto::FormationHero>;

  /// The number of the latest command that a tester has sent.
  static inline int latestCommand = 0;

  BattleMsgHandler();
  ~BattleMsgHandler() override;

  void Register();
  /// Reports that the scripts have not asked for.
  void ForgetReports();

  // To the server.
  static void SendUseSkillRequest(int skillId, int attackerId, int targetId, float x, float y, float z);
  static void SendInterruptSkillRequest(int entityId, int skillId);
  static void SendBulletFinishRequest(int bulletId);
  static void SendBulletHitRequest(int bulletId);
  static void ChangeSceneC2S(int sceneId, const Heroes& attackerHeros, const Heroes& defenderHeros);

  // Work that a change of maps waits for.
  /// Waits for the map and tells the server.
  void RegisterSceneAsyncOperation(int sceneId, const Heroes& attackerHeros, const Heroes& defenderHeros);
  /// Waits until all of them stand on the map, with their models.
  static void RegisterTeamActorsAsyncOperation(const PBProto::Team& team);
  static void RegisterHerosAsyncOperation(const Heroes& heros);

  /// Hands a fight's formations to the client's side as one message.
  void OnFightFormations(const PBProto::FightStart_S2C& message);

 private:
  // From the server.
  void OnUseSkillResponse(int msgId, const PBProto::UseSkill_S2C* message);
  void OnSkillListNotify(int msgId, const PBProto::SkillInfoList_S2C* message);
  void OnSkillCDNotice(int msgId, const PBProto::SkillCDInfo_S2C* message);
  void OnWaitCastPassiveSkillNotify(int msgId, const PBProto::WaitCastPassiveSkill_S2C* message);
  void OnLocalFightStartedNotify(int msgId, const PBProto::EmptyMsg* message);
  void OnFightPausedNotify(int msgId, const PBProto::EmptyMsg* message);
  void OnChangeSceneMsg(int msgId, const PBProto::ChangeScene_S2C* message);
  void OnEnityLoadSceneFinish(int msgId, const PBProto::SceneLoadFinish_S2C* message);
  void OnGMCommandResponse(int msgId, const PBProto::GMCommand_S2C* message);
  void OnFightStart(int msgId, const PBProto::FightStart_S2C* message);

  // Reports; those of several teams wait until the scripts ask for one.
  void OnFightReportNotice(int msgId, const PBProto::FightReport_S2C* message);
  void OnMoreTeamFightReport(int msgId, const PBProto::FightReport_S2C* message);
  void OnGuildMoreTeamFightReport(int msgId, const PBProto::FightReport_S2C* message);
  void OnFightReport(int msgId, const PBProto::FightReport_CS2C* message);
  static void ShowReport(PBProto::FightReport_S2C report);

  // From this program.
  void OnReconnected(int msgId, const PBProto::BoolMsg* message);

  bool isInitCamera_ = false;  // the idle battle's camera was placed once
  std::map<std::string, PBProto::FightReport_S2C> reports_;
  std::unique_ptr<PBProto::FightFormations_CS2C> fightFormations_;
};

}  // namespace Game::Common::Net
