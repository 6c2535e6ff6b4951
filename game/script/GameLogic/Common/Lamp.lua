-- The great lamp: who sees its light from the land in front comes to the inn. New ones come before old friends, who take
-- turns. Every tenth time somebody rare is new, or an old friend has new clothes; but only once a day, so that there is
-- something tomorrow.
-- Its oil comes from the road, from fights and from the fair. Odo has some as well, for gems.
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameLogic/Common/Wayside")
Lamp = Lamp or {}

local kTenth = 10
--- Deeds that bring oil, one drop each time, so often a day.
local deeds = {
  { name = "fight", most = 4, words = "{0} from fights" }, { name = "fair", most = 3, words = "{0} at the fair" },
  { name = "road", most = 4, words = "{0} on the road" },
}
local kPrice = 10  -- gems for a drop from Odo

--- Whether a hero, a row of ConfHero, is somebody rare.
function Lamp.IsRare(row)
  return row.star > 3
end
--- Whether a hero (ConfHero) can come whom the player has not met. Whoever lives by the road waits there.
function Lamp.IsNew(id)
  return not ConfHero[id].character_type and not Player.Find(id) and not Wayside.Lives(id)
end
--- What the tenth time brings: "hero", "clothes", or, when there has been one of them today or none is left, a large "gift".
local function Tenth()
  Player.Today()
  if Player.treats.news then return "gift" end
  if Lamp.Rare()[1] then return "hero" end
  return Outfits.Missing()[1] and "clothes" or "gift"
end
--- How often it is still lit until then, and what that is: "tomorrow" when there is somebody new on another day.
function Lamp.Promise()
  local promise = Tenth()
  return kTenth - Player.calls % kTenth, promise == "gift" and Lamp.Rare()[1] and "tomorrow" or promise
end

--- Those whom it alone brings, and who have yet to come.
function Lamp.Rare()
  local rare = {}
  for _, id in ipairs(ConfHero.keys) do
    if Lamp.IsRare(ConfHero[id]) and Lamp.IsNew(id) then rare[#rare + 1] = id end
  end
  return rare
end
--- Says how they come.
function Lamp.Explain()
  local isToday = Tenth() == "hero"
  Util.Tell(isToday and "Somebody rare sees the tenth light" or "Somebody rare sees the tenth light, tomorrow", "lamp_off")
end

--- Who sees it from a land (ConfHero ids), whether the player has met them or not.
function Lamp.Neighbours(race)
  local all = {}
  for _, id in ipairs(ConfHero.keys) do
    if ConfHero[id].race == race and (Player.Find(id) or Lamp.IsNew(id)) then all[#all + 1] = id end
  end
  return all
end

--- How much oil there still is to be earned today, and what brings it. With a name, only that deed counts.
function Lamp.Waiting(name)
  Player.Today()
  local drops, words = 0, {}
  for _, deed in ipairs(deeds) do
    local left = deed.most - (Player.treats[deed.name] or 0)
    if left > 0 and (not name or name == deed.name) then drops, words[#words + 1] = drops + left, Say(deed.words, left) end
  end
  return drops, table.concat(words, Say(", "))
end
--- Returns the oil that a deed brings, which may be none.
function Lamp.Earn(name)
  Player.Today()
  local drops = Player.treats[name] or 0
  for _, deed in ipairs(deeds) do
    if deed.name == name and drops < deed.most then
      Player.treats[name], Player.oil = drops + 1, Player.oil + 1
      Player.Save()
      return 1
    end
  end
  return 0
end
--- The same, and says so.
function Lamp.Fill(deed)
  if Lamp.Earn(deed) > 0 then Util.Tell("Oil for the great lamp", "oil", 1) end
end

--- What Odo wants for so many drops, in gems.
function Lamp.Price(drops)
  return kPrice * drops
end
--- Asks whether to give gems for what is missing, and then goes on.
function Lamp.Buy(drops, GoOn)
  local price = Lamp.Price(drops)
  if price > Player.gems then
    local words = drops == 1 and "One drop is missing. Odo the pedlar wants {1} gems."
      or "{0} drops are missing. Odo the pedlar wants {1} gems."
    return Util.Tell(Say(words, drops, price), "oil")
  end
  local words = drops == 1 and "Odo the pedlar has a drop for {1} gems.\nYou have {2}."
    or "Odo the pedlar has {0} drops for {1} gems.\nYou have {2}."
  Util.Offer("Too little oil", Say(words, drops, price, Player.gems), "Give gems", function()
    Player.oil = Player.oil + drops
    Player.Receive(0, -price)
    GoOn()
  end)
end

-- --- Who comes --------------------------------------------------------------------------------------------------------

--- Whether a hero (ConfHero) brings what was promised for that time. Without a promise, who is new and not rare does.
local function IsAwaited(id, promise)
  if promise == "clothes" then return Outfits.Missing(id)[1] ~= nil end
  return Lamp.IsNew(id) and Lamp.IsRare(ConfHero[id]) == (promise == "hero")
end
--- Whoever is awaited comes before old friends. These come in rounds of any order: everybody from that land, then a traveller
--- from elsewhere. Nobody comes twice in a row.
local function Choose(race, promise)
  local fitting, best = {}, -1
  for _, id in ipairs(ConfHero.keys) do
    local isAwaited, came = IsAwaited(id, promise), Player.guests[id]
    if isAwaited or Player.Find(id) then
      local rank = (isAwaited and 8 or 0) + (came == Player.calls - 1 and 0 or 4) + (came and 0 or 2) +
        (ConfHero[id].race == race and 1 or 0)
      if rank > best then fitting, best = {}, rank end
      if rank == best then fitting[#fitting + 1] = id end
    end
  end
  return fitting[math.random(#fitting)]
end

--- Whoever of the line-up is farthest behind learns something.
local function Teach(friend, levels)
  local pupil = Player.Youngest()
  local words = Player.Rise(pupil, levels) and "Has shown {0} a trick. Others watched." or "Has shown {0} a trick."
  return Player.Picture(pupil), Say("Level {0}", pupil.level),
    pupil == friend and Say("Has practised on the way.") or Say(words, Player.NameOf(pupil.id))
end
local function Pay(friend, times)
  local coins = times * Player.Price(friend)
  Player.coins = Player.coins + coins
  return "coin", "+" .. Player.Write(coins), Say("Found it. Nobody has asked where.")
end
local function Hide(_, times)
  Player.rewards = Player.rewards + 2 * times
  return "menu_chest", "+" .. 2 * times, Say("Has left something in the chest.")
end
--- What old friends bring, by their jobs; whoever is rare brings it twice, and the tenth one five times.
local gifts = { [0] = Teach, Pay, Hide, Teach, Pay }

--- The next one who comes: { id, icon, news, words, isNew }. Icon and news stand on the badge, the words below the name
--- unless it is a greeting; isNew is also who has new clothes.
local function Call(race)
  Player.calls = Player.calls + 1
  local promise = Player.calls % kTenth == 0 and Tenth()
  local id = Choose(race, promise)
  local friend = Player.Find(id)
  local guest = { id = id, icon = "star", news = Say("New!"), isNew = true }
  Player.treats.news = Player.treats.news or promise == "hero" or promise == "clothes"
  if promise == "clothes" then
    local missing = Outfits.Missing(id)
    Outfits.Bring(missing[math.random(#missing)])
    guest.icon, guest.words = "coat", Say("Has something new to wear.")
  elseif not friend then
    Player.Meet(id)
  else
    local times = promise and 5 or Lamp.IsRare(ConfHero[id]) and 2 or 1
    guest.icon, guest.news, guest.words = gifts[ConfHero[id].job](friend, times)
    if promise then guest.words = Say("The large bag. Five times as much.") end
    guest.isNew = false
  end
  if Player.guests[id] or ConfHero[id].race ~= race then Player.guests = {} end  -- that was a round
  Player.guests[id] = Player.calls
  return guest
end

--- What guests may have brought, by the words for how much of it there is, and for a single one if these differ.
local treasures = {
  { "{0} coins", function() return Player.coins end }, { "{0} for the chest", function() return Player.rewards end },
  { "{0} levels", function() return math.floor(Player.TeamLevel() * Player.kMost + 0.5) end, "one level" },
}
--- How much of each the player has.
local function Count()
  local amounts = {}
  for i, treasure in ipairs(treasures) do amounts[i] = treasure[2]() end
  return amounts
end
--- Calls so many guests, who know how much of each they have `brought`.
local function CallAll(race, times)
  local guests = {}
  for i = 1, times do
    local before = Count()
    local guest = Call(race)
    guest.brought = Count()
    for j, amount in ipairs(before) do guest.brought[j] = guest.brought[j] - amount end
    guests[i] = guest
  end
  return guests
end
--- What all of them have brought, in words; nil when that is nothing, as from those who come by the road.
function Lamp.Together(guests)
  local words = {}
  for i, treasure in ipairs(treasures) do
    local all = 0
    for _, guest in ipairs(guests) do all = all + (guest.brought and guest.brought[i] or 0) end
    if all > 0 then words[#words + 1] = Say(all == 1 and treasure[3] or treasure[1], Player.Write(all)) end
  end
  return words[1] and Say("All together: {0}", table.concat(words, Say(", ")))
end

--- Calls Welcome with those who come, in their order. Where oil is missing, the player is asked before.
function Lamp.Light(race, times, Welcome)
  if times > Player.oil then return Lamp.Buy(times - Player.oil, function() Lamp.Light(race, times, Welcome) end) end
  Player.oil = Player.oil - times
  local guests = CallAll(race, times)
  Player.Save()
  Welcome(guests)
end

return Lamp
