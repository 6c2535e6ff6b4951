-- Low and long, with a burning tail. He is never quite still.
local figures, moves = use "figures", use "moves"

local bite = { 0.5,  -- at 0.2
  { 0.10, toy = { ahead = -0.15, lean = 8, tall = 0.9 }, head = { lean = -20 } },
  { 0.20, toy = { ahead = 0.5, up = 0.2, lean = -14 }, head = { lean = 34, ahead = 0.1 }, leg_fl = { lift = 50 }, leg_fr = { lift = 60 } },
  { 0.28, toy = { ahead = 0.42, up = 0.04 }, head = { lean = 20, twist = 22 }, leg_fl = { lift = 10 }, leg_fr = { lift = 10 } },
}

return figures.Make("wolf", {
  { "body", "capsule", {0.50, 1.20, 0.50}, {0, 0.68, -0.05}, "#5A3A44", turn = {90, 0, 0} },
  { "body.mane", "ball", {0.74, 0.78, 0.62}, {0, 0.78, 0.36}, "#E8622A" },
  { "head", "ball", {0.48, 0.44, 0.48}, {0, 1.00, 0.66}, "#5A3A44", joint = {0, 0.88, 0.44} },
  { "head.snout", "capsule", {0.20, 0.42, 0.20}, {0, 0.94, 0.90}, "#F3E3C7", turn = {84, 0, 0} },
  { "head.ear_l", "cone", {0.18, 0.34, 0.14}, {-0.15, 1.28, 0.60}, "#E8622A", turn = {0, 0, 10} },
  { "head.ear_r", "cone", {0.18, 0.34, 0.14}, {0.15, 1.28, 0.60}, "#E8622A", turn = {0, 0, -10} },
  { "leg_fl", "capsule", {0.18, 0.58, 0.18}, {-0.19, 0.29, 0.36}, "#43303C" },
  { "leg_fr", "capsule", {0.18, 0.58, 0.18}, {0.19, 0.29, 0.36}, "#43303C" },
  { "leg_bl", "capsule", {0.18, 0.58, 0.18}, {-0.17, 0.29, -0.46}, "#43303C" },
  { "leg_br", "capsule", {0.18, 0.58, 0.18}, {0.17, 0.29, -0.46}, "#43303C" },
  { "tail", "cone", {0.34, 0.78, 0.34}, {0, 1.02, -0.82}, "#FF8A2B", turn = {-42, 0, 0}, glow = true, joint = {0, 0.76, -0.6} },
  { "head.eyes", "box", {0.33, 0.06, 0.10}, {0, 1.07, 0.81}, "#FFE08A", glow = true },
}, moves.Gallop({ legs = {"leg_fl", "leg_fr", "leg_bl", "leg_br"}, head = "head", tail = "tail" }, {
  time = 0.42, bounce = 0.2, rock = 12, thick = 0.3, heavy = 0.8,
}), {
  stand = { 1.4, loop = true,
    { 0.35, toy = { tall = 1.02 }, tail = { tilt = 16 }, head = { lean = 3 } },
    { 0.7, toy = { tall = 1 }, tail = { tilt = 0 }, head = { twist = 6 } },
    { 1.05, toy = { tall = 1.02 }, tail = { tilt = -16 }, head = { lean = 3 } },
  },
  attack = bite, again = bite,  -- one goes over into the other
  skill = { 0.7,  -- once more at 0.2, with everything he has
    { 0.10, toy = { ahead = -0.2, lean = 12, tall = 0.86 }, head = { lean = -26 }, tail = { lean = 20 } },
    { 0.20, toy = { ahead = 0.8, up = 0.4, lean = -24 }, head = { lean = 42, ahead = 0.1 }, leg_fl = { lift = 70 }, leg_fr = { lift = 70 } },
    { 0.34, toy = { ahead = 0.6, tall = 0.88, twist = 14 }, head = { lean = 14, twist = 26 } },
    { 0.46, toy = { ahead = 0.5, twist = -14 }, head = { lean = 10, twist = -26 } },
  },
  cast = { 1.2,  -- he tells the moon
    { 0.3, toy = { lean = -12 }, head = { lean = -50 }, tail = { lean = -20 }, leg_fl = { lift = -12 }, leg_fr = { lift = -12 } },
    { 0.6, toy = { lean = -14 }, head = { lean = -56, tilt = 5 }, tail = { lean = -24 }, leg_fl = { lift = -14 }, leg_fr = { lift = -14 } },
    { 0.9, toy = { lean = -12 }, head = { lean = -50, tilt = -5 }, tail = { lean = -20 }, leg_fl = { lift = -12 }, leg_fr = { lift = -12 } },
  },
}, {
  bind = { Bind_Bullet = { "head", {0, 0.94, 1.1} }, Bind_R_Weapon = { "head", {0, 0.94, 1.1} }, Bind_Wing = { "tail", {0, 1.3, -1.1} } },
  outfits = {  -- for the first snow
    wolf_frost = { ["#5A3A44"] = "#5B7296", ["#E8622A"] = "#DCEBF5", ["#43303C"] = "#435577", ["#FF8A2B"] = "#8FDDF5", ["#FFE08A"] = "#C8F4FF" },
    -- Whom children have painted.
    wolf_paint = { ["#5A3A44"] = "#3F6E8A", ["#E8622A"] = "#F4C542", ["#43303C"] = "#2C4F66", ["#FF8A2B"] = "#F27FA0", ["#FFE08A"] = "#FFF6E3" },
    -- From the cave: tusks, thorns, and a cap for the night.
    wolf_grandfather = {
      ["#5A3A44"] = "#5D4A70", ["#E8622A"] = "#C9749C", ["#43303C"] = "#46375A",
      { "head.cap", "cone", {0.46, 0.58, 0.44}, {0.02, 1.38, 0.56}, "#3F7FBF", turn = {-26, 0, -8} },
      { "head.band", "cylinder", {0.48, 0.12, 0.46}, {0, 1.18, 0.63}, "#FFF6E3", turn = {-20, 0, -4} },
      { "head.bobble", "ball", {0.20, 0.20, 0.20}, {0.06, 1.66, 0.42}, "#FFF6E3" },
      { "head.tusk_l", "cone", {0.11, 0.36, 0.11}, {-0.16, 1.00, 1.00}, "#FFF6E3", turn = {14, 0, 18} },
      { "head.tusk_r", "cone", {0.11, 0.36, 0.11}, {0.16, 1.00, 1.00}, "#FFF6E3", turn = {14, 0, -18} },
      { "body.thorn_1", "cone", {0.20, 0.44, 0.20}, {0, 1.08, 0.02}, "#D8D2DC", turn = {-24, 0, 0} },
      { "body.thorn_2", "cone", {0.18, 0.38, 0.18}, {0, 1.00, -0.28}, "#D8D2DC", turn = {-34, 0, 0} },
    },
  },
})
