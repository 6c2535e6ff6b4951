-- The games of the fair, in the order of their cards. A game is a panel: its script has Begin(level), which sets that level
-- out, and calls Fair.Finish when it is over. The panel opens with the scene, whose ui_type says so. `points` light the three
-- lamps of a level.
ConfFairGame = {
  keys = {"Pinball"},

  Pinball = {id = "Pinball", picture = "pinball", name = "Toll pinball", scene = 31, panel = "pinball_panel",
    words = {"One ball, thirteen monsters.", "They were asked to stand still."},
    levels = {
      {name = "The meadow", points = {400, 900, 1400}},
      {name = "The toll road", points = {800, 1600, 2400}},
      {name = "Rush hour", points = {1200, 2400, 3400}},
    }},
}
