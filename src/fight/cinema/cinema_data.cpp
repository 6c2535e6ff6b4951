/*
 * Runs a cut-scene's timelines as one: Play, Pause, Stop and Skip go to the directors gathered in
 * OnCreate, and what these report comes back as played, paused and stopped. While the root
 * director plays, the named scene objects are hidden; they return when it stops or the component
 * is destroyed. With a languageDirector_, a chain of callbacks loads its timeline, then the film,
 * and starts the timeline after videoPreloadTime_ seconds. A handler of stopped may destroy the
 * component, so its own work has to come before that event.
 */
#include "fight/cinema/cinema_data.h"

#include "common/common_utils.h"
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/settings/player_prefs_ex.h"
#include "common/time/timer_manager.h"
#include "core/parse.h"
#include "engine/animation/director.h"
#include "engine/audio/audio.h"
#include "engine/graphics/video_player.h"
#include "engine/scene/scene.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"

namespace Game::Logic::Cinema {

using Common::AssetManager;
using Common::GameDebugLog;
using engine::Director;
namespace Sound = Common::Sound;

namespace {

constexpr const char* kFilm = "Video/uncompressed_login_juqing";
const std::string kOnRootPlayed = "CinemaData->OnRootPlayed->";

std::string NamesBelowCharacterRoot() {
  const engine::SceneObject* const root = engine::Scene::Find("Character_Root");
  if (!root) return kOnRootPlayed + "Character_Root is null";
  std::string names = kOnRootPlayed + "RootChild->";
  for (std::size_t i = 0; i < root->transform().childCount(); ++i) {
    names += "子节点名字：" + root->transform().child(i).object().name + "----";
  }
  return names;
}

}  // namespace

void CinemaData::OnCreate() {
  // Comes before the loop that enables the directors, so a language director without a timeline
  // has lost its automatic start by then.
  if (languageDirector_) InitCGTimeLine();
  if (!director) director = object().Get<Director>();
  for (Director* const each : object().GetAllBelow<Director>(true)) {
    childDirectorList_.push_back(each);
    each->SetEnabled(true);
    each->played.Add(engine::Bind<&CinemaData::OnPlayed>(this));
    each->paused.Add(engine::Bind<&CinemaData::OnPaused>(this));
    each->stopped.Add(engine::Bind<&CinemaData::OnStopped>(this));
    FollowSettings(*each);
  }
  GameDebugLog::Log("CinemaData playOnCreate:" + core::BoolText(playOnCreate()));
  // A root that was playing before OnPlayed was bound has sent its event unheard, so its nodes are
  // hidden from here.
  if (director && director->isPlaying()) OnRootPlayed();
}

void CinemaData::OnDestroy() {
  CancelStart();
  // Objects hidden for the cut-scene belong to the rest of the scene and would stay inactive
  // without this.
  ShowHidden();
  stopped(*this);  // whoever waits for its end must not wait for ever
}

float CinemaData::currentTime() const {
  return director ? director->time : 0;
}
bool CinemaData::playOnCreate() const {
  return director && director->playAutomatically;
}

// Applies the player's sound settings to the tracks with a sound that bear one of the two names.
// With the default names, "Music" follows the BackgroundMusic switch and the music volume, "Sound"
// follows the UI switch and the sound volume, and a track called "Voice" is left alone.
void CinemaData::FollowSettings(Director& each) const {
  if (!each.timeline || !Sound::SoundManager::HasInstance()) return;
  const auto& sounds = Sound::SoundManager::GetInstance();
  for (auto& track : each.timeline->tracks) {
    const bool isMusic = track.name == musicTrackName_;
    if (!track.sound || (!isMusic && track.name != soundTrackName_)) continue;
    using enum Sound::ECustomSoundType;
    track.muted = !sounds.IsSoundTypeOpen(isMusic ? BackgroundMusic : UI);
    // A track without an object name plays on the director's own object. If a named child is not
    // found, the track keeps its mute setting but no volume is set.
    engine::Transform* const place = track.object.empty() ? &each.transform() : each.transform().Find(track.object);
    if (!place) continue;
    auto& source = place->object().GetOrAdd<engine::AudioSource>();
    source.volume = isMusic ? PlayerPrefsEx::musicVolume() : PlayerPrefsEx::soundVolume();
  }
}

// --- All timelines together --------------------------------------------------------------------------------------

template <class Call>
void CinemaData::ForEachDirector(Call&& call) {
  const auto directors = childDirectorList_;  // handlers may destroy this
  for (const auto& each : directors) {
    // A handler called for an earlier director may have destroyed this one.
    if (each) call(*each);
  }
}

void CinemaData::Play() {
  ForEachDirector([](Director& each) {
    GameDebugLog::Log("CinemaData->Play");
    each.Play();
  });
}
void CinemaData::Pause() {
  ForEachDirector([](Director& each) { each.Pause(); });
}
void CinemaData::Stop() {
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEUpdateCinemaText, {-1});
  ForEachDirector([](Director& each) { each.Stop(); });
}
void CinemaData::Skip(float time) {
  ForEachDirector([time](Director& each) { each.time = time; });
}

// Hides the nodes before the listeners hear of it. The event goes out for every director that
// starts, not just for the root.
void CinemaData::OnPlayed(Director& each) {
  GameDebugLog::Log("CinemaData->OnPlayed");
  if (&each == director.get()) OnRootPlayed();
  played(*this);
}
void CinemaData::OnPaused(Director&) {
  GameDebugLog::Log("CinemaData->OnPaused");
  paused(*this);
}
void CinemaData::OnStopped(Director& each) {
  GameDebugLog::Log("CinemaData->OnStopped");
  // Without a root director, each one counts as the root. Take a root and a second director with
  // timelines and a third without: the first two raise stopped, the third does not, and only the
  // root brings the hidden objects back.
  const bool isRoot = !director || &each == director.get();
  if (isRoot) ShowHidden();
  if (isRoot || each.timeline) stopped(*this);  // a film that cannot be had does not end the rest
}

// --- What is in the way ------------------------------------------------------------------------------------------

void CinemaData::OnRootPlayed() {
  if (hideNodeNames_.empty()) {
    GameDebugLog::Log(kOnRootPlayed + "hideNodeNames is null,timelineName: + " + director->object().name);
    return;
  }
  HideNodes(true);
}

void CinemaData::OnUpdate() {
  // Objects may enter the scene after the start, so the search is repeated on each update until at
  // least one has been found. It does not log, as the same lines would come again each time.
  if (!hideNodeNames_.empty() && hideObjes_.empty() && director && director->isPlaying()) HideNodes(false);
}

void CinemaData::HideNodes(bool log) {
  for (const std::string& name : hideNodeNames_) {
    if (engine::SceneObject* const found = engine::Scene::Find(name)) {
      found->SetActive(false);
      hideObjes_.push_back(found);
    } else if (log) {
      GameDebugLog::Log(kOnRootPlayed + name + " is null");
      GameDebugLog::Log(NamesBelowCharacterRoot());
    }
  }
}

void CinemaData::ShowHidden() {
  // The list is emptied first, so a later call, such as the one from OnDestroy after a normal
  // stop, finds nothing to do.
  for (const auto& hidden : std::exchange(hideObjes_, {})) {
    if (hidden) hidden->SetActive(true);
  }
}

// --- The film ----------------------------------------------------------------------------------------------------

void CinemaData::InitCGTimeLine() {
  // The player must not start by itself; OnVideoPlayerPrepareCompleted starts it once the clip is
  // ready.
  if (videoPlayer_) videoPlayer_->playOnAwake = false;
  const std::string path = Common::CommonUtils::GetKaiChangVideoPath(PlayerPrefsEx::language());
  if (path.empty()) return;
  if (!languageDirector_->timeline) languageDirector_->playAutomatically = false;  // it waits for that
  AssetManager::GetInstance().LoadAsync(path, engine::Bind<&CinemaData::OnTimelineLoaded>(this));
}

void CinemaData::OnTimelineLoaded(const std::string&, engine::Object* asset) {
  if (!languageDirector_) return;
  // An asset that is missing or of another type leaves the timeline null, yet the film is still
  // loaded. OnStopped then ignores this director unless it is the root.
  languageDirector_->timeline = dynamic_cast<engine::Timeline*>(asset);
  AssetManager::GetInstance().LoadAsync(kFilm, engine::Bind<&CinemaData::OnVideoLoaded>(this), nullptr,
                                        Common::EPriorityLevel::Urgent);
}

void CinemaData::OnVideoLoaded(const std::string&, engine::Object* asset) {
  auto* const clip = dynamic_cast<engine::VideoClip*>(asset);
  if (videoPlayer_ && clip) {
    videoPlayer_->Stop();
    videoPlayer_->clip = clip;
    videoPlayer_->targetCamera = videoCamera_;
    videoPlayer_->prepareCompleted.Add(engine::Bind<&CinemaData::OnVideoPlayerPrepareCompleted>(this));
    videoPlayer_->Prepare();
  } else {
    GameDebugLog::LogError("Loading video error");
  }
  // The timeline starts even if the film could not be loaded. The delay counts from here and not
  // from the end of the preparation: with 1.5 the timeline starts 1.5 seconds later, with 0 or
  // less at once.
  if (videoPreloadTime_ <= 0) return OnPlayVideo();
  CancelStart();
  start_ = Common::TimerManager::GetInstance().AddTimerTask(videoPreloadTime_, videoPreloadTime_, {}, {},
                                                            [self = engine::Ptr<CinemaData>(this)](const core::Value&) {
                                                              if (self) self->OnPlayVideo();
                                                            });
}
void CinemaData::OnVideoPlayerPrepareCompleted(engine::VideoPlayer& player) {
  player.Play();
}
void CinemaData::OnPlayVideo() {
  if (languageDirector_) languageDirector_->Play();
  // Removes the timer task that led here, so that it cannot start the timeline a second time.
  CancelStart();
}
void CinemaData::CancelStart() {
  // Find allows for a timer manager that has already gone when OnDestroy calls this.
  if (auto* const timers = Common::TimerManager::Find(); timers && start_) timers->RemoveTimerTask(start_.get());
  start_ = nullptr;
}

}  // namespace Game::Logic::Cinema
