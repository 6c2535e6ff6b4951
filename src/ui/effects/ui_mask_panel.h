#pragma once

#include "ui/ui_panel_base.h"

/// A panel that only lies over others.
class UIMaskPanel final : public Game::Common::UIPanelBase {};
