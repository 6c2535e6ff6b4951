-- Who of the guild has hit how hard.
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Raid")
require("GameLogic/Common/Stage")
local GuildRaidRankPanel = {}

function GuildRaidRankPanel:OnShow()
  local rows = {}
  for i, friend in ipairs(Raid.friends) do
    rows[i] = { portrait = friend[1], name = Say(friend[2]), hits = friend[3], posts = friend[4] }
  end
  rows[#rows + 1] = {
    portrait = Player.Picture { id = Player.kFace }, name = Say("You"), hits = Player.raidHits, posts = Player.raidPosts, isMine = true,
  }
  table.sort(rows, function(a, b) return a.hits > b.hits end)
  for i, row in ipairs(rows) do row.place = i end
  Util.Fill(self.list, rows)
  Stage.WhenThere(self.best, function()
    local models = {}
    for i, place in ipairs(Player.LineUp()) do models[i] = Outfits.Model(place[2]) end
    self.best:ShowAvatars(models)
  end)
  self.all.text = Say("The raid is left of the soup. {0} blows a day, and each post pays.", Player.kTries)
end

return GuildRaidRankPanel
