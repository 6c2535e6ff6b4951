#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/object.h"

namespace Game::Common {

class PooledClassObject;

class IObjPoolCtrl {
 public:
  virtual ~IObjPoolCtrl() = default;
  virtual void Release(PooledClassObject& obj, int maxCount) = 0;
};

/// A short-lived object that is used again. Take one with ClassObjPool<T>::Get, return it with Release and do not touch
/// it afterwards: it may belong to somebody else or be gone. Whoever may have to release twice keeps a Ptr, which then
/// reads as missing.
class PooledClassObject : public engine::Object {
 public:
  std::uint32_t usingSeq = 0;      // the pool's request number; 0 while free or never pooled
  float lastUsedTime = 0;          // real time when it last came back, in seconds
  IObjPoolCtrl* holder = nullptr;  // the pool that it is to return to; null while free or never pooled

  /// Harmless when it is free already.
  void Release();

  virtual void OnUse() {}
  virtual void OnRelease() {}  // resets the fields
  virtual void Destroy() {}    // the pool drops it after three idle minutes
  virtual int GetPoolMaxCount() const { return 30; }
};

/// What all pools share: the clean-up of objects that lie idle.
class ClassObjPoolBase : public IObjPoolCtrl {
 public:
  ClassObjPoolBase(const ClassObjPoolBase&) = delete;

  /// Call once a frame. Every 30 seconds it looks for what nobody needs.
  static void OnUpdate();
  /// Drops the objects that came back at least 180 seconds before `now`.
  void ClearCacheData(float now);
  void Release(PooledClassObject& obj, int maxCount) override;

  std::size_t freeCount() const { return pool.size(); }
  std::size_t capacity() const { return pool.capacity(); }
  void SetCapacity(std::size_t count) { pool.reserve(count); }

 protected:
  ClassObjPoolBase();

  /// Takes the object that came back last, or null.
  std::unique_ptr<PooledClassObject> TakeFree() {
    if (pool.empty()) return nullptr;
    std::unique_ptr<PooledClassObject> object = std::move(pool.back());
    pool.pop_back();
    return object;
  }

  std::vector<std::unique_ptr<PooledClassObject>> pool;  // free objects, the latest last
  std::uint32_t reqSeq = 0;                              // requests served
};

template <std::derived_from<PooledClassObject> T>
class ClassObjPool final : public ClassObjPoolBase {
 public:
  static T* Get() {
    ClassObjPool& pool = Instance();
    std::unique_ptr<PooledClassObject> free = pool.TakeFree();
    T* object = free ? static_cast<T*>(free.release()) : new T;
    object->usingSeq = ++pool.reqSeq;
    object->holder = &pool;
    object->OnUse();
    return object;
  }
  static std::uint32_t NewSeq() { return ++Instance().reqSeq; }
  static ClassObjPool& Instance() {
    static ClassObjPool* const instance = new ClassObjPool;  // objects come back until the very end
    return *instance;
  }
};

}  // namespace Game::Common
