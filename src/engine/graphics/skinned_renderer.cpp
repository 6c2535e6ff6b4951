#include "engine/graphics/skinned_renderer.h"

namespace engine {

void SkinnedRenderer::OnCreate() {
  SetBones(bones);
  SetSharedMesh(mesh.get());
}

void SkinnedRenderer::SetBones(std::vector<Ptr<Transform>> newBones) {
  bones = std::move(newBones);
  rest_.clear();
  const Matrix own = Matrix::LocalToWorld(transform());
  for (const Ptr<Transform>& bone : bones) {
    rest_.push_back(bone ? Matrix::LocalToWorld(*bone).Inverse() * own : Matrix());
  }
}

void SkinnedRenderer::SetSharedMesh(Mesh* mesh) {
  original_ = mesh;
  this->mesh = mesh && !mesh->weights.empty() ? &bent_ : mesh;
  if (mesh) bent_.Change() = mesh->geometry();
}

/// As the mesh was made, moved with the root bone, and larger by half: limbs reach further than at rest.
Bounds SkinnedRenderer::localBounds() const {
  if (!original_) return {};
  const Bounds rest = original_->bounds();
  const Vector3 moved = rootBone ? transform().ToLocal(rootBone->position()) : Vector3();
  const float reach = rest.extents.Length() * 1.5f;
  return {rest.center + moved, {reach, reach, reach}};
}

void SkinnedRenderer::OnWillDraw(const Camera&, const Matrix& place) {
  if (!original_ || mesh.get() != &bent_) return;
  const Matrix toLocal = place.Inverse();
  std::vector<Matrix> moves(std::max<std::size_t>(rest_.size(), 1));
  for (std::size_t i = 0; i < rest_.size() && i < bones.size(); ++i) {
    if (bones[i]) moves[i] = toLocal * Matrix::LocalToWorld(*bones[i]) * rest_[i];
  }
  const std::vector<Vertex>& from = original_->geometry().vertices;
  std::vector<Vertex>& to = bent_.Change().vertices;
  for (std::size_t i = 0; i < to.size() && i < original_->weights.size(); ++i) {
    const Mesh::Weights& weights = original_->weights[i];
    Vector3 point, normal;
    for (int k = 0; k < 4 && weights.shares[k] > 0; ++k) {
      const Matrix& move = moves[std::min<std::size_t>(weights.bones[k], moves.size() - 1)];
      point += move.Point(from[i].point) * weights.shares[k];
      normal += move.Direction(from[i].normal) * weights.shares[k];
    }
    to[i].point = point;
    to[i].normal = normal;
  }
}

}  // namespace engine
