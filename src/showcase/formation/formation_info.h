#pragma once

#include <vector>

// What scripts tell the formation board. Places count from 0, in rows of four; the first row is the one in front.

struct FormationHero {
  int templateId = 0;  // a ConfHero id; below 1: nobody
  int modelId = 0;     // a ConfModel id
  int level = 0;
  int pos = 0;
  float scale = 0;  // of the figure; 0 counts as 1
  int creatureType = 0;
  int signatureEffLevel = 0;
  int outfitId = 0;    // a ConfHeroOutfit id; below 1: none
  bool isNpc = false;  // stands on the player's side, and stays where it is

  static void Fields(auto& self, auto&& field) {
    field("templateId", self.templateId);
    field("modelId", self.modelId);
    field("level", self.level);
    field("pos", self.pos);
    field("scale", self.scale);
    field("creatureType", self.creatureType);
    field("signatureEffLevel", self.signatureEffLevel);
    field("outfitId", self.outfitId);
    field("isNpc", self.isNpc);
  }
};
using FormationHeroes = std::vector<FormationHero>;

/// Returns the first on that place, whoever it is; null when there is none.
inline const FormationHero* GetFormationHero(const FormationHeroes& heroes, int pos) {
  for (const FormationHero& hero : heroes) {
    if (hero.pos == pos) return &hero;
  }
  return nullptr;
}

struct FormationBuff {
  int buffId = 0;  // a ConfMagicLeaguePositionPassive id
  int pos = 0;

  static void Fields(auto& self, auto&& field) {
    field("buffId", self.buffId);
    field("pos", self.pos);
  }
};

/// A place that a hint points at.
struct FormationHighBright {
  int pos = 0;

  static void Fields(auto& self, auto&& field) { field("pos", self.pos); }
};

struct FormationInfo {
  FormationHeroes selfHeroes, enemyHeroes;
  std::vector<FormationBuff> selfBuffs, enemyBuffs;
  std::vector<FormationHighBright> highBrights;

  const FormationHeroes& Heroes(bool isEnemy) const { return isEnemy ? enemyHeroes : selfHeroes; }
  void Clear() { *this = {}; }

  static void Fields(auto& self, auto&& field) {
    field("selfHeroes", self.selfHeroes);
    field("enemyHeroes", self.enemyHeroes);
    field("selfBuffs", self.selfBuffs);
    field("enemyBuffs", self.enemyBuffs);
    field("highBrights", self.highBrights);
  }
};
