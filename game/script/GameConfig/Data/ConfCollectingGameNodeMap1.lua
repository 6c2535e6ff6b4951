-- The shore at low tide, as ConfJourneyNodeMap1 draws its land: the last line is the nearest, and every second line stands
-- half a cell to the right.
local land = {
  "  ~ ~ ~ r r ~ ~ ~ ~ . c . ~ ~ ",
  " ~ ~ f . r r ~ ~ ~ f = f ~ ~  ",
  "  ~ . c = f ~ ~ ~ # = = . ~ ~ ",
  " ~ ~ . = = # # # # ~ . = . ~  ",
  "  ~ f . W . ~ ~ ~ ~ ~ ~ # ~ ~ ",
  " ~ ~ ~ = ~ ~ f . L ~ ~ # ~ ~  ",
  "  ~ ~ ~ # ~ . . = = G # = . ~ ",
  " ~ . . # ~ . = = m . ~ . S ~  ",
  "  ~ s . = = = . c . ~ ~ . f ~ ",
  " ~ f . l = . v . f ~ ~ ~ ~ ~  ",
  "  ~ ~ . = . . r r ~ ~ ~ ~ ~ ~ ",
  " ~ ~ ~ # ~ ~ r ~ ~ ~ ~ ~ ~ ~  ",
}

--- What stands there: its kind and its row in the kind's sheet. Nobody goes where nothing is said.
local signs = {
  ["."] = {0, 0}, ["="] = {0, 0}, ["#"] = {0, 0},  -- sand, planks, a jetty
  f = {5, 0}, r = {6, 0},                          -- trees, chalk rocks
  c = {1, 1},                                      -- flotsam: ConfCollectingGameGoldenBox
  m = {2, 1}, s = {2, 2},                          -- fights: ConfCollectingGameMonster
  -- a barrier, and what opens it: ConfCollectingGameObstacle, ...Controller
  G = {3, 1}, l = {4, 1},
  v = {7, 1},                                      -- somebody: ConfCollectingGameNPC
  -- a lighthouse; a mill, saltworks: ConfCollectingGameTechBuild, ...ResBuild
  L = {8, 1}, W = {9, 1}, S = {9, 2},
}

ConfCollectingGameNodeMap1 = { keys = {} }
for line, text in ipairs(land) do
  local z, column = #land - line, 0
  for sign in text:gmatch "%S" do
    local what = signs[sign]
    if what then
      local id = #ConfCollectingGameNodeMap1.keys + 1
      ConfCollectingGameNodeMap1.keys[id] = id
      ConfCollectingGameNodeMap1[id] = {
        id = id, horizontal_ordinate = column - z // 2, vertical_ordinate = z, object_type = what[1], object_id = what[2],
        cell_hide = 0,
      }
    end
    column = column + 1
  end
end

return land  -- for the scene, which draws it
