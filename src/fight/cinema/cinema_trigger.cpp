/*
 * Holds a fight at a chosen moment, plays a cut-scene and then tells the owner that the fight may
 * go on. A condition subscribes to events of the defenders and fires at most once; CinemaTrigger
 * builds it from its row and hangs its own callback on it. From there control runs to
 * CinemaManager and comes back through OnFinished, which lifts the pause and calls the owner. The
 * owner may destroy the trigger in that call, so nothing may touch its members afterwards.
 */
#include "fight/cinema/cinema_trigger.h"

#include "common/common_utils.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/player_prefs_ex.h"
#include "common/state/present_map.h"
#include "common/utils.h"
#include "core/enum_names.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet_manager.h"
#include "fight/action_report_manager.h"
#include "fight/cinema/cinema_manager.h"
#include "render/sound/map_music.h"
#include "script/config/cinema_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/panel_sheets.h"
#include "ui/game_ui_manager.h"

namespace Game::Logic::Fight {

using Cinema::CinemaManager;
using Common::GameDebugLog;
using Entity::CharacterEntity;
using Entity::EntityManager;

namespace {

std::vector<std::string> Parts(const std::string& text, char separator) {
  return Common::Utils::Utils::SplitString(text, separator).value_or(std::vector<std::string>());
}

}  // namespace

// --- Conditions --------------------------------------------------------------------------------------------------

void ConditionBase::Trigger() {
  // Takes the callback out before calling it. A second event then finds nothing to call, and the
  // function stays alive in the local variable even if the call destroys this condition.
  if (const auto triggered = std::exchange(Triggered, nullptr)) triggered();
}

HpLessCondition::HpLessCondition(CharacterEntity& character, float hpLessPercent)
    : character_(&character), hpLessPercent_(hpLessPercent) {
  character.OnHPChangeEvent.Add(engine::Bind<&HpLessCondition::OnHpChanged>(this));
}
HpLessCondition::~HpLessCondition() {
  if (character_) character_->OnHPChangeEvent.Remove(engine::Bind<&HpLessCondition::OnHpChanged>(this));
}
void HpLessCondition::OnHpChanged(int, float, float) {
  // With a limit of 0.3, a health share of 0.31 does nothing and 0.3 fires. Later changes below
  // the limit come here too, but Trigger has nothing left to call.
  if (character_->hpPercent() <= hpLessPercent_) Trigger();
}

TeamDeathCondition::TeamDeathCondition() {
  for (CharacterEntity* const character : EntityManager::GetInstance().GetEntityList(Common::EFightGroup::DEFENDER)) {
    character->OnDeathEvent.Add(engine::Bind<&TeamDeathCondition::OnCharacterDeath>(this));
    characters_.push_back(character);
    entityIdList_.push_back(character->entityId());
  }
}
TeamDeathCondition::~TeamDeathCondition() {
  for (const auto& character : characters_) {
    if (character) character->OnDeathEvent.Remove(engine::Bind<&TeamDeathCondition::OnCharacterDeath>(this));
  }
}
void TeamDeathCondition::OnCharacterDeath(int entityId) {
  // Only an id that was still listed counts, so a repeated death report can't fire. Of the ids 7,
  // 8 and 9, the third death empties the list and triggers; with no defenders at the beginning it
  // never does.
  const bool wasListed = std::erase(entityIdList_, entityId) > 0;
  if (wasListed && entityIdList_.empty()) Trigger();
}

// --- CinemaTrigger -----------------------------------------------------------------------------------------------

CinemaTrigger::CinemaTrigger(int cfgId, std::function<void()> onFinish)
    : cfgId_(cfgId), onFinish_(std::move(onFinish)) {
  const auto conf = script::FindRow<Config::ConfBattleCinema>(cfgId);
  condition_ = conf ? Create(*conf) : nullptr;
  if (condition_) condition_->Triggered = [this] { OnConditionTriggered(); };
}

CinemaTrigger::~CinemaTrigger() {
  // Dropped first, so that an OnFinished caused by the skip below can't call an owner that is just
  // destroying this.
  onFinish_ = nullptr;
  if (isShowing_) Common::SkipCinema.Push(std::nullopt);
}

std::unique_ptr<ConditionBase> CinemaTrigger::Create(const Config::ConfBattleCinema& conf) const {
  switch (static_cast<ECinemaTriggerType>(conf.trigger_type())) {
    case ECinemaTriggerType::TEAM_DEATH:
      return std::make_unique<TeamDeathCondition>();
    case ECinemaTriggerType::HP_LESS_PRECENT: {
      const int id = conf.monster_template();
      CharacterEntity* const monster =
          EntityManager::GetInstance().GetEntityByTemplateId(id, Common::EFightGroup::DEFENDER);
      if (monster) return std::make_unique<HpLessCondition>(*monster, conf.param());
      GameDebugLog::LogError("monster not found. monsterGroup:" + std::to_string(cfgId_) +
                             ", templateId:" + std::to_string(id));
      return nullptr;
    }
  }
  return nullptr;
}

void CinemaTrigger::OnConditionTriggered() {
  const auto conf = script::FindRow<Config::ConfBattleCinema>(cfgId_);
  if (conf) GameDebugLog::Log("CineamTrigger " + core::EnumName(static_cast<ECinemaTriggerType>(conf->trigger_type())));
  const bool hasPath = conf && !(conf->timeline_language().empty() && conf->path().empty());
  // PlayCinema refuses a second cut-scene without calling anybody, so waiting for its callback
  // would hold the fight forever. A missing path ends here too.
  if (!hasPath || CinemaManager::GetInstance().isPlaying()) return OnFinished();

  // This and the pause come before PlayCinema, which may report the end at once when there is
  // nothing to show; OnFinished must then find both done to undo them.
  isShowing_ = true;
  ActionReportManager::GetInstance().Pause(EReplayPause::Cinema);
  const std::string path = GetCinemaPath(conf->timeline_language());
  CinemaManager::GetInstance().PlayCinema(path.empty() ? conf->path() : path,
                                          engine::Bind<&CinemaTrigger::OnFinished>(this),
                                          engine::Delegate<>::To<&CinemaTrigger::OnCinemaDataLoaded>());
}

void CinemaTrigger::OnFinished() {
  isShowing_ = false;
  ActionReportManager::GetInstance().Resume(EReplayPause::Cinema);
  if (const auto onFinish = std::exchange(onFinish_, nullptr)) onFinish();  // which ends this
}

// The entry of the player's language wins wherever it stands; that of language 2 is kept until
// then. For "2:10,5:11", language 5 first takes 10, then 11 and stops, while language 3 ends with
// 10. A malformed entry met before the match gives up the whole text, and the caller falls back to
// the row's plain path.
std::string CinemaTrigger::GetCinemaPath(const std::string& timeline) {
  if (timeline.empty()) return {};
  const int language = Common::CommonUtils::GetLanguageId(PlayerPrefsEx::language());
  int chosen = 0;
  for (const std::string& part : Parts(timeline, ',')) {
    const auto pair = Parts(part, ':');
    if (pair.size() != 2) {
      GameDebugLog::LogError("ConfTimeLine配置错误，timeline字符串：" + timeline);
      return {};
    }
    const int id = std::atoi(pair[0].c_str());
    if (id == language || id == 2) chosen = std::atoi(pair[1].c_str());
    if (id == language) break;
  }
  const auto row = chosen != 0 ? script::FindRow<Config::ConfTimeline>(chosen) : nullptr;
  return row ? row->path() : std::string();
}

void CinemaTrigger::OnCinemaDataLoaded() {
  Common::Sound::MapMusic::GetInstance().Stop();
  if (auto* const bullets = Entity::BulletManager::Find()) bullets->Clear();  // or they would fly through it
  std::vector<std::string> names = {"head_name_panel", "phb_hpbar_panel", "assist_tip_panel", "prompt_assist_panel"};
  if (const auto map = Common::GameUIManager::GetConfUIMap(Common::presentMap.sceneId)) {
    names.insert(names.end(), map->accompany().begin(), map->accompany().end());
  }
  for (const std::string& name : names) Common::GameUIManager::GetInstance().ShowPanel(name, false);
}

}  // namespace Game::Logic::Fight
