#pragma once

#include <memory>
#include <vector>

#include "ui/richtext/bracket/ex_ui_rich_text_nodes.h"

/// A line of a laid-out text. Characters are those of ExUIRichPiece, x in pixels from the left of the label's view.
class ExUIRichLineNode {
 public:
  using Node = std::shared_ptr<ExUIRichTextNode>;

  void AddRichNode(Node richNode);
  const std::vector<Node>& nodes() const { return mRichList_; }
  int GetRichCount() const { return static_cast<int>(mRichList_.size()); }
  Node GetRichNode(int nNodeIndex) const;
  Node GetHeadRichNode() const { return GetRichNode(0); }
  Node GetLastRichNode() const { return GetRichNode(GetRichCount() - 1); }
  int GetNodeIndex(const ExUIRichTextNode& richNode) const;  // -1: it is on another line
  bool hasNewLineNode() const;

  ExUIAlign GetVAlign() const { return mVAlign_; }
  ExUIAlign GetAlign() const { return mAlign_; }
  /// Sets both alignments. What is no alignment changes nothing.
  void SetAlign(ExUIAlign align);
  const std::u16string& location() const { return mLocation_; }
  void SetLocation(std::u16string_view locationName) { mLocation_ = locationName; }
  int GetWidth() const { return mWidth_; }
  int GetHeight() const { return mHeight_; }
  int GetCharLength() const { return mCharLength_; }
  int GetLength() const;
  int GetCharWidth(int nStartCharIndex, int nCharCount) const;

  /// Returns where the line begins. Without a width of the view, centred lines have their middle at 0, right ones their
  /// end.
  int GetOffsetX(int viewWidth) const;
  /// Returns the node there, or the nearest one; null on an empty line.
  Node GetRichNodeByX(int nLeftX, int viewWidth) const;
  /// Returns the nearest place between two characters, by x from the line's own begin.
  int GetCharIndexByX(int posX) const;
  /// Returns the node with that character, and which of its own that is; null and -1 without one.
  Node GetRichNode(int nCharIndex, int& nRetNodeCharIndex) const;
  /// Returns the node with that unit of the line's text.
  Node GetRichNodeByPos(int nPosIndex) const;
  bool HasBlankNode() const { return mHasBlankNode_; }
  /// Returns the first picture at or behind x that reaches into the line below; null without any.
  Node GetFirstBlankNode(int offsetX) const;

  /// Returns how many characters it could select.
  int SetSelect(int nStartCharIndex, int nCharLength);
  void ClearSelect();

 private:
  friend class ExUIRichLineList;

  std::vector<Node> mRichList_;
  ExUIAlign mVAlign_ = ExUIAlign_AtCenter, mAlign_ = ExUIAlign_AtDefault;
  std::u16string mLocation_;
  int mWidth_ = 0, mHeight_ = 0, mCharLength_ = 0;
  int mLineIndex_ = 0;
  bool mHasBlankNode_ = false;
};

/// The lines of a text from top to bottom, and where things are in them: by character, by x and y, and by the place in
/// the marked text.
class ExUIRichLineList {
 public:
  using Node = ExUIRichLineNode::Node;
  struct Place {
    ExUIRichLineNode* line = nullptr;
    int lineIndex = -1, charIndex = -1;  // the character counts from the begin of the line
  };

  /// Adds a line. The oldest one goes when there are too many.
  ExUIRichLineNode& AddLine();
  void DeleteHead();
  void Free() { mLineList_.clear(); }
  int GetMaxLineCount() const { return mMaxLineCount_; }  // 0: any number
  void SetMaxLineCount(int nMaxLineCount);
  int GetLineCount() const { return static_cast<int>(mLineList_.size()); }

  ExUIRichLineNode* GetLineNode(int nLineIndex) const;
  ExUIRichLineNode* GetLastLine() const { return GetLineNode(GetLineCount() - 1); }
  ExUIRichLineNode* GetPreLineNode(const ExUIRichLineNode& line) const { return GetLineNode(line.mLineIndex_ - 1); }
  ExUIRichLineNode* GetNextLineNode(const ExUIRichLineNode& line) const { return GetLineNode(line.mLineIndex_ + 1); }
  int GetLineIndex(const ExUIRichLineNode& showLine) const { return showLine.mLineIndex_; }
  int GetLineIndex(const ExUIRichTextNode& richNode) const;
  int GetLineIndex(int nShowCharIndex) const;
  ExUIRichLineNode* GetFirstLineNode(std::u16string_view locationName) const;
  int GetFirstLineIndex(std::u16string_view locationName) const;
  /// Returns the line at a distance from the top; the last one for all that lies below.
  ExUIRichLineNode* GetLineNodeByPos(int nY) const;

  int GetHeight(int nStartLineIndex, int nEndIndex) const;
  int GetHeight() const { return GetHeight(0, GetLineCount() - 1); }
  int GetCharLength(int nStartLineIndex, int nEndLineIndex) const;
  int GetCharLength() const { return GetCharLength(0, GetLineCount() - 1); }
  int GetLength() const;

  /// Returns where a character is shown. The end of a wrapped line is the begin of the next.
  Place GetShowLine(int nShowCharIndex) const;
  Node GetRichNodeAtCharIndex(int nCharIndex) const;
  /// Returns the node of a place that is counted in units of text within each line.
  Node GetShowNode(int nShowCharIndex) const;
  int GetCharIndexAtRawIndex(int nRawIndex) const;
  int GetRawIndexAtCharIndex(int nCharIndex) const;

  int SetSelect(int nStartCharIndex, int nCharLength);
  void ClearSelect();

 private:
  void Refresh();

  std::vector<std::unique_ptr<ExUIRichLineNode>> mLineList_;
  int mMaxLineCount_ = 0;
};
