#pragma once

/// The steps that most managers need in a module.cpp or in the framework's tables. Only Create makes an instance.
namespace Game::Common {

template <class T>
void Create() {
  T::CreateInstance();
}
template <class T>
void Destroy() {
  if (T::HasInstance()) T::DestroyInstance();
}
template <class T>
void Clear() {
  if (auto* const instance = T::Find()) instance->Clear();
}
template <class T>
void Tick(float deltaTime) {
  if (auto* const instance = T::Find()) instance->UpdateFrame(deltaTime);
}

}  // namespace Game::Common
