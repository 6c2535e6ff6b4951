#pragma once

#include "script/config/sheet_row.h"

/// Attributes, qualities, texts and restrictions.
namespace Game::Config {

/// The defaults of one property.
class ConfProperty : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<int, "valueid"> valueid{this};            // id of the property whose base value this row sets
  Column<float, "valueinit"> valueinit{this};      // default base value of that property
  Column<int, "percentid"> percentid{this};        // id of the property's percentage counterpart
  Column<float, "percentinit"> percentinit{this};  // default base value of the percentage counterpart
  Column<float, "is_showinpanel"> is_showinpanel{this};
};

/// The settings of one graphics quality level.
class ConfQualityInfo : public PBIEntitySheet {
 public:
  Column<float, "static_object_layer_clip_distance"> static_object_layer_clip_distance{this};
  Column<float, "dynamic_object_layer_clip_distance"> dynamic_object_layer_clip_distance{this};
  Column<float, "static_effect_layer_cull_distance"> static_effect_layer_cull_distance{this};
  Column<float, "player_layer_cull_distance"> player_layer_cull_distance{this};    // cull distance of the player layer
  Column<float, "monster_layer_cull_distance"> monster_layer_cull_distance{this};  // cull distance of the monster layer
  Column<int, "shadow_quality"> shadow_quality{this};
  Column<int, "shader_lod"> shader_lod{this};                    // shader level of detail
  Column<bool, "screen_bloom"> screen_bloom{this};               // true: full-screen bloom is on
  Column<bool, "depth_of_field"> depth_of_field{this};           // true: depth of field is on
  Column<bool, "distort_effect"> distort_effect{this};           // true: distortion effects are on
  Column<int, "anti_aliasing"> anti_aliasing{this};              // anti-aliasing setting
  Column<float, "screen_scale"> screen_scale{this};              // scale of the rendering resolution
  Column<int, "max_resolution"> max_resolution{this};            // largest rendering resolution
  Column<int, "max_ppi"> max_ppi{this};                          // largest pixel density
  Column<int, "load_count_per_tick"> load_count_per_tick{this};  // how many loads may run in one tick
};

/// One signature level.
class ConfSignatureLevel : public PBIEntitySheet {
 public:
  Column<int, "display_level_rgb"> display_level_rgb{this};
  Column<int, "display_level_bw"> display_level_bw{this};
};

/// One text.
class ConfText : public PBIEntitySheet {
 public:
  Column<std::string, "text"> text{this};  // the text, passed through the international text formatter by its reader
};

/// One restriction of the peak-arena mode.
class ConfWorldArenaForbid : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<std::string, "type"> type{this};    // kind of restriction, a text
  Column<std::string, "param"> param{this};  // parameter of the restriction
};

}  // namespace Game::Config
