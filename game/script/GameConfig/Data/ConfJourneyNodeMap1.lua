-- The land of the first journey, as it lies there: the last line is the nearest, and every second line stands half a
-- cell to the right. Each sign is a cell.
local land = {
  "  r r f f r r r f f r r r f f f ",
  " r r f f = = P r f f r r r f f  ",
  "  r f . f = f r r f . . r r f f ",
  " r f . = B f r r f . c . r f f  ",
  "  f f = . f f f f . . b . f f f ",
  " f C = a f ~ ~ f = = = . . f r  ",
  "  f . = = # # = = . . G = f r r ",
  " f f . ~ ~ ~ p = . s . . = f r  ",
  "  f . ~ ~ w = = . . f . . = v f ",
  " f . ~ . = = m . f f . c . . f  ",
  "  . ~ t = . . . f f l . . . f f ",
  " ~ ~ . = . f . . f f . . f f f  ",
}

--- What stands there: its kind and its row in the kind's sheet. Nobody goes where nothing is said.
local signs = {
  ["."] = {0, 0}, ["="] = {0, 0}, ["#"] = {0, 0},  -- meadow, road, bridge
  f = {5, 0}, r = {6, 0},                          -- forest, rocks
  c = {1, 1}, C = {1, 2},                          -- chests: ConfJourneyGoldenBox
  m = {2, 1}, s = {2, 2}, b = {2, 3}, B = {2, 4},  -- fights: ConfJourneyMonster
  G = {3, 1}, l = {4, 1},                          -- a barrier, and what opens it: ConfJourneyObstacle, ...Controller
  a = {7, 1}, t = {8, 1}, w = {10, 1},             -- a shrine, a camp, a well: ...Buffstatue, ...Camp, ...Spring
  v = {9, 1}, p = {9, 2}, P = {9, 3},              -- a traveller, a pedlar, an arch to elsewhere: ConfJourneyNPC
}

ConfJourneyNodeMap1 = { keys = {} }
for line, text in ipairs(land) do
  local z, column = #land - line, 0
  for sign in text:gmatch "%S" do
    local what = signs[sign]
    if what then
      local id = #ConfJourneyNodeMap1.keys + 1
      ConfJourneyNodeMap1.keys[id] = id
      ConfJourneyNodeMap1[id] = {
        id = id, horizontal_ordinate = column - z // 2, vertical_ordinate = z, object_type = what[1], object_id = what[2],
        cell_hide = 0,
      }
    end
    column = column + 1
  end
end

return land  -- for the scene, which draws it
