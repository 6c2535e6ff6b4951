/*
 * Grows a small tree that sends its character to a random spot, waits, goes through a skill step
 * and ends after one pass.
 */
#include "fight/ai/test_agent.h"

#include "engine/random.h"
#include "entity/character_entity.h"

namespace Game::Logic::TreeAI {

void TestAgent::OnCreate() {
  BaseAgent::OnCreate();
  SetCurrentTree("TestBehavior");
}

Node TestAgent::Grow(std::string_view tree) {
  if (tree != "TestBehavior") return {};
  return UntilSuccess(Sequence({[this] { return Walk(); }, Wait(5), [this] { return TryUseSkill(); }, Wait(2)}));
}

EBTStatus TestAgent::Walk() {
  if (!entity) return EBTStatus::BT_SUCCESS;
  const engine::Vector3 way{static_cast<float>(engine::Random::Range(-50, 50)), 0,
                            static_cast<float>(engine::Random::Range(-10, 10))};
  // Succeeds without waiting for the arrival; the Wait(5) in the tree leaves time for the walk.
  entity->RunTo(entity->position + way);
  return EBTStatus::BT_SUCCESS;
}

}  // namespace Game::Logic::TreeAI
