/*
 * Fills in and takes away what stands beside a hero: the level, the job icon and a loading marker.
 * Init takes the words and the hero from the config sheets, and ShowJob turns the job into one lit
 * icon. The marker is held in loadingObj, which also tells whether there is one, so creating and
 * destroying both go by that pointer.
 */
#include "showcase/hero_sub_script.h"

#include "common/utils.h"
#include "engine/scene/scene.h"
#include "script/config/hero_sheets.h"
#include "script/config/language_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {

void HeroSubScript::Init(int templateId, int level) {
  static constexpr int kLevelText = 100080;
  // Without this row both texts keep what they had, while the job below is still looked up.
  if (const auto words = script::FindRow<Config::ConfText>(kLevelText)) {
    const std::string text = Utils::Utils::FormatInternationalText(words->text()) + std::to_string(level);
    if (levelText) levelText->SetText(text);
    if (levelTextBlack) levelTextBlack->SetText(text);
  }
  if (const auto hero = script::FindRow<Config::ConfHero>(templateId)) ShowJob(hero->job());
}

// Jobs count from 0, so job 1 lights the second icon only, and -1 matches none and darkens the
// row.
void HeroSubScript::ShowJob(int job) {
  for (int i = 0; const auto& icon : jobIcons) {
    if (icon) icon->SetActive(i == job);
    ++i;
  }
}

void HeroSubScript::HideAllContents() {
  if (levelText) levelText->object().SetActive(false);
  if (levelTextBlack) levelTextBlack->object().SetActive(false);
  ShowJob(-1);
  DestroyLoading();
}

void HeroSubScript::ShowLoading(bool show) {
  if (loadingObj) loadingObj->SetActive(show);
}
void HeroSubScript::CreateLoding(const engine::SceneObject& original, engine::Vector3 pos, engine::Transform* parent) {
  if (loadingObj) return;
  loadingObj = &engine::Scene::Clone(original);
  loadingObj->name = "subScritLoading";
  if (parent) loadingObj->transform().SetParent(parent);
  // The place is set after the parent, since it is meant in the world.
  loadingObj->transform().SetPosition(pos);
  loadingObj->transform().localScale = engine::kOne * 0.4f;
}
void HeroSubScript::DestroyLoading() {
  if (loadingObj) loadingObj->Destroy();
  // An empty pointer lets CreateLoding make a new marker, and makes a second call here do nothing.
  loadingObj = nullptr;
}

void HeroSubScript::Dispose() {
  DestroyLoading();
  if (object().doomed()) return;
  object().SetActive(false);
  transform().SetParent(nullptr);
  object().Destroy();
}

}  // namespace Game::Common
