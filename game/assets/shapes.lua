-- Everything is made of simple shapes: { part, shape, size, place, colour }, with a turn in degrees and a glow if need be.
-- Metres; y is up; a figure's origin lies between its feet and it faces +z, so that its right hand is at +x.

local kinds = { box = "Box", ball = "Ball", capsule = "Capsule", cylinder = "Cylinder", cone = "Cone", quad = "Quad" }

--- Shapes as a mesh has them, placed around `origin`. `colors` may replace some.
local function Shapes(parts, origin, colors)
  local shapes = {}
  for _, part in ipairs(parts) do
    local place = part[4]
    shapes[#shapes + 1] = {
      shape = kinds[part[2]] or error(part[1] .. ": there is no shape " .. part[2], 0), size = part[3], color = colors and colors[part[5]] or part[5], turn = part.turn, glow = part.glow,
      place = { place[1] - origin[1], place[2] - origin[2], place[3] - origin[3] },
    }
  end
  return Mesh { shapes = shapes }
end

--- What is all ground casts no shadow: there is nothing below it.
local function Painted(mesh, material)
  return Renderer { mesh = mesh, materials = {material or "material/painted"}, castShadows = material ~= "material/ground" }
end

local pieces = {}  -- their parts, by their names

--- All in one: it never moves.
local function Piece(name, parts)
  pieces[name] = parts
  return Object(name) { layer = "Terrain", Painted(Shapes(parts, {0, 0, 0})) }
end

--- Many pieces as one, which is drawn at once: { {"terrain/oak", x, z, turn, scale}, ... }. Parts may be added as well.
--- `colors` may replace some.
local function Group(name, layer, things, material, colors)
  local parts = {}
  for _, thing in ipairs(things) do
    if type(thing[2]) ~= "number" then
      parts[#parts + 1] = thing
    else
      use(thing[1])
      local turn, scale = thing[4] or 0, thing[5] or 1
      local s, c = math.sin(math.rad(turn)), math.cos(math.rad(turn))
      for _, part in ipairs(pieces[thing[1]:match "[^/]+$"]) do
        local size, place, own = part[3], part[4], part.turn or {0, 0, 0}
        parts[#parts + 1] = {
          part[1], part[2], {size[1] * scale, size[2] * scale, size[3] * scale},
          {
            thing[2] + scale * (place[1] * c + place[3] * s), scale * place[2],
            thing[3] + scale * (place[3] * c - place[1] * s),
          },
          part[5], turn = {own[1], own[2] + turn, own[3]}, glow = part.glow,
        }
      end
    end
  end
  return Object(name) { layer = layer, Painted(Shapes(parts, {0, 0, 0}, colors), material) }
end

return { Piece = Piece, Group = Group, Shapes = Shapes, Painted = Painted }
