/*
 * Carries one load from its source to those who wait. Init records what to load, LoadAsync starts
 * an operation chosen by the loader type, and once isDone reports true, Deliver passes the result
 * on. Whoever holds operation_ answers for the result: Deliver gives it up before calling anyone,
 * and OnRelease unloads an archive that is still there.
 */
#include "resources/assets/loader.h"

#include <algorithm>

#include "assets/archive.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/time/game_coroutine.h"
#include "core/enum_names.h"
#include "engine/web/web_request.h"
#include "resources/assets/resource_load_version.h"
#include "resources/downloads/auto_load_manager.h"

namespace Game::Common {
namespace {

using assets::Pending;

std::shared_ptr<Pending> FromStore(const std::string& path) {
  auto operation = FileSystem::LoadFromFileAsync(path);
  if (!operation) {
    const auto item = AutoLoadManager::GetInstance().GetFileItem(path);
    GameDebugLog::LogWarning("[ABLoader->LoadAsync] " + path + " not exist");
    GameDebugLog::LogWarning(path + " not exist. type:" + core::EnumName(FileSystem::GetFileSysType(path)) +
                             ", itemType:" + (item ? core::EnumName(item->fileType) : ""));
  }
  return operation;
}

// Address and operation are taken by value, because the routine outlives the call that starts it.
engine::Routine Fetch(std::string address, std::shared_ptr<Pending> operation) {
  engine::WebRequest request({.address = std::move(address)});
  request.Send();
  co_await engine::Until{[&] { return request.isDone(); }};
  // A failed request leaves the result null but still counts as done, so the waiting loader goes
  // on.
  if (request.error().empty()) operation->result = assets::Archive::Open(request.bytes());
  operation->isDone = true;
}
std::shared_ptr<Pending> FromWeb(const std::string& path) {
  auto operation = std::make_shared<Pending>();
  GameCoroutine::GetInstance().StartRoutine(
      Fetch(GlobalDefine::GetWebGLAssetBundleRootPath() + "/assetbundle/" + path, operation));
  return operation;
}

std::shared_ptr<Pending> Begin(ELoaderType type, const std::string& path) {
  switch (type) {
    case ELoaderType::RES:
      return ResourceLoadVersion::LoadAsync(path);
    case ELoaderType::WEB:
      return FromWeb(path);
    // AB and NONE both end up here.
    default:
      return FromStore(path);
  }
}

}  // namespace

void Loader::Init(ELoaderType type, const std::string& assetPath, bool isSync) {
  type_ = type;
  assetPath_ = assetPath;
  isSync_ = isSync;
  status_ = LoaderStatus::Waiting;
}

void Loader::LoadAsync() {
  status_ = LoaderStatus::Loading;
  operation_ = Begin(type_, assetPath_);
  if (!operation_) operation_ = assets::Later([] { return nullptr; });
}

bool Loader::isDone() const {
  return operation_ && operation_->isDone;
}

void Loader::Deliver() {
  const auto waiting = completeHandler_.handlers();
  // With no live handler, which includes an empty list, the operation stays in place so that
  // OnRelease can still unload its archive.
  if (std::ranges::all_of(waiting, [](const auto& callback) { return callback.gone(); })) return;
  const auto operation = std::exchange(operation_, nullptr);
  status_ = LoaderStatus::Done;
  completeHandler_(assetPath_, operation->result.get());
}

void Loader::OnRelease() {
  const auto operation = std::exchange(operation_, nullptr);
  // The cast leaves packaged assets alone, since their result is no archive, and an unfinished
  // load has no result yet.
  if (auto* const archive = operation ? dynamic_cast<assets::Archive*>(operation->result.get()) : nullptr) {
    archive->Unload(true);
  }
  assetPath_.clear();
  completeHandler_.Clear();
  status_ = LoaderStatus::None;
}

}  // namespace Game::Common
