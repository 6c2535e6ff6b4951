// Pass 0 makes a picture smaller. 1 and 2 blur it, first up and down, then sideways; 3 and 4 do the same with fewer
// samples. _Parameter.x is the distance between samples, in pixels.
#pragma pass ontop
#pragma pass ontop
#pragma pass ontop
#pragma pass ontop
#pragma pass ontop
uniform sampler2D _MainTex;
uniform vec4 _Parameter;

void main() {
  vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
#if PASS == 0
  pixel = vec4(0);
  for (int i = 0; i < 4; ++i) pixel += texture(_MainTex, at + texel * (vec2(i & 1, i >> 1) - 0.5)) * 0.25;
#else
  vec2 away = texel * _Parameter.x * (PASS % 2 == 1 ? vec2(0, 1) : vec2(1, 0));
  float weights[4] = float[](0.324, 0.232, 0.0855, 0.0205);
  int count = PASS < 3 ? 4 : 3;
  float sum = weights[0];
  pixel = texture(_MainTex, at) * sum;
  for (int i = 1; i < count; ++i) {
    pixel += (texture(_MainTex, at + away * float(i)) + texture(_MainTex, at - away * float(i))) * weights[i];
    sum += weights[i] * 2.0;
  }
  pixel /= sum;
#endif
}
