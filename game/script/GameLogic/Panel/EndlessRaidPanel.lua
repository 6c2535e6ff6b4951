-- Before a gate of the road that does not end: which one it is, who waits, and what they guard.
require("GameConfig/Data/ConfModel")
require("GameLogic/Common/EndlessRaid")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Stage")
local EndlessRaidPanel = {}

local kGates, kBehind = 7, 3  -- that are shown; of those, how many the player has left behind
local panels = Game.Common.GameUIManager.GetInstance()
local honey, quiet = { r = 0.96, g = 0.75, b = 0.23, a = 1 }, { r = 0.8, g = 0.75, b = 0.82, a = 1 }

function EndlessRaidPanel:OnClose()
  Stage.Leave()
end

function EndlessRaidPanel:OnShow()
  Stage.Enter()
  local opened = EndlessRaid.Arrive()
  if opened > 0 then Util.Tell(Say("{0} gates have heard of you and are open", opened), "lamp_on") end
  local gate = EndlessRaid.Gate()
  local waits, gifts = EndlessRaid.Who(gate), FightResult.kinds.Gate.Gain(true)
  self.who.text, self.words.text, self.more.text = Say("Gate {0}", gate), Say(waits.name), Say(waits.words)
  self.ask.text = Say(waits.more)
  self.strength.text = Say("Level {0}", EndlessRaid.Level(gate))
  self.next.text = Say("Then there is another gate")
  for i, gift in ipairs { { "coin", gifts.coins }, { "star", 1000 * gifts.learned }, { "gem", gifts.gems } } do
    local card = self.gifts.transform:Find("gift" .. i)
    card:Find("icon").object:GetComponent(Engine.UI.Sprite).spriteName = gift[1]
    card:Find("count").object:GetComponent(Engine.UI.Label).text = Player.Write(gift[2])
  end
  local first = math.max(gate - kBehind, 1)
  for i = 1, kGates do
    local mark, number = self.gates.transform:Find("gate" .. i), first + i - 1
    local lamp = mark:Find("lamp").object:GetComponent(Engine.UI.Sprite)
    lamp.spriteName = number < gate and "lamp_on" or "lamp_off"
    lamp.width, lamp.height = number == gate and 56 or 44, number == gate and 56 or 44
    local label = mark:Find("number").object:GetComponent(Engine.UI.Label)
    label.text, label.color = tostring(number), number == gate and honey or quiet
  end
  self:ShowWho(waits)
end

--- The stage may still be on its way. After a fight the eye flies through the gate.
function EndlessRaidPanel:ShowWho(waits)
  local goesOn = EndlessRaid.isOpen == true
  EndlessRaid.isOpen = false
  Stage.WhenThere(self.stage, function()
    local model = Outfits.Model { id = waits.hero, outfit = waits.outfit }
    local animation = ConfModel[model].show or "stand"
    self.stage:RefreshChunks({ roadId = goesOn and 1 or 0, heroId = model, animationName = animation }, goesOn)
    if goesOn then self.stage:GoNextChunk() end
  end)
end

function EndlessRaidPanel:OnClickFight() EndlessRaid.Knock() end
function EndlessRaidPanel:OnClickLeave() panels:ShowPanel("endless_raid_panel", false) end

return EndlessRaidPanel
