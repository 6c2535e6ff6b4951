/*
 * Reads and writes four choices in the engine's settings store, each under its own key. A getter
 * gives the same answer for a missing number and a saved 0, so a caller that must tell them apart
 * asks the matching Have method first. Nothing is kept in this class.
 */
#pragma once

#include "engine/files/settings_store.h"

/// The player's choices of quality, as they are saved. Missing numbers read as 0, missing flags as off.
class GameQualitySetting {
  using Store = engine::SettingsStore;

 public:
  static constexpr const char* QSQualityLevelKey = "Game.QualityLevel";
  static constexpr const char* QSResolutionClarityKey = "Game.Clarity";
  static constexpr const char* QSVisiblePlayerKey = "Game.VisiblePlayers";
  static constexpr const char* QSEnableHiFPS = "Game.HiFPS";

  static bool HaveQualitySetting() { return Store::Has(QSQualityLevelKey); }
  static int GetQualitySetting() { return Store::GetInt(QSQualityLevelKey, 0); }
  static void SetQualitySetting(int level) { Store::SetInt(QSQualityLevelKey, level); }

  static bool HaveResolutionClarity() { return Store::Has(QSResolutionClarityKey); }
  static bool GetResolutionClarity() { return Store::GetInt(QSResolutionClarityKey, 0) != 0; }
  // The flag is stored as a number, 1 or 0; the getter takes anything but 0 as on.
  static void SetResolutionClarity(bool on) { Store::SetInt(QSResolutionClarityKey, on); }

  static bool HaveVisiblePlayeNum() { return Store::Has(QSVisiblePlayerKey); }
  static int GetVisiblePlayeNum() { return Store::GetInt(QSVisiblePlayerKey, 0); }
  static void SetVisiblePlayeNum(int count) { Store::SetInt(QSVisiblePlayerKey, count); }

  static bool HaveHiFPS() { return Store::Has(QSEnableHiFPS); }
  static bool GetHiFPS() { return Store::GetInt(QSEnableHiFPS, 0) != 0; }
  static void SetHiFPS(bool on) { Store::SetInt(QSEnableHiFPS, on); }

  // A new key has to join this list, or its choice survives the clearing.
  static void ClearAllPlayerPrefs() {
    for (const char* key : {QSQualityLevelKey, QSVisiblePlayerKey, QSResolutionClarityKey, QSEnableHiFPS}) {
      Store::Delete(key);
    }
  }
};
