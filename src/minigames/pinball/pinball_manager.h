#pragma once

#include <vector>

#include "minigames/interact_manager_base.h"
#include "minigames/pinball/aim_line.h"
#include "minigames/pinball/pinball_bullet.h"
#include "minigames/pinball/pinball_object.h"

class EffectController;
namespace engine {
class AudioSource;
}
namespace engine::UI {
class TweenPosition;
}
namespace Game::Common {
class CameraAdjust;
}

namespace Game::Logic {

class PinballHero;

/// Runs a pinball table, turn by turn: scripts set it out, the player pulls back and lets go, scripts agree to the
/// shot, the ball flies until it is too slow, and scripts hear that the turn is over. They have the rules and the
/// rewards. Events 1700 to 1706 tell them what happens.
class PinballManager final : public InteractManagerBase {
 public:
  enum class State : int { Init, PreparingEnemy, WaitingAim, Aiming, FireValidating, Running, Finished };
  enum class SceneType : int { Pinball, Battle };
  using SpeedLoss = std::vector<std::vector<float>>;  // a row for each type of object, a column for each type of ball

  /// One thing on the table.
  struct XYIndex {
    float x = 0, y = 0;  // its middle, in cells from the lower left one
    int idx = 0;         // its template
    int unitId = 0;      // for scripts

    static void Fields(auto& self, auto&& field) {
      field("x", self.x);
      field("y", self.y);
      field("idx", self.idx);
      field("unitId", self.unitId);
    }
  };
  /// The same while a layout is drawn by lot.
  struct XYIndexSize {
    int x = 0, y = 0;  // the lower left cell
    int idx = 0;
    int w = 1, h = 1;

    engine::Vector2 center() const {
      return {static_cast<float>(x) + static_cast<float>(w - 1) * 0.5f,
              static_cast<float>(y) + static_cast<float>(h - 1) * 0.5f};
    }
  };
  using Occupied = std::vector<std::vector<bool>>;  // rows of cells

  static inline engine::Ptr<PinballManager> instance;

  // --- The table ---------------------------------------------------------------------------------------------------

  GridSize gridNum;              // columns and rows
  engine::Vector3 gridInterval;  // x for each column, y and z for each row
  std::vector<engine::Ptr<PinballObject>> objEnemyTmplList;
  engine::Ptr<engine::Transform> objEnemyParent;
  int enemyNum = 10;          // of a random layout
  GridSize enemyRandomRange;  // its templates, from x to one below y
  float randomPosMax = 0.2f;
  bool randomLayout = false;  // plays by itself, without sheets and scripts
  std::vector<XYIndex> layoutEnemy;
  std::vector<engine::Ptr<PinballObject>> ballEnemyList;  // what was placed
  std::vector<engine::Ptr<PinballObject>> blockList;      // fixed, with the hit points of the sheet's first row
  SpeedLoss speedLossRatio;                               // shares of its speed that a ball loses; below 0 it gains
  std::vector<float> speedLossRatioDestroy;               // by a hit that destroys, for each type of object

  void SetBulletParam(const std::vector<PinballBullet::BulletParam>& params);
  /// Sets what there is to hit: first the blocks, then one for each template.
  void SetEnemyParam(const std::vector<PinballObject::ObjParam>& params);
  void SetSpeedLossRatio(SpeedLoss ratio, std::vector<float> destroy);
  /// Lays the table out as scripts count: the upper left cell with rows from the top, templates from 1. What does not
  /// fit on the table is left out, with a logged error each.
  void SetEnemyLayout(const std::vector<XYIndex>& layout);
  void ApplyEnemyLayout();
  void RandomLayout();
  /// Takes the cells if they are there and free.
  static bool CheckGridOccupied(const XYIndexSize& place, Occupied& grid);
  void ClearEnemy();
  /// Lets the ball pass through what it destroys.
  void CheckWillDieOnHit();

  // --- Balls -------------------------------------------------------------------------------------------------------

  std::vector<engine::Ptr<PinballBullet>> bulletList;
  int bulletIndex = 0;
  engine::Ptr<PinballBullet> bulletNow;  // on the launch point, or flying
  engine::Ptr<engine::Transform> bulletOrigin;
  float degreeShrapnel = 30;  // between the parts of a split ball
  float maxSpeedLimit = 60;   // after a hit
  float stopSpeedLimit = 0.1f;
  float maxSpeedNow = 0;
  bool enableCollidSpeedLoss = true;
  float springAmount = 0.1f;  // how far things start back

  void SetBullet(int index);
  void ApplyBullet();
  void ClearBullet();
  float GetMaxSpeed() const;
  /// Hears that a ball has hit something; without a contact it went through.
  void OnCilid(PinballBullet* ball, PinballObject* object, const engine::Contact2D* contact);

  // --- Aiming ------------------------------------------------------------------------------------------------------

  engine::Ptr<engine::Collider> dragBounds;       // where a pull may begin
  std::vector<engine::Ptr<AimLine>> aimLineList;  // the main one, and two for the parts of a split ball
  int aimLineMaxSeg = 3;
  engine::Ptr<engine::Transform> cancelHint, cancelHintRot, cancelHintHi, cancelHintLow;
  float AimLine_Min = 0.4f, AimLine_Max = 4.4f;  // units, for the weakest and the strongest pull
  float Drag_Min = 0.2f, Drag_Max = 2.2f;        // units; letting go below the first cancels
  float bulletInitSpeed = 0;                     // of the shot that waits
  engine::Vector3 bulletDir;

  // --- Turns -------------------------------------------------------------------------------------------------------

  State state = State::Init;
  float stateBeginTime = 0, stateElapseTime = 0;  // seconds
  bool bInitOK = false;                           // a turn may begin
  bool bFireValidated = false;                    // the ball may fly

  void SetInitOK(bool bCanAim);
  void SetFireValidated() { bFireValidated = true; }
  void SetState(int newState);

  // --- What is seen and heard ---------------------------------------------------------------------------------------

  engine::Ptr<engine::Transform> bgTrans, foreGroundRoot, effectRoot;
  engine::Ptr<EffectController> psBulleteSwitch, psWallTmpl, psObjTmpl, psDestroyTmpl, psResetTmpl, psDZBj;
  engine::Ptr<engine::UI::TweenPosition> tweenPosTmpl;  // how all templates sway
  bool enableAudio = true;
  engine::Ptr<engine::AudioSource> audioFire, audioColid, audioBlock;
  engine::Ptr<Common::CameraAdjust> m_CameraAdjust;
  engine::Vector3 pinballCamPos, battleCamPos;
  float pinballCamSize = 5.45f, battleCamSize = 7.03f;
  engine::Ptr<PinballHero> hero;

  void SetTableState(bool shown);
  /// Changes to the table, or to a scene of the show.
  void ChangeScene(int type, int sceneId);
  void ResetCamra();
  /// Returns the point of the interface over something on the table.
  engine::Vector3 ConvertPos(engine::Vector3 position) const;
  void ShowResetEffect();
  void ShowDZBGEffect();
  static void SpawnVFX(const engine::Ptr<EffectController>& effect, engine::Vector3 position,
                       const engine::Ptr<engine::Transform>& parent, engine::Vector3 localScale);

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    InteractManagerBase::Fields(self, field);
    field("gridNum", self.gridNum);
    field("gridInterval", self.gridInterval);
    field("objEnemyTmplList", self.objEnemyTmplList);
    field("objEnemyParent", self.objEnemyParent);
    field("enemyNum", self.enemyNum);
    field("enemyRandomRange", self.enemyRandomRange);
    field("randomPosMax", self.randomPosMax);
    field("randomLayout", self.randomLayout);
    field("layoutEnemy", self.layoutEnemy);
    field("blockList", self.blockList);
    field("speedLossRatio", self.speedLossRatio);
    field("speedLossRatioDestroy", self.speedLossRatioDestroy);
    field("bulletList", self.bulletList);
    field("bulletIndex", self.bulletIndex);
    field("bulletOrigin", self.bulletOrigin);
    field("degreeShrapnel", self.degreeShrapnel);
    field("maxSpeedLimit", self.maxSpeedLimit);
    field("stopSpeedLimit", self.stopSpeedLimit);
    field("enableCollidSpeedLoss", self.enableCollidSpeedLoss);
    field("springAmount", self.springAmount);
    field("dragBounds", self.dragBounds);
    field("aimLineList", self.aimLineList);
    field("aimLineMaxSeg", self.aimLineMaxSeg);
    field("cancelHint", self.cancelHint);
    field("cancelHintRot", self.cancelHintRot);
    field("cancelHintHi", self.cancelHintHi);
    field("cancelHintLow", self.cancelHintLow);
    field("AimLine_Min", self.AimLine_Min);
    field("AimLine_Max", self.AimLine_Max);
    field("Drag_Min", self.Drag_Min);
    field("Drag_Max", self.Drag_Max);
    field("bgTrans", self.bgTrans);
    field("foreGroundRoot", self.foreGroundRoot);
    field("effectRoot", self.effectRoot);
    field("psBulleteSwitch", self.psBulleteSwitch);
    field("psWallTmpl", self.psWallTmpl);
    field("psObjTmpl", self.psObjTmpl);
    field("psDestroyTmpl", self.psDestroyTmpl);
    field("psResetTmpl", self.psResetTmpl);
    field("psDZBj", self.psDZBj);
    field("tweenPosTmpl", self.tweenPosTmpl);
    field("audioFire", self.audioFire);
    field("audioColid", self.audioColid);
    field("audioBlock", self.audioBlock);
    field("pinballCamPos", self.pinballCamPos);
    field("battleCamPos", self.battleCamPos);
    field("pinballCamSize", self.pinballCamSize);
    field("battleCamSize", self.battleCamSize);
    field("hero", self.hero);
  }

 private:
  using Step = bool (PinballManager::*)();  // whether the state is over

  void EnterNextState();
  bool Init();
  bool PreparingEnemy();
  bool WaitingAim();
  bool Aiming();
  bool FireValidating();
  bool Running();
  bool Finished();

  /// Returns how strong a pull over so many units is, from 0 to 1.
  float Pull(float distance) const;
  void ShowCancelZone();
  void ShowAim(engine::Vector3 direction, float pull);
  void HideAim();
  float LossOf(const PinballObject& object, const PinballBullet& ball) const;
  float LossOfDestroying(const PinballObject& object) const;
  void Brake(const PinballBullet& ball, float loss) const;
  float cameraScale() const;
  void ShowFrom(engine::Vector3 place, float size);

  bool bCanAim_ = true;
};

}  // namespace Game::Logic
