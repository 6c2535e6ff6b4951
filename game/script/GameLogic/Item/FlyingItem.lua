-- One of several items that were claimed together; each entry names its picture.
local FlyingItem = {}

function FlyingItem:OnInitItem(index, items)
  self.picture.spriteName = items[index + 1] and items[index + 1].icon or "menu_chest"
end

return FlyingItem
