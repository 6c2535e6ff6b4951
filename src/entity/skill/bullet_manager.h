#pragma once

#include <map>
#include <string>

#include "common/log/singleton.h"
#include "common/pools/pooled.h"

namespace engine {
class SceneObject;
}
namespace Game::LocalService {
enum class ESkillAttackType : int;
}
namespace Game::Logic::Skill {
class Bullet;
}

namespace Game::Logic::Entity {

class BulletEntity;
class BulletMoveCustomTrack;
class CharacterEntity;

enum class EBulletOrbitType : int {
  ORBIT_TYPE_NORMAL = 0,
  ORBIT_TYPE_TRACK = 1,
  ORBIT_TYPE_CUSTOM_TRACK = 2,
  ORBIT_TYPE_PING_PONG = 3,
};

/// The bullets that fly, by their ids.
class BulletManager final : public Common::Singleton<BulletManager> {
 public:
  /// Moves the object as the bullet's kind says, or along the curve of that name. An earlier bullet of the same id ends
  /// first.
  void AddBullet(engine::SceneObject& object, Common::Pooled<Skill::Bullet> bullet, const std::string& effectCurve);
  void DeleteBullet(int id);
  BulletEntity* GetBullet(int id) const;  // null when there is none
  std::size_t count() const { return bullets_.size(); }
  /// Takes them all away; nobody hears of it.
  void Clear();

  static EBulletOrbitType GetBulletOrbitType(LocalService::ESkillAttackType attackType,
                                             const CharacterEntity& character);

 protected:
  void UnInit() override { Clear(); }

 private:
  static BulletEntity& AddBulletOrbitType(engine::SceneObject& go, EBulletOrbitType orbitType,
                                          const std::string& effectCurveName);
  /// Loads a curve. Until it is there, the bullet flies straight.
  static void LoadEffectCureve(BulletMoveCustomTrack& mover, const std::string& effectCurveName);

  std::map<int, engine::Ptr<BulletEntity>> bullets_;
};

}  // namespace Game::Logic::Entity
