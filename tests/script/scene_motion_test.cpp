/*
 * Lua scripts build small scenes through the engine's bindings, and C++ then checks what came of
 * them. Objects that a script creates stay in the scene, so a later Run or Scene::Find reaches
 * them by name. Frames lets time pass in between, which tweens and bodies need before their
 * results can be asserted.
 */
#include "engine/physics/physics_2d.h"
#include "tests/support/interpreter.h"

namespace {

using engine::Scene;

using SceneScripts = support::Interpreter;

TEST_F(SceneScripts, MoveObjectsAndAskForWhatIsThere) {
  // The box is 2 high around the origin, so a ray from y = 5 meets its top at y = 1 after 4. Names
  // without local, such as done and loop, outlast this chunk for the next Run.
  Run(R"(
    local box = Engine.Scene.Create("box")
    box:AddComponent("Engine.Collider").size = Engine.Vector3(2, 2, 2)
    hit = Engine.Physics.Raycast(Engine.Vector3(0, 5, 0), Engine.Vector3(0, -1, 0))
    assert(hit.collider.object.name == "box" and math.abs(hit.distance - 4) < 0.01)
    assert(Engine.Physics.Raycast(Engine.Vector3(5, 5, 0), Engine.Vector3(0, -1, 0)) == nil)

    local ball = Engine.Scene.Create("ball"):SetLocalPosition(0, 4, 0)
    ball:AddComponent("Engine.Collider2D").radius = 0.5
    ball:AddComponent("Engine.Body2D"):AddForce(Engine.Vector2(2, 0), Engine.ForceMode.Impulse)

    local lamp = Engine.Scene.Create("lamp")
    TweenUtil.MoveTo(lamp.transform, Engine.Vector3(3, 0, 0), 0.5, function() done = true end)
    loop = TweenUtil.MoveToAndLoop(box.transform, Engine.Vector3(0, 0, 2), 0.2, 1, 0)
    assert(ObjectCommon.GetChild(box, "none") == nil)
  )");
  // These frames must cover the lamp's half second, while the loop has to be still running after
  // them.
  Frames(20);
  Run(R"(
    assert(done and Engine.Scene.Find("lamp").transform.position.x == 3)
    assert(Engine.Tweens.IsRunning(loop))
    TweenUtil.KillSequence(loop)
    assert(not Engine.Tweens.IsRunning(loop))
  )");
  EXPECT_GT(Scene::Find("ball")->transform().localPosition.x, 1.5f);
  EXPECT_LT(Scene::Find("ball")->transform().localPosition.y, 1);
  for (const support::LogCapture::Line& line : log.lines) EXPECT_EQ(line.kind, engine::LogKind::Log) << line.text;
}

TEST_F(SceneScripts, SetTheStage) {
  // rock.material must belong to this renderer alone: it takes 0.25 while stone keeps its green of
  // 0.5. Pixel 0 lies at the left edge, so its ray leans to negative x.
  Run(R"(
    local eye = Engine.Scene.Create("eye")
    eye.tag = "MainCamera"
    local camera = eye:AddComponent("Engine.Camera")
    camera.clear, camera.farPlane = Engine.Clear.Color, 50
    assert(Engine.Camera.main == camera)
    assert(math.abs(camera:WorldToViewport(Engine.Vector3(0, 0, 10)).x - 0.5) < 1e-5)
    assert(camera:ScreenToRay(Engine.Vector2(0, 0)).direction.x < 0)

    local stone = Engine.Material(Engine.Shader.Find("Scene/Lit"))
    stone:SetColor("_Color", Engine.Color(1, 0.5, 0))
    local rock = Engine.Scene.Create("rock"):AddComponent("Engine.Renderer")
    rock.sharedMaterial = stone
    rock.material:SetFloat("_Color", 0.25)  -- of this one alone
    assert(stone:GetColor("_Color").g == 0.5 and rock.material:GetFloat("_Color") == 0.25)

    Engine.Scene.Create("sun"):AddComponent("Engine.Light").kind = Engine.LightKind.Directional
    Engine.RenderSettings.fog, Engine.RenderSettings.fogEnd = true, 40
    assert(Engine.RenderSettings.fog and Engine.RenderSettings.fogEnd == 40)
    Engine.RenderSettings.fog = false

    local smoke = Engine.Scene.Create("smoke"):AddComponent("Engine.ParticleSystem")
    smoke:Play()
    assert(smoke.isPlaying)
  )");
  for (const support::LogCapture::Line& line : log.lines) EXPECT_EQ(line.kind, engine::LogKind::Log) << line.text;
}

}  // namespace
