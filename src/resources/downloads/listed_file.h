#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "resources/downloads/file_item.h"

namespace Game::Common {

/// A file as a list has it. Lists have tens of thousands, and most are only compared: an item is made for whoever asks
/// for one, and tells from then on.
class ListedFile {
 public:
  using Item = std::shared_ptr<FileItem>;

  explicit ListedFile(Item item) : item_(std::move(item)) {}
  /// Describes a file that is here, as a row of a client's list says. The texts must live as long as this.
  ListedFile(std::string_view crc, std::string_view version, EFileSysType fileType)
      : crc_(crc), version_(version), fileType_(fileType) {}

  std::string_view crc() const { return item_ ? item_->crc : crc_; }
  std::string_view version() const { return item_ ? item_->version : version_; }
  EFileSysType fileType() const { return item_ ? item_->fileType : fileType_; }
  std::uint32_t size() const { return item_ ? item_->size : size_; }
  int priority() const { return item_ ? item_->priority : 0; }
  void SetSize(std::uint32_t size) { (item_ ? item_->size : size_) = size; }

  /// Takes over another row; whoever has the item sees it change.
  void Update(const ListedFile& row);
  /// `name` is the file's.
  const Item& GetItem(std::string_view name);

  static Item MakeItem(std::string_view name);

 private:
  std::string_view crc_, version_;
  std::uint32_t size_ = 0;
  EFileSysType fileType_ = EFileSysType::ASSETBUNDLE;
  Item item_;
};

}  // namespace Game::Common
