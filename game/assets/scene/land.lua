-- What scenes have in common: things put somewhere, roads, forests, lakes, and the light of a long evening.

local function Put(what, x, z, turn, scale)
  scale = scale or 1
  return Object(what:match "[^/]+$") {
    position = {x, 0, z}, rotation = {0, turn or 0, 0}, scale = {scale, scale, scale}, Instance { of = what },
  }
end

local function Add(list, more)
  for _, each in ipairs(more) do list[#list + 1] = each end
  return list
end

--- Slabs along +x with meadows on both sides; no two neighbours alike.
local function Road(from, to, rows)
  local road = {}
  for i = 0, (to - from) // 4 - 1 do
    local x = from + 4 * i
    road[#road + 1] = Put("terrain/road", x, 0, i % 2 * 180)
    for _, z in ipairs(rows or {-5.8, 5.8, 13.8, 21.8, 29.8, 37.8}) do
      road[#road + 1] = Put("terrain/meadow", x, z, math.random(0, 1) * 180)
    end
  end
  return road
end

--- Trees that do not touch each other; `free` says where there are none. `Make` may take the place of Put, for something else
--- than objects.
local function Forest(left, right, near, far, count, oaks, free, Make)
  local trees, places = {}, {}
  for _ = 1, 9000 do
    if #trees == count then break end
    local x, z = left + math.random() * (right - left), near + math.random() * (far - near)
    local blocked = free and free(x, z)
    for _, other in ipairs(places) do
      blocked = blocked or (x - other[1]) ^ 2 + (z - other[2]) ^ 2 < 3.2
    end
    if not blocked then
      places[#places + 1] = {x, z}
      local tree = math.random() < oaks and "terrain/oak" or "terrain/pine"
      trees[#trees + 1] = (Make or Put)(tree, x, z, math.random(0, 359), 0.75 + 0.6 * math.random())
    end
  end
  return trees
end

--- The sun stands in the upper left. `around` is the middle of what casts shadows, `size` half its width. Other hours than the
--- afternoon have a `look`: colours of the `sun`, of the light from everywhere (`ambient`), of the `air` and the `sky`; how high
--- the sun stands; another `skybox`.
local function Day(around, size, fog, look)
  look = look or {}
  return Object "day" {
    Surroundings {
      skybox = look.skybox or "material/sky", skyColor = look.sky or {0.42, 0.66, 0.80},
      ambientLight = look.ambient or {0.53, 0.54, 0.66},
      fog = true, fogColor = look.air or {0.95, 0.83, 0.70}, fogDensity = fog,
    },
    Object "SceneLight" {
      Object "sun" {
        position = around, rotation = {look.height or 45.3, 47.7, 0},
        Light { kind = "Directional", color = look.sun or {0.74, 0.66, 0.52} },
        ShadowMap { size = size },
      },
    },
  }
end

--- Further parts go along with it.
local function Eye(position, pitch, yaw, view, ...)
  return Object "eye" {
    tag = "MainCamera", position = position, rotation = {pitch, yaw, 0},
    Camera { order = 0.7, fieldOfView = view, cullingMask = 0xFFFFFFDF },  -- over the player's; all but the interface
    ...,
  }
end

--- A river or the sea around that point, as wide and as deep as `size` says. Foam runs along its near and its far side.
local function Lake(middle, size, deep, shallow)
  return Object "water" {
    layer = "Water", position = middle, rotation = {0, 90, 0},
    Renderer {
      mesh = Mesh { shapes = { { shape = "Box", size = {size[2], 0.02, size[1]} } } }, castShadows = false,
      materials = {
        Material { shader = "Kestrim/Water/Water", _Shore = {0.6 / size[2], 0, 0, 0}, _Color = deep, _Shallow = shallow },
      },
    },
    Water { m_WaterMode = "Reflective", m_LightMode = "Specular", m_Quality = "Low", m_ReflectForLowQuality = "scene/sky/day" },
  }
end

return { Put = Put, Add = Add, Road = Road, Forest = Forest, Day = Day, Eye = Eye, Lake = Lake }
