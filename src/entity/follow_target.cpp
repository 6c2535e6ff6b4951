#include "entity/follow_target.h"

void FollowTarget::Init(engine::Transform& bindNode, engine::Vector3 offset, bool syncDir) {
  m_Target = &bindNode;
  m_Offset = offset;
  m_syncDir = syncDir;
  transform().SetPosition(bindNode.position() + offset);
}

void FollowTarget::OnUpdate() {
  if (!m_Target) return;
  transform().SetPosition(m_Target->position() + m_Offset);
  if (m_syncDir) transform().SetRotation(m_Target->rotation());
}

void FollowTarget::FollowParticle(engine::Transform& target, engine::Transform* particleTrans, engine::Vector3 offset,
                                  bool bSyncDir) {
  if (!particleTrans) return;
  auto& follow = particleTrans->object().GetOrAdd<FollowTarget>();
  follow.SetEnabled(true);
  follow.Init(target, offset, bSyncDir);
}
