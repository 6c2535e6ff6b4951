-- Chestnut drop: the old chestnut tree, seven baskets, and a spring that throws chestnuts over it. The board lies in the plane
-- of x and y. Baskets are counted from the left, from 1 on.
local shapes, land, fair, effects = use "shapes", use "scene/land", use "scene/fair/common", use "Effect/parts"

math.randomseed(6)
local kLeft, kWidth, kSlots = -10.4, 2.4, 7
local kRight = kLeft + kWidth * kSlots
local kLow, kHigh = -7.3, 6.3

local function Disc(x, y, width, color, high)
  return { "paint", "cylinder", {width, 0.02, width}, {x, y, -0.012 * (high or 1)}, color, turn = {90, 0, 0} }
end

--- The tree, painted on the board.
local paint = {
  { "sky", "box", {kRight - kLeft, kHigh - kLow, 0.3}, {(kLeft + kRight) / 2, (kLow + kHigh) / 2, 0.15}, "#9CC4CC" },
}
for _, stroke in ipairs { {-2, -4.4, 1.7, 6, 0}, {-4, -1.8, 0.7, 5, 44}, {0.2, -1.8, 0.7, 5, -44} } do
  paint[#paint + 1] = {
    "trunk", "box", {stroke[3], stroke[4], 0.02}, {stroke[1], stroke[2], -0.01}, "#9A7560", turn = {0, 0, stroke[5]},
  }
end
for _, ball in ipairs { {-2, 2, 8.4}, {-6, 1, 6.8}, {2.4, 1, 7.2}, {-4.4, 3.4, 5.4}, {0.8, 3.4, 5.4}, {-7.6, 2.6, 4.2},
  {4.2, 2.8, 4} } do
  paint[#paint + 1] = Disc(ball[1], ball[2], ball[3], "#6E9E62", 2)
end
for _, ball in ipairs { {-2.6, 2.8, 6}, {-6.4, 1.8, 4.6}, {2, 1.9, 4.8}, {-0.4, 0.8, 4.4} } do
  paint[#paint + 1] = Disc(ball[1], ball[2], ball[3], "#85B374", 4)
end
paint[#paint + 1] = { "grass", "box", {kRight - kLeft, 1.7, 0.02}, {(kLeft + kRight) / 2, kLow + 0.85, -0.07}, "#86AD5C" }

local board = {
  fair.Paint("tree", paint),
  fair.Group("frame", "Terrain", fair.Frame(kLeft, kRight, kLow, kHigh, 0.5, 0.9, "#A86E47"),
    fair.Cord({kLeft - 0.3, kHigh + 0.5, -1}, {kRight + 0.3, kHigh + 0.5, -1}, 0.5, 14, "lantern", 1.3)),
  Object "wall_left" { position = {kLeft - 0.25, 0, 0}, Collider2D { size = {0.5, 16}, bounce = 0.4 } },
  Object "wall_right" { position = {kRight + 0.25, -1, 0}, Collider2D { size = {0.5, 12.6}, bounce = 0.4 } },
  Object "wall_top" { position = {(kLeft + kRight) / 2, kHigh + 0.25, 0}, Collider2D { size = {18, 0.5}, bounce = 0.4 } },
}

--- Brass nails, each row between those of the row above.
local pins = {}
for row = 0, 6 do
  for column = 0, row % 2 == 0 and 6 or 5 do
    pins[#pins + 1] = Object "pin" {
      tag = "StaticBall", position = {kLeft + kWidth * (column + (row % 2 == 0 and 0.5 or 1)), 4 - 1.32 * row, 0},
      Collider2D { shape = "Circle", radius = 0.2, bounce = 0.55 },
      shapes.Painted(shapes.Shapes({
        { "nail", "cylinder", {0.20, 0.60, 0.20}, {0, 0, -0.30}, "#8A5B3E", turn = {90, 0, 0} },
        { "head", "ball", {0.44, 0.44, 0.30}, {0, 0, -0.62}, "#F6BE3B" },
      }, {0, 0, 0})),
    }
  end
end

--- Where the chestnuts lie in the end. A basket shines once one has dropped in.
local function Basket(n)
  local x, half = kLeft + kWidth * (n - 0.5), kWidth / 2
  return Object("rewardbg_" .. n) {
    position = {x, kLow + 0.9, 0},
    fair.Group("basket", "Terrain", {
      { "back", "box", {kWidth - 0.24, 1.5, 0.1}, {0, 0, -0.12}, "#7A5644" },
      { "weave", "box", {kWidth - 0.18, 0.26, 0.9}, {0, -0.72, -0.5}, "#C08A5A" },
      { "weave", "box", {kWidth - 0.30, 0.22, 0.1}, {0, -0.46, -0.98}, "#D8A26E" },
      { "weave", "box", {kWidth - 0.18, 0.22, 0.1}, {0, -0.22, -0.98}, "#C08A5A" },
      { "weave", "box", {kWidth - 0.18, 0.24, 0.1}, {0, -0.70, -0.98}, "#C08A5A" },
      { "side", "box", {0.16, 1.7, 0.9}, {-half, 0.02, -0.5}, "#8A5B3E" },
      { "side", "box", {0.16, 1.7, 0.9}, {half, 0.02, -0.5}, "#8A5B3E" },
      { "knob", "ball", {0.30, 0.30, 0.30}, {-half, 0.92, -0.5}, "#F6BE3B" },
      { "knob", "ball", {0.30, 0.30, 0.30}, {half, 0.92, -0.5}, "#F6BE3B" },
    }),
    Object "EffectRoot" {
      position = {0, 0.2, -1.2},
      Object "fx_ui_danzhu_zi_bj_lod" {
        active = false, EffectController {},
        effects.Particles("glow", {
          light = 1, loop = true, duration = 0.8, burst = 1, startLifetime = 0.8, startSpeed = 0, startSize = 3.4,
          startColor = "#FFC34D99", endColor = "#FFC34D66", playOnAwake = true,
        }),
      },
    },
  }
end
--- Walls between the baskets, their floor, and what notices a chestnut in them.
local function Bottom(n)
  local x = kLeft + kWidth * (n - 0.5)
  return Object(tostring(n)) {
    layer = "Pet", position = {x, kLow + 0.34, 0}, Collider2D { size = {kWidth - 0.3, 0.2}, trigger = true },
  },
      Object "divider" {  -- round at the top, or chestnuts would rest there
        position = {x + kWidth / 2, kLow + 0.85, 0}, Collider2D { shape = "Capsule", size = {0.16, 1.7}, bounce = 0.2 },
      }
end

--- What is to be won; the game moves each to its basket. The number in its name is the basket that shines for it.
local function Prize(name, n, color, thing)
  return Object(name .. "_" .. n) {
    position = {kLeft + kWidth * (n - 0.5), kLow + 0.9, 0},
    fair.Group("prize", "Terrain", {
      { "plate", "cylinder", {1.20, 0.12, 1.20}, {0, 0.34, -0.30}, "#2E2433", turn = {90, 0, 0} },
      { "plate", "cylinder", {1.04, 0.12, 1.04}, {0, 0.34, -0.36}, color, turn = {90, 0, 0} },
      table.unpack(thing),
    }),
  }
end
local pie = {
  { "dish", "ball", {0.74, 0.34, 0.30}, {0, 0.26, -0.50}, "#9A5F3A" },
  { "pie", "ball", {0.70, 0.46, 0.34}, {0, 0.38, -0.54}, "#FFF1D6" },
  { "cherry", "ball", {0.18, 0.18, 0.16}, {0, 0.62, -0.60}, "#D93A4A" },
}
local gem = {
  { "gem", "cone", {0.56, 0.40, 0.20}, {0, 0.22, -0.48}, "#9FE8DC", turn = {180, 0, 0} },
  { "gem", "cone", {0.56, 0.22, 0.20}, {0, 0.53, -0.48}, "#D6FBF4" },
}
local coin = {
  { "coin", "cylinder", {0.60, 0.10, 0.60}, {0, 0.34, -0.50}, "#F6BE3B", turn = {90, 0, 0} },
  { "coin", "cylinder", {0.36, 0.10, 0.36}, {0, 0.34, -0.54}, "#FFE9A8", turn = {90, 0, 0} },
}

local function Chestnut(name, ball)
  return Object(name) {
    layer = "DynamicObject", Body2D { mass = 1, drag = 0.05, angularDrag = 8 },
    Collider2D { shape = "Circle", radius = 0.32, bounce = 0.45, friction = 0.2 },
    shapes.Painted(shapes.Shapes({
      { "nut", "ball", {0.66, 0.62, 0.60}, {0, 0, -0.5}, "#A8562C" },
      { "cap", "ball", {0.50, 0.26, 0.52}, {0, 0.20, -0.52}, "#E9C489" },
      { "shine", "ball", {0.12, 0.16, 0.06}, {-0.17, 0.02, -0.79}, "#E2925E" },
    }, {0, 0, 0})),
    ball,
  }
end

local slots, bottoms, launchers = {}, {}, {}
for n = 1, kSlots do slots[n] = Basket(n) end
for n = 1, kSlots do land.Add(bottoms, { Bottom(n) }) end
bottoms[#bottoms + 1] = Object "floor" {
  tag = "Finish", position = {(kLeft + kRight) / 2, kLow + 0.1, 0}, Collider2D { size = {18, 0.2}, bounce = 0 },
}
--- They throw to the left: the more they are turned, the higher.
for i = 1, 5 do launchers[i] = Object("launcher" .. i) { position = {kRight - 0.9, 5.3, 0}, rotation = {0, 0, 12 - 12 * i} } end

--- The spring's coils, from its foot.
local coils = {}
for i = 0, 9 do
  coils[#coils + 1] = {
    "coil", "cylinder", {1.20, 0.12, 1.20}, {0, 0.14 + 0.27 * i, 0}, i % 2 == 0 and "#DCE4EC" or "#A7A0B4",
    turn = {0, 0, i % 2 == 0 and 5 or -5},
  }
end

return Object "pachinko" {
  AvatarScene {},
  fair.Evening({0, 0, 0}, 16, { turn = {34, 26, 0}, air = 0, ambient = {0.70, 0.66, 0.76} }),
  -- Not a map's eye: the player's camera closes those.
  Object "eye" {
    position = fair.BoardPlace(3.3, 0.65),
    Camera { order = 0.5, orthographic = true, orthographicSize = 8.8, cullingMask = 0xFFFFFFDF }, CameraAdjust {},
  },
  fair.Group("wall", "Terrain", fair.Planks(-18.5, 25, -13, 14, 0.6, 1.5, {"#7E5645", "#875E4B", "#775040"}, true),
    { { "behind", "box", {46, 30, 0.1}, {3, 1, 0.9}, "#4E342C" } }),

  Object "shelf" {  -- whoever keeps the prizes
    position = {15.7, 0.4, 0},
    fair.Group("shelf", "Terrain", { { "shelf", "box", {4.8, 0.3, 2.4}, {0, -0.15, -0.9}, "#B98559" },
      { "edge", "box", {4.8, 0.44, 0.2}, {0, -0.20, -2.1}, "#8A5B3E" } }),
    Object "ulm" { position = {0.7, 0, -1.2}, scale = {1.9, 1.9, 1.9}, (use "scene/guests")(nil, { {"ulm", 0, 0, 205} }) },
    Object "barrel" { position = {-1.3, 0, -0.8}, scale = {1.7, 1.7, 1.7}, Instance { of = "terrain/barrel" } },
  },

  Object "board" {
    PachinkoManager {
      obstaclesParent = "pins", template = "chestnut",
      launcherGroup = {"launcher1", "launcher2", "launcher3", "launcher4", "launcher5"},
      holeGroup_Golden = {"golden_4"}, holeGroup_Purple = {"purple_2", "purple_3", "purple_6"},
      holeGroup_Blue = {"blue_1", "blue_5", "blue_7"},
    },
    Object "RewardBg"(slots), Object "sensors"(bottoms), Object "pins"(pins), Object "launchers"(launchers),
    Prize("golden", 4, "#F6BE3B", pie), Prize("purple", 2, "#6F55A8", gem), Prize("purple", 3, "#6F55A8", gem),
    Prize("purple", 6, "#6F55A8", gem),
    Prize("blue", 1, "#3F7FBF", coin), Prize("blue", 5, "#3F7FBF", coin), Prize("blue", 7, "#3F7FBF", coin),
    Object "templates" { active = false, Chestnut("chestnut", PachinkoBall {}) },
    table.unpack(board),
  },

  -- Beside the board: chestnuts drop into the tube from y = 14, lie on the spring's plate, and are thrown up. What holds them
  -- there is "wall5", which nobody sees.
  Object "tube" {
    position = {8.3, -7.4, 0},
    FakePachinkoManager {
      template = "nut", spring = "spring", parentTS = ".", wall5 = "wall5", strengthGroup = {34, 38, 42},
    },
    fair.Group("glass", "Terrain", {
      { "back", "box", {2.0, 13.6, 0.1}, {2, 6.8, 0.4}, "#A5C9D6" },
      { "left", "box", {0.24, 13.6, 1.2}, {0.95, 6.8, -0.1}, "#A86E47" },
      { "right", "box", {0.24, 13.9, 1.2}, {3.05, 6.95, -0.1}, "#A86E47" },
      { "foot", "box", {2.7, 0.5, 1.6}, {2, 0, -0.2}, "#8A5B3E" },
      { "band", "box", {2.5, 0.3, 1.4}, {2, 4.6, -0.2}, "#F6BE3B" },
      { "band", "box", {2.5, 0.3, 1.4}, {2, 9.6, -0.2}, "#F6BE3B" },
      { "chute", "box", {2.9, 0.3, 1.2}, {1.4, 14, -0.1}, "#A86E47", turn = {0, 0, -12} },
      { "tip", "ball", {0.5, 0.5, 0.5}, {2.9, 13.9, -0.1}, "#F6BE3B" },
    }),
    Object "wall1" { position = {0.95, 7, 0}, Collider2D { size = {0.24, 14} } },
    Object "wall2" { position = {3.05, 7.6, 0}, Collider2D { size = {0.24, 15.4} } },
    Object "wall3" { position = {2, 0, 0}, Collider2D { size = {2.6, 0.5} } },
    Object "walls" {  -- so that its own x is 7
      position = {-5, 0, 0},
      Object "wall5" { position = {7, 3, 0}, Collider2D { size = {1.8, 0.24}, bounce = 0.2 } },
    },
    Object "top" { tag = "DisPose", position = {2, 15.2, 0}, Collider2D { size = {2.4, 0.3}, trigger = true } },
    Object "spring" {
      position = {2, 0.2, -0.1},
      Animation { clips = {"scene/fair/pachinko_springs", "scene/fair/pachinko_springs/pachinko_tanhuang2",
        "scene/fair/pachinko_springs/pachinko_tanhuang3"}, playAutomatically = false },
      shapes.Painted(shapes.Shapes(coils, {0, 0, 0})),
      fair.Group("plate", "Terrain", { { "plate", "box", {1.84, 0.24, 1.1}, {0, 2.8, -0.1}, "#E0561F" } }),
    },
    Object "templates" { active = false, Chestnut "nut" },
  },
}
