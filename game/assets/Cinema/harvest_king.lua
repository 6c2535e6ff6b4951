-- The scarecrow of the mill has lost.
return (use "Cinema/farewell").Of("harvest_king", "strawjack", {
  lines = 20081, size = 1.5, cast = 1, sound = "crow",
})
