-- What testers can do in the sample game; read when the game starts with its tools. Other commands go to the server.
Game.Utility.GMCommand.instance.gmUrl = "http://127.0.0.1:8090/gm"
Debugger.mayRunScripts = true  -- that are typed into the debugger

local panels = Game.Common.GameUIManager.GetInstance

-- Typed as "coins 500": the key, and what follows it.
local commands = {
  debug = function() GameConsole.instance.Enable = not GameConsole.instance.Enable end,
  coins = function(rest) Player.Receive(tonumber(rest) or 1000, 0) end,
  panel = function(rest) panels():ShowPanel(rest, true) end,
  disconnect = function() Game.Common.Net.NetManager.GetInstance():DisConnect() end,
  backtologin = function() if not StateLogin.active then IdleBattle.Leave() end end,
}
ClientLuaCmd = {CheckCmd = function(key, rest) commands[key](rest) end}
for key in pairs(commands) do GMClientInterface.AddCmd(key) end

-- The console's menu; "/" begins a sub-menu, and a blank ends a name.
GMCmd = {
  ["Fights/Arena"] = function() Fights.WatchArena() end,
  ["Fights/Boss"] = function() Fights.WakeBoss() end,
  ["Fights/Road"] = function() IdleBattle.Start() end,
  ["Fights/Circles"] = function()
    local shapes, entities = DebugDrawManager.instance, Game.Logic.Entity.EntityManager.GetInstance()
    shapes.enable = true
    for group = 1, 2 do
      for _, each in ipairs(entities:GetEntityList(group)) do
        shapes:AddDebugDrawCircle(each, 1, 20, Engine.Color(1, 0.8, 0.2), false)
      end
    end
  end,
  ["Coins"] = {
    Action = function() Player.Receive(1000, 0) end,
    Desc = function() return "Coins: " .. Player.coins end,
  },
}
for _, name in ipairs {"heroes_panel", "formation_panel", "settings_panel"} do
  GMCmd["Panels/" .. name] = function() panels():ShowPanel(name, true) end
end

-- The buttons that write commands for those who do not know them, in the debugger's last tab.
ConfGMToolLabel = {
  keys = {1, 2},
  [1] = {label = "Things", label_order = 0},
  [2] = {label = "Panels", label_order = 1},
}
ConfGMTool = {
  keys = {1, 2, 3, 4},
  [1] = {button_id = "Take coins", label_id = 0, command = "coins {0}",
    parameter_list = {{parameter_name = "Coins", original_value = 500}}},
  [2] = {button_id = "Add a hero", label_id = 0, command = "addhero {0} {1}",
    parameter_list = {
      {parameter_name = "Hero", original_value = 1001, source_locat = "confHero", source_name = "name",
        source_begin = 1001, source_end = 1999},
      {parameter_name = "Level", original_value = 1},
    }},
  [3] = {button_id = "Heroes", label_id = 1, command = "panel heroes_panel"},
  [4] = {button_id = "Settings", label_id = 1, command = "panel settings_panel"},
}
