-- What heroes can wear in place of their own model.
ConfHeroOutfit = {
  keys = {1},

  [1] = {id = 1, ID = 1, outfit_type = 1, hero_root_id = 1002, model_id = 112},  -- Sirelle, for days in the wood
}
