/*
 * Sorts each contact from the engine by its trigger flag and phase. Trigger contacts go through
 * the OnTrigger methods, which pass on the other collider; solid ones reach the collision
 * delegates with the whole contact. Both drop a contact without another collider before the tag
 * filter takes it by reference.
 */
#include "world/navigation/contact_relays.h"

namespace Game::Common::SPhysics {

using Phase = engine::Contact::Phase;

void Base3DCollider::OnContact(const engine::Contact& contact) {
  if (!contact.trigger || !contact.other || !GetCanTrigger(*contact.other)) return;
  switch (contact.phase) {
    case Phase::Enter:
      return OnTriggerEnter(*contact.other);
    case Phase::Stay:
      return OnTriggerStay(*contact.other);
    case Phase::Exit:
      return OnTriggerExit(*contact.other);
  }
}

void Base3DCollision::OnContact(const engine::Contact& contact) {
  // The trigger test is the reverse of Base3DCollider's, so no contact passes both.
  if (contact.trigger || !contact.other || !GetCanTrigger(*contact.other)) return;
  const auto relay = [&](const Action& action, const ActionWithSelf& withSelf) {
    action(contact);
    withSelf(contact, &object());
  };
  switch (contact.phase) {
    case Phase::Enter:
      return relay(_OnCollisionEnter, _OnCollisionWithSelfEnter);
    case Phase::Stay:
      return relay(_OnCollisionStay, _OnCollisionWithSelfStay);
    case Phase::Exit:
      return relay(_OnCollisionExit, _OnCollisionWithSelfExit);
  }
}

}  // namespace Game::Common::SPhysics
