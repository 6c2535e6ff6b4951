-- Who stands where on the pinball table. A letter is a cell and stands for the upper left corner of its monster; its place in
-- `monsters` is the number by which the table knows it: m mossling, t toll toad (2 wide), b thorn boar, s old milestone
-- (2 high), r mushroom, g grass.
local monsters = "mtbsrg"

ConfPinballLayout = {
  keys = {1, 2, 3},

  [1] = {id = 1, monsters = monsters, balls = 6, rows = {
    ". . . . . m . . . . .",
    ". m . . . . . . . m .",
    ". . . g . t . . g . .",
    ". . r . . . . . r . .",
    ". . . . m . m . . . .",
  }},
  [2] = {id = 2, monsters = monsters, balls = 5, rows = {
    ". b . m . t . . m . b",
    ". . r . . . . . . r .",
    "s . . . m . m . . . s",
    ". . t . . . . . t . .",
    ". m . . . g . g . m .",
  }},
  [3] = {id = 3, monsters = monsters, balls = 4, rows = {
    "s m t . b r b t . m s",
    ". . m . . . . . m . .",
    "r . . s . t . s . . r",
    ". b . . . . . . . b .",
    "t . m . r g r . m t .",
  }},
}
