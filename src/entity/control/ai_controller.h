#pragma once

#include <memory>
#include <string>

#include "entity/control/a_star_controller.h"

namespace Game::Logic::Entity {

/// An order to go somewhere and do something there. Only place and work steer the way; all else is for who gives it.
struct CMoveAIIntent {
  explicit CMoveAIIntent(std::shared_ptr<void> userData = nullptr);
  std::string ToString() const;

  int m_MapId;  // the present map unless somebody says otherwise
  engine::Vector3 m_Pos;
  EMoveToWorkType m_MoveType = EMoveToWorkType::Undefine;
  bool m_IsBigWorldPatrol = false;
  bool m_IsFind = true;
  int m_NpcId = -1, m_QuestId = -1, m_Line = -1, secialId = -1, sourcEntityID = -1;
  std::shared_ptr<void> userData;
};

/// Carries out one order at a time with the character of AStarController. Who gives one hears once how it ends.
class AIController final : public Common::Singleton<AIController> {
 public:
  using VoidDelegate = engine::Delegate<>;
  using Vector3 = engine::Vector3;
  using Intent = std::shared_ptr<const CMoveAIIntent>;

  /// Breaks off the last order; if that is answered with another one, that one counts. `onDone` comes when the
  /// character is there, `onBreak` when it will not get there. False when it does not walk, and nothing comes; but a
  /// paused order begins with ResumeAIIntent.
  bool DoAction(Intent intent, VoidDelegate onDone, VoidDelegate onBreak);
  /// Goes on with the present order. One for another map is dropped without a call.
  bool DoAction(int mapId, Vector3 pos, EMoveToWorkType actionType);
  bool DoActionByMapId(int mapId, Vector3 pos);
  void SetTarAIIntent(Intent intent);
  void StopAIIntent();
  void PauseAIIntent();
  void ResumeAIIntent();
  bool IsAIIntentPause() const { return isPaused_; }
  bool IsAIIntentRunning() const;
  void OnMoveStop();
  void ClearAIIntent();

 protected:
  void Init() override;
  void UnInit() override;

 private:
  struct Order {
    Intent intent;  // null while there is none
    VoidDelegate onDone, onBreak;
  };

  bool DoAIInten(Vector3 pos, EMoveToWorkType actionType);
  /// Ends the present order before anybody hears of it: another one may follow at once.
  void End(VoidDelegate Order::*answer);
  void StopToAttack();
  void OnArrived();
  void OnLoadSceneEnd();

  Order order_;
  bool isPaused_ = false;
};

}  // namespace Game::Logic::Entity
