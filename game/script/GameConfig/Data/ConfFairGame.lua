-- The games of the fair, in the order of their cards, which show a picture of UI/Atlas/fair. A game is a panel: its script
-- has Begin(level), which sets that level out, and calls Fair.Finish when it is over. The panel opens with the scene, whose
-- ui_type says so. `points` bring the three stars of a level; the first one lights its lamp.
ConfFairGame = {
  keys = {"Crowd", "Pinball", "OneLine", "Pachinko", "Rope", "Flight", "Fruit", "Survival", "Repair", "Bridge", "Car"},

  Pinball = {id = "Pinball", picture = "pinball", name = "Toll pinball", scene = 31, panel = "pinball_panel",
    words = {"A few balls, a lot of monsters.", "They pay by falling over."},
    levels = {
      {name = "The meadow", points = {300, 510, 700}},
      {name = "The toll road", points = {350, 600, 900}},
      {name = "Rush hour", points = {400, 700, 1000}},
    }},
  OneLine = {id = "OneLine", picture = "one_line", name = "One long wick", scene = 32, panel = "one_line_panel",
    words = {"Draw a line from lamp to lamp.", "Each wick burns once. Fingers vary."},
    levels = {
      {name = "Draw a house", points = {100, 400, 600}}, {name = "Draw a pie boat", points = {100, 400, 600}},
      {name = "Draw a big top", points = {100, 500, 800}}, {name = "Draw two lanterns", points = {100, 950, 1250}},
      {name = "Draw a teapot", points = {100, 650, 950}}, {name = "Draw a moth", points = {100, 1000, 1300}},
    }},
  Pachinko = {id = "Pachinko", picture = "pachinko", name = "Chestnut drop", scene = 33, panel = "pachinko_panel",
    words = {"The chestnut knows where it wants", "to go. Nobody else does."},
    levels = {
      {name = "The old tree", points = {300, 700, 1200}},
      {name = "Left of it", points = {300, 600, 1000}},
      {name = "Far left", points = {200, 400, 700}},
    }},
  Rope = {id = "Rope", picture = "rope", name = "Pie thieves", scene = 34, panel = "rope_panel",
    words = {"One rope round all the thieves.", "Leave the constable out."},
    levels = {
      {name = "The market", points = {100, 500, 650}},
      {name = "Supper time", points = {100, 600, 750}},
      {name = "The whole gang", points = {100, 700, 850}},
      {name = "On his round", points = {100, 700, 850}},
      {name = "A borrowed helmet", points = {100, 700, 850}},
      {name = "Merry-go-round", points = {100, 600, 750}},
    }},
  Flight = {id = "Flight", picture = "flight", name = "Kite weather", scene = 35, panel = "flight_panel",
    words = {"Draw the way, and Tallow flies it.", "He has signed nothing."},
    levels = {
      {name = "Over the mill", points = {100, 450, 650}},
      {name = "An old friend", points = {100, 450, 650}},
      {name = "Nobody looks up", points = {100, 450, 650}},
    }},
  Crowd = {id = "Crowd", picture = "crowd", name = "Follow me!", scene = 36, panel = "crowd_panel",
    words = {"Brannor runs ahead, and courage", "follows him. Mind the doors."},
    levels = {
      {name = "The parade", points = {10, 40, 55}},
      {name = "The long parade", points = {20, 50, 85}},
      {name = "The last parade", points = {30, 110, 180}},
    }},
  Fruit = {id = "Fruit", picture = "fruit", name = "Two make one", scene = 37, panel = "fruit_panel",
    words = {"Two cherries are a plum. Whatever", "stays in the basket counts as well."},
    levels = {
      {name = "A pear for tea", points = {50, 150, 220}},
      {name = "Peach weather", points = {100, 250, 350}},
      {name = "The whole pumpkin", points = {200, 450, 600}},
    }},
  Survival = {id = "Survival", picture = "night", name = "Out after dark", scene = 38, panel = "survival_panel",
    words = {"They come for Tallow's lamp.", "Some of them only want to read."},
    levels = {
      {name = "The first night", points = {100, 200, 280}},
      {name = "No moon", points = {150, 260, 330}},
      {name = "Everybody is here", points = {200, 320, 400}},
    }},
  Repair = {id = "Repair", picture = "repair", name = "Loose screws", scene = 39, panel = "repair_panel",
    words = {"Take it apart.", "Nobody has asked for the rest."},
    levels = {
      {name = "The lamp", points = {140, 190, 215}},
      {name = "The star", points = {100, 175, 200}},
      {name = "The ladder", points = {220, 345, 420}},
    }},
  Bridge = {id = "Bridge", picture = "bridge", name = "Pie express", scene = 40, panel = "bridge_panel",
    words = {"The pies are on time.", "The bridge is not there yet."},
    levels = {
      {name = "The brook", points = {100, 220, 300}},
      {name = "The old rock", points = {100, 220, 310}},
      {name = "Good will", points = {100, 220, 310}},
    }},
  Car = {id = "Car", picture = "car", name = "Downhill door", scene = 41, panel = "car_panel",
    words = {"It was a door until this morning.", "The landlady does not know."},
    levels = {
      {name = "The hill", points = {100, 200, 300}},
      {name = "The other side", points = {100, 200, 300}},
      {name = "Past the mill", points = {100, 200, 300}},
    }},
}
