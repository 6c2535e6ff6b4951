#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>

namespace PBProto {
enum class EFightActionType : std::int32_t;
struct Frame;
}  // namespace PBProto

namespace Game::LocalService {

/// Collects what happens during an update and sends it to the client as one fight report.
class CFightActionManager {
 public:
  CFightActionManager();
  ~CFightActionManager();
  /// That of the present fight.
  static CFightActionManager& GetInstance();

  /// The one way in which fights report. Parameters are numbers; they lose their fractions.
  template <class... Numbers>
  void AddAction(int attackerId, int targetId, PBProto::EFightActionType type, Numbers... parameters) {
    Add(attackerId, targetId, type, {static_cast<double>(parameters)...});
  }
  void UpdateFrame(float deltaTime);
  void Clear();

 private:
  void Add(int attackerId, int targetId, PBProto::EFightActionType type, std::initializer_list<double> parameters);

  std::unique_ptr<PBProto::Frame> frame_;
};

}  // namespace Game::LocalService
