#pragma once

#include "rpc/answer.h"

namespace tools::messaging {

class Hub;
class Line;

/// Does what the quest asks.
com::zemo::proto::Answer Respond(Hub& hub, Line& line, const com::zemo::proto::Quest& quest);

}  // namespace tools::messaging
