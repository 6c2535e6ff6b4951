-- The picture of an item in a notice.
local CommonItem = {}

function CommonItem:InitData(data)
  self.picture.spriteName = data.icon
  self.notice:ResetToBeginning()
  self.notice:PlayForward()  -- until it has faded
end

function CommonItem:ClearHeadBoardEffect() end

return CommonItem
