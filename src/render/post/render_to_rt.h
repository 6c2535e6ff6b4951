#pragma once

#include "engine/scene/component.h"

/// Marks an object that is drawn into a texture.
class RenderToRT final : public engine::Component {};
