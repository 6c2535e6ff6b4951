-- The same walk by day, a little quicker.
return use("Audio/shared").Tune("road_by_day", 0.34, {
  { "String", 0.32, "G2 D3 B3 D3  C3 G3 E4 G3  D3 A3 F#4 A3  G2 D3 B3 D3  E3 B3 G4 B3  C3 G3 E4 G3  D3 A3 F#4 A3  G2 D3 B3 G3", 2.5 },
  { "Reed", 0.16, "B4 - A4 G4  E4 - G4 -  A4 - F#4 -  G4 - - -  B4 - G4 -  E4 - D4 E4  F#4 - A4 -  G4 - - -", 1.8 },
  { "Drum", 0.2, "C2 - G2 -  C2 - G2 -  C2 - G2 -  C2 G2 G2 -  C2 - G2 -  C2 - G2 -  C2 - G2 -  C2 G2 G2 G2" },
})
