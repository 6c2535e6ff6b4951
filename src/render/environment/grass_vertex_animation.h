#pragma once

#include "engine/graphics/renderer.h"
#include "engine/physics/physics.h"

/// Grass bends when somebody walks into its trigger, and rises again: "_Wight" of its material is how far, "_Speed" how
/// it swings.
class GrassVertexAnimation final : public engine::Component, public engine::ContactListener {
 public:
  int renderq = 0;                          // added to the material's queue
  float minstrength = 5, maxstrength = 15;  // one of them is drawn each time
  float minspeed = 2, maxspeed = -2;
  float starttime = 0.2f, endtime = 3;  // seconds down and up again

  void OnStart() override;
  void OnContact(const engine::Contact& contact) override;

  static void Fields(auto& self, auto&& field) {
    field("renderq", self.renderq);
    field("minstrength", self.minstrength);
    field("maxstrength", self.maxstrength);
    field("minspeed", self.minspeed);
    field("maxspeed", self.maxspeed);
    field("starttime", self.starttime);
    field("endtime", self.endtime);
  }

 private:
  engine::Routine Bend();

  engine::Ptr<engine::Renderer> render_;
  engine::Ptr<engine::Material> sharedmaterial_;
  float sharestr_ = 0, sharespeed_ = 0;  // the shared material's
  float str_ = 0, movespeed_ = 0;        // of this time
  float timer_ = 0;                      // of all bends that are under way
};
