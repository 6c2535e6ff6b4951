#pragma once

#include "render/post/pp_controller.h"

/// While it exists, the main controller finishes pictures by this profile, such as in a scene with a mood of its own.
class PPPHolder final : public engine::Component {
 public:
  engine::Ptr<PPController> ppc;  // none: the main one
  engine::Ptr<PostProcessProfile> ppp;

  void Set() {
    if (!ppc) ppc = PPController::GetMain();
    if (ppc) ppc->SetPPProfile(ppp.get());
  }
  void Unset() {
    if (ppc) ppc->SetPPProfile(nullptr);
    ppc = nullptr;
  }

  void OnEnable() override { Set(); }
  void OnDestroy() override { Unset(); }

  static void Fields(auto& self, auto&& field) {
    field("ppc", self.ppc);
    field("ppp", self.ppp);
  }
};
