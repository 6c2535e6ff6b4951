-- Whoever puts out the lamps has lost.
return (use "Cinema/farewell").Of("snuffer", "snuffer", {
  lines = 20121, size = 1, cast = 1.8, sound = "yawn",
})
