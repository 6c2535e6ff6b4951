-- Texts with numbers and links in them, for rich labels. What stands in braces comes from the sheets:
--   {keep_time}                 a column of the row that the text belongs to
--   {ConfAction.1.damage_act1%} a column of any row, as a part of a hundred
--   {ConfBuff.3}                the name of that row, as a link that explains it
require("GameConfig/Data/ConfAction")
require("GameConfig/Data/ConfBuff")
Words = { buff = 1, hero = 2, voice = 3, person = 4 }  -- kinds of links

local number, link = "B8430F", "24787A"
local kinds = { ConfBuff = Words.buff }

--- A link, [E=kind,id]; the letter without a width keeps its own green off the words.
function Words.Link(kind, id, words)
  return string.format("[E=%d,%d]\u{200B}[%s]%s[/E][-]", kind, id, link, words)
end

local function Find(row, path)
  for part in path:gmatch("[%w_]+") do
    row = row[tonumber(part) or part]
    if row == nil then error("the sheets have no " .. path) end
  end
  return row
end

local function Write(value, percent)
  value = math.abs(value) * (percent and 100 or 1)
  return string.format("%.4g", value) .. (percent and "%" or "")
end

--- A description of the sheets in the player's language.
function Words.Describe(row, text)
  return (Say(text):gsub("{([^}%%]+)(%%?)}", function(path, percent)
    local value = Find(path:find("^Conf") and _G or row, path)
    if type(value) == "table" then return Words.Link(kinds[path:match("^%w+")], value.id, Say(value.name)) end
    return string.format("[%s]%s[-]", number, Write(value, percent ~= ""))
  end))
end
