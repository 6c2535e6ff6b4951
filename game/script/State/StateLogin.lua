StateLogin = StateLogin or {active = false}

function StateLogin.OnEnter()
  StateLogin.active = true
end

function StateLogin.OnExit()
  StateLogin.active = false
end
