-- What heroes can wear in place of their own model.
ConfHeroOutfit = {
  keys = {1, 2, 3, 4},

  [1] = {id = 1, ID = 1, outfit_type = 1, hero_root_id = 1002, model_id = 112},  -- Sirelle, for days in the wood
  [2] = {id = 2, ID = 2, outfit_type = 1, hero_root_id = 1006, model_id = 116},  -- Dally, for rain
  [3] = {id = 3, ID = 3, outfit_type = 1, hero_root_id = 1007, model_id = 117},  -- Linden, when the heather is in bloom
  [4] = {id = 4, ID = 4, outfit_type = 1, hero_root_id = 1008, model_id = 118},  -- Gable, newly thatched
}
