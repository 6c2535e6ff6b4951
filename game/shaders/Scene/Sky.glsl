// From the air's colour at the horizon to the sky's above.
#pragma while USE_RAIN Scene/Clouds
#pragma queue 1000
#pragma type Background
#pragma pass twosided
uniform vec4 _Fog;
uniform vec4 _SkyColor;
uniform vec4 _CameraPosition;

void main() {
  float high = normalize(worldPoint - _CameraPosition.xyz).y;
  pixel = vec4(mix(_Fog.rgb, _SkyColor.rgb, clamp(high * 3.2, 0.0, 1.0)), 1);
}
