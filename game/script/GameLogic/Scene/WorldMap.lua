-- The long road on parchment.
return require("GameLogic/Common/MapScript")("world_map_panel", 10)
