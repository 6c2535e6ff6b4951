-- What is shown while an action (ConfAction, is_stop_tick_show) stops a fight for a moment. With effect_type 1 the effect
-- links those whom it hits.
ConfActionStopTickAnimation = {
  keys = {1},

  [1] = {id = 1, effect_type = 1, effect = {"bond"}},
}
