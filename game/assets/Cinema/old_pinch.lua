-- The crab of the bay has lost.
return (use "Cinema/farewell").Of("old_pinch", "old_pinch", {
  lines = 20111, size = 1, cast = 1.4, sound = "lid",
})
