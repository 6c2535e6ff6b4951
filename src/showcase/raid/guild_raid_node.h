#pragma once

#include <optional>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Game::Common {
class ParticleInstance;
}
namespace Game::Logic::Entity {
class ActorInstance;
}
namespace script {
class LuaBehaviour;
}

/// How posts lie on a raid map: in columns and rows.
class RaidGrid {
 public:
  virtual ~RaidGrid() = default;
  /// Returns a place below the panel of the posts.
  virtual engine::Vector3 GetRaidNodePosition(int col, int row) const = 0;
  virtual bool IsHaveNode(int col, int row) const = 0;
};

/// A post on the guild's raid map: who waits there, whether somebody fights there now, and the ways that begin there.
/// Used again and again for other posts.
class RaidNode : public engine::Component {
 public:
  template <class T>
  using Ptr = engine::Ptr<T>;
  enum class ERaideNodeState { Lock = 1, InBattle = 2, Beat = 3 };

  Ptr<engine::Transform> avatarNode;  // where the monster stands
  Ptr<script::LuaBehaviour> luaBehaviour;
  float rowGap = 0.48f, colGap = 0.4f;  // how far ways stop short of a post

  int siteId() const { return siteId_; }  // 0: none
  const std::vector<int>& nextSites() const { return nextSites_; }
  int col() const { return col_; }
  int row() const { return row_; }
  ERaideNodeState state() const { return state_; }
  int bestnextsite() const { return bestSite_; }      // where the guild should go on; 0: anywhere
  bool GetSiteCheckOpen() const { return canShow_; }  // whether the guild sees it

  void OnClick();
  /// Asks its script for its state, and removes its ways.
  void CheckState();
  void DrawLineToNode(const RaidNode& nextNode, const std::string& lineName, engine::Transform& nodePanel,
                      const RaidGrid& grid);
  void Clear();

  void OnDestroy() override { Clear(); }

  static void Fields(auto& self, auto&& field) {
    field("avatarNode", self.avatarNode);
    field("luaBehaviour", self.luaBehaviour);
    field("rowGap", self.rowGap);
    field("colGap", self.colGap);
  }

 protected:
  void Begin(int siteId);
  /// Without a scale it is as large as everywhere, whatever it stands on.
  void ShowMonster(int templateId, std::optional<float> scale = {});

  int siteId_ = 0, col_ = 0, row_ = 0, bestSite_ = 0;
  std::vector<int> nextSites_;
  bool canShow_ = true;

 private:
  void DrawLine(const std::string& name, engine::Transform& panel, engine::Vector3 from, engine::Vector3 to);
  void ClearLines();
  void RemoveInBattleEffect();

  ERaideNodeState state_ = ERaideNodeState::Lock;
  Ptr<Game::Logic::Entity::ActorInstance> monster_;
  Ptr<Game::Common::ParticleInstance> battle_;
  std::vector<Ptr<Game::Common::ParticleInstance>> lines_;
};

/// One that reads ConfGuildRaidPost.
class GuildRaidNode final : public RaidNode {
 public:
  void Init(int siteId);

  static void Fields(auto& self, auto&& field) { RaidNode::Fields(self, field); }
};

/// One that asks its script for everything. Over the last post, the boss has a title.
class GuildRaidNodeNew final : public RaidNode {
 public:
  Ptr<engine::SceneObject> m_TitleName;
  engine::Vector3 m_TitleOffset;

  void Init(int siteId, engine::Transform& siteNodePanel, int endsiteId);
  void ShowNumber(bool isShow);

  static void Fields(auto& self, auto&& field) {
    RaidNode::Fields(self, field);
    field("m_TitleName", self.m_TitleName);
    field("m_TitleOffset", self.m_TitleOffset);
  }

 private:
  void ShowTitle(int templateId, float scale);
};
