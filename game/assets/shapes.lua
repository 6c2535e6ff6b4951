-- Figures and terrain are made of simple shapes: { part, shape, size, place, colour }, with a turn in degrees and a glow
-- if need be. Metres; y is up; a figure's origin lies between its feet and it faces +z.

local kinds = { box = "Box", ball = "Ball", capsule = "Capsule", cylinder = "Cylinder", cone = "Cone" }

--- Shapes as a mesh has them, placed around `origin`.
local function Shapes(parts, origin)
  local shapes = {}
  for _, part in ipairs(parts) do
    local place = part[4]
    shapes[#shapes + 1] = {
      shape = kinds[part[2]], size = part[3], color = part[5], turn = part.turn, glow = part.glow,
      place = { place[1] - origin[1], place[2] - origin[2], place[3] - origin[3] },
    }
  end
  return Mesh { shapes = shapes }
end

local function Painted(mesh)
  return Renderer { mesh = mesh, materials = {"material/painted"} }
end

--- All in one: it never moves.
local function Piece(name, parts)
  return Object(name) { layer = "Terrain", Painted(Shapes(parts, {0, 0, 0})) }
end

--- "arm.bow" hangs on "arm" and moves with it; whatever hangs on nothing is an object of its own, for clips to move.
local function Figure(name, parts)
  local figure, groups = { layer = "Player" }, {}
  for _, part in ipairs(parts) do
    local head = part[1]:match "^[^.]+"
    if not groups[head] then
      groups[head] = { name = head }
      groups[#groups + 1] = groups[head]
    end
    table.insert(groups[head], part)
  end
  for _, group in ipairs(groups) do
    local place = group[1][4]
    figure[#figure + 1] = Object(group.name) { layer = "Player", position = place, Painted(Shapes(group, place)) }
  end
  return Object(name)(figure)
end

return { Piece = Piece, Figure = Figure }
