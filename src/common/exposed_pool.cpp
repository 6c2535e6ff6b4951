/*
 * Registers the pool, its items and its handler with Lua. Scripts can construct all three without
 * arguments, and reach the pool's fields as well as the methods that hand out and take back
 * objects.
 */
#include "common/pools/common_pool.h"
#include "script/host/binding.h"

namespace script {

// The namespace and the pool class share the name CommonPool, hence the leading colons and the
// short alias.
void ExposeScriptPool(lua_State* lua) {
  using ::CommonPool::CommonPoolHandler, ::CommonPool::CommonPoolItem;
  using Pool = ::CommonPool::CommonPool;
  using Handler = CommonPoolHandler;
  Class<CommonPoolItem>(lua, "CommonPool.CommonPoolItem")
      .Constructor<>()
      .Fields<&CommonPoolItem::m_Obj, &CommonPoolItem::m_index>();
  Class<Pool>(lua, "CommonPool.CommonPool")
      .Constructor<>()
      .Fields<&Pool::m_ObjectList, &Pool::m_Obj, &Pool::m_name, &Pool::m_useCount, &Pool::index>()
      .Methods<&Pool::GetCommonPool, &Pool::Add, &Pool::GetObject, &Pool::ReBackItem, &Pool::ReBackAllItem,
               &Pool::Release>();
  // Spellings such as Postion are part of what scripts call, so correcting one here means changing
  // the scripts with it.
  Class<Handler>(lua, "CommonPool.CommonPoolHandler")
      .Constructor<>()
      .Fields<&Handler::m_LoaderId>()
      .Methods<&Handler::CreateObject, &Handler::SetTransformParent, &Handler::SetTransformLocalPostion,
               &Handler::SetTransformLocalScale, &Handler::SetTransformEulerAngles,
               &Handler::SetTransformPostionByTarget, &Handler::SetGameObjectParent, &Handler::SetGameObjectPostion,
               &Handler::SetGameObjectScale, &Handler::SetGameObjectEulerAngles,
               &Handler::SetGameObjectPostionByTarget>()
      .Methods<&Handler::ConvertRotationToList, &Handler::ChangeTransformPostion, &Handler::ApplyRotationVector,
               &Handler::GetPositionListAround, &Handler::LocalJumpTo, &Handler::LocalSlideTo, &Handler::ScaleTo,
               &Handler::AddRigidbodyForce, &Handler::SetRigidbodyTarget, &Handler::SetRigidbodyVelocity>();
}

}  // namespace script
