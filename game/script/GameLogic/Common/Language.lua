-- The player's language. Texts are written in English where they are used; Texts/ has them in other languages, and what
-- a language lacks stays English.
--
--   label.text = Say("Level {0}", 24)
--
-- Panels and sheets need not ask: whatever a panel shows when it opens is looked up by itself.
Language = Language or { words = {}, english = {} }

local GEChangeLanguage, GECleanLanguage, GEShowPanel = 54, 55, 801
local languages = { "en", "cn" }
local shown = {}  -- names of panels
--- What the host shows of the sheets: the column of each.
local sheets = { ConfMessageCode = "value", ConfText = "text", ConfHeadInfo = "label" }

--- {0}, {1} and so on stand for the values.
function Say(words, ...)
  local values = { ... }
  local text = Language.words[Language.english[words] or words] or Language.english[words] or words
  return #values == 0 and text or (text:gsub("{(%d)}", function(number) return tostring(values[number + 1]) end))
end

local function SayPanel(name)
  shown[name] = true
  local panel = Game.Common.GameUIManager.GetInstance():GetPanel(name)
  if not panel then return end
  for _, field in ipairs(panel.object:GetComponentsBelow(Engine.UI.InputField, true)) do
    field.defaultText = Say(field.defaultText)
  end
  for _, label in ipairs(panel.object:GetComponentsBelow(Engine.UI.Label, true)) do
    local text = Say(label.text)
    local isName = Player and label.text == Player.name and label.object.name ~= "label"  -- also a word, but no button
    if text ~= label.text and not isName then label.text = text end
  end
end

function Language.Set(language)
  local known, words = pcall(require, "Texts/" .. language)
  Language.words = known and words or {}
  for english, text in pairs(Language.words) do Language.english[text] = english end
  for sheet, column in pairs(sheets) do
    require("GameConfig/Data/" .. sheet)
    for _, id in ipairs(_G[sheet].keys) do _G[sheet][id][column] = Say(_G[sheet][id][column]) end
  end
end

--- What the player has chosen, by its place among the languages; false if nothing changes.
function Language.Choose(index)
  if PlayerPrefsEx.language == languages[index] then return false end
  PlayerPrefsEx.language = languages[index]
  -- Once more, in their own, as long as they have beaten nobody.
  StateLogin.isFirst = StateLogin.isFirst or StateLogin.isGreeted and Player.renown == 0
  local events = Game.Common.Events.ClientEventManager.GetInstance()
  events:PushEvent(GECleanLanguage)
  events:PushEvent(GEChangeLanguage, true, 0, { languages[index], index })
  return true
end
--- Its place.
function Language.Chosen()
  return PlayerPrefsEx.language == "cn" and 2 or 1
end

--- Panels speak from now on.
function Language.Start()
  local events = Game.Common.Events.ClientEventManager.GetInstance()
  events:RegisterEvent(GEShowPanel, function(event) SayPanel(event:GetParam(0)) end)
  events:RegisterEvent(GEChangeLanguage, function() for name in pairs(shown) do SayPanel(name) end end)
end

return Language
