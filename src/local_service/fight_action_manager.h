#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>

#include "common/log/singleton.h"

namespace PBProto {
enum class EFightActionType : std::int32_t;
struct Frame;
}  // namespace PBProto

namespace Game::LocalService {

/// Collects what happens during an update and sends it to the client as one fight report.
class CFightActionManager : public Common::Singleton<CFightActionManager>, public Common::ITickFrame {
 public:
  CFightActionManager();
  ~CFightActionManager() override;

  /// The one way in which fights report. Parameters are numbers; they lose their fractions.
  template <class... Numbers>
  void AddAction(int attackerId, int targetId, PBProto::EFightActionType type, Numbers... parameters) {
    Add(attackerId, targetId, type, {static_cast<double>(parameters)...});
  }
  void UpdateFrame(float deltaTime) override;
  void Clear();

 private:
  void Add(int attackerId, int targetId, PBProto::EFightActionType type, std::initializer_list<double> parameters);

  std::unique_ptr<PBProto::Frame> frame_;
};

template <class... Numbers>
void Report(int attackerId, int targetId, PBProto::EFightActionType type, Numbers... parameters) {
  CFightActionManager::GetInstance().AddAction(attackerId, targetId, type, parameters...);
}

}  // namespace Game::LocalService
