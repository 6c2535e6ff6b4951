-- What calls_test.cpp plays: calls of whatever scripts can reach, at random, with arguments that are learnt from what errors
-- ask for. Callbacks do the same from within, and so do scripts on things of the scene; they like to end what calls them.
local random = math.random
local function Any(list) return list[random(#list)] end

local odd = { 0, 1, -1, 2, 3, 7, 0.5, -0.5, 100, 1e9, -1e9, 2 ^ 31, -2 ^ 31, 2 ^ 53, 0 / 0, 1 / 0, -1 / 0 }
local texts = { "", "a", "menu_panel", "UI/Panel/menu_panel", "Prefab/AvatarScene/town", "%s%n", "../x", "\xff\xfe", "{0}",
  "1,2,3", "a.b.c", "[b]x[/b]", ("x"):rep(3000), "hit", "idle", "1001", "Engine.Transform", "Engine.Camera" }
local assets = {}
for path in Package:gmatch("\n([^,\n]+),") do assets[#assets + 1] = path end
-- These end the interpreter or begin the game anew, which leaves little to call.
local rare = { LuaCtrl = true, LuaInstance = true, MediaPlayManager = true, ["Game.Common.GameFramework"] = true,
  ["Game.Logic.StartUpManager"] = true, ["Game.Logic.UpdateManager"] = true, ["Game.Logic.CStartUpPanel"] = true,
  Quit = true, Restart = true, DeleteAllGameObject = true, Init = true, StartUp = true }
local ends = { "Destroy", "Clear", "Close", "Remove", "Delete", "Unload", "Dispose", "Release", "Leave", "Exit", "Stop", "Hide",
  "End", "Reset", "Return", "SetActive", "Show", "Change", "Load" }

local names, byEnd = {}, {}  -- errors name classes without what stands before them
for name in pairs(Classes) do names[#names + 1] = name end
table.sort(names)
for _, name in ipairs(names) do
  byEnd[name:match("[^.]+$")] = name
  table.sort(Classes[name])  -- else the same seed would make other calls each time
end
local chosen = names
if random(2) == 1 then  -- a few classes, which so meet more often
  chosen = {}
  for i = 1, 20 do chosen[i] = Any(names) end
end
local met = {}     -- objects by their classes
local learnt = {}  -- the kinds of arguments that operations take
local depth = 0    -- of calls from within calls
local caller       -- the object whose operation runs

local function ClassOf(value)
  local class = type(value) == "userdata" and getmetatable(value)
  return type(class) == "string" and class or nil
end
--- Of a list, one element.
local function Keep(value)
  if type(value) == "table" or ClassOf(value) == "list" then value = #value > 0 and value[random(#value)] or nil end
  local class = ClassOf(value)
  if not class then return end
  met[class] = met[class] or {}
  met[class][#met[class] < 12 and #met[class] + 1 or random(12)] = value
end

local function Class(name)
  local found = _G
  for part in name:gmatch("[^.]+") do found = type(found) == "table" and rawget(found, part) or nil end
  return found
end

--- What the class itself offers.
local function Statics(name)
  local class, members = Class(name), {}
  for member in pairs(type(class) == "table" and class or {}) do members[#members + 1] = member end
  for _, member in ipairs(StaticsOf(class) or {}) do members[#members + 1] = member end
  table.sort(members)
  return members
end

--- An object of the class: one that was met, the only one, a new one, or a component of a new object.
local function Instance(name)
  for _ = 1, met[name] and random(8) or 0 do
    local object = Any(met[name])
    if tostring(object) ~= "null" then return object end  -- which it is when it has been destroyed
  end
  local class = Class(name)
  for _, way in ipairs {
    function() return class.GetInstance() end,
    function() return class.Instance end,
    function() return class.instance end,
    function() return class() end,
    function() return Engine.Scene.Create("made"):AddComponent(class) end,
  } do
    local fine, value = pcall(way)
    if fine and type(value) == "userdata" then Keep(value) return value end
  end
  return met[name] and Any(met[name])
end

local Step
local patience = 0  -- callbacks that may still do something: a host that copies scripts calls very many
local function Answer(...)
  Keep((...))
  if patience > 0 and random(4) == 1 then
    patience, depth = patience - 1, depth + 1
    for _ = 1, random(3) do pcall(Step) end
    depth = depth - 1
    if random(5) == 1 then collectgarbage() end
  end
  if random(6) == 1 then error("a callback fails") end
  return Any(odd)
end

--- A script for things of the scene. Copies of them have it, too.
Guest = {}
for _, moment in ipairs { "Awake", "Start", "OnEnable", "OnDisable", "OnDestroy" } do Guest[moment] = Answer end
package.loaded.Guest = Guest
local function Visit()
  local original = random(2) == 1 and Game.Common.Load.AssetManager.GetInstance():Load(Any(assets))
  local thing = ClassOf(original) == "Engine.SceneObject" and original or Instance("Engine.SceneObject")
  for _ = 1, random(0, 5) do
    local count = thing.transform.childCount
    if count > 0 then thing = thing.transform:GetChild(random(0, count - 1)).object end
  end
  Note("a script for " .. thing.name)
  Keep(thing)
  local guest = thing:AddComponent(LuaBehaviour)
  if thing == original or random(2) == 1 then guest.scriptShortPath = "Guest" else guest:DelayInitLua("Guest", "") end
end

--- Meets what is there already: who fights, and a component of some class around a thing.
local function Look()
  Keep(Game.Logic.Entity.EntityManager.GetInstance().entityList)
  local class = Class(Any(chosen))
  Keep(Instance("Engine.SceneObject").transform.root.object:GetComponentsBelow(class, true))
end

--- A value of the kind that an error has asked for, as a rule.
local function Make(kind)
  if random(25) == 1 then kind = Any { "number", "text", "nil", "table", "function" } end
  if kind == "nil" then return nil end
  if kind:find("number") then
    local least, most = kind:match("from (%-?%d+) to (%-?%d+)")
    if least and random(3) > 1 then return Any { tonumber(least), tonumber(most), 0, 1, 2 } end
    return random(3) > 1 and random(0, 12) or Any(odd)
  end
  if kind:find("text") or kind:find("string") then return Any(random(3) == 1 and assets or texts) end
  if kind:find("bool") then return random(2) == 1 end
  if kind:find("function") then return Answer end
  if kind:find("class of") then return Class(Any(names)) end
  if kind:find("table") or kind:find("list") then
    local values = {}
    for i = 1, random(0, 4) do values[i] = Make(Any { "number", "text", "Vector3" }) end
    return values
  end
  for word in kind:gmatch("[%w_.]+") do
    if byEnd[word] then return Instance(byEnd[word]) end
  end
  return Any(odd)
end

--- Calls an operation until it takes the arguments. The first may be known: the object.
local function Try(name, operation, ...)
  local given = select("#", ...)
  for _ = 1, 9 do
    local kinds = learnt[name] or {}
    learnt[name] = kinds
    local arguments, said = table.pack(...), {}
    for i, kind in ipairs(kinds) do
      arguments[given + i] = Make(kind)
      said[i] = select(2, pcall(tostring, arguments[given + i])):sub(1, 40)
    end
    Note(name .. "(" .. table.concat(said, ", ") .. ")")
    local results = table.pack(pcall(operation, table.unpack(arguments, 1, given + #kinds)))
    if results[1] then
      for i = 2, results.n do Keep(results[i]) end
      return
    end
    local place, wanted = tostring(results[2]):match("argument (%d+): expected (.-), found")
    if place then
      place = tonumber(place) - given
      if place < 1 or place > 20 or kinds[place] == wanted then return end
      for i = #kinds + 1, place do kinds[i] = "number" end
      kinds[place] = wanted
    elseif tostring(results[2]):find("no form of the operation") then
      learnt[name] = {}  -- it does not say what it wants
      for i = 1, random(0, 5) do learnt[name][i] = Any { "a number", "a text", "Vector3", "a bool", "SceneObject" } end
    else
      return
    end
  end
end

--- Reads a field, calls what is an operation, or changes the field. `thing` is an object, or the class itself.
local function Use(name, thing, member)
  Note("get " .. name .. "." .. member)
  local value = thing[member]
  if type(value) == "function" then
    if type(thing) == "table" then return Try(name .. "." .. member, value) end
    return Try(name .. ":" .. member, value, thing)
  end
  Keep(value)
  if random(2) == 1 then return end
  local new = ClassOf(value) and Instance(ClassOf(value)) or Make(type(value))
  Note("set " .. name .. "." .. member .. " = " .. tostring(new):sub(1, 60))
  thing[member] = new
end

local function IsEnd(member)
  for _, word in ipairs(ends) do
    if member:find(word) then return true end
  end
end

function Step()
  if random(20) == 1 then return Visit() end
  if random(20) == 1 then return Look() end
  local name, thing = Any(chosen), nil
  if depth > 0 and caller and random(2) == 1 then name, thing = ClassOf(caller), caller end
  if rare[name] and random(500) > 1 then return end
  thing = thing or random(10) > 1 and Instance(name) or Class(name)
  local members = type(thing) == "table" and Statics(name) or Classes[name]
  if #members == 0 then return end
  local member = Any(members)
  for _ = 1, depth > 0 and 9 or 0 do
    if IsEnd(member) then break end
    member = Any(members)
  end
  if rare[member] and random(100) > 1 then return end
  local before = caller
  if type(thing) == "userdata" then caller = thing end
  pcall(Use, name, thing, member)
  caller = before
end

-- Where it begins: on the road, or somewhere else.
local panels = Game.Common.GameUIManager.GetInstance()
local function Open() panels:ShowPanel(Any(ConfUIPanel.keys), true) end
local function Sit() Fair.Play(Any(ConfFairGame.keys), 1) end
pcall(require, "GameLogic/Panel/ExplorePanel")  -- which brings GuildWar, Journey and Shore
pcall(Any {
  function() end, Open, Open, Open, Sit, Sit, Sit,
  function() Fights.WakeBoss() end,
  function() Fights.WatchArena() end,
  function() GuildWar.Enter() end,
  function() Journey:Enter() end,
  function() Shore:Enter() end,
  function() Town.Go() end,
})

function Round()
  patience = 30
  for _ = 1, 25 do pcall(Step) end
  if random(30) == 1 then collectgarbage() end
end
