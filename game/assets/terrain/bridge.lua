-- 4 m of the road, across a brook. Its banks are those of the land around.
local shapes = use "shapes"

local parts = {
  { "beam_far", "box", {4.10, 0.22, 0.24}, {0, -0.16, 1.44}, "#6B4A3C" },
  { "beam_near", "box", {4.10, 0.22, 0.24}, {0, -0.16, -1.44}, "#6B4A3C" },
}
local tones = {"#A97A55", "#9A6B4A", "#B58760"}
for i = 0, 8 do
  parts[#parts + 1] = {
    "plank_" .. i, "box", {0.40, 0.10, 3.50}, {-1.80 + 0.45 * i, -0.01, 0.05 * (i % 3 - 1)}, tones[i % 3 + 1],
    turn = {0, i * 7 % 5 - 2, 0},
  }
end
for side = -1, 1, 2 do
  for i = -1, 1 do
    parts[#parts + 1] = { "post", "cylinder", {0.16, 0.96, 0.16}, {1.70 * i, 0.36, 1.72 * side}, "#6B4A3C" }
  end
  parts[#parts + 1] = { "rail", "box", {3.90, 0.12, 0.12}, {0, 0.72, 1.72 * side}, "#9A6B4A", turn = {0, 0, side} }
end
return shapes.Piece("bridge", parts)
