/*
 * Lays raid posts out in a grid, draws the ways between them, and turns touches into camera
 * movement or clicks on posts. Showing a map first puts the shown posts aside in idle_, then takes
 * each needed post from there or clones the template, fills it with Init and places it with Put.
 * The ways come last, because a way needs both of its ends and their states. One map takes its
 * posts from a range of site numbers and adds a fog, the other takes them from config rows.
 */
#include "showcase/raid/guild_raid_scene.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "engine/scene/scene.h"
#include "render/environment/war_fog.h"
#include "resources/updates/version_manager.h"
#include "script/config/boss_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/game_ui_manager.h"

using namespace Game::Common;

void RaidScene::OnCreate() {
  AvatarScene::OnCreate();
  // Begin returns the camera to this position, and ProcessMove measures its bounds from it.
  // Without a first place way_ stays as it was declared.
  if (avatarCamera()) start_ = avatarCamera()->transform().localPosition;
  if (const Transform* const first = PlaceOf(0)) way_ = first->forward().Normalized() * dragDistance;
  onPressDown.Add(engine::Bind<&RaidScene::ProcessPressDown>(this));
  onMove.Add(engine::Bind<&RaidScene::ProcessMove>(this));
  onClick.Add(engine::Bind<&RaidScene::ProcessClick>(this));
}
void RaidScene::Hide() {
  Clear();
  AvatarScene::Hide();
}

// --- Posts ----------------------------------------------------------------------------------------------------------

int RaidScene::CountSites(int first, int last) {
  // The difference is taken in 64 bits, since two int ends can lie further apart than an int
  // holds. From 5 to 9 gives 5; from 9 to 5 gives -3, which becomes 0; from 1 to 5000 logs an
  // error and gives 1000.
  const std::int64_t count = std::int64_t{last} - first + 1;
  if (count > kMostSites) GameDebugLog::LogError("a raid map shows " + std::to_string(kMostSites) + " sites at most");
  return static_cast<int>(std::clamp<std::int64_t>(count, 0, kMostSites));
}

void RaidScene::Begin() {
  Clear();
  if (avatarCamera()) avatarCamera()->transform().localPosition = start_;
}
void RaidScene::Clear() {
  // The exchange empties nodes_ before the loop, so whatever Clear or SetActive sets off finds no
  // shown posts and cannot disturb the list being walked. Destroyed posts are dropped here instead
  // of going to idle_.
  for (const auto& node : std::exchange(nodes_, {})) {
    if (!node) continue;
    node->Clear();
    node->object().SetActive(false);
    idle_.push_back(node);
  }
}

RaidNode* RaidScene::TakeNode() {
  std::erase_if(idle_, [](const auto& node) { return !node; });
  if (!idle_.empty()) {
    // The handle is copied before its entry is erased. As a Ptr it also turns null if switching
    // the object on leads to its destruction, so callers must check the result.
    const Ptr<RaidNode> node = idle_.front();
    idle_.erase(idle_.begin());
    node->object().SetActive(true);
    return node.get();
  }
  if (!siteNodeTemplate || !siteNodePanel) return nullptr;
  SceneObject& made = engine::Scene::Clone(*siteNodeTemplate, &siteNodePanel->object());
  made.SetActive(true);
  return made.Get<RaidNode>();
}
// Needs a post whose Init has run, since the column and row decide its position. GetRaideNode,
// IsHaveNode and the ways find a post only after this call.
void RaidScene::Put(RaidNode& node) {
  Transform& place = node.transform();
  place.localRotation = {};
  place.localScale = engine::kOne;
  place.localPosition = GetRaidNodePosition(node.col(), node.row());
  nodes_.emplace_back(&node);
}

RaidNode* RaidScene::GetRaideNode(int siteId) const {
  // Destroyed posts are passed over; if two posts share a number, the one put first wins.
  const auto found = std::ranges::find_if(nodes_, [=](const auto& node) { return node && node->siteId() == siteId; });
  return found == nodes_.end() ? nullptr : found->get();
}
script::LuaBehaviour* RaidScene::GetGetRaideNodeLuaBehaviour(int siteId) const {
  const RaidNode* const node = GetRaideNode(siteId);
  return node ? node->luaBehaviour.get() : nullptr;
}

engine::Vector3 RaidScene::GetRaidNodePosition(int col, int row) const {
  const Transform* const first = PlaceOf(0);
  const Vector3 origin = first ? first->localPosition : Vector3();
  // Columns run along x and rows along z, from the first place or, without one, from zero. With
  // cells of 3 by 3, column 2 and row 1 lie at (6, 0, 3) from the origin.
  return origin + Vector3{cellWidth * static_cast<float>(col), 0, cellHeight * static_cast<float>(row)};
}
bool RaidScene::IsHaveNode(int col, int row) const {
  return std::ranges::any_of(nodes_,
                             [=](const auto& node) { return node && node->col() == col && node->row() == row; });
}

// --- Ways -----------------------------------------------------------------------------------------------------------

void RaidScene::CheckState() {
  // Walks a copy, because a post asks its script here and that may change nodes_. This pass must
  // end before any way is drawn: it removes old ways, and GetLineName reads the states of both
  // ends.
  for (const auto& node : std::vector(nodes_)) {
    if (node) node->CheckState();
  }
  for (const auto& node : std::vector(nodes_)) {
    if (!node) continue;
    for (const int site : std::vector(node->nextSites())) {
      // Site 0 means no way and is skipped silently, while a number without a shown post reaches
      // GetLineName and is logged there. A line name comes back only when next exists, which the
      // dereference below relies on.
      const RaidNode* const next = site == 0 ? nullptr : GetRaideNode(site);
      const char* const line = site == 0 ? nullptr : GetLineName(node.get(), next);
      if (line && siteNodePanel) node->DrawLineToNode(*next, line, *siteNodePanel, *this);
    }
  }
}

/// Won, fought for, or still closed; null for no line.
const char* RaidScene::GetLineName(const RaidNode* current, const RaidNode* next) const {
  static constexpr const char *kWon = "fx_ui/Sce_ui_gonghui_xian01", *kFought = "fx_ui/Sce_ui_gonghui_xian02",
                              *kPlain = "fx_ui/Sce_ui_gonghui_xian03";
  using State = RaidNode::ERaideNodeState;
  if (!current || !next) {
    const auto name = [](const RaidNode* node) { return node ? node->object().name : std::string(); };
    engine::Log::Error("Guild raid post site config error: cur = " + name(current) + ", next: " + name(next));
    return nullptr;
  }
  const bool isMutual = std::ranges::find(next->nextSites(), current->siteId()) != next->nextSites().end();
  // Two posts that name each other would draw the same way twice, so the lower number draws it.
  // With 3 and 5, the call from 5 ends here and the call from 3 goes on.
  if (isMutual && next->siteId() < current->siteId()) return nullptr;  // it has drawn the line
  if (next->siteId() == current->bestnextsite()) return kWon;
  if (current->state() == State::Beat) {
    return next->state() == State::Beat ? kWon : next->state() == State::InBattle ? kFought : kPlain;
  }
  // A mutual way is drawn from one end only, so it must look the same whichever end that is. If 3
  // is in battle and 5 is beaten, 3 draws it as fought, just as 5 would have; a one-way line from
  // 3 to 5 stays plain.
  const bool isFought = next->state() == State::InBattle || (next->state() == State::Beat && isMutual);
  return current->state() == State::InBattle && isFought ? kFought : kPlain;
}

// --- Touches --------------------------------------------------------------------------------------------------------

void RaidScene::ProcessPressDown(SceneObject& pressed, Vector3) {
  if (&pressed == ground.get()) eye_.Begin();
}

void RaidScene::ProcessMove(SceneObject& under, Vector3) {
  static constexpr const char* kAbove[] = {"tip_raid_battle_normal", "guild_raid_rank_panel",
                                           "tip_raid_difficulty_choose"};
  const auto isVisible = [](const char* panel) { return GameUIManager::GetInstance().IsPanelVisible(panel); };
  if (&under != ground.get() || !avatarCamera() || std::ranges::any_of(kAbove, isVisible)) return;
  const engine::Vector2 moved = eye_.Follow();
  // The sign comes from x alone, the distance from the whole movement. A move of (-30, 40) has
  // length 50 and, at a speed of 0.03, goes 1.5 forward; with x above 0 it would go back.
  const float forward = (moved.x > 0 ? -1 : 1) * moved.Length() * moveSpeed;
  const Vector3 step = way_.Normalized() * forward;
  Vector3& position = avatarCamera()->transform().localPosition;
  // Each axis is held between the start and the start plus the way, which suits a way leading
  // towards larger x and z. With a way of (0, 0, 20), x stays at its start and z can gain up to
  // 20; y is never touched.
  position.x = std::max(start_.x, std::min(start_.x + way_.x, position.x + step.x));
  position.z = std::max(start_.z, std::min(start_.z + way_.z, position.z + step.z));
}

void RaidScene::ProcessClick(SceneObject& clicked) {
  if (auto* const node = clicked.Get<RaidNode>()) OnNodeClicked(*node);
}

// --- The map that scripts fill --------------------------------------------------------------------------------------

void AvatarGuildRaidSceneNew::ShowRaid(int startSite, int endSite) {
  Begin();
  const auto& versions = VersionManager::GetInstance();
  // OnNodeClicked sends the object's name with its event, so this condition also decides what
  // listeners receive.
  const bool hasNames = !versions.isCompatible() || versions.switchVersion >= 16;
  const int count = CountSites(startSite, endSite);
  for (int i = 0; i < count; ++i) {
    const int site = startSite + i;
    auto* const node = TakeNode<GuildRaidNodeNew>();
    // The panel is checked here too, because TakeNode can hand out an idle post without it, and
    // Init needs it.
    if (!node || !siteNodePanel) return;
    if (hasNames) node->object().name = std::to_string(site);
    node->Init(site, *siteNodePanel, endSite);
    Put(*node);
  }
  CheckState();
}

void AvatarGuildRaidSceneNew::CheckState() {
  // The posts are asked first, so the fog is built from what they report afterwards.
  RaidScene::CheckState();
  InitFog();
}
void AvatarGuildRaidSceneNew::ShowSiteNumber(bool isShow) {
  for (const auto& node : std::vector(nodes_)) {
    // The cast gives null for a destroyed post as well as for one of another class.
    if (auto* const shown = dynamic_cast<GuildRaidNodeNew*>(node.get())) shown->ShowNumber(isShow);
  }
}

void AvatarGuildRaidSceneNew::InitFog() {
  if (!warFog) return GameDebugLog::LogError("warFog not found.");
  WarFog::Places seen;
  // Starting from the opposite extremes lets the first post set both corners. With no posts the
  // fog is switched off and the function returns before they are used.
  Vector3 least = engine::kOne * std::numeric_limits<float>::max(), most = -least;
  for (const auto& node : nodes_) {
    if (!node) continue;
    const Vector3 place = node->transform().position();
    least = {std::min(least.x, place.x), std::min(least.y, place.y), std::min(least.z, place.z)};
    most = {std::max(most.x, place.x), std::max(most.y, place.y), std::max(most.z, place.z)};
    if (node->GetSiteCheckOpen()) seen.push_back(place);
  }
  const bool isHidden = seen.size() < nodes_.size();
  warFog->SetEnabled(isHidden);
  if (!isHidden) return;
  // The fog is a square as long as the wider extent, with padding on both sides. Posts spanning 12
  // by 6 with a padding of 2 give a side of 16; the origin is the least corner less the padding,
  // so the spare length of the shorter axis lies at its far end.
  const float padding = warFog->padding, side = std::max(most.x - least.x, most.z - least.z) + 2 * padding;
  warFog->origin = {least.x - padding, least.y, least.z - padding};
  warFog->size = {side, 0, side};
  const WarFog::Places none;
  warFog->UpdateMeshes_Vector3(none, seen, &none, &none);
}

void AvatarGuildRaidSceneNew::OnNodeClicked(RaidNode& node) {
  // The name is copied first, because the click may run a script after which the post is renamed
  // or gone.
  const std::string name = node.object().name;
  node.OnClick();
  ClientEventManager::GetInstance().PushEvent(GEOnClickSceneZC, {name});
}

void GuildRaidAvatarNew::ShowRaid(int startSite, int endSite) {
  if (auto* const scene = avatarScene<AvatarGuildRaidSceneNew>()) scene->ShowRaid(startSite, endSite);
}
void GuildRaidAvatarNew::ShowSiteNumber(bool isShow) {
  if (auto* const scene = avatarScene<AvatarGuildRaidSceneNew>()) scene->ShowSiteNumber(isShow);
}
void GuildRaidAvatarNew::CheckState() {
  if (auto* const scene = avatarScene<AvatarGuildRaidSceneNew>()) scene->CheckState();
}

// --- The map of the sheets ------------------------------------------------------------------------------------------

void AvatarGuildRaidScene::ShowRaid(int level) {
  Begin();
  const auto difficulty = script::FindRow<Game::Config::ConfGuildRaidDifficulty>(level);
  // The list must hold the first and the last post number. Begin has already run, so an unknown
  // level leaves an empty map.
  if (!difficulty || difficulty->post_list().size() < 2) return;
  const int first = difficulty->post_list()[0], count = CountSites(first, difficulty->post_list()[1]);
  for (int i = 0; i < count; ++i) {
    const int post = first + i;
    // Numbers without a row are gaps and are skipped, yet they still count towards the limit in
    // CountSites.
    if (!script::FindRow<Game::Config::ConfGuildRaidPost>(post, false)) continue;
    auto* const node = TakeNode<GuildRaidNode>();
    if (!node) return;
    node->Init(post);
    Put(*node);
  }
  CheckState();
}
void GuildRaidAvatar::ShowRaid(int level) {
  if (auto* const scene = avatarScene<AvatarGuildRaidScene>()) scene->ShowRaid(level);
}
void GuildRaidAvatar::CheckState() {
  if (auto* const scene = avatarScene<AvatarGuildRaidScene>()) scene->CheckState();
}
