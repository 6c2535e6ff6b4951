// Surfaces in dry weather; Scene/Surface.inc says more.
#pragma while USE_RAIN Scene/Weather
#pragma while USE_SNOW Scene/Weather
#pragma include Scene/Surface
uniform vec4 PUDDLES;  // for Scene/Weather

#ifndef VERTEX
void main() {
  vec3 normal = normalize(worldNormal), look = worldPoint - _CameraPosition.xyz;
  float away = length(look);
  pixel = Seen(Paint() * mix(vec3(1), Light(normal), tint.a), normal, look / away, away);
}
#endif
