require("State/NewState")
StateBattle = StateBattle or NewState()
