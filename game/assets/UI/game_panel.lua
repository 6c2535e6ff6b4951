-- What lies over a game of the fair: the way back, its name, what is counted, and help. Local: use "UI/game_panel"
-- The script of a panel hears OnClickBack, OnClickAgain and OnClickHint; `counters` are its labels by their names.
local page = use "UI/page"
local Picture, Text = page.Picture, page.Text
local kSand = "#E2D2C0"

--- A dark plate with a picture of the fair's atlas, or of "UI/Atlas/toys" when `look.atlas` says so.
local function IconButton(name, icon, x, y, look)
  look = look or {}
  local size = look.size or 84
  return page.TextButton(name, "", x, y, size, size, {
    sprite = look.sprite or "plate", pressed = look.pressed or look.sprite or "plate", back = look.back, held = look.held,
    parts = {
      Object "icon" {
        position = { 0, look.raise or 0 },
        Sprite {
          atlas = look.atlas or "UI/Atlas/fair", spriteName = icon, width = look.icon or 52, height = look.icon or 52,
          depth = 8,
        },
      },
      table.unpack(look.parts or {}),
    },
  })
end

--- { {"score", "Points", "4,120"}, ... } side by side on one plate in the middle of the upper edge.
local function Counters(counters)
  local width, parts = 136, {}
  local left = 640 - #counters * width / 2
  parts[1] = Picture("plate", left - 16, 20, #counters * width + 32, 84, { depth = 1 })
  for i, counter in ipairs(counters) do
    local middle = left + (i - 0.5) * width
    parts[#parts + 1] = Text(counter[1] .. "_words", counter[2], middle, 48, 20, kSand, "middle")
    parts[#parts + 1] = Text(counter[1], counter[3], middle, 87, 34, counter[4] or page.milk, "middle")
  end
  return parts
end

--- A line of advice on a plate at the lower edge, which begins at x.
local function Tip(panel, sides, x, width, words)
  return page.Side("tip", panel, sides) {
    Picture("plate", x, 636, width, 60, { name = "tip_face", depth = 1 }),
    Text("words", words, x + 24, 674, 23, page.milk, "start", {
      overflow = "ShrinkContent", width = width - 48, height = 32, maxLineCount = 1,
    }),
  }
end

--- `look` may have: counters; hints, how many are left; again; parts, and values of the script's own.
local function GamePanel(name, title, level, script, look)
  local values = {
    panel = name .. ":LuaUIPanel", title = "title:Label", level = "level:Label", hints = look.hints and "count:Label" or nil,
  }
  for _, counter in ipairs(look.counters) do values[counter[1]] = counter[1] .. ":Label" end
  for key, value in pairs(look.values or {}) do values[key] = value end

  local right = {}
  if look.again ~= false then right[#right + 1] = IconButton("Again", "again", 1172, 20) end
  if look.hints then
    right[#right + 1] = IconButton("Hint", "lamp_on", look.again == false and 1172 or 1076, 20, {
      atlas = "UI/Atlas/toys", icon = 64,
      parts = {
        Object "badge" {
          position = { 30, 30 }, Sprite { atlas = "UI/Atlas/toys", spriteName = "badge", width = 34, height = 34, depth = 11 },
        },
        Object "count" {
          position = { 30, 31 },
          Label {
            text = tostring(look.hints), font = "UI/Font/bold", fontSize = 22, color = "#FFFBEF", width = 20, height = 22,
            depth = 12,
          },
        },
      },
    })
  end
  return Object(name) {
    layer = "UI",
    Panel {},
    LuaBehaviourUpdate { scriptShortPath = "GameLogic/Panel/" .. script, luaVals = page.Values(values) },
    LuaUIPanel {},
    page.Side("upper_left", name, "left top") {
      IconButton("Back", "back", 24, 20, { back = true }),
      Picture("plate", 120, 20, look.width or 236, 84, { depth = 1 }),
      Text("title", title, 144, 56, 28, page.milk),
      Text("level", level, 144, 86, 20, kSand),
    },
    page.Side("upper_middle", name, "top")(Counters(look.counters)),
    page.Side("upper_right", name, "right top")(right),
    table.unpack(look.parts or {}),
  }
end

return { GamePanel = GamePanel, IconButton = IconButton, Tip = Tip }
