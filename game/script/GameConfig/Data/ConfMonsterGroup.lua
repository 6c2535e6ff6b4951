-- Who waits together: heroes (ConfHero) by their slots; stage is a row of ConfStage.
local function Group(id, heroes)
  local list = {}
  for slot = 1, 5 do
    if heroes[slot] then list[#list + 1] = {hero_id = heroes[slot], formation_id = slot, stage = 1} end
  end
  return {id = id, monster_list = list}
end

ConfMonsterGroup = {
  keys = {1, 2, 11, 12, 13},

  [1] = Group(1, {2001, 2005, 2002, 2003, 2004}),
  [2] = Group(2, {2006, [3] = 2001, [5] = 2004}),

  -- On the long road.
  [11] = Group(11, {2001, 2001, 2003, 2002}),
  [12] = Group(12, {2002, 2001, 2004, 2001}),
  [13] = Group(13, {2005, 2002, [4] = 2003, [5] = 2004}),
}
