// Small things that fly: a soft disc unless there is a picture.
#pragma queue 3000
#pragma type Transparent
#pragma pass alpha twosided
uniform sampler2D _MainTex;
uniform vec4 _TintColor = vec4(1);
uniform vec4 _Disc = vec4(0);

void main() {
  pixel = texture(_MainTex, at) * tint * _TintColor;
  if (_Disc.x > 0.0) pixel.a *= smoothstep(0.5, 0.35, distance(at, vec2(0.5)));
}
