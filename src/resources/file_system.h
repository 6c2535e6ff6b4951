#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace assets {
class Archive;
struct Pending;
}  // namespace assets

namespace Game::Common {

/// The kinds of packed stores.
enum class EFileSysType : int {
  INVALID = -1,
  ASSETBUNDLE = 0,  // asset archives of the package
  SCRIPT = 1,       // scripts and data modules of the package, patched by updates
  UPDATE = 2,       // what scripts are read from while the client updates itself
  DOWNLOAD = 3,     // files downloaded on demand
  OLDRES = 4,       // the resources of an older client
};

/// The client's packed stores, one of each kind. Any thread may call; reads wait neither for writes nor for flushes.
/// Operations that return a number return 0 when they succeed, and log what went wrong otherwise.
class FileSystem {
 public:
  static inline std::string DATA_NAME = "data", INDEX_NAME = "index", FRAGMENT_NAME = "fragment";
  /// The store from which scripts are read.
  static inline EFileSysType FileSysType = EFileSysType::SCRIPT;

  /// Returns the number under which PutData stores what is read by this name.
  static int GetHashCode(const std::string& name);

  /// Opens the store in the folder, with a slash at its end; what is missing is made. A store of that kind that is open
  /// is closed first.
  static int Init(const std::string& rootPath, EFileSysType type);
  /// Flushes and closes. What is not open counts as closed.
  static int Close(EFileSysType type);
  static int UnInit(EFileSysType type) { return Close(type); }
  static void CloseAll();

  /// Adds or replaces an entry; readers see it at once. A null pointer is no data: that fails.
  static int PutData(int name, std::string_view data, EFileSysType type);
  /// Blocks until everything put before is on the disk, where it survives a crash.
  static int Flush(EFileSysType type);

  /// Stores like PutData, but readers see nothing of it until PublishStaged shows all `count` entries at once.
  static int StageData(int name, std::string_view data, EFileSysType type);
  static int PublishStaged(std::size_t count, EFileSysType type);
  static void DropStaged(EFileSysType type);

  /// Whether something that the store held was found damaged since it was opened.
  static bool IsDamaged(EFileSysType type);
  /// Reads every entry. Returns false when one is damaged.
  static bool CheckData(EFileSysType type);
  /// Called, on any thread, when an entry that is read proves damaged.
  static inline std::atomic<void (*)(EFileSysType type)> onDamage = nullptr;

  /// Checks in the background, once for each opening of the store: from then on the damaged ones are missing, so that
  /// they are fetched again.
  static void CheckDataLater(EFileSysType type);

  /// Empty when the entry is missing or damaged, or the store closed. A damaged asset archive comes from the package.
  static std::optional<std::string> GetData(const std::string& name, EFileSysType type);
  /// Returns a negative number when there is no such entry.
  static int GetDataOffset(const std::string& name, EFileSysType type);
  static bool IsExists(const std::string& assetPath, EFileSysType type) { return GetDataOffset(assetPath, type) >= 0; }
  static bool IsExists(const std::string& assetPath) { return GetFileSysType(assetPath) != EFileSysType::INVALID; }
  /// Returns the store that a path is read from: scripts first, then what the list of downloads says, then asset
  /// archives before downloads. Main thread only, as is the question above.
  static EFileSysType GetFileSysType(const std::string& path);
  /// Opens the archive of that name; the caller unloads it. Null, and a line in the log, when there is none. Main
  /// thread only, as are the next ones.
  static assets::Archive* LoadBundle(const std::string& path);
  static assets::Archive* LoadBundle(const std::string& path, EFileSysType fileType);
  /// Loads it in a later frame; null when there is none.
  static std::shared_ptr<assets::Pending> LoadFromFileAsync(const std::string& path);
  static std::shared_ptr<assets::Pending> LoadFromFileAsync(const std::string& path, EFileSysType fileType);
  /// Returns the hashes of all names, in decimal digits, as update archives name their entries.
  static std::vector<std::string> GetFileList(EFileSysType type);

  /// Deletes the three files of the store in the folder, which must be closed.
  static void DeleteFile(const std::string& rootPath, EFileSysType type);
};

}  // namespace Game::Common
