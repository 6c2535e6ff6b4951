#pragma once

#include <memory>

#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"

/// Changes the picture that the camera beside it has drawn. Several on one camera work in the order in which they stand
/// on its object, each on what the one before it made.
class ImageEffect : public engine::Component {
 public:
  bool supportHDRTextures = true, supportDX11 = false;  // what the device can do
  bool isSupported = true;

  /// Prepares what it draws with; false when it cannot work. Asked first when it starts.
  virtual bool CheckResources() = 0;
  /// Whether its camera has to draw "_DepthTex", too.
  virtual bool needsDepth() const { return false; }
  /// Whether it would change nothing now: then it costs nothing either.
  virtual bool idle() const { return false; }

  void OnStart() override { CheckResources(); }
  void OnEnable() override;
  void OnDisable() override;

 protected:
  using Picture = std::shared_ptr<engine::Texture>;

  /// Puts another picture in the place of this one, or leaves it as it is.
  virtual void OnRenderImage(Picture& picture) = 0;

  /// Tells the camera which effects work on it, and whether one needs depth. Who is not idle any more, calls it.
  void Arrange() const;
  /// Notes what the device can do; one without what is needed disables the effect.
  bool CheckSupport(bool needDepth = false);
  /// Keeps a material that has this shader already. Without a shader the effect is disabled.
  bool CheckShaderAndCreateMaterial(engine::Shader* shader, std::unique_ptr<engine::Material>& material);
  /// The same for a shader that it finds by its name.
  bool CheckShaderAndCreateMaterial(const char* shader, std::unique_ptr<engine::Material>& material) {
    return CheckShaderAndCreateMaterial(engine::Shader::Find(shader), material);
  }
  void ReportAutoDisable() const;

  /// Returns the camera beside it, or null.
  engine::Camera* camera() const { return object().Get<engine::Camera>(); }
  /// Takes a texture for a while, of the picture's format.
  static Picture Borrow(const Picture& like, int width, int height);
  static Picture Borrow(const Picture& like) { return Borrow(like, like->width(), like->height()); }
  /// Returns a borrowed texture with what a pass makes of another one.
  static Picture Pass(const Picture& from, engine::Material& material, std::size_t pass, int width, int height);
  static Picture Pass(const Picture& from, engine::Material& material, std::size_t pass) {
    return Pass(from, material, pass, from->width(), from->height());
  }
  /// Returns one with what all passes make of another, one over the other.
  static Picture AllPasses(const Picture& from, engine::Material& material);
  /// A rectangle of a texture, in shares of it, as a rectangle of the target, in shares of that.
  static void BlitRectAndUV(engine::Rect area, engine::Rect uv, const engine::Texture& source, engine::Texture& target,
                            engine::Material& material, std::size_t pass);

 private:
  void NotSupported();
  void Render(Picture& picture) { OnRenderImage(picture); }
};
