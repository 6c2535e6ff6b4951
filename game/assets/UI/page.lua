-- Panels as a design shows them: places and sizes count from the upper left corner of a picture of 1280 x 720.
-- local page = use "UI/page"

local ink, clay, milk, night = "#2E2433", "#54422E", "#FFF6E3", "#43354F"
local ember, honey, moss, berry = "#E0561F", "#F6BE3B", "#6DB257", "#D93A4A"
local atlas = "UI/Atlas/toys"
local smallest = 23  -- letters that a design has smaller grow to this size: many read them on a phone

--- How a tween goes there and back again.
local thereAndBack = { { 0, 0, 0, 4 }, { 0.4, 1, 0, 0 }, { 1, 0, -2, 0 } }

--- The middle of a rectangle, as objects have it.
local function Place(x, y, width, height)
  return { x + width / 2 - 640, 360 - y - height / 2 }
end

local function Sprites(name, width, height, depth, color)
  return Sprite {
    atlas = atlas, spriteName = name, type = "Sliced", width = width, height = height, depth = depth,
    color = color or "#FFFFFF",
  }
end

--- The options that a part was given; a misspelt one would do nothing.
local function Options(look, known)
  for name in pairs(look or {}) do
    if not known:find("%f[%w]" .. name .. "%f[%W]") then error(("there is no option %q; known are %s"):format(name, known), 3) end
  end
  return look or {}
end

--- A sprite; sliced ones are stretched. `look` may have a name, a colour and a depth, and `solid`: nothing behind it hears
--- clicks.
local function Picture(sprite, x, y, width, height, look)
  look = Options(look, "name, active, depth, color, solid")
  return Object(look.name or sprite) {
    position = Place(x, y, width, height), active = look.active,
    Sprites(sprite, width, height, look.depth or 4, look.color),
    look.solid and BoxCollider {} or nil,
  }
end

local pivots = { start = "Left", middle = "Center", ["end"] = "Right" }

--- Words that stand on a line at y and begin, lie around or end at x.
local function Text(name, words, x, y, size, color, anchor, look)
  size = math.max(size, smallest)
  local fields = {
    text = words, font = "UI/Font/bold", fontSize = size, color = color or ink, pivot = pivots[anchor or "start"],
    width = 40, height = size, depth = 10,
  }
  for field, value in pairs(look or {}) do fields[field] = value end
  return Object(name) { position = Place(x, y - size * 0.35, 0, 0), Label(fields) }
end

--- Its script hears OnClick<name>. The ember "button" is what to do next, "button_calm" is for everything else. `look`
--- may have a sprite, the size of the words and how far they are off the middle, more parts, `back`: the back key presses it,
--- and `held`: it counts while it is held, and a click says nothing.
local function TextButton(name, words, x, y, width, height, look)
  look = Options(look, "sprite, color, depth, held, pressed, shift, raise, size, parts, back")
  local sprite = look.sprite or "button"
  local color = look.color or (sprite == "button" and "#FFFBEF" or ink)
  local button = {
    position = Place(x, y, width, height),
    Sprites(sprite, width, height, look.depth or 6),
    BoxCollider {},
    Button {
      onClick = not look.held and "OnClicked" or nil, pressedSprite = look.pressed or sprite .. "_down",
      audioType = look.held and 0 or 1,
    },
    Object "label" {
      position = { look.shift or 0, look.raise or 4 },
      Label {
        text = words, font = "UI/Font/bold", fontSize = math.max(look.size or 30, smallest), color = color, depth = 10,
        overflow = "ShrinkContent", maxLineCount = 1,  -- whatever the language, words stay on their button
        width = math.max(width - 20 - 2 * math.abs(look.shift or 0), 1), height = math.max(height, 50),
      },
    },
    table.unpack(look.parts or {}),
  }
  if look.back then table.insert(button, 4, EscapeButton {}) end
  return Object(name)(button)
end

--- A part of a button of that width: a small line `y` from its middle. Without `words`, the script writes it.
local function Hint(width, y, color, words)
  return Object "hint" {
    position = { 0, y },
    Label {
      text = words or "", font = "UI/Font/bold", fontSize = smallest, color = color or "#FFF3DC", depth = 10,
      overflow = "ShrinkContent", maxLineCount = 1, width = width - 24, height = 32,
    },
  }
end

--- The red cross, easier to hit than it looks. The panel closes.
local function CloseButton(x, y)
  return Object "close" {
    position = Place(x, y, 64, 64),
    Sprites("close", 64, 64, 12),
    BoxCollider { size = { 84, 84 } },
    Button { audioType = 1, onClick = "OnCloseClick", clickIsScale = true },
    EscapeButton {},
  }
end

--- All around a small window: a touch there, or the back key, closes the panel.
local function Outside()
  return Object "shade" {
    Widget { width = 4000, height = 4000, depth = 0 },
    BoxCollider {},
    Button { audioType = 1, onClick = "OnCloseClick" },
    EscapeButton {},
  }
end

--- From 0 to 1; other heights than 20 shrink it as a whole.
local function Bar(name, x, y, width, value, color, height)
  local scale = (height or 20) / 20
  local length = math.floor(width / scale + 0.5)
  return Object(name) {
    position = Place(x, y, width, height or 20), scale = { scale, scale, 1 },
    Sprites("bar", length, 20, 7),
    ProgressBar { foreground = "fill", value = value },
    Object "fill" {
      position = { 3 - length / 2, 0 },
      Sprite {
        atlas = atlas, spriteName = "bar_fill", type = "Sliced", pivot = "Left", width = length - 6, height = 14, depth = 8,
        color = color,
      },
    },
  }
end

--- A card with a title on a sign, which is `sign` wide.
local function Card(title, x, y, width, height, sign)
  return Object "card" {
    Object "face" { position = Place(x, y, width, height), Sprites("panel", width, height, 1), BoxCollider {} },
    Picture("sign", x - 24, y - 30, sign, 64, { depth = 9 }),
    Text("title", title, x + 10, y + 11, 32, milk, "start", {
      overflow = "ShrinkContent", width = sign - 60, height = 50, maxLineCount = 1,
    }),
  }
end

--- Parts that keep to one or two sides of the panel, such as Side("corner", "menu_panel", "left top") { ... }.
local function Side(name, panel, sides)
  local anchors = {}
  for side in sides:gmatch "%a+" do
    anchors[side] = { target = panel, relative = (side == "right" or side == "top") and 1 or 0, absolute = 0 }
  end
  local notch = anchors.left and 2 or anchors.right and 4 or 0  -- the side that keeps away from one
  return function(parts)
    return Object(name) {
      Widget { width = 1280, height = 720, anchors = anchors }, MainSceneCameraMoveOffset { adapterType = notch },
      table.unpack(parts),
    }
  end
end

--- Two parts, which come last in a panel over a stage: its name on a sign, which is `sign` wide, and the red cross with
--- `more` beside it.
local function Corners(panel, title, sign, more)
  return Side("upper_left", panel, "left top") {
    Picture("sign", 24, 24, sign, 64, { depth = 9 }), Text("title", title, 58, 65, 32, milk),
  }, Side("upper_right", panel, "right top") { CloseButton(1180, 26), table.unpack(more or {}) }
end

--- What a script gets under which name: Values { title = "card/title:Label", card = "card" }
local function Values(parts)
  local names, values = {}, {}
  for name in pairs(parts) do names[#names + 1] = name end
  table.sort(names)
  for i, name in ipairs(names) do
    values[i] = { Name = name, Obj = parts[name]:match "^[^:]+", regObj = parts[name] }
  end
  return values
end

return {
  ink = ink, clay = clay, milk = milk, night = night, ember = ember, honey = honey, moss = moss, berry = berry,
  Place = Place, Picture = Picture, Text = Text, TextButton = TextButton, Hint = Hint, CloseButton = CloseButton, Outside = Outside,
  Bar = Bar, Card = Card, Side = Side, Corners = Corners, Values = Values, thereAndBack = thereAndBack,
}
