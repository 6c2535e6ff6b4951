-- What each quality level allows: 1 low, 2 medium, 3 high. Nothing here follows shader_lod, screen_scale, max_resolution and
-- anti_aliasing.
ConfQualityInfo = {
  keys = {1, 2, 3},

  [1] = {id = 1, shadow_quality = 1, shader_lod = 150, screen_scale = 0.7, max_resolution = 1280, load_count_per_tick = 1},
  [2] = {
    id = 2, shadow_quality = 2, shader_lod = 200, screen_scale = 0.85, max_resolution = 1600, load_count_per_tick = 2,
    distort_effect = true, anti_aliasing = 2,
  },
  [3] = {
    id = 3, shadow_quality = 3, shader_lod = 300, screen_scale = 1, max_resolution = 2048, load_count_per_tick = 4,
    screen_bloom = true, depth_of_field = true, distort_effect = true, anti_aliasing = 4,
  },
}
