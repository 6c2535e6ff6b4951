-- Cards of heroes in lists: local cards = use "UI/hero_card"
-- The list names each card's object after its place, so that what is clicked lies inside.
local page = use "UI/page"
local atlas = "UI/Atlas/toys"

local function Picture(name, sprite, x, y, width, height, depth, look)
  look = look or {}
  return Object(name) {
    position = { x, y }, active = look.active,
    Sprite {
      atlas = atlas, spriteName = sprite, type = "Sliced", width = width, height = height, depth = depth,
      color = look.color or "#FFFFFF", pivot = look.pivot or "Center",
    },
  }
end

local function Text(name, x, y, size, color, pivot, look)
  local fields = {
    text = "", font = "UI/Font/bold", fontSize = size, color = color, pivot = pivot, width = 40, height = size, depth = 10,
  }
  for field, value in pairs(look or {}) do fields[field] = value end
  return Object(name) { position = { x, y }, Label(fields) }
end

--- From its middle. `script` gets the parts by their names, and hears OnClickCard.
local function HeroCard(script)
  local stars = {}
  for i = 1, 5 do stars[i] = Picture("star" .. i, "star", -73 + 22 * i, -68, 24, 24, 6) end
  return Object "hero_card" {
    LuaBehaviour {
      scriptShortPath = script,
      luaVals = page.Values {
        hero = "hero", frame = "hero/frame:Sprite", portrait = "hero/portrait:Sprite", job = "hero/job:Sprite",
        name = "hero/name:Label", level = "hero/level:Label", experience = "hero/experience:ProgressBar",
        stars = "hero/stars", place = "place", lamp = "place/lamp:Sprite", words = "place/words:Label",
        mile = "place/mile:Label",
      },
    },
    LuaUIListItem {},
    Object "Card" {
      Widget { width = 148, height = 234 },
      BoxCollider {},
      DragScrollView {},
      Button { audioType = 1, onClick = "OnClicked" },
    },
    Object "hero" {
      Picture("frame", "card", 0, 0, 148, 234, 3),
      Picture("portrait", "hero_ulm", 0, 43, 130, 130, 4),
      Picture("job", "job_0", -52, 95, 40, 40, 7),
      Text("name", -60, -40, 23, page.ink, "Left", { overflow = "ShrinkContent", width = 80, height = 36, maxLineCount = 1 }),
      Text("level", 61, -40, 23, page.clay, "Right"),
      Object "stars"(stars),
      Object "experience" {
        position = { 0, -93 }, scale = { 0.7, 0.7, 1 },
        Sprite { atlas = atlas, spriteName = "bar", type = "Sliced", width = 177, height = 20, depth = 7 },
        ProgressBar { foreground = "fill", value = 0 },
        Picture("fill", "bar_fill", -85.5, 0, 171, 14, 8, { color = page.honey, pivot = "Left" }),
      },
    },
    Object "place" {
      active = false,
      Picture("frame", "inset", 0, 0, 148, 234, 3),
      Picture("lamp", "lamp_off", 0, 31, 56, 56, 4),
      Text("words", 0, -25, 23, page.clay, "Center"),
      Text("mile", 0, -53, 24, page.clay, "Center"),
    },
  }
end

return { HeroCard = HeroCard, Picture = Picture, Text = Text }
