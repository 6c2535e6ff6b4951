/*
 * Wraps the standard file system calls in common path rules. Paths pass through Normal for plain
 * access and through Whole where folders are made, compared, walked or removed, since Whole yields
 * an absolute path without a closing slash. Removing or clearing a folder asks MayDelete first,
 * and the recursive jobs share EachFile, which hands regular files to a callback. Size queries and
 * safe writes report failure by log and result, while the folder operations let exceptions
 * through.
 */
#include "common/files/file_utility.h"

#include <filesystem>

#include "common/files/path_string_util.h"
#include "common/log/game_debug_log.h"
#include "core/utf8.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"

namespace Game::Common {
namespace {

namespace fs = std::filesystem;

std::string Normal(const std::string& path) {
  return PathStringUtil::FormatPath(path);
}

// Resolves dots and drops a closing slash: "/a/./b/" becomes "/a/b/", which has no file name, and
// then "/a/b". A root has no file name either, but it is its own parent and so stays a root.
fs::path Whole(const std::string& path) {
  if (path.empty()) throw std::invalid_argument("the path is empty");
  fs::path whole = fs::absolute(Normal(path)).lexically_normal();
  return whole.has_filename() ? whole : whole.parent_path();
}

/// A folder that may be emptied or deleted; says why when it may not.
bool MayDelete(const std::string& path) {
  // Refuses what starts with "C:/" once normalized, and a root such as "/" even when it is written
  // as "/a/..".
  if (!Normal(path).starts_with("C:/") && Whole(path) != Whole(path).root_path()) return true;
  GameDebugLog::LogError("It's dangerous to delete " + path);
  return false;
}

bool IsFolder(const fs::path& path) {
  return fs::is_directory(fs::symlink_status(path));
}

/// Whether a name fits a pattern with "*" for any text and "?" for any byte.
bool Fits(std::string_view name, std::string_view pattern) {
  // Backtracks to the latest star only. With "*.c" and "a.b.c" the star first takes nothing, then
  // "a"; when "b" fails against "c" it grows until it holds "a.b", and the rest fits.
  std::size_t n = 0, p = 0, star = pattern.npos, from = 0;  // the last star, and where its text ends
  while (n < name.size()) {
    if (p < pattern.size() && pattern[p] == '*') {
      star = p++;
      from = n;
    } else if (p < pattern.size() && (pattern[p] == '?' || pattern[p] == name[n])) {
      ++n, ++p;
    } else if (star != pattern.npos) {
      p = star + 1;
      n = ++from;
    } else {
      return false;
    }
  }
  // The name is used up, so what is left of the pattern may only be stars: "ab" fits "ab*" but not
  // "ab?".
  return pattern.find_first_not_of('*', p) == pattern.npos;
}

/// The files of a folder, then those of its folders in the same way.
template <class Take>
void EachFile(const fs::path& folder, const Take& take) {
  std::vector<fs::path> files, folders;  // read first: the files may be renamed meanwhile
  for (const auto& entry : fs::directory_iterator(folder)) {
    // A link reports its own type here and matches neither test, so a link back to an outer folder
    // cannot cause an endless walk.
    const fs::file_type type = entry.symlink_status().type();
    if (type == fs::file_type::directory) folders.push_back(entry.path());
    if (type == fs::file_type::regular) files.push_back(entry.path());
  }
  for (const fs::path& file : files) take(file);
  for (const fs::path& inner : folders) EachFile(inner, take);
}

}  // namespace

std::int64_t FileUtility::GetFileSize(const std::string& fileName) {
  if (fileName.empty()) {
    GameDebugLog::LogError("fileName is null");
    return 0;
  }
  std::error_code failure;
  if (!fs::exists(Normal(fileName), failure)) {
    GameDebugLog::LogError(fileName + " does not exist FileUtility->GetFileSize");
    return 0;
  }
  // The file can vanish after the check above, and a folder passes that check, so this call's own
  // failure is handled too.
  const std::uintmax_t size = fs::file_size(Normal(fileName), failure);
  if (!failure) return static_cast<std::int64_t>(size);
  GameDebugLog::LogError(fileName + ": " + failure.message());
  return 0;
}

std::string FileUtility::GetMD5(const std::string& filePath) {
  const auto bytes = engine::ReadFile(Normal(filePath));
  return bytes ? GetMD5(core::Bytes{*bytes}) : "";
}

std::string FileUtility::GetMD5(const core::Bytes& buffer, bool) {
  return engine::UpperHex(engine::Md5(buffer.data));
}

bool FileUtility::SafelyWriteFile(const std::string& path, std::string_view writeStr) {
  return SafelyWriteBytesToFile(path, writeStr);
}

bool FileUtility::SafelyWriteBytesToFile(const std::string& path, std::string_view bytes) {
  if (path.empty()) return false;
  try {
    CreateDirWithFileName(path);
    engine::ReplaceFile(Normal(path), bytes);
    return true;
  } catch (const std::exception& failure) {
    GameDebugLog::LogError(std::string("Failed to write file ") + failure.what());
    return false;
  }
}

void FileUtility::CreateDirectory(const std::string& path) {
  if (!path.empty()) fs::create_directories(Whole(path));
}

void FileUtility::CreateDirWithFileName(const std::string& fileName) {
  const std::size_t slash = Normal(fileName).rfind('/');
  if (slash == std::string::npos) throw std::invalid_argument("no folder in the path " + fileName);
  CreateDirectory(fileName.substr(0, slash + 1));
}

void FileUtility::DeleteDirectory(const std::string& path) {
  // The empty check comes first because Whole, which MayDelete calls, throws for an empty path.
  if (!path.empty() && MayDelete(path) && IsFolder(Whole(path))) fs::remove_all(Whole(path));
}

void FileUtility::DeleteFile(const std::string& path) {
  const fs::path file = Normal(path);
  if (fs::exists(file) && !IsFolder(file)) fs::remove(file);
}

void FileUtility::ClearDirectory(const std::string& dir) {
  if (!MayDelete(dir)) return;
  fs::create_directories(Whole(dir));
  // create_directories accepts a link to a folder, so the link has to be caught here, before the
  // entries of its target are removed.
  if (!IsFolder(Whole(dir))) throw std::invalid_argument("a link is not cleared: " + dir);
  for (const auto& entry : fs::directory_iterator(Whole(dir))) fs::remove_all(entry.path());
}

void FileUtility::CopyDirectory(const std::string& srcdir, const std::string& destdir) {
  if (srcdir.empty() || destdir.empty()) return;
  // Links are resolved before the comparison; otherwise a target that reaches the source through a
  // link would go unnoticed.
  const fs::path source = fs::weakly_canonical(Whole(srcdir)), target = fs::weakly_canonical(Whole(destdir));
  if (engine::PathInFolder(source.string(), target.string())) {
    throw std::invalid_argument("cannot copy " + srcdir + " into itself");
  }
  EachFile(source, [&](const fs::path& file) {
    const fs::path folder = file.parent_path();
    if (folder != source && core::LowerCase(folder.string()).find(".git") != std::string::npos) return;
    if (file.string().ends_with(".meta")) return;
    const fs::path copy = target / file.lexically_relative(source);
    fs::create_directories(copy.parent_path());
    constexpr auto kWritable = fs::perms::owner_write;
    // A write-protected file from an earlier copy could not be overwritten. The permission is
    // added again after copying, because copy_file can carry over the read-only mode of the
    // source.
    if (fs::exists(copy)) fs::permissions(copy, kWritable, fs::perm_options::add);
    fs::copy_file(file, copy, fs::copy_options::overwrite_existing);
    fs::permissions(copy, kWritable, fs::perm_options::add);
  });
}

std::vector<std::string> FileUtility::GetAllFiles(const std::string& path, const std::string& searchPatten) {
  std::vector<std::string> files;
  if (path.empty() || !fs::is_directory(Normal(path))) return files;
  EachFile(Whole(path), [&](const fs::path& file) {
    // "*.*" is handled apart because Fits would demand a dot and so miss a name such as "README".
    if (searchPatten == "*.*" || Fits(file.filename().string(), searchPatten)) files.push_back(file.string());
  });
  return files;
}

// The lists go by position, and old extensions need their dot: with {".txt", ".lua"} and
// {".bytes", ".txt"}, "a.lua" is found at 1 and becomes "a.txt". If the second list is too short,
// at() throws std::out_of_range. Files renamed before a throw stay renamed.
void FileUtility::RecursivelyChangeExtensions(const std::string& path,
                                              const std::vector<std::string>& originalExtensions,
                                              const std::vector<std::string>& newExtensions) {
  EachFile(Whole(path), [&](const fs::path& file) {
    const auto old = std::find(originalExtensions.begin(), originalExtensions.end(), file.extension().string());
    if (old == originalExtensions.end()) return;
    fs::path renamed = file;
    renamed.replace_extension(newExtensions.at(static_cast<std::size_t>(old - originalExtensions.begin())));
    // Must come before the existence check, where an unchanged name would find the file itself in
    // the way.
    if (renamed == file) return;
    if (renamed.parent_path() != file.parent_path()) throw std::invalid_argument("no extension: " + renamed.string());
    if (fs::exists(renamed)) throw std::invalid_argument("a file is in the way: " + renamed.string());
    fs::rename(file, renamed);
  });
}

std::string FileUtility::GetFileNameWithSuffix(const std::string& name) {
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so a bare name is returned whole.
  return Normal(name).substr(Normal(name).rfind('/') + 1);
}

std::string FileUtility::GetFileName(const std::string& name) {
  const std::string file = GetFileNameWithSuffix(name);
  return file.substr(0, file.find('.'));
}

std::string FileUtility::GetLowerFileName(const std::string& name) {
  return core::LowerCase(GetFileName(name));
}

std::string FileUtility::GetLowerFileNameWithSuffix(const std::string& name) {
  return core::LowerCase(GetFileNameWithSuffix(name));
}

std::string FileUtility::GetDir(const std::string& name) {
  if (name.empty()) return "";
  const std::string path = Normal(name);
  const std::size_t slash = path.rfind('/');
  return slash == path.npos ? path + "/" : path.substr(0, slash + 1);
}

std::string FileUtility::GetExt(const std::string& name) {
  const std::size_t dot = name.rfind('.');
  return dot == name.npos ? "" : core::LowerCase(name.substr(dot + 1));
}

std::string FileUtility::RemoveExt(const std::string& name) {
  return name.substr(0, name.rfind('.'));
}

std::string FileUtility::RemoveRedundantSlash(const std::string& path) {
  std::string result;
  for (const char c : path) {
    // back() needs a non-empty result, so emptiness is tested first. A run of equal slashes keeps
    // its first one: "a///b" becomes "a/b".
    if ((c != '/' && c != '\\') || result.empty() || result.back() != c) result += c;
  }
  return result;
}

}  // namespace Game::Common
