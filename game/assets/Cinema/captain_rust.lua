-- The guard of the town has lost.
return (use "Cinema/farewell").Of("captain_rust", "rusty_squire", {
  lines = 20101, size = 1.5, cast = 1, sound = "salute",
})
