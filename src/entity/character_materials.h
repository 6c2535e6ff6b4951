#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/renderer.h"

class AddMaterialFade;
class FightObjectBehaviour;
class MaterialFadeData;

namespace Game::Logic::Entity {

/// What a model is drawn with, and was before somebody changed it. It belongs to one model and goes with it.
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
  struct Switched {
    engine::Ptr<engine::Renderer> renderer;
    Materials saved;
    std::vector<std::unique_ptr<engine::Material>> copies;
  };
  struct Changed {
    engine::Ptr<engine::Renderer> renderer;
    engine::Ptr<engine::Material> original;
  };

  std::vector<engine::Renderer*> Renderers() const;

  engine::Ptr<FightObjectBehaviour> model_;
  std::vector<Switched> switched_;  // made once, by the first switch
  bool isSwitched_ = false;
  std::vector<Changed> changed_;  // as all were before the first change
  std::vector<engine::Ptr<AddMaterialFade>> fades_;
};

}  // namespace Game::Logic::Entity
