-- A line of the raid's ranks.
require("GameLogic/Common/Player")
local RaidRankRow = {}

function RaidRankRow:OnInitItem(_, row)
  if not row then return end
  self.place.text, self.portrait.spriteName, self.name.text = tostring(row.place), row.portrait, row.name
  self.posts.text, self.hits.text = Say(row.posts == 1 and "One post" or "{0} posts", row.posts), Player.Write(row.hits)
  self.mine:SetActive(row.isMine == true)
end

return RaidRankRow
