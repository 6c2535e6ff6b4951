#pragma once

#include <map>
#include <optional>

#include "showcase/scene_avatar.h"

namespace Game::Common {
class ParticleInstance;
}

/// Shows heroes behind a panel. They are named by their ConfModel ids, and stand on the places of the stage: who is on
/// place 0 is the main one, which turns with the player's finger and answers a tap.
class HeroCommonAvatar : public SceneAvatar {
 public:
  using OnClickAvatarDelegate = engine::Delegate<ActorInstance*>;
  using Names = std::vector<std::string>;

  /// Who comes to a place, and how.
  struct Appearance {
    int templateId = 0;
    Names animations{"stand"};          // one after the other
    std::string rest = "";              // goes on after them; empty: the first one
    Action onEnd = {};                  // called when the animation says that it is over
    int layer = -1, pos = 0;            // -1 is that of stages
    bool speaks = false;                // says the next of his lines
    bool playsSound = false;            // the one of his row
    bool takesEffect = false;           // the place's effect goes with who stood there
    std::optional<Vector3> under = {};  // a point of the interface: he stands there in the world, not on the place
  };

  OnClickAvatarDelegate OnClickAvatarEvent;  // the main hero was tapped
  bool bFollowUIObjViewportY = false;        // heroes are also as high on the screen as this object
  bool bFollowUIObjViewportPosition = true;  // they stand where this object is on the screen
  bool playAnimatoinOnClick = true;          // a tap is answered
  bool useHDModel = false;

  /// Shows a hero. While there is no stage yet, the last one waits for it.
  void Show(Appearance wanted);
  /// Shows a hero. `animation` is played and goes on; further ones, behind commas, follow it. `showEndAction` is called
  /// when the animation says that it is over.
  virtual void ShowAvatarByTemplateId(int templateId, const std::string& animation = "stand", Action showEndAction = {},
                                      int layer = -1, int pos = 0, bool playAudio = true);
  /// Makes a figure that stands nowhere.
  virtual ActorInstance* GetActorInstance(int templateId, const Names& preloadAnimation, int avatarLayer,
                                          bool highQuality, bool useHDModel);
  virtual void ShowAvatarByTemplateIdThenStand(int templateId, const std::string& animation = "stand",
                                               Action showEndAction = {}, int layer = -1, int pos = 0,
                                               bool playDubbing = false, bool playShowSound = false);
  /// Shows a hero who goes on with `defaultAnimation`.
  virtual void ShowAvatarAndQueueAnimation(int templateId, const std::string& animation,
                                           const std::string& defaultAnimation, Action showEndAction = {},
                                           int layer = -1, int pos = 0, bool playDubbing = false,
                                           bool playShowSound = false);
  /// Shows a hero in the world, under a point of the interface.
  void ShowAvatarOnUIPosition(int templateId, int pos, Vector3 position, int layer, const std::string& animation,
                              Action showEndAction);
  virtual void HideAvatar();
  void HideAvatarScene() override;
  /// Returns where the figure that would be shown lies; empty without a row.
  virtual std::string GetAvatarModelPath(int templateId) const;

  void ShowLoading(bool show);
  void PlayAnimation(const std::string& animation, int pos = 0);
  /// Sets what is called, once, when the hero on that place is there.
  void SetLoadedCallback(Action loadedCallback, int pos = 0) { slots_[pos].onLoaded = std::move(loadedCallback); }
  void StopAvatarSound();

  // Where they are. Points of the view are shares of it, as the stage's eye sees them.
  void MoveToUIPosition(int pos);
  void MoveToViewPortPos(Vector3 viewPortPos);
  void MoveToViewPortPos(Vector3 viewPortPos, float posz);
  void MoveToWorldPos(Vector3 pos);
  Vector3 GetWorldPos() const;
  Vector3 GetViewPortPos() const;
  /// Moves a hero sideways, until it stands under that point of the interface.
  void TweenToPosition(int pos, Vector3 toUIPosition, float duration);
  void SetHeroScale(float scale, int pos = 0);
  void SetHeroRotation(float x, float y, float z);
  engine::Transform* GetAvatarHitTransform() const;
  Vector3 GetAvatarHitUIPosition() const;

  // How they look.
  void DisableWarFog();
  void AttachSignatureEffect(int pos, int signatureEffLevel);
  void ClearSignatureEffect(int pos);
  /// Attaches an effect to a place. A new one takes the place of the last. Without a scale it has that of the bone.
  void AttachEffect(int pos, const std::string& effectName, Vector3 effectOffset = {}, std::optional<float> scale = {});
  void RemoveEffect(int pos);
  void ClearEffects();

  // Touches on this object.
  void OnPressEvent(SceneObject& go, bool pressed);
  void OnDragEvent(SceneObject& go, engine::Vector2 delta);
  void OnClickEvent(SceneObject& go);

  void OnCreate() override;
  void OnEnable() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    SceneAvatar::Fields(self, field);
    field("bFollowUIObjViewportY", self.bFollowUIObjViewportY);
    field("bFollowUIObjViewportPosition", self.bFollowUIObjViewportPosition);
    field("playAnimatoinOnClick", self.playAnimatoinOnClick);
    field("useHDModel", self.useHDModel);
  }

 protected:
  void OnCreateAvatarScene() override;
  static bool UseHDModel();
  ActorInstance* ActorAt(int pos) const;
  void RemoveActorAt(int pos);

 private:
  struct Slot {
    Ptr<ActorInstance> actor;
    Ptr<ActorInstance> leaving;  // stays in sight until `actor` is there, unless that one has to be fetched
    Appearance wanted;           // what was asked of them last
    Action onLoaded;
    Ptr<SceneObject> loading;  // of its own
    Ptr<Game::Common::ParticleInstance> effect;
  };
  /// A request that waits for the stage.
  struct ShowAvatarInfo {
    int templateId;
    std::string animation;
  };

  void BindInput();
  static void Vacate(Slot& slot);
  ActorInstance* MakeActor(const Appearance& wanted);
  void OnActorLoaded(ActorInstance& actor, int pos);
  void PutUnder(int pos, Vector3 point);
  void TellLoaded(int pos);
  /// Plays the animation, and then the default one unless somebody waits for its end.
  void PlayShown(ActorInstance& actor, const std::string& name, const Action& showEndAction) const;
  void PlayAll(ActorInstance& actor, const Appearance& wanted) const;
  /// Shows something that turns while the model is fetched.
  void ShowLoadingFor(ActorInstance& actor);
  void ShowLoadingAt(int pos, Vector3 position);
  void PlayNextVoice(const ActorInstance& actor);
  void PlayShowSound(const ActorInstance& actor);
  void StopSounds(const ActorInstance& actor);

  std::map<int, Slot> slots_;  // by place
  std::optional<ShowAvatarInfo> waitingShow_;
  std::optional<Vector3> waitingMove_;  // of the main hero, in the view
  std::size_t nextVoice_ = 0;
  bool isPressed_ = false;
};
