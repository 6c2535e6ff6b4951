-- The arena adds a second drum.
return use("Audio/shared").Tune("arena", 0.28, {
  { "String", 0.3, "A2 E3 A3 E3  A2 E3 C4 E3  F2 C3 A3 C3  E2 B2 G#3 B2  A2 E3 A3 E3  D3 A3 F4 A3  E2 B2 G#3 B2  A2 E3 A3 -", 2 },
  { "Reed", 0.16, "A4 - - C4  B4 - A4 -  F4 - A4 -  E4 - - -  A4 - C4 -  D4 - F4 -  E4 - G#4 -  A4 - - -", 1.6 },
  { "Drum", 0.28, "C2 - C2 G2  C2 - G2 -  C2 - C2 G2  C2 - G2 G2  C2 - C2 G2  C2 - G2 -  C2 - C2 G2  C2 G2 G2 G2" },
  { "Drum", 0.16, "- - E3 -  - E3 - E3  - - E3 -  - E3 E3 -  - - E3 -  - E3 - E3  - - E3 -  E3 - E3 E3" },
})
