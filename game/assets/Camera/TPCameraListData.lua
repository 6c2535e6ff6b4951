-- How the player's camera stands: by the names that scenes, skills and scripts ask for. The old road runs along +x, so a
-- yaw of 0 sees the heroes from the side.

local function State(name, fields)
  fields.Name = name
  return TPCameraState(fields)
end

local function Fight(name, yaw)
  return State(name, {
    mouseX = yaw, mouseY = 26, right = 0, fieldOfView = 40, distance = 16, distanceRange = {14, 20},
    focusOffset = {0, -2}, rectangleSize = {11, 9}, mouseYLimit = {10, 60},
  })
end

return TPCameraListData {
  tpCameraStates = {
    State("Normal", { mouseX = 0, mouseY = 20, right = 0, fieldOfView = 40, distance = 14, distanceRange = {11, 18} }),
    State("Idle", {
      mouseX = 0, mouseY = 20, right = 0, fieldOfView = 40, distance = 14, distanceRange = {11, 18},
      focusOffset = {0, -2.5}, enableCameraAdjust = true, mouseXLimit = {-60, 60}, mouseYLimit = {10, 60},
    }),
    Fight("Fight", 0),
    Fight("FightReverse", 180),
    State("CrowdRun", {
      mouseX = 90, mouseY = 15, right = 0, fieldOfView = 42, distance = 13, distanceRange = {12, 15}, runFollowSpeed = 20,
    }),
    State("Journey", {
      mouseX = 0, mouseY = 47.5, right = 0, fieldOfView = 40, distance = 20, distanceRange = {12, 28}, mouseYLimit = {35, 60},
    }),
  },
  cameraLevelStateList = {
    CameraLevelState { cameraStateName = "Normal", nextStateName = "Idle", isSmooth = true, smoothTime = 2 },
    CameraLevelState { cameraStateName = "Idle", previousStateName = "Normal", isSmooth = true, smoothTime = 2 },
  },
}
