#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/renderer.h"
#include "entity/view/control_base.h"

namespace Game::Logic::Entity {

/// What may happen to a model's materials; a higher number may take the place of a lower one.
enum class EMaterialOperationType : int {
  NONE = 0,
  HIGHLIGHT = 1,
  REPLACE = 2,
  RECOVERY = 3,
  DISSOLVE_BIRTH = 4,
  DISSOLVE_DEAD = 5,
  REPLACE_TEX = 6,
  MAX = 7,
};

/// Shows one effect at a time on the whole model of a figure, and gives the model back as it was. Whoever uses it takes
/// it from its pool, points it at a figure with Init and calls OnUpdate every frame.
class MaterialControl final : public ControlBase {
 public:
  using Operation = EMaterialOperationType;

  /// Lasts `time` seconds, or 1, after `delay` seconds. `matName` is the asset of a material or texture. With `isForce`
  /// also when the same runs already. False when it is refused: something more important runs, or there is no model to
  /// be seen.
  bool ExecuteMaterialByOpt(Operation opt, float time, const std::string& matName, float delay, bool isForce);
  void OnUpdate() override;

  Operation MaterialOpt() const { return operation_; }
  /// NONE undoes what runs.
  void SetMaterialOpt(Operation opt);
  bool IsValid() const;
  void Clear();

  void OnRelease() override;

 private:
  struct Original {
    engine::Ptr<engine::Renderer> renderer;
    std::vector<engine::Ptr<engine::Material>> materials;  // that others may use as well
    std::unique_ptr<engine::Material> own;                 // a copy of the first, which effects may change
    engine::Ptr<engine::Shader> shader;
  };

  /// Calls with each renderer's first material; changes touch this model only.
  template <class Call>
  void ForEachMaterial(Call&& call) const;
  void ChangeOriginalData();
  void ExecuteDissolve(float left);
  void EnableHighlight(bool on) const;
  void StartDissolve(float amount) const;
  void Replace(const std::string& matName);
  void ReplaceTexture(const std::string& path);
  void LoadComplete(const std::string& assetName, engine::Object* asset);
  void LoadTextureComplete(const std::string& assetName, engine::Object* asset);
  void ShowReplacement() const;
  void RemoveMaterialLoad();
  void RecoveryMaterial() const;
  void RecoveryShader() const;
  void ClearData();

  std::vector<Original> originals_;  // recorded by the first effect
  Operation operation_ = Operation::NONE;
  float delay_ = 0, left_ = 0, duration_ = 0;  // seconds
  std::string materialPath_;                   // while it loads
  std::string materialName_;
  engine::Ptr<engine::Material> replacement_;
};

}  // namespace Game::Logic::Entity
