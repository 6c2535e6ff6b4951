-- The bay on a chart.
return require("GameLogic/Common/MapScript")("treasure_bay_panel", 8)
