/*
 * Passes one request to the archives and hands the answer to everybody who waits, then goes back
 * to the pool.
 */
#include "resources/assets/asset_request.h"

#include "resources/assets/asset_bundle_manager.h"
#include "resources/assets/asset_manager.h"

namespace Game::Common {

void AssetRequest::Request() {
  AssetBundleManager::GetInstance().LoadAsync(assetPath, engine::Bind<&AssetRequest::OnLoad>(this),
                                              engine::Bind<&AssetRequest::OnProgress>(this),
                                              isSync || !AssetManager::SpreadsWork());
}

void AssetRequest::MoveTo(AssetRequest& other) {
  // They are appended in their old order, ahead of the caller whose request overtook this one.
  for (const auto& callback : onCompleteEvent.handlers()) other.onCompleteEvent.Add(callback);
  for (const auto& callback : onProgressEvent.handlers()) other.onProgressEvent.Add(callback);
  onCompleteEvent.Clear();
  onProgressEvent.Clear();
}

void AssetRequest::OnLoad(const std::string&, engine::Object* asset) {
  // The manager has to forget this request before anybody is called. Somebody who asks for the
  // same path again then gets a new one, and a reset does not release this one as well.
  AssetManager::GetInstance().Finish(*this);
  const engine::Ptr kept(asset);  // one of them may unload it
  for (const auto& callback : onCompleteEvent.handlers()) {
    engine::Guard("delivering an asset", [&] { callback(assetPath, kept.get()); });
  }
  Release();
}

void AssetRequest::OnRelease() {
  assetPath.clear();
  priority = EPriorityLevel::Low;
  isSync = true;
  onCompleteEvent.Clear();
  onProgressEvent.Clear();
}

}  // namespace Game::Common
