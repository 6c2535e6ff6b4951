/*
 * Names the three connection states that a client can have.
 */
#pragma once

namespace com::zemo {

enum class ClientStatus { Closed, Connecting, Connected };

}  // namespace com::zemo
