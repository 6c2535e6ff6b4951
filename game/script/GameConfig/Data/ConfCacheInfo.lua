-- How many unused objects the pools keep, for weak, middling and strong devices: 1 figures, 2 effects, 3 the effects of
-- a fight, which are loaded before it begins.
local function Keep(id, seconds, few, some, many)
  local function Between(least, most) return {min_count = least, max_count = most} end
  return {id = id, life_time = seconds, quality_infos = {Between(0, few), Between(1, some), Between(2, many)}}
end

ConfCacheInfo = {
  keys = {1, 2, 3},

  [1] = Keep(1, 60, 3, 5, 8),
  [2] = Keep(2, 30, 4, 8, 12),
  [3] = Keep(3, 60, 4, 6, 8),
}
