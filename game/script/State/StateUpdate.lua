require("State/NewState")
StateUpdate = StateUpdate or NewState()
