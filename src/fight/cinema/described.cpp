/*
 * Registers the cut-scene data, the opening scene's controller, the action types and the timeline
 * clip assets with the asset class list.
 */
#include "assets/class.h"
#include "engine/animation/animation.h"
#include "engine/graphics/video_player.h"
#include "fight/cinema/cinema_actions.h"
#include "fight/cinema/cinema_data.h"
#include "fight/cinema/start_cinema_controller.h"

namespace assets {

void DescribeCinema() {
  using namespace Game::Logic::Cinema;
  Classes::Add<CinemaData, StartCinemaController, BaseAction, LongDeadAction>();
  Classes::Add<TalkClipAsset, TimeScaleClipAsset, VibratorClipAsset>();
}

}  // namespace assets
