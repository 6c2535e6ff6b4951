-- The first finger on the screen, or the mouse with its button down; fingers that stay on a button, and those that pull
-- heroes out of a row.
Finger = Finger or {}

local kPull = 24  -- pixels upwards, and somebody leaves the row
local kPause, kQuicker, kShortest = 0.45, 0.85, 0.1  -- seconds between the steps of a button that is held, and how they shrink

local phases = { [0] = "began", "held", "held", "ended", "taken" }

--- What it does in this frame, and where; nil when there is none. "taken" is a touch that the system has ended.
function Finger.Now()
  local touch = Engine.Input.touches[1]
  if not touch then return nil, Engine.Input.mousePosition end
  return phases[touch.phase], Engine.Vector3(touch.position.x, touch.position.y, 0)
end

--- Calls `step` when a button is touched, and on and on, faster and faster, until it is let go or `step` returns false. The
--- button has `held` in its panel.
function Finger.Hold(button, step)
  local timer
  local function Go(pause)
    timer = button.active and step() and Util.Later(pause, function() Go(math.max(pause * kQuicker, kShortest)) end)
  end
  Engine.UI.EventListener.Get(button).onPress:Add(function(_, isPressed)
    Util.Forget(timer)
    timer = nil
    if not isPressed or Util.IsDoubled(step, 0.25) then return end  -- the second click of two
    Util.Click()
    Go(kPause)
  end)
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
