#pragma once

#include <string>
#include <vector>

#include "entity/actor_instance.h"
#include "showcase/avatar_scene.h"

/// Ties a panel to the stage behind it: the stage is opened with the panel, shown and hidden with it, and goes with it.
class SceneAvatar : public engine::Component {
 public:
  template <class T>
  using Ptr = engine::Ptr<T>;
  using SceneObject = engine::SceneObject;
  using Vector3 = engine::Vector3;
  using ActorInstance = Game::Logic::Entity::ActorInstance;
  using Action = engine::Delegate<>;

  std::string avatarScenePrefabPath;
  bool bManager = true;              // it becomes the present stage
  Ptr<SceneObject> loadingTemplate;  // shown while somebody is still on the way
  float loadingX = 0, loadingY = 0;  // its place without autoSetLoadingPos
  bool autoSetLoadingPos = true;     // in the middle
  Vector3 avtarScale = engine::kOne;
  bool ShowTest = false;
  bool avatarShowSound = false;
  std::string avatarSoundName;       // the last one
  float customScale = 0;             // of the heroes; 0 counts as 1
  Action OnLoadAvatarSceneComplete;  // called once, when the stage is there
  Ptr<SceneObject> loadingUI;

  virtual bool LoadAvatarScene();
  virtual void DisposeAvatarScene();
  virtual void ShowAvatarScene();
  virtual void HideAvatarScene();
  void CreateLoadingUI();
  void DestroyLoadingUI();

  void OnCreate() override { LoadAvatarScene(); }
  void OnEnable() override { ShowAvatarScene(); }
  void OnDisable() override { HideAvatarScene(); }
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("avatarScenePrefabPath", self.avatarScenePrefabPath);
    field("bManager", self.bManager);
    field("loadingTemplate", self.loadingTemplate);
    field("loadingX", self.loadingX);
    field("loadingY", self.loadingY);
    field("autoSetLoadingPos", self.autoSetLoadingPos);
    field("avtarScale", self.avtarScale);
    field("ShowTest", self.ShowTest);
    field("avatarShowSound", self.avatarShowSound);
    field("customScale", self.customScale);
  }

 protected:
  /// Called when the stage is there.
  virtual void OnCreateAvatarScene() {}

  /// The stage if it is a T; null while it is not there.
  template <class T = AvatarScene>
  T* avatarScene() const {
    return dynamic_cast<T*>(FindScene());
  }
  /// Puts somebody where the stage has a place for them; nothing when it has none.
  void ShowAvatarAtFormationPos(ActorInstance& actorInstance, int formationPos, bool bEnemy = false, int layer = -1,
                                float modelScale = 1);
  /// Null when there can be nobody of that ConfModel row.
  static ActorInstance* CreateActor(int templateId, const std::vector<std::string>& preloadAnimation, int layer,
                                    bool highQuality, bool useHDModel);
  /// Removes a figure. With `cache` the model is kept for others.
  static void RemoveActor(const Ptr<ActorInstance>& actor, bool cache = false);
  static void RemoveActors(std::vector<Ptr<ActorInstance>>& actors);

  std::string defaultAnimationName_ = "stand";  // follows one that ends

 private:
  AvatarScene* FindScene() const;
  void Open(Action complete);
  void OnOpened();
  /// Returns when the last of the others opened the same stage; 0 without any. `shown` counts only those that are seen.
  int OpeningOfOthers(bool shown) const;

  std::string opened_;                               // the path of its stage
  int opening_ = 0;                                  // see AvatarSceneManager::OpeningOf
  static inline std::vector<Ptr<SceneAvatar>> all_;  // who have opened one
};

/// For panels that only want a stage behind them.
class CommonSceneAvator final : public SceneAvatar {};
