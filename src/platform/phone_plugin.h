#pragma once

namespace Game::Common {

/// Stands in for the Java class that the game ships for device queries and copies out of the package: it answers what
/// this machine can tell, and really copies. PluginTool finds it from now on.
void InstallPhonePlugin();

}  // namespace Game::Common
