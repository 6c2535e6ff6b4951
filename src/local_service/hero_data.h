#pragma once

#include <vector>

namespace PBProto {
struct Capability;
}

namespace Game::LocalService {

/// A member of a formation on its way from the request to the fighter.
struct HeroData {
  HeroData();
  HeroData(const HeroData&);
  HeroData& operator=(const HeroData&);
  ~HeroData();

  int id = 0;  // the hero's
  int templateId = 0;
  int assistId = 0;  // the hero that it assists; 0: none
  int pos = 0;       // slot in the formation
  int entityId = 0;  // once the fighter exists
  int stage = 0;
  int level = 0;
  int signature_level = 0;
  int outfit_id = 0;
  std::vector<PBProto::Capability> capability;
};

}  // namespace Game::LocalService
