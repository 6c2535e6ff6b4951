#pragma once

#include <memory>

#include "showcase/avatar_scene.h"

namespace Game::Common {

/// A stage that panels show as a picture. Either its eye draws all of it into one picture, or (`multiRT`) each hero has
/// a place, an eye and a picture of their own: a slot. Those who show the same hero in the same size share one; the
/// memory of a picture that nobody needs goes back after some frames.
class RenderTextureAvatarScene final : public AvatarScene {
 public:
  using User = engine::Component;  // who shows a picture
  using Users = std::vector<Ptr<User>>;

  /// A slot.
  struct APInfo {
    Ptr<Transform> place;
    Ptr<engine::Camera> cam;
    std::unique_ptr<engine::Texture> picture;
    int avatarID = -1;      // whom it shows
    Users allRef, openRef;  // the latter want to see it now
    int hideFrameNum = -1;  // when it was given up; none: it is in use, or has no memory

    void AddRef(User& refObj) { Add(allRef, refObj); }
    void AddOpenRef(User& refObj) { Add(openRef, refObj); }
    /// Whether others remain.
    bool RemoveRef(const User& refObj);
    bool RemoveOpenRef(const User& refObj);
    int GetAllRefCount();
    bool IsAvatarIDValid() const { return avatarID >= 0; }
    /// Gives the memory of the picture back after some frames, since nobody is shown any more.
    void PrepareReleaseRT();
    void ReleaseRT();

   private:
    static void Add(Users& users, User& user);
  };

  /// Says which eye sees a place; without it, the first one below.
  struct SlotEye {
    Ptr<engine::Camera> cam;

    static void Fields(auto& self, auto&& field) { field("cam", self.cam); }
  };
  std::vector<SlotEye> apInfoList;  // by place

  std::string attachEffectName;  // that users may hang on a place
  bool multiRT = false;
  int maxAvatarNum = 10;          // slots
  Ptr<Transform> avatarPosTmpl;   // the slot that others are copied from, ...
  Vector3 avatarPosGap{3, 0, 0};  // ... each so far from the last
  Ptr<Transform> avatarLight;     // on while some slot is seen

  /// Sizes are pixels; the last picture is gone.
  engine::Texture& CreateRenderTexture(int width, int height);

  struct Reserved {
    int slot = -1;          // none is free
    User* first = nullptr;  // who shares it already
  };
  /// Reserves a slot. `bOpen` says that the user can be seen.
  Reserved CreateRenderTexture_Multi(int width, int height, int avatarID, User& refObj, bool bOpen);
  /// Null for a slot that is not there.
  APInfo* GetCamByIndex(int i) const;
  void ShowAvatarPos(int i, User& refObj);
  /// Gives the user's slot up. True when no slot is in use any more.
  bool HideAvatarPos(int i, User& refObj);
  void ShowCam(int i, bool show, User& refObj);

  void OnCreate() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("attachEffectName", self.attachEffectName);
    field("multiRT", self.multiRT);
    field("maxAvatarNum", self.maxAvatarNum);
    field("avatarPosTmpl", self.avatarPosTmpl);
    field("avatarPosGap", self.avatarPosGap);
    field("avatarLight", self.avatarLight);
    field("apInfoList", self.apInfoList);
  }

 private:
  APInfo& AddSlot();
  static void Fit(APInfo& slot, int width, int height);
  void CheckLight();

  std::unique_ptr<engine::Texture> picture_;
  std::vector<std::unique_ptr<APInfo>> slots_;
};

}  // namespace Game::Common
