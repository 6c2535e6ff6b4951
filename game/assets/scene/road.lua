-- Roads that go on for ever: they grow before the heroes, from ground to ground.
--
--   return road.Of("harvest_road", {
--     day = { sun = {0.92, 0.78, 0.46} }, colors = { ["#86AD5C"] = "#D2BC5E" },  -- what is not as on the old road
--     grounds = {
--       { "fields", 3, trees = 14, oaks = 1, things = { {"terrain/sheaf", 6, 8, room = 2} } }, more grounds
--     },
--     ways = { { "bridge", 2, brook = true }, { "path", 1, things = {} } },
--   })
--
-- Grounds and ways have a name and a weight: the larger, the more often one meets them. Each has room for `things`, and for
-- trees, some of them oaks. Colours and the rest of the land are those of a look (scene/road_pieces).
local shapes, land, pieces = use "shapes", use "scene/land", use "scene/road_pieces"

--- Part of a wall that goes on at "end".
local function Wall(name, thing, set)
  return Object(name) {
    shapes.Group("wall", "Building", { {thing, 2, 0} }),
    SceneNode {
      limitBounds = { center = {2, 2, 0}, extents = {2, 3, 0.6} }, basePoints = {"begin"}, connectPoints = {"end"},
    },
    Object "begin" { ConnectPoint {} },
    Object "end" { position = {4, 0, 0}, ConnectPoint { optionalSets = {set}, endSet = "wall_ends" } },
  }
end
local function WallEnd(name, thing)
  return Object(name) {
    shapes.Group("wall", "Building", { {thing, 0.7, 0, 30, 0.9} }),
    SceneNode { limitBounds = { center = {0.7, 1, 0}, extents = {0.7, 1, 0.6} }, basePoints = {"begin"} },
    Object "begin" { ConnectPoint {} },
  }
end
--- Somebody once kept something out here. How far, is different each time.
local function Camp()
  return Object "camp" {
    position = {3, 0, 6.4},
    StartPoint {
      layer = 1, initSet = "palisades", minNode = 2, maxNode = 5,
      growBounds = { center = {9, 0, 0}, extents = {9.5, 6, 1} }, stopCondition = "closed",
    },
    Object "closed" { ConditionTreeNode { relationType = "GE", relLeftSet = "wall_ends", relRightFloat = 1 } },
  }
end

local function Set(name, fields)
  return Object(name) { SceneNodeSet(fields) }
end
--- One that draws from a list of names and weights.
local function Choice(name, list)
  local nodes, weights = {}, {}
  for i, each in ipairs(list) do nodes[i], weights[i] = each[1], each[2] end
  return Set(name, { nodes = nodes, weights = weights })
end

--- What stands by the road, different each time: pieces of terrain and their weights.
local function Wayside(look)
  local objects, weights, decorations = {}, {}, {}
  for i, each in ipairs(look.wayside) do
    local name = "a_" .. each[1]:match "[^/]+$"
    objects[i], weights[i] = name, each[2]
    decorations[i] = Object(name) {
      RandomYRotateScale { angleYMax = 360, scaleMin = 0.7, scaleMax = 1.15 },
      shapes.Group(name, "Plant", { {each[1], 0, 0} }, nil, look.colors),
    }
  end
  objects[#objects + 1], weights[#weights + 1], decorations[#decorations + 1] = "nothing", 2, Object "nothing" {}
  return Object "wayside" { GameObjectSet { objects = objects, weights = weights } }, decorations
end

local function Ground(look, ground)
  local more = ground.more or {}
  if ground.camp then more[#more + 1] = Camp() end
  return pieces.Ground(look, ground[1], ground.trees, ground.oaks, ground.things or {}, more)
end
local function Way(look, way)
  if not way.brook then
    return pieces.Way(way[1], pieces.Floor(look, 4, 1), pieces.Plants(look, 4, look.behind[1] // 6, look.behind[2], way.things))
  end
  return pieces.Way(way[1], shapes.Group("floor", "Terrain", {
    {"terrain/bridge", 2, 0}, { "far", "box", {4, 0.4, 0.5}, {2, -0.4, 1.8}, "#C9A578" },
  }), pieces.Brook(look))
end

local usual = {
  seconds = {420, 180},  -- seven minutes of afternoon, three of night
  day = {
    sun = {0.74, 0.66, 0.52}, ambient = {0.53, 0.54, 0.66}, air = {0.95, 0.83, 0.70}, fog = 0.019, sky = "material/sky_day",
  },
  night = {
    sun = {0.30, 0.34, 0.60}, ambient = {0.36, 0.31, 0.50}, air = {0.66, 0.38, 0.42}, fog = 0.019, sky = "material/sky_night",
  },
  behind = {50, 0.3},  -- trees there, a sixth of them beside each way, and how many are oaks
  wayside = { {"terrain/rock", 1}, {"terrain/bush", 2}, {"terrain/stump", 1} },
}

--- Both; the second has the last word.
local function With(usually, look)
  local all = {}
  for _, fields in ipairs { usually, look } do
    for name, value in pairs(fields) do all[name] = value end
  end
  return all
end
local function Opaque(color) return {color[1], color[2], color[3], 1} end

local function Of(name, look)
  math.randomseed(7)
  local day, night = With(usual.day, look.day or {}), With(usual.night, look.night or {})
  look = With(With(pieces.meadow, usual), look)
  local wayside, decorations = Wayside(look)

  local scene = {
    Object "day" {
      Surroundings {
        skybox = "material/sky", skyColor = {0.42, 0.66, 0.80}, ambientLight = day.ambient,
        fog = true, fogColor = day.air, fogDensity = day.fog,
      },
      GraphicFacade { _weatherSystem = "SceneLight", _timeOfDaySystem = "day", mainLight = "sun" },
      TimeOfDaySystem {
        enableWorldTime = true, _dayTime = look.seconds[1], _nightTime = look.seconds[2], _changeTime = 40,
        _daySkyboxMat = day.sky, _NightSkyboxMat = night.sky,
        _realTimeLight = true, _lightSun = "sun", _maxDayInstensity = 1, _maxNightInstensity = 1,
        _daySunColor = Opaque(day.sun), _nightSunColor = Opaque(night.sun),
        _lightSun2 = "lamp", _daySunColor2 = {1, 0.66, 0.34, 1}, _nightSunColor2 = {1, 0.66, 0.34, 1}, _maxNightInstensity2 = 1.1,
        _realTimeAmbinet = true, _maxDayAmbient = 1, _maxNightAmbient = 1,
        _dayAmbinetColor = Opaque(day.ambient), _nightAmbinetColor = Opaque(night.ambient),
        _changeFog = true, _dayFogInstensity = day.fog, _nightFogInstensity = night.fog,
        _dayFogColor = Opaque(day.air), _nightFogColor = Opaque(night.air),
      },
      -- The heroes carry a lamp, which is lit at night.
      Object "lamp" { FollowCamera_TP { _offset = {1.5, -1.8, 10.6} }, Light { range = 9, intensity = 0 } },
      WindZoneManager {},
      Object "wind" { rotation = {0, 70, 0}, WindZone { _windMain = 1.2 } },
      Object "SceneLight" {  -- off while a stage is seen: nobody gets wet there
        WeatherSystem {  -- a shower every five minutes
          enableRain = true, rainSpaceTime = 240, rainTime = 60, enableSnow = false, thunder = "sun",
          lightColor = {0.42, 0.46, 0.56, 1}, lightIntensity = 1, shadowStrenth = 0.45,
        },
        Object "sun" {
          rotation = {45.3, 47.7, 0},
          -- not for the heroes in panels, who have a sun of their own
          Light { kind = "Directional", color = day.sun, cullingMask = 0xFFDFFFFF },
          ShadowMap { size = 24, ahead = 18 },
          AudioSource { clip = "Audio/effect/thunder" },
          Thunder { thunderSource = "sun", gapMin = 6, gapMax = 20 },
        },
      },
    },
  }
  for i = 1, 2 do  -- what lies behind the heroes when they set out
    scene[#scene + 1] = Object("behind_" .. i) {
      position = {-24 * i, 0, 0}, pieces.Floor(look, 24, 6), pieces.Plants(look, 24, look.behind[1], look.behind[2], {}),
    }
  end

  local grown = { active = false }
  for _, ground in ipairs(look.grounds) do grown[#grown + 1] = Ground(look, ground) end
  for _, way in ipairs(look.ways) do grown[#grown + 1] = Way(look, way) end
  land.Add(grown, {
    Wall("wall_logs", "terrain/fence", "palisades"), Wall("wall_flag", "terrain/palisade", "palisades"),
    WallEnd("end_rock", "terrain/rock"), WallEnd("end_stump", "terrain/stump"),
  })
  land.Add(grown, decorations)

  scene[#scene + 1] = Object "SceneRoot" {
    Object "land" {
      SceneGenRoot { initStartPoints = {"road"} },
      NavSurface { radius = 0.4, layers = 4 },  -- terrain
      Object "road" {
        StartPoint { initSet = "grounds", growBounds = { extents = {60, 30, 60} } },
      },
    },
    Choice("grounds", look.grounds), Choice("ways", look.ways),
    Choice("palisades", { {"wall_logs", 2}, {"wall_flag", 1} }), Choice("wall_ends", { {"end_rock", 2}, {"end_stump", 1} }),
    wayside, Object "pieces"(grown),
  }
  return Object(name)(scene)
end

return { Of = Of }
