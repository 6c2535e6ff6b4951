#pragma once

#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "common/log/mono_singleton.h"
#include "engine/physics/physics.h"

class AvatarScene;

/// Opens stages by the paths of their templates and keeps them for the next time. One of them is the present one, which
/// touches go to; those that are opened with `bManager` false are shown beside it. What is not on the device yet is
/// downloaded: a stage that arrives after it was closed is not made, and one that arrives after another was opened
/// stays behind that. Main thread only.
class AvatarSceneManager final : public Game::Common::MonoSingleton<AvatarSceneManager> {
 public:
  using Action = engine::Delegate<>;

  static constexpr float dragThreshold = 0.16f;  // a click's way squared is shorter

  bool passThroughUI = false;  // touches over the interface count, too
  bool isDebug = false;        // logs where touches go

  /// Returns the path. `index` is the stage's level below the land, 0 for the next one. `complete` is called once, when
  /// the stage is there; never when it cannot be had or was disposed of before.
  const std::string& OpenAvatarScene(const std::string& scenePath, bool bManager = true, int index = 0,
                                     Action complete = {});
  /// Hides it.
  void CloseAvatarScene(const std::string& scenePath);
  /// Null until it is there.
  AvatarScene* GetAvatarScene(const std::string& scenePath) const;
  void DisposeScene(const std::string& scenePath);
  /// Shows, when there is no present stage, the last one that another took the place of and that nobody has closed.
  void ReturnToLast();
  /// Returns when it was last opened, as a number among all openings; 0 for one that nobody did.
  int OpeningOf(const std::string& scenePath) const;
  /// Counts a stage as opened then, since whoever opened it later has left it: those that were opened in between are
  /// before it.
  void MoveBack(const std::string& scenePath, int opening);
  void CloseAllAvatarScenes();
  void ClearAllScenes();

  const std::string& GetCurrentScenePath() const { return currentPath_; }
  AvatarScene* currentAvatarScene() const { return GetAvatarScene(currentPath_); }
  /// Returns whether the pointer is over anything on that layer of the present stage, and what it is.
  std::tuple<bool, engine::RayHit> GetCurrentHit(int layer) const;
  /// Returns how often a first finger has come or gone, wherever that was: whoever follows one sees by it that another
  /// has taken its place.
  int fingerChanges() const { return fingerChanges_; }

  void OnUpdate() override;

 private:
  /// From the first wish to the end.
  struct AvatarSceneInfo {
    int index = 0;
    int opening = 0;  // its place among all wishes
    bool bManager = true;
    bool isOpen = false;
    engine::Ptr<AvatarScene> scene;
    std::vector<Action> complete;  // of those who wait for it
  };
  struct ClickInfo {
    engine::Ptr<engine::SceneObject> object;
    engine::Vector3 point;  // from the eye
  };

  static engine::Vector3 CalcPosition(int index, const AvatarScene& scene);
  void Load(const std::string& scenePath);
  void OnLoaded(const std::string& scenePath, engine::Object* asset);
  /// Whether there was one.
  bool EndDownloadWait(const std::string& scenePath);
  void Create(const std::string& scenePath, engine::Object& asset);
  /// Shows it and tells those who wait.
  void Finish(const std::string& scenePath);
  bool ShowStage(const std::string& scenePath);
  /// Keeps an open stage until those that were opened after it are closed.
  void Cover(const std::string& scenePath);

  bool MayRoute() const;
  void ProcessPress(bool press);
  void ProcessMove();
  void PressObject(AvatarScene& scene, bool press, engine::SceneObject& object, engine::Vector3 point);
  /// Calls with each thing under the pointer that stages let be touched.
  template <class Call>
  void ForEachHit(AvatarScene& scene, Call&& call);

  std::map<std::string, AvatarSceneInfo> stages_;  // by path
  std::string currentPath_;                        // empty: none
  std::vector<std::string> covered_;               // open stages that others took the place of, as they were opened
  std::string awaitedPath_;                        // whose download the player watches
  int autoIndex_ = 2, openings_ = 0;
  std::vector<ClickInfo> presses_;  // of the touch under way
  int fingerChanges_ = 0;
  bool isFocus_ = false;
};
