-- A ball with twigs. It gets about by jumping, if it must.
local figures, moves = use "figures", use "moves"

return figures.Make("mossling", {
  { "body", "ball", {0.86, 0.78, 0.80}, {0, 0.46, 0}, "#4F6B3A" },
  { "body.belly", "ball", {0.60, 0.50, 0.40}, {0, 0.36, 0.26}, "#8E9E5A" },
  { "body.eye_l", "ball", {0.15, 0.17, 0.08}, {-0.16, 0.60, 0.36}, "#FFE75E", glow = true },
  { "body.eye_r", "ball", {0.15, 0.17, 0.08}, {0.16, 0.60, 0.36}, "#FFE75E", glow = true },
  { "leg_l", "ball", {0.28, 0.18, 0.34}, {-0.20, 0.09, 0.10}, "#6B5138" },
  { "leg_r", "ball", {0.28, 0.18, 0.34}, {0.20, 0.09, 0.10}, "#6B5138" },
  { "twigs", "cone", {0.10, 0.46, 0.10}, {-0.26, 0.96, 0}, "#6B5138", turn = {0, 0, 24}, joint = {0, 0.7, 0} },
  { "twigs.short", "cone", {0.10, 0.36, 0.10}, {0.14, 0.98, -0.05}, "#6B5138", turn = {0, 0, -14} },
  { "twigs.mushroom", "cylinder", {0.10, 0.20, 0.10}, {0.30, 0.84, 0.05}, "#F3E3C7", turn = {0, 0, -24} },
  { "twigs.cap", "cone", {0.32, 0.20, 0.32}, {0.36, 0.98, 0.05}, "#C9433F", turn = {0, 0, -24} },
}, moves.Hops({ legs = {"leg_l", "leg_r"}, head = "twigs" }, { time = 0.34, bounce = 0.34, rock = 6, thick = 0.4, heavy = 0.9 }), {
  attack = { 0.8,  -- it sits down, on somebody, at 0.4
    { 0.12, toy = { tall = 0.72 } },
    { 0.27, toy = { up = 0.85, ahead = 0.4, tall = 1.14 }, leg_l = { lift = 60 }, leg_r = { lift = 60 }, twigs = { lean = 10 } },
    { 0.40, toy = { ahead = 0.6, tall = 0.58 }, twigs = { up = -0.05 } },
    { 0.52, toy = { ahead = 0.55, tall = 1.06 } },
  },
  skill = { 1,
    { 0.2, toy = { tall = 0.7 } },
    { 0.42, toy = { up = 1.2, tall = 1.2, twist = 180 }, leg_l = { lift = 60 }, leg_r = { lift = 60 } },
    { 0.6, toy = { tall = 0.5, twist = 360 } },
    { 0.75, toy = { tall = 1.08, twist = 360 } },
    { 1, toy = { twist = 360 } },
  },
  cast = { 0.9,  -- it shakes itself
    { 0.15, toy = { twist = 22, tall = 0.94 }, twigs = { twist = 16 } }, { 0.3, toy = { twist = -22 }, twigs = { twist = -16 } },
    { 0.45, toy = { twist = 22, tall = 1.04 }, twigs = { twist = 16 } }, { 0.6, toy = { twist = -16 }, twigs = { twist = -12 } },
  },
})
