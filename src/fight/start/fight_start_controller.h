#pragma once

#include "common/entity_kinds.h"
#include "engine/scene/scene_object.h"

namespace Game::Logic::Entity {
class CharacterEntity;
}

/// A story that interrupts the opening of a fight.
struct FightStory {
  bool isStop = false;      // it has interrupted the opening
  bool isRunning = false;   // it goes on
  bool haveCinema = false;  // it had a cut-scene, ...
  bool playCinema = false;  // ... which plays
};

/// Opens a fight: the camera flies in and the fighters appear, as the kind of the map wants it. When that is over and
/// the report has come, the replay begins. There is one controller at a time, on a rig that the camera hangs on.
class FightStartController : public engine::Component {
 public:
  using CharacterEntity = Game::Logic::Entity::CharacterEntity;
  using EFightGroup = Game::Common::EFightGroup;
  enum class State {
    None,  // idle
    Init,
    RunToDispersionPosition,
    RunToFormationPosition,
    ReadyBattle,  // waits for the report
    ShowAssitTip,
    WaittingReport,
    Battle,
    ShowFormationEffect,
    HideFormationEffect,
    WaitCameraFinish,
    Failed,
    Reconnect
  };

  // --- The controller of the present map -----------------------------------------------------------------------------

  /// Makes a new one, in place of the last.
  static FightStartController& Create();
  /// Returns the last one if it fits the map, or a new one.
  static FightStartController& GetInstance();
  /// Null when no fight is being opened.
  static FightStartController* current() { return last_ && last_->state_ != State::None ? last_.get() : nullptr; }

  bool bCreated = false;

  /// Takes somebody who comes to the fight; null for what is no character. Returns false for those whom the opening
  /// does not present.
  virtual bool AddEntity(CharacterEntity* entity);
  /// Prepares the opening; the map has been loaded.
  virtual void Init() { state_ = State::Init; }
  /// Begins the opening; everybody is there.
  virtual void Execute() {}
  /// Prepares it anew after a story that had a cut-scene.
  virtual void BeforeExecute() {}
  virtual void OnStateInit() {}
  /// Takes the result of an attempt to reach the server again. Without the server the fight is given up.
  void OnReconnected(bool isSuccess);
  virtual void Clear();
  State state() const { return state_; }

  void OnUpdate() override;
  void OnDestroy() override;

  static void Fields(auto&, auto&&) {}

  // --- Stories that interrupt an opening -----------------------------------------------------------------------------

  static void GuideClear();
  static bool isInStory() { return story_.isRunning; }

  // Answers to a lesson's question.
  /// Leaves the fight.
  static void OnSureCallback();
  static void OnCancelCallback();

 protected:
  static inline FightStory story_;

  /// The player sees the fight begin. The variants hand the camera over.
  virtual void StartBattle() { Clear(); }
  void SetState(State state) { state_ = state; }
  /// Copies the template at that path. A fight whose rig is missing opens all the same.
  static FightStartController& LoadRig(const std::string& path);
  static void HangCamera(engine::Transform& node);
  /// Lets the camera follow the fight, beginning where it is.
  static void ReleaseCamera();
  static void TellStarted();

  /// Lights fly between fighters that help each other. False when there are none on that side.
  static bool ShowAssistTip(EFightGroup fightGroup);

 private:
  static void ShowAssistTip(CharacterEntity& character, int targetId);
  static void OnStoryFightHangUp();
  static void OnStoryFightPutUp();
  static void OnPlayCinema(bool plays);
  static void GiveUpFight();
  void WaitForReport();
  void AskForReconnect();

  static inline engine::Ptr<FightStartController> last_;  // its rig outlives the opening

  State state_ = State::Init;
  FightStartController& (*variant_)() = nullptr;  // has made it
};
