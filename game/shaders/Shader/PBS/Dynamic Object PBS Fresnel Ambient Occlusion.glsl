// The player's own figure, which also shows through what hides it.
#pragma queue 2450
#pragma include Scene/Rim

void main() { pixel = Rimmed(); }
