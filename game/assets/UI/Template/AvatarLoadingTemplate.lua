-- Hangs over somebody whose model is still on its way.
return Object "AvatarLoadingTemplate" {
  layer = "UI",
  Object "back" { Sprite { atlas = "UI/Atlas/toys", spriteName = "bubble", type = "Sliced", width = 150, height = 96, depth = 1 } },
  Object "words" {
    position = {0, 8},
    Label { text = "...", font = "UI/Font/bold", fontSize = 48, color = "#6E5A43", width = 40, height = 48, depth = 2 },
    TweenAlpha { from = 1, to = 0.3, duration = 0.5, style = "PingPong" },
  },
}
