/*
 * Treats the hit points of the living attackers as one number. A door or trap starts from
 * GetHeroTotalHp, alters the sum and passes it to ShareOut, where SynchronizeHeroData divides it
 * among the heroes again; then the client gets the heroes' new data and an event with the totals.
 * No total is kept between calls: the fighters hold the only state, and each operation counts them
 * anew.
 */
#include <algorithm>

#include "common/events/client_event_manager.h"
#include "local_service/fighters/character.h"
#include "local_service/game_event_sys.h"
#include "local_service/rules/skill_operator.h"
#include "local_service/scene_instance.h"
#include "local_service/truncate.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"

/// The crowd runner's rules: the heroes' hit points are one pool, which doors and traps change.
namespace Game::LocalService {

using enum PBProto::EPropertyType;

// Neither the dead nor fighters still waiting for the end of an update are counted, as
// GetAllEntity leaves both out. Each fighter's hit points become a whole number before they are
// added, so fractions never add up to a point; the sums are 64 bits wide so that many large values
// cannot overflow on the way.
CEntityManager::HeroTotal CEntityManager::GetHeroTotalHp() const {
  HeroTotal total;
  std::int64_t heroes = 0, monsters = 0;
  for (const CCharacter* const character : GetAllEntity()) {
    const int hp = Truncate(character->formulaAttr.hp);
    if (character->fightGroup == EFightGroup::ATTACKER) {
      heroes += hp;
      total.heroes.push_back(character->id);
    } else {
      monsters += hp;
      ++total.monCount;
    }
  }
  total.herohp = Truncate(static_cast<double>(heroes));
  total.monhp = Truncate(static_cast<double>(monsters));
  // The order matters: SynchronizeHeroData hands out the remainder from the back, and the front id
  // is the one reported to the client.
  std::sort(total.heroes.begin(), total.heroes.end());
  return total;
}

int CEntityManager::DealOperaDoor(int num, int type, int param) {
  // Calculates in double, so a large product cannot overflow an int before Truncate sees it.
  const double hp = num;
  switch (type) {
    case 1:
      return Truncate(hp + param);
    case 2:
      return Truncate(hp - param);
    case 3:
      return Truncate(hp * param);
    case 4:
      // A divisor below 1 counts as 1 and leaves the number as it is. 7 divided by 2 gives 3.5, of
      // which 3 stays.
      return Truncate(hp / std::max(param, 1));
    default:
      return num;
  }
}

int CEntityManager::SynchronizeHeroData(int hp, const std::vector<int>& heroes) {
  if (heroes.empty()) return -1;
  // A negative total is shared out as zero.
  const int count = static_cast<int>(heroes.size()), total = std::max(hp, 0);
  int rest = total % count;
  // Goes from the highest id down, and the first ones met take one point more until the remainder
  // is used up. 11 points for three heroes: 11 / 3 is 3 with 2 left over, so the last two get 4
  // each and the first gets 3.
  for (auto id = heroes.rbegin(); id != heroes.rend(); ++id) {
    CCharacter* const hero = GetEntity(*id);
    if (!hero || hero->IsDeath() || hero->fightGroup != EFightGroup::ATTACKER) continue;
    const int share = total / count + (rest > 0 ? 1 : 0);
    if (rest > 0) --rest;
    if (share < 1) {
      // The death event is raised while the hero still has its hit points; only then are they
      // taken and the death recorded as an action.
      CSkillOperator::OnTriggerEvent(CGameEventDef::Event_ActorDead, nullptr, hero, ESkillSlot{},
                                     EDamageType::NORMAL_HIT);
      hero->ReduceHp(hero->formulaAttr.hp);
      hero->fight->actions.AddAction(0, hero->id, PBProto::EFightActionType::FIGHT_ACTION_DEAD, 1);
      continue;
    }
    // The share is the hero's strength as well as its health: it becomes the base of both hit
    // points and attack, then the current hit points and the level.
    for (const auto property : {PROPERTY_HP_FIXED, PROPERTY_ATTACK_FIXED}) {
      hero->formulaAttr.SetAttr(static_cast<int>(property) + FIX_NUM, share, ATTR_TYPE_BASE);
    }
    hero->formulaAttr.hp = static_cast<float>(share);
    hero->level = share;
    // This level only rises. A hero whose share falls from 5 to 3 has level 3 above, but keeps 5
    // here.
    hero->formulaAttr.level = std::max(hero->formulaAttr.level, share);
  }
  return hp > 0 ? heroes.front() : -1;
}

/// Gives the heroes a new total, and tells the client.
void CEntityManager::ShareOut(const HeroTotal& total, std::int64_t hp) {
  const int newTotal = Truncate(static_cast<double>(hp));
  const int first = SynchronizeHeroData(newTotal, total.heroes);
  DealDoorSyCharacter();
  SyncEntityDataChangeToClient(newTotal, first, total.monhp, 0);
}

void CEntityManager::DealPassDoor(int type, int param) {
  const HeroTotal total = GetHeroTotalHp();
  ShareOut(total, DealOperaDoor(total.herohp, type, param));
}
// Subtracts in 64 bits, so that the difference cannot overflow before ShareOut narrows it.
void CEntityManager::DealPassTrap(int, int hurt, int) {
  const HeroTotal total = GetHeroTotalHp();
  ShareOut(total, std::int64_t{total.herohp} - hurt);
}
// Changes nothing in the total but evens it out: heroes with 9 and 2 points end up with 5 and 6.
void CEntityManager::SycHp() {
  const HeroTotal total = GetHeroTotalHp();
  ShareOut(total, total.herohp);
}

// Only reports the totals, without sharing them out. RemoveEntity calls it once the fighter has
// left the lists.
void CEntityManager::DealHpReduceHero() {
  const HeroTotal total = GetHeroTotalHp();
  SyncEntityDataChangeToClient(total.herohp, total.heroes.empty() ? -1 : total.heroes.front(), total.monhp, 0);
}
// Expects the newcomer to be in the main list already, so the total includes it and the last
// number says how much of that it brought. A hero who stands alone is not reported as an addition.
void CEntityManager::AddWithDic(const CCharacter& character) {
  const HeroTotal total = GetHeroTotalHp();
  if (character.fightGroup != EFightGroup::ATTACKER || total.heroes.size() < 2) return;
  SyncEntityDataChangeToClient(total.herohp, total.heroes.front(), total.monhp, Truncate(character.formulaAttr.hp));
}

float CEntityManager::GetPassDoorAddEntityHP() const {
  const HeroTotal total = GetHeroTotalHp();
  // Divides as integers before the cast: 11 points among two heroes give 5, not 5.5.
  return total.heroes.empty() ? -1 : static_cast<float>(total.herohp / static_cast<int>(total.heroes.size()));
}

void CEntityManager::DealDoorSyCharacter() {
  PBProto::AddEntity_S2C message;
  for (const CCharacter* const character : GetAllEntity()) {
    if (character->fightGroup == EFightGroup::ATTACKER) character->FillPBEntity(message.entity.emplace_back());
  }
  // With no attacker left alive there is nothing to send.
  if (message.entity.empty()) return;
  Common::Net::NetManager::GetInstance().SendToClient(PBProto::ID_SYNCHRONIZE_HERO, std::move(message));
}

void CEntityManager::SyncEntityDataChangeToClient(int herohp, int heroid, int monshp, int change) {
  Common::ClientEventManager::GetInstance().PushEvent(Common::GENoticeSceneEntityLevelUp,
                                                      {herohp, heroid, monshp, change});
}

}  // namespace Game::LocalService
