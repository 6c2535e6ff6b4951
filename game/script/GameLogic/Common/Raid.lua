-- Under the hill: the posts of the guild's raid, and how far everybody has come. A server would know; here nobody else does.
require("GameLogic/Common/Player")
Raid = Raid or { friends = { { "hero_ulm", "Greta", 12400, 2 }, { "hero_wolf", "Old Jon", 9120, 2 } } }

Raid.coins, Raid.gems, Raid.oil = 2400, 5, 1  -- that each post pays; the coins are those of the first mile (Player.Worth)
local kHit = 1285  -- what the player adds to the guild's hits each time
local kSeen = 3  -- posts beyond those that are won
-- Column and row of each, and whom one meets there (ConfHero).
Raid.posts = {
  { 0, 1, 2001 }, { 1, 1, 2001 }, { 1, 2, 2004 }, { 2, 2, 2002 }, { 2, 1, 2001 }, { 2, 0, 2003 }, { 3, 0, 2004 }, { 3, 1, 2002 },
  { 4, 1, 2005 }, { 4, 2, 2003 }, { 5, 2, 2004 }, { 5, 1, 2005 }, { 6, 1, 2003 }, { 7, 1, 2006 },
}

function Raid.Foe(post)
  return ConfHero[Raid.posts[post][3]]
end
function Raid.IsSeen(post)
  return post <= Player.raidWon + kSeen
end
--- 1 closed, 2 fought for, 3 won
function Raid.State(post)
  return post <= Player.raidWon and 3 or post == Player.raidWon + 1 and 2 or 1
end
--- How much is left of whoever holds it.
function Raid.Health(post)
  return post <= Player.raidWon and 0 or post == Player.raidWon + 1 and (Player.raidHealth or 1) or 1
end

--- On the day after the last post has fallen, which took a try, all of them are held again. The friends have been early.
function Raid.Today()
  Player.Today()
  if Player.raidWon < #Raid.posts or Player.raidTries < Player.kTries then return end
  Player.raidWon, Player.raidHealth, Player.raidHits, Player.raidPosts = 0, 1, 0, 0
  for _, friend in ipairs(Raid.friends) do Player.raidWon = Player.raidWon + friend[4] end
end

--- The player joins in; a post falls sooner or later.
function Raid.Hit()
  Raid.Today()
  if Player.raidWon >= #Raid.posts or Player.raidTries == 0 then
    Util.Tell("Tomorrow again", "lamp_off")
    return false
  end
  Player.raidTries, Player.raidHealth = Player.raidTries - 1, Player.raidHealth - 0.45
  Player.raidHits = Player.raidHits + kHit
  if Player.raidHealth <= 0 then
    Player.raidPosts = Player.raidPosts + 1
    Player.raidWon, Player.raidHealth, Player.oil = Player.raidWon + 1, 1, Player.oil + Raid.oil
    local coins = Player.Worth(Raid.coins)
    Player.Receive(coins, Raid.gems)
    Util.Tell("It is yours now", "coin", coins)
  end
  Player.Save()
  return true
end

return Raid
