-- What the player has. The sample game starts everybody with the same.
Player = Player or {
  name = "Mila", level = 24, experience = 0.62,
  coins = 12480, income = 132, gems = 31, rewards = 2,
  place = "Old Road, mile 36",
  heroes = {
    { id = 1003, level = 24, experience = 0.95 },
    { id = 1001, level = 22, experience = 0.7 },
    { id = 1002, level = 22, experience = 0.35 },
    { id = 1005, level = 18, experience = 0.55 },
    { id = 1004, level = 9, experience = 0.2 },
  },
}

local GEUpdateMoney = 5

--- 12480 as "12,480"
function Player.Write(number)
  local text = tostring(math.floor(number))
  while true do
    local grouped, count = text:gsub("^(%-?%d+)(%d%d%d)", "%1,%2", 1)
    if count == 0 then return text end
    text = grouped
  end
end

--- False, and a notice, when there are too few coins.
function Player.Spend(coins)
  if coins > Player.coins then
    Game.Common.MessageCodeManager.GetInstance():ShowMessage(2, Player.Parameter(Player.Write(coins - Player.coins)))
    return false
  end
  Player.coins = Player.coins - coins
  Game.Common.Events.ClientEventManager.GetInstance():PushEvent(GEUpdateMoney)
  return true
end

--- A text for a placeholder in a message.
function Player.Parameter(text)
  local parameter = Game.Common.MessageCodePramData()
  parameter.m_Type, parameter.m_Pram = Game.Common.EMessageCodePramType.EMCPT_Text, text
  return parameter
end

--- The picture of a hero, as atlases name it.
function Player.Picture(hero)
  return "hero_" .. ConfHero[hero.id].short_name:lower()
end

--- What a hero can do at a level.
function Player.Strength(hero, level)
  local row = ConfHero[hero.id]
  return {
    health = row.hp_init + level * row.hp_add_lv, attack = row.atk_init + level * row.atk_add_lv,
    defence = row.def_init + level * row.def_add_lv,
  }
end

return Player
