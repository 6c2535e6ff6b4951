-- Parameters by number; the texts are read as their readers need them.
ConfCommonParam = {
  keys = {2, 6, 11, 12, 13, 15, 16, 1001, 1002, 1003, 1004, 1006, 1007, 1008, 1009, 1010, 1011, 1012, 1013, 1014, 1015,
    1016, 5501, 5502, 5503, 7005, 100270},

  [2] = {id = 2, info = "space between two bodies, as a part of their radii; fights take 0", param1 = "0.1"},
  [6] = {id = 6, info = "seconds between two notices of a fight's records", param1 = "1"},
  [11] = {id = 11, info = "full rage", param1 = "100"},
  [12] = {id = 12, info = "seconds between two regenerations of rage", param1 = "1"},
  [13] = {id = 13, info = "rage for a kill", param1 = "30"},
  [15] = {id = 15, info = "seconds that a battle test may take", param1 = "90"},
  [16] = {id = 16, info = "seconds of a logic frame", param1 = "0.2"},

  [1001] = {id = 1001, info = "not used", param1 = "0"},
  [1002] = {id = 1002, info = "not used", param1 = "0"},
  [1003] = {id = 1003, info = "not used", param1 = "0"},
  [1004] = {id = 1004, info = "not used", param1 = "0"},
  [1006] = {id = 1006, info = "seconds before a fighter may change its target again", param1 = "1"},
  [1007] = {id = 1007, info = "seconds before a fighter may change its place again", param1 = "0.5"},
  [1008] = {id = 1008, info = "most hits, 0 to 1", param1 = "1"},
  [1009] = {id = 1009, info = "fewest hits", param1 = "0.2"},
  [1010] = {id = 1010, info = "most critical hits", param1 = "0.8"},
  [1011] = {id = 1011, info = "fewest critical hits", param1 = "0"},
  [1012] = {id = 1012, info = "most blocks", param1 = "0.8"},
  [1013] = {id = 1013, info = "fewest blocks", param1 = "0"},
  [1014] = {id = 1014, info = "part of the damage that gets through a block", param1 = "0.5"},
  [1015] = {id = 1015, info = "not used", param1 = "1"},
  [1016] = {id = 1016, info = "not used", param1 = "1"},

  [5501] = {id = 5501, info = "seconds until the loading bar reaches its target", param1 = "2"},
  [5502] = {id = 5502, info = "that target, in percent", param1 = "95"},
  [5503] = {id = 5503, info = "percent a second from there on", param1 = "1"},
  [7005] = {id = 7005, info = "most notices on the screen", param1 = "1"},

  [100270] = {id = 100270, info = "1: heroes take their skills from ConfHeroStageSkill", param1 = "0"},
}
