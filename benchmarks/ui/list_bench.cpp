#include <benchmark/benchmark.h>

#include "engine/scene/loop.h"
#include "engine/scene/scene.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/sprite.h"
#include "tests/support/packaged.h"
#include "ui/lists/ui_list_view.h"

/// A frame in which a list of 10,000 heroes scrolls by one, against moving the same widgets by hand: the panel, and the
/// uppermost card to the lower end with its new texts.
namespace {

using namespace engine;

constexpr int kHeroes = 10'000, kCards = 12, kHeight = 100;

void Show(const SceneObject& card, int hero) {
  const Transform& parts = card.transform();
  parts.Find("name")->object().Get<UI::Label>()->SetText("Hero " + std::to_string(hero));
  parts.Find("level")->object().Get<UI::Label>()->SetText(std::to_string(hero % 90 + 1));
  parts.Find("portrait")->object().Get<UI::Sprite>()->SetSpriteName(hero % 2 == 0 ? "hero_ulm" : "hero_brannor");
}
struct Card final : UIListItem {
  using UIListItem::OnInitItem;
  void OnInitItem() override { Show(object(), index()); }
};

struct Heroes {
  Heroes() {
    UI::Root& root = UI::Root::Make();
    view = &root.object().AddChild("view").Add<UI::Panel>();
    view->object().layer = root.object().layer;
    view->clipping = UI::Panel::Clipping::Hard;
    view->SetBaseClipRegion({0, -200, 400, 500});
    card = &view->object().AddChild("card");
    const auto picture = [&](const char* name, const char* sprite, Vector3 place, int width, int height) {
      SceneObject& part = card->AddChild(name);
      part.transform().localPosition = place;
      auto& widget = part.Add<UI::Sprite>();
      widget.SetAtlas(&atlas.Load<UI::Atlas>());
      widget.SetSpriteName(sprite);
      widget.SetWidth(width);
      widget.SetHeight(height);
      return &widget;
    };
    picture("frame", "card", {}, 400, 96)->SetType(UI::Sprite::Type::Sliced);
    picture("portrait", "hero_ulm", {-150, 0, 0}, 80, 80)->SetDepth(1);
    for (int i = 0; i < 4; ++i) picture("star", "star", {static_cast<float>(i) * 24, -20, 0}, 20, 20)->SetDepth(1);
    for (const char* name : {"name", "level"}) {
      SceneObject& part = card->AddChild(name);
      part.transform().localPosition = {name[0] == 'n' ? 0.0f : 150.0f, 20, 0};
      auto& label = part.Add<UI::Label>();
      label.SetFont(&font.Load<UI::Font>());
      label.SetDepth(2);
    }
  }
  ~Heroes() { Scene::Clear(); }

  void Scroll(int way) {
    view->transform().localPosition.y += static_cast<float>(way * kHeight);
    view->SetClipOffset(view->clipOffset() - Vector2{0, static_cast<float>(way * kHeight)});
  }

  const support::PackagedArchive atlas{"ui/atlas/toys"}, font{"ui/font/bold"};
  UI::Panel* view;
  SceneObject* card;
};

/// Down to the end and back again.
struct Way {
  int place = 0, step = 1;
  int Next() {
    if (place + step < 0 || place + step > kHeroes - kCards) step = -step;
    place += step;
    return step;
  }
};

void Ours(benchmark::State& state) {
  Heroes heroes;
  heroes.view->object().Add<UI::ScrollView>().movement = UI::ScrollView::Movement::Vertical;
  auto& list = heroes.view->object().Add<UIListView>();
  list.mPrefabTem = heroes.card;
  list.mItemParent = &heroes.view->transform();
  list.maxInstanceCount = kCards;
  list.AddItem<Card>(kHeroes, false);
  for (int i = 0; i < 3; ++i) Loop::Frame(0.01f);
  Way way;
  for (auto _ : state) {
    heroes.Scroll(way.Next());
    Loop::Frame(0.01f);
  }
}
BENCHMARK(Ours)->Name("scroll_10000_heroes_by_one/ours");

void ByHand(benchmark::State& state) {
  Heroes heroes;
  std::vector<SceneObject*> cards;
  const auto put = [](SceneObject& card, int hero) {
    card.transform().localPosition.y = static_cast<float>(-hero * kHeight);
    Show(card, hero);
  };
  for (int i = 0; i < kCards; ++i) {
    cards.push_back(&Scene::Clone(*heroes.card, &heroes.view->object()));
    put(*cards.back(), i);
  }
  heroes.card->SetActive(false);
  for (int i = 0; i < 3; ++i) Loop::Frame(0.01f);
  Way way;
  for (auto _ : state) {
    const int step = way.Next();
    heroes.Scroll(step);
    const int hero = step > 0 ? way.place + kCards - 1 : way.place;
    put(*cards[static_cast<std::size_t>(hero % kCards)], hero);
    Loop::Frame(0.01f);
  }
}
BENCHMARK(ByHand)->Name("scroll_10000_heroes_by_one/by_hand");

}  // namespace
