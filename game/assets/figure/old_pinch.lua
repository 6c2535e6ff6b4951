-- A crab who lives in a teapot, 2.6 m. It walks sideways wherever it goes, and the lid says what it thinks.
local figures, moves = use "figures", use "moves"

local china, blue, shell, claw = "#DCD2BC", "#4F7796", "#9A4B38", "#B4604A"

return figures.Make("old_pinch", {
  { "pot", "ball", {2.30, 1.84, 2.10}, {0, 1.28, -0.40}, china },
  { "pot.foot", "cylinder", {1.30, 0.20, 1.30}, {0, 0.44, -0.40}, blue },
  { "pot.belt", "cylinder", {2.32, 0.20, 2.12}, {0, 1.30, -0.40}, blue },
  { "pot.spout", "cone", {0.56, 1.50, 0.56}, {-1.36, 1.62, -0.40}, china, turn = {0, 0, 42} },
  { "pot.lip", "cylinder", {0.26, 0.16, 0.26}, {-1.80, 2.10, -0.40}, blue, turn = {0, 0, 42} },
  { "pot.handle_1", "capsule", {0.18, 0.80, 0.18}, {1.58, 1.34, -0.40}, china },
  { "pot.handle_2", "capsule", {0.18, 0.64, 0.18}, {1.32, 1.74, -0.40}, china, turn = {0, 0, 62} },
  { "pot.handle_3", "capsule", {0.18, 0.64, 0.18}, {1.32, 0.92, -0.40}, china, turn = {0, 0, -62} },
  { "lid", "cylinder", {1.10, 0.18, 1.10}, {0, 2.18, -0.40}, blue, joint = {0, 2.10, -0.80} },
  { "lid.knob", "ball", {0.34, 0.34, 0.34}, {0, 2.42, -0.40}, china },
  { "body", "ball", {1.36, 0.74, 0.96}, {0, 0.62, 0.72}, shell },
  { "head", "capsule", {0.12, 0.60, 0.12}, {-0.28, 1.14, 0.92}, shell, joint = {0, 0.85, 0.85} },
  { "head.stalk_r", "capsule", {0.12, 0.60, 0.12}, {0.28, 1.14, 0.92}, shell },
  { "head.eye_l", "ball", {0.30, 0.28, 0.26}, {-0.30, 1.46, 0.96}, "#FFE75E", glow = true },
  { "head.eye_r", "ball", {0.30, 0.28, 0.26}, {0.30, 1.46, 0.96}, "#FFE75E", glow = true },
  { "head.lid_l", "ball", {0.34, 0.18, 0.30}, {-0.30, 1.58, 0.94}, shell, turn = {0, 0, -14} },
  { "head.lid_r", "ball", {0.34, 0.18, 0.30}, {0.30, 1.58, 0.94}, shell, turn = {0, 0, 14} },
  { "arm_l", "capsule", {0.24, 0.74, 0.24}, {-0.84, 0.70, 1.02}, shell, turn = {60, 0, 24}, joint = {-0.62, 0.70, 0.80} },
  { "arm_l.claw", "ball", {0.46, 0.34, 0.60}, {-1.02, 0.78, 1.50}, claw },
  { "arm_r", "capsule", {0.30, 0.80, 0.30}, {0.86, 0.74, 1.04}, shell, turn = {60, 0, -24}, joint = {0.62, 0.70, 0.80} },
  { "arm_r.claw", "ball", {0.80, 0.60, 0.96}, {1.14, 0.92, 1.62}, claw },
  { "arm_r.pinch_1", "cone", {0.34, 0.74, 0.28}, {1.36, 1.02, 2.16}, claw, turn = {84, 0, 0} },
  { "arm_r.pinch_2", "cone", {0.28, 0.66, 0.24}, {0.92, 0.88, 2.12}, shell, turn = {84, 12, 0} },
  { "leg_l", "capsule", {0.18, 0.94, 0.18}, {-1.00, 0.34, 0.50}, shell, turn = {0, 0, -52} },
  { "leg_l.2", "capsule", {0.18, 0.94, 0.18}, {-1.04, 0.34, 0.10}, shell, turn = {0, 20, -52} },
  { "leg_r", "capsule", {0.18, 0.94, 0.18}, {1.00, 0.34, 0.50}, shell, turn = {0, 0, 52} },
  { "leg_r.2", "capsule", {0.18, 0.94, 0.18}, {1.04, 0.34, 0.10}, shell, turn = {0, -20, 52} },
}, moves.Steps({ legs = {"leg_l", "leg_r"}, head = "head" }, {
  time = 0.26, swing = 20, bounce = 0.08, rock = 7, lean = 0, thick = 0.9, heavy = 1.5,
}), {
  attack = { 0.8,  -- it pinches at 0.4
    { 0.22, toy = { twist = 18, lean = -4 }, arm_r = { lift = 34 }, lid = { lean = -12 } },
    { 0.40, toy = { twist = -20, lean = 6, ahead = 0.3 }, arm_r = { lift = -14, ahead = 0.5 }, lid = { lean = -30 }, head = { lean = 14 } },
    { 0.52, toy = { twist = -16, lean = 4, ahead = 0.25 }, arm_r = { lift = -8, ahead = 0.4 }, lid = { lean = -4 } },
  },
  skill = { 1.6,  -- tea, at 0.8
    { 0.35, toy = { tilt = -8, tall = 0.95 }, head = { up = -0.3 }, lid = { lean = -20 } },
    { 0.80, toy = { tilt = 26, up = 0.1 }, head = { up = -0.1, tilt = 20 }, arm_l = { lift = 60 }, lid = { lean = -48 } },
    { 1.15, toy = { tilt = 24, up = 0.1 }, head = { up = 0, tilt = 16 }, arm_l = { lift = 64 }, lid = { lean = -40 } },
  },
  cast = { 1.4,  -- the lid lifts, and it looks who is there
    { 0.3, lid = { lean = -40 }, head = { up = -0.35 } }, { 0.7, lid = { lean = -36 }, head = { up = 0.25, twist = 30 } },
    { 1.05, lid = { lean = -38 }, head = { up = 0.25, twist = -30 }, arm_r = { lift = 30 } },
  },
}, {
  bind = {
    Bind_Hit = { "toy", {0, 1.1, 1.3} }, Bind_Head_Up = { "toy", {0, 2.8, 0}, 1.5 }, Base_Root = { "ground", {0, 0, 0}, 1.7 },
  },
})
