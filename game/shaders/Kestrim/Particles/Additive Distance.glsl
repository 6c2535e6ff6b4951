// A line of light on the ground between two distances from where it begins; the picture is as long as the greater one.
#pragma queue 3000
#pragma type Transparent
#pragma pass premultiplied twosided
uniform vec4 _MinDistance = vec4(0);
uniform vec4 _MaxDistance = vec4(1);
uniform vec4 _TintColor = vec4(1);

void main() {
  float away = at.y * _MaxDistance.x;
  float cover = away < _MinDistance.x ? 0.0 : 1.0 - smoothstep(0.01, 0.025, abs(at.x - 0.5));
  vec4 color = tint * _TintColor;
  pixel = vec4(color.rgb * color.a * cover, 0);
}
