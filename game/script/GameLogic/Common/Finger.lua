-- The first finger on the screen, or the mouse with its button down; and fingers that pull heroes out of a row.
Finger = Finger or {}

local kPull = 24  -- pixels upwards, and somebody leaves the row

local phases = { [0] = "began", "held", "held", "ended", "taken" }

--- What it does in this frame, and where; nil when there is none. "taken" is a touch that the system has ended.
function Finger.Now()
  local touch = Engine.Input.touches[1]
  if not touch then return nil, Engine.Input.mousePosition end
  return phases[touch.phase], Engine.Vector3(touch.position.x, touch.position.y, 0)
end

--- Lets `card` be pulled out of its row. The item's entry may have pull = function(hero), drop = function().
function Finger.LetPull(card, item)
  local touches, row = Engine.UI.EventListener.Get(card), card:GetComponent(Engine.UI.DragScrollView)
  local way, isPulled = 0, false
  touches.onPress:Add(function(_, isPressed)  -- nobody tells of the end when the panel closes under a finger
    if not isPressed then return end
    if isPulled then item.entry.drop() end  -- another finger still holds the hero
    way, isPulled, row.enabled = 0, false, true
  end)
  touches.onDrag:Add(function(_, moved)
    way = way + moved.y
    if isPulled or way < kPull or not item.entry.pull then return end
    isPulled, row.enabled = true, false
    item.entry.pull(item.entry.hero)
  end)
  touches.onDragEnd:Add(function()
    if isPulled then item.entry.drop() end
    isPulled, row.enabled = false, true
  end)
end

return Finger
