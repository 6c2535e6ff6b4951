-- Upright screens have room above and below: there these windows are as large as fits, so that they can be read.
local panels, events = Game.Common.GameUIManager.GetInstance(), Game.Common.Events.ClientEventManager.GetInstance()
local names = {
  "explore_panel", "greeting_panel", "guild_raid_rank_panel", "hero_panel", "journey_wish_panel", "offline_panel",
  "settings_panel", "tip_download_panel", "tip_prompt_panel", "tip_raid_battle_normal", "tip_raid_difficulty_choose",
}

local GEShowPanel, GEOnGameViewChanged = 801, 1500
local kWidth, kHeight = 1240, 900  -- of the screen without its bars, in units of panels
local kMore = { x = 60, y = 90 }   -- what stands out of a card: its sign and the cross

local function Fit(panel)
  local parts = panel.object.transform
  local card = (parts:Find("card/face") or parts:Find("window/card/face")).object:GetComponent(Engine.UI.Sprite)
  local most = math.min(kWidth / (card.width + kMore.x), kHeight / (card.height + kMore.y))
  local isUpright = Engine.Screen.height > Engine.Screen.width
  parts.localScale = Engine.Vector3(1, 1, 1) * (isUpright and most or 1)
end
local function FitAll()
  for _, name in ipairs(names) do
    local panel = panels:GetPanel(name)
    if panel then Fit(panel) end
  end
end
events:RegisterEvent(GEShowPanel, FitAll)
events:RegisterEvent(GEOnGameViewChanged, FitAll)
