-- The toad of the bridge has lost.
return (use "Cinema/farewell").Of("toll_master", "toll_toad", {
  lines = 20071, size = 1.8, cast = 1, sound = "croak",
})
