/*
 * Copies a file or one zip entry, and reports how far it got and how it ended. The three
 * asynchronous methods turn away a missing source on the calling thread, wrap the caller's
 * callbacks and hand a job to Start, which runs it in the background and follows it with the end
 * or the error call, or with neither after Stopped. The wrapper decides where callbacks run: Shown
 * calls them on the worker and mirrors the share into progress_, Posted sends them to the main
 * queue. Within a job, Share adds up the bytes and breaks off by throwing Stopped.
 */
#include "resources/updates/thread_copy_file.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "core/value.h"
#include "engine/background.h"
#include "engine/files/file.h"
#include "engine/files/zip_reader.h"
#include "engine/main_queue.h"

namespace Game::Common {
namespace {

constexpr std::size_t kPiece = 4 << 20, kLargePiece = 8 << 20;

/// The program ends while something is copied.
struct Stopped {};

/// Counts what was written.
class Share {
 public:
  Share(std::uint64_t length, ThreadCopyFile::OnProgress tell, std::stop_token stop)
      : length_(length), tell_(std::move(tell)), stop_(std::move(stop)) {}
  // The stop request is looked at once per piece, so a copy breaks off between pieces. With a
  // length of 10 MiB, calls with 4, 4 and 2 MiB tell 0.4, 0.8 and 1.
  void Add(std::size_t size) {
    if (stop_.stop_requested()) throw Stopped();
    written_ += size;
    tell_(static_cast<float>(static_cast<double>(written_) / static_cast<double>(length_)));
  }

 private:
  std::uint64_t length_, written_ = 0;
  ThreadCopyFile::OnProgress tell_;
  std::stop_token stop_;
};

void Copy(const std::string& srcPath, const std::string& destPath, std::size_t pieceSize,
          const ThreadCopyFile::OnProgress& tell, const std::stop_token& stop) {
  Share share(std::filesystem::file_size(srcPath), tell, stop);
  engine::CopyFile(srcPath, destPath, pieceSize, [&](std::size_t size) { share.Add(size); });
}

void CopyFromZip(const std::string& zipFilePath, const std::string& fileName, const std::string& destPath,
                 const std::function<void(std::size_t)>& written) {
  const engine::ZipReader archive(zipFilePath);
  const std::optional<int> entry = archive.Find(fileName);
  // A folder is treated like an entry that is not found: nothing is written, and Start still
  // reports the end.
  if (!entry || archive.At(*entry).isFolder) return;
  engine::ReplaceFile(destPath, [&](engine::FileWriter& destination) {
    archive.Read(*entry, [&](std::string_view piece) {
      destination.Write(piece);
      written(piece.size());
    });
  });
}

struct Callbacks {
  ThreadCopyFile::OnProgress progress;
  ThreadCopyFile::OnEnd end;
  ThreadCopyFile::OnError error;
};

/// The same, with the state of the copy kept where it can be read.
Callbacks Shown(std::shared_ptr<std::atomic<float>> state, Callbacks callbacks) {
  // The state is set before each callback, so one that reads Progress sees the share it was given,
  // or -1 at the end. The caller's callbacks may be empty; these wrappers are not, which lets
  // Start and Share call them unchecked.
  return {.progress =
              [=](float share) {
                *state = share;
                if (callbacks.progress) callbacks.progress(share);
              },
          .end =
              [=] {
                *state = -1;
                if (callbacks.end) callbacks.end();
              },
          .error =
              [=](const std::string& reason) {
                *state = -1;
                if (callbacks.error) callbacks.error(reason);
              }};
}

/// The same, called on the main thread, and let go there: they may hold what belongs to it.
Callbacks Posted(Callbacks callbacks) {
  // The last holder may let go on the worker, so the deleter does not delete: it posts an empty
  // task that owns the callbacks, and they are destroyed when the main queue drops that task.
  const std::shared_ptr<Callbacks> held(new Callbacks(std::move(callbacks)), [](Callbacks* last) {
    engine::MainQueue::Post([owner = std::shared_ptr<Callbacks>(last)] {});
  });
  const auto post = [held](auto callback, auto... arguments) {
    // The task holds the set too, so the callbacks outlive the job until the last posted call has
    // run.
    engine::MainQueue::Post([=] {
      if ((*held).*callback) ((*held).*callback)(arguments...);
    });
  };
  return {.progress = [=](float share) { post(&Callbacks::progress, share); },
          .end = [=] { post(&Callbacks::end); },
          .error = [=](const std::string& reason) { post(&Callbacks::error, reason); }};
}

/// Runs `copy` in the background and tells how it ended.
void Start(const Callbacks& callbacks, std::function<void(const std::stop_token&)> copy) {
  engine::RunInBackground([=](const std::stop_token& stop) {
    try {
      copy(stop);
    } catch (const Stopped&) {
      // Stopped is no std::exception and needs this handler of its own. Neither the end nor the
      // error is told.
      return;
    } catch (const std::exception& failure) {
      return callbacks.error(failure.what());
    }
    // Stands outside the try block, so that an exception from the end callback is not reported as
    // a failed copy as well.
    callbacks.end();
  });
}

bool IsMissing(const std::string& path, const ThreadCopyFile::OnError& copyError) {
  if (std::filesystem::exists(path)) return false;
  if (copyError) copyError(path + " not exist.");
  return true;
}

}  // namespace

void ThreadCopyFile::CopyFile(const std::string& srcPath, const std::string& destPath, OnProgress copyProgress,
                              OnEnd copyEnd, OnError copyError) {
  if (IsMissing(srcPath, copyError)) return;
  // The job captures the shared state and copies of the paths, but not this object, so it does not
  // depend on the ThreadCopyFile staying alive.
  const Callbacks callbacks = Shown(progress_, {copyProgress, copyEnd, copyError});
  Start(callbacks, [=](const std::stop_token& stop) { Copy(srcPath, destPath, kPiece, callbacks.progress, stop); });
}

void ThreadCopyFile::AsyncCopyFileFromZip(const std::string& zipFilePath, const std::string& fileName,
                                          const std::string& destPath, OnProgress copyProgress, OnEnd copyEnd,
                                          OnError copyError) {
  if (IsMissing(zipFilePath, copyError)) return;
  const Callbacks callbacks = Shown(progress_, {copyProgress, copyEnd, copyError});
  Start(callbacks, [=](const std::stop_token& stop) {
    // Made inside the job, so that a failing file_size reaches the error callback and not the
    // caller. An archive of 10 MiB whose entry unpacks to 25 MiB ends at 2.5.
    Share share(std::filesystem::file_size(zipFilePath), callbacks.progress, stop);
    CopyFromZip(zipFilePath, fileName, destPath, [&](std::size_t size) { share.Add(size); });
  });
}

void ThreadCopyFile::CopyFileOnStandalone(const std::string& srcPath, const std::string& destPath,
                                          OnProgress copyProgress, OnEnd copyEnd, OnError copyError) {
  if (IsMissing(srcPath, copyError)) return;
  const Callbacks callbacks = Posted({copyProgress, copyEnd, copyError});
  Start(callbacks, [=](const std::stop_token& stop) {
    // Runs on the worker: the share is logged there, and only the callback goes to the main
    // thread.
    const auto tell = [&](float share) {
      engine::Log::Info("CopyFileOnStandaloneWindows Progress: " + core::Value(share).ToString());
      callbacks.progress(share);
    };
    Copy(srcPath, destPath, kLargePiece, tell, stop);
  });
}

void ThreadCopyFile::SyncCopyFileFromZip(const std::string& srcPath, const std::string& fileName,
                                         const std::string& destPath) {
  if (IsMissing(srcPath, GameDebugLog::LogError)) return;
  try {
    // Nobody follows the share here, so the sizes are dropped. There is no stop check either: the
    // copy runs until it is done or fails.
    CopyFromZip(srcPath, fileName, destPath, [](std::size_t) {});
  } catch (const std::exception& failure) {
    GameDebugLog::LogError(failure.what());
  }
}

}  // namespace Game::Common
