// Figures in the light from everywhere, brighter around their edges.
#pragma include Scene/Rim

void main() { pixel = Rimmed(); }
