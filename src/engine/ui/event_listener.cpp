#include "engine/ui/event_listener.h"

#include "engine/scene/scene_object.h"

namespace engine::UI {

EventListener& EventListener::Get(SceneObject& object) {
  return object.GetOrAdd<EventListener>();
}

}  // namespace engine::UI
