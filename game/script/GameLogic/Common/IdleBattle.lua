-- The fight that goes on while nobody looks: the line-up walks along the road, and meets whom ConfSite lists.
require("GameLogic/Common/Player")
require("GameLogic/Net/Message")
require("GameConfig/Data/ConfSite")
IdleBattle = IdleBattle or { kills = 0, coins = 11 }  -- on this site; coins for each kill

local kStartIdleBattle, kChangeSite = 1015, 2219  -- messages to the host, and from it
local kDoor = 9999  -- map (ConfScene)
local kLamps, kKillsPerLamp = 8, 6
local GELoadSceneEnd, GEFightStartOffline, GEKillMonster = 3, 518, 1102
local events = Game.Common.Events.ClientEventManager.GetInstance()

-- The host asks these where the road goes on.
GameDataMgr = GameDataMgr or {}
GameDataMgr.GuaJiMgr = { m_siteId = Player.site, IsInGuajiBattle = function() return true end }
local battle = Game.Logic.OfflineBattle.OfflineBattleLogic.GetInstance()

--- Goes to the road, or begins anew there with another line-up.
function IdleBattle.Start()
  local request = { { 1, Player.site } }
  for _, place in ipairs(Player.LineUp()) do
    local slot, hero = table.unpack(place)
    request[#request + 1] = { 2, { { 1, hero.id }, { 2, hero.id }, { 3, 1 }, { 4, hero.level }, { 5, slot } } }
  end
  local net = Game.Common.Net.NetManager.GetInstance()
  net.enableLocalService = true  -- the client itself answers
  net:Send(kStartIdleBattle, Message.Write(request))
end

--- Back to the door.
function IdleBattle.Leave()
  Game.Common.GameUIManager.GetInstance():CloseAll()
  MapManager.GetInstance():LoadSceneById(kDoor, function() end)
  Game.State.GameStateManager.GetInstance():TranslateTo("StateLogin")
end

function IdleBattle.IsHere()
  return MapManager.GetInstance():IsHangUpScene()
end

--- The land ends somewhere; then it begins anew, on the next site when enough have fallen.
function IdleBattle.GoFurther()
  local site = ConfSite[Player.site]
  if IdleBattle.kills >= site.monster_kill_num and site.next_id then
    Player.site, IdleBattle.kills, battle.isSiteChanged = site.next_id, 0, true
    GameDataMgr.GuaJiMgr.m_siteId = Player.site
  end
  IdleBattle.Start()
end
NetManager.Register(kChangeSite, IdleBattle.GoFurther)

--- It rests until the player sees it. Weak devices show the heroes only after the event.
local function OnArrive()
  if not IdleBattle.IsHere() then return end
  events:PushEvent(GEFightStartOffline)
  battle:OnUIShowed(nil)
end

--- Whoever falls pays, and after some of them the next lamp is lit.
local function OnKill()
  IdleBattle.kills = IdleBattle.kills + 1
  if IdleBattle.kills % kKillsPerLamp == 0 then Player.lamps = math.min(Player.lamps + 1, kLamps) end
  Player.Receive(IdleBattle.coins)
end
events:RegisterEvent(GELoadSceneEnd, OnArrive)
events:RegisterEvent(GEKillMonster, OnKill)

return IdleBattle
