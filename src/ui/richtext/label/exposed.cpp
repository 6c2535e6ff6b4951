/*
 * Binds the rich label, its assist and its click handler to a Lua state. ExposeRichLabel opens the
 * label's class once and passes it to ExposeLook and ExposeLayout, which add the properties,
 * before it adds the methods itself. The small functions at the top adapt members whose C++ form
 * does not suit scripts, such as a font of either kind or a shape that is drawn into.
 */
#include "common/objects/object_common.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/atlas.h"
#include "script/host/binding.h"
#include "script/host/own_list.h"
#include "ui/richtext/label/event_on_click.h"
#include "ui/richtext/label/new_ui_rich_label.h"
#include "ui/richtext/label/new_ui_rich_label_assist.h"

namespace script {
namespace {

using engine::Vector2;
using engine::Vector3;
using Game::Common::ObjectCommon;
using L = NewUIRichLabel;

// The corners are copied into a vector, so the list that is handed on does not follow later
// changes of the label.
constexpr auto kWorldCorners = [](const L& label) {
  const auto corners = label.worldCorners();
  return std::vector<Vector3>(corners.begin(), corners.end());
};

/// Scripts may set either kind of font.
constexpr auto kFont = [](const L& label) -> engine::Object* {
  // The bitmap font goes first; the typeface is given when there is none.
  if (L::Font* const font = label.bitmapFont()) return font;
  return label.trueTypeFont();
};
// The type of the object decides which setter runs. Null, or an object that is neither kind of
// font, ends in SetTrueTypeFont with null.
constexpr auto kSetFont = [](L& label, engine::Object* font) {
  if (auto* const bitmap = dynamic_cast<L::Font*>(font)) return label.SetBitmapFont(bitmap);
  label.SetTrueTypeFont(dynamic_cast<L::Typeface*>(font));
};
// Lets scripts pass the typeface that they hold, where the C++ function wants the font inside it.
constexpr auto kTypefaceChanged = [](L::Typeface& typeface) { L::OnRichLabelFontChanged(typeface.font()); };

// Nil where there is no link.
constexpr auto kEventAtPlace = [](const L& label, Vector3 world) { return OrNil(label.GetEventAtPosition(world)); };
// Shares its script name with the function above: a Vector3 is taken as a place in the world, a
// Vector2 as one in the label.
constexpr auto kEventAtPoint = [](const L& label, Vector2 local) { return OrNil(label.GetEventAtPosition(local)); };
constexpr auto kEventAtCharacter = [](const L& label, int index, const std::string& text) {
  return OrNil(label.GetEventAtCharacterIndex(index, text));
};

/// Adds what the label draws to a script's lists.
constexpr auto kFill = [](L& label, const OwnList<Vector3>& points, const OwnList<Vector2>& uvs,
                          const OwnList<engine::Color>& colors) {
  // The label draws into a shape of its own here, and the results are then appended, so what the
  // script's lists held before stays in front.
  engine::UI::Shape shape;
  label.OnFill(shape);
  for (const Vector3 point : shape.points) points.Add(point);
  for (const Vector2 uv : shape.uvs) uvs.Add(uv);
  for (const engine::Color32 color : shape.colors) {
    // Channels go from 0 to 255 here and from 0 to 1 in engine::Color: 51 becomes 0.2.
    const auto share = [](std::uint8_t channel) { return static_cast<float>(channel) / 255; };
    colors.Add({share(color.r), share(color.g), share(color.b), share(color.a)});
  }
};

// Takes the class by reference, so that these members join the registration that the caller has
// opened.
void ExposeLook(Class<L, engine::UI::Widget>& label) {
  // Pairs run the label's setter on assignment, while the Fields further down are bound as bare
  // members. The name ambigiousFont is a string that scripts have to match, spelling included.
  label.Property<&L::material, &L::SetMaterial>("material")
      .Property<&L::bitmapFont, &L::SetBitmapFont>("bitmapFont")
      .Property<&L::trueTypeFont, &L::SetTrueTypeFont>("trueTypeFont")
      .Property<kFont, kSetFont>("ambigiousFont")
      .Property<&L::fontSize, &L::SetFontSize>("fontSize")
      .Property<&L::fontStyle, &L::SetFontStyle>("fontStyle")
      .Property<&L::applyGradient, &L::SetApplyGradient>("applyGradient")
      .Property<&L::gradientTop, &L::SetGradientTop>("gradientTop")
      .Property<&L::gradientBottom, &L::SetGradientBottom>("gradientBottom")
      .Property<&L::effectStyle, &L::SetEffectStyle>("effectStyle")
      .Property<&L::effectColor, &L::SetEffectColor>("effectColor")
      .Property<&L::effectDistance, &L::SetEffectDistance>("effectDistance")
      .Fields<&L::symbolStyle, &L::symbolSize, &L::keepCrispWhenShrunk, &L::HasUIRoot>()
      .Properties<&L::defaultFontSize>();
}

void ExposeLayout(Class<L, engine::UI::Widget>& label) {
  // Entries with a getter alone, such as localSize and worldCorners, give scripts nothing to
  // assign through. The last one, drawnSides, is known to scripts as drawingDimensions.
  label.Property<&L::text, &L::SetText>("text")
      .Property<&L::spacingX, &L::SetSpacingX>("spacingX")
      .Property<&L::spacingY, &L::SetSpacingY>("spacingY")
      .Property<&L::supportWrapLine, &L::SetSupportWrapLine>("supportWrapLine")
      .Property<&L::supportEncoding, &L::SetSupportEncoding>("supportEncoding")
      .Property<&L::overflowMethod, &L::SetOverflowMethod>("overflowMethod")
      .Property<&L::multiLine, &L::SetMultiLine>("multiLine")
      .Property<&L::maxLineCount, &L::SetMaxLineCount>("maxLineCount")
      .Property<&L::RichLabelAssistDepth, &L::SetRichLabelAssistDepth>("RichLabelAssistDepth")
      .Fields<&L::key, &L::Value>()
      .Properties<&L::richLableAssist, &L::isAnchoredHorizontally, &L::isAnchoredVertically, &L::localCorners,
                  &L::localSize, &L::processedText, &L::printedSize, &L::showHight, &L::showWidth, &L::showLineCount>()
      .Property<kWorldCorners>("worldCorners")
      .Property<&L::drawnSides>("drawingDimensions");
}

}  // namespace

void ExposeRichLabel(lua_State* lua) {
  Class<engine::UI::Typeface>(lua, "Engine.UI.Typeface").Fields<&engine::UI::Typeface::name>();
  Class<NewUIRichLabelAssist, engine::UI::Widget>(lua, "NewUIRichLabelAssist")
      .Property<&NewUIRichLabelAssist::atlas, &NewUIRichLabelAssist::SetAtlas>("atlas")
      .Fields<&NewUIRichLabelAssist::FaceWidth, &NewUIRichLabelAssist::FaceHeight>();
  Enumeration<L::Overflow>(lua, "NewUIRichLabel.Overflow");
  Enumeration<L::Crispness>(lua, "NewUIRichLabel.Crispness");
  Enumeration<RichText::SymbolStyle>(lua, "RichText.SymbolStyle");
  Enumeration<RichText::FontStyle>(lua, "RichText.FontStyle");
  // Kept in a variable, unlike the other classes here, because two helpers and the calls below go
  // on adding to it.
  Class<L, engine::UI::Widget> label(lua, "NewUIRichLabel");
  ExposeLook(label);
  ExposeLayout(label);
  // Scripts know ProcessAnew as MarkAsChanged. The three forms of GetCharacterIndex share one name
  // and differ in their arguments: a Vector3, a Vector2 or two whole numbers.
  label.Method<&L::ProcessAnew>("MarkAsChanged")
      .Method<Overload<int(Vector3, std::string&) const>(&L::GetCharacterIndex),
              Overload<int(Vector2, std::string&) const>(&L::GetCharacterIndex),
              Overload<int(int, int) const>(&L::GetCharacterIndex)>("GetCharacterIndex")
      .Method<kEventAtPlace, kEventAtPoint>("GetEventAtPosition")
      .Method<kEventAtCharacter>("GetEventAtCharacterIndex")
      .Method<kFill>("OnFill")
      .Method<&L::OnRichLabelFontChanged, kTypefaceChanged>("OnRichLabelFontChanged")
      .Methods<&L::GetSides, &L::MakePixelPerfect, &L::AssumeNaturalSize, &L::CalculateOffsetToFit,
               &L::SetCurrentProgress, &L::SetCurrentPercent, &L::SetCurrentSelection, &L::Wrap, &L::UpdateRichText>();
  Class<EventOnClick, engine::Component>(lua, "EventOnClick").Event<&EventOnClick::onClick>("onClick");
  // The labels with angle brackets add their getters to this same script class, so the name here
  // has to differ from theirs.
  Class<ObjectCommon>(lua, "ObjectCommon").Method<&ObjectCommon::GetChildComponent<L>>("GetNewUIRichLabel");
}

}  // namespace script
