-- A state of the game that knows whether the game is in it.
function NewState()
  local state = {active = false}

  function state.OnEnter()
    state.active = true
  end

  function state.OnExit()
    state.active = false
  end

  return state
end
