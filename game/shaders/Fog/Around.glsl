// Clouds around a land, wherever it ends.
float Seen(vec2 place) { return 0.0; }
#pragma include Fog/Balls
