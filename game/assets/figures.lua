-- Makes figures: models with everything that the game asks of them, out of a short text each.
--
--   return figures.Make("wolf", parts, moves.Gallop({ ... }, { ... }), { attack = {...}, skill = {...}, cast = {...} })
--
-- Parts are shapes (see "shapes"). "arm.bow" hangs on "arm" and moves with it; whatever hangs on nothing can move by
-- itself: an arm or a leg about its upper end, a head about its lower end, others about their middle or their `joint`.
--
-- A clip is its length in seconds and poses: { time, part = pose, ... }. "toy" is the whole figure. A pose says how a part
-- differs from how it stands:
--   lean, lift, twist, tilt   degrees: forwards; an arm or leg forwards; to its right; over to its left
--   up, ahead, aside          metres
--   tall, long, grow          1.2 is a fifth more: taller and thinner, longer to the front, larger
-- What a pose does not mention is on its way to the next one that does. Everything begins and ends as it stands, unless a
-- pose says otherwise; what is `loop` ends as it begins.

local shapes = use "shapes"

local function Up(turn)  -- where the upper end of something turned points to
  local x, y, z = math.rad(turn[1]), math.rad(turn[2]), math.rad(turn[3])
  local side, up, ahead = -math.sin(z), math.cos(z) * math.cos(x), math.cos(z) * math.sin(x)
  return { side * math.cos(y) + ahead * math.sin(y), up, ahead * math.cos(y) - side * math.sin(y) }
end

--- A point of a part, `share` of its half height above its middle.
local function Along(part, share)
  local place, up, half = part[4], Up(part.turn or {0, 0, 0}), part[3][2] / 2 * share
  return { place[1] + up[1] * half, place[2] + up[2] * half, place[3] + up[3] * half }
end

local function Joint(part)
  local name = part[1]
  local limb = name:find "^arm" or name:find "^leg"
  return part.joint or Along(part, limb and 0.85 or name == "head" and -0.8 or 0)
end

--- What moves by itself, in order: { name, joint, parts }.
local function Groups(parts)
  local groups = {}
  for _, part in ipairs(parts) do
    local name = part[1]:match "^[^.]+"
    if type(part[4]) ~= "table" then error(part[1] .. ": expected a shape, its size, its place and its colour", 0) end
    if not groups[name] then
      groups[name] = { name = name, joint = Joint(part), parts = {} }
      groups[#groups + 1] = groups[name]
    end
    table.insert(groups[name].parts, part)
  end
  return groups
end

-- Clips ---------------------------------------------------------------------------------------------------------------

local channels = {
  "rotation.x", "rotation.y", "rotation.z", "position.x", "position.y", "position.z", "scale.x", "scale.y", "scale.z",
}
local words = {
  lean = true, lift = true, twist = true, tilt = true, aside = true, up = true, ahead = true, tall = true, long = true,
  grow = true,
}

--- A pose as numbers, in the order of the channels.
local function Numbers(pose, joint, where)
  for word in pairs(pose) do
    if not words[word] then error(where .. ": a pose has no " .. word, 0) end
  end
  local grow, tall = pose.grow or 1, pose.tall or 1
  local wide = grow / math.sqrt(tall)
  return {
    (pose.lean or 0) - (pose.lift or 0), pose.twist or 0, pose.tilt or 0, joint[1] + (pose.aside or 0),
    joint[2] + (pose.up or 0), joint[3] + (pose.ahead or 0), wide, grow * tall, wide * (pose.long or 1),
  }
end

--- Keys that pass smoothly through their values and overshoot none of them.
local function Smooth(points)
  local keys, moves = {}, false
  for i, point in ipairs(points) do
    local before, after, slope = points[i - 1], points[i + 1], 0
    if before and after and (point[2] - before[2]) * (after[2] - point[2]) > 0 then
      slope = (after[2] - before[2]) / (after[1] - before[1])
    end
    keys[i] = { point[1], point[2], slope, slope }
    moves = moves or before and before[2] ~= point[2]
  end
  return moves and keys or { keys[1] }, moves
end

--- The curves of all parts: curves[part][channel].
local function Curves(clip, groups, where)
  local curves, known = {}, { "toy" }
  for _, group in ipairs(groups) do known[#known + 1] = group.name end
  for _, pose in ipairs(clip) do
    for part in pairs(type(pose) == "table" and pose or {}) do
      if part ~= 1 and part ~= "toy" and not groups[part] then error(where .. ": there is no part " .. part, 0) end
    end
  end
  for _, part in ipairs(known) do
    local joint = part == "toy" and {0, 0, 0} or groups[part].joint
    local poses = {}
    for i = 2, #clip do
      if clip[i][part] then poses[#poses + 1] = { clip[i][1], Numbers(clip[i][part], joint, where) } end
    end
    if not poses[1] or poses[1][1] > 0 then table.insert(poses, 1, { 0, Numbers({}, joint) }) end
    if poses[#poses][1] < clip[1] then
      poses[#poses + 1] = { clip[1], clip.loop and poses[1][2] or Numbers({}, joint) }
    end
    curves[part] = {}
    for channel = 1, #channels do
      local points = {}
      for i, pose in ipairs(poses) do points[i] = { pose[1], pose[2][channel] } end
      local keys, moves = Smooth(points)
      curves[part][channel] = { keys = keys, moves = moves or keys[1][2] ~= Numbers({}, joint)[channel] }
    end
  end
  return curves
end

--- Every clip also holds still what only others move: one that is interrupted leaves nothing behind.
local function Clips(figure, clips, groups)
  local curves, moved, made = {}, {}, {}
  for name, clip in pairs(clips) do
    curves[name] = Curves(clip, groups, name)
    for part, each in pairs(curves[name]) do
      for channel, curve in ipairs(each) do
        if curve.moves then moved[part .. "/" .. channel] = true end
      end
    end
  end
  for name, clip in pairs(clips) do
    local tracks = {}
    for _, part in ipairs(table.pack("toy", table.unpack(groups.names))) do
      for channel, value in ipairs(channels) do
        if moved[part .. "/" .. channel] then
          tracks[#tracks + 1] = {
            object = part == "toy" and "toy" or "toy/" .. part, value = value, keys = curves[name][part][channel].keys,
          }
        end
      end
    end
    made["AnimationClip/" .. figure .. "@" .. name] = AnimationClip {
      name = figure .. "@" .. name, length = clip[1], wrap = clip.loop and "Loop" or "Once", curves = tracks,
    }
  end
  return made
end

-- Models --------------------------------------------------------------------------------------------------------------

--- Where effects and weapons are attached: { part, place }, and how much larger effects are that hang there. A figure's
--- own come first. What is on the ground stays there while the figure jumps.
local function BindNodes(groups, height, own)
  local function End(name, share)
    local group = groups[name]
    return group and { name, share and Along(group.parts[1], share) or group.joint }
  end
  local nodes = {
    Base_Root = { "ground", {0, 0, 0} }, Base_Root_Ex = { "toy", {0, 0, 0} }, Bind_Root = { "toy", {0, 0, 0} },
    Bind_Hit = { "toy", {0, height * 0.5, 0} }, Bind_Head_Up = { "toy", {0, height + 0.2, 0} },
    Bind_Wing = { "toy", {0, height * 0.65, -0.3} }, Bind_Bullet = { "toy", {0, height * 0.6, 0.5} },
    Bind_L_Hand = End("arm_l", -1), Bind_R_Hand = End("arm_r", -1), Bind_L_Shoulder = End "arm_l",
    Bind_R_Shoulder = End "arm_r", Bind_L_Foot = End("leg_l", -1), Bind_R_Foot = End("leg_r", -1),
  }
  for name, node in pairs(own or {}) do nodes[name] = node end
  for _, side in ipairs {"L", "R"} do
    nodes["Bind_" .. side .. "_Shoulder"] = nodes["Bind_" .. side .. "_Shoulder"] or nodes.Bind_Hit
    nodes["Bind_" .. side .. "_Foot"] = nodes["Bind_" .. side .. "_Foot"] or nodes.Base_Root
    nodes["Bind_" .. side .. "_Hand"] = nodes["Bind_" .. side .. "_Hand"] or nodes.Bind_Hit
    nodes["Bind_" .. side .. "_Weapon"] = nodes["Bind_" .. side .. "_Weapon"] or nodes["Bind_" .. side .. "_Hand"]
  end
  return nodes
end

--- The parts of a group, and what an outfit adds to them.
local function Worn(group, outfit)
  local parts = table.move(group.parts, 1, #group.parts, 1, {})
  for _, part in ipairs(outfit or {}) do
    if part[1]:match "^[^.]+" == group.name then parts[#parts + 1] = part end
  end
  return parts
end

--- Adds the places that hang on a part.
local function Hang(object, nodes, part, joint)
  local names = {}
  for name, node in pairs(nodes) do
    if node[1] == part then names[#names + 1] = name end
  end
  table.sort(names)
  for _, name in ipairs(names) do
    local place = nodes[name][2]
    object[#object + 1] = Object(name) {
      layer = "Player", position = { place[1] - joint[1], place[2] - joint[2], place[3] - joint[3] },
    }
  end
  return object
end

--- The toy itself, with its parts and the places on them.
local function Toy(groups, nodes, outfit)
  local toy = { layer = "Player" }
  for _, group in ipairs(groups) do
    toy[#toy + 1] = Object(group.name)(Hang({
      layer = "Player", position = group.joint, shapes.Painted(shapes.Shapes(Worn(group, outfit), group.joint, outfit)),
    }, nodes, group.name, group.joint))
  end
  return Object "toy" (Hang(toy, nodes, "toy", {0, 0, 0}))
end

--- The model as fights use it.
local function Model(name, groups, nodes, outfit)
  local bind, render = {}, {}
  for name, node in pairs(nodes) do bind[#bind + 1] = { name = name, transform = name, scale = node[3] } end
  table.sort(bind, function(a, b) return a.name < b.name end)
  for i, part in ipairs(groups.names) do render[i] = { name = part, nodeRenderer = "toy/" .. part } end
  return Object(name)(Hang({
    layer = "Player",
    FightObjectBehaviour { mAnimation = ".", bindNodeArray = bind, renderNodeArray = render, rootBone = "toy" },
    Animation { playAutomatically = false },
    Toy(groups, nodes, outfit),
  }, nodes, "ground", {0, 0, 0}))
end

--- Its parts when it sits, as `sits` says; what an outfit adds to them moves along, by `sits.by`.
local function Seated(look, sits, outfit)
  local parts, known = table.move(sits, 1, #sits, 1, {}), {}
  for _, part in ipairs(sits) do known[part[1]] = true end
  for _, part in ipairs(outfit or {}) do
    local place, by = part[4], sits.by
    if known[part[1]:match "^[^.]+"] then
      parts[#parts + 1] = {
        part[1], part[2], part[3], { place[1] + by[1], place[2] + by[2], place[3] + by[3] }, part[5], turn = part.turn,
      }
    end
  end
  return Object(look) { layer = "Player", shapes.Painted(shapes.Shapes(parts, {0, 0, 0}, outfit)) }
end

--- `more` may have: bind, further places for effects; outfits, models in other colours: { name = { [old] = new } }, which
--- may also list parts that the others do not have; sits, its parts when it sits: "figure/brannor/brannor_sits".
local function Make(name, parts, clips, own, more)
  more = more or {}
  local groups, height = Groups(parts), 0
  groups.names = {}
  for i, group in ipairs(groups) do groups.names[i] = group.name end
  for _, part in ipairs(parts) do height = math.max(height, part[4][2] + part[3][2] / 2) end
  for clip, poses in pairs(own) do clips[clip] = poses end

  local nodes = BindNodes(groups, height, more.bind)
  local assets = Clips(name, clips, groups)
  assets["Prefab/" .. name] = Model(name, groups, nodes)
  local played = {}
  for _, clip in ipairs {"stand", "run"} do
    if clips[clip] then played[#played + 1] = "figure/" .. name .. "/AnimationClip/" .. name .. "@" .. clip end
  end
  --- By itself it decorates scenes, where it stands unless a script makes it run.
  local function Decoration(look, outfit)
    return Object(look) { layer = "Player", Animation { clips = played }, Toy(groups, {}, outfit) }
  end
  for look, outfit in pairs(more.outfits or {}) do
    assets["Prefab/" .. look], assets[look] = Model(look, groups, nodes, outfit), Decoration(look, outfit)
    if more.sits then assets[look .. "_sits"] = Seated(look, more.sits, outfit) end
  end
  if more.sits then assets[name .. "_sits"] = Seated(name, more.sits) end
  return Decoration(name), assets
end

return { Make = Make }
