/*
 * Makes ColorCurve usable from Lua with its public fields and two methods. controlling_ and
 * timeStart_ are private, so a script starts and ends a curve by the methods.
 */
#include "render/environment/color_curve.h"
#include "script/host/binding.h"

namespace script {

void ExposeEnvironment(lua_State* lua) {
  Class<ColorCurve, engine::Component>(lua, "ColorCurve")
      .Methods<&ColorCurve::StartCurve, &ColorCurve::StopCurve>()
      .Fields<&ColorCurve::controlObject, &ColorCurve::colorBase, &ColorCurve::colorTarget, &ColorCurve::duration,
              &ColorCurve::curve, &ColorCurve::autoStart>();
  using Control = ColorCurve::ColorControlObject;
  Enumeration<Control>(lua, "ColorCurve.ColorControlObject");
}

}  // namespace script
