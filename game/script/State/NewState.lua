-- A state of the game that knows whether the game is in it. `does` says what happens when it is entered and left.
function NewState(does)
  does = does or {}
  local state = {active = false}

  function state.OnEnter()
    state.active = true
    if does.OnEnter then does.OnEnter() end
  end

  function state.OnExit()
    state.active = false
    if does.OnExit then does.OnExit() end
  end

  return state
end
