#pragma once

#include <vector>

#include "common/log/singleton.h"
#include "local_service/fight_report.h"
#include "local_service/fighters/entity.h"

namespace Game::LocalService {
class CCharacter;
}

/// Fights that are reckoned tick by tick, ahead of time. Nothing uses them yet: today's fights go on frame by frame.
namespace Game::LocalService::Fight {

class CFight {
 public:
  static constexpr int TICK_TIME = 200;  // milliseconds
  static constexpr int MAX_TICK_COUNT = 1000;

  void SetEntityList(std::vector<engine::Ptr<CEntity>> list) { entities_ = std::move(list); }
  void Start() { tick_ = 0; }
  void Update(float milliseconds) {
    for (deltaTime_ += milliseconds; deltaTime_ >= TICK_TIME; deltaTime_ -= TICK_TIME) OnTick();
  }
  void OnTick() { ++tick_; }
  void Finish() {
    reports_.clear();
    entities_.clear();
  }

  int tick() const { return tick_; }
  float deltaTime() const { return deltaTime_; }  // milliseconds that are no whole tick yet

 private:
  int tick_ = 0;
  float deltaTime_ = 0;
  std::vector<CFightReport> reports_;
  std::vector<engine::Ptr<CEntity>> entities_;
};

class CFightManager : public Common::Singleton<CFightManager>, public Common::ITickFrame {
 public:
  void UpdateFrame(float) override {}
};

/// Something that a fighter is to do.
class FightTask : public Common::PooledClassObject {
 public:
  void Init(CCharacter& character);
  virtual void Execute() = 0;
  bool isFinished() const { return isFinished_; }
  void OnRelease() override { character_ = nullptr; }

 protected:
  engine::Ptr<CCharacter> character_;
  bool isFinished_ = false;
};

class CastSkillTask final : public FightTask {
 public:
  void Init(CCharacter& character, int skillId, int targetId);
  void Execute() override;
  void OnRelease() override;

 private:
  int skillId_ = 0, targetId_ = 0;
};

/// Something that a fighter does over some time.
class FightAction {
 public:
  virtual ~FightAction() = default;
  virtual void Init(CCharacter& character, PBProto::EFightActionType actionType);
  virtual void Execute() = 0;

 protected:
  engine::Ptr<CCharacter> character_;
  PBProto::EFightActionType actionType_{};
};

class WalkAction final : public FightAction {
 public:
  void Execute() override;  // throws std::logic_error: fighters walk on the client
};

using FightActonResult = CFightActonResult;

}  // namespace Game::LocalService::Fight
