-- The numbers and words that pop up over fighters. ConfHeadInfo says how each kind looks.
local page = use "UI/page"
local atlas = "UI/Atlas/toys"

local function Words(size, depth)
  return Label {
    text = "", font = "UI/Font/bold", fontSize = size, color = "#FFFFFF", width = 40, height = size, depth = depth,
    effect = "Outline8", effectColor = page.ink, effectDistance = { 3, 3 },
  }
end

return Object "head_name_panel" {
  layer = "UI",
  Panel {},
  CHeadNamePanel {
    m_Window = "window", m_HeadDynTemObj = "text", namePanels = { "texts1", "texts2", "texts3", "texts4" },
    UnSeenNode = "unseen", m_SpriteAtals = "icons",
  },
  Object "window" {},
  Object "texts1" {}, Object "texts2" {}, Object "texts3" {}, Object "texts4" {},
  Object "unseen" { active = false },
  Object "icons" { active = false, Sprite { atlas = atlas, spriteName = "star" } },

  Object "text" {
    active = false,
    UIHeadDynamicInfo {
      m_Label = "text/above/moving/number", m_HeadInfoTypeLable = "text/above/moving/number/word",
      m_IconAbsorb = "text/above/moving/number/absorbed", m_MidGameObj = "text/above/moving/number",
      m_FloatTextAnimController = "text/above/moving", m_PushUpTransform = "text/above",
      m_PerPushUpRate = 1, m_MaxPushUpValue = 80,  -- numbers of one fighter do not cover each other
    },
    Object "above" {
      Object "moving" {
        FloatTextAnimController {},
        Animation { clips = { "UI/FloatText/rise", "UI/FloatText/burst" }, playAutomatically = false },
        Object "number" {
          Words(34, 10),
          Object "word" { position = { 0, 30 }, Words(26, 10) },
          Object "absorbed" { position = { 0, 32 }, active = false, Sprite { atlas = atlas, width = 34, height = 34, depth = 9 } },
        },
      },
    },
  },
}
