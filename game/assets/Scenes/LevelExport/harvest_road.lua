-- Between the fields, to the mill: stubble, sheaves, and somebody who still grinds.
local inn, land, road = use "scene/inn", use "scene/land", use "scene/road"

--- Rows of stubble.
local function Stubble(length)
  local parts = {}
  for z = -8, 20, 1.3 do
    if math.abs(z) > 2.4 then parts[#parts + 1] = inn.Box({length, 0.02, 0.5}, {length / 2, -0.05, z}, "#C2AA50") end
  end
  return parts
end

return road.Of("harvest_road", {
  day = { sun = {0.86, 0.72, 0.46}, ambient = {0.52, 0.49, 0.56}, air = {1.0, 0.80, 0.52}, fog = 0.016 },
  colors = {
    ["#86AD5C"] = "#D2BC5E", ["#A9CC70"] = "#F2DF90", ["#F4A7B2"] = "#D93A4A",
    ["#D8B98C"] = "#B98F66", ["#C9A578"] = "#A67C56", ["#E6CDA4"] = "#C9A27A",
  },
  grass = "terrain/dry_grass", Litter = Stubble, forest = {20, 18}, behind = {16, 1},
  wayside = { {"terrain/sheaf", 3}, {"terrain/bale", 1} },
  grounds = {
    { "field", 3, trees = 16, oaks = 1, things = {
      {"terrain/sheaf", 3, 8, 0, 1.2}, {"terrain/sheaf", 4.4, 9, 70, 1.1}, {"terrain/sheaf", 9, 10.6, 0, 1.3},
      {"terrain/sheaf", 14.4, 7.6, 30, 1.2}, {"terrain/sheaf", 15.6, 8.6, 80, 1}, {"terrain/sheaf", 21, 10, 0, 1.2},
    } },
    { "mill", 3, trees = 14, oaks = 1, more = { land.Put("terrain/turning_sails", 12, 12, 0, 0.8) }, things = {
      {"terrain/mill", 12, 12, 0, 0.8}, {"terrain/sheaf", 5, 8, 0, 1.2}, {"terrain/bale", 17, 8, 20, 1.4},
      {"terrain/sheaf", 20, 9, 0, 1.2},
    } },
    { "farm", 2, trees = 14, oaks = 1, things = {
      {"terrain/cottage", 7, 10.4, -12, 1.4}, {"terrain/bale", 11, 8, 20, 1.4}, {"terrain/bale", 12.6, 8.6, -8, 1.3},
      {"terrain/sheaf", 18, 8, 0, 1.2}, {"terrain/sheaf", 19.4, 9.4, 40, 1.2},
    } },
    { "fence", 1, trees = 16, oaks = 1, camp = true },
  },
  ways = {
    { "bridge", 1, brook = true }, { "path", 3, things = { {"terrain/bale", 2, 4.4, 20, 1.2} } },
  },
})
