#pragma once

#include <string>

namespace Game::Logic::CountMasterNew {

/// A door or a trap of a checkpoint, as ConfOrgan describes it. Scripts get it with event 536.
struct SDoorData {
  static constexpr bool kWhole = true;  // see core/record_value.h

  /// What it does, as far as the runners' figures are concerned.
  enum Kind { AddsHero = 5, ChangesStrength = 6, BringsHero = 7, Lasting = 8 };

  int m_key = 0;           // its ConfOrgan id
  int m_monster_type = 0;  // a Kind
  int m_model_id = 0;
  bool m_IsSingle = false;  // alone, in the middle of the road
  int trap_hurt = 0;
  int count1 = 0, num1 = 0;  // what a door does to the runners, and how much
  int addhero_id = 0;
  float distancex = 0, distancey = 0, distancez = 0;  // units to each side where it works
  std::string playAnimation, hitEff;
  bool m_left = false;
  std::string m_path;    // of its model
  int m_door_index = 0;  // of the checkpoint, from 1 on
  int realindex = 0;     // the same from 0 on

  friend bool operator==(const SDoorData&, const SDoorData&) = default;
  static void Fields(auto& self, auto&& field) {
    field("m_key", self.m_key);
    field("m_monster_type", self.m_monster_type);
    field("m_model_id", self.m_model_id);
    field("m_IsSingle", self.m_IsSingle);
    field("trap_hurt", self.trap_hurt);
    field("count1", self.count1);
    field("num1", self.num1);
    field("addhero_id", self.addhero_id);
    field("distancex", self.distancex);
    field("distancey", self.distancey);
    field("distancez", self.distancez);
    field("playAnimation", self.playAnimation);
    field("hitEff", self.hitEff);
    field("m_left", self.m_left);
    field("m_path", self.m_path);
    field("m_door_index", self.m_door_index);
    field("realindex", self.realindex);
  }
};

}  // namespace Game::Logic::CountMasterNew
