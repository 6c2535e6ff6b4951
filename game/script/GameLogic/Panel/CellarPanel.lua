-- One small stage after the other. A button does what each is for, which is good for something once a day, and then one reads
-- what has come of it.
require("GameLogic/Common/BoardGame")
require("GameLogic/Common/Stage")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Town")
local CellarPanel = {}

local kLesson, kBoth = 0.25, 0.2  -- of a level, as their pupils say
local GEUpdateMoney = 5

local types = {
  altar = HeroAltarShowAvatar, awaken = HeroAwakenResultAvatar, union = HeroCompositeSceneAvatar,
  crystal = Game.Logic.Crystal.CrystalSceneAvatar, artifact = ArtifactEffectSceneAvatar, board = MonopolyAvatar,
}
local hints = {
  altar = "The clockwork wants to be wound", awaken = "Somebody wakes up", union = "Both say it was their idea",
  crystal = "It hums when it is touched", artifact = "Too precious to be used", board = "The last one home buys the soup",
}
local deeds = {
  altar = "Wind it up", awaken = "Wake her", union = "Try it", crystal = "Touch it", artifact = "Use it", board = "Roll the dice",
}
--- In turn.
local results = {
  altar = { "It ticks. Brannor feels blessed", "It has run down again" }, awaken = { "She was awake" },
  union = { "Now it was nobody's idea", "They want it back as it was" }, crystal = { "Hmmmmm" }, artifact = { "It was nearly used" },
}
--- Returns what teaches these heroes (ConfHero) a part of a level.
local function Teach(part, ...)
  local pupils = { ... }
  return function()
    for _, id in ipairs(pupils) do Player.Learn(Player.Find(id) or Player.Youngest(), part) end
  end
end
--- What the first touch of a day brings: what one reads before, and then, with a picture and perhaps how much it is.
local gifts = {
  altar = { "Teaches Brannor once a day", "Brannor is a quarter of a level wiser", "star", Take = Teach(kLesson, 1001) },
  awaken = { "Teaches Ulm once a day", "Ulm is a quarter of a level wiser", "star", Take = Teach(kLesson, 1003) },
  union = { "Teaches both once a day", "Both are a fifth of a level wiser", "star", Take = Teach(kBoth, 1002, 1004) },
  crystal = { "Hums out some gems once a day", "Something fell out", "gem", 3, Take = function() Player.gems = Player.gems + 3 end },
  artifact = { "Loses a drop of oil once a day", "It drips", "oil", 1, Take = function() Player.oil = Player.oil + 1 end },
}
local ink, milk = { r = 0.18, g = 0.14, b = 0.2, a = 1 }, { r = 1, g = 0.96, b = 0.89, a = 1 }

--- Called when a room is there, and by its button with how often it was touched. What a stage played for the last visitor
--- would play again.
local rooms, spark = {}, nil
function rooms.altar(holder, object, touched)
  if touched == 0 then return holder:ShowAltarHero(Outfits.ModelOf(1001), object, 0) end
  holder:SwithModel(touched % 2 + 1)
  holder:PlayEffect(1)
end
function rooms.awaken(holder, object, touched)
  if touched == 0 then
    holder:HideTweenEffect()
    holder:HideEffect2()
    return holder:ShowAvatarByTemplateId(Outfits.ModelOf(1003))
  end
  holder:PlayTweenEffect()
  holder:TweenEffectToPosition(object.transform.position, 0.5)
  Util.Forget(spark)
  spark = Util.Later(0.5, function()
    holder:HideTweenEffect()
    holder:PlayEffect2()
  end)
end
function rooms.union(holder, _, touched)
  holder:HideAvatar()
  if touched % 2 == 1 then
    holder:PlayCompositeEffect()
    holder:ShowAvatarByTemplateId(Outfits.ModelOf(1005))
    return holder:PlayAnimation("birth")
  end
  holder:ShowAvatarByTemplateId(Outfits.ModelOf(1004), "stand", nil, -1, 1)
  holder:ShowAvatarByTemplateId(Outfits.ModelOf(1002), "stand", nil, -1, 2, false)
end
function rooms.crystal(holder, _, touched)
  holder:PlayEffect(touched > 0)
  if touched == 0 then holder:PlayLoopEffect() end
end
function rooms.artifact(holder, _, touched)
  if touched > 0 then holder:PlayEffect("level_up_lod1", 1.5, function() end) end
end
function rooms.board(_, _, touched)
  if touched == 0 then BoardGame.Show() else BoardGame.Throw() end
end

--- A touch on a treasure does the same as the button.
function CellarPanel:OnStart()
  for _, treasure in ipairs { self.crystal, self.artifact } do
    Engine.UI.EventListener.Get(treasure).onClick:Add(function() self:OnClickTouch() end)
  end
end

function CellarPanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEUpdateMoney, function() self:ShowToday() end)
end

function CellarPanel:OnShow()
  Stage.Enter()
  self:Enter(self.room or "altar")
end
function CellarPanel:OnClose()
  Util.Forget(spark)
  Stage.Leave()
end

--- The button of the room where one is looks pressed.
function CellarPanel:Mark(room, isHere)
  self[room .. "Face"].spriteName = isHere and "chip_on" or "button_calm"
  self[room .. "Name"].color = isHere and milk or ink
end

function CellarPanel:Enter(room)
  if self.room then
    self[self.room]:SetActive(false)
    self:Mark(self.room, false)
  end
  self:Mark(room, true)
  self.room, self.touched = room, 0
  self.hint.text, self.touchText.text = Say(hints[room]), Say(deeds[room])
  self:ShowToday()
  self.holder = self[room]:GetComponent(types[room])
  self[room]:SetActive(true)  -- its stage may be there at once, and whoever waited for it in an earlier visit hears of it
  Stage.WhenThere(self.holder, function() rooms[room](self.holder, self[room], 0) end)
end
for room in pairs(rooms) do
  CellarPanel["OnClick" .. room:gsub("^%l", string.upper)] = function(self) self:Enter(room) end
end

--- A lamp is lit where something waits today.
function CellarPanel:ShowToday()
  for room in pairs(rooms) do
    local waits = Town.Waits(room)
    self[room .. "Lamp"].spriteName = waits and "lamp_on" or "lamp_off"
    if room == self.room then
      local today = gifts[room] and Say(gifts[room][1]) or Say("{0} more today", BoardGame.Left())
      self.today.text = waits and today or Say("Tomorrow again")
    end
  end
end

function CellarPanel:Take(room)
  local gift = gifts[room]
  if not gift or not Player.Treat(room) then return end
  gift.Take()
  Player.Receive(0)
  Util.Tell(gift[2], gift[3], gift[4])
end

function CellarPanel:OnClickTouch()
  if Util.IsDoubled(self.room) then return end
  self.touched = self.touched + 1
  rooms[self.room](self.holder, self[self.room], self.touched)
  self:Take(self.room)
  local said = results[self.room]
  if said then self.hint.text = Say(said[(self.touched - 1) % #said + 1]) end
end

return CellarPanel
