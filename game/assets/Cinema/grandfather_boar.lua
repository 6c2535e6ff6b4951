-- Whoever growls in the cave has lost.
return (use "Cinema/farewell").Of("grandfather_boar", "thorn_boar", {
  lines = 20091, size = 1.6, cast = 1, sound = "snore",
})
