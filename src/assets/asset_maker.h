#pragma once

#include <memory>
#include <string_view>

#include "core/value.h"
#include "engine/object.h"

namespace assets {

class Archive;

/// Makes an asset of its text, as BuildArchives takes it down. `asset` has it before its components read their values,
/// which may refer to it.
void MakeAsset(const core::Value& text, Archive& archive, std::unique_ptr<engine::Object>& asset);
/// Makes what the text of that file describes on the spot, inside the asset that is being made. Throws BadText when it
/// is of no class of assets.
engine::Object& MakePart(const core::Value& text, std::string_view file, Archive& archive);

}  // namespace assets
