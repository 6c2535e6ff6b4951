// Painted shapes on particles: a toy ball in the light from the upper left, a star, a ring, or a glow.
#pragma queue 3000
#pragma type Transparent
#pragma pass premultiplied twosided
#pragma include Interface/Area
uniform vec4 _Shape;                // 0 ball, 1 star, 2 ring, 3 glow
uniform vec4 _Rays = vec4(5);       // of the star
uniform vec4 _Inner = vec4(0.5);    // how far its notches, or the hole of the ring, lie from the middle
uniform vec4 _Light = vec4(0);      // 1: adds light instead of covering what is behind
uniform vec4 _TintColor = vec4(1);

void main() {
  vec2 p = at * 2.0 - 1.0;
  float away = length(p), edge = fwidth(away) * 1.5 + 0.01, shade = 1.0, inside;
  if (_Shape.x < 0.5) {
    inside = 1.0 - smoothstep(1.0 - edge, 1.0, away);
    vec3 normal = vec3(p, sqrt(max(1.0 - away * away, 0.0)));
    shade = mix(0.72, 1.06, smoothstep(-0.3, 0.6, dot(normal, normalize(vec3(-0.5, 0.75, 0.45)))));
  } else if (_Shape.x < 1.5) {
    float ray = abs(fract(atan(p.x, p.y) / 6.2831853 * _Rays.x) * 2.0 - 1.0);  // 1 at a tip, 0 in a notch
    inside = 1.0 - smoothstep(-edge, edge, away - mix(_Inner.x, 0.96, ray * ray));
  } else if (_Shape.x < 2.5) {
    inside = smoothstep(_Inner.x, _Inner.x + edge, away) * (1.0 - smoothstep(1.0 - edge, 1.0, away));
  } else {
    inside = max(1.0 - away, 0.0);
    inside *= inside;
  }
  vec4 color = tint * _TintColor;
  float cover = inside * color.a * Seen();
  pixel = vec4(color.rgb * shade * cover, cover * (1.0 - _Light.x));
}
