-- The heroes walk along the old road, and somebody sits on it.
local land = use "scene/land"
local Put = land.Put

math.randomseed(4)
local scene = {
  land.Day({0, 0, 6}, 22, 0.019),
  land.Eye({0.4, 5, -14}, 13.8, 0, 36),
  Object "victorypose" { position = {0, 0, 0}, rotation = {0, 180, 0} },  -- the winners look at the player
  Put("terrain/lamp", -7.2, 2.5, 180), Put("terrain/lamp", 0.8, 2.5, 180), Put("terrain/lamp", 8.8, 2.5, 180),
  Put("terrain/rock", 4.2, 3.6, 20, 0.8), Put("terrain/rock", -4.6, -3.4, 80, 0.6),
  Put("terrain/arch", 4.9, 9.5, 14, 0.95),

  Put("figure/brannor", -1.4, -0.1, 98), Put("figure/sirelle", -4.1, 0.9, 90), Put("figure/ulm", -5.2, -0.8, 96),
  Put("figure/wolf", -2.7, -1.1, 92),
  Put("figure/mossling", 1.9, -0.9, 250), Put("figure/thorn_boar", 2.4, 0.7, 262, 1.05),
  Put("figure/mossling", 4, -1.2, 255, 0.9), Put("figure/toll_toad", 5.7, 0.3, 245, 0.95),
}
land.Add(scene, land.Road(-32, 36))
land.Add(scene, land.Forest(-26, 30, 6.5, 24, 120, 0.3, function(x, z) return x > 1.6 and x < 8.4 and z < 11.5 end))
return Object "old_road"(scene)
