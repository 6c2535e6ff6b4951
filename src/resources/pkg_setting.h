#pragma once

namespace Game::Common {

/// The names of the fixed panels, and two scenes.
struct PkgSetting {
  static constexpr int bossSceneID = 99;
  static constexpr int firstBattleSceneId = 9999;

  static constexpr const char* NameUILoginPanel = "login_panel";
  static constexpr const char* NameUIChuzhanPanel = "chuzhan_common_panel";
  static constexpr const char* NameUIStartNoticeJpPanel = "tip_jp_startnotice_panel";
  static constexpr const char* NameUIHeadNamePanel = "head_name_panel";
  static constexpr const char* NameUIItemNamePanel = "item_name_panel";
  static constexpr const char* NameUILoadScenePanel = "loading_animation_panel";
  static constexpr const char* NameUIHpBarPanel = "phb_hpbar_panel";
  static constexpr const char* NameUIMainMask = "main_mask";
  static constexpr const char* NameUIMainInterfacePanel = "main_interface_panel";
  static constexpr const char* NameUIMainUIPanel = "zhuchengnew_panel";
  static constexpr const char* NameUIGuaJiPanel = "main_guajinew_panel";
  static constexpr const char* NameUIMainNavigationPanel = "menu_panel";
  static constexpr const char* NameUIMessagePanel = "message_panel";
  static constexpr const char* NameUICommonPromptTipPanel = "tip_prompt_panel";
  static constexpr const char* NameUITopPromptTipPanel = "tip_guide_prompt_panel";
  static constexpr const char* NameUILoadingBgPanel = "loading_bg_panel";
  static constexpr const char* NameUIUpdatePanel = "update_panel";
  static constexpr const char* NameUIStartUpPanel = "startup_panel";
  static constexpr const char* NameUIBossHpPanel = "hp_boss_panel";
  static constexpr const char* NameUIFPSPanel = "fps_panel";
  static constexpr const char* NameUILoginBgPanel = "login_bg_panel";
  static constexpr const char* NameUIAdaptFillPanel = "adapt_fill_panel";
  static constexpr const char* NameUIGuajiChallengePanel = "main_challenge_panel";
  static constexpr const char* NameUIGuajiSkipSitePanel = "skipsite_panel";
  static constexpr const char* NameUIAssitTipPanel = "assist_tip_panel";
  static constexpr const char* NameUIPromptAssistPanel = "prompt_assist_panel";
  static constexpr const char* NameUICommonBossInBattleHpPanel = "commonboss_inbattle_hp_panel";
  static constexpr const char* NameUIDataCountPanel = "data_count_panel";
  static constexpr const char* NameUIBattleInfoPanel = "battle_hpshow_panel";
  static constexpr const char* NameUIFightSuspendPanel = "tip_suspendbattle_panel";
  static constexpr const char* NameUIAdjustPanel = "adjust_panel";
  static constexpr const char* NameUIBattleCountDownPanel = "time_countdown_panel";
  static constexpr const char* NameUISiteChallengetipPanel = "site_challengetip_panel";
  static constexpr const char* NameUIOfflinePanel = "offline_panel";
  static constexpr const char* NameUICinemaPanel = "cinema_panel";
  static constexpr const char* NameUIArtifactSkillEffectPanel = "artifact_skill_effect_panel";
  static constexpr const char* NameUIGuildRaidBattlePanel = "tip_raid_battle_normal";
  static constexpr const char* NameUIGuildRaidRankPanel = "guild_raid_rank_panel";
  static constexpr const char* NameUIGuildDifficultyChoosePanel = "tip_raid_difficulty_choose";
  static constexpr const char* NameUIGuidePanel = "guide_panel";
  static constexpr const char* NameUIClickUIEffectPanel = "click_ui_effect_panel";
  static constexpr const char* NameUITipDownLoadPanel = "tip_download_panel";
  static constexpr const char* NameUIShowModelLoading = "UI/Template/AvatarLoadingTemplate";  // a template, not a panel
  static constexpr const char* NameUIAnniversaryMainPanel = "anniversary_main_panel";
  static constexpr const char* NameUIBlackMaskPanel = "blackmask_panel";
  static constexpr const char* NameUIVietnamPanel = "vietnam_commonprompt_panel";
  static constexpr const char* NameUIVietnamLogoPanel = "vietnam_commonlogo_panel";
};

}  // namespace Game::Common
