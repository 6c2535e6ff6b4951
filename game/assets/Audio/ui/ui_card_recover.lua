-- Somebody is put down on the table.
return AudioClip { name = "ui_card_recover", seconds = 0.25, notes = { { "Knock", 220, 0, 0, 0.6 }, { "Wood", 330, 0.04, 0, 0.4 } } }
