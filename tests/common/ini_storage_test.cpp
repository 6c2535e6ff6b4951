/*
 * Covers the ini storage from parsing to writing: which lines count as groups, pairs or comments,
 * how values are converted, and how groups change in memory. Text goes in through Load as lines, a
 * file or a stream, and comes out through ToLines, ToString or Save. Pairs before the first group
 * belong to the group with the empty name. The order of groups and pairs is part of the expected
 * output.
 */
#include "common/files/ini_storage.h"

#include <sstream>

#include "engine/files/file.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Lines = std::vector<std::string>;

TEST(IniStorage, ReadsAndWritesItsText) {
  // The second volume replaces the first and drops the comment "lost". Lines without a key or an
  // equals sign are skipped, so "kept" waits for the next real pair. "[]" switches back to the
  // unnamed group, and "[odd=2" lacks its closing bracket, which makes it a pair with the key
  // "[odd". A repeated "[x]" stays a group of its own.
  const Lines text = {"#top",
                      "speed=3",
                      "#about the group",
                      "[audio]",
                      "volume=0.5=x",
                      "#lost",
                      "volume=0.7",
                      "#kept",
                      "a line without a value",
                      "=no key",
                      "",
                      " k = v",
                      "[x]",
                      "[]",
                      "late=1",
                      "[odd=2",
                      "[x]",
                      "#end"};
  IniStorage ini;
  ini.Load(text);
  EXPECT_EQ(ini.GetString("speed"), "3");
  EXPECT_EQ(ini.GetString("audio", "volume"), "0.7");
  // Blanks around a key belong to it, so "k" and " k " are different keys.
  EXPECT_EQ(ini.GetString("audio", "k"), std::nullopt);
  EXPECT_EQ(ini.GetString("audio", " k "), " v");
  EXPECT_EQ(ini.GetInt("", "late") + ini.GetInt("[odd"), 3);
  EXPECT_EQ(ini.GetGroup("audio")->GetComments(), Lines{"about the group"});
  EXPECT_EQ(ini.GetEndComments(), Lines{"end"});
  // A blank line is put before a group, before a pair that has comments and before the end
  // comments; blank lines of the source are not kept.
  const Lines split = {"#top",    "speed=3",    "late=1", "[odd=2", "",       "#about the group",
                       "[audio]", "volume=0.7", "",       "#kept",  " k = v", "",
                       "[x]",     "",           "[x]",    "",       "#end"};
  EXPECT_EQ(ini.ToLines(), split);
  EXPECT_EQ(ini.ToLines(false, true),
            (Lines{"speed=3", "late=1", "[odd=2", "[audio]", "volume=0.7", " k = v", "[x]", "[x]"}));

  ini.Load(Lines{"", ""});
  EXPECT_EQ(ini.ToLines(), Lines{});
  ini.Load(Lines{"[first]"});
  EXPECT_EQ(ini.ToString(), "\n[first]\n");
}

TEST(IniStorage, KeepsItsFile) {
  const support::TemporaryFolder folder;
  IniStorage ini(folder / "config.ini");
  // A storage made without a file name has nowhere to save to.
  EXPECT_FALSE(IniStorage().Save());
  ini.Set("name", "\xc3\xa9");
  ini.Set("list", "flag", true);
  ini.Set("list", "part", 0.1f);
  ini.Set("list", "large", 1e6);
  EXPECT_TRUE(ini.Save(false));
  EXPECT_EQ(engine::ReadFile(folder / "config.ini"), "name=\xc3\xa9\n[list]\nflag=True\npart=0.1\nlarge=1000000\n");
  // The text mixes a byte order mark with three kinds of line end: a lone carriage return, the
  // pair, and a lone line feed. If the mark were kept, the first line would not begin with "#".
  engine::ReplaceFile(folder / "config.ini", "\xef\xbb\xbf#c\ra=1\r\n\r\nb=2\nc=3");
  EXPECT_TRUE(ini.Load());
  EXPECT_EQ(ini.PairsCount(), 3);
  EXPECT_EQ(ini.Get("a")->GetComment(0), "c");
  std::filesystem::remove(folder / "config.ini");
  EXPECT_FALSE(ini.Load());
  // A load that fails leaves the earlier pairs in place.
  EXPECT_EQ(ini.PairsCount(), 3);
  std::istringstream reader("x=y");
  ini.Load(reader);
  // Loading replaces the old content, so a, b and c are gone.
  EXPECT_EQ(ini.ToString(), "x=y\n");
}

TEST(IniStorage, NumbersAreReadStrictly) {
  const struct {
    const char* text;
    std::optional<int> whole;
    std::optional<double> fraction;
  } cases[] = {
      {" 12 ", 12, 12.0},
      {"+7", 7, 7.0},
      {"-2147483648", -2147483647 - 1, -2147483648.0},
      {"2147483648", {}, 2147483648.0},
      {"12abc", {}, {}},
      {"", {}, {}},
      {"1,234.5", {}, 1234.5},
      {"1e3", {}, 1000.0},
      {"1.5,0", {}, {}},
      {",5", {}, {}},
      {"nan", {}, {}},
      {"+-3", {}, {}},
      {"0x10", {}, {}},
      {".5", {}, 0.5},
      {"True", {}, {}},
  };
  IniStorage ini;
  for (const auto& test : cases) {
    SCOPED_TRACE(test.text);
    ini.Set("key", test.text);
    // The default -1 stands for "not readable"; that works because no row has -1 as its real
    // value.
    EXPECT_EQ(ini.GetIntOrDefault("key", -1), test.whole.value_or(-1));
    EXPECT_EQ(ini.GetDoubleOrDefault("key", -1), test.fraction.value_or(-1));
    EXPECT_EQ(ini.GetFloatOrDefault("", "key", -1), static_cast<float>(test.fraction.value_or(-1)));
    if (!test.whole) {
      // A value that is there but unreadable gives invalid_argument, while a missing key or group
      // gives out_of_range.
      EXPECT_THROW(ini.GetInt("key"), std::invalid_argument);
    }
  }
  EXPECT_THROW(ini.GetInt("none"), std::out_of_range);
  EXPECT_THROW(ini.GetDouble("none", "key"), std::out_of_range);
  EXPECT_EQ(ini.GetStringOrDefault("none", "key", "default"), "default");
}

TEST(IniStorage, GroupsAndPairsAreChangedInPlace) {
  IniStorage ini;
  ini.Load(Lines{"[x]", "a=1", "[y]", "b=2", "[x]", "c=3"});
  const auto pair = ini.Get("x", "a");
  // Setting a pair whose name exists changes the stored pair and returns it, so pointers taken
  // earlier see the new value.
  EXPECT_EQ(ini.Set("x", std::make_shared<IniStorage::Pair>("a", 5)), pair);
  EXPECT_EQ(pair->GetInt(), 5);
  EXPECT_TRUE(ini.Contains("x", pair));
  EXPECT_FALSE(ini.Contains("y", pair));
  ini.Remove("x", "a");
  EXPECT_FALSE(ini.Contains("x", "a"));

  auto walk = ini.GetGroup("y")->GetEnumerator();
  EXPECT_THROW(walk.Current(), std::out_of_range);
  // The enumerator goes over the pairs as they were when it was made, so b is still visited after
  // its removal.
  ini.GetGroup("y")->Remove("b");
  EXPECT_TRUE(walk.MoveNext());
  EXPECT_EQ(walk.Current()->Name, "b");
  EXPECT_FALSE(walk.MoveNext());

  ini.NewGroup("x");  // the first goes, the second stays before it
  EXPECT_EQ(ini.ToLines(false, false), (Lines{"[y]", "[x]", "c=3", "[x]"}));
  ini.RemoveGroup("x");
  EXPECT_EQ(ini.ForceGroup("x")->Count(), 0);
  EXPECT_THROW(ini.NewGroup(""), std::invalid_argument);
  EXPECT_THROW(ini.Set("key", core::Value()), core::BadValue);
  ini.AddEndComment("a").AddEndComment("b").AddEndComment("a");
  // The search starts at index 1 and finds the second "a" at 2. Limited to one entry it looks at
  // "b" alone and gives -1.
  EXPECT_EQ(ini.IndexOfEndComment("a", 1), 2);
  EXPECT_EQ(ini.IndexOfEndComment("a", 1, 1), -1);
  EXPECT_THROW(ini.GetEndComment(3), std::out_of_range);
}

}  // namespace
}  // namespace Game::Common
