-- The health of a boss, layer by layer. Whoever opens it says which boss.
local page = use "UI/page"

--- The lowest first; each hides the one below it until it has drained.
local colors = { page.berry, page.ember, page.honey, page.moss, "#7FA6E8" }
local bar = { width = 400, height = 28 }

local slider = {
  position = { 0, -15 },
  Sprite { atlas = "UI/Atlas/toys", spriteName = "bar", type = "Sliced", width = bar.width + 6, height = bar.height + 6, depth = 2 },
  Slider { value = 1 },
}
local layers = {}
for i, color in ipairs(colors) do
  layers[i] = "slider/layer" .. i
  slider[#slider + 1] = Object("layer" .. i) {
    position = { -bar.width / 2, 0 },
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "bar_fill", type = "Sliced", pivot = "Left", width = bar.width, height = bar.height,
      depth = 2 + i, color = color,
    },
  }
end

return Object "boss_head_panel" {
  layer = "UI",
  Panel {},
  CBossHeadPanel {
    m_BossName = "name", m_Number = "layers", m_ArraySprite = layers, mSlider = "slider", mShakeTrans = "shaking",
    bossIcon = "sign", worldBossIcon = "lamp", m_BossHPGo = "health", m_BossHP = "health", mRange_h = 5, mRange_w = 8, mTime = 0.3,
  },
  LuaBehaviour {  -- after the panel, so that it starts later
    scriptShortPath = "GameLogic/Panel/BossHeadPanel", luaVals = page.Values { name = "top/place/shaking/name:Label" },
  },
  page.Side("top", "boss_head_panel", "top") {
    Object "place" {
      position = { 0, 297 },
      Object "shaking" {
        Object "plate" { Sprite { atlas = "UI/Atlas/toys", spriteName = "plate", type = "Sliced", width = 462, height = 88, depth = 1 } },
        Object "sign" { position = { -234, 0 }, Sprite { atlas = "UI/Atlas/toys", spriteName = "sign", width = 60, height = 60, depth = 12 } },
        Object "lamp" { position = { -234, 0 }, Sprite { atlas = "UI/Atlas/toys", spriteName = "lamp_on", width = 64, height = 64, depth = 12 } },
        Object "name" {
          position = { -194, 22 },
          Label { text = "", font = "UI/Font/bold", fontSize = 24, color = page.milk, pivot = "Left", width = 40, height = 26, depth = 11 },
        },
        Object "layers" {
          position = { 200, 22 },
          Label { text = "", font = "UI/Font/bold", fontSize = 26, color = page.honey, pivot = "Right", width = 40, height = 26, depth = 11 },
        },
        Object "slider"(slider),
        Object "health" {
          position = { 0, -15 },
          Label {
            text = "", font = "UI/Font/bold", fontSize = 24, color = page.milk, width = 40, height = 24, depth = 12, effect = "Outline8",
            effectColor = page.ink,
          },
        },
      },
    },
  },
}
