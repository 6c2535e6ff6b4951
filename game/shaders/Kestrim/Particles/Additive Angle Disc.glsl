// A disc of light on the ground, of which only a sector of so many degrees ahead is left.
#pragma queue 3000
#pragma type Transparent
#pragma pass premultiplied twosided
uniform vec4 _Angle = vec4(360);
uniform vec4 _TintColor = vec4(1);

void main() {
  vec2 p = at * 2.0 - 1.0;
  float away = length(p);
  bool inside = away < 1.0 && abs(degrees(atan(p.x, p.y))) * 2.0 <= _Angle.x;
  vec4 color = tint * _TintColor;
  pixel = inside ? vec4(color.rgb * color.a * mix(0.3, 1.0, pow(away, 4.0)), 0) : vec4(0);
}
