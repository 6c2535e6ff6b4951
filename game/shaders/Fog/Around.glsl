// Clouds around a land, wherever it ends. Between them it is dark: no sky shines through from below.
const float kBetween = 1.0;
float Seen(vec2 place) { return 0.0; }
#pragma include Fog/Balls
