-- The attributes, and what every fighter starts with: valueinit under valueid, a part under percentid. Rates are from 0
-- to 1. An attacker's hit, criti and accurate count twice: hit 0.5 against dodge 0.05 hits 95 times in a hundred.
-- Attack speed changes nothing, and speed is what a fighter has when it appears: buffs do not change it.
ConfProperty = {
  keys = {10, 30, 50, 70, 80, 100, 110, 120, 130, 140, 150, 160, 170, 180, 230, 240, 480, 490},

  [10] = {id = 10, name = "hit points", valueid = 11, percentid = 12},
  [30] = {id = 30, name = "attack", valueid = 31, percentid = 32},
  [50] = {id = 50, name = "defence", valueid = 51, percentid = 52},
  [70] = {id = 70, name = "speed", valueid = 71, valueinit = 3, percentid = 72},
  [80] = {id = 80, name = "attack speed", valueid = 81, valueinit = 1, percentid = 82},
  [100] = {id = 100, name = "hit", valueid = 101, valueinit = 0.5, percentid = 102},
  [110] = {id = 110, name = "dodge", valueid = 111, valueinit = 0.05, percentid = 112},
  [120] = {id = 120, name = "critical hit", valueid = 121, valueinit = 0.1, percentid = 122},
  [130] = {id = 130, name = "critical defence", valueid = 131, valueinit = 0.05, percentid = 132},
  [140] = {id = 140, name = "critical damage", valueid = 141, valueinit = 0.5, percentid = 142},
  [150] = {id = 150, name = "block", valueid = 151, valueinit = 0.1, percentid = 152},
  [160] = {id = 160, name = "accurate", valueid = 161, percentid = 162},
  [170] = {id = 170, name = "more damage", valueid = 171, percentid = 172},
  [180] = {id = 180, name = "less damage taken", valueid = 181, percentid = 182},
  [230] = {id = 230, name = "bad buffs stick", valueid = 231, percentid = 232},
  [240] = {id = 240, name = "bad buffs are resisted", valueid = 241, valueinit = 0.05, percentid = 242},
  [480] = {id = 480, name = "rage regained", valueid = 481, valueinit = 5, percentid = 482},
  [490] = {id = 490, name = "rage at the start", valueid = 491, valueinit = 40, percentid = 492},
}
