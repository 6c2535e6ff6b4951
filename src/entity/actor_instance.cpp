/*
 * Takes a view from InitInstance to Clear and decides when its model becomes active. Loading ends
 * in two steps: OnModelLoaded marks the model as there and registers for the clips, then
 * OnAllAnimationLoaded checks that nothing is missing, calls Show or Hide as isVisible_ says, and
 * tells those who wait. Show and AddLoadedCallBack register in the same way when they come too
 * early. The pet is loaded separately and belongs to the model that was there when it was asked
 * for.
 */
#include "entity/actor_instance.h"

#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "entity/view/animation_control.h"
#include "entity/view/effect_control.h"
#include "entity/view/role_pet.h"
#include "resources/assets/asset_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

// A view's life, and when it shows. What it plays is in view/actor_animations.cpp, its place and bones are in
// view/actor_bones.cpp.
namespace Game::Logic::Entity {
namespace {

using Common::AssetManager;
using Common::GameDebugLog;
using Common::GlobalDefine;

template <class T>
void Take(Common::Pooled<T>& control, ActorInstance& actor) {
  control = Common::TakePooled<T>();
  control->Init(&actor);
}

}  // namespace

ActorInstance::ActorInstance() = default;
ActorInstance::~ActorInstance() = default;

void ActorInstance::InitInstance(int templateId, bool isVisible, const std::vector<std::string>& forcePreloadAnimation,
                                 bool /*actorInstanceSys*/, Common::EPriorityLevel /*level*/, bool highQuality,
                                 bool useHDModel) {
  // PreparePet keeps a pet control that it finds, so one from an earlier use has to go first.
  ReleaseControls();
  isVisible_ = isVisible;
  templateId_ = templateId;
  // This and templateId_ must be set before PreparePet, which reads both.
  useHDModel_ = useHDModel;
  useHighQualityBindEffect_ = highQuality;
  Take(effectControl_, *this);
  Take(players_[Models].control, *this);
  PreparePet();
  LoadAnimation(forcePreloadAnimation);
}

void ActorInstance::PreparePet() {
  const auto row = script::FindRow<Config::ConfModel>(templateId_, false);
  const int declares = row ? row->is_pet_model() : 0;
  // A 1 gives the model a pet in any case, a 2 only in its HD form: with 2 and useHDModel_ false
  // there is none. A missing row counts as 0.
  havePet = declares == 1 || (declares == 2 && useHDModel_);
  auto& control = players_[Pets].control;
  if (!havePet || control) return;
  Take(control, *this);
  control->isPetControl = true;
}

void ActorInstance::Clear(bool /*cache*/) {
  // Done while the effect control, the model and the pet can still be reached; further down they
  // are let go.
  SimulateTimeScale(0);
  StopAnimation();
  for (FightObjectBehaviour* const model : {behaviour_.get(), petBehaviour()}) {
    if (!model) continue;
    model->SetRenderEnable(true);
    model->SetSpringBonesEnable(true);
    model->animationEventActions.clear();
  }
  ReleaseControls();
  ClearSubScript();
  SetNavMeshAgentEnabled(false);
  SetNavMeshObstacleEnabled(false);
  object().layer = Common::LayerDefine::DefaultLayer;

  entityId = 0;
  creatureType = Common::ECreatureType::Hero;
  poolType = Pool::EPoolType::NONE;
  templateId_ = 0;
  modelFolder_.clear();
  modelPathName_.clear();
  behaviour_ = nullptr;
  mAnimation = nullptr;
  mAnimator = nullptr;
  // ReleaseControls has dropped only the controls; this forgets the last requests too, so that the
  // next use does not inherit them.
  players_ = {};
  m_PreLoadAnimations.clear();
  m_OnResourceLoadCompleted.Clear();
  resourceState_ = EResourceState::NONE;
  animationSpeed_ = 1;
  isVisible_ = true;
  havePet = isCreateAvatar_ = isWaitAnimationLoadToShow = useHighQualityBindEffect_ = false;
  lastFrameOnOffMeshLink = false;
}

void ActorInstance::ReleaseControls() {
  effectControl_ = nullptr;
  for (Player& player : players_) player.control = nullptr;
}

void ActorInstance::OnUpdate() {
  for (const Player& player : players_) {
    if (player.control) player.control->OnUpdate(simulateTimeScale_);
  }
}

void ActorInstance::ClearSubScript() {
  // The member is emptied before Dispose runs, so a call that comes back here meanwhile finds
  // nothing to dispose of again.
  if (const auto badge = std::exchange(subScript, nullptr)) badge->Dispose();
}

// --- The model is there ---------------------------------------------------------------------------------------

bool ActorInstance::IsModelAndAnmationLoaded() const {
  const auto& control = players_[Models].control;
  // Without a control the answer is no, so a view that was cleared does not pass for loaded.
  return m_PreLoadAnimations.empty() && resourceState_ == EResourceState::SUCCEEDED && control &&
         control->IsAllAnimationLoaded();
}

void ActorInstance::OnModelLoaded() {
  // Has to come before AwaitAnimations: OnAllAnimationLoaded does nothing until the state is
  // SUCCEEDED.
  resourceState_ = EResourceState::SUCCEEDED;
  if (const auto& control = players_[Models].control) control->CarryOut();
  // The control can outlive a change of template to a model without a pet, hence the second test.
  if (const auto& control = players_[Pets].control; control && havePet) control->CarryOut();
  AwaitAnimations();
}

void ActorInstance::AwaitAnimations() {
  const auto& control = players_[Models].control;
  if (control) control->SetAllAnimationLoadedCallback(engine::Bind<&ActorInstance::OnAllAnimationLoaded>(this));
}
void ActorInstance::OnAllAnimationLoaded() {
  // The control speaks for its own clips only; the model may still be loading, or names may wait
  // in m_PreLoadAnimations. OnModelLoaded registers again later.
  if (!IsModelAndAnmationLoaded()) return;
  isVisible_ ? Show() : Hide();
  OnResourceLoadCompleted();
}

void ActorInstance::OnResourceLoadCompleted() {
  // The handlers are copied and the list is cleared before the first call, so that none runs
  // twice. If A and B wait and A adds C while all is loaded, C is called within A, and then B
  // follows.
  engine::Event<ActorInstance&> now;  // a handler may ask once more
  for (const LoadedCallBack& each : m_OnResourceLoadCompleted.handlers()) now.Add(each);
  m_OnResourceLoadCompleted.Clear();
  now(*this);
}

void ActorInstance::AddLoadedCallBack(LoadedCallBack callBack) {
  if (!callBack) return;
  m_OnResourceLoadCompleted.Add(std::move(callBack));
  // The new handler is in the list by now, so both ways lead through the same event, and others
  // that still wait are called with it.
  IsModelAndAnmationLoaded() ? OnResourceLoadCompleted() : AwaitAnimations();
}

// --- Whether it shows -----------------------------------------------------------------------------------------

void ActorInstance::Show() {
  isVisible_ = true;
  if (!actorObj_) {
    // Asks for the model just once, however often Show is called. The wish stays in isVisible_,
    // and OnAllAnimationLoaded comes back here when the model is there.
    if (!isCreateAvatar_) CreateAvatarObj();
    return;
  }
  const bool isLoaded = IsModelAndAnmationLoaded();
  actorObj_->SetActive(isLoaded);
  if (!isLoaded) {
    // The model stays inactive until its clips are there. The flag lets CheckShow try again, and
    // the callback leads back to Show.
    isWaitAnimationLoadToShow = true;
    AwaitAnimations();
  }
  for (const Player& player : players_) {
    if (player.control) player.control->UpdateCurAnimState();
  }
  if (isNeedFixAnimation) FixAnimation(true);
}
void ActorInstance::Hide() {
  // Remembered even without a model, so that one which finishes loading later stays hidden.
  isVisible_ = false;
  if (actorObj_) actorObj_->SetActive(false);
}
void ActorInstance::CheckShow() {
  // Reads and clears the flag at once: further calls do nothing until Show has to wait again.
  if (!std::exchange(isWaitAnimationLoadToShow, false)) return;
  if (actorObj_ && isVisible_) actorObj_->SetActive(IsModelAndAnmationLoaded());
}
bool ActorInstance::IsActive() const {
  return object().active() && actorObj_ && actorObj_->active();
}

void ActorInstance::SimulateTimeScale(float simulateTimeScale) {
  // Kept because OnUpdate passes it to the animation controls with each update, while effects,
  // model and pet are told right here.
  simulateTimeScale_ = simulateTimeScale;
  if (effectControl_) effectControl_->SimulateTimeScale(simulateTimeScale);
  if (behaviour_) behaviour_->SimulateTimeScale(simulateTimeScale);
  if (auto* const pet = petBehaviour()) pet->SimulateTimeScale(simulateTimeScale);
}

// --- The pet --------------------------------------------------------------------------------------------------

void ActorInstance::CreatePetObj(engine::Delegate<> onDone) {
  ClearPetObj();
  // Without a model there is nothing to attach a pet to, and `onDone` is not called; a model that
  // has no pet calls it at once.
  if (!actorObj_) return;
  const auto row = havePet ? script::FindRow<Config::ConfModel>(templateId_) : nullptr;
  if (!row) return onDone();
  const std::string path = modelFolder_ + GlobalDefine::PREFAB + row->pet_model_name();
  const auto add = [this, model = actorObj_, onDone](const std::string& assetPath, engine::Object* asset) {
    // Two missing pointers would compare equal, so the model must also still exist.
    if (!model || model != actorObj_) return;  // another one has taken its place
    engine::SceneObject* const made =
        Common::GameObjectEx::CreateInstance(dynamic_cast<engine::SceneObject*>(asset), assetPath);
    if (made) {
      made->SetActive(true);
      AttachChild(&model->transform(), &made->transform(), 1);
      petObj_ = made;
      pet_ = &made->GetOrAdd<RolePet>();
    } else {
      GameDebugLog::LogError("CreatePet error:not exist pet,modelID: " + std::to_string(templateId_));
    }
    // Reached without a pet as well: a failed one costs a log entry, and whoever waits for it goes
    // on.
    onDone();
  };
  // Bound to this view, while the test in `add` covers a view that lives on with another model.
  AssetManager::GetInstance().LoadAsync(path, Common::LoadComplete::While(this, add));
}

void ActorInstance::ClearPetObj() {
  if (petObj_) petObj_->Destroy();
  petObj_ = nullptr;
  pet_ = nullptr;
}

FightObjectBehaviour* ActorInstance::petBehaviour() const {
  // Null while the pet is absent or still loading, so callers have to test it.
  return pet_ ? pet_->FightBehaviour() : nullptr;
}
engine::Animation* ActorInstance::mAnimationPet() const {
  return petObj_ && pet_ ? pet_->Animation() : nullptr;
}

}  // namespace Game::Logic::Entity
