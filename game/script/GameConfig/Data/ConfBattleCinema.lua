-- Cut-scenes that a won fight stops for, by the group of monsters (ConfMonsterGroup). trigger_type 0: all enemies are dead;
-- 1: monster_template has this part of its health left. timeline_language: pairs of ConfLanguage and ConfTimeline.
ConfBattleCinema = {
  keys = {2},

  [2] = {id = 2, trigger_type = 0, timeline_language = "2:1", path = "Cinema/old_milestone"},
}

-- Bosses of the road (GameLogic/Common/Bosses.lua) stay in the last mile of their place, and move on in the others.
for hero, film in pairs {
  [2013] = "old_milestone", [2007] = "toll_master", [2008] = "harvest_king", [2009] = "grandfather_boar",
  [2010] = "captain_rust", [2011] = "old_pinch", [2012] = "snuffer",
} do
  for turn = 0, 3 do
    local id = hero * 10 + turn
    table.insert(ConfBattleCinema.keys, id)
    ConfBattleCinema[id] = {id = id, trigger_type = 0, path = "Cinema/" .. film .. (turn > 0 and "/leaves_" .. turn or "")}
  end
end
