StateUpdate = StateUpdate or {active = false}

function StateUpdate.OnEnter()
  StateUpdate.active = true
end

function StateUpdate.OnExit()
  StateUpdate.active = false
end
