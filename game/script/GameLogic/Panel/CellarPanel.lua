-- One small stage after the other; "Go on" does what each is for.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Outfits")
local CellarPanel = {}

local types = {
  altar = HeroAltarShowAvatar, awaken = HeroAwakenResultAvatar, union = HeroCompositeSceneAvatar,
  crystal = Game.Logic.Crystal.CrystalSceneAvatar, artifact = ArtifactEffectSceneAvatar, board = MonopolyAvatar,
}
local hints = {
  altar = "The clockwork wants to be wound", awaken = "Somebody wakes up", union = "Both say it was their idea",
  crystal = "It hums when it is touched", artifact = "Too precious to be used", board = "The last one home buys the soup",
}

--- Called when a room is there, and by "Go on" with how often it was touched. What a stage played for the last visitor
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
function rooms.board() end  -- its fields are touched themselves

--- A touch on a treasure does the same as "Go on".
function CellarPanel:OnStart()
  for _, treasure in ipairs { self.crystal, self.artifact } do
    Engine.UI.EventListener.Get(treasure).onClick:Add(function() self:OnClickTouch() end)
  end
end

function CellarPanel:OnShow()
  Stage.Enter()
  self:Enter(self.room or "altar")
end
function CellarPanel:OnClose()
  Util.Forget(spark)
  Stage.Leave()
end

function CellarPanel:Enter(room)
  if self.room then self[self.room]:SetActive(false) end
  self.room, self.touched = room, 0
  self.hint.text = Say(hints[room])
  self.touch:SetActive(room ~= "board")
  self.holder = self[room]:GetComponent(types[room])
  self[room]:SetActive(true)  -- its stage may be there at once, and whoever waited for it in an earlier visit hears of it
  Stage.WhenThere(self.holder, function() rooms[room](self.holder, self[room], 0) end)
end
for room in pairs(rooms) do
  CellarPanel["OnClick" .. room:gsub("^%l", string.upper)] = function(self) self:Enter(room) end
end

function CellarPanel:OnClickTouch()
  if Util.IsDoubled(self.room) then return end
  self.touched = self.touched + 1
  rooms[self.room](self.holder, self[self.room], self.touched)
end

return CellarPanel
