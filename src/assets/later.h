#pragma once

#include <functional>
#include <memory>

#include "engine/object.h"

namespace assets {

/// What comes in a later frame: `co_await engine::Until{[&] { return pending->isDone; }}`. A copy in place of the `&`
/// would be destroyed twice by g++ 12.
struct Pending : engine::Object {
  bool isDone = false;
  engine::Ptr<engine::Object> result;
};
/// Opens or loads in a later frame: Later([=] { return archive->Load(name); }). A frame takes only so many of them that
/// it stays smooth. It does not happen when nobody holds the result any more.
std::shared_ptr<Pending> Later(std::function<engine::Object*()> load);

}  // namespace assets
