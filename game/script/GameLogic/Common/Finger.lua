-- The first finger on the screen, or the mouse with its button down.
Finger = Finger or {}

local phases = { [0] = "began", "held", "held", "ended", "taken" }

--- What it does in this frame, and where; nil when there is none. "taken" is a touch that the system has ended.
function Finger.Now()
  local touch = Engine.Input.touches[1]
  if not touch then return nil, Engine.Input.mousePosition end
  return phases[touch.phase], Engine.Vector3(touch.position.x, touch.position.y, 0)
end

return Finger
