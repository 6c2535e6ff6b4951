-- Wider than the road likes. The toll is collected with the tongue.
local figures, moves = use "figures", use "moves"

return figures.Make("toll_toad", {
  { "body", "ball", {1.44, 0.96, 1.20}, {0, 0.56, 0}, "#7F8240" },
  { "body.belly", "ball", {1.14, 0.70, 0.60}, {0, 0.44, 0.36}, "#D9C88E" },
  { "mouth", "ball", {1.34, 0.08, 1.14}, {0, 0.73, 0.04}, "#4A3A2E" },
  { "body.lid_l", "ball", {0.36, 0.36, 0.36}, {-0.36, 1.04, 0.22}, "#7F8240" },
  { "body.lid_r", "ball", {0.36, 0.36, 0.36}, {0.36, 1.04, 0.22}, "#7F8240" },
  { "body.eye_l", "ball", {0.24, 0.22, 0.12}, {-0.36, 1.06, 0.37}, "#FFE75E", glow = true },
  { "body.eye_r", "ball", {0.24, 0.22, 0.12}, {0.36, 1.06, 0.37}, "#FFE75E", glow = true },
  { "leg_l", "ball", {0.52, 0.24, 0.62}, {-0.58, 0.12, 0.30}, "#62652F" },
  { "leg_r", "ball", {0.52, 0.24, 0.62}, {0.58, 0.12, 0.30}, "#62652F" },
  { "cap", "cylinder", {0.46, 0.16, 0.46}, {0, 1.10, -0.06}, "#3F5F8F", turn = {0, 0, 8} },
  { "cap.badge", "ball", {0.12, 0.12, 0.06}, {0, 1.12, 0.17}, "#F6BE3B" },
  { "cap.peak", "box", {0.40, 0.05, 0.26}, {0.01, 1.05, 0.22}, "#2E2433", turn = {12, 0, 8} },
  { "tongue", "ball", {0.26, 0.08, 0.40}, {0, 0.72, 0.30}, "#D97A86", joint = {0, 0.72, 0.1} },
}, moves.Hops({ legs = {"leg_l", "leg_r"}, head = "cap" }, { time = 0.44, bounce = 0.36, thick = 0.55, heavy = 1.2 }), {
  attack = { 0.8,  -- the tongue is there at 0.3
    { 0.18, toy = { lean = -10, tall = 0.9 }, mouth = { tall = 2 }, tongue = { long = 1 } },
    { 0.30, toy = { lean = 6, tall = 1.03 }, mouth = { tall = 4 }, tongue = { long = 9 }, cap = { up = 0.12, tilt = -10 } },
    { 0.42, toy = { lean = 2 }, mouth = { tall = 3 }, tongue = { long = 1 } },
  },
  skill = { 1.1,
    { 0.25, toy = { tall = 0.7 } },
    { 0.50, toy = { up = 1, ahead = 0.3, tall = 1.12, lean = -12 }, leg_l = { lift = 50 }, leg_r = { lift = 50 }, cap = { up = 0.25 } },
    { 0.68, toy = { ahead = 0.5, tall = 0.6 }, cap = { up = -0.02 } },
    { 0.82, toy = { ahead = 0.4, tall = 1.05 }, cap = { up = 0.1 } },
  },
  cast = { 1,  -- it counts on its cheeks
    { 0.3, toy = { tall = 0.88, grow = 1.12 }, cap = { up = 0.14, tilt = 12 } },
    { 0.55, toy = { tall = 0.86, grow = 1.16 }, cap = { up = 0.16, tilt = -12 } },
    { 0.7, toy = { tall = 1.06 }, mouth = { tall = 2.5 } },
  },
}, {
  bind = { Bind_Bullet = { "mouth", {0, 0.73, 0.65} } },
  outfits = {  -- the one at the bridge, with a chain of office, a purse and a better hat
    toll_master = {
      ["#7F8240"] = "#4F6E52", ["#62652F"] = "#3C5340", ["#3F5F8F"] = "#8A3B4C",
      { "cap.crown", "cylinder", {0.42, 0.34, 0.42}, {0, 1.30, -0.08}, "#8A3B4C", turn = {0, 0, 8} },
      { "cap.band", "cylinder", {0.47, 0.08, 0.47}, {0, 1.19, -0.06}, "#F6BE3B", turn = {0, 0, 8} },
      { "body.chain_l1", "capsule", {0.08, 0.39, 0.08}, {-0.20, 0.35, 0.63}, "#F6BE3B", turn = {-13, 0, 65} },
      { "body.chain_l2", "capsule", {0.08, 0.49, 0.08}, {-0.45, 0.54, 0.50}, "#F6BE3B", turn = {-46, 0, 33} },
      { "body.chain_r1", "capsule", {0.08, 0.39, 0.08}, {0.20, 0.35, 0.63}, "#F6BE3B", turn = {-13, 0, -65} },
      { "body.chain_r2", "capsule", {0.08, 0.49, 0.08}, {0.45, 0.54, 0.50}, "#F6BE3B", turn = {-46, 0, -33} },
      { "body.coin", "cylinder", {0.26, 0.06, 0.26}, {0, 0.28, 0.66}, "#FFD66B", turn = {90, 0, 0} },
      { "body.purse", "ball", {0.34, 0.40, 0.30}, {0.74, 0.40, 0.06}, "#8A5A34" },
    },
  },
})
