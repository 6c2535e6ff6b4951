#pragma once

#include <vector>

#include "common/state/quality_levels.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"

/// The details of a scene that low quality leaves out.
class LODCtrl final : public engine::Component {
 public:
  /// Switches the scene's details, if it has some.
  static void SetActive(bool on);

  void OnStart() override { instance_ = this; }

 private:
  static inline engine::Ptr<LODCtrl> instance_;
};

enum class GraphicLODType { High, Medium, Low };

/// Hides its object when it starts on a lower level.
class LODSwitch final : public engine::Component {
 public:
  GraphicLODType Lod = GraphicLODType::High;

  void OnStart() override;

  static void Fields(auto& self, auto&& field) { field("Lod", self.Lod); }
};

/// How much detail shaders show; they find it as "_MaximumLod".
class LODSystem final : public engine::Component {
 public:
  enum class Quality { Beautful, Hight, Medium, Low, VeryLow };

  Quality QualityType = Quality::Beautful;

  /// `Beautful` leaves all as it is.
  static void SwitchTo(Quality quality);
  static void SwitchTo(engine::Material* material, Quality quality);

  static void Fields(auto& self, auto&& field) { field("QualityType", self.QualityType); }
};

class LODSwitcher final : public engine::Component {};

/// Switches the detail and the light model of the shaders, from the camera that it stands on.
class LODAndBRDFController final : public engine::Component {
 public:
  enum class LODMode { UNKOWN = -1, LOD_600 = 0, LOD_300 = 1, LOD_150 = 2 };
  enum class BRDFLevel { UNKOWN = -1, AUTO = 0, LEVEL_1 = 1, LEVEL_2 = 2, LEVEL_3 = 3, LEVEL_4 = 4 };
  enum class Resolution { UNKOWN = -1, DEFAULT = 0, TFREE_QUARTER = 1 };

  LODMode lodMode = LODMode::UNKOWN;
  BRDFLevel brdfLevel = BRDFLevel::UNKOWN;
  Resolution resolution = Resolution::UNKOWN;
  bool enableCameraDepth = true;

  void SetBRDFLevel(BRDFLevel level) { brdfLevel = level; }
  void SetBRDFAuto() { brdfLevel = BRDFLevel::AUTO; }
  void SetBRDF1() { brdfLevel = BRDFLevel::LEVEL_1; }
  void SetBRDF2() { brdfLevel = BRDFLevel::LEVEL_2; }
  void SetBRDF3() { brdfLevel = BRDFLevel::LEVEL_3; }
  void SetBRDF4() { brdfLevel = BRDFLevel::LEVEL_4; }
  void SetLOD600() { lodMode = LODMode::LOD_600; }
  void SetLOD300() { lodMode = LODMode::LOD_300; }
  void SetLOD150() { lodMode = LODMode::LOD_150; }
  void EnableCameraDepth() { enableCameraDepth = true; }
  void DisableCameraDepth() { enableCameraDepth = false; }
  void EnableWeather();
  void DisableWeather();
  /// Applies mode and level anew in the next frame.
  void OnEnterScene();
  /// Whether its camera is to keep how far all is.
  bool cameraDepth() const { return cameraDepth_; }

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("lodMode", self.lodMode);
    field("brdfLevel", self.brdfLevel);
    field("resolution", self.resolution);
    field("enableCameraDepth", self.enableCameraDepth);
  }

 private:
  void ApplyLod();

  LODMode appliedLod_ = LODMode::UNKOWN;
  BRDFLevel appliedBrdf_ = BRDFLevel::UNKOWN;
  bool cameraDepth_ = false;
};

/// Shows some objects only from a quality level on.
class AutoHideByQuality final : public engine::Component {
 public:
  QualityLevelType minQulity = QualityLevelType::Medium;
  std::vector<engine::Ptr<engine::SceneObject>> objList;

  void Check() const;
  static void CheckAll();

  void OnStart() override;
  void OnEnable() override { Check(); }
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("minQulity", self.minQulity);
    field("objList", self.objList);
  }

 private:
  static inline std::vector<engine::Ptr<AutoHideByQuality>> all_;
};
