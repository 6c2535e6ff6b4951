-- Bosses who have lost say goodbye: three times, by turns, they move on by a mile, and in the end they stay where they fell.
--
--   return (use "Cinema/farewell").Of("toll_master", "toll_toad", { lines = 20071, size = 1.8, cast = 1, sound = "croak" })
--
-- The second is a figure, the first one of its outfits. What they say are the six lines from there on in ConfCinemaLines;
-- `cast` is how long that clip is.
local kStands, kTurns, kGone = 2.2, 2.7, 4.2  -- seconds

local function Say(line, from, to)
  return { name = "line " .. line, action = TalkClipAsset { talkId = line }, begin = from, ["end"] = to }
end

--- From below, and back until all of it is seen.
local function Eye(length, high)
  return AnimationClip {
    name = "eye", length = length, curves = {
      { value = "position.x", keys = { { 0, -4.2, 0, 0 }, { length, -5.4, 0, 0 } } },
      { value = "position.y", keys = { { 0, 1.1, 0, 0 }, { length, high, 0, 0 } } },
      { value = "rotation.x", keys = { { 0, -5, 0, 0 }, { length, high > 2 and 10 or -2, 0, 0 } } },
    },
  }
end

--- It turns round, and goes.
local leaves = AnimationClip {
  name = "leaves", length = kGone, curves = {
    { value = "rotation.y", keys = { { 0, -90, 0, 0 }, { kStands, -90, 0, 0 }, { kTurns, 80, 0, 0 } } },
    { value = "position.x", keys = { { 0, 2, 0, 0 }, { kStands, 2, 0, 0 }, { kTurns, 2.4, 5, 5 }, { kGone, 12, 6, 6 } } },
  },
}

local function Film(name, figure, size, length, high, tracks)
  table.insert(tracks, { name = "speed", action = TimeScaleClipAsset {}, begin = 0, ["end"] = length })  -- also after a fast fight
  table.insert(tracks, { name = "eye", object = "eye", clip = Eye(length, high) })
  return Object(name) {
    CinemaData { hideNodeNames = { "Character_Root", "Fx_Active" } },
    Director { timeline = Timeline { length = length, tracks = tracks } },
    Object "boss" {
      position = { 2, 0, 1 }, rotation = { 0, -90, 0 }, scale = { size, size, size },
      Instance { of = "figure/" .. figure .. "/Prefab/" .. name },
    },
    Object "eye" {
      tag = "MainCamera", position = { -4.2, 1.1, -1.4 }, rotation = { -5, 69, 0 },
      Camera { fieldOfView = 44, cullingMask = 0xFFFFFFDF }, CameraAdjust {},  -- all but the interface
    },
  }
end

local function Farewell(name, figure, how)
  local function Move(clip, from, to)
    return {
      name = clip, object = "boss/" .. name, clip = "figure/" .. figure .. "/AnimationClip/" .. figure .. "@" .. clip, begin = from,
      ["end"] = to,
    }
  end
  local films = {}
  for turn = 1, 3 do
    films["leaves_" .. turn] = Film(name, figure, how.size, kGone, 1.4, {
      Move("cast", 0.3, 0.3 + how.cast), Move("run", kStands, kGone), { name = "way", object = "boss", clip = leaves },
      Say(how.lines + turn - 1, 0.2, kGone - 0.2), { name = "Sound", sound = "Audio/effect/" .. how.sound, begin = 0.3 },
    })
  end
  return Film(name, figure, how.size, 6.2, 2.8, {
    Move("cast", 0.2, 0.2 + how.cast), Move("hit", 2.2, 2.6), Move("death", 3.8, 4.9),  -- it stays where it fell
    Say(how.lines + 3, 0.2, 1.9), Say(how.lines + 4, 2.1, 3.7), Say(how.lines + 5, 3.9, 6),
    { name = "Sound", sound = "Audio/effect/" .. how.sound, begin = 0.3 },
    { name = "thud", action = VibratorClipAsset { intensity = 0.8, sharpness = 0.2 }, begin = 4.1, ["end"] = 4.4 },
  }), films
end

return { Of = Farewell }
