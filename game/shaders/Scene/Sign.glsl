// Colours as they are, with a picture where they glow.
#pragma queue 3000
#pragma type Transparent
#pragma pass alpha
uniform sampler2D _MainTex;

void main() { pixel = mix(texture(_MainTex, at), vec4(tint.rgb, 1), tint.a); }
