-- What the player has, and keeps from one start to the next. A server would know it; here nobody else does.
require("GameConfig/Data/ConfHero")
require("GameConfig/Data/ConfHeroOutfit")
require("GameConfig/Data/ConfModel")
require("GameConfig/Data/ConfSite")
Player = Player or {}

Player.kMost = 5  -- heroes who go along; seats stand in `start`
Player.kTries = 2  -- at the guild's raid, each day
Player.kFace = 1005  -- the hero (ConfHero) on the player's own picture, as menu_panel.lua has it
Player.kJobs = { [0] = "Warrior", "Thief", "Mage", "Healer", "Ranger" }
Player.kCasts = { "Whenever it is ready", "With full rage" }  -- when heroes use a skill, by its isnormal (ConfSkill)

--- What everybody begins with.
local start = {
  name = "", isRemembered = true, level = 1, experience = 0, coins = 2480, gems = 31, rewards = 2,
  mile = 36, lamps = 5,  -- how far the road is lit
  renown = 0,  -- the level of the line-up when it came to that mile
  site = 2001, kills = 0,  -- whom the heroes meet there (ConfSite), and how many of them have fallen
  heroes = {
    { id = 1003, level = 24, experience = 0.95 },
    { id = 1001, level = 22, experience = 0.7 },
    { id = 1002, level = 22, experience = 0.35 },
    { id = 1005, level = 18, experience = 0.55 },
    { id = 1004, level = 9, experience = 0.2 },
  },
  fair = { tickets = 3, levels = {} },  -- what it was like at the fair; Fair.lua says how
  -- Heroes by their seats; false where nobody sits. On either side of the road, who strikes farther is behind, as in
  -- a fight: nobody runs through another afterwards.
  formation = { 1001, 1004, 1005, 1003, 1002 },
  seats = { 2, 3, 5, 7, 10 },                    -- where these are on the board (Board), from the front to the back
  wardrobe = { true },                           -- by the outfits (ConfHeroOutfit) that the player has
  dear = {},                                     -- who was dressed last, and who has got the last level
  asked = {},                                    -- what Odo has asked for clothes (Outfits.Offer)
  oil = 12, calls = 4,  -- for the great lamp, and how often it was lit
  guests = {},          -- heroes (ConfHero) who have come to it in this round, and which time that was
  rank = 41, wins = 0,  -- in the peak arena
  dug = 0,              -- the last cross on the chart of the bay that was right
  raidWon = 4, raidHealth = 0.38,  -- posts, and what is left of whoever holds the next one
  raidHits = 0, raidPosts = 0,  -- the player's own part in it
  day = "", raidTries = Player.kTries, treats = {},  -- and what is left of that day, or was taken on it; see Today
  left = 0,             -- when the player was last on the road
  isNew = true,         -- until somebody has greeted them there
  isInTown = false,     -- the town stands behind the main screen
  talker = 0,           -- the number by which other players know this one; 0 before the first talk
  heard = {},           -- the time of the last message that was seen in each thread of the talk
  written = "", writtenIn = 0,  -- what is yet to be said there, and the tab where it was begun
  maps = {},  -- what has been explored, and found there (Exploration)
}

local kKey = "PLAYER"  -- of the settings
local GEUpdateMoney = 5
local settings = Game.Playerprefes.PlayerPrefses

--- As a script that returns it.
local function Text(value)
  if type(value) ~= "table" then return string.format("%q", value) end
  local fields = {}
  for key, field in pairs(value) do fields[#fields + 1] = string.format("[%s]=%s", Text(key), Text(field)) end
  return "{" .. table.concat(fields, ",") .. "}"
end

function Player.Save()
  local kept = {}
  Player.left = (Player.elsewhere or os.time()) - Player.away  -- since when nobody has looked after the road
  for field in pairs(start) do kept[field] = Player[field] end
  kept.name = Player.isRemembered and (Player.host or Player.name) or ""  -- a guest takes nobody's name away
  settings.SetStringValue(kKey, "return " .. Text(kept))
end

--- The level of the fifth best hero.
local function Fifth()
  local levels = {}
  for i, hero in ipairs(Player.heroes) do levels[i] = hero.level end
  table.sort(levels, function(one, other) return one > other end)
  return levels[math.min(Player.kMost, #levels)]
end
--- Who stays at home keeps up: nobody is below the fifth best. Returns whether somebody was.
local function KeepUp()
  local least, wasBehind = Fifth(), false
  for _, hero in ipairs(Player.heroes) do
    if hero.level < least then hero.level, wasBehind = least, true end
  end
  return wasBehind
end

--- The line-up on the board: its sixteen places with the id of a hero or false, from the front to the back. Seats that stay
--- free are where they have been.
function Player.Arrange(places)
  local seats, line = {}, {}
  for place = 1, 16 do
    if places[place] then seats[#seats + 1] = place end
  end
  for _, place in ipairs(Player.seats) do
    if not places[place] and #seats < Player.kMost then seats[#seats + 1] = place end
  end
  table.sort(seats)
  for slot, place in ipairs(seats) do line[slot] = places[place] or false end
  Player.seats, Player.formation = seats, line
end
--- Older games have kept the board beside the line-up, which may have changed since.
local function Names(places)
  local names = ""
  for place = 1, 16 do names = places[place] and names .. " " .. places[place] or names end
  return names
end

--- Another version of the game may have saved less, or heroes that this one does not know.
function Player.Load()
  local text = settings.GetStringValue(kKey, "return {}")
  local whole, saved = pcall(function() return assert(load(text, kKey, "t", {}))() end)
  if not whole or type(saved) ~= "table" then
    LuaDebug.LogError("What the player had cannot be read, a new one begins: " .. tostring(saved))
    saved = {}
  end
  for field, value in pairs(start) do
    Player[field] = value
    if type(saved[field]) == type(value) then Player[field] = saved[field] end
  end
  local known = {}
  for _, hero in ipairs(Player.heroes) do
    local isWhole = type(hero) == "table" and math.type(hero.level) and math.type(hero.experience)
    if isWhole and ConfHero[hero.id] then known[#known + 1] = hero end
  end
  Player.heroes = known[1] and known or start.heroes
  KeepUp()  -- it has not always been so
  for slot, id in pairs(Player.formation) do Player.formation[slot] = Player.Find(id) and id or false end  -- some are gone
  if type(saved.board) == "table" and Names(saved.board) == Names(Player.formation) then Player.Arrange(saved.board) end
  if not ConfSite[Player.site] then Player.site = start.site end
  Player.isNew = saved.isNew or next(saved) == nil  -- older games have greeted everybody
  Player.away, Player.elsewhere = 0, nil  -- seconds; since when
  if Player.left > 0 then Player.away, Player.elsewhere = os.time() - Player.left, os.time() end
end

--- Guests, and who gives no name, are Mila.
function Player.DisplayName()
  return Util.IsBlank(Player.name) and Say("Mila of the Hill") or Player.name
end

--- 12480 as "12,480". There is no room for more than six digits: a million is "1,000K", and ten are "10M".
function Player.Write(number)
  local unit = ""
  for _, larger in ipairs { "K", "M", "B" } do
    if math.abs(number) < (unit == "" and 10 ^ 6 or 10 ^ 4) then break end
    number, unit = number / 1000, larger
  end
  local text = tostring(math.floor(number))
  while true do
    local grouped, count = text:gsub("^(%-?%d+)(%d%d%d)", "%1,%2", 1)
    if count == 0 then return text .. unit end
    text = grouped
  end
end

local function Date() return os.date("%Y-%m-%d") end
--- Whether midnight has come since somebody has asked for Today.
function Player.IsNewDay()
  return Date() > Player.day
end
--- What there is once a day comes back with the next one. The peak arena pays from the second one on.
function Player.Today()
  local day = Date()
  if day > Player.day then Player.raidTries, Player.treats = Player.kTries, { rank = Player.day == "" and 0 or nil } end
  Player.day = day  -- an earlier one once somebody has put the clock back
end

--- Takes one of these. False when that has been done today.
function Player.Treat(name)
  Player.Today()
  local isLeft = not Player.treats[name]
  Player.treats[name] = true
  return isLeft
end

-- --- Coins and gems ---------------------------------------------------------------------------------------------------

function Player.Receive(coins, gems)
  Player.coins, Player.gems = Player.coins + coins, Player.gems + (gems or 0)
  Player.Save()
  Game.Common.Events.ClientEventManager.GetInstance():PushEvent(GEUpdateMoney)
end

--- What pays so many coins on the first mile pays more on each one after it, since levels cost more.
function Player.Worth(coins)
  return coins * Player.mile // start.mile
end

--- A text for a placeholder in a message.
local function Parameter(text)
  local parameter = Game.Common.MessageCodePramData()
  parameter.m_Type, parameter.m_Pram = Game.Common.EMessageCodePramType.EMCPT_Text, text
  return parameter
end
--- False, and a notice, when there are too few coins.
function Player.Spend(coins)
  if coins > Player.coins then
    local missing = Player.Write(coins - Player.coins)
    local words = missing == "1" and 3 or 2  -- ConfMessageCode
    if not Util.IsDoubled("short of " .. missing, 2.5) then  -- as long as the notice can be read
      Util.TellLatest("short", function()
        Game.Common.Message.MessageCodeManager.GetInstance():ShowMessage(words, Parameter(missing))
      end)
    end
    return false
  end
  Player.Receive(-coins)
  return true
end

-- --- Heroes -----------------------------------------------------------------------------------------------------------

Player.chosen = Player.chosen or 1  -- the place among them of whoever was seen last

--- The player's hero of that ConfHero id, or nil.
function Player.Find(id)
  for _, hero in ipairs(Player.heroes) do
    if hero.id == id then return hero end
  end
end

--- All new levels come by this: those of heroes, and the player's own. Returns whether others have risen as well.
function Player.Rise(hero, levels)
  hero.level = hero.level + levels
  return KeepUp()
end

--- Somebody new joins, who is as far as those at home, and is looked at first.
function Player.Meet(id)
  table.insert(Player.heroes, { id = id, level = Fifth(), experience = 0 })
  Player.chosen = #Player.heroes
end

--- Whether the player has taken care of a hero last.
function Player.IsDear(id)
  return Player.dear.dressed == id or Player.dear.taught == id
end

--- Who fights: { slot, hero }, from the first place to the last. Somebody always does.
function Player.LineUp()
  local line = {}
  for slot, id in ipairs(Player.formation) do
    local hero = id and Player.Find(id)
    if hero then line[#line + 1] = { slot, hero } end
  end
  return line[1] and line or { { 1, Player.heroes[1] } }
end

--- Who of them is farthest behind.
function Player.Youngest()
  local young
  for _, place in ipairs(Player.LineUp()) do
    if not young or place[2].level < young.level then young = place[2] end
  end
  return young
end

--- A part of a level. Returns the new level when it is reached.
function Player.Learn(hero, part)
  hero.experience = hero.experience + part
  if hero.experience < 1 then return end
  hero.experience = hero.experience - 1
  Player.Rise(hero, 1)
  return hero.level
end

--- The level of the line-up: an empty place has none.
function Player.TeamLevel()
  local all = 0
  for _, place in ipairs(Player.LineUp()) do all = all + place[2].level end
  return all / Player.kMost
end
--- The same as players read it.
function Player.WholeLevel()
  return math.floor(Player.TeamLevel() + 0.5)
end
--- The same where it is too low against another one.
function Player.Below(level)
  local own = Player.WholeLevel()
  return own < level and own or nil
end

--- What the next level costs, in coins. It rises from mile to mile as what the road pays does (Player.Worth).
function Player.Price(hero)
  return 30 * hero.level + 200
end
local isTold = false  -- that others rise as well; once is enough
--- False when there are too few coins.
function Player.LevelUp(hero)
  if not Player.Spend(Player.Price(hero)) then return false end
  Player.dear.taught = hero.id
  if Player.Rise(hero, 1) and not isTold then  -- with what the hero has learnt since the last one
    isTold = true
    Util.Notice("Those at home learn, too.")
  end
  Player.Save()
  return true
end

--- What a hero can do at a level.
function Player.Strength(hero, level)
  local row = ConfHero[hero.id]
  return {
    health = row.hp_init + level * row.hp_add_lv, attack = row.atk_init + level * row.atk_add_lv,
    defence = row.def_init + level * row.def_add_lv,
  }
end

--- How everybody calls a hero (ConfHero).
function Player.NameOf(id)
  return Say(ConfHero[id].short_name)
end
--- The picture of a hero, as atlases name it: like the model.
function Player.Picture(hero)
  local worn = ConfHeroOutfit[hero.outfit or 0]
  return "hero_" .. ConfModel[worn and worn.model_id or ConfHero[hero.id].model_id].model_name
end

if not Player.heroes then Player.Load() end
return Player
