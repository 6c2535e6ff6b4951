-- Holds the bubbles over figures.
return Object "hero_bubble_panel" { layer = "UI", Panel {}, LuaUIPanel {} }
