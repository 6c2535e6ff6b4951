-- A moth, wide as a door: four wings and a small light that she does not let go of. She never quite lands.
local figures, moves = use "figures", use "moves"

local parts = {
  { "gown", "capsule", {0.44, 1.06, 0.42}, {0, 0.92, 0}, "#F2C9A8" },
  { "gown.band_1", "cylinder", {0.50, 0.10, 0.48}, {0, 0.74, 0}, "#B5646C" },
  { "gown.band_2", "cylinder", {0.47, 0.10, 0.45}, {0, 0.54, 0}, "#B5646C" },
  { "gown.fur", "ball", {0.76, 0.42, 0.64}, {0, 1.32, 0}, "#FFF6E3" },
  { "head", "ball", {0.50, 0.48, 0.46}, {0, 1.66, 0.06}, "#EDBB92" },
  { "head.cap", "ball", {0.58, 0.44, 0.50}, {0, 1.78, -0.04}, "#FFF6E3" },
  { "head.feeler_l", "capsule", {0.08, 0.58, 0.18}, {-0.25, 2.12, 0.06}, "#B5646C", turn = {0, 0, 34} },
  { "head.feeler_r", "capsule", {0.08, 0.58, 0.18}, {0.25, 2.12, 0.06}, "#B5646C", turn = {0, 0, -34} },
  { "arm_l", "capsule", {0.13, 0.52, 0.13}, {-0.22, 1.02, 0.24}, "#EDBB92", turn = {-48, 24, 0} },
  { "arm_r", "capsule", {0.13, 0.52, 0.13}, {0.22, 1.02, 0.24}, "#EDBB92", turn = {-48, -24, 0} },
  { "light", "ball", {0.28, 0.30, 0.28}, {0, 0.84, 0.50}, "#FFD66B", glow = true },
  { "light.lid", "cone", {0.34, 0.16, 0.34}, {0, 1.04, 0.50}, "#43303C" },
  { "head.eye_l", "ball", {0.11, 0.15, 0.07}, {-0.12, 1.66, 0.27}, "#2E2433" },
  { "head.eye_r", "ball", {0.11, 0.15, 0.07}, {0.12, 1.66, 0.27}, "#2E2433" },
  { "head.cheek_l", "ball", {0.10, 0.06, 0.05}, {-0.17, 1.55, 0.24}, "#E0808A" },
  { "head.cheek_r", "ball", {0.10, 0.06, 0.05}, {0.17, 1.55, 0.24}, "#E0808A" },
}

--- Wings are held back a little, so that one sees them from the side as well.
local kBack = 42
local function Wing(side, name, shape, size, along, up, color, turn)
  local angle = math.rad(kBack)
  parts[#parts + 1] = {
    name, shape, size, { side * along * math.cos(angle), up, -0.12 - along * math.sin(angle) }, color,
    turn = { 0, side * kBack, side * (turn or 0) }, joint = { 0, 1.3, -0.12 },
  }
end
for _, wing in ipairs { {"wing_l", -1}, {"wing_r", 1} } do
  local name, side = wing[1], wing[2]
  Wing(side, name, "ball", {1.34, 1.02, 0.08}, 0.72, 1.66, "#A9DDEE", 28)
  Wing(side, name .. ".edge", "ball", {1.46, 1.12, 0.05}, 0.74, 1.68, "#5C9FC4", 28)
  Wing(side, name .. ".spot", "ball", {0.44, 0.44, 0.13}, 0.84, 1.74, "#F6BE3B")
  Wing(side, name .. ".eye", "ball", {0.22, 0.22, 0.16}, 0.84, 1.74, "#43303C")
  Wing(side, name .. ".low", "ball", {0.84, 0.82, 0.07}, 0.48, 0.98, "#C4E9F3", -34)
  Wing(side, name .. ".low_edge", "ball", {0.94, 0.92, 0.04}, 0.50, 0.96, "#5C9FC4", -34)
  Wing(side, name .. ".tail", "capsule", {0.13, 0.60, 0.06}, 0.66, 0.50, "#5C9FC4", 14)
end

local function Flap(time, open, toy)
  return { time, toy = toy, wing_l = { twist = open }, wing_r = { twist = -open } }
end

return figures.Make("velvet", parts, moves.Steps({ arms = {"arm_l", "arm_r"}, head = "head" }, {
  time = 0.3, swing = 4, bounce = 0.16, rock = 4, lean = 14, thick = 0.35, heavy = 0.7,
}), {
  stand = { 2, loop = true,
    Flap(0.5, 16, { up = 0.14 }), Flap(1, -10, { up = 0.05 }), Flap(1.5, 16, { up = 0.14 }),
  },
  run = { 0.6, loop = true,
    Flap(0, 30, { up = 0.14, lean = 16 }), Flap(0.15, -24, { up = 0.26, lean = 18 }), Flap(0.3, 30, { up = 0.14, lean = 16 }),
    Flap(0.45, -24, { up = 0.26, lean = 18 }), Flap(0.6, 30, { up = 0.14, lean = 16 }),
  },
  attack = { 0.7,  -- dust comes off at 0.35
    Flap(0.18, -34, { lean = -10, up = 0.2 }), Flap(0.35, 46, { lean = 14, up = 0.12 }), Flap(0.46, 34, { lean = 10, up = 0.1 }),
  },
  skill = { 1.5,  -- the light goes out at 0.8
    Flap(0.3, -30, { up = 0.5, tall = 1.06 }),
    { 0.5, toy = { up = 0.62, lean = -8 }, wing_l = { twist = -38 }, wing_r = { twist = 38 }, light = { up = 0.5, grow = 1.5 } },
    { 0.8, toy = { up = 0.3, lean = 14 }, wing_l = { twist = 62 }, wing_r = { twist = -62 }, light = { grow = 0.05 } },
    { 1.15, toy = { up = 0.12, lean = 6 }, wing_l = { twist = 52 }, wing_r = { twist = -52 }, light = { grow = 0.05 } },
  },
  cast = { 1.1,  -- once around her light
    { 0.3, toy = { up = 0.3, twist = 120 }, wing_l = { twist = 30 }, wing_r = { twist = -30 }, light = { up = 0.3 } },
    { 0.7, toy = { up = 0.34, twist = 280 }, wing_l = { twist = -20 }, wing_r = { twist = 20 }, light = { up = 0.34 } },
    { 1.1, toy = { twist = 360 } },
  },
}, {
  bind = { Bind_Bullet = { "light", {0, 0.84, 0.66} }, Bind_R_Weapon = { "light", {0, 0.84, 0.5} } },
  outfits = {  -- for dusk
    velvet_dusk = { ["#A9DDEE"] = "#8A6BB8", ["#5C9FC4"] = "#4E3A78", ["#C4E9F3"] = "#B795D6", ["#F2C9A8"] = "#F6D27A", ["#B5646C"] = "#4E3A78" },
    -- For breakfast.
    velvet_rose = { ["#A9DDEE"] = "#F3B3BE", ["#5C9FC4"] = "#C25A78", ["#C4E9F3"] = "#F9D3D8", ["#F2C9A8"] = "#FFF0CF", ["#B5646C"] = "#7F3F5A" },
  },
})
