#include "common/log/singleton.h"

#include <memory>
#include <stdexcept>

#include "engine/log.h"
#include "engine/scene/graveyard.h"

namespace Game::Common {

void Singletons::DestroyAll() {
  // The last words of some may create others, which end as well; those that never stop doing so stay.
  for (int rounds = 0; rounds < 1000 && !destroy_.empty(); ++rounds) destroy_.back()();
  engine::Graveyard::Clear();
}

void Singletons::RefuseEnded() {
  throw std::logic_error("a manager has ended itself while it began");
}

void Singletons::Add(void (*destroy)()) {
  destroy_.push_back(destroy);
}

void Singletons::End(void (*destroy)(), void (*unInit)()) {
  std::erase(destroy_, destroy);
  engine::Guard("ending a manager", unInit);
}

void Singletons::Bury(engine::Object* ended) {
  engine::Graveyard::Bury(std::unique_ptr<engine::Object>(ended));
}

}  // namespace Game::Common
