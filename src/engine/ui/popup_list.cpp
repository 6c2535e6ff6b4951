#include "engine/ui/popup_list.h"

#include "engine/physics/box_collider.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/panel.h"

namespace engine::UI {
namespace {

constexpr const char* kListName = "Drop-down List";

}  // namespace

/// The copy of one that is open begins closed.
void PopupList::OnCreate() {
  if (const Transform* const list = transform().Find(kListName)) list->object().Destroy();
}
void PopupList::OnStart() {
  if (label) label->SetText(value_);
}
void PopupList::SetValue(std::string value) {
  if (value == value_) return;
  value_ = std::move(value);
  if (label) label->SetText(value_);
  PopupList* const outer = std::exchange(current_, this);
  onChange();
  current_ = outer;
}

void PopupList::OnClick() {
  if (isOpen()) return Close();
  Show();
}
/// Whatever else is pressed closes it; its items do so by their click.
void PopupList::OnSelect(bool selected) {
  if (!selected) Close();
}
void PopupList::Close() {
  if (const Ptr<SceneObject> list = std::exchange(list_, nullptr)) list->Destroy();
}

void PopupList::Show() {
  const Widget* const own = object().Get<Widget>();
  const Panel* const around = object().GetInParents<Panel>();
  if (items.empty() || isOpen() || !own || !around) return;
  const Vector4 at = own->sides();
  const float line = static_cast<float>(fontSize) * (font ? font->line().height : 1.2f) + padding.y;
  const float height = line * static_cast<float>(items.size()) + padding.y;
  const float below = around->transform().ToLocal(transform().ToWorld({0, at.y - height, 0})).y;
  const bool up = position == Position::Above || (position == Position::Auto && below < around->sides().y);

  SceneObject& list = object().AddChild(kListName);
  list_ = &list;
  list.layer = object().layer;
  list.Add<Panel>().depth = around->depth + 1000;  // before all other panels
  const float top = up ? at.w + height : at.y;
  Sprite& background = list.AddChild("background").Add<Sprite>();
  background.object().layer = object().layer;
  background.SetAtlas(atlas);
  background.SetSpriteName(backgroundSprite);
  background.SetType(UIBasicSprite::Type::Sliced);
  background.SetColor(backgroundColor);
  background.SetWidth(static_cast<int>(at.z - at.x));
  background.SetHeight(static_cast<int>(height));
  background.transform().localPosition = {(at.x + at.z) / 2, top - height / 2, 0};
  for (std::size_t i = 0; i < items.size(); ++i) {
    const float y = top - padding.y / 2 - static_cast<float>(i) * line;
    AddItem(items[i], {at.x, y - line, at.z, y});
  }
}

void PopupList::AddItem(const std::string& item, Vector4 sides) {
  SceneObject& row = list_->AddChild(item);
  row.layer = object().layer;
  row.transform().localPosition = {(sides.x + sides.z) / 2, (sides.y + sides.w) / 2, 0};
  Sprite& highlight = row.Add<Sprite>();
  highlight.SetAtlas(atlas);
  highlight.SetSpriteName(highlightSprite);
  highlight.SetType(UIBasicSprite::Type::Sliced);
  highlight.SetColor(highlightColor);
  highlight.SetDepth(1);
  highlight.SetWidth(static_cast<int>(sides.z - sides.x));
  highlight.SetHeight(static_cast<int>(sides.w - sides.y));
  highlight.SetDrawRegion(item == value_ ? Vector4{0, 0, 1, 1} : Vector4());
  row.Add<BoxCollider>();

  SceneObject& text = list_->AddChild("label");  // not below the highlight, which would fade it
  text.layer = object().layer;
  Label& shown = text.Add<Label>();
  shown.SetPivot(Pivot::Left);
  shown.transform().localPosition = {sides.x + padding.x, (sides.y + sides.w) / 2, 0};
  shown.SetDepth(2);
  shown.SetFont(font);
  shown.SetFontSize(fontSize);
  shown.SetColor(textColor);
  shown.SetText(item);

  EventListener& listener = EventListener::Get(row);
  listener.onHover.Add(Event<SceneObject&, bool>::Handler::While(
      this, [this, item, highlight = Ptr<Sprite>(&highlight)](SceneObject&, bool over) {
        if (highlight) highlight->SetDrawRegion(over || item == value_ ? Vector4{0, 0, 1, 1} : Vector4());
      }));
  listener.onPress.Add(Event<SceneObject&, bool>::Handler::While(this, [this, item](SceneObject&, bool pressed) {
    if (pressed) SetValue(item);
  }));
}

}  // namespace engine::UI
