-- The texts over the heads of fighters. Each is either the player's or an enemy's doing.
local function Text(id, color, look)
  look = look or {}
  return {
    id = id, color = color, font_size = look.size or 0, animation = look.animation or "rise", label = look.word or "",
    label_size = 0, label_color = look.wordColor or color, icon = "", coordinate = {}, icon_size = {}, icon_absorb = look.absorb or "",
    prohibit_action = {}, font = "",
  }
end

local white, honey, moss, sky, berry, violet = "FFFFFF", "F6BE3B", "A8E08A", "BBD4FF", "FF8A7A", "C9A6F2"

ConfHeadInfo = { keys = {} }
for id, text in ipairs {
  Text(1, white), Text(2, honey, { size = 46, animation = "burst" }), Text(3, white, { word = "Clonk", wordColor = sky }),
  Text(4, white, { word = "Missed", wordColor = sky }), Text(5, moss), Text(6, violet), Text(7, sky, { word = "Shrugged off" }),
  Text(8, berry), Text(9, berry, { size = 46, animation = "burst" }), Text(10, berry, { word = "Clonk", wordColor = sky }),
  Text(11, white, { word = "Missed", wordColor = sky }), Text(12, moss), Text(13, violet), Text(14, sky, { word = "Shrugged off" }),
  Text(15, honey), Text(16, honey), Text(17, honey, { word = "Rage" }),
  Text(18, white, { absorb = "skill_stand_fast" }), Text(19, berry, { absorb = "skill_stand_fast" }),
  Text(20, honey), Text(21, honey, { size = 46, animation = "burst" }), Text(22, berry), Text(23, berry, { size = 46, animation = "burst" }),
  Text(24, moss), Text(25, moss), Text(26, honey), Text(27, honey), Text(28, honey, { size = 38 }), Text(29, berry, { size = 38 }),
  Text(30, white, { word = "Immune", wordColor = sky }), Text(31, white, { word = "Immune", wordColor = sky }),
} do
  ConfHeadInfo.keys[id] = id
  ConfHeadInfo[id] = text
end
