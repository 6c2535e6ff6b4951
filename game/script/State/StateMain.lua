StateMain = StateMain or {active = false}

function StateMain.OnEnter()
  StateMain.active = true
end

function StateMain.OnExit()
  StateMain.active = false
end
