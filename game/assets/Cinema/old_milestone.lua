-- The boss among the quiet stones has lost for good. What it says stands in ConfCinemaLines; farewell.lua has the times before.
local clips = "figure/old_milestone/AnimationClip/old_milestone@"

local function Move(clip, from, to)
  return { name = clip, object = "stone/old_milestone", clip = clips .. clip, begin = from, ["end"] = to }
end
local function Say(line, from, to)
  return { name = "line " .. line, action = TalkClipAsset { talkId = line }, begin = from, ["end"] = to }
end

local _, earlier = (use "Cinema/farewell").Of("old_milestone", "old_milestone", {
  lines = 20131, size = 1, cast = 1.6, sound = "grind",
})

--- It stands where it fought, and looks at the heroes.
return Object "old_milestone" {
  CinemaData { hideNodeNames = { "Character_Root", "Fx_Active" } },
  Director {
    timeline = Timeline {
      length = 6.2,
      tracks = {
        Move("cast", 0, 2), Move("reel", 2, 3.6), Move("death", 3.6, 4.7),  -- it stays where it fell
        Say(1, 0.2, 1.9), Say(2, 2, 3.6), Say(3, 3.8, 6),
        { name = "speed", action = TimeScaleClipAsset {}, begin = 0, ["end"] = 6.2 },  -- also after a fast fight
        { name = "Sound", sound = "Audio/effect/grind", begin = 3.7 },
        { name = "thud", action = VibratorClipAsset { intensity = 0.8, sharpness = 0.2 }, begin = 3.9, ["end"] = 4.2 },
        { name = "eye", object = "eye", clip = "Cinema/old_milestone_eye" },
      },
    },
  },
  Object "stone" { position = { 2, 0, 1 }, rotation = { 0, -90, 0 }, Instance { of = "figure/old_milestone/Prefab/old_milestone" } },
  Object "eye" {
    tag = "MainCamera", position = { -4.4, 1.1, -1.4 }, rotation = { -6, 69, 0 },
    Camera { fieldOfView = 44, cullingMask = 0xFFFFFFDF }, CameraAdjust {},  -- all but the interface
  },
}, earlier
