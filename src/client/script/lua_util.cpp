/*
 * Adds the LuaUtil library, helpers with which scripts reach scene objects, cameras, touches,
 * masks, files, numbers and notifications. AddLuaUtil registers them in two ways: Function takes a
 * host function whose parameters and result are converted by their types, while Plain takes one
 * that works on Lua's stack itself and returns how many results it left there. Several of the
 * latter return 0 when an object, a touch or a point is missing, and the script then gets nil.
 */
#include <filesystem>

#include "common/log/game_debug_log.h"
#include "common/time/time_manager.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/device/input.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/texture.h"
#include "engine/scene/scene.h"
#include "engine/ui/touch_camera.h"
#include "net/proto/native/proto.h"
#include "platform/local_notification.h"
#include "resources/assets/resource_load_version.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/libs/libraries.h"
#include "startup/built_in_panel.h"
#include "startup/lua_ctrl.h"

namespace script {
namespace {

using engine::Camera, engine::Input, engine::SceneObject, engine::Texture, engine::Vector2, engine::Vector3;
using Game::Common::GameDebugLog;
using GameNotification::LocalNotification;

// --- Scene ------------------------------------------------------------------------------------------------------

/// Destroys the objects of all loaded scenes; what outlives scenes stays.
void DeleteAllGameObject() {
  // Works in two passes: the first counts and gathers the roots, the second destroys them, so that
  // the list of roots isn't changed while it is being walked.
  int count = 0;
  const std::function<void(const SceneObject&)> add = [&](const SceneObject& object) {
    // The count is for the log. An inactive object isn't counted, and neither is anything below
    // it.
    if (!object.active()) return;
    ++count;
    for (std::size_t i = 0; i < object.transform().childCount(); ++i) add(object.transform().child(i).object());
  };
  std::vector<engine::Ptr<SceneObject>> roots;
  for (const auto& root : engine::Scene::roots()) {
    if (!root->active() || root->staysAcrossLoads()) continue;
    add(*root);
    roots.emplace_back(root.get());
  }
  for (const engine::Ptr<SceneObject>& root : roots) {
    // Destroying one root may take another with it; its pointer then tests as false and is passed
    // over.
    if (root) root->DestroyNow();
  }
  GameDebugLog::Log("destroy all go " + std::to_string(count) + "   " + core::NumberText(engine::Clock::realTime()));
}

void HideAllCam(bool hide) {
  // Walks over a copy of the list, because switching a camera off may change the original.
  for (const engine::Ptr<Camera>& camera : std::vector(Camera::all())) {
    if (!camera || !camera->activeAndEnabled()) continue;
    // A hidden camera stays on, but clears to opaque black, and its near plane cuts off all that
    // is closer than 1000 units. Otherwise the camera clears nothing and is switched off, so later
    // calls skip it.
    camera->clear = hide ? Camera::Clear::Color : Camera::Clear::Nothing;
    if (hide) {
      camera->background = {0, 0, 0, 1};
      camera->nearPlane = 1000;
    } else {
      camera->SetEnabled(false);
    }
  }
}

// The common end of both ways to copy. The copy is activated here because a template may be
// inactive. The text for PushScript is the path in AddPrefabToUI and the object's name in
// InstantiateTemplate.
int ShowCopy(lua_State* lua, SceneObject& copy, const std::string& original) {
  copy.transform().localScale = engine::kOne;
  copy.SetActive(true);
  return PushScript(lua, copy, original);
}

/// Copies a template of the package below the interface's root.
int AddPrefabToUI(lua_State* lua) {
  const std::string path = Convert<std::string>::Read(lua, 1);
  const auto* const original = Game::Common::ResourceLoadVersion::Load<SceneObject>(path);
  // A missing template is logged and gives the script no result, rather than an error.
  if (!original) {
    engine::Log::Error("not found prefab " + path);
    return 0;
  }
  return ShowCopy(lua, Game::Common::MakePanel(*original), path);
}

int InstantiateTemplate(lua_State* lua) {
  SceneObject& original = Convert<SceneObject*>::Find(lua, 1);
  // The copy goes below the same parent as the original. A root has no parent, so null is passed
  // for it.
  engine::Transform* const parent = original.transform().parent();
  return ShowCopy(lua, engine::Scene::Clone(original, parent ? &parent->object() : nullptr), original.name);
}

/// What the world camera sees at a place, as a point of the interface.
std::optional<std::tuple<float, float>> ToUi(const Camera* world, Vector3 position) {
  // The interface's camera is the one that shares an object with the TouchCamera. The world camera
  // turns the place into a screen point, and the interface's camera turns that into a point of its
  // own space, of which x and y are kept. Without either camera there is no point.
  const auto* touches = engine::Scene::FindComponent<engine::UI::TouchCamera>();
  const Camera* const ui = touches ? touches->object().Get<Camera>() : nullptr;
  if (!world || !ui) return std::nullopt;
  const Vector3 point = ui->ScreenToWorld(world->WorldToScreen(position));
  return std::tuple(point.x, point.y);
}
template <class T>
int PushPoint(lua_State* lua, const std::optional<T>& point) {
  return point ? PushResults(lua, *point) : 0;
}
int GetTransformPositionForUI(lua_State* lua) {
  const engine::Transform* const transform = Convert<engine::Transform*>::Read(lua, 2);
  // The transform is the second argument and is tested first, since its position is needed before
  // ToUi can check the cameras.
  return transform ? PushPoint(lua, ToUi(Convert<Camera*>::Read(lua, 1), transform->position())) : 0;
}
int WorldPositionToUIPoint(lua_State* lua) {
  return PushPoint(lua, ToUi(Convert<Camera*>::Read(lua, 1), ReadArgument<Vector3>(lua, 2)));
}

int GetTouchPhase(lua_State* lua) {
  // With several fingers on the screen, the first touch alone counts.
  if (Input::touches.empty()) return 0;
  lua_pushinteger(lua, static_cast<lua_Integer>(Input::touches.front().phase));
  return 1;
}

/// Where the player points on a level plane; nothing when the view is level, too.
int RaycastTouchOnHorizontalPlane(lua_State* lua) {
  const Camera& camera = ReadArgument<Camera&>(lua, 1);
  const float height = ReadArgument<float>(lua, 2);
  // A touch goes before the mouse.
  const Vector3 at = Input::touches.empty() ? Input::mousePosition : Input::firstTouchPosition();
  // Two points under the pointer, one on the near plane and one a unit deeper, give the ray's
  // start and direction. With a start at y = 10, a plane at height 0 and way.y = -0.5, the
  // distance is 10 / 0.5 = 20, and x and z move on by 20 times their part of the direction.
  const Vector3 origin = camera.ScreenToWorld({at.x, at.y, camera.nearPlane});
  const Vector3 way = (camera.ScreenToWorld({at.x, at.y, camera.nearPlane + 1}) - origin).Normalized();
  const float distance = (origin.y - height) / -way.y;
  // For a level ray way.y is 0, so the division gives infinity, or NaN if the ray lies in the
  // plane itself. Neither is finite.
  return std::isfinite(distance)
             ? PushResults(lua, std::tuple(origin.x + way.x * distance, origin.z + way.z * distance))
             : 0;
}

void SetMaterialKeywordEnabled(engine::Renderer* renderer, std::string_view keyword, bool enabled) {
  // A missing renderer counts as a missing material, and either leaves everything as it was.
  if (engine::Material* material = renderer ? renderer->material() : nullptr) material->Enable(keyword, enabled);
}

// --- Masks: one pixel for 64 x 64 units of the world ------------------------------------------------------------

constexpr int kUnits = 6;  // as a power of two

std::shared_ptr<Texture> CreateTexture2DAlpha8(int width, int height) {
  // The shift divides by 64 and drops the rest: 1000 x 640 units give 15 x 10 pixels. Each pixel
  // starts at 255, and ChangeTextureData lowers it from there.
  auto mask = std::make_shared<Texture>(width >> kUnits, height >> kUnits, Texture::Format::Red);
  std::ranges::fill(mask->ChangePixels(), std::uint8_t{255});
  return mask;
}

/// Clears a disc with a soft edge. Its centre is a vector of either kind.
template <class V>
Texture* ChangeTextureData(Texture* mask, V centre, int radius) {
  if (!mask) return nullptr;
  const float x = centre.x / 64, y = centre.y / 64;
  // The reach is in pixels and at least 1: a radius of 63 gives 1, and 200 gives 3. This also
  // keeps the divisor below from being 0.
  const int reach = radius > 63 ? radius >> kUnits : 1;
  const auto range = [reach](float middle, int size) {
    // The end is exclusive, and both ends are cut to the mask. A middle of 10.5 with a reach of 3
    // and a size of 12 gives 7 to 12, so pixels 7 to 11 are visited. For a disc wholly outside,
    // the start isn't below the end and the loops do nothing.
    return std::pair(std::max(0, static_cast<int>(middle) - reach), std::min(static_cast<int>(middle) + reach, size));
  };
  const auto [left, right] = range(x, mask->width());
  const auto [top, bottom] = range(y, mask->height());
  std::vector<std::uint8_t>& pixels = mask->ChangePixels();
  const float furthest = static_cast<float>(reach) * static_cast<float>(reach);
  for (int row = top; row < bottom; ++row) {
    for (int column = left; column < right; ++column) {
      const float dx = static_cast<float>(column) - x, dy = static_cast<float>(row) - y;
      const float distance = dx * dx + dy * dy;
      if (distance >= furthest) continue;
      std::uint8_t& pixel = pixels[static_cast<std::size_t>(column + row * mask->width())];
      // Distances are squared, so no root is needed. With a reach of 2, furthest is 4; a pixel one
      // away loses (1 - 1/4) * 255, cut to 191, and falls from 255 to 64. Overlapping discs add
      // up, and the lower bound of 0 keeps the byte from wrapping round.
      pixel = static_cast<std::uint8_t>(std::max(0, pixel - static_cast<int>((1 - distance / furthest) * 255)));
    }
  }
  return mask;
}

// --- Texts, numbers, files --------------------------------------------------------------------------------------

/// False when there is no such file, or not among the game's own.
bool DeleteFile(const std::string& path) {
  const auto own = engine::PathInFolder(engine::Application::dataPath(), path);
  // With an error code the two calls report trouble as false instead of throwing. A folder is no
  // regular file and therefore stays.
  std::error_code failure;
  return own && std::filesystem::is_regular_file(*own, failure) && std::filesystem::remove(*own, failure);
}

// OfLast needs a function it can call without an object, so this one fetches the manager itself.
auto GetServerCurTime(std::uint32_t time) {
  return Game::Common::TimeManager::GetInstance().GetServerCurTime(time);
}

/// Takes any value: what is no number gives 0 and false.
int StringToInt(lua_State* lua) {
  // Reads the last argument. The second result tells a real zero from a failure: "0" gives 0 and
  // true, "abc" gives 0 and false, and so does a call without arguments.
  const auto number = lua_gettop(lua) > 0 ? core::TryParseNumber<int>(TextAt(lua, -1)) : std::nullopt;
  return PushResults(lua, std::tuple(number.value_or(0), number.has_value()));
}

// Takes an address, a length and the name of a message class, and returns the decoded message as a
// script value.
int DeSerializeProto(lua_State* lua) {
  LuaState& state = LuaState::Of(lua);
  const std::optional<std::string> bytes = state.CopyBytesFromUnManaged(1, state.ToInteger(2));
  const std::string name = TextAt(lua, 3);
  const auto message = PBProto::NewProto(name);
  // Both are tested here because the next step dereferences them.
  if (!message || !bytes) throw core::BadValue("there is no message class '" + name + "'");
  message->DeSerialize(*bytes);
  Push(lua, message->ToValue());
  return 1;
}

int GetSystemInfo(lua_State* lua) {
  using engine::Device;
  // Nine results, which Lua tells apart by position alone: changing their order would change what
  // scripts read.
  return PushResults(lua, std::tuple(Device::operatingSystem(), Device::processorType(), Device::processorCount(),
                                     Device::systemMemory(), Device::graphicsMemory(), engine::Gpu::info().name,
                                     Device::model(), Device::processorFrequency(), Device::uniqueId()));
}

/// The last argument, as a list of host values; an empty one without arguments.
template <class T>
int CreateList(lua_State* lua) {
  // The nil gives index -1 something to read when the script passed nothing.
  if (lua_gettop(lua) == 0) lua_pushnil(lua);
  Push(lua, Convert<std::vector<T>>::Read(lua, -1));
  return 1;
}

/// The same for whole numbers; what is no number in a table counts as 0.
int CreateIntList(lua_State* lua) {
  LuaState& state = LuaState::Of(lua);
  // Just a table gets the lenient reading; anything else is converted as in the other lists.
  if (!state.IsTable(-1)) return CreateList<int>(lua);
  Push(lua, state.ToIntArray(-1));
  return 1;
}

/// An operation of the last argument, however many come before it.
template <auto operation>
int OfLast(lua_State* lua) {
  // Moves the top value into slot 1, where the operation looks for its first argument: of (a, b,
  // c) it finds c. A single argument is there already.
  if (lua_gettop(lua) > 1) lua_replace(lua, 1);
  return Operation<void, operation>::Run(lua);
}

}  // namespace

void AddLuaUtil(lua_State* lua) {
  // Scripts call these functions by the names given here. UIntToInt, BitAnd and BitOr take 64-bit
  // numbers and keep the low 32 bits as a signed one, so 4294967295 becomes -1. ChangeTextureData
  // is registered with two instances, one for each kind of vector.
  Library(lua, "LuaUtil")
      .Plain<OfLast<DeleteFile>>("DeleteFile")
      .Function<DeleteAllGameObject>("DeleteAllGameObject")
      .Plain<OfLast<HideAllCam>>("HideAllCam")
      .Function<&LuaCtrl::GetLuaPath>("GetLuaPath")
      .Plain<AddPrefabToUI>("AddPrefabToUI")
      .Plain<InstantiateTemplate>("InstantiateTemplate")
      .Function<[](std::int64_t number) { return static_cast<std::int32_t>(number); }>("UIntToInt")
      .Function<[](std::int64_t a, std::int64_t b) { return static_cast<std::int32_t>(a & b); }>("BitAnd")
      .Function<[](std::int64_t a, std::int64_t b) { return static_cast<std::int32_t>(a | b); }>("BitOr")
      .Function<[](std::string_view) {}>("SendGMCommand")
      .Plain<CreateIntList>("CreateIntList")
      .Plain<CreateList<core::Value>>("CreateObjectArray")
      .Plain<CreateList<std::string>>("CreateStringArray")
      .Plain<OfLast<GetServerCurTime>>("GetServerCurTime")
      .Function<CreateTexture2DAlpha8>("CreateTexture2DAlpha8")
      .Function<ChangeTextureData<Vector3>, ChangeTextureData<Vector2>>("ChangeTextureData")
      .Plain<DeSerializeProto>("DeSerializeProto")
      .Plain<StringToInt>("StringToInt")
      .Function<[](int id, int hour, int minute, const std::string& title, const std::string& text) {
        // The script gives the id first, but the notification takes it after hour and minute.
        LocalNotification::SendRepeatingNotification(hour, minute, id, title, text);
      }>("NotificationRepeatingMessage")
      .Function<[](int id, std::int64_t delay, const std::string& title, const std::string& text) {
        LocalNotification::SendNotification(id, delay, title, text);
      }>("NotificationOnceMessage")
      .Function<&LocalNotification::ClearNotifications>("CleanAllNotifications")
      .Plain<GetSystemInfo>("GetSystemInfo")
      .Function<[](SceneObject& object, float x, float y, float z) {
        object.transform().localPosition = {x, y, z};
      }>("SetLocalPosition")
      .Function<[](SceneObject& object) {
        const Vector3 at = object.transform().localPosition;
        // A tuple becomes three separate results, so the script gets plain numbers and no vector.
        return std::tuple(at.x, at.y, at.z);
      }>("GetLocalPosition")
      .Function<[] { return 0; }>("GetIOSDeviceGeneration")
      .Function<&LuaCtrl::GetComatibleLuaPath>("GetComatibleLuaPath")
      .Plain<GetTouchPhase>("GetTouchPhase")
      .Plain<RaycastTouchOnHorizontalPlane>("RaycastTouchOnHorizontalPlane")
      .Plain<GetTransformPositionForUI>("GetTransformPositionForUI")
      .Plain<WorldPositionToUIPoint>("WorldPositionToUIPoint")
      .Function<[](std::string_view text) { return engine::LowerHex(engine::Md5(text)); }>("ComputeMd5")
      .Function<SetMaterialKeywordEnabled>("SetMaterialKeywordEnabled");
}

}  // namespace script
