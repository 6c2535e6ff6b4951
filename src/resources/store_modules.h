#pragma once

#include <memory>

namespace script {
class ModuleSource;
}

namespace Game::Common {

/// Scripts as the packed stores hold them.
std::unique_ptr<script::ModuleSource> StoreModules();

}  // namespace Game::Common
