#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/object.h"

namespace assets {

/// A file as it is: credits, lists, data.
class TextAsset final : public engine::Object {
 public:
  explicit TextAsset(std::string_view bytes) : text(bytes) {}
  static std::unique_ptr<TextAsset> FromFile(std::string_view bytes) { return std::make_unique<TextAsset>(bytes); }

  const std::string text;
};

}  // namespace assets
