/*
 * Keeps a row as plain views until somebody needs a shared item, then makes that item once and
 * sends later updates into it.
 */
#include "resources/downloads/listed_file.h"

#include "core/slab_memory.h"

namespace Game::Common {

void ListedFile::Update(const ListedFile& row) {
  if (!item_) {
    *this = row;
    return;
  }
  item_->Set(row.crc(), row.version(), row.priority(), row.size(), row.fileType());
  item_->status = LoaderStatus::Done;
}

const ListedFile::Item& ListedFile::GetItem(std::string_view name) {
  if (!item_) {
    const Item item = MakeItem(name);
    // Priority 0 is also what priority() tells while there is no item.
    item->Set(crc_, version_, 0, size_, fileType_);
    item->status = LoaderStatus::Done;
    item_ = item;
  }
  return item_;
}

/// They come and go by the thousand, and share their memory.
ListedFile::Item ListedFile::MakeItem(std::string_view name) {
  return std::allocate_shared<FileItem>(core::SlabAllocator<FileItem>(), std::string(name));
}

}  // namespace Game::Common
