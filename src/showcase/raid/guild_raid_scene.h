#pragma once

#include "showcase/hero/hero_common_avatar.h"
#include "showcase/pulled_eye.h"
#include "showcase/raid/guild_raid_node.h"

class WarFog;

/// The guild's raid map: posts in columns and rows, with ways between them. A finger pulls the eye along, and a tap on
/// a post tells its script.
class RaidScene : public AvatarScene, public RaidGrid {
 public:
  float cellWidth = 3, cellHeight = 3;  // between two columns, and two rows
  float moveSpeed = 0.03f;              // how far the eye goes for a pixel
  float dragDistance = 20;              // ... at most
  Ptr<Transform> siteNodePanel;         // above all posts and ways
  Ptr<SceneObject> siteNodeTemplate;
  Ptr<SceneObject> ground;  // what a finger pulls

  /// Asks every post how it is, and draws the ways anew.
  virtual void CheckState();
  /// Puts the posts aside for their next use.
  void Clear();
  /// Null when it is not shown.
  RaidNode* GetRaideNode(int siteId) const;
  script::LuaBehaviour* GetGetRaideNodeLuaBehaviour(int siteId) const;

  Vector3 GetRaidNodePosition(int col, int row) const override;
  bool IsHaveNode(int col, int row) const override;

  void OnCreate() override;
  void Hide() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("cellWidth", self.cellWidth);
    field("cellHeight", self.cellHeight);
    field("moveSpeed", self.moveSpeed);
    field("dragDistance", self.dragDistance);
    field("siteNodePanel", self.siteNodePanel);
    field("siteNodeTemplate", self.siteNodeTemplate);
    field("ground", self.ground);
  }

 protected:
  static constexpr int kMostSites = 1000;  // that are shown at once

  /// Returns how many sites there are from the first to the last, both of which may be any number.
  static int CountSites(int first, int last);
  /// Removes the posts, and returns to the beginning of the way.
  void Begin();
  /// Returns a post that was put aside, or a new one; null when the template has no such component.
  template <class Node>
  Node* TakeNode() {
    return dynamic_cast<Node*>(TakeNode());
  }
  void Put(RaidNode& node);
  virtual void OnNodeClicked(RaidNode& node) { node.OnClick(); }

  std::vector<Ptr<RaidNode>> nodes_;

 private:
  RaidNode* TakeNode();
  const char* GetLineName(const RaidNode* current, const RaidNode* next) const;
  void ProcessPressDown(SceneObject& pressed, Vector3 point);
  void ProcessMove(SceneObject& under, Vector3 point);
  void ProcessClick(SceneObject& clicked);

  std::vector<Ptr<RaidNode>> idle_;
  Vector3 start_, way_;  // where the eye begins, below its parent, and as far as it goes
  PulledEye eye_;
};

/// Posts that scripts know, under a fog.
class AvatarGuildRaidSceneNew final : public RaidScene {
 public:
  Ptr<WarFog> warFog;

  void ShowRaid(int startSite, int endSite);
  void ShowSiteNumber(bool isShow);
  void CheckState() override;

  static void Fields(auto& self, auto&& field) {
    RaidScene::Fields(self, field);
    field("warFog", self.warFog);
  }

 protected:
  void OnNodeClicked(RaidNode& node) override;

 private:
  void InitFog();
};
class GuildRaidAvatarNew final : public SceneAvatar {
 public:
  void ShowRaid(int startSite, int endSite);
  void ShowSiteNumber(bool isShow);
  void CheckState();

  static void Fields(auto& self, auto&& field) { SceneAvatar::Fields(self, field); }
};

/// Posts of ConfGuildRaidPost, for a level of ConfGuildRaidDifficulty.
class AvatarGuildRaidScene final : public RaidScene {
 public:
  void ShowRaid(int level);

  static void Fields(auto& self, auto&& field) { RaidScene::Fields(self, field); }
};
class GuildRaidAvatar final : public HeroCommonAvatar {
 public:
  void ShowRaid(int level);
  void CheckState();

  void OnCreate() override { SceneAvatar::OnCreate(); }  // touches go to the map

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }
};
