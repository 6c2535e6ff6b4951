-- A wedge with spikes. It knows one direction.
local figures, moves = use "figures", use "moves"

return figures.Make("thorn_boar", {
  { "body", "ball", {0.96, 0.98, 1.50}, {0, 0.74, -0.10}, "#6A4256" },
  { "head", "cone", {0.78, 0.90, 0.74}, {0, 0.62, 0.80}, "#7F5268", turn = {80, 0, 0}, joint = {0, 0.7, 0.4} },
  { "head.tusk_l", "cone", {0.12, 0.40, 0.12}, {-0.26, 0.70, 0.96}, "#F3E3C7", turn = {20, 0, 16} },
  { "head.tusk_r", "cone", {0.12, 0.40, 0.12}, {0.26, 0.70, 0.96}, "#F3E3C7", turn = {20, 0, -16} },
  { "head.eye_l", "ball", {0.14, 0.14, 0.14}, {-0.22, 0.84, 0.56}, "#FFE75E", glow = true },
  { "head.eye_r", "ball", {0.14, 0.14, 0.14}, {0.22, 0.84, 0.56}, "#FFE75E", glow = true },
  { "spikes", "cone", {0.28, 0.58, 0.28}, {0, 1.38, 0.26}, "#3E2A38", turn = {-20, 0, 0}, joint = {0, 0.9, -0.1} },
  { "spikes.2", "cone", {0.32, 0.70, 0.32}, {0, 1.42, -0.14}, "#3E2A38", turn = {-34, 0, 0} },
  { "spikes.3", "cone", {0.28, 0.58, 0.28}, {0, 1.22, -0.54}, "#3E2A38", turn = {-52, 0, 0} },
  { "legs_f", "box", {0.66, 0.44, 0.20}, {0, 0.22, 0.34}, "#4A3344", joint = {0, 0.42, 0.34} },
  { "legs_b", "box", {0.62, 0.44, 0.20}, {0, 0.22, -0.46}, "#4A3344", joint = {0, 0.42, -0.46} },
}, moves.Gallop({ legs = {"legs_f", "legs_b"}, head = "head" }, { time = 0.46, bounce = 0.14, rock = 9, thick = 0.5, heavy = 1.1 }), {
  attack = { 1,  -- it is there at 0.5, and so is everybody else
    { 0.15, toy = { lean = 6, ahead = -0.1 }, legs_f = { lift = 40 }, head = { lean = 14 } },
    { 0.25, toy = { lean = 8, ahead = -0.25 }, legs_f = { lift = -20 }, head = { lean = 18 } },
    { 0.34, toy = { lean = 8, ahead = -0.3, tall = 0.94 }, legs_f = { lift = 40 }, head = { lean = 20 } },
    { 0.50, toy = { ahead = 1.3, lean = -6, up = 0.1 }, legs_f = { lift = 50 }, legs_b = { lift = -50 }, head = { lean = -26 }, spikes = { lean = -14 } },
    { 0.62, toy = { ahead = 1.2, lean = 4, tall = 0.95 }, legs_f = { lift = -20 }, legs_b = { lift = 20 } },
  },
  skill = { 1.1,
    { 0.3, toy = { lean = -30, up = 0.3 }, legs_f = { lift = 60 }, head = { lean = -10 } },
    { 0.5, toy = { lean = 12, tall = 0.88 }, spikes = { tall = 1.5, up = 0.1 }, head = { lean = 12 } },
    { 0.7, toy = { lean = 4 }, spikes = { tall = 1.3, up = 0.06 } },
  },
  cast = { 1,  -- or it turns round and kicks, at 0.5
    { 0.30, toy = { twist = 180, tall = 0.92, ahead = 0.5 }, head = { lean = 10 } },
    { 0.50, toy = { twist = 180, lean = 26, up = 0.12, ahead = 1.1 }, legs_b = { lift = -80 }, head = { lean = 14 }, spikes = { lean = 8 } },
    { 0.62, toy = { twist = 180, lean = 8, ahead = 1 }, legs_b = { lift = -20 } },
    { 1, toy = { twist = 360 } },
  },
}, {
  bind = { Bind_R_Weapon = { "head", {0, 0.7, 1.2} } },
  outfits = {  -- the one in the cave: grey about the snout, in a nightcap
    grandfather_boar = {
      ["#6A4256"] = "#5B5568", ["#7F5268"] = "#8C8496", ["#3E2A38"] = "#D8D2DC", ["#4A3344"] = "#474154",
      { "head.brow_l", "capsule", {0.10, 0.30, 0.12}, {-0.22, 0.95, 0.56}, "#F3EEF6", turn = {0, 0, 70} },
      { "head.brow_r", "capsule", {0.10, 0.30, 0.12}, {0.22, 0.95, 0.56}, "#F3EEF6", turn = {0, 0, -70} },
      { "head.beard", "ball", {0.62, 0.42, 0.56}, {0, 0.44, 0.66}, "#F3EEF6" },
      { "head.beard_tip", "cone", {0.40, 0.34, 0.34}, {0, 0.20, 0.70}, "#F3EEF6", turn = {170, 0, 0} },
      { "head.cap", "cone", {0.56, 0.66, 0.56}, {0, 1.30, 0.34}, "#3F7FBF", turn = {-38, 0, 10} },
      { "head.bobble", "ball", {0.20, 0.20, 0.20}, {0.06, 1.58, 0.10}, "#FFF6E3" },
    },
  },
})
