-- A T: nobody told him that the harvest is in. He stands on one pole and leans into everything.
local figures, moves = use "figures", use "moves"

return figures.Make("strawjack", {
  { "pole", "cylinder", {0.12, 1.30, 0.12}, {0, 0.65, 0}, "#6B5138" },
  { "coat", "cone", {0.92, 1.10, 0.56}, {0, 1.02, 0}, "#5C6470" },
  { "arms", "capsule", {0.20, 1.80, 0.20}, {0, 1.36, 0}, "#5C6470", turn = {0, 0, 86}, joint = {0, 1.36, 0} },
  { "arms.hand_l", "cone", {0.30, 0.40, 0.22}, {-0.98, 1.43, 0}, "#D9B45A", turn = {0, 0, -94} },
  { "arms.hand_r", "cone", {0.30, 0.40, 0.22}, {0.98, 1.29, 0}, "#D9B45A", turn = {0, 0, 86} },
  { "head", "ball", {0.54, 0.56, 0.50}, {0, 1.74, 0.02}, "#D9B98A" },
  { "head.eye_l", "box", {0.13, 0.13, 0.06}, {-0.12, 1.78, 0.25}, "#FFE75E", turn = {0, 0, 45}, glow = true },
  { "head.eye_r", "box", {0.13, 0.13, 0.06}, {0.12, 1.78, 0.25}, "#FFE75E", turn = {0, 0, 45}, glow = true },
  { "head.brim", "cylinder", {0.98, 0.06, 0.90}, {0, 1.94, 0}, "#8A5A34", turn = {-6, 0, -8} },
  { "head.hat", "cone", {0.56, 0.66, 0.56}, {0.04, 2.26, -0.03}, "#8A5A34", turn = {-10, 0, -12} },
  { "coat.patch", "box", {0.20, 0.20, 0.04}, {0.10, 0.96, 0.25}, "#C9433F", turn = {-14, 0, 10} },
}, moves.Hops({ head = "head" }, { time = 0.3, bounce = 0.3, rock = 9, thick = 0.25, heavy = 1 }), {
  attack = { 0.6,  -- straw flies at 0.3
    { 0.16, toy = { lean = -12 }, arms = { twist = 70 }, head = { twist = -10 } },
    { 0.30, toy = { lean = 14 }, arms = { twist = -60 }, head = { twist = 6 } },
    { 0.40, toy = { lean = 8 }, arms = { twist = -50 } },
  },
  skill = { 1,  -- all around
    { 0.2, arms = { twist = 40 }, toy = { tall = 0.92 } },
    { 0.45, arms = { twist = -220 }, toy = { up = 0.3 } },
    { 0.75, arms = { twist = -540 }, toy = { up = 0.2 } },
    { 1, arms = { twist = -720 } },
  },
  cast = { 1,  -- he looks for the farmer
    { 0.25, head = { twist = 50 }, arms = { tilt = 8 } }, { 0.5, head = { twist = -50 }, arms = { tilt = -8 } },
    { 0.75, head = { lean = 20 }, arms = { tilt = 0 } },
  },
}, {
  bind = {
    Bind_R_Hand = { "arms", {1.1, 1.28, 0} }, Bind_L_Hand = { "arms", {-1.1, 1.44, 0} }, Bind_Bullet = { "arms", {1.1, 1.28, 0} },
  },
  outfits = {  -- the one at the mill: a crown of wheat, a cloak that was a flour sack, and a crow who stays
    harvest_king = {
      ["#5C6470"] = "#8A3B4C", ["#8A5A34"] = "#B98A2E", ["#C9433F"] = "#FFF6E3",
      { "head.ear_1", "cone", {0.14, 0.46, 0.10}, {-0.30, 2.14, 0.16}, "#F6BE3B", turn = {16, 0, 22} },
      { "head.ear_2", "cone", {0.14, 0.52, 0.10}, {-0.02, 2.18, 0.28}, "#F6BE3B", turn = {20, 0, 0} },
      { "head.ear_3", "cone", {0.14, 0.46, 0.10}, {0.28, 2.10, 0.18}, "#F6BE3B", turn = {16, 0, -22} },
      { "coat.sack", "cone", {1.10, 1.00, 0.40}, {0, 0.98, -0.20}, "#EADCC0" },
      { "arms.crow", "ball", {0.22, 0.26, 0.34}, {-0.70, 1.56, 0}, "#2E2433" },
      { "arms.beak", "cone", {0.09, 0.18, 0.09}, {-0.70, 1.60, 0.22}, "#F6BE3B", turn = {90, 0, 0} },
    },
  },
})
