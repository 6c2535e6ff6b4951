#pragma once

#include "ui/richtext/bracket/ex_ui_rich_records.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"

/// A run of text, a picture or a line end, with the records of the tags around it. A caret counts each 16-bit unit of a
/// text, but pictures, line ends and whole links as one.
class ExUIRichPiece {
 public:
  ExUIRichType mRichType = ExUIRichTypeNull;
  std::u16string mText;
  int mCharLength = 0;
  std::shared_ptr<ExUIRichFont> mFontInfo;
  std::shared_ptr<ExUIRichStyle> mStyleInfo;
  std::shared_ptr<ExUIRichEvent> mEventInfo;
  engine::Ptr<engine::UI::Font> mOtherFont;  // when neither style nor font tag names one
  int mWidth = 0, mHeight = 0;               // pixels

  std::u16string mImageSmybol;
  int mFrameInterval = 0;
  ExUIRichImageTypeSet mImageTypeSet = ImageTypeSet_Default;

  /// What is selected, and where that lies in the piece.
  struct Selection {
    int start = -1, count = 0;
    int offsetX = 0, width = 0;
  };
  const Selection& selection() const { return selection_; }

  void SetText(std::u16string_view text);
  int GetTextLen() const { return static_cast<int>(mText.size()); }
  /// Returns the unit there, 0 outside.
  char16_t GetChar(int nCharIndex) const;
  /// Whether it begins a new line.
  bool isBackUp() const { return mText.starts_with(u'\n'); }

  /// Null when there is none at all.
  engine::UI::Font* GetFont() const;
  /// Returns the size of the letters in that font.
  int SizeIn(const engine::UI::Font& font) const;
  /// Returns the width of some of its characters.
  int GetCharWidth(int nStartCharIndex, int nCharCount) const;
  /// Returns how many characters it could select.
  int SetSelect(int nSelCharStart, int nSelLength);
  void ClearSelect() { selection_ = {}; }
  /// Appends characters as text; a picture is a blank. Returns how many.
  int Copy(int nStartCharIndex, int nCharLength, std::u16string& strRetCopyTo, int nMaxCopyLen) const;

 private:
  Selection selection_;
};

/// One that the parser found.
class ExUIRichTextNodeEx : public ExUIRichPiece {
 public:
  ExUIRichRawInfo mRichRawInfo;
  ExUIAlign mAlgin = ExUIAlign_AtDefault;
  std::u16string mLocation;
  std::u16string mOpenTags;  // the letters of all around it, the outermost first

  void SetRichEvent(std::shared_ptr<ExUIRichEvent> richEvent);
  /// Pictures know their size; texts are measured.
  int GetWidth();
  int GetHeight() const;
};

/// One that a label has put on a line. A text that was wrapped is several.
class ExUIRichTextNode : public ExUIRichPiece {
 public:
  ExUIRichTextNode() = default;
  ExUIRichTextNode(const ExUIRichTextNode&) = delete;
  ~ExUIRichTextNode();

  int mTagSequenceID = 0;                     // the same for all that were one text
  int mLineInterval = 0;                      // between lines; its height has it as well
  int mRealImgWidth = 0, mRealImgHeight = 0;  // as the picture is seen
  int mOffsetX = 0;                           // in its line

  void SetRect(int nNodeWidth, int nNodeHeight, int nLineInterval);
  const ExUIRichRawRange& GetRawRange() const { return mRawRange_; }
  /// Sets where it came from. That text lives as long as any piece of it.
  void SetRawRange(ExUIRichRawRange rawRange);
  void ClearRawRange() { SetRawRange({}); }

  /// Null for the last one of its line.
  ExUIRichTextNode* next() const { return mLineNext_; }
  ExUIRichTextNode* previous() const { return mLinePrev_; }
  void LinkNextNode(ExUIRichTextNode& nextNode);

  /// Goes on by one step of its style's frames.
  void Activate();
  int frameIndex() const { return playing_.frameIndex; }

 private:
  ExUIRichRawRange mRawRange_;
  ExUIRichTextNode *mLinePrev_ = nullptr, *mLineNext_ = nullptr;
  ExUIRichStyle::Playing playing_;
};
