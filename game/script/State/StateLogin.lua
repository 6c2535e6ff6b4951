require("State/NewState")
StateLogin = StateLogin or NewState()
