/*
 * Plays the report entries that change a fighter's buffs, rage or speed. A handler reads its
 * numbers by index, finds the target and passes the values on to the buff manager, the rage or the
 * character itself. What a handler returns tells whether the entry counts as played, and many
 * accept a missing target as played because nothing is left to change. Entries with a trigger
 * action also start it through HandleAction, and some draw it with DrawAction. The table at the
 * end binds the handlers to their action types.
 */
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/time/game_coroutine.h"
#include "core/format_text.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "fight/skill_action_handler_factory.h"
#include "idle/offline_battle_logic.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

// Buffs, and the values that change during a fight. Above each handler stands what the report's numbers mean. Times are
// in milliseconds.
namespace Game::Logic::Skill {
namespace {

using Common::MathUtils;
using Entity::CharacterEntity;
using enum PBProto::EFightActionType;

/// buff, its ConfBuff, time left, stacks
class InsertBuffActionHandler final : public BaseSkillActionHandler {
 public:
  // Needs all four numbers, while a missing target still counts as played. The sound comes last
  // and depends on the template alone, so it is asked for whether the buff is new or only renewed.
  bool Handle() override {
    if (paramCount() < 4) return false;
    CharacterEntity* const character = target();
    if (!character) return true;
    Buff::BuffManager& buffs = *character->buffMgr();
    const int buffId = GetIntParam(0), templateId = GetIntParam(1), count = GetIntParam(3);
    const float leftTime = MathUtils::INT2FLOAT(GetIntParam(2));
    // A buff id that the target already has is updated, so an entry that comes twice does not
    // insert the same buff again. The update does without the template, which was given when the
    // buff was inserted.
    if (buffs.GetBuffInfo(buffId)) {
      buffs.UpdateBuff(attackerId(), buffId, leftTime, count);
    } else {
      buffs.InsertBuff(attackerId(), buffId, templateId, leftTime, count);
    }
    const bool canWait = GameQuality::IsHardWareLowQuality();
    // Low quality hardware passes 1 here and other hardware 0. The lambda takes a copy of the
    // template id and nothing of the handler, so it does not matter whether handler or target
    // still exist when it runs.
    Common::GameCoroutine::WaitNextFrame([templateId] { PlaySound(templateId); }, canWait ? 1 : 0);
    return true;
  }

 private:
  // Stays silent when the template has no row, the row names no audio or the battle is hidden.
  // These are checked when the sound is due, so a battle hidden in the meantime stays quiet.
  static void PlaySound(int templateId) {
    const auto row = script::FindRow<Config::ConfBuff>(templateId, false);
    if (!row || row->audio().empty() || OfflineBattle::OfflineBattleLogic::IsHidden()) return;
    Common::Sound::SoundManager::GetInstance().PlaySound(row->audio());
  }
};

/// buff
class DeleteBuffActionHandler final : public BaseSkillActionHandler {
 public:
  // Only an entry without numbers fails. A missing target is logged and counts as played, since
  // its buffs need no deleting.
  bool Handle() override {
    if (paramCount() == 0) return false;
    if (CharacterEntity* const character = target()) {
      character->buffMgr()->DeleteBuff(GetIntParam(0));
    } else {
      Common::GameDebugLog::LogWarning(
          core::FormatText("DeleteBuffActionHander buffId:{0}, target_id:{1}", {GetIntParam(0), targetId()}));
    }
    return true;
  }
};

/// buff, time left, stacks
class UpdateBuffActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    // The base shows what appears over the target's head. It runs before the count is checked, so
    // it also runs for an entry that is then refused as too short.
    BaseSkillActionHandler::Handle();
    if (paramCount() < 3) return false;
    if (CharacterEntity* const character = target()) {
      character->buffMgr()->UpdateBuff(attackerId(), GetIntParam(0), MathUtils::INT2FLOAT(GetIntParam(1)),
                                       GetIntParam(2));
    }
    return true;
  }
};

// Base for entries that carry a list of pairs. A derived handler says at which index the count
// stands, and the pairs follow it directly.
class PairsHandler : public BaseSkillActionHandler {
 protected:
  /// Calls with both numbers of each pair; how many there are stands before them.
  template <class Call>
  void ForEachPair(int countIndex, Call&& call) const {
    // The stated count is cut to the pairs that are really there: with 6 numbers, the count at
    // index 0 and a stated 4, (6 - 0 - 1) / 2 leaves 2. A negative count becomes 0. The index must
    // not exceed paramCount(), or the upper bound of the clamp could fall below 0.
    const int count = std::clamp(GetIntParam(countIndex), 0, (paramCount() - countIndex - 1) / 2);
    for (int i = 0, at = countIndex + 1; i < count; ++i, at += 2) call(GetIntParam(at), GetIntParam(at + 1));
  }
};

/// trigger action, pairs
class DispelHandler final : public PairsHandler {
 public:
  // Starts the trigger action, tells listeners what was dispelled, then draws the action. The
  // count of pairs stands at index 1, behind the action, and the check for one number keeps that
  // index within what ForEachPair allows.
  bool Handle() override {
    if (paramCount() < 1) return false;
    if (!target()) return true;
    HandleAction(GetIntParam(0));
    core::Map dispelled;
    // A key that comes twice keeps its last value.
    ForEachPair(1, [&](int key, int value) { dispelled[key] = value; });
    // Without pairs no event goes out, but the action is handled and drawn all the same.
    if (!dispelled.empty()) {
      Common::ClientEventManager::GetInstance().PushEvent(Common::GENoticeFightDispelBuff,
                                                          {attackerId(), targetId(), std::move(dispelled)});
    }
    DrawAction(GetIntParam(0));
    return true;
  }
};

/// trigger action
class BeTauntActionHandler final : public BaseSkillActionHandler {
 public:
  // Needs the action number even when there is no target; with the number present, a missing
  // target counts as played.
  bool Handle() override {
    if (paramCount() < 1) return false;
    if (target()) HandleAction(GetIntParam(0));
    return true;
  }
};

/// why, amount, trigger action. The rage itself comes with the states of the fighters.
class ChangeEnergyHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    BaseSkillActionHandler::Handle();
    const int actionId = GetIntParam(2);
    // An entry without a positive action has done its work once the base has run, so it counts as
    // played.
    if (!target() || actionId <= 0) return true;
    HandleAction(actionId);
    DrawAction(actionId);
    return true;
  }
};

/// full rage
class ChangeMaxEnergyHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    CharacterEntity* const character = target();
    // A full rage of 0 or less is ignored and leaves the present maximum as it is.
    if (character && GetIntParam(0) > 0) character->rage().SetMost(GetIntParam(0));
    return true;
  }
};

/// rage
class ArtifactEnergyChangehandler final : public BaseSkillActionHandler {
 public:
  // Here a missing target means not played, unlike in the handler for the maximum.
  bool Handle() override {
    CharacterEntity* const artifact = target();
    if (artifact) artifact->rage().Set(GetIntParam(0));
    return artifact != nullptr;
  }
};

/// pairs of an EPropertyType and its value, of which only the speed is seen
class CapabilitySyncActionHandler final : public PairsHandler {
 public:
  bool Handle() override {
    BaseSkillActionHandler::Handle();
    CharacterEntity* const character = target();
    if (!character) return false;
    // The count stands first. From 2, speed, 350, other, 7 the pairs are (speed, 350) and (other,
    // 7); the first sets the speed and the second is passed over.
    ForEachPair(0, [&](int property, int value) {
      if (property == static_cast<int>(PBProto::EPropertyType::PROPERTY_SPEED)) character->SetSpeed(value);
    });
    return true;
  }
};

}  // namespace

// The table is static, so the returned span stays valid after the call. A new handler in this file
// needs an entry here to be bound to its action type.
std::span<const HandlerEntry> BuffHandlers() {
  static constexpr HandlerEntry kHandlers[] = {
      Plays<InsertBuffActionHandler>(FIGHT_ACTION_INSERT_BUFF),
      Plays<DeleteBuffActionHandler>(FIGHT_ACTION_DELETE_BUFF),
      Plays<UpdateBuffActionHandler>(FIGHT_ACTION_UPDATE_BUFF),
      Plays<DispelHandler>(FIGHT_DISPEL),
      Plays<BeTauntActionHandler>(FIGHT_ACTION_BE_TAUNT),
      Plays<ChangeEnergyHandler>(FIGHT_CHANGE_ENERGY),
      Plays<ChangeMaxEnergyHandler>(FIGHT_ACTION_MAX_ENERGY),
      Plays<ArtifactEnergyChangehandler>(FIGHT_CHANGE_ARTIFACT_ENERGY),
      Plays<CapabilitySyncActionHandler>(FIGHT_ACTION_CAPABILITY_SYNC),
  };
  return kHandlers;
}

}  // namespace Game::Logic::Skill
