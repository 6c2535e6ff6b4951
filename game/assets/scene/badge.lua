-- What lies beside a hero on the table: a card with the level, and a coin with the job. They hang on the hero, who is half
-- as large again as in life and turned towards the others; so the card turns back, towards us.
local shapes, inn, board = use "shapes", use "scene/inn", use "Effect/board"
local kTurn, kTilt = 108, 43

--- Signs cast no shadows: only the figures stand on the table.
local function Sign(parts)
  return Renderer { mesh = shapes.Shapes(parts, {0, 0, 0}), materials = {"material/painted"}, castShadows = false }
end

--- `side` is -1 for own heroes and 1 for the others. `sign` may replace the coins by one that says what is special.
local function Badge(name, side, face, edge, sign)
  local turn, right, back = math.rad(side * kTurn), side * 0.62, -0.7
  local card = {
    layer = "Avatar", rotation = {kTilt, side * kTurn, 0},
    position = {right * math.cos(turn) + back * math.sin(turn), 0.15, back * math.cos(turn) - right * math.sin(turn)},
    Object "levelText" {
      layer = "Avatar", position = {0.16, 0, -0.05},
      TextMesh {
        text = "24", font = "UI/Font/bold", size = 0.38, color = "#FFF6E3", shadow = "#1F1724", shadowOffset = {0.02, -0.03},
        sortingOrder = 11, castShadows = false,
      },
    },
  }
  local mesh = shapes.Shapes({
    inn.Box({0.88, 0.42, 0.04}, {0, 0, 0}, edge), inn.Box({0.81, 0.35, 0.04}, {0, 0, -0.02}, face),
    { "coin", "quad", {-0.44, 0.44, 0.1}, {-0.26, 0.02, -0.03}, "#FFFFFF", glow = true },  -- a quad mirrors its picture
  }, {0, 0, 0})
  for job = 0, 4 do  -- only one of them is shown
    table.insert(card, Object("job" .. job) {
      layer = "Avatar", active = job == 0,
      Renderer {
        mesh = mesh, castShadows = false, sortingOrder = (side > 0 and 6 or 1) + job,  -- equal ones are drawn at one go
        materials = { Material { shader = "Scene/Sign", _MainTex = "UI/Texture/Icon/" .. (sign or "job_" .. job) } },
      },
    })
  end
  return Object(name) {
    layer = "Avatar",
    HeroSubScript {
      levelText = "levelText", jobIcons = {"job0", "job1", "job2", "job3", "job4"},
    },
    Object "card"(card),
  }
end

--- Four teeth around a place, and an arrow over the head of whoever stands there: the host lifts "over" to it when it
--- knows how tall they are.
local function Target(name, color)
  local teeth, tone = {}, board.colors[color]
  for i = 0, 3 do
    local angle = math.rad(45 + i * 90)
    inn.Add(teeth, {
      inn.Cone({0.62, 0.8, 0.1}, {1.36 * math.sin(angle), 0.08, 1.36 * math.cos(angle)}, tone, {-90, 45 + i * 90, 0}, true),
    })
  end
  return Object(name) {
    layer = "Avatar",
    Animation { clips = {"scene/target_turns"} },
    Object "teeth" { layer = "Avatar", Sign(teeth) },
    Object "over" {
      layer = "Avatar", position = {0, 2.8, 0},
      Object "arrow" {
        layer = "Avatar", position = {0, 0.7, 0},
        Sign {
          inn.Cone({0.78, 0.66, 0.78}, {0, 0, 0}, tone, {180, 0, 0}, true), inn.Round({0.3, 0.4, 0.3}, {0, 0.5, 0}, tone),
        },
      },
    },
  }
end

return { Badge = Badge, Target = Target }
