/*
 * Copies the target's place, and its rotation if wanted, in the late update. The static overloads
 * turn a name or a bind node into a hash, the hash into a bone, and then set up the component on
 * the effect's object.
 */
#include "render/effects/follow_target.h"

#include "common/settings/global_define.h"
#include "entity/actor_instance.h"

using Game::Common::GlobalDefine;

void FollowTarget::Init(Transform& bindNode, engine::Vector3 offset, bool syncDir) {
  m_Target = &bindNode;
  holder_ = bindNode.object().GetInParents<ActorInstance>();
  // Remembers that there was a figure: an empty holder_ alone could also mean that the target
  // never had one.
  isHeld_ = static_cast<bool>(holder_);
  m_Offset = offset;
  m_syncDir = syncDir;
  transform().SetPosition(bindNode.position() + offset);
  if (syncDir) transform().SetRotation(bindNode.rotation());
}

void FollowTarget::OnLateUpdate() {
  if (isHeld_ && !holder_) Clear();  // the figure is back in its pool, and may soon be somebody else's
  if (!m_Target && holder_) {        // which has another model now
    m_Target = &holder_->transform();
    // Measured from where the effect is now, so it does not jump: at height 1.5 over a figure at 0
    // it keeps 1.5.
    m_Offset = transform().position() - m_Target->position();
  }
  if (!m_Target) return;
  transform().SetPosition(m_Target->position() + m_Offset);
  if (m_syncDir) transform().SetRotation(m_Target->rotation());
}

void FollowTarget::FollowParticle(Transform& target, Transform* particleTrans, engine::Vector3 offset, bool bSyncDir) {
  if (!particleTrans) return;
  auto& follow = particleTrans->object().GetOrAdd<FollowTarget>();
  // The component may be left over from earlier use and switched off.
  follow.SetEnabled(true);
  follow.Init(target, offset, bSyncDir);
}
void FollowTarget::FollowParticle(ActorInstance& actorInstance, int bindNodeHash, Transform* particleTrans,
                                  engine::Vector3 offset, bool bSyncDir, bool isPet) {
  Transform* const node = actorInstance.GetBoneByNameHash(bindNodeHash, isPet);
  FollowParticle(node ? *node : actorInstance.rootTrans(), particleTrans, offset, bSyncDir);
}
void FollowTarget::FollowParticle(ActorInstance& actorInstance, const std::string& bindNodeName,
                                  Transform* particleTrans, engine::Vector3 offset, bool bSyncDir) {
  FollowParticle(actorInstance, Game::Common::NameHash(bindNodeName), particleTrans, offset, bSyncDir, false);
}
void FollowTarget::FollowParticle(ActorInstance& actorInstance, Game::Logic::Entity::EBindNode bindNode,
                                  Transform* particleTrans, engine::Vector3 offset, bool bSyncDir) {
  const auto index = static_cast<std::size_t>(bindNode);
  // A negative value becomes a huge index, so one comparison catches both ends; hash 0 is then
  // looked up.
  const int hash = index < GlobalDefine::BindNodeHashArray.size() ? GlobalDefine::BindNodeHashArray[index] : 0;
  FollowParticle(actorInstance, hash, particleTrans, offset, bSyncDir, false);
}
