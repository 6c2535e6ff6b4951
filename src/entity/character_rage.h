#pragma once

namespace Game::Logic::Entity {

class CharacterEntity;

/// What a character gathers for its active skill: rage or, for some, stacks of a buff. Changes raise the character's
/// events.
class CharacterRage {
 public:
  /// How many stacks of a buff there are.
  struct Stacks {
    int buffId = 0;  // 0: they do not matter
    int count = 0, most = 0;
  };

  explicit CharacterRage(CharacterEntity& character) : character_(character) {}

  int now() const { return rage_; }
  int most() const { return mostRage_; }
  void Set(int rage);
  void SetMost(int mostRage);
  /// Takes both without telling anybody.
  void Take(int rage, int mostRage);
  /// Whether the active skill may be cast.
  bool IsFull() const;

  /// Reads from the active skill whether stacks stand in for the rage.
  void TakeSkill(int skillId);
  /// Goes by the rage again; the buffs are gone.
  void ForgetStacks() { gathered_ = hindering_ = {}; }
  bool isStacks() const { return gathered_.buffId > 0; }
  const Stacks& gathered() const { return gathered_; }    // as many as `most` are needed
  const Stacks& hindering() const { return hindering_; }  // more than `most` forbid the skill
  bool IsHindered() const { return hindering_.count > hindering_.most; }
  void SetGathered(int count) { SetCount(gathered_, count); }
  void SetHindering(int count) { SetCount(hindering_, count); }
  /// Takes the present stacks of any buff.
  void CountBuff(int buffId, int count);

 private:
  void SetCount(Stacks& stacks, int count);

  CharacterEntity& character_;
  int rage_ = 0, mostRage_ = 0;
  Stacks gathered_, hindering_;
};

}  // namespace Game::Logic::Entity
