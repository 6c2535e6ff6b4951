/*
 * Defines the special members where Capability is a complete type, as its vector needs.
 */
#include "local_service/hero_data.h"

#include "net/proto/player_messages.h"

namespace Game::LocalService {

HeroData::HeroData() = default;
HeroData::HeroData(const HeroData&) = default;
HeroData& HeroData::operator=(const HeroData&) = default;
HeroData::~HeroData() = default;

}  // namespace Game::LocalService
