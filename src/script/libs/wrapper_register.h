#pragma once

namespace script {

/// Gives the interpreter that runs now some of the libraries, where LuaCtrl::RegisterClass would give it all.
class IWrapperRegister {
 public:
  virtual ~IWrapperRegister() = default;
  virtual void Register() = 0;
};

class WrapperRegister final : public IWrapperRegister {
 public:
  void Register() override;
};

/// The same without the network.
class UpdateWrapperRegister final : public IWrapperRegister {
 public:
  void Register() override;
};

}  // namespace script
