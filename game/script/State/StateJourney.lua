StateJourney = StateJourney or {active = false}

function StateJourney.OnEnter()
  StateJourney.active = true
end

function StateJourney.OnExit()
  StateJourney.active = false
end
