-- What heroes can wear in place of their own model. The first was always there. Some stay with
-- whoever beats a boss (Bosses); all others come with the great lamp, or from the fair or the inn.
ConfHeroOutfit = {
  keys = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17,
    18, 19, 20, 21, 22, 23, 24, 25, 26, 27},

  [1] = {id = 1, ID = 1, outfit_type = 1, hero_root_id = 1002, model_id = 112},  -- Sirelle, for days in the wood
  [2] = {id = 2, ID = 2, outfit_type = 1, hero_root_id = 1006, model_id = 116},  -- Dally, for rain
  [3] = {id = 3, ID = 3, outfit_type = 1, hero_root_id = 1007, model_id = 117},  -- Linden, when the heather is in bloom
  [4] = {id = 4, ID = 4, outfit_type = 1, hero_root_id = 1008, model_id = 118},  -- Gable, newly thatched

  [5] = {id = 5, ID = 5, outfit_type = 1, hero_root_id = 1001, model_id = 111},  -- Brannor, for the harvest
  [6] = {id = 6, ID = 6, outfit_type = 1, hero_root_id = 1003, model_id = 113},  -- Mother Ulm, for other people's weddings
  [7] = {id = 7, ID = 7, outfit_type = 1, hero_root_id = 1004, model_id = 114},  -- the wolf, for the first snow
  [8] = {id = 8, ID = 8, outfit_type = 1, hero_root_id = 1005, model_id = 115},  -- Tallow, for the longest night
  [9] = {id = 9, ID = 9, outfit_type = 1, hero_root_id = 1009, model_id = 119},  -- Lady Velvet, for dusk
  [10] = {id = 10, ID = 10, outfit_type = 1, hero_root_id = 1010, model_id = 120},  -- the Duchess, for calling on people at night

  [11] = {id = 11, ID = 11, outfit_type = 1, hero_root_id = 1001, model_id = 121},  -- Brannor, with a hat from the bridge
  [12] = {id = 12, ID = 12, outfit_type = 1, hero_root_id = 1002, model_id = 122},  -- Sirelle, with straw from the mill
  [13] = {id = 13, ID = 13, outfit_type = 1, hero_root_id = 1004, model_id = 123},  -- the wolf, with tusks from the cave
  [14] = {id = 14, ID = 14, outfit_type = 1, hero_root_id = 1005, model_id = 124},  -- Tallow, with a helmet from the town
  [15] = {id = 15, ID = 15, outfit_type = 1, hero_root_id = 1003, model_id = 125},  -- Mother Ulm, with moss from the quiet stones
  [16] = {id = 16, ID = 16, outfit_type = 1, hero_root_id = 1006, model_id = 126},  -- Dally, with a teapot from the bay
  [17] = {id = 17, ID = 17, outfit_type = 1, hero_root_id = 1007, model_id = 127},  -- Linden, with a nightcap from the last lamp

  [18] = {id = 18, ID = 18, outfit_type = 1, hero_root_id = 1001, model_id = 128},  -- Brannor, for the fair
  [19] = {id = 19, ID = 19, outfit_type = 1, hero_root_id = 1002, model_id = 129},  -- Sirelle, for the last turn of the wheel
  [20] = {id = 20, ID = 20, outfit_type = 1, hero_root_id = 1003, model_id = 130},  -- Mother Ulm, for baking
  [21] = {id = 21, ID = 21, outfit_type = 1, hero_root_id = 1004, model_id = 131},  -- the wolf, whom children have painted
  [22] = {id = 22, ID = 22, outfit_type = 1, hero_root_id = 1005, model_id = 132},  -- Tallow, so that fireflies like him
  [23] = {id = 23, ID = 23, outfit_type = 1, hero_root_id = 1006, model_id = 133},  -- Dally, for love letters
  [24] = {id = 24, ID = 24, outfit_type = 1, hero_root_id = 1007, model_id = 134},  -- Linden, when the clover is out
  [25] = {id = 25, ID = 25, outfit_type = 1, hero_root_id = 1008, model_id = 135},  -- Gable, with new tiles
  [26] = {id = 26, ID = 26, outfit_type = 1, hero_root_id = 1009, model_id = 136},  -- Lady Velvet, for breakfast
  [27] = {id = 27, ID = 27, outfit_type = 1, hero_root_id = 1010, model_id = 137},  -- the Duchess, after a swim
}
