#pragma once

#include <array>
#include <limits>

#include "showcase/formation/attack_preview.h"
#include "showcase/formation/formation_info.h"
#include "showcase/formation/link_lines.h"
#include "showcase/scene_avatar.h"

namespace Game::Common {
class HeroSubScript;
}
namespace script {
class LuaBehaviour;
}

/// The board on which fights are planned. The player moves heroes from place to place, and pulls others onto it; lines
/// show who attacks whom. It changes nothing itself: its script hears of each move, and answers with a new formation.
/// The script's table has the callbacks; places count from 1 there, except in those that tell of attacks.
class HeroFormationAvatar final : public SceneAvatar {
 public:
  HeroFormationAvatar() : attacks_(*this), links_(*this) {}

  float unitColliderRadius = 1.5f;                     // half the side of a place
  bool bEnemyDragable = true, bEnemyClickable = true;  // what may be done to the others ...
  bool bSelfDragable = true, bSelfClickable = true;    // ... and to the player's heroes

  /// Lets the stage take touches from now on.
  void AwakeByLua() { LoadAvatarScene(); }
  void HideAvatarScene() override;

  // Who stands where.
  void ShowAvatars(const FormationInfo& formationInfo, bool bPlayAttack);
  void ClearAvatar(bool bEnemy, int pos);
  void ResetAllActorPosition(bool isSelf);
  /// Shows the boss, one at most, on a place of the others.
  void ShowBossAvator(int modelId, int formationPos, float modelScale, int bossId);
  void ShowBossAvator(const FormationHero& formation, int bossId);
  void SetSubScript(Game::Common::HeroSubScript& subScript, ActorInstance& actorInstance,
                    const FormationHero& formationHero, bool bEnemy);
  void ShowCloudEffect() { SetCloudEffect(true); }
  void HideCloudEffect() { SetCloudEffect(false); }

  // Where they are. Points of the interface lie over those of the board; zero where nobody stands.
  Vector3 GetFormationPosTransform(bool bEnemy, int formationPos) const;
  engine::Transform* GetHeroTransformByPos(int formationPos, bool bEnemy) const;
  Vector3 GetActorUIPos(bool bEnemy, const ActorInstance& actorInstance) const;
  Vector3 GetHeadPos(bool bEnemy, int formationPos) const;
  Vector3 GetFormationUIPosition(bool bEnemy, int formationPos) const;

  // Moving them.
  bool MoveAvatar(int fromPos, int toPos, bool bEnemy);
  /// Lets whoever stands on the second place wait on the first, until the next call.
  void TempMovecharacter(int fromPos, int toPos, bool isSelf);
  /// Called when somebody is pulled out of a list, until OnDestroyDragObj.
  void OnGenerateDragObj(int heroId, const FormationHero& formationHero, bool bEnemy);
  void OnDestroyDragObj();

  // Who attacks whom.
  void CalculateAttackedNum();
  /// Shows whom each attacks, once everybody is there.
  void ShowFormationAttackTarget(const FormationInfo& formationInfo);
  void ShowHeroAttackTarget(const FormationHero& hero, const FormationHeroes& enemyList, bool isAttacker);
  void ShowPlaceHeroAttackTarget(const FormationInfo& formationInfo, const FormationHero& hero,
                                 const FormationHeroes& enemyList, bool isAttacker);
  void MakeAttackTargetByIndex(const FormationInfo& formationInfo, int index, bool isSelf);
  void ClearAllAttackTargetObjects(bool /*cached*/) { attacks_.ClearMarks(); }
  void ClearAttackTargetEffects() { attacks_.Clear(); }
  void CancelShowAttackTargetEffect();
  void UpdateAttackLinkEffect(int formationPos, bool isSelf, const FormationInfo& formationInfo);
  void DisapearAttackLinkEffect() { links_.FadeOut(); }
  void ShowAimArrowHeroLinkEffect(const FormationInfo& formationInfo, int heroTemplateId, bool isSelf,
                                  const std::string& paricleName);
  void ClearAimArrowHeroLinkEffects() { links_.ClearArrows(); }

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    SceneAvatar::Fields(self, field);
    field("unitColliderRadius", self.unitColliderRadius);
    field("bEnemyDragable", self.bEnemyDragable);
    field("bEnemyClickable", self.bEnemyClickable);
    field("bSelfDragable", self.bSelfDragable);
    field("bSelfClickable", self.bSelfClickable);
  }

 protected:
  void OnCreateAvatarScene() override;

 private:
  using Actors = std::map<int, Ptr<ActorInstance>>;  // by place
  using Effect = Ptr<Game::Common::ParticleInstance>;

  static constexpr int kNowhere = std::numeric_limits<int>::min();  // the place of whoever comes from a list

  /// A place of the board.
  struct Field {
    int pos = -1;
    bool isEnemy = false;
  };
  /// From a press to its release.
  struct PressDragData {
    Vector3 point;
    int from = -1;  // none: nobody is moved
    int to = -1;    // what it is over
    bool isEnemy = false;
    bool isMoved = false;  // has left its place
  };
  struct UIDragData {
    int heroId;
    bool isEnemy;
    Ptr<ActorInstance> actor;
  };

  // hero_formation_avatar.cpp
  Actors& Side(bool isEnemy) { return actors_[isEnemy]; }
  ActorInstance* ActorAt(bool isEnemy, int pos) const;
  static float HeightOf(const FormationHero& hero);  // in life
  Actors ShowSide(Actors last, const FormationHeroes& heroes, bool isEnemy, bool bPlayAttack);
  ActorInstance* CreateHero(const FormationHero& hero, const std::string& animation, bool bPlayAttack);
  static void Play(ActorInstance& actor, const std::string& name, const std::string& next);
  std::string GetDefaultAnimationName(const FormationHero& hero) const;
  void ShowHeroSubScript(ActorInstance& actor, const FormationHero& hero, bool isEnemy);
  void ShowFormationBuffs(BoardObjects& shown, const std::vector<FormationBuff>& buffs, bool isEnemy);
  void SetCloudEffect(bool show);
  void ShowOnBoard(BoardObjects& shown, const std::string& name, int pos, bool isEnemy);
  bool IsFormationHeroReady() const;
  void RemoveAll(bool cache);
  void SetHome(ActorInstance& actor, int pos, bool isEnemy);

  // formation_boss.cpp
  void AttachBossEffects(const std::vector<std::string>& names);

  // formation_drag.cpp
  std::optional<Field> PointToIndex(Vector3 point) const;
  bool IsOn(const engine::Transform* place, Vector3 point) const;
  void OnPressDown(SceneObject& object, Vector3 point);
  void OnMove(SceneObject& object, Vector3 point);
  void OnPressUp(SceneObject& object, Vector3 point);
  bool IsRefusedByGuide(Vector3 point);
  void BeginDrag(const Field& field);
  void MoveListDrag(Vector3 point);
  void FinishGuidedDrag(const PressDragData& press);
  void Drop(const PressDragData& press, Vector3 point);
  void Click(int pos, bool isEnemy);
  void SetActorToFormationPosition(int pos, bool isEnemy);
  void PreviewMove(const PressDragData& press, ActorInstance& actor);
  void EndSwap();
  static void TakeTouchesOfInterface(bool take);
  void InitGuideEffect();
  void ShowEffectAtPos(const Field& field);
  void HideAllGuideEffect();
  void OnGuide(bool isGuided);
  void OnPaused();

  // formation_attacks.cpp
  engine::Transform* PlaceOf(int pos, bool isEnemy) const;
  void DrawAttack(const FormationHero& from, const FormationHero& to, bool isAttacker, bool later);

  Ptr<script::LuaBehaviour> luaBehaviour_;
  Ptr<engine::Transform> loadingPanel_;  // what turns while a hero is fetched hangs there
  Ptr<AvatarScene> touched_;             // whose touches it hears
  FormationInfo info_;                   // the last one that attacks were shown for, with the heroes where they are now
  FormationInfo shown_;                  // the last one that ShowAvatars got

  std::array<Actors, 2> actors_;  // own, the others
  Ptr<ActorInstance> boss_;
  std::vector<std::string> bossAnimations_;
  std::map<std::string, std::vector<std::string>> bossEffects_;  // by animation
  BoardObjects selfBuffs_, enemyBuffs_, highBrights_;

  bool isGuided_ = false;  // scripts say where heroes go
  std::optional<PressDragData> press_;
  std::optional<UIDragData> listDrag_;
  Ptr<ActorInstance> swapped_;  // waits on another place ...
  Vector3 swappedFrom_;         // ... until it goes back there
  std::array<Effect, 2> rings_;

  AttackPreview attacks_;
  LinkLines links_;
  bool isWaitingToShowAttacks_ = false;
};
