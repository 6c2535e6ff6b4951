/*
 * Builds and clears the posts of a raid map: a monster, a battle effect and the lines to other
 * posts. Both Init methods start with Begin, which removes what an earlier site left; one then
 * reads the config sheet, the other asks its Lua script. CheckState fetches the state and renews
 * the effect, but drops the lines, so lines have to be drawn after it. Effects are held in battle_
 * and lines_ until they are given back to the ParticleManager.
 */
#include "showcase/raid/guild_raid_node.h"

#include "common/settings/layer_define.h"
#include "entity/view/actor_manager.h"
#include "render/effects/particle_manager.h"
#include "resources/updates/version_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/config/boss_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"

using namespace Game::Common;
using Game::Logic::Entity::ActorManager;

namespace {

/// An effect that stays until it is given back.
ParticleInstance* MakeEffect(const std::string& name) {
  ParticleInstance* const effect =
      ParticleManager::GetInstance().GetParticleInstance(name, EParticleType::Other, LayerDefine::AvatarLayer);
  if (!effect) return nullptr;
  effect->SetDuration(-1);
  effect->object().SetLayerOfAll(LayerDefine::AvatarLayer);
  return effect;
}
void PutInto(engine::Transform& child, engine::Transform& parent, engine::Vector3 position = {}) {
  // The parent comes first, as the values below are relative to it. Without a position the child
  // sits at the parent's origin.
  child.SetParent(&parent, false);
  child.localPosition = position;
  child.localRotation = {};
  child.localScale = engine::kOne;
}

}  // namespace

void RaidNode::Begin(int siteId) {
  // Clear sets siteId_ to 0, so the new number has to be stored after it.
  Clear();
  siteId_ = siteId;
}

void RaidNode::OnClick() {
  if (luaBehaviour) luaBehaviour->CallFunction("OnClick");
}

void RaidNode::Clear() {
  siteId_ = bestSite_ = 0;
  nextSites_.clear();
  RemoveInBattleEffect();
  ClearLines();
  // The pointer is emptied before the removal, so clearing twice does not remove the same monster
  // twice.
  IActorManager::Remove(std::exchange(monster_, nullptr));
}

void RaidNode::ShowMonster(int templateId, std::optional<float> scale) {
  // Needs a node to stand on and an actor manager that already exists; otherwise the post stays
  // without a monster.
  if (!avatarNode || !ActorManager::HasInstance()) return;
  avatarNode->object().SetActive(true);
  const auto made =
      ActorManager::GetInstance().CreateActorInstance(templateId, {}, LayerDefine::AvatarLayer, false, false);
  monster_ = dynamic_cast<Game::Logic::Entity::ActorInstance*>(made.get());
  if (!monster_) return;
  monster_->PlayAnimation("stand");
  monster_->transform().SetParent(avatarNode.get());
  monster_->transform().localPosition = {};
  monster_->transform().localRotation = {};
  // Without a scale, as for posts from the sheet, the size is left as the actor came.
  if (scale) monster_->SetScale(*scale);
}

void RaidNode::RemoveInBattleEffect() {
  ParticleManager::End(std::exchange(battle_, nullptr));
}
void RaidNode::ClearLines() {
  // The list is taken out whole, so lines_ is already empty while its lines are ended.
  for (const auto& line : std::exchange(lines_, {})) ParticleManager::End(line);
}

void RaidNode::CheckState() {
  if (!luaBehaviour) return;
  state_ = static_cast<ERaideNodeState>(luaBehaviour->CallFunction<int>("CheckState", siteId_));
  // The old effect ends in any case: a battle that goes on gets a new one, and any other state is
  // left with none.
  RemoveInBattleEffect();
  if (state_ == ERaideNodeState::InBattle) battle_ = MakeEffect("fx_ui/fx_scene_guild");
  if (battle_) {
    PutInto(battle_->transform(), transform());
    battle_->Play();
  }
  ClearLines();
}

// --- Ways -----------------------------------------------------------------------------------------------------------

void RaidNode::DrawLine(const std::string& name, engine::Transform& panel, engine::Vector3 from, engine::Vector3 to) {
  ParticleInstance* const line = MakeEffect(name);
  if (!line) return;
  // Kept at once, so that ClearLines can end it later.
  lines_.emplace_back(line);
  PutInto(line->transform(), panel, from);
  line->transform().localScale = {};  // nothing but the line is seen, which lies in the world
  // Both ends are given in the panel's space, but the line wants its target in the world.
  line->SetLineWaveTarget(panel.ToWorld(to));
  line->Play();
}

/// Along this post's row first, and then along the other one's column.
void RaidNode::DrawLineToNode(const RaidNode& nextNode, const std::string& lineName, engine::Transform& nodePanel,
                              const RaidGrid& grid) {
  const auto draw = [&](int col1, int row1, int col2, int row2, float gap) {
    // Posts in one row or column need a single stretch. The other has no length and is skipped,
    // which also keeps Normalized from a zero vector.
    if (col1 == col2 && row1 == row2) return;
    engine::Vector3 from = grid.GetRaidNodePosition(col1, row1), to = grid.GetRaidNodePosition(col2, row2);
    const engine::Vector3 way = (to - from).Normalized();
    // An end at a post is drawn back by the gap. A corner without a post stays where it is, so
    // that the two stretches meet there.
    if (grid.IsHaveNode(col2, row2)) to = to - way * gap;
    if (grid.IsHaveNode(col1, row1)) from = from + way * gap;
    DrawLine(lineName, nodePanel, from, to);
  };
  // Sorted, so that each stretch runs from the lower number to the higher, whichever post it is
  // drawn from.
  const auto [left, right] = std::minmax(col_, nextNode.col_);
  const auto [low, high] = std::minmax(row_, nextNode.row_);
  // From column 1, row 2 to column 3, row 5, the first stretch goes from (1, 2) to (3, 2) and the
  // second from (3, 2) to (3, 5).
  draw(left, row_, right, row_, colGap);
  draw(nextNode.col_, low, nextNode.col_, high, rowGap);
}

// --- Two kinds ------------------------------------------------------------------------------------------------------

void GuildRaidNode::Init(int siteId) {
  Begin(siteId);
  if (const auto post = script::FindRow<Game::Config::ConfGuildRaidPost>(siteId)) {
    nextSites_ = post->next_post();
    // A position needs both numbers; with fewer, column and row are not touched.
    if (post->position().size() > 1) {
      col_ = post->position()[0];
      row_ = post->position()[1];
    }
    if (post->model_id() > 0) ShowMonster(post->model_id());
  }
  // The script comes last, when position, next sites and monster have been dealt with.
  if (luaBehaviour) luaBehaviour->CallFunction<void>("Init", siteId);
}

void GuildRaidNodeNew::Init(int siteId, engine::Transform& siteNodePanel, int endsiteId) {
  Begin(siteId);
  object().SetActive(true);
  transform().SetParent(&siteNodePanel);
  // Everything below comes from the script; without one the post is switched on, but stays bare.
  if (!luaBehaviour) return;
  // Told before Init, so that the script already knows the boss's site while it sets itself up.
  if (VersionManager::GetInstance().switchVersion > 8) luaBehaviour->CallFunction<void>("SetBossId", endsiteId);
  luaBehaviour->CallFunction<void>("Init", siteId);
  const auto position = luaBehaviour->CallFunction<std::vector<int>>("GetPosition");
  if (position.size() > 1) {
    col_ = position[0];
    row_ = position[1];
  }
  nextSites_ = luaBehaviour->CallFunction<std::vector<int>>("GetMextSite");
  // Kept for ShowNumber as well, which does nothing for a site that is not open.
  canShow_ = luaBehaviour->CallFunction<bool>("GetSiteCheckOpen");
  if (m_TitleName) m_TitleName->SetActive(false);
  // A closed site counts as having no boss, so it shows neither monster nor title.
  const int boss = canShow_ ? luaBehaviour->CallFunction<int>("GetBossId") : 0;
  if (boss > 0) {
    const float scale = luaBehaviour->CallFunction<float>("GetBossScale");
    ShowMonster(boss, scale);
    // Only the end site gets a title; the others leave it hidden, as set above.
    if (endsiteId == siteId) ShowTitle(boss, scale);
  }
  bestSite_ = luaBehaviour->CallFunction<int>("GetBestLineSite");
}

void GuildRaidNodeNew::ShowTitle(int templateId, float scale) {
  if (!m_TitleName) return;
  m_TitleName->SetActive(true);
  const auto hero = script::FindRow<Game::Config::ConfHero>(templateId, false);
  // A hero of height 2 at scale 1.5, with a title scaled by 0.5, lifts the title by 1.5 over its
  // offset. A hero that the sheet lacks counts as height 0, which leaves the offset alone.
  const float height = (hero ? hero->height() : 0) * scale * m_TitleName->transform().localScale.x;
  m_TitleName->transform().localPosition = m_TitleOffset + engine::kUp * height;
}

void GuildRaidNodeNew::ShowNumber(bool isShow) {
  if (luaBehaviour && canShow_) luaBehaviour->CallFunction<void>("ShowNumber", isShow);
}
