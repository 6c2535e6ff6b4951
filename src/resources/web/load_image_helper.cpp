/*
 * Starts a loading routine for each address that is not empty; its callback changes the widget
 * only while that address is still the latest.
 */
#include "resources/web/load_image_helper.h"

#include "common/time/game_coroutine.h"
#include "engine/ui/texture_widget.h"
#include "resources/web/load_image_manager.h"

namespace Game::Common {

void LoadImageHelper::LoadImage(const std::string& url) {
  if (url.empty()) return;
  // Set before the routine starts, because the callback compares against it.
  url_ = url;
  const auto show = [self = engine::Ptr(this), url](const LoadImageManager::Picture& picture) {
    if (self && self->url_ == url && self->rawImage) self->rawImage->SetMainTexture(picture.get());
  };
  GameCoroutine::GetInstance().StartRoutine(LoadImageManager::instance().LoadImage(url, show));
}

}  // namespace Game::Common
