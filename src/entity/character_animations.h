#pragma once

#include <map>
#include <string>
#include <vector>

#include "entity/animation_parameter.h"
#include "entity/fsm/character_state_id.h"

namespace Game::Config {
class ConfFSMInfo;
}

namespace Game::Logic::Entity {

class CharacterEntity;

/// What a character plays: by name, or by a state that it can be in. Without a view nothing happens.
class CharacterAnimations {
 public:
  using ID = FSM::CharacterStateID;

  explicit CharacterAnimations(CharacterEntity& character) : character_(character) {}

  /// Takes the animations of all states from a row of ConfFSMInfo. Without such a row nothing changes.
  void TakeStates(int fsmId, bool preload);
  /// Gives all states other animations, or with `replace` false their own again. The present one changes at once.
  void Replace(bool replace, std::map<ID, std::string> byState);
  std::string NameOf(ID state) const;  // empty when there is none
  /// Returns the animations that a row names, by state.
  static std::map<ID, std::string> Read(const Config::ConfFSMInfo& row);
  static ID InBattle(ID state) { return state == ID::STAND ? ID::STAND_BATTLE : state; }

  void Play();  // that of the present state
  void Play(ID state, bool restart, float transitionSeconds);
  void Play(const std::string& name);
  /// Without a request for the pet, it plays what the sheet says.
  void Play(const AnimationParameter& param, const AnimationParameter& petParam);
  void PlayWhenShown();
  void Queue();
  void Queue(ID state);
  void Queue(const std::string& name);
  void Queue(const QueueAnimationParameter& param);
  void Pause(bool pause);
  bool IsPlaying(const std::string& name) const;

  /// Notes one that will be needed in a fight.
  void Preload(const std::string& name);
  /// Loads those in the background.
  void LoadNoted();
  void ForgetNoted() { noted_.clear(); }

 private:
  CharacterEntity& character_;
  std::map<ID, std::string> byState_, replaced_;
  bool isReplaced_ = false;
  std::vector<std::string> noted_;
};

}  // namespace Game::Logic::Entity
