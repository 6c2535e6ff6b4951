-- What heroes can wear in place of their own model. Nobody has sewn anything yet.
ConfHeroOutfit = {
  keys = {},
}
