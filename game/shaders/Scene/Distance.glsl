// How far from the camera the nearest thing is, from -0.5 to 0.5: halves are finest in the middle. What glows casts no
// shadow.
#pragma pass twosided

void main() {
  if (tint.a == 0.0) discard;
  pixel = vec4(gl_FragCoord.z - 0.5);
}
