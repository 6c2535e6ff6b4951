// Draws a picture, shaped by a mask, into one rectangle of the target and leaves the rest as it is.
#pragma pass ontop
uniform sampler2D _MainTex;
uniform sampler2D _Mask;
uniform vec4 _DrawRect = vec4(0, 0, 1, 1);  // left, bottom, right, top

void main() {
  vec2 inside = (at - _DrawRect.xy) / (_DrawRect.zw - _DrawRect.xy);
  if (any(lessThan(inside, vec2(0))) || any(greaterThan(inside, vec2(1)))) discard;
  pixel = texture(_MainTex, inside);
  pixel.a *= texture(_Mask, inside).a;
}
