#pragma once

#include <string>
#include <vector>

#include "engine/graphics/renderer.h"

/// How a material appears and goes again.
class MaterialFadeData final : public engine::Object {
 public:
  engine::Ptr<engine::Material> matFade;    // AddMaterialFade shows a copy of it
  std::string propFade = "_DissolveValue";  // the number that is driven
  float propScale = 1;                      // its greatest value
  std::string colorFadeName;                // the colour that MaterialFade drives; may be empty
  engine::Color colorLow{0, 0, 0, 0}, colorHigh{1, 1, 1, 1};
  float totalTime = 1, fadeInTime = 0.3f, fadeOutTime = 0;  // seconds
  bool flip01 = true;                                       // the number falls while the material comes
  std::string srcTex, dstTex;                               // the model's own picture goes from one to the other
  bool removeSrcMat = false;                                // the model's own materials are gone meanwhile

  /// Returns how much of the fade shows after so many seconds; none once it is over.
  std::optional<float> RatioAt(float seconds) const;
  /// Returns the number for such a share.
  float ValueAt(float ratio) const { return propScale * (flip01 ? 1 - ratio : ratio); }

  static void Fields(auto& self, auto&& field) {
    field("matFade", self.matFade);
    field("propFade", self.propFade);
    field("propScale", self.propScale);
    field("colorFadeName", self.colorFadeName);
    field("colorLow", self.colorLow);
    field("colorHigh", self.colorHigh);
    field("totalTime", self.totalTime);
    field("fadeInTime", self.fadeInTime);
    field("fadeOutTime", self.fadeOutTime);
    field("flip01", self.flip01);
    field("srcTex", self.srcTex);
    field("dstTex", self.dstTex);
    field("removeSrcMat", self.removeSrcMat);
  }
};

/// Puts one more material on a renderer for a while, such as one that dissolves.
class AddMaterialFade final : public engine::Component {
 public:
  engine::Ptr<MaterialFadeData> data;

  /// Ignored while a fade runs.
  void StartFade(engine::Renderer* r, MaterialFadeData* data);
  /// Ends the fade at once.
  void Restore();
  void OnUpdate() override;
  void OnDestroy() override { Restore(); }

  static void Fields(auto& self, auto&& field) { field("data", self.data); }

 private:
  void End();
  void Show(float ratio);

  engine::Ptr<engine::Renderer> renderer_;
  std::unique_ptr<engine::Material> added_;
  std::vector<engine::Ptr<engine::Material>> own_;  // of the renderer, while they are off
  float start_ = 0;
};

/// Drives a number and a colour of a material that is there.
class MaterialFade final : public engine::Component {
 public:
  engine::Ptr<MaterialFadeData> data;

  /// Ignored while a fade runs.
  void StartFade(engine::Material* mat, MaterialFadeData* data);
  /// Ends the fade at once.
  void Restore();
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("data", self.data); }

 private:
  void End();
  void Show(float ratio);

  engine::Ptr<engine::Material> material_;
  float start_ = 0;
};
