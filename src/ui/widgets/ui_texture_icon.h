#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine::UI {
class TextureWidget;
}

namespace Game::Common {

/// Shows an icon, or any texture, in a texture widget. The latest request counts, however late the pictures arrive.
class UITextureIcon : public engine::Component {
 public:
  engine::Ptr<engine::UI::TextureWidget> m_Texture;  // none: the one beside it

  /// Shows an icon by its name in the folder of icons; none for an empty one.
  void SetIcon(const std::string& texName);
  /// Shows a picture by the full path of its asset. Nothing happens for an empty one.
  void SetTexture(const std::string& path);
  void SetGrayColor(bool gray);
  bool bGray() const;
  void SetBGray(bool gray);

  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) { field("m_Texture", self.m_Texture); }

 private:
  engine::UI::TextureWidget* FindWidget();
  void Load(const std::string& path, bool mayBeAtOnce);
  void Show(engine::Object* asset);
  void OnLoaded(const std::string& path, engine::Object* asset);
  /// Forgets the last request.
  void Withdraw();

  std::string iconName_;
  std::string awaited_;  // path of the latest request, until it has arrived
};

}  // namespace Game::Common
