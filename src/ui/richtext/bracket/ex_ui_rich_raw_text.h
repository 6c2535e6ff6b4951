#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A text as it was written, for the pieces that a label made of it. The last of them takes it along.
class ExUIRichRawTextNode {
 public:
  ExUIRichRawTextNode() = default;
  explicit ExUIRichRawTextNode(std::u16string_view text) : mRawText_(text) {}

  const std::u16string& GetText() const { return mRawText_; }
  int GetLength() const { return static_cast<int>(mRawText_.size()); }
  /// False outside of the text.
  bool Insert(int nInsetIndex, std::u16string_view textInsert);
  bool DeleteText(int nStartIndex, int nDelTextLen);

  void AddRef() { ++mRefCount_; }
  void ReleaseRef();
  int GetRefCount() const { return mRefCount_; }

 private:
  std::u16string mRawText_;
  int mRefCount_ = 0;
};

/// The texts that a label has shown one after the other since it was last empty.
class ExUIRichRawLineList {
 public:
  using Node = std::shared_ptr<ExUIRichRawTextNode>;

  // Each returns what it has added: null for an empty text.
  Node AddRawText(Node richRawLine);
  Node AddRawText(std::u16string_view text) { return AddRawText(Make(text)); }
  Node InsertHead(Node richRawLine);
  Node InsertHead(std::u16string_view text) { return InsertHead(Make(text)); }
  /// Null when the other one is not there. Without another one the list must be empty.
  Node InsertBefore(const Node& rawTextBefore, Node richRawLine) {
    return Insert(rawTextBefore, std::move(richRawLine), 0);
  }
  Node InsertAfter(const Node& rawTextAfter, Node richRawLine) {
    return Insert(rawTextAfter, std::move(richRawLine), 1);
  }
  Node InsertAfter(const Node& rawTextAfter, std::u16string_view text) { return InsertAfter(rawTextAfter, Make(text)); }
  void Free() { mRawLineList_.clear(); }
  int GetCount() const { return static_cast<int>(mRawLineList_.size()); }
  Node GetRawTextNode(int nRawIndex) const;

 private:
  static Node Make(std::u16string_view text) {
    return text.empty() ? nullptr : std::make_shared<ExUIRichRawTextNode>(text);
  }
  Node Insert(const Node& beside, Node added, std::ptrdiff_t behind);

  std::vector<Node> mRawLineList_;
};
