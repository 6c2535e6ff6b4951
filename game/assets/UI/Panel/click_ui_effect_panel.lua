-- A spark wherever the player touches the screen.
return Object "click_ui_effect_panel" {
  layer = "UI",
  Panel { depth = 990 },
  ClickUIEffectPanel { effectTransform = "touch", particleController = "touch" },
  Object "touch" {
    layer = "UI",
    UIParticleWidget { width = 90, height = 90 },
    UIParticleController { m_EffectName = "touch", m_Duration = 0.5 },
  },
}
