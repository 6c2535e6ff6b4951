#pragma once

#include <memory>
#include <vector>

#include "engine/math.h"
#include "engine/scene/component.h"

namespace Game::Config {
class ConfMonsterGroup;
class ConfSite;
}  // namespace Game::Config

namespace Game::Logic::OfflineBattle {

/// A piece of land on which monsters appear: a group of the present site, in its formation, at one of the objects that
/// are named for it.
class GenMonsterNode final : public engine::Component {
 public:
  using SiteRow = std::shared_ptr<const Config::ConfSite>;
  using GroupRow = std::shared_ptr<const Config::ConfMonsterGroup>;

  engine::Ptr<engine::SceneObject> currentCreatePoint;  // where the last ones appeared

  /// Asks for a group near the player. A piece keeps the groups of its first site.
  void GenerateMonsters(engine::Vector3 playerpos, int siteID);

  // The same, step by step.
  void InitMonster(engine::Vector3 playerpos, int siteID);
  SiteRow GetSiteConf() const;
  /// Draws one; null when there is none.
  GroupRow GetMonsterGroupConf();
  void GenMonster(engine::Vector3 playerpos, const SiteRow& siteCfg, const GroupRow& conf);
  int GetMonsterCount() const { return monsterCount_; }  // of the group that was drawn last

  void InitCreatePoint();
  void InitMonsterGroup();
  static void FindGenPoints(const engine::Transform& obj, std::string_view name,
                            std::vector<engine::Ptr<engine::SceneObject>>& points);
  const std::vector<engine::Ptr<engine::SceneObject>>& createPoints() const { return createPoints_; }

  void OnCreate() override;
  void OnDestroy() override;

 private:
  std::vector<int> monsterGroup_;
  int siteId_ = 0;
  int monsterCount_ = 0;
  std::vector<engine::Ptr<engine::SceneObject>> createPoints_;
};

}  // namespace Game::Logic::OfflineBattle
