#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/renderer.h"

class AddMaterialFade;
class FightObjectBehaviour;
class MaterialFadeData;

namespace Game::Logic::Entity {

/// What a model is drawn with. It knows the model's own materials from the start, and gives them back whatever was put
/// over them, in any order. It belongs to one model and goes with it.
class CharacterMaterials {
 public:
  explicit CharacterMaterials(FightObjectBehaviour& model);
  ~CharacterMaterials();
  bool BelongsTo(const FightObjectBehaviour& model) const { return model_.get() == &model; }

  /// Copies of its materials with another shader, until Restore.
  void Switch(engine::Shader& shader, float alpha);
  void Restore();

  /// Another material for the render node of that name, until Revert.
  void Change(const std::string& name, engine::Material* material);
  void Revert();

  /// Something that comes over the whole model, until EndFade. With `restore`, what fades already begins anew.
  void Fade(MaterialFadeData& data, bool restore);
  void EndFade();

 private:
  using Materials = std::vector<engine::Ptr<engine::Material>>;
  struct Node {
    engine::Ptr<engine::Renderer> renderer;
    Materials own;
    std::vector<std::unique_ptr<engine::Material>> copies;  // made by the first switch
    std::optional<engine::Ptr<engine::Material>> changed;   // instead of the first one
    engine::Ptr<AddMaterialFade> fade;                      // made by the first fade
  };

  void Show() const;

  engine::Ptr<FightObjectBehaviour> model_;
  std::vector<Node> nodes_;  // those that are drawn
  bool isSwitched_ = false;
};

}  // namespace Game::Logic::Entity
