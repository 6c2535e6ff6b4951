#pragma once

namespace Game::Common {

/// Makes what all panels lie below, unless it is there: with the camera that draws them, the touches, and the watch
/// over the size of the screen. It survives scene loads.
void MakeInterfaceRoot();

}  // namespace Game::Common
