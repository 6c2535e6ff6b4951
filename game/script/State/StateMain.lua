require("State/NewState")
StateMain = StateMain or NewState()
