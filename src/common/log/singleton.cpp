#include "common/log/singleton.h"

namespace Game::Common {

void Singletons::DestroyAll() {
  // The last words of some may create others, which end as well; those that never stop doing so stay.
  for (int rounds = 0; rounds < 1000 && !destroy_.empty(); ++rounds) destroy_.back()();
  engine::Graveyard::Clear();
}

}  // namespace Game::Common
