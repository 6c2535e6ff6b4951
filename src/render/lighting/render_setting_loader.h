#pragma once

#include <vector>

#include "engine/graphics/render_settings.h"

/// A set of render settings, in groups that count one by one.
class RenderSettingLoaderData : public engine::Component {
 public:
  bool sky = true, ambient = true, other = true, lightmap = true;
  engine::RenderSettings settings;

  /// Takes over the settings in force.
  static void GetRenderSettings(RenderSettingLoaderData& cache);
  static void ApplyRenderSettings(const RenderSettingLoaderData& cache, bool replaceSkyBox);

  static void Fields(auto& self, auto&& field) {
    field("sky", self.sky);
    field("ambient", self.ambient);
    field("other", self.other);
    field("lightmap", self.lightmap);
    engine::RenderSettings::Fields(self.settings, field);
  }
};

/// Its settings are in force while it is enabled, such as those of a hall in which heroes are shown. Afterwards come
/// those before, or the scene's own.
class RenderSettingLoader final : public RenderSettingLoaderData {
 public:
  bool closeSceneLight = false;  // the scene's lamp is off meanwhile
  bool overScene = false;        // stands over another set, and leaves the sky as it is
  int weight = 0;                // of two that stand over others, the heavier one counts

  static inline engine::Ptr<RenderSettingLoader> dftData;  // the scene's own

  void Save() { GetRenderSettings(*this); }
  void Apply() const;

  static void Clear() { enabled_.clear(); }
  static void AddData(RenderSettingLoader& loader);
  /// Notes what a new scene has brought.
  static void SaveDefault();
  static void ApplyDefault();
  static void SetSceneLightActive(bool on);
  /// The scene's lamp, also while it is off.
  static engine::SceneObject* sceneLight() { return sceneLight_.get(); }
  /// Changes what belongs to the scene, such as by the time of day: one sees it now, or when the scene is seen again.
  template <class Change>
  static void ChangeScene(Change&& change) {
    if (dftData) change(dftData->settings);
    if (enabled_.empty()) change(engine::RenderSettings::current());
  }
  static RenderSettingLoader* currentSetting() { return current_.get(); }
  static RenderSettingLoader* lastSetting() { return last_.get(); }

  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    RenderSettingLoaderData::Fields(self, field);
    field("closeSceneLight", self.closeSceneLight);
    field("overScene", self.overScene);
    field("weight", self.weight);
  }

 private:
  static inline std::vector<engine::Ptr<RenderSettingLoader>> enabled_;  // without the default
  static inline engine::Ptr<RenderSettingLoader> current_, last_;
  static inline engine::Ptr<engine::SceneObject> sceneLight_;
};
