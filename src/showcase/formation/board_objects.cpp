/*
 * Shows named effects on a stage, taken from the pool if one is parked there, else made from a
 * template that is loaded at once or later. All three ways end in the same place function. The
 * shared map doubles as a token: Clear replaces it, and a load that comes back afterwards finds
 * its weak pointer expired.
 */
#include "showcase/formation/board_objects.h"

#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/pools/pool_manager.h"
#include "core/utf8.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"

using namespace Game::Common;
using Game::Pool::EPoolType;
using Game::Pool::PoolManager;

void BoardObjects::Show(const std::string& name, engine::Transform& stage, engine::Vector3 position, float height) {
  const auto place = [shown = std::weak_ptr(shown_), stage = engine::Ptr(&stage), name, position,
                      height](engine::SceneObject* made) {
    const auto held = shown.lock();
    if (!made) return;
    // Cleared meanwhile, or the stage is gone: the late object is destroyed, since no map would
    // own it.
    if (!held || !stage) return made->Destroy();
    made->SetActive(true);
    made->transform().SetParent(stage.get(), false);
    made->transform().localRotation = {};
    made->transform().localScale = engine::kOne;
    made->transform().SetPosition(position);
    engine::Transform* const over = height > 0 ? made->transform().Find("over") : nullptr;
    if (over) over->localPosition.y = height;
    (*held)[name].emplace_back(made);
  };
  if (engine::SceneObject* const parked = PoolManager::GetInstance().GetObject(EPoolType::Effect, name)) {
    return place(parked);
  }
  const std::string path = "Prefab/Character/" + name;
  const auto make = [place](const std::string& from, engine::Object* asset) {
    if (!asset) return GameDebugLog::LogError(from + " not exist.");
    place(GameObjectEx::CreateInstance(dynamic_cast<engine::SceneObject*>(asset), from));
  };
  // Lower case serves the pack check alone; loading uses the path as it is.
  if (DownUtils::CheckIsInPack(core::LowerCase(path))) {
    make(path, AssetManager::GetInstance().Load(path));
  } else {
    AssetManager::GetInstance().LoadAsync(path, make);
  }
}

void BoardObjects::Clear(bool cached) {
  // Swapped before anything is hidden, so that scripts run by SetActive may call Show, which fills
  // the new map and leaves this loop undisturbed.
  const auto shown = std::exchange(shown_, std::make_shared<Shown>());
  const bool hasPool = PoolManager::HasInstance();
  for (const auto& [name, objects] : *shown) {
    for (const auto& object : objects) {
      if (!object) continue;
      object->SetActive(false);
      if (!object) continue;  // its script has destroyed it
      if (cached && hasPool) {
        PoolManager::GetInstance().ReturnObject(EPoolType::Effect, name, object.get());
      } else {
        object->Destroy();
      }
    }
  }
}
