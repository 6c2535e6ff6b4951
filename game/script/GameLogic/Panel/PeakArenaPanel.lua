-- Above the clouds: the line-up on five stones, and the way to somebody better.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/PeakArenaUtil")
require("GameLogic/Common/Fights")
local PeakArenaPanel = {}

function PeakArenaPanel:OnShow()
  Stage.Enter()
  self.place.text, self.wins.text = tostring(Player.rank), tostring(Player.wins)
  local isFirst = Player.rank <= 1
  self.remark.text = isFirst and Say("It is quiet up here.") or Say("Number {0} snores. Now is the time.", Player.rank - 1)
  self.time.text = Say("The season: {0} days", 12)
  Stage.WhenThere(self.row, function() self:ShowRow() end)
end
function PeakArenaPanel:OnClose()
  Stage.Leave()
end

function PeakArenaPanel:ShowRow()
  local models = {}
  for i, place in ipairs(Player.LineUp()) do models[i] = Outfits.Model(place[2]) end
  self.row:ShowAvatars(models)
  local free = {}
  for i = 1, 5 do free[i] = i > #models end
  AvatarSceneManager.GetInstance():GetAvatarScene(self.row.avatarScenePrefabPath):ShowAddBtnActive(free)
end

--- Whoever waits for a friend asks before doing something else.
function PeakArenaPanel:OnClickInvite()
  PeakArenaUtil.Wait()
  Util.Tell("Your friend looks for their boots", "crest")
end
function PeakArenaPanel:OnClickMatch()
  Game.Common.GameUIManager.GetInstance():ShowPanel("peak_arena_panel", false)
  Fights.Climb()
end

return PeakArenaPanel
