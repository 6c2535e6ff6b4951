-- Sees only who moves on while a blow stops the fight, over the picture that the player's camera has drawn.
return Object "freeze_frame_camera" {
  Camera { clear = "Depth", cullingMask = 0x180000, order = 0.6 },  -- FreezeFramePlayer and FreezeFrameEffect
}
