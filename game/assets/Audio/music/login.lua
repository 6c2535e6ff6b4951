-- A slow walk in the evening: guitar, clarinet, and a hand drum from afar.
return use("Audio/shared").Tune("login", 0.42, {
  { "String", 0.32, "C3 G3 E4 G3  A2 E3 C4 E3  F2 C3 A3 C3  G2 D3 B3 D3  C3 G3 E4 G3  E3 B3 G4 B3  F2 C3 A3 C3  G2 D3 B3 G3", 3 },
  { "Reed", 0.16, "E4 - - -  - - C4 D4  E4 - F4 -  D4 - - -  G4 - - -  E4 - D4 C4  D4 - A3 -  B3 - - -", 1.8 },
  { "Drum", 0.14, "C2 - - -  G2 - - -  C2 - - -  G2 - G2 -  C2 - - -  G2 - - -  C2 - - -  G2 - G2 G2" },
})
