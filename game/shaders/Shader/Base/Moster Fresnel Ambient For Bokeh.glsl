// Figures behind what the camera blurs: drawn before it.
#pragma queue 2000
#pragma include Scene/Rim

void main() { pixel = Rimmed(); }
