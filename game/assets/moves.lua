-- How figures stand, walk, suffer and celebrate; "figures" says how clips are written. Each function takes what makes a
-- figure's walk its own, and `limbs`, what it swings: { legs = {left, right}, arms = {...}, head = "head" }.

--- Degrees lift the left leg and the right arm, and lower the others; a pose for the arms holds for all.
local function Pose(time, toy, limbs, legs, arms, head)
  local pose = { time, toy = toy }
  for _, leg in ipairs(limbs.legs or {}) do pose[leg] = { lift = leg:find "l$" and legs or -legs } end
  for _, arm in ipairs(limbs.arms or {}) do
    pose[arm] = type(arms) == "table" and arms or { lift = arm:find "l$" and -arms or arms }
  end
  if limbs.head then pose[limbs.head] = head end
  return pose
end

--- What all do alike. `thick` is how high one lies, `heavy` how slowly it moves: 1 is a grown man.
local function Common(limbs, thick, heavy)
  heavy = heavy or 1
  local function Still(time, toy, arms, head) return Pose(time, toy, limbs, 0, arms or 0, head) end
  local lying = { lean = -88, up = thick }
  return {
    stand = { 2.4 * heavy, loop = true,
      Still(1.1 * heavy, { tall = 1.03 }, { lift = 5 }, { lean = 3 }),
    },
    hit = { 0.4,
      Still(0.07, { lean = -14, ahead = -0.12, tall = 0.95 }, { lift = 28 }, { lean = -16 }),
      Still(0.2, { lean = 4 }),
    },
    death = { 1.5,
      Still(0.1, { lean = 7, tall = 0.94 }, { lift = 40 }),
      Still(0.36, lying, { lift = 100 }, { lean = -10 }),
      Still(0.46, { lean = -76, up = thick + 0.04 }, { lift = 80 }),
      Still(0.56, lying, { lift = 95 }),
      Still(1.1, lying, { lift = 95 }),
      Still(1.5, { lean = -88, up = thick, grow = 0.01 }, { lift = 95 }),
    },
    relive = { 0.9,
      Still(0, { lean = -88, up = thick, grow = 0.01 }),
      Still(0.25, lying, { lift = 60 }),
      Still(0.6, { lean = 10, up = 0.25, tall = 1.1 }, { lift = 120 }),
      Still(0.72, { tall = 0.88 }),
    },
    birth = { 0.9,
      Still(0, { grow = 0.01 }),
      Still(0.3, { up = 0.7, tall = 1.2 }, { lift = 130 }, { lean = -15 }),
      Still(0.5, { tall = 0.74 }, { lift = 20 }),
      Still(0.66, { tall = 1.08 }),
    },
    win = { 0.9 * heavy, loop = true,
      Still(0.08, { tall = 0.86 }, { lift = 110 }),
      Still(0.36 * heavy, { up = 0.42 / heavy, tall = 1.1, twist = 12 }, { lift = 165 }, { lean = -14 }),
      Still(0.66 * heavy, { tall = 0.9 }, { lift = 130 }),
    },
    lose = { 2.6, loop = true,
      Still(0, { lean = 11, tall = 0.95 }, { lift = 8 }, { lean = 24, tilt = -4 }),
      Still(1.3, { lean = 13, tall = 0.92 }, { lift = 4 }, { lean = 28, tilt = 4 }),
    },
    giddy = { 1.6, loop = true,
      Still(0, { lean = 9, tilt = 0 }, { lift = 15 }, { lean = 12 }),
      Still(0.4, { tilt = 10, twist = 8 }, { lift = 24 }, { tilt = 16 }),
      Still(0.8, { lean = -9 }, { lift = 30 }, { lean = -12 }),
      Still(1.2, { tilt = -10, twist = -8 }, { lift = 24 }, { tilt = -16 }),
    },
    float = { 1.2, loop = true,
      Pose(0, { lean = -32, up = 0.1 }, limbs, 24, 70, { lean = 14 }),
      Pose(0.6, { lean = -26, up = 0.2, tilt = 7 }, limbs, -24, -70, { lean = 8 }),
    },
  }
end

local function With(clips, run, walk)
  clips.run, clips.walk = run, walk
  return clips
end

--- On two legs. A step takes `time` seconds; legs swing by `swing` degrees, and each step lifts the toy by `bounce` metres
--- and rocks it by `rock` degrees.
local function Steps(limbs, how)
  local function Gait(time, share)
    local swing, bounce, rock, lean = how.swing * share, how.bounce * share, how.rock or 4, (how.lean or 8) * share
    return { 2 * time, loop = true,
      Pose(0, { lean = lean, tilt = -rock }, limbs, swing, swing * 0.8),
      Pose(time / 2, { lean = lean, up = bounce, tall = 1.04 }, limbs, 0, 0),
      Pose(time, { lean = lean, tilt = rock }, limbs, -swing, -swing * 0.8),
      Pose(time * 1.5, { lean = lean, up = bounce, tall = 1.04 }, limbs, 0, 0),
    }
  end
  return With(Common(limbs, how.thick, how.heavy), Gait(how.time, 1), Gait(how.time * 1.5, 0.6))
end

--- Without legs to speak of: a jump takes `time` seconds and goes `bounce` metres high.
local function Hops(limbs, how)
  local function Gait(time, share)
    local up, rock = how.bounce * share, how.rock or 0
    return { 2 * time, loop = true,
      Pose(0, { tall = 0.84, lean = 4 }, limbs, 0, 12),
      Pose(time * 0.45, { up = up, tall = 1.1, lean = 10, tilt = rock }, limbs, 24, 50),
      Pose(time, { tall = 0.84, lean = 4 }, limbs, 0, -12),
      Pose(time * 1.45, { up = up, tall = 1.1, lean = 10, tilt = -rock }, limbs, 24, -50),
    }
  end
  return With(Common(limbs, how.thick, how.heavy), Gait(how.time, 1), Gait(how.time * 1.4, 0.5))
end

--- On four legs, { front left, front right, back left, back right }, or two pairs, { front, back }.
local function Gallop(limbs, how)
  local front = #limbs.legs / 2
  local function Gait(time, share)
    local function Legs(at, toy, ahead, behind, head)
      local pose = { at, toy = toy, [limbs.head] = head }
      for i, leg in ipairs(limbs.legs) do pose[leg] = { lift = (i <= front and ahead or behind) * share + i % 2 * 7 } end
      if limbs.tail then pose[limbs.tail] = { lean = -toy.lean * 2, twist = ahead * 0.3 } end
      return pose
    end
    local rear, up = how.rock * share, how.bounce * share
    return { time, loop = true,
      Legs(0, { lean = -rear, up = up * 0.5 }, 48, -42, { lean = rear }),
      Legs(time * 0.3, { lean = 0, up = up }, 10, -8),
      Legs(time * 0.55, { lean = rear, up = 0 }, -46, 44, { lean = -rear }),
      Legs(time * 0.8, { lean = 0, up = up * 0.2 }, -8, 10),
    }
  end
  local clips = Common(limbs, how.thick, how.heavy)
  -- Beasts roll over to one side.
  local side = { tilt = 86, up = how.thick }
  clips.death = { 1.5,
    { 0.1, toy = { lean = -8, up = 0.1 } }, { 0.38, toy = side }, { 0.47, toy = { tilt = 74, up = how.thick + 0.04 } },
    { 0.56, toy = side }, { 1.1, toy = side }, { 1.5, toy = { tilt = 86, up = how.thick, grow = 0.01 } },
  }
  clips.relive = { 0.9,
    { 0, toy = { tilt = 86, up = how.thick, grow = 0.01 } }, { 0.25, toy = side }, { 0.6, toy = { up = 0.25, tall = 1.08 } },
    { 0.72, toy = { tall = 0.88 } },
  }
  return With(clips, Gait(how.time, 1), Gait(how.time * 1.7, 0.45))
end

return { Steps = Steps, Hops = Hops, Gallop = Gallop }
