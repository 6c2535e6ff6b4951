/*
 * Renders one mesh's shape into an offscreen texture whenever a quad's camera draws, and leaves it
 * to the quads' output material to turn that texture into a line. The quads call back into Render,
 * which does nothing until there are a mesh, a material and a buffer. Enabling hands the texture
 * to the material, and late updates refresh colour, thickness and bounds.
 */
#include "render/post/outlined_object_fx.h"

#include "render/post/assert_util.h"
#include "render/post/clear_background.h"
#include "render/post/mesh_blit.h"

void OutlinedObjectFX::OnCreate() {
  AssertUtil::SupportsRenderTextures(*this);
  if (!AssertUtil::NotNull(*this, replacementShader, "replacementShader")) return;
  if (!AssertUtil::SupportsRenderTextureFormats(*this, {&rtFormat, 1})) rtFormat = engine::Texture::Format::Rgba;
  meshMaterial_ = std::make_unique<engine::Material>(replacementShader.get());
  for (const auto& quad : quads) {
    // Holds an engine::Ptr, tested at each call, since a quad may outlive this component.
    if (quad)
      quad->SetRenderCall([self = engine::Ptr(this)](engine::Camera& cam) { self ? self->Render(cam) : void(); });
  }
}

void OutlinedObjectFX::OnEnable() {
  // The buffer survives disabling, so later changes to width, height, rtFormat or the other
  // arguments do not reach it.
  if (!bufferObj_) {
    bufferObj_ = &OffscreenBuffer::Create(width, height, depth, rtFormat, depthMode, cullingMask, clearFlags,
                                          replacementShader.get(), clearColor, replacementTag);
  }
  bufferObj_->SetEnabled(true);
  if (outputMaterial) outputMaterial->Set("_MainTex", bufferObj_->Buffer());
  for (const auto& quad : quads) {
    if (quad) quad->SetEnabled(true);
  }
  SetActiveObject(meshFilter.get());
}
void OutlinedObjectFX::OnDisable() {
  for (const auto& quad : quads) {
    if (quad) quad->SetEnabled(false);  // or they would go on drawing the last shape
  }
  if (bufferObj_) bufferObj_->SetEnabled(false);
}
void OutlinedObjectFX::OnDestroy() {
  if (bufferObj_) bufferObj_->object().Destroy();
}

// Clearing wipes the former shape at once. With null, Render then returns early and the texture
// stays empty.
void OutlinedObjectFX::SetActiveObject(engine::Renderer* mf) {
  meshFilter = mf;
  if (bufferObj_ && bufferObj_->Buffer()) ClearBackground::clear(*bufferObj_->Buffer(), true, true, clearColor);
}

void OutlinedObjectFX::OnLateUpdate() {
  if (outputMaterial) {
    outputMaterial->Set("_OutlineColor", outlineColor);
    outputMaterial->Set("_Thickness", outlineThickness);
  }
  for (const auto& quad : quads) {
    if (quad) quad->targetBounds = Bounds();
  }
}

void OutlinedObjectFX::Render(engine::Camera& cam) {
  if (!activeAndEnabled() || !meshMaterial_ || !Mesh() || !bufferObj_ || !bufferObj_->Buffer()) return;
  MeshBlit::Render(*Mesh(), TRS(), cam, *bufferObj_->Buffer(), clearColor, *meshMaterial_, 0);
}
