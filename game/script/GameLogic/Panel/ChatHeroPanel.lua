-- Who is meant: a hero whose name somebody has said.
require("GameLogic/Common/Player")
local ChatHeroPanel = {}

function ChatHeroPanel:OnShow(id)
  local row, own = ConfHero[id], Player.Find(id)
  self.name.text, self.words.text = Say(row.name), Say(row.desc)
  self.level.text = own and Say("Level {0}", own.level) or Say("You have not met")
  self.portrait.spriteName, self.job.spriteName = Player.Picture(own or { id = id }), "job_" .. row.job
  local stars = self.stars.transform
  for i = 0, 4 do stars:GetChild(i).object:GetComponent(Engine.UI.Sprite).spriteName = i < row.star and "star" or "star_off" end
end

return ChatHeroPanel
