-- What is said in cut-scenes.
ConfCinemaLines = {
  keys = {1, 2, 3},

  [1] = {id = 1, text = "Three hundred and eleven. Three hundred and twelve."},
  [2] = {id = 2, text = "Three hundred and... You made me lose count."},
  [3] = {id = 3, text = "Go on, then. It is uphill from here."},
}

-- Bosses of the road: three lines as they move on, by turns, and three as they stay.
for hero, lines in pairs {
  [2013] = {
    "One. I shall count you again at the next mile.", "I am moving. Do not rush me.", "Two hundred and ninety... hm.",
  },
  [2007] = {
    "Then I collect at the next mile.", "You still owe me for the last one.", "Keep the change. I will come for it.",
    "Wait. I am counting what you owe.", "Nothing? Since when?", "Ninety years, and nobody told me the bridge is free.",
  },
  [2008] = {
    "I only stopped for the crow.", "That field was too small anyway.", "You have straw on you. That was me.",
    "Is the harvest in?", "Last year? And the year before?", "Then I have some sitting down to do.",
  },
  [2009] = {
    "I was asleep until you came.", "The next cave is quieter.", "In my day, one knocked.",
    "Who is there?", "Growling? That was my stomach.", "Now I am awake. What is for breakfast?",
  },
  [2010] = {
    "Company, retreat in good order!", "We hold the next mile instead.", "That was an exercise.",
    "Report! Who is left?", "Nobody? There is nobody in any of you?", "Then nobody has lost. Dismissed.",
  },
  [2011] = {
    "I leave sideways. That is not running away.", "The tea is getting cold.", "Mind the spout.",
    "You let all the warmth out.", "All you wanted was tea?", "With milk? ... Sit down.",
  },
  [2012] = {
    "One more lamp. Then I sleep.", "I only blinked.", "Five more minutes.",
    "Do you know how long I have been awake?", "It is always somebody's lamp.", "Leave one on. I will come by for it.",
  },
} do
  for i, text in ipairs(lines) do
    local id = hero * 10 + i
    table.insert(ConfCinemaLines.keys, id)
    ConfCinemaLines[id] = {id = id, text = text}
  end
end
