#pragma once

#include "render/post/post_process_layer.h"
#include "render/post/post_process_volume.h"

/// Decides whether the pictures of the camera beside it are finished. The main one makes and removes what does it; all
/// others switch what the scene has placed on their objects.
class PPController final : public engine::Component {
 public:
  bool isMain = false;
  engine::Ptr<PostProcessProfile> ppp;
  engine::Ptr<PostProcessResources> resources;

  /// Reaches disabled ones, too.
  static void EnableAll(bool bEnable, bool bEnableFXAA);
  /// Returns the first that is main, or null.
  static PPController* GetMain();

  void EnablePP(bool bEnable, bool bEnableFXAA);
  void EnablePP_CompOnly(bool bEnable);
  void EnablePP_PPLOnly(bool bEnable);
  void EnablePP_PPVOnly(bool bEnable);
  void Enabel_StopNAN(bool b);
  void Enabel_IsGlobal(bool b);
  /// Null when there is none.
  PostProcessLayer* CachePPLayer();
  PostProcessVolume* CachePPVolume();
  /// None clears it.
  void SetPPProfile(PostProcessProfile* profile);

  // Of the main one: make what finishes pictures, unless it is there or nobody wants it, and remove it.
  void CreatePP();
  void DestroyPP();
  // In the list of all.
  void Register();
  void Unregister();

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  void OnDestroy() override { Unregister(); }

  static void Fields(auto& self, auto&& field) {
    field("isMain", self.isMain);
    field("ppp", self.ppp);
    field("resources", self.resources);
  }

 private:
  /// Until the end of the frame, one that was destroyed may stand before its successor.
  template <class T>
  T* Newest() const {
    T* newest = nullptr;
    for (const auto& each : object().components()) {
      if (auto* const found = dynamic_cast<T*>(each.get())) newest = found;
    }
    return newest;
  }

  static inline std::vector<engine::Ptr<PPController>> all_;  // enabled at least once, in that order
  bool bEnablePP_ = false;
  engine::Ptr<PostProcessLayer> pplayer_;
  engine::Ptr<PostProcessLayer> going_;  // at the end of this frame
  engine::Ptr<PostProcessVolume> ppvolume_;
};
