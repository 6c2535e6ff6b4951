/*
 * Registers the one-line game's components with the asset classes, and five of the manager's
 * methods as operations. The manager has a reader of its own, which fills the record first and
 * then parses each figure it refers to, logging what is wrong with the text.
 */
#include "assets/class.h"
#include "assets/text_asset.h"
#include "engine/animation/spline.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/ribbon.h"
#include "engine/physics/physics.h"
#include "engine/scene/operations.h"
#include "minigames/one_line/one_line_draw_graph.h"
#include "minigames/one_line/one_line_draw_manager.h"

namespace assets {
namespace {

using Game::Logic::OneLineDrawManager;

/// The figures that it names are read as well, so that the build refuses damaged ones.
void ReadManager(const core::Value& fields, OneLineDrawManager& manager, const Place& place) {
  ReadRecord(fields, manager, place);
  if (!Place::findLine) return;
  const core::Value* const names = fields.kind() == core::Value::Kind::Map ? fields.map().Find("figures") : nullptr;
  for (std::size_t i = 0; names && i < manager.figures.size(); ++i) {
    if (!manager.figures[i]) continue;
    // Figure and name are matched by position in their lists. A fault begins with its line, so the
    // log shows the file name, then the line, then the message.
    const std::string file = std::string(names->list()[i].text()) + ".json:";
    std::vector<std::string> faults;
    try {
      Game::Logic::OneLineLevel::Read(manager.figures[i]->text, faults);
    } catch (const std::exception& failure) {
      faults.push_back(std::string("1: ") + failure.what());
    }
    for (const std::string& fault : faults) engine::Log::Error(file + fault);
  }
}

}  // namespace

void DescribeOneLineGame() {
  using namespace Game::Logic;
  Classes::AddWith<OneLineDrawManager>(ReadManager);
  Classes::Add<OneLineDrawGraph, OneLineDrawVertex, OneLineDrawEdge>();
  using M = OneLineDrawManager;
  engine::Operations::Add<&M::GoBackStep, &M::ResetLevel, &M::ClearLevel, &M::PlayHint, &M::EndHint>();
}

}  // namespace assets
