-- The fight that goes on while nobody looks: the line-up walks along the road, and meets whom ConfSite lists.
require("GameLogic/Common/Bosses")
require("GameLogic/Common/Lamp")
require("GameLogic/Common/Player")
require("GameLogic/Net/Message")
require("GameConfig/Data/ConfSite")
IdleBattle = IdleBattle or {
  coins = 22,   -- for each kill, on the first mile (Player.Worth)
  lamps = 8,    -- beside each mile
  door = 9999,  -- map (ConfScene)
}

local kStartIdleBattle, kChangeSite = 1015, 2219  -- messages to the host, and from it
local kKillsPerLamp, kKillsPerOil = 3, 24
local kLit = 2                        -- what all lamps of a mile put into the chest
local kNight, kStroll = 8 * 3600, 50  -- seconds without the player that count at most, and those for each kill then
local kFew = 5                        -- kills of which nobody speaks
local kNap = 300                      -- seconds; after a longer pause the device has slept, however slow it is
local GELoadSceneEnd, GEFightStartOffline, GEKillMonster = 3, 518, 1102
local events = Game.Common.Events.ClientEventManager.GetInstance()

-- The host asks these where the road goes on.
GameDataMgr = GameDataMgr or {}
GameDataMgr.GuaJiMgr = { m_siteId = Player.site, IsInGuajiBattle = function() return true end }
local battle = Game.Logic.OfflineBattle.OfflineBattleLogic.GetInstance()

--- Where enough have fallen, the heroes go on to the next site.
local function ChooseSite()
  local site = ConfSite[Player.site]
  if Player.kills < site.monster_kill_num or not site.next_id then return end
  Player.site, Player.kills, battle.isSiteChanged = site.next_id, 0, true
  GameDataMgr.GuaJiMgr.m_siteId = Player.site
  Player.Save()
end

--- Blows are seen as they fall, also where a memory card is slow.
local function FetchBlows()
  local effects, kEffects = Game.Common.ParticleResMgr, 2  -- ConfCacheInfo
  for _, blow in ipairs { "hit", "bite", "dust" } do
    effects.GetInstance():PreloadParticleRes(effects.GetEffectLodName(blow), kEffects)
  end
end

local onTheWay  -- who walks there, as a text
local function Names()
  local names = ""
  for _, place in ipairs(Player.LineUp()) do names = names .. place[1] .. place[2].id end
  return names
end

--- Asks for the road with the present line-up.
local function SetOut()
  ChooseSite()
  FetchBlows()
  onTheWay = Names()
  local request = { { 1, Player.site }, { 3, Bosses.Road(Player.mile) } }
  for _, place in ipairs(Player.LineUp()) do
    local slot, hero = table.unpack(place)
    local wears = hero.outfit or 0
    request[#request + 1] = { 2, { { 1, hero.id }, { 2, hero.id }, { 3, 1 }, { 4, hero.level }, { 5, slot }, { 11, wears } } }
  end
  local net = Game.Common.Net.NetManager.GetInstance()
  net.enableLocalService = true  -- the client itself answers
  TPCamera.GetInstance().autoAdjustRotation = true  -- from wherever a map was seen that is left now
  net:Send(kStartIdleBattle, Message.Write(request))
end

--- Goes to the road, or begins anew there with another line-up.
function IdleBattle.Start()
  MapManager.GetInstance().forceShowLoading = true  -- until the land has grown and the heroes are there
  SetOut()
end
--- The same, and there to a panel over the main screen.
function IdleBattle.Visit(panel)
  IdleBattle.panel = panel
  IdleBattle.Start()
end

--- Back to the door.
function IdleBattle.Leave()
  Game.Common.GameUIManager.GetInstance():CloseAll()
  MapManager.GetInstance().forceShowLoading = true
  MapManager.GetInstance():LoadSceneById(IdleBattle.door, function()
    Game.State.GameStateManager.GetInstance():TranslateTo("StateLogin")
  end)
end

function IdleBattle.IsHere()
  return MapManager.GetInstance():IsHangUpScene()
end

--- The land ends somewhere; then it begins anew. Whoever looks at the town or another panel sees nothing of that.
NetManager.Register(kChangeSite, function()
  local top = Game.Common.GameUIManager.GetInstance():PeekStackPaneName()
  MapManager.GetInstance().forceShowLoading = top == "menu_panel" and not (Stage and Stage.isSeen)
  SetOut()
end)
--- When a panel closes, those walk there who are in the line-up now. The land is still known, and there at once.
function IdleBattle.Follow()
  if not IdleBattle.IsHere() or MapManager.GetInstance().isLoading or Names() == onTheWay then return end
  MapManager.GetInstance().forceShowLoading = false
  SetOut()
end

local counted = os.time()  -- until then the device has been awake, or its sleep was paid
--- The heroes have gone on without any hurry while the game was closed, or the player was elsewhere. Seconds that are left over
--- count the next time.
function IdleBattle.Collect()
  local now = os.time()
  counted = Player.elsewhere and now or counted
  local seconds = math.max(math.min(Player.away + now - (Player.elsewhere or now), kNight), 0)
  local kills = seconds // kStroll
  Player.away, Player.elsewhere = seconds % kStroll, nil
  if kills == 0 then return end
  local coins = kills * Player.Worth(IdleBattle.coins)
  Player.Receive(coins)
  if kills >= kFew then Util.Tell("While you were away", "coin", coins) end
end

--- The device may sleep in the middle of the game. The heroes do not.
Game.Common.Timer.TimerManager.GetInstance():AddTimerTask(1, 0, nil, function()
  local slept = os.time() - counted
  counted = counted + slept
  if slept < kNap or Player.elsewhere or not IdleBattle.IsHere() then return end
  Player.away = Player.away + slept
  IdleBattle.Collect()
end, nil, nil)

--- Whoever comes to another place of the road is told so.
local function Welcome()
  local road = MapManager.GetInstance().sceneId
  if IdleBattle.road and IdleBattle.road ~= road then Util.Tell(Bosses.Welcome(Player.mile), "lamp_on") end
  IdleBattle.road = road
end

--- It rests until the player sees it. Weak devices show the heroes only after the event. Other maps are left at once
--- when their panels could not be fetched: nothing else leads back.
local function OnArrive()
  local panel = IdleBattle.panel
  IdleBattle.panel = nil
  if not IdleBattle.IsHere() then
    Player.elsewhere = Player.elsewhere or os.time()
    local isLost = not StateLogin.active and not Game.Common.GameUIManager.GetInstance():CheckSceneUI()
    if isLost then (Fair and Fair.Leave or IdleBattle.Start)() end
    return
  end
  events:PushEvent(GEFightStartOffline)
  battle:OnUIShowed(nil)
  if Stage and Stage.isSeen then TPCamera.GetInstance():SetActive(false) end  -- the town has been faster
  ApplicationGraphic.EnterScene(TPCamera.GetInstance().Target)  -- on whom it rains
  IdleBattle.Collect()
  Welcome()
  if panel then Game.Common.GameUIManager.GetInstance():ShowPanel(panel, true) end
end

--- The next lamp of the mile, on the road or from the fair; the last one fills the chest. False when all are lit.
function IdleBattle.LightLamp()
  if Player.lamps == IdleBattle.lamps then return false end
  Player.lamps = Player.lamps + 1
  if Player.lamps == IdleBattle.lamps then
    Player.rewards = Player.rewards + kLit
    Game.Common.Sound.SoundManager.GetInstance():PlaySound("level_up")
  end
  return true
end
--- Whoever falls pays, and after some of them the next lamp is lit. There is oil left in every eighth one.
local function OnKill()
  Player.kills = Player.kills + 1
  if Player.kills % kKillsPerLamp == 0 and IdleBattle.LightLamp() and Player.lamps == IdleBattle.lamps then
    Util.Tell("All lamps are lit. Look into the chest.", "lamp_on")
  end
  if Player.kills % kKillsPerOil == 0 then Lamp.Fill("road") end
  Player.Receive(Player.Worth(IdleBattle.coins))
end
events:RegisterEvent(GELoadSceneEnd, OnArrive)
events:RegisterEvent(GEKillMonster, OnKill)

return IdleBattle
