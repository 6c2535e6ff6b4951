-- The long way round. Nobody has mown it. A point of the way is { ahead, high, aside }.
return use("scene/fair/car_parts").Level("car_level_3", {
  vehicle = 1, type = 1, seed = 41,
  way = {
    {-30, 36, 0}, {4, 36, 0}, {20, 29, 0}, {32, 27, -4}, {46, 21, -4}, {58, 19, 3}, {72, 13, 3}, {84, 12, -2}, {98, 6, -2}, {110, 5, 3},
    {126, 0, 3}, {180, 0, 3},
  },
  ramps = {40, 78, 104}, bales = { {22, 34, 4.6}, {48, 60, -4.6}, {86, 96, 4.6} },
  things = {
    {"figure/sheep", 27, -2.4, 90}, {"figure/sheep", 30, 2.3, 200}, {"terrain/barrel", 52, 2.2}, {"terrain/barrel", 55, -2.4},
    {"figure/strawjack", 65, 2.6, 180, 1.1}, {"figure/toll_toad", 90, 2.4, 180, 1.2}, {"figure/mossling", 114, -2.4, 160, 1.1},
    {"figure/mossling", 116, 2.4, 200, 1.1},
  },
})
