// What trails and lines leave in the air: soft at both sides, thinner where it is old.
#pragma queue 3000
#pragma type Transparent
#pragma pass premultiplied twosided
uniform vec4 _TintColor = vec4(1);
uniform vec4 _Light = vec4(0);  // 1: adds light instead of covering what is behind

void main() {
  vec4 color = tint * _TintColor;
  float cover = color.a * smoothstep(0.0, 0.25, min(at.y, 1.0 - at.y));
  pixel = vec4(color.rgb * cover, cover * (1.0 - _Light.x));
}
