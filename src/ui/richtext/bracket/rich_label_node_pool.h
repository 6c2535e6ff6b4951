#pragma once

#include <vector>

#include "ui/richtext/bracket/ex_ui_rs.h"

/// Pieces that no label shows at present. Each label keeps its own for its next text, or all share one pool.
class RichLabelNodePool {
 public:
  static constexpr int kPreloaded = 20;           // made at once by a shared pool that is empty
  static constexpr std::size_t kMostKept = 1000;  // of each kind; others go

  /// Whether labels share one.
  static inline bool UseRichNodePool = false;
  static RichLabelNodePool& instance();

  /// Returns one that is ready to show something, at the origin of the parent.
  ExUIRSText& GetLabelNode(engine::SceneObject& parent);
  ExUIRSImage& GetSpriteNode(engine::SceneObject& parent);
  void AddLabel2Cache(ExUIRSText& rsText);
  void AddSprite2Cache(ExUIRSImage& rsSprite);

  /// Makes or destroys some until there are so many.
  void PreloadNode(int count);
  void PreloadLabelNode(int count);
  void PreloadSpriteNode(int count);
  std::size_t labelCount() const { return mLabelNodeList_.size(); }
  std::size_t spriteCount() const { return mSpriteNodeList_.size(); }

 private:
  template <class T>
  using List = std::vector<engine::Ptr<T>>;

  template <class T>
  T& Take(List<T>& list, engine::SceneObject& parent);
  template <class T>
  void Keep(List<T>& list, T& piece);
  template <class T>
  void Preload(List<T>& list, int count);
  engine::SceneObject& Home();

  List<ExUIRSText> mLabelNodeList_;
  List<ExUIRSImage> mSpriteNodeList_;
  engine::Ptr<engine::SceneObject> home_;  // of those that all share; hidden
  bool shared_ = false;
};
