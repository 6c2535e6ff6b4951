#pragma once

namespace PBProto {
struct BulletFinish_C2S;
struct BulletHit_C2S;
struct ChangeScene_C2S;
struct EmptyMsg;
struct InterruptSkill_C2S;
struct UseSkill_C2S;
}  // namespace PBProto

namespace Game::LocalService {

class CCharacter;

/// Requests and notices about skills, bullets and the fight as a whole.
class CFightMsgHandler {
 public:
  static void Register();

  static void FightSkillListNotify(const CCharacter& character);
  /// Times in seconds; fractions do not reach the client.
  static void FightSkillCdNotify(const CCharacter& character, int skillId, double cdTime, double commonTime);
  static void WaitCastPassiveSkillNotify(int entityId, int skillId, int targetId);
  static void FightRecordDataNotify();

 private:
  static void OnMsgC2SUseSkillRequest(const PBProto::UseSkill_C2S& request);
  static void OnInterruptSkillRequest(const PBProto::InterruptSkill_C2S& request);
  static void OnBulletFinishRequest(const PBProto::BulletFinish_C2S& request);
  static void OnBulletHitRequest(const PBProto::BulletHit_C2S& request);
  static void OnLocalFightStartMsg(const PBProto::EmptyMsg& request);
  static void OnPauseFightMsg(const PBProto::EmptyMsg& request);
  static void OnStartTestFightRequest(const PBProto::ChangeScene_C2S& request);
  static void OnExitFightScene(const PBProto::ChangeScene_C2S& request);
};

}  // namespace Game::LocalService
