/*
 * Pins down how paths are cut, how files are written, found, copied, renamed and deleted, and how
 * large numbers are handed to the scripts for formatting. The path cases are pure text and need no
 * disk. The file cases build small trees in a temporary folder, run one operation and list what is
 * left, with symbolic links placed where a careless walk would leave the tree. The number cases
 * need the script host started first and disposed of at the end.
 */
#include "common/files/file_utility.h"

#include <sys/stat.h>

#include "common/files/path_string_util.h"
#include "common/text_util.h"
#include "engine/files/file.h"
#include "script/host/lua_instance.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

TEST(PathTexts, AreCutWhereTheyAlwaysWere) {
  // GetFileName cuts at the first dot after the last separator, while GetExt takes what follows
  // the last dot of the whole path, so "my.dir/file" yields "dir/file". Only runs of the same
  // slash shrink: a backslash followed by a slash stays. The literals with an accented letter are
  // split because a hex escape would otherwise swallow the A behind it.
  const struct {
    std::string (*cut)(const std::string&);
    const char *path, *result;
  } cases[] = {
      {FileUtility::GetFileName, "dir/archive.tar.gz", "archive"},
      {FileUtility::GetFileName, "dir\\", ""},
      {FileUtility::GetLowerFileName,
       "Dir/\xc3\x89"
       "A.b",
       "\xc3\xa9"
       "a"},
      {FileUtility::GetFileNameWithSuffix, "dir\\archive.tar.gz", "archive.tar.gz"},
      {FileUtility::GetFileNameWithSuffix, "bare", "bare"},
      {FileUtility::GetLowerFileNameWithSuffix, "A/B.C", "b.c"},
      {FileUtility::GetDir, "a\\b/c", "a/b/"},
      {FileUtility::GetDir, "bare", "bare/"},
      {FileUtility::GetDir, "", ""},
      {FileUtility::GetExt, "dir/archive.tar.GZ", "gz"},
      {FileUtility::GetExt, "my.dir/file", "dir/file"},
      {FileUtility::GetExt, "bare", ""},
      {FileUtility::RemoveExt, "dir/archive.tar.gz", "dir/archive.tar"},
      {FileUtility::RemoveExt, "my.dir/file", "my"},
      {FileUtility::RemoveExt, "bare", "bare"},
      {FileUtility::RemoveRedundantSlash, "a///b\\\\\\\\c\\/d", "a/b\\c\\/d"},
  };
  for (const auto& test : cases) EXPECT_EQ(test.cut(test.path), test.result) << test.path;
  EXPECT_EQ(PathStringUtil::GetPathTail("a/b.png", '.'), ".png");
  // A separator at index 0 counts as not found, so the tail is empty here.
  EXPECT_EQ(PathStringUtil::GetPathTail(".png", '.'), "");
  EXPECT_EQ(PathStringUtil::ReplaceFileName("ui/tex/a.png", "/b.png"), "ui/tex/b.png");
  // The last extension is replaced wherever it occurs, hence two changes in one name.
  EXPECT_EQ(PathStringUtil::ReplacePostfix("ui/a.png.png", ".jpg"), "ui/a.jpg.jpg");
  EXPECT_EQ(PathStringUtil::ReplacePostfix("ui/a", ".jpg"), "ui/a");
}

class Files : public testing::Test {
 protected:
  void Make(const std::string& path, const std::string& content = "x") {
    std::filesystem::create_directories(std::filesystem::path(folder / path).parent_path());
    engine::ReplaceFile(folder / path, content);
  }
  /// The names of all files below, in order.
  std::vector<std::string> All(const std::string& below, const std::string& pattern = "*.*") const {
    std::vector<std::string> names = FileUtility::GetAllFiles(folder / below, pattern);
    // Cuts off the temporary folder and the slash after it, so that expectations can use relative
    // names.
    for (std::string& name : names) name = name.substr(folder.path().size() + 1);
    std::sort(names.begin(), names.end());
    return names;
  }
  using Names = std::vector<std::string>;

  support::TemporaryFolder folder;
  support::LogCapture log;
};

TEST_F(Files, AreWrittenWhole) {
  EXPECT_TRUE(FileUtility::SafelyWriteFile(folder / "new\\deep/file", "first"));
  // The second text is shorter than the first, so leftovers of the old content would show in the
  // next check.
  EXPECT_TRUE(FileUtility::SafelyWriteFile(folder / "new/deep/file", "2"));
  EXPECT_EQ(engine::ReadFile(folder / "new/deep/file"), "2");
  EXPECT_EQ(FileUtility::GetFileSize(folder / "new\\deep/file"), 1);
  EXPECT_EQ(FileUtility::GetMD5(folder / "new\\deep/file"), "C81E728D9D4C2F636F067F89CC14862C");
  EXPECT_EQ(FileUtility::GetMD5(core::Bytes{}), "D41D8CD98F00B204E9800998ECF8427E");
  EXPECT_EQ(FileUtility::GetMD5(folder / "none") + FileUtility::GetMD5(folder.path()), "");
  EXPECT_FALSE(FileUtility::SafelyWriteFile("bare", "x"));
  // Together with the bare name above, which has no folder part, this makes the two failures
  // counted below.
  EXPECT_FALSE(FileUtility::SafelyWriteFile(folder / "new", "x"));  // a folder
  EXPECT_EQ(log.Count("Failed to write file "), 2);
  EXPECT_EQ(FileUtility::GetFileSize(folder / "none") + FileUtility::GetFileSize(""), 0);
  EXPECT_TRUE(log.Has(folder / "none" + " does not exist FileUtility->GetFileSize"));
  EXPECT_TRUE(log.Has("fileName is null"));
  EXPECT_EQ(FileUtility::GetFileSize(std::string(300, 'x')), 0);  // no name that a file can have
}

TEST_F(Files, AreFoundCopiedAndRenamedOnAllLevels) {
  for (const char* name : {"a/1.txt", "a/1.txt.meta", "a/b/2.PNG", "a/b/3.png", "a/.github/4", "a/b/c/5.jpg"})
    Make(name);
  // The link leads back to a, so a walk that followed it would find the same files again and
  // again.
  std::filesystem::create_directory_symlink(folder / "a", folder / "a/b/loop");
  EXPECT_EQ(All("a", "*.png"), Names{"a/b/3.png"});
  // One character, a dot, then a p and a final g with anything between: "5.jpg" fits with j before
  // the p, while "2.PNG" fails because case counts.
  EXPECT_EQ(All("a", "?.*p*g"), (Names{"a/b/3.png", "a/b/c/5.jpg"}));
  EXPECT_EQ(All("none"), Names{});

  // The old target is made read-only, and the copy has to replace it all the same.
  Make("copy/1.txt", "old");
  ::chmod((folder / "copy/1.txt").c_str(), 0400);
  FileUtility::CopyDirectory(folder / "a", folder / "copy");
  // The .meta file, the .github folder and the link are not copied.
  EXPECT_EQ(All("copy"), (Names{"copy/1.txt", "copy/b/2.PNG", "copy/b/3.png", "copy/b/c/5.jpg"}));
  EXPECT_EQ(engine::ReadFile(folder / "copy/1.txt"), "x");
  // The target lies inside the source once the ".." is resolved, so comparing the raw texts would
  // not be enough.
  EXPECT_THROW(FileUtility::CopyDirectory(folder / "a", folder / "a/b/../b/new"), std::invalid_argument);
  EXPECT_THROW(FileUtility::CopyDirectory(folder / "none", folder / "copy"), std::exception);

  // Extensions are paired by position, and a new one may come without its dot: "bin" still gives
  // "5.bin".
  FileUtility::RecursivelyChangeExtensions(folder / "copy", {".png", ".jpg"}, {".bytes", "bin"});
  EXPECT_EQ(All("copy"), (Names{"copy/1.txt", "copy/b/2.PNG", "copy/b/3.bytes", "copy/b/c/5.bin"}));
  Make("copy/1.new", "in the way");
  EXPECT_THROW(FileUtility::RecursivelyChangeExtensions(folder / "copy", {".txt"}, {".new"}), std::exception);
  EXPECT_EQ(engine::ReadFile(folder / "copy/1.new"), "in the way");
  // With the folder "1." in place, "copy/1./../../out" resolves to a spot beside copy. The rename
  // therefore cannot fail merely because part of the path is missing.
  std::filesystem::create_directory(folder / "copy/1.");
  EXPECT_THROW(FileUtility::RecursivelyChangeExtensions(folder / "copy", {".txt"}, {"./../../out"}), std::exception);
}

TEST_F(Files, OnlyWhatIsNamedIsDeleted) {
  Make("kept/file");
  Make("gone/deep/file");
  std::filesystem::create_directory_symlink(folder / "kept", folder / "gone/link");
  std::filesystem::create_directory_symlink(folder / "kept", folder / "link");
  FileUtility::DeleteDirectory(folder / "link");
  // A missing folder would be created by this call, as shown further down, so the throw also tells
  // that the link is still there.
  EXPECT_THROW(FileUtility::ClearDirectory(folder / "link"), std::exception);
  FileUtility::ClearDirectory(folder / "gone");
  EXPECT_TRUE(std::filesystem::is_empty(folder / "gone"));
  FileUtility::DeleteDirectory(folder / "gone\\");
  EXPECT_FALSE(std::filesystem::exists(folder / "gone"));
  // The link inside gone went with its folder, but the files it pointed to remain.
  EXPECT_EQ(All("kept"), Names{"kept/file"});
  FileUtility::ClearDirectory(folder / "made/new");
  EXPECT_TRUE(std::filesystem::is_directory(folder / "made/new"));

  FileUtility::DeleteDirectory("C:\\data");
  EXPECT_TRUE(log.Has("It's dangerous to delete C:\\data"));
  FileUtility::DeleteFile(folder / "kept\\file");
  FileUtility::DeleteFile(folder / "kept\\file");
  FileUtility::DeleteFile(folder / "kept");
  // Deleting the file twice is harmless, and DeleteFile leaves a folder alone: is_empty would
  // throw if kept were gone.
  EXPECT_TRUE(std::filesystem::is_empty(folder / "kept"));
  EXPECT_THROW(FileUtility::CreateDirWithFileName("bare"), std::invalid_argument);
  EXPECT_THROW(FileUtility::ClearDirectory(""), std::invalid_argument);
}

TEST(TextUtil, AsksTheScriptsHowToWriteLargeNumbers) {
  const support::LogCapture log;
  const auto scripts = []() -> script::LuaInstance& { return script::LuaInstance::Instance(); };
  // Before the script host is started the text comes back unchanged.
  EXPECT_EQ(TextUtil::FormatNum("1000", 0), "1000");
  scripts().Init("");
  const auto run = [&](const char* chunk, const char* text, int type = 0) {
    scripts().Get()->DoString(chunk);
    // The stack height is compared around the call, since a value left on the Lua stack would pile
    // up with each formatted number.
    const int top = scripts().Get()->GetTop();
    const std::string result = TextUtil::FormatNum(text, type);
    EXPECT_EQ(scripts().Get()->GetTop(), top);
    return result;
  };
  EXPECT_EQ(run("Util = nil", "1000"), "0");
  EXPECT_EQ(run("Util = {}", "1000"), "");
  // Commas are removed before the text reaches the script, so "1,000,000" arrives as "1000000".
  EXPECT_EQ(run("function Util.FormatNumber(text, type) return text .. '/' .. type end", "1,000,000", 2), "1000000/2");
  EXPECT_EQ(run("function Util.FormatNumber(text, type) return text .. '/' .. type end", "1234567890123456", 2),
            "1234567890123456/2");
  // The function from the last chunk is still defined; results without a "/0" or "/1" show that it
  // was not asked for these texts.
  EXPECT_EQ(run("", "999.9"), "999.9");
  EXPECT_EQ(run("", "1000x"), "1000x");
  EXPECT_EQ(run("", "1000", 1), "1000");
  // An error raised in the script ends up in the returned text instead of being thrown.
  EXPECT_THAT(run("Util.FormatNumber = function() error('no way') end", "1000"), testing::HasSubstr("no way"));
  scripts().Dispose();
}

}  // namespace
}  // namespace Game::Common
