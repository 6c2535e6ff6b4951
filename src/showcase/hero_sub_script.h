#pragma once

#include <vector>

#include "engine/ui/text_mesh.h"
#include "entity/i_actor_badge.h"

namespace Game::Common {

/// What lies beside a hero on the formation board: their level and job, and something that turns while they are
/// fetched.
class HeroSubScript final : public Logic::Entity::IActorBadge {
 public:
  template <class T>
  using Ptr = engine::Ptr<T>;

  Ptr<engine::UI::TextMesh> levelText, levelTextBlack;  // the second is its shadow
  Ptr<engine::SceneObject> loadingObj;
  std::vector<Ptr<engine::SceneObject>> jobIcons;  // by job

  /// `templateId` is a ConfHero id.
  void Init(int templateId, int level);
  void HideAllContents();
  void ShowLoading(bool show);
  bool CheckHasLoading() const { return static_cast<bool>(loadingObj); }
  /// Shows a copy at a place in the world while the figure loads. Nothing happens when there is one.
  void CreateLoding(const engine::SceneObject& original, engine::Vector3 pos, engine::Transform* parent = nullptr);
  void DestroyLoading();
  void Dispose() override;

  void OnCreate() override { ShowJob(-1); }
  void OnDestroy() override { DestroyLoading(); }

  static void Fields(auto& self, auto&& field) {
    field("levelText", self.levelText);
    field("levelTextBlack", self.levelTextBlack);
    field("loadingObj", self.loadingObj);
    field("jobIcons", self.jobIcons);
  }

 private:
  void ShowJob(int job);
};

}  // namespace Game::Common
