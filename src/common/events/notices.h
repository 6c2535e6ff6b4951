#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "common/buff_operate_type.h"
#include "common/entity_kinds.h"
#include "common/events/game_event_id.h"
#include "common/events/notice.h"

namespace PBProto {
struct FightAction;
}
namespace engine {
class Camera;
}

/// The events that host code hears, with their arguments; those of a single folder are declared there. What has
/// happened is named so, the others ask for something.
namespace Game::Common {

// The change of maps, in this order: the scene, and from the third on the one before it.
inline constexpr Notice<int> SceneLoadStarted{GELoadSceneStart};
inline constexpr Notice<int> SceneResourcesLoaded{GELoadSceneResFinished};
inline constexpr Notice<int, int> BeforeSceneLoadEnds{GEOnBeforeLoadSceneEnd};
inline constexpr Notice<int, int> SceneLoadFinished{GELoadSceneFinished};
inline constexpr Notice<int, int> SceneLoadEnded{GELoadSceneEnd};

// The program.
inline constexpr Notice<float> StartUpAdvanced{GEStartUIProcess};  // from 0 to 1
inline constexpr Notice<std::string> StartUpTip{GEStartUITips};
inline constexpr Notice<bool> ApplicationPaused{GEOnApplicationPaused};
inline constexpr Notice<> GameViewChanged{GEOnGameViewChanged};
inline constexpr Notice<core::Value, int> LanguageChanged{GEChangeLanguage};  // what scripts call it, and its id
inline constexpr Notice<> ForgetTexts{GECleanLanguage};

// Archives by their names, with their sizes in bytes.
inline constexpr Notice<std::string, std::uint32_t> DownloadStarted{GEDownloadStartItem};
inline constexpr Notice<std::string, std::uint32_t> DownloadFinished{GEDownloadFinishItem};

// Panels.
inline constexpr Notice<std::string, bool> PanelShown{GEShowPanel};  // its name, and always false
inline constexpr Notice<std::string, bool> UpdateLoadingTips{
    GEUpdateLoadingTips};  // and whether something is under way
inline constexpr Notice<> PauseLoginVideo{GELoginVideoPause};
inline constexpr Notice<> ResumeLoginVideo{GELoginVideoResume};
inline constexpr Notice<> ShowUserMessages{GEUIShowUserMsgText};
inline constexpr Notice<> ShowPlayerMessages{GEUIShowPlayerMsgText};
inline constexpr Notice<> ShowItemMessages{GEUIShowItemMsg};
inline constexpr Notice<> ClearClickEffect{GEClearClickEffect};
inline constexpr Notice<bool> GuideFormation{GEOnHeroFormationGuide};
inline constexpr Notice<> InvitationConfirmed{GEOnPeakArenaCancelCallBack};

// Who stands on the map, by entity id.
inline constexpr Notice<int, EFightGroup> EntityDied{GEEntityDeath};
inline constexpr Notice<int, int, int> EntityChanged{GENoticeEntityDataChange};  // its template and its level
inline constexpr Notice<int, int, EBuffOperateType> BuffChanged{GEBuffChanged};  // the buff's entity id

// What hangs over heads, by entity id. Who has just come is added with its group, others without.
inline constexpr Notice<int, std::optional<EFightGroup>, engine::Camera*> AddHeadInfo{GEAddHeadInfo};
inline constexpr Notice<int, std::optional<EFightGroup>, engine::Camera*> UpdateHeadInfo{GEUpdateHeadInfo};
inline constexpr Notice<int, EFightGroup> AddHeadInfoAtOnce{GEAddHeadInfoImm};
inline constexpr Notice<int> RemoveHeadInfo{GERemoveHeadInfo};
inline constexpr Notice<int> HideHeadInfo{GEHideHeadInfo};
inline constexpr Notice<int> ShowHeadInfo{GEShowHeadInfo};
inline constexpr Notice<int> AskForHeadInfo{GEOnAskCharacterHeadObj};
inline constexpr Notice<> RemoveOldHeadInfo{GERemoveAllHeadInfo};
inline constexpr Notice<int, int, std::string, int> FloatText{GEFloatText};  // the text's kind, the text, the shield

// Fights.
inline constexpr Notice<> FightPrepared{GEFightPrepare};
inline constexpr Notice<> FightStarted{GEFightStarted};
inline constexpr Notice<> StopFight{GEFightStop};
inline constexpr Notice<> AbortFight{GEFightAbort};
inline constexpr Notice<PBProto::FightAction> HandleFightAction{GEHandleFightAction};
inline constexpr Notice<int> SkillAnimationPlayed{GEFightSkillAnimation};
inline constexpr Notice<> StartIdleFight{GEFightStartOffline};
inline constexpr Notice<> PauseIdleFight{GEFightDisableOfflineUpdate};
inline constexpr Notice<> ShakeBossPanel{GEShakeBossPanel};
inline constexpr Notice<> WorldBossEnded{GEWorldBossEndNotify};
inline constexpr Notice<> WorldBossTimeChanged{GEWorldBossTimeNotify};

// Stories and cut-scenes.
inline constexpr Notice<> StoryStarted{GEStoryFightHangUp};
inline constexpr Notice<> StoryEnded{GEStoryFightPutUp};
inline constexpr Notice<bool> WaitForStory{GEOnStartWaitStoryEndInFight};
inline constexpr Notice<bool> PlayCinema{GEPlayCinema};
inline constexpr Notice<std::optional<float>> SkipCinema{GESkipCinema};  // to that second
inline constexpr Notice<> FollowedHeroCame{GELoadFollowPlayerCreated};
inline constexpr Notice<> SceneCameraMoved{GEOnSceneCameraTransformChanged};

}  // namespace Game::Common
