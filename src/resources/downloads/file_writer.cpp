/*
 * Takes disk work off the calling thread. Add and Save queue work under mutex_; Run takes it out,
 * unlocks, does the writing, and locks again to publish the outcome. Two locks are in play: mutex_
 * guards the queues of one writer, while `stores` is shared by all writers. The thread takes
 * `stores` only after letting go of mutex_, so that Add and PopResult need not wait for the disk.
 */
#include "resources/downloads/file_writer.h"

#include "common/log/game_debug_log.h"
#include "engine/files/file.h"

namespace Game::Common {
namespace {

std::mutex stores;  // held while the stores are used, or opened anew

}  // namespace

std::unique_lock<std::mutex> FileWriter::Pause() {
  return std::unique_lock(stores);
}

void FileWriter::Add(std::string name, std::string bytes, EFileSysType store) {
  const std::scoped_lock lock(mutex_);
  // There is one result per Add, in order, so a refused file still has to leave its false.
  if (isError_) return results_.push_back(false);
  files_.push_back({std::move(name), std::move(bytes), store});
  Begin();
}

std::optional<bool> FileWriter::PopResult() {
  const std::scoped_lock lock(mutex_);
  if (results_.empty()) return std::nullopt;
  const bool result = results_.front();
  results_.pop_front();
  return result;
}

int FileWriter::count() const {
  const std::scoped_lock lock(mutex_);
  return static_cast<int>(files_.size());
}
bool FileWriter::isError() const {
  const std::scoped_lock lock(mutex_);
  return isError_;
}

void FileWriter::Save(std::vector<SavedList> lists) {
  const std::scoped_lock lock(mutex_);
  lists_ = std::move(lists);
  Begin();
}

void FileWriter::FinishSaving() {
  std::unique_lock lock(mutex_);
  // saving_ covers the time in which Run has emptied lists_ but has not written them yet.
  changed_.wait(lock, [&] { return lists_.empty() && !saving_; });
}

/// Under the lock.
void FileWriter::Begin() {
  if (!thread_.joinable()) {
    closing_ = false;
    thread_ = std::thread([this] { Run(); });
    GameDebugLog::Log("Start Writer Thread.");
  }
  changed_.notify_all();
}

void FileWriter::Close() {
  {
    const std::scoped_lock lock(mutex_);
    files_.clear();
    closing_ = true;
  }
  changed_.notify_all();
  // Joined without the lock, which Run needs to finish. A later Add or Save then finds no joinable
  // thread and starts a new one.
  if (thread_.joinable()) thread_.join();
}

void FileWriter::Run() {
  std::unique_lock lock(mutex_);
  while (true) {
    changed_.wait(lock, [&] { return closing_ || !lists_.empty() || !files_.empty(); });
    // Looked at before files and before closing, so Close still gets its lists saved.
    if (!lists_.empty()) {
      const std::vector<SavedList> lists = std::exchange(lists_, {});
      saving_ = true;
      lock.unlock();
      SaveLists(lists);
      lock.lock();
      saving_ = false;
      changed_.notify_all();
    } else if (!files_.empty()) {
      const File file = std::move(files_.front());
      files_.pop_front();
      lock.unlock();
      const bool stored = [&] {
        const auto pause = Pause();
        return FileSystem::PutData(FileSystem::GetHashCode(file.name), file.bytes, file.store) == 0;
      }();
      lock.lock();
      results_.push_back(stored);
      if (!stored) {
        isError_ = true;
        // The files behind fail with it: if three wait, results_ receives four times false in all,
        // and PopResult stays in step with Add.
        results_.insert(results_.end(), files_.size(), false);
        files_.clear();
      }
    } else {
      return;  // closing
    }
  }
}

void FileWriter::SaveLists(const std::vector<SavedList>& lists) {
  const auto pause = Pause();
  for (const SavedList& list : lists) {
    if (const int failure = FileSystem::Flush(list.store); failure != 0) {
      GameDebugLog::LogError("FileWriter->Flush error:" + std::to_string(failure));
      continue;  // the old list stays: it names nothing that a power cut could take away
    }
    engine::Guard("saving " + list.path, [&] { engine::ReplaceFile(list.path, list.text); });
  }
}

}  // namespace Game::Common
