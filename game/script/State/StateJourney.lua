require("State/NewState")
StateJourney = StateJourney or NewState()
