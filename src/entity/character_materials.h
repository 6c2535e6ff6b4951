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

class CharacterEntity;

/// What a character's model is drawn with. Knows the model's own materials from the first change on, and gives them
/// back whatever was put over them, in any order. A new model begins with its own. Without a model nothing happens.
class CharacterMaterials {
 public:
  explicit CharacterMaterials(CharacterEntity& character);
  ~CharacterMaterials();

  /// Draws it with copies of its materials and another shader, until Restore. Waits for the model; the last request
  /// counts. `alpha` is 0 to 255.
  void Switch(const std::string& shaderPath, int alpha);
  void Restore();

  /// Puts another material on the render node of that name, until Revert.
  void Change(const std::string& name, engine::Material* material);
  void Revert();

  /// Lets something come over the whole model, until EndFade. With `restore`, what fades already begins anew.
  void Fade(MaterialFadeData* data, bool restore);
  void EndFade();

  /// Gives everything back, and forgets the model.
  void Clear();

 private:
  using Materials = std::vector<engine::Ptr<engine::Material>>;
  struct Node {
    engine::Ptr<engine::Renderer> renderer;
    Materials own;
    std::vector<std::unique_ptr<engine::Material>> copies;  // made by the first switch
    std::optional<engine::Ptr<engine::Material>> changed;   // instead of the first one
    engine::Ptr<AddMaterialFade> fade;                      // made by the first fade
  };

  /// Finds the nodes of a new model. False while there is none.
  bool FindModel();
  void SwitchNow();
  void Show() const;

  CharacterEntity& character_;
  engine::Ptr<FightObjectBehaviour> model_;
  std::vector<Node> nodes_;  // those of the model that are drawn
  bool isSwitched_ = false;
  std::string waitingShader_;  // while a switch waits for the model
  int alpha_ = 0;
};

}  // namespace Game::Logic::Entity
