#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine::UI {
class Label;
}

class LODAndBRDFController;
class ShadowRender;

namespace Game::Common {

/// Shows testers the frame rate in the label beside it, or all that is known of the device. Its other operations are
/// for buttons.
class ShowFPS : public engine::Component {
 public:
  engine::Ptr<ShadowRender> shadowRender;  // whose state is shown as well, if there is one
  engine::Ptr<LODAndBRDFController> lodAndBRDF;
  bool FpsOnly = true;
  int widthOriginal = 0, heightOriginal = 0;  // of the screen when this was made

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  /// Returns what testers send in with their reports: the device, its grades and the screen, one fact a line.
  static std::string GetEquipString();

  /// Changes the resolution; the screen keeps its shape.
  void SetWidth(int width) const;
  void Set1600() const { SetWidth(1600); }
  void Set1520() const { SetWidth(1520); }
  void Set1440() const { SetWidth(1440); }
  void Set1360() const { SetWidth(1360); }
  void Set1280() const { SetWidth(1280); }
  void SetHigh() const;
  void SetMedium() const;
  void SetLow() const;

  static void Fields(auto& self, auto&& field) {
    field("shadowRender", self.shadowRender);
    field("lodAndBRDF", self.lodAndBRDF);
    field("FpsOnly", self.FpsOnly);
  }

 private:
  engine::Ptr<engine::UI::Label> text_;
};

}  // namespace Game::Common
