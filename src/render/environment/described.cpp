/*
 * Hands the environment's component types to Classes and some of their methods to Operations. Both
 * lists are template arguments, so they need the full headers, and a method that is renamed or
 * removed stops the build here. A class and its methods are entered apart: ColorCurve stands in
 * both.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "render/environment/color_curve.h"
#include "render/environment/cone_rain.h"
#include "render/environment/grass_mesh_painter.h"
#include "render/environment/grass_vertex_animation.h"
#include "render/environment/in_wind.h"
#include "render/environment/lightmap_control.h"
#include "render/environment/scene_shade_info.h"
#include "render/environment/swap_mesh_rain.h"
#include "render/environment/war_fog.h"
#include "render/environment/water.h"
#include "render/environment/weather_system.h"
#include "render/environment/wind_zone_manager.h"

namespace assets {

void DescribeEnvironment() {
  Classes::Add<WarFog, WindField, WindZone, WindZoneManager, InWind, GrassVertexAnimation, GrassMeshPainter>();
  Classes::Add<WeatherSystem, Thunder, ConeRain, SwapMeshRain, TimeOfDaySystem, SceneShadeInfo, LightmapControl,
               ColorCurve>();
  Classes::Add<Water, WaterSetting, RenderQueue_Water>();
  using engine::Operations;
  Operations::Add<&WeatherSystem::rainDay, &WeatherSystem::stopRain, &WeatherSystem::snowDay, &SwapMeshRain::showRain,
                  &TimeOfDaySystem::beginChangeDayOfNight>();
  // UseLightMap needs textures, so its two wrappers without arguments are listed.
  Operations::Add<&LightmapControl::UseSet1, &LightmapControl::UseSet2, &ColorCurve::StartCurve,
                  &ColorCurve::StopCurve>();
}

}  // namespace assets
