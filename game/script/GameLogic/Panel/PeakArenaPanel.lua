-- Above the clouds: the line-up on five stones, and the way to somebody better.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/PeakArenaUtil")
require("GameLogic/Common/Peak")
local PeakArenaPanel = {}

function PeakArenaPanel:OnShow()
  Stage.Enter()
  Peak.Pay()  -- the main screen has paid before, unless midnight has come since
  self.place.text, self.wins.text = tostring(Player.rank), tostring(Player.wins)
  local isFirst, next, level = Player.rank <= 1, Peak.Next(), Peak.Level()
  self.remark.text = isFirst and Say("It is quiet up here.") or Say("Number {0} snores. Now is the time.", next)
  self.match.text = isFirst and Say("Who is next?") or Say("Wake number {0}", next)
  self.hint.text = Say("Level {0} against {1}", Player.WholeLevel(), level)
  local today = Player.treats.rank or 0
  self.gems.text = today > 0 and Say("{0} gems today", today) or Say("{0} gems tomorrow", Peak.Wage(Player.rank))
  self.more.text = isFirst and Say("Nobody gets more.") or Say("Place {0} pays {1} a day", next, Peak.Wage(next))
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
  Peak.Climb()
end
function PeakArenaPanel:OnClickWatch()
  Game.Common.GameUIManager.GetInstance():ShowPanel("peak_arena_panel", false)
  Fights.WatchArena()
end

return PeakArenaPanel
