-- Leads from a fighter to its new target.
local parts = use "Effect/parts"

return parts.Effect("fx_nm_red_line_lod", nil, {
  Object "line" {
    LineWave {
      useCurve = false, traceWidth = 0.12,
      traceMaterial = Material { shader = "Effect/Ribbon", _TintColor = parts.color.berry },
    },
  },
})
