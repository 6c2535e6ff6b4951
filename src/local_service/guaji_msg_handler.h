#pragma once

#include <vector>

namespace PBProto {
struct BoolMsg;
struct FormationHero;
struct GuajiMainInterface_C2S;
struct GuajiStartFight_C2S;
struct GuajiStartFightNew_C2S;
struct UpdateGuaJiHero_C2S;
}  // namespace PBProto

namespace Game::LocalService {

/// Starts, stops and changes idle battles, and starts the crowd runner's.
class CGuajiMsgHandler {
 public:
  static void Register();

  static inline int specialSceneid = -1;  // of the last start with a scene of its own

 private:
  static void OnGuajiStartFight(const PBProto::GuajiStartFight_C2S& request);
  static void OnGuajiStartFightNew(const PBProto::GuajiStartFightNew_C2S& request);
  static void OnCountMasterStartFight(const PBProto::GuajiStartFight_C2S& request);
  static void OnGuajiState(const PBProto::BoolMsg& request);
  static void OnGuajiHeroAttChange(const PBProto::GuajiMainInterface_C2S& request);
  static void OnGuaJiHeroUpdateByOutfit(const PBProto::UpdateGuaJiHero_C2S& request);

  static void EnterScene(int sceneId, const std::vector<PBProto::FormationHero>& heroes);
};

}  // namespace Game::LocalService
