/*
 * Finds its object's animation and fight behaviour on first use and keeps them; OnCreate asks for
 * both early.
 */
#pragma once

#include "entity/fight_object_behaviour.h"

/// A model that rides on another one, or walks beside it.
class RolePet final : public engine::Component {
 public:
  engine::Animation* Animation() { return Find(m_Animation); }
  FightObjectBehaviour* FightBehaviour() { return Find(m_FightObjectBehaviour); }

  void OnCreate() override { Animation(), FightBehaviour(); }

 private:
  template <class T>
  T* Find(engine::Ptr<T>& known) {
    // A failed search is not remembered, so the next call looks again.
    if (!known) known = object().Get<T>();
    return known.get();
  }

  engine::Ptr<engine::Animation> m_Animation;
  engine::Ptr<FightObjectBehaviour> m_FightObjectBehaviour;
};
