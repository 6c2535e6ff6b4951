-- Rewards on their way to what counts them. It lies inside the panel in which they were claimed.
local page = use "UI/page"
local atlas = "UI/Atlas/toys"

return Object "claim_reward_animation_panel" {
  layer = "UI",
  Panel { depth = 50 },
  ClaimRewardAnimationPanel {
    m_Package = "bag", m_PackageHideTween = "bag", m_TweenTemplate = "flight", m_CurrencyTemplate = "currency",
    m_ItemTemplate = "item", m_ObjTemplate = "thing",
  },

  Object "bag" {
    active = false,
    Widget {
      width = 84, height = 84,
      anchors = {
        right = { target = "claim_reward_animation_panel", relative = 1, absolute = -24 },
        top = { target = "claim_reward_animation_panel", relative = 1, absolute = -20 },
      },
    },
    TweenAlpha { enabled = false, duration = 0.3, delay = 0.4, from = 1, to = 0 },
    ClaimRewardAnimationTarget { m_Target = "chest", m_CrushTween = "chest" },
    Object "chest" {
      Sprite { atlas = atlas, spriteName = "menu_chest", width = 72, height = 72 },
      TweenScale { enabled = false, duration = 0.15, to = { 1.25, 1.25, 1 }, animationCurve = page.thereAndBack },
    },
  },

  Object "flight" {
    active = false,
    ClaimRewardAnimationItem { m_ItemRoot = "swing", m_MainTween = ".", m_SideTween = "swing", m_ShowTween = "." },
    TweenPosition { method = "EaseIn" },
    TweenScale { duration = 0.2, from = { 0, 0, 1 } },
    Object "swing" { TweenPosition { animationCurve = page.thereAndBack } },
  },
  Object "currency" { active = false, TextureWidget { width = 46, height = 46, depth = 2 }, UIRenderTextureAtlasIcon {} },
  Object "item" {
    active = false,
    LuaBehaviour { scriptShortPath = "GameLogic/Item/FlyingItem", luaVals = { { Name = "picture", Obj = "item", regObj = "item:Sprite" } } },
    Sprite { atlas = atlas, spriteName = "menu_chest", width = 60, height = 60, depth = 2 },
  },
  Object "thing" { active = false, LuaBehaviour {} },
}
