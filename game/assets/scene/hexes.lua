-- Lands of hexagons: local hexes = use "scene/hexes". Their sheets draw them, sign by sign; each land says how its signs
--   look.
local shapes = use "shapes"
local Across = 2.4  -- metres from the middle of a cell to the next
local kSide = Across / math.sqrt(3)

--- The picture of a land, as the sheet of its map has it: hexes.Sheet "ConfJourneyNodeMap1"
local function Sheet(name) return use("../script/GameConfig/Data/" .. name) end

--- Where a cell's middle lies; columns count from the left, rows from the nearest.
local function Middle(column, row) return Across * (column + row % 2 / 2), kSide * 1.5 * row end

--- All cells with their signs, in the order of the sheet.
local function Cells(sheet)
  local cells = {}
  for line, text in ipairs(sheet) do
    local row, column = #sheet - line, 0
    for sign in text:gmatch "%S" do
      local x, z = Middle(column, row)
      cells[#cells + 1] = { sign = sign, column = column, row = row, x = x, z = z }
      cells[column .. "/" .. row] = cells[#cells]
      column = column + 1
    end
  end
  return cells
end

--- The directions, in degrees from +x to +z, in which a cell has neighbours with one of these signs.
local function Towards(cell, cells, signs)
  local odd, found = cell.row % 2, {}
  for i, step in ipairs { {1, 0}, {odd, 1}, {odd - 1, 1}, {-1, 0}, {odd - 1, -1}, {odd, -1} } do
    local other = cells[cell.column + step[1] .. "/" .. cell.row + step[2]]
    if other and signs:find(other.sign, 1, true) then found[#found + 1] = 60 * (i - 1) end
  end
  return found
end

local function Some(from, to) return from + math.random() * (to - from) end

--- Things in a ring, which leaves the middle to whoever stands there.
local function Around(count, near, far, put)
  local turn = Some(0, 360)
  for i = 1, count do
    local angle, away = math.rad(turn + i * 360 / count + Some(-16, 16)), Some(near, far)
    put(away * math.cos(angle), away * math.sin(angle))
  end
end

--- A thick hexagon: three boxes across each other.
local function Hexagon(parts, x, z, wide, top, thick, color)
  for turn = 0, 120, 60 do
    parts[#parts + 1] = {
      "hexagon", "box", {wide, thick, wide / math.sqrt(3)}, {x, top - thick / 2, z}, color, turn = {0, turn, 0},
    }
  end
end

--- The land, row by row. `look` has for each sign { top, edge, earth, height, things }: things(cell, Add, cells) puts more
---   on it.
local function Land(sheet, look, material)
  local cells, rows, looks = Cells(sheet), {}, {}
  for sign, ground in pairs(look) do looks[sign] = ground end  -- not every sign has one of its own
  for _, cell in ipairs(cells) do
    local ground = looks[cell.sign] or looks.other
    rows[cell.row] = rows[cell.row] or {}
    local row = rows[cell.row]
    if ground.top then
      local high, tops = ground.height or 0, type(ground.top) == "table" and ground.top or { ground.top }
      Hexagon(row, cell.x, cell.z, Across, high - 0.30, 1.1, ground.earth)
      Hexagon(row, cell.x, cell.z, Across, high - 0.06, 0.24, ground.edge)
      Hexagon(row, cell.x, cell.z, Across - 0.13, high, 0.2, tops[math.random(#tops)])
    end
    if ground.things then
      ground.things(cell, function(thing)
        if type(thing[2]) == "number" then
          thing[2], thing[3] = thing[2] + cell.x, thing[3] + cell.z
        else
          thing[4] = { thing[4][1] + cell.x, thing[4][2], thing[4][3] + cell.z }
        end
        row[#row + 1] = thing
      end, cells)
    end
  end
  local land = {}
  for row = 0, #rows do
    land[#land + 1] = shapes.Group("row_" .. row, "Terrain", rows[row])
    land[#land][4][1][3].materials = { material or "material/map" }
  end
  return Object "land"(land)
end

--- Clouds over all that nobody has seen. Material: Fog/Clouds or Fog/Around.
local function Clouds(from, to, height, material)
  return Object "clouds" {
    Renderer {
      materials = { material or "material/clouds" }, castShadows = false, receiveShadows = false,
      mesh = shapes.Shapes({ {
        "sheet", "box", {to[1] - from[1], 0.01, to[2] - from[2]}, {(from[1] + to[1]) / 2, height, (from[2] + to[2]) / 2},
        "#FFFFFF",
      } }, {0, 0, 0}),
    },
  }
end

return {
  Across = Across, Sheet = Sheet, Some = Some, Around = Around, Towards = Towards,
  Middle = Middle, Cells = Cells, Hexagon = Hexagon, Land = Land, Clouds = Clouds,
}
