-- The brooks of "Pie express": the coins, and a bridge that holds. A beam is its kind and its two cells.
ConfBridgeLevel = {
  keys = {1, 2, 3, 4, 5, 6},

  [1] = {id = 1, coins = 30, bridge = {
    "plank -3 0 -1 0", "plank -1 0 1 0", "plank 1 0 3 0",
    "strut -3 -3 -2 -1", "strut -3 0 -2 -1", "strut -2 -1 -1 0",
    "strut 3 -3 2 -1", "strut 3 0 2 -1", "strut 2 -1 1 0",
  }},
  [2] = {id = 2, coins = 44, bridge = {
    "plank -5 0 -3 0", "plank -3 0 -1 0", "plank -1 0 1 0", "plank 1 0 3 0", "plank 3 0 5 0",
    "strut -5 -3 -4 -1", "strut -5 0 -4 -1", "strut -4 -1 -3 0",
    "strut 0 -2 -1 0", "strut 0 -2 1 0",
    "strut 0 -2 2 -1", "strut 1 0 2 -1", "strut 2 -1 3 0",
  }},
  [3] = {id = 3, coins = 46, bridge = {
    "plank -4 0 -2 0", "plank -2 0 0 0", "plank 0 0 2 0", "plank 2 0 4 0",
    "rope -4 4 -2 0", "rope -4 4 0 0", "rope -4 4 0 2", "strut 0 0 0 2", "strut 0 2 2 0",
  }},
  [4] = {id = 4, coins = 35, bridge = {
    "plank -4 0 -2 0", "plank -2 0 0 0", "plank 0 0 2 0", "plank 2 0 4 0",
    "rope -4 0 0 -2", "rope 4 0 0 -2", "strut 0 -2 0 0",
  }},
  [5] = {id = 5, coins = 43, bridge = {
    "plank -5 0 -3 0", "plank -3 0 -1 0", "plank -1 0 1 1", "plank 1 1 3 1", "plank 3 1 5 0",
    "strut -5 -2 -3 0", "strut 2 -2 1 1", "strut 2 -2 0 -1", "strut 0 -1 -1 0", "strut 0 -1 1 1", "rope -5 -2 0 -1",
  }},
  [6] = {id = 6, coins = 38, bridge = {
    "plank -4 0 -2 1", "plank -2 1 0 2", "plank 0 2 2 2", "plank 2 2 4 2",
    "strut -4 -3 -3 -1", "strut -4 0 -3 -1", "strut -3 -1 -2 1",
    "strut 4 -2 2 0", "strut 4 2 2 0", "strut 2 0 2 2", "strut 2 0 0 2",
  }},
}
