StateBattle = StateBattle or {active = false}

function StateBattle.OnEnter()
  StateBattle.active = true
end

function StateBattle.OnExit()
  StateBattle.active = false
end
