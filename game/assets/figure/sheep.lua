-- Whoever it was, it is content now.
local figures, moves = use "figures", use "moves"

return figures.Make("sheep", {
  { "body", "ball", {0.80, 0.74, 1.06}, {0, 0.66, -0.05}, "#FFF6E3" },
  { "body.wool", "ball", {0.60, 0.50, 0.60}, {0, 0.90, 0.12}, "#FFFBF0" },
  { "body.tail", "ball", {0.24, 0.24, 0.24}, {0, 0.78, -0.60}, "#FFFBF0" },
  { "head", "ball", {0.36, 0.40, 0.44}, {0, 0.92, 0.58}, "#4A3A42", joint = {0, 0.84, 0.42} },
  { "head.curls", "ball", {0.38, 0.22, 0.34}, {0, 1.10, 0.50}, "#FFF6E3" },
  { "head.ear_l", "ball", {0.24, 0.09, 0.12}, {-0.26, 0.98, 0.54}, "#5B4852", turn = {0, 0, 18} },
  { "head.ear_r", "ball", {0.24, 0.09, 0.12}, {0.26, 0.98, 0.54}, "#5B4852", turn = {0, 0, -18} },
  { "head.eye_l", "ball", {0.09, 0.11, 0.06}, {-0.10, 0.98, 0.77}, "#FFFFFF", glow = true },
  { "head.eye_r", "ball", {0.09, 0.11, 0.06}, {0.10, 0.98, 0.77}, "#FFFFFF", glow = true },
  { "leg_fl", "cylinder", {0.13, 0.42, 0.13}, {-0.20, 0.21, 0.26}, "#4A3A42" },
  { "leg_fr", "cylinder", {0.13, 0.42, 0.13}, {0.20, 0.21, 0.26}, "#4A3A42" },
  { "leg_bl", "cylinder", {0.13, 0.42, 0.13}, {-0.20, 0.21, -0.36}, "#4A3A42" },
  { "leg_br", "cylinder", {0.13, 0.42, 0.13}, {0.20, 0.21, -0.36}, "#4A3A42" },
}, moves.Gallop({ legs = {"leg_fl", "leg_fr", "leg_bl", "leg_br"}, head = "head" }, { time = 0.42, bounce = 0.14, rock = 7, thick = 0.4, heavy = 0.7 }), {
  attack = { 0.6, { 0.2, toy = { lean = 10, ahead = 0.15 }, head = { lean = 24 } } },
  skill = { 0.8, { 0.3, toy = { up = 0.5, tall = 1.05 } }, { 0.5, toy = { tall = 0.85 } } },
  cast = { 0.8, { 0.3, head = { lean = -30 } }, { 0.55, head = { lean = -24 } } },  -- it says so
})
