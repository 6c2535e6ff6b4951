-- What the player's heroes say: to whoever touches them, and at the fire as long as no other players sit there.
require("GameLogic/Common/Player")
Voices = Voices or {}

local kTread = 0.9  -- seconds

--- By ConfHero ids.
local answers = {
  [1001] = "You knock on my door. Rude.", [1002] = "Point at something. Anything.", [1003] = "Have you eaten?",
  [1004] = "Grrr.", [1005] = "That was not me. Mostly.",
  [1006] = "Do not pull at the lowest one.", [1007] = "Hush. I was just telling them.", [1008] = "It is open.",
  [1009] = "Mind the wings. They come off.", [1010] = "Hiss.",
  [1011] = "Not so loud. The candle is asleep.",
}
function Voices.Answer(id)
  return Say(answers[id] or "...")
end
local isHeard = false
--- On stages where heroes stand (scene/guests) they answer as well, and tread from one foot to the other. The stage's script
--- hears who is touched, and then what stands behind them: that is not meant.
function Voices.Join(stage)
  for name, Click in pairs(stage) do
    if name:find("^OnClick") then
      stage[name] = function(...)
        if not isHeard then Click(...) end
      end
    end
  end
  for id in pairs(answers) do
    local name = ConfModel[ConfHero[id].model_id].model_name
    stage["OnClick" .. name] = function(_, guest)
      local function Play(clip)
        if not Engine.IsAlive(guest) then return end
        for _, figure in ipairs(guest:GetComponentsBelow(Engine.Animation, false)) do figure:CrossFade(name .. clip, 0.2) end
      end
      if isHeard then return end
      isHeard = true
      Util.Later(0.01, function() isHeard = false end)
      Util.Click()
      Util.Tell(Voices.Answer(id), Player.Picture(Player.Find(id)))
      Play("@run")
      Util.Later(kTread, function() Play("@stand") end)
    end
  end
end

--- In the order in which they speak.
local remarks = {
  { 1003, "Sit down. There is soup." }, { 1001, "I would. Somebody has to hold the door." },
  { 1002, "There is no wall, Brannor. What is the door for?" }, { 1004, "Snores. Smokes a little." },
  { 1005, "The fire was smaller when I came." }, { 1006, "This letter is for whoever is cold. I have read it. It burns well." },
  { 1007, "The bees say good night. One by one." }, { 1008, "You could all sleep in me. Nobody ever asks." },
  { 1009, "One more look at it. Then I go to bed." }, { 1010, "I sat here first. I always did." },
  { 1011, "It is late. I only mention it." },
}
local heard = {}
--- The player says something to them.
function Voices.Hear(words)
  heard[#heard + 1] = { from = Player.talker, text = words, about = "" }
end
function Voices.HaveHeard()
  return heard[1] ~= nil
end
--- Messages as the talk has them (Talk.Thread), from those who have joined, then from the player. The uid of a hero is below 0.
function Voices.Thread()
  local said = {}
  for _, remark in ipairs(remarks) do
    remark.from, remark.text, remark.about = -remark[1], Say(remark[2]), ""
    if Player.Find(remark[1]) then said[#said + 1] = remark end
  end
  return table.move(heard, 1, #heard, #said + 1, said)
end
--- As Talk.Person has it.
function Voices.Person(uid)
  local hero = Player.Find(-uid)
  return { name = Player.NameOf(hero.id), hero = hero.id, outfit = hero.outfit, level = hero.level }
end

return Voices
