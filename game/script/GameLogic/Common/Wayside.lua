-- Who lives along the road. They join as soon as their mile lies behind the player.
require("GameLogic/Common/Player")
Wayside = Wayside or {}

--- Their miles and who they are (ConfHero), in the order of the road.
Wayside.homes = {
  { mile = 40, hero = 1006 }, { mile = 52, hero = 1007 }, { mile = 66, hero = 1008 }, { mile = 100, hero = 1011 },
}

--- Whether a hero is still at home there.
function Wayside.Lives(id)
  for _, home in ipairs(Wayside.homes) do
    if home.hero == id then return not Player.Find(id) end
  end
  return false
end

--- Whether somebody is at home at that mile.
function Wayside.At(mile)
  for _, home in ipairs(Wayside.homes) do
    if home.mile == mile then return Wayside.Lives(home.hero) end
  end
  return false
end

--- Those who stand at the inn's door with their bags.
function Wayside.Waiting()
  local waiting = {}
  for _, home in ipairs(Wayside.homes) do
    local isHere = home.mile < Player.mile and not Player.Find(home.hero)
    if isHere then waiting[#waiting + 1] = home.hero end
  end
  return waiting
end
--- Lets them in, and shows them.
function Wayside.Welcome()
  local guests = {}
  for i, id in ipairs(Wayside.Waiting()) do
    Player.Meet(id)
    guests[i] = { id = id, icon = "star", news = Say("New!"), isNew = true }
  end
  if not guests[1] then return end
  Player.Save()
  Game.Common.GameUIManager.GetInstance():ShowPanel("hero_summon_panel", true, "", "", guests)
end

return Wayside
