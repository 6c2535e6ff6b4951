-- Somebody steps into the light: one after the other, when the lamp was lit often or some have waited at the door.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Lamp")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Board")
require("GameLogic/Common/Town")
local panels = Game.Common.GameUIManager.GetInstance()
local HeroSummonPanel = {}

local greetings = {
  [1001] = "Is this the inn? I have brought my own door.", [1002] = "So bright. One lamp would have done.",
  [1003] = "Who has cooked here? Let me.", [1004] = "Sniffs. Stays.", [1005] = "Which one of you has left the light on?",
  [1006] = "I have a letter for you. It says that I am coming.", [1007] = "Please do not clap. They take it personally.",
  [1008] = "Come in! Oh. This is your house.",
  [1009] = "Oh. There it is. There it is. There it is.", [1010] = "You may show me to my pond.",
  [1011] = "Somebody had left a light on. It was you.",
}

--- A touch on the guest does the same as the button.
function HeroSummonPanel:OnStart()
  Engine.UI.EventListener.Get(self.show.object).onClick:Add(function()
    Util.Click()
    self:OnClickWelcome()
  end)
end

--- Guests are those of Lamp.Light. Without a land they have come by the road.
function HeroSummonPanel:OnShow(guests, land)
  Stage.Enter()
  if guests then self.guests, self.land = guests, land end
  self.place = 1
  self.again:SetActive(self.land ~= nil)
  self:Reveal()
  if not Stage.Has(self.show) then Stage.WhenThere(self.show, function() self:Reveal() end) end
end
function HeroSummonPanel:OnClose()
  Util.Forget(self.coming)
  self.show:StopAudio()
  Stage.Leave()
end

--- The first second of each guest is theirs: whoever clicks twice still sees everybody.
function HeroSummonPanel:Reveal()
  local guest = self.guests[self.place]
  local row = ConfHero[guest.id]
  self:Describe(guest, row)
  self.who:SetActive(false)
  self.skip:SetActive(self.place < #self.guests)
  self.welcome.text = Say(self.place < #self.guests and "Next, please" or "Come on in")
  Util.Forget(self.coming)
  self.coming = Util.Later(1, function()
    self.coming = nil
    self.who:SetActive(true)  -- also when their light cannot be fetched
  end)
  self.show:HideAvatar()
  self.show:SetInEffectActive(true)
  self.show:SetHeroRace(row.race, row.star, function() self:Welcome(row) end, false)
end

function HeroSummonPanel:Describe(guest, row)
  self.name.text, self.words.text = Say(row.name), guest.words or Say(greetings[guest.id] or "...")
  self.race.spriteName, self.job.spriteName = "race_" .. row.race, "job_" .. row.job
  self.gift.spriteName, self.news.text = guest.icon, guest.news
  local stars = self.stars.transform
  for i = 0, 4 do
    stars:GetChild(i).object:GetComponent(Engine.UI.Sprite).spriteName = i < row.star and "lamp_on" or "lamp_off"
  end
  self.left.text = Player.oil > 0 and Say("{0} oil left", Player.oil) or Say("For {0} gems", Lamp.Price(1))
end

--- With the light.
function HeroSummonPanel:Welcome(row)
  self.show:SetInEffectActive(false)
  self.show:ShowAvatarByTemplateId(Outfits.ModelOf(row.id), "birth")
  self.show:PlayCameraAnimation(Lamp.IsRare(row) and "summon_rare" or "summon_arrive")
  self.who:SetActive(true)
end

local function Offer(hero, seat, other)
  Util.Ask({
    title = Say("{0} wants to come along", Player.NameOf(hero.id)),
    text = Board.Reason(hero, other) .. "\n" .. Say("Those at home learn, too."), sure = "Off we go", cancel = "Later",
  }, function()
    Board.Sit(hero, seat)
    Town.SetOut()
  end, function() end)
end

--- Whoever has come alone by the road would fight as well, at once: on a free seat, or in place of somebody.
function HeroSummonPanel:Leave()
  local hero = not self.land and #self.guests == 1 and Player.Find(self.guests[1].id)
  local seat, other
  if hero then seat, other = Board.SeatFor(hero) end
  if hero and not other then Board.Sit(hero, seat) end  -- before the line-up is seen again
  panels:ShowPanel("hero_summon_panel", false)
  if other then Offer(hero, seat, other) end
end

function HeroSummonPanel:OnClickWelcome()
  if self.coming then return end
  if self.place == #self.guests then return self:Leave() end
  self.place = self.place + 1
  self:Reveal()
end
--- To the next one who is new, or to the last one, and to what all have brought.
function HeroSummonPanel:OnClickSkip()
  if self.place == #self.guests then return self:OnClickWelcome() end
  repeat self.place = self.place + 1 until self.place == #self.guests or self.guests[self.place].isNew
  self:Reveal()
  if self.place == #self.guests then self.words.text = Lamp.Together(self.guests) or self.words.text end
end
--- Whoever sees it comes last: others may still be on their way.
function HeroSummonPanel:OnClickAgain()
  if self.coming then return end
  Lamp.Light(self.land, 1, function(guests)
    table.insert(self.guests, guests[1])
    self.place = self.place + 1
    self:Reveal()
  end)
end

return HeroSummonPanel
