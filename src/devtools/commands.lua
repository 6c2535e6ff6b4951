-- What testers can do in the sample game; read when the game starts with its tools. Other commands go to the server.
GMCommand.instance.gmUrl = "http://127.0.0.1:8090/gm"

local panels = Game.Common.GameUIManager.GetInstance

-- Typed as "coins 500": the key, and what follows it.
local commands = {
  debug = function() GameConsole.instance.Enable = not GameConsole.instance.Enable end,
  coins = function(rest) Player.Receive(tonumber(rest) or 1000, 0) end,
  panel = function(rest) panels():ShowPanel(rest, true) end,
  disconnect = function() Game.Common.Net.NetManager.GetInstance():DisConnect() end,
  backtologin = function() Game.State.GameStateManager.GetInstance():TranslateTo("StateLogin") end,
}
ClientLuaCmd = {CheckCmd = function(key, rest) commands[key](rest) end}
for key in pairs(commands) do GMClientInterface.AddCmd(key) end

-- The console's menu; "/" begins a sub-menu.
GMCmd = {
  ["Fights/The arena"] = function() Fights.WatchArena() end,
  ["Fights/The boss"] = function() Fights.WakeBoss() end,
  ["Fights/The road"] = function() IdleBattle.Start() end,
  ["Coins"] = {
    Action = function() Player.Receive(1000, 0) end,
    Desc = function() return "Coins: " .. Player.coins end,
  },
}
for _, name in ipairs {"heroes_panel", "formation_panel", "settings_panel"} do
  GMCmd["Panels/" .. name] = function() panels():ShowPanel(name, true) end
end
