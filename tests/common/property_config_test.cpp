/*
 * Checks that property lines are split at the first equals sign, trimmed and written back in their
 * order, with comments and malformed lines left out.
 */
#include "common/settings/property_config.h"

#include <gtest/gtest.h>

namespace Game::Common {
namespace {

TEST(PropertyConfig, ReadsItsLinesAndWritesThemInOrder) {
  PropertyConfig config("# comment = 1\r\n\r\n  url = http://a/?b=c \n=nothing\nno value\r\nempty=\n\tz\t=\t1");
  EXPECT_EQ(config["url"], "http://a/?b=c");
  EXPECT_EQ(config["missing"], "");
  config.Set("z", "2");
  config.Set("a", "3");
  EXPECT_EQ(config.ToString(), "url = http://a/?b=c\nempty = \nz = 2\na = 3\n");
  // The repeated key a stops the reading: b is already stored, a keeps its old value and c is not
  // reached.
  EXPECT_THROW(config.AnalyzeConfig("b=4\na=5\nc=6"), std::invalid_argument);
  EXPECT_EQ(config["b"], "4");
  EXPECT_EQ(config["a"], "3");
  EXPECT_EQ(config["c"], "");
  EXPECT_EQ(PropertyConfig("").ToString(), "");
}

}  // namespace
}  // namespace Game::Common
