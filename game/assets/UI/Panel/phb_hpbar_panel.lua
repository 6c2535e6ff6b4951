-- What follows the heads of fighters: health, rage and buffs.
local page = use "UI/page"
local atlas = "UI/Atlas/toys"

--- `fill` is drawn over the whole length at 1.
local function Bar(name, y, width, height, fill, depth)
  return Object(name) {
    position = { 0, y },
    Sprite { atlas = atlas, spriteName = "bar", type = "Sliced", width = width, height = height, depth = depth },
    CommonHpBar { m_Bar = ".", m_Foreground = "fill", m_ShieldBar = "shield" },
    Slider { foreground = "fill", value = 1 },
    Object "shield" {
      Slider { foreground = "shine", value = 0 },
      Object "shine" {
        position = { 2 - width / 2, 0 },
        Sprite {
          atlas = atlas, spriteName = "bar_fill", type = "Sliced", pivot = "Left", width = width - 4, height = height - 4,
          depth = depth + 1, color = "#E7F1FF",
        },
      },
    },
    Object "fill" {
      position = { 2 - width / 2, 0 },
      Sprite {
        atlas = atlas, spriteName = fill, type = "Sliced", pivot = "Left", width = width - 4, height = height - 4, depth = depth + 2,
      },
    },
  }
end

--- A buff with what has passed of its time.
local buff = Object "buff" {
  active = false,
  TextureWidget { width = 24, height = 24, depth = 6 },
  UIRenderTextureAtlasIcon {},
  CBuffIconItem { m_Icon = ".", m_CdSlider = "time", m_BuffCount = "count" },
  Object "time" {
    Slider { foreground = "shade", value = 0, fillDirection = "TopToBottom" },
    Object "shade" {
      Sprite { atlas = atlas, spriteName = "inset", type = "Sliced", width = 24, height = 24, depth = 7, color = "#2E243399" },
    },
  },
  Object "count" {
    position = { 9, -8 },
    Label { text = "", font = "UI/Font/bold", fontSize = 16, color = page.milk, width = 20, height = 16, depth = 8, effect = "Outline8", effectColor = page.ink },
  },
}

local function Head(name, width, height)
  return Object(name) {
    active = false,
    UIHeadInfo {
      m_HpBar = "common_hp_bar", m_RageBar = "rage", m_BuffIconPanel = "buffs", m_TweenLabel = "word", m_LabelPlayTween = "word",
      m_BuffIconTexteure = "sign", m_SpritePlayTween = "sign",
    },
    Bar("common_hp_bar", 0, width, height, "frame_xuetiao_biglv", 2),
    Bar("rage", -height + 1, width, height - 3, "slider_hp_teammana_fore", 2),
    Object "buffs" {
      position = { 0, height + 10 },
      CBuffIconPanel { m_ShowMaxIconCount = 4, m_BuffIconItemTemplate = "buff", m_BuffIconGrid = "row", buffPool = "pool" },
      Object "row" { Grid { cellWidth = 26, cellHeight = 26, pivot = "Center" } },
      Object "pool" { active = false },
      buff,
    },
    Object "word" {
      position = { 0, 44 }, active = false,
      Label {
        text = "", font = "UI/Font/bold", fontSize = 28, color = "#FFFFFF", width = 40, height = 28, depth = 9,
        effect = "Outline8", effectColor = page.ink,
      },
      PlayTween { trigger = "OnEnable", resetOnPlay = true, deactivateWhenFinished = true },
      TweenPosition { from = { 0, 30 }, to = { 0, 62 }, duration = 0.9 },
    },
    Object "sign" {
      position = { 0, 52 }, active = false,
      TextureWidget { width = 46, height = 46, depth = 9 },
      UITextureIcon {},
      PlayTween { trigger = "OnEnable", resetOnPlay = true, deactivateWhenFinished = true },
      TweenScale { from = { 0.4, 0.4, 1 }, to = { 1, 1, 1 }, duration = 0.7 },
    },
  }
end

return Object "phb_hpbar_panel" {
  layer = "UI",
  Panel {},
  UIHeadPanel { m_HeadTempletes = { "hero", "enemy", "elite", "tower" } },
  Head("hero", 66, 12), Head("enemy", 66, 12), Head("elite", 96, 14), Head("tower", 84, 12),
}
