#pragma once

#include <string>

/// The player's options that take effect at once: language, volumes, quality and battle speed. Main thread only.
class PlayerPrefsEx {
 public:
  static constexpr const char* QSLanguage = "Game.Language";
  static constexpr const char* QSMusicKey = "Game.Music";
  static constexpr const char* QSSoundKey = "Game.Sound";
  static constexpr const char* QSQualityLevelKey = "Game.QualityLevel";
  static constexpr const char* QSResolutionLevelKey = "Game.ResolutionLevel";
  static constexpr const char* QSBattleSpeed = "Game.BattleSpeed";
  static constexpr const char* CN_LANGUAGE_IDENTITY = "cn";

  /// Returns the saved language, else the device's as the game names it; empty when neither is known.
  static std::string GetDeviceLanguage();
  /// Returns the language in force: the saved one when the game has it, else the device's, else the package's own.
  /// Settled once a run; only SetLanguage changes it.
  static std::string language();
  static void SetLanguage(const std::string& code);

  static float musicVolume();  // 0 to 1
  static void SetMusicVolume(float volume);
  static float soundVolume();
  static void SetSoundVolume(float volume);
  static int qualityLevel();  // 1 low, 2 medium, 3 high
  static void SetQualityLevel(int level);
  static float resLevel();
  static void SetResLevel(float level);
  static float battleSpeed();  // the engine's time scale
  static void SetBattleSpeed(float speed);

  /// Forgets what was settled, as a new run does.
  static void Reset();
};
