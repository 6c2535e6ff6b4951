-- Shows the winners of a fight.
return Object "camera_shengli" {
  WinCameraController { anim = ".", attachTargetNode = "eye" },
  Animation { clips = {"Camera/shengli"}, playAutomatically = false },
  Object "eye" { position = {-3.2, 1.3, 3.4}, rotation = {4, 140, 0} },
}
