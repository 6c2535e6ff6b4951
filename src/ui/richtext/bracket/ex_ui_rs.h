#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/ui/label.h"
#include "engine/ui/touch_handler.h"
#include "ui/richtext/bracket/ex_ui_rich_text_nodes.h"
#include "ui/richtext/bracket/ui_ex_frame_a_sprite.h"

class ExUIRichLabel;
struct ExUIFont;
struct ExUIRichFontStyle;

enum RSType : int { RSType_Text, RSType_Image };

/// Shows one piece of a marked text: a run of text or a picture, each on an object of its own below the label. All
/// pieces of a link are pressed together.
class ExUIRSBase : public engine::Component, public engine::UI::TouchHandler {
 public:
  using Node = std::shared_ptr<ExUIRichTextNode>;

  /// Shows a piece. What is clickable gets a collider, and lies one deeper.
  void Show(ExUIRichLabel& label, Node node);
  const Node& richNode() const { return mRichNode_; }
  virtual RSType GetRSType() const = 0;
  /// Hides it until it shows another piece.
  virtual void Clear();
  virtual void SetAlpha(float alpha) = 0;
  virtual void UpdateDepth() = 0;

  void OnPress(bool pressed) override;
  void OnHover(bool over) override;
  void OnClick() override;

 protected:
  virtual void OnRichNodeChange() = 0;
  virtual void OnMouseDown() {}
  virtual void OnMouseUp() {}
  virtual void SetHover(bool /*isHover*/) {}
  ExUIRichLabel* label() const { return mRichLabel_.get(); }
  int Depth(int base) const { return base + clickable_; }

 private:
  void SetBoxCollider();
  template <class Call>
  void TellAllOfLink(Call&& call);

  engine::Ptr<ExUIRichLabel> mRichLabel_;
  Node mRichNode_;
  bool clickable_ = false;
};

class ExUIRSText final : public ExUIRSBase {
 public:
  RSType GetRSType() const override { return RSType_Text; }
  void Clear() override;
  void SetAlpha(float alpha) override { widget().SetAlpha(alpha); }
  void UpdateDepth() override;
  engine::UI::Label& widget() const { return *(widget_ ? widget_ : widget_ = &object().GetOrAdd<engine::UI::Label>()); }
  /// Shows the next step of a style with several frames.
  void PlayFrames();

 protected:
  void OnRichNodeChange() override;
  void OnMouseDown() override;
  void OnMouseUp() override;
  void SetHover(bool isHover) override;

 private:
  void Apply(ExUIFont* look);
  void Restore();
  void SetColor(engine::Color color);
  void WriteText(bool underlined);

  mutable engine::Ptr<engine::UI::Label> widget_;
  ExUIRichFontStyle* frame_ = nullptr;  // of the node's style
  ExUIFont* look_ = nullptr;            // that of the frame which is shown
  std::optional<float> alpha_;          // none: the label's
  int frameIndex_ = 0, steps_ = 0;
  bool mIsPressed_ = false, mIsHover_ = false;
};

/// Counts the physics' steps for a text whose style has several frames.
class ExUIRSFrames final : public engine::Component {
 public:
  void OnFixedUpdate() override { object().GetOrAdd<ExUIRSText>().PlayFrames(); }
};

class ExUIRSImage final : public ExUIRSBase {
 public:
  /// Finds the pictures of a symbol: at once, or else later, when it calls `complete` and is asked again. A hook, as
  /// ExUIRichCommon::GetFont is.
  using Frames = std::vector<UIExFrameASprite::FASprite>;
  static inline std::function<void(const std::string& symbol, Frames& frames, UIExFrameASprite& sprite,
                                   std::function<void()> complete)>
      GetSpriteHandler;

  RSType GetRSType() const override { return RSType_Image; }
  void Clear() override;
  void SetAlpha(float alpha) override { widget().SetAlpha(alpha); }
  void UpdateDepth() override;
  UIExFrameASprite& widget() const { return *(widget_ ? widget_ : widget_ = &object().GetOrAdd<UIExFrameASprite>()); }
  /// Shows a disc of each picture.
  void SetImageClipCircle();

 protected:
  void OnRichNodeChange() override;

 private:
  void FindFrames(std::function<void()> complete);

  mutable engine::Ptr<UIExFrameASprite> widget_;
};
