-- The picture of an item in a notice.
local CommonItem = {}

function CommonItem:InitData(data)
  self.picture.spriteName = data.icon
end

function CommonItem:ClearHeadBoardEffect() end

return CommonItem
