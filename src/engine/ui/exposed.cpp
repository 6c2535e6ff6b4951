#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text_mesh.h"
#include "engine/ui/texture_widget.h"
#include "engine/ui/tweens.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace engine::UI;
using engine::Component;

void ExposeSprites(lua_State* lua) {
  Class<engine::Texture>(lua, "Engine.Texture").Properties<&engine::Texture::width, &engine::Texture::height>();
  Class<Atlas>(lua, "Engine.UI.Atlas").Field<&Atlas::texture>("texture");
  Enumeration<UIBasicSprite::Type>(lua, "Engine.UI.UIBasicSprite.Type");
  Enumeration<UIBasicSprite::FillDirection>(lua, "Engine.UI.UIBasicSprite.FillDirection");
  Enumeration<UIBasicSprite::Flip>(lua, "Engine.UI.UIBasicSprite.Flip");
  Enumeration<UIBasicSprite::AdvancedType>(lua, "Engine.UI.UIBasicSprite.AdvancedType");
  Class<UIBasicSprite, Widget>(lua, "Engine.UI.UIBasicSprite")
      .Property<&UIBasicSprite::type, &UIBasicSprite::SetType>("type")
      .Property<&UIBasicSprite::flip, &UIBasicSprite::SetFlip>("flip")
      .Property<&UIBasicSprite::fillDirection, &UIBasicSprite::SetFillDirection>("fillDirection")
      .Property<&UIBasicSprite::fillAmount, &UIBasicSprite::SetFillAmount>("fillAmount")
      .Property<&UIBasicSprite::invert, &UIBasicSprite::SetInvert>("invert")
      .Properties<&UIBasicSprite::hasBorder, &UIBasicSprite::minWidth, &UIBasicSprite::minHeight>()
      .Fields<&UIBasicSprite::centerType, &UIBasicSprite::leftType, &UIBasicSprite::rightType,
              &UIBasicSprite::bottomType, &UIBasicSprite::topType>()
      .Fields<&UIBasicSprite::marginFixLeft, &UIBasicSprite::marginFixRight, &UIBasicSprite::marginFixTop,
              &UIBasicSprite::marginFixBottom>();
  Class<Sprite, UIBasicSprite>(lua, "Engine.UI.Sprite")
      .Property<&Sprite::atlas, &Sprite::SetAtlas>("atlas")
      .Property<&Sprite::spriteName, &Sprite::SetSpriteName>("spriteName")
      .Methods<&Sprite::CheckMarginFIxed>();
  Class<TextureWidget, UIBasicSprite>(lua, "Engine.UI.TextureWidget")
      .Method<&TextureWidget::SetMainTexture>("SetMainTexture")
      .Property<&TextureWidget::uvRect, &TextureWidget::SetUvRect>("uvRect")
      .Property<&TextureWidget::greyShader, &TextureWidget::SetGreyShader>("greyShader");
}

void ExposeTexts(lua_State* lua) {
  Class<Font>(lua, "Engine.UI.Font").Fields<&Font::name, &Font::defaultSize>();
  Class<TextMesh, Component>(lua, "Engine.UI.TextMesh")
      .Property<&TextMesh::text, &TextMesh::SetText>("text")
      .Property<&TextMesh::color, &TextMesh::SetColor>("color");
  Enumeration<Label::Effect>(lua, "Engine.UI.Label.Effect");
  Enumeration<Label::Overflow>(lua, "Engine.UI.Label.Overflow");
  Enumeration<Label::Alignment>(lua, "Engine.UI.Label.Alignment");
  Class<Label, Widget>(lua, "Engine.UI.Label")
      .Property<&Label::text, &Label::SetText>("text")
      .Property<&Label::font, &Label::SetFont>("font")
      .Property<&Label::fontSize, &Label::SetFontSize>("fontSize")
      .Property<&Label::overflow, &Label::SetOverflow>("overflow")
      .Property<&Label::maxWidth, &Label::SetMaxWidth>("maxWidth")
      .Property<&Label::alignment, &Label::SetAlignment>("alignment")
      .Property<&Label::maxLineCount, &Label::SetMaxLineCount>("maxLineCount")
      .Property<&Label::spacing, &Label::SetSpacing>("spacing")
      .Property<&Label::supportEncoding, &Label::SetSupportEncoding>("supportEncoding")
      .Property<&Label::effect, &Label::SetEffect>("effect")
      .Property<&Label::effectColor, &Label::SetEffectColor>("effectColor")
      .Property<&Label::effectDistance, &Label::SetEffectDistance>("effectDistance")
      .Property<&Label::printedSize>("printedSize")
      .Methods<&Label::SetGradient, &Label::SetFontType, &Label::CharacterIndexAt, &Label::UrlAtCharacterIndex,
               &Label::UrlAt>();
}

template <class Tween, class Value>
void ExposeTween(lua_State* lua, const char* name) {
  Class<Tween, Tweener>(lua, name)
      .template Field<&Tween::from>("from")
      .template Field<&Tween::to>("to")
      .template Method<Overload<Tween&(engine::SceneObject&, float, Value)>(&Tween::Begin)>("Begin");
}

void ExposeWidgetTweens(lua_State* lua) {
  Enumeration<Tweener::Style>(lua, "Engine.UI.Tweener.Style");
  Enumeration<Tweener::Method>(lua, "Engine.UI.Tweener.Method");
  Class<Tweener, Component>(lua, "Engine.UI.Tweener")
      .Fields<&Tweener::duration, &Tweener::delay, &Tweener::style, &Tweener::method, &Tweener::ignoreTimeScale,
              &Tweener::tweenGroup>()
      .Event<&Tweener::onFinished>("onFinished")
      .Methods<&Tweener::Play, &Tweener::PlayForward, &Tweener::PlayReverse, &Tweener::Toggle,
               &Tweener::ResetToBeginning, &Tweener::ClearOnFinished>()
      .Properties<&Tweener::tweenFactor>();
  ExposeTween<TweenPosition, engine::Vector3>(lua, "Engine.UI.TweenPosition");
  ExposeTween<TweenScale, engine::Vector3>(lua, "Engine.UI.TweenScale");
  ExposeTween<TweenRotation, engine::Vector3>(lua, "Engine.UI.TweenRotation");
  ExposeTween<TweenAlpha, float>(lua, "Engine.UI.TweenAlpha");
  ExposeTween<TweenColor, engine::Color>(lua, "Engine.UI.TweenColor");
  ExposeTween<TweenWidth, float>(lua, "Engine.UI.TweenWidth");
  ExposeTween<TweenHeight, float>(lua, "Engine.UI.TweenHeight");
  ExposeTween<TweenFill, float>(lua, "Engine.UI.TweenFill");
}

}  // namespace

void ExposeWidgets(lua_State* lua) {
  Class<Area, Component>(lua, "Engine.UI.Area")
      .Property<&Area::alpha, &Area::SetAlpha>("alpha")
      .Properties<&Area::finalAlpha>();
  Class<Root, Component>(lua, "Engine.UI.Root")
      .Fields<&Root::manualWidth, &Root::manualHeight, &Root::letterbox>()
      .Properties<&Root::current, &Root::size, &Root::pixelScale>();
  Enumeration<Panel::Clipping>(lua, "Engine.UI.Panel.Clipping");
  Class<Panel, Area>(lua, "Engine.UI.Panel")
      .Fields<&Panel::depth, &Panel::clipping, &Panel::clipSoftness>()
      .Property<&Panel::depthBase, &Panel::SetDepthBase>("depthBase")
      .Property<&Panel::baseClipRegion, &Panel::SetBaseClipRegion>("baseClipRegion")
      .Property<&Panel::clipOffset, &Panel::SetClipOffset>("clipOffset")
      .Properties<&Panel::finalClipRegion, &Panel::viewSize>()
      .Methods<&Panel::IsVisible>();
  Enumeration<Pivot>(lua, "Engine.UI.Pivot");
  Class<Widget, Area>(lua, "Engine.UI.Widget")
      .Property<&Widget::width, &Widget::SetWidth>("width")
      .Property<&Widget::height, &Widget::SetHeight>("height")
      .Property<&Widget::depth, &Widget::SetDepth>("depth")
      .Property<&Widget::pivot, &Widget::SetPivot>("pivot")
      .Property<&Widget::color, &Widget::SetColor>("color")
      .Property<&Widget::grey, &Widget::SetGrey>("grey")
      .Property<&Widget::drawRegion, &Widget::SetDrawRegion>("drawRegion")
      .Properties<&Widget::panel, &Widget::isAnchored, &Widget::visible>()
      .Methods<&Widget::UpdateAnchors, &Widget::ResetAnchors, &Widget::Move, &Widget::MarkAsChanged,
               &Widget::MakePixelPerfect>();
  ExposeSprites(lua);
  ExposeTexts(lua);
  ExposeWidgetTweens(lua);
}

}  // namespace script
