/*
 * Generates the Compiled code for the hero messages in one translation unit, using the field
 * listings that the header gives each type.
 */
#include "net/proto/hero_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

// Nested records such as HeroChangeResult, HeroLockState and HeroAltarSlot stand in the list
// beside the messages that hold them. An explicit instantiation needs the full definitions, hence
// both includes.
template struct Compiled<AllHero_S2C, SyncHero_S2C, AmplifyHeroBag_S2C, HeroAlbum_S2C, UpLevelHero_C2S, UpLevelHero_S2C,
                         UpStageHero_C2S, UpStageHero_S2C, AwakeHero_C2S, AwakeHero_S2C, DecomposeHero_C2S,
                         DecomposeHero_S2C, HeroReset_C2S, HeroReset_S2C, HeroChangeResult, HeroChange_C2S,
                         HeroChange_S2C, HeroChangeMain_S2C, HeroChangeConfirm_S2C, HeroLockState, HeroLock_C2S,
                         HeroLock_S2C, HeroLockSync_S2C, HeroAltarSlot, HeroAltarInfo_S2C, HeroAltarActedHeroAdd_C2S,
                         HeroAltarActedHeroAdd_S2C, HeroAltarActedHeroRemove_C2S, HeroAltarActedHeroRemove_S2C,
                         HeroAltarSlotsAdd_S2C, HeroAltarSlotCdClear_C2S, HeroAltarSlotCdClear_S2C, HeroWarStory_S2C,
                         HeroWarStoryReward_C2S, HeroWarStoryReward_S2C>;

}  // namespace PBProto
