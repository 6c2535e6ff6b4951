#pragma once

#include "messaging/operations.h"

namespace Game::Logic::Chat {

/// The same page of history as scripts get it: the peer or group `id`, how many messages, where the next page begins,
/// from when, until when; then for each message its receiver, sender, type, number, text, attributes, time, and nil.
com::zemo::mirl::Request<core::List> ForScripts(com::zemo::mirl::Page page, com::zemo::mirl::MessageCategory where,
                                                std::int64_t id);

}  // namespace Game::Logic::Chat
