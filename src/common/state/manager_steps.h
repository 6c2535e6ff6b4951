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
  if (T::HasInstance()) T::GetInstance().Clear();
}
template <class T>
void Tick(float deltaTime) {
  if (T::HasInstance()) T::GetInstance().UpdateFrame(deltaTime);
}

}  // namespace Game::Common
