/*
 * Pins down what a Value holds and how it changes: exact number kinds, conversions that refuse
 * rather than round, deep copies, and object references that notice when their target is gone. The
 * Map cases check order and lookup through growth and removal. The last part passes plain structs
 * through ToValue and FromValue, which walk them by their static Fields function. SetField and
 * GetField reach the same fields by name.
 */
#include "core/value.h"

#include <gtest/gtest.h>

#include "core/record_value.h"

namespace core {
namespace {

struct Target : engine::Object {};

TEST(Value, KeepsItsExactKindAndConvertsWhatFits) {
  EXPECT_EQ(Value(5).kind(), Value::Kind::Int32);
  EXPECT_EQ(Value(std::uint8_t{5}).kind(), Value::Kind::UInt8);
  // Equality compares the kind as well, so the same number in two widths is not equal.
  EXPECT_FALSE(Value(std::int8_t{1}) == Value(std::uint8_t{1}));
  EXPECT_EQ(Value(std::int64_t{1} << 40).Number<int>(), std::nullopt);
  EXPECT_EQ(Value(~std::uint64_t{0}).Number<std::int64_t>(), std::nullopt);
  EXPECT_EQ(Value(-1).Number<std::uint32_t>(), std::nullopt);
  EXPECT_EQ(Value(3.0).Number<int>(), 3);
  EXPECT_EQ(Value(3.5).Number<int>(), std::nullopt);
  // This is 2 to the 63rd, one more than the largest int64. A check against the limit rounded to
  // double would let it pass.
  EXPECT_EQ(Value(9223372036854775808.0).Number<std::int64_t>(), std::nullopt);
  EXPECT_EQ(Value(std::numeric_limits<double>::quiet_NaN()).Number<int>(), std::nullopt);
  // A bool is not taken for a number, and below, neither is a text made of digits: there To throws
  // where Number would return nothing.
  EXPECT_EQ(Value(true).Number<int>(), std::nullopt);
  EXPECT_THROW(Value("1").To<int>(), BadValue);
}

template <class T>
void ExpectWhole() {
  // Both ends of the range show a lost sign or a cut width: the smallest int8, -128, must stay
  // -128 as a double and as an int64, and must have no uint64 form.
  for (const T number : {std::numeric_limits<T>::min(), T(1), std::numeric_limits<T>::max()}) {
    const Value value(number);
    EXPECT_EQ(value.Number<T>(), number);
    EXPECT_EQ(value.Number<double>(), static_cast<double>(number));
    EXPECT_EQ(value.Number<std::int64_t>().has_value(), std::in_range<std::int64_t>(number));
    EXPECT_EQ(value.Number<std::uint64_t>().has_value(), std::in_range<std::uint64_t>(number));
  }
}
TEST(Value, NumbersOfEveryWidthKeepTheirSign) {
  ExpectWhole<std::int8_t>();
  ExpectWhole<std::int16_t>();
  ExpectWhole<std::int32_t>();
  ExpectWhole<std::int64_t>();
  ExpectWhole<std::uint8_t>();
  ExpectWhole<std::uint16_t>();
  ExpectWhole<std::uint32_t>();
  ExpectWhole<std::uint64_t>();
}

TEST(Value, TextsOfEveryLengthSurviveCopyAndMove) {
  for (std::size_t size : {0, 1, 13, 14, 15, 16, 300}) {
    const std::string text(size, 'x');
    Value value(text);
    Value copy = value;
    Value moved = std::move(value);
    EXPECT_EQ(copy.text(), text);
    EXPECT_EQ(moved, copy);
    // Moving leaves nil behind, so a value that was moved from can still be asked.
    EXPECT_TRUE(value.isNil());
    // The same characters held as bytes are another kind and do not equal the text.
    EXPECT_FALSE(Value::OfBytes(text) == copy);
  }
}

TEST(Value, CopiesAreDeep) {
  Value original(List{Value(1), Value(Map{{"deep", List{Value("a rather long text indeed")}}})});
  Value copy = original;
  // The change is made two levels down, where a copy of only the outer list would still share its
  // contents.
  copy.list()[1].map().Find("deep")->list().clear();
  EXPECT_EQ(original.list()[1].map().Find("deep")->list().size(), 1u);
}

TEST(Value, AnObjectReadsAsMissingOnceItIsGone) {
  auto target = std::make_unique<Target>();
  const Value value{engine::Ptr<Target>(target.get())};
  EXPECT_EQ(value.object<Target>(), target.get());
  // The value does not keep the object alive; it only stops pointing to it.
  target.reset();
  EXPECT_EQ(value.object(), nullptr);
}

TEST(Value, EmptyListsAndMapsFillLikeOthers) {
  Value list(List{}), map(Map{});
  // Taken before the originals are filled, so the last check can show that filling them did not
  // reach the copies.
  const Value copies[] = {list, map};
  // The constant access is tried first, since reading an empty container must work before anything
  // has been written to it.
  EXPECT_TRUE(std::as_const(list).list().empty() && std::as_const(map).map().empty());
  EXPECT_EQ(list, copies[0]);
  EXPECT_EQ(map, copies[1]);
  list.list().push_back(1);
  map.map()["key"] = 2;
  EXPECT_EQ(list, Value(List{Value(1)}));
  EXPECT_EQ(map, Value(Map{{"key", 2}}));
  EXPECT_TRUE(copies[0].list().empty() && copies[1].map().empty());
}

TEST(Map, KeepsOrderAndFindsKeysWhateverItsSize) {
  Map map;
  for (int i = 0; i < 1000; ++i) EXPECT_TRUE(map.Insert(i * 7, i));
  EXPECT_FALSE(map.Insert(7, 0));
  // Takes out the keys of even i, such as 14 for i = 2. The odd ones remain, so the walk below
  // must meet 1, 3, 5 and so on in the order of insertion.
  for (int i = 0; i < 1000; i += 2) EXPECT_TRUE(map.Erase(i * 7));
  EXPECT_EQ(map.size(), 500u);
  EXPECT_EQ(map.Find(14), nullptr);
  int expected = 1;
  for (const auto& [key, value] : map) {
    EXPECT_EQ(value, Value(expected));
    // Find must lead to the very element of the walk, which shows that lookups still fit after 500
    // removals.
    EXPECT_EQ(map.Find(key), &value);
    expected += 2;
  }
  map["new"] = "last";
  EXPECT_EQ((map.end() - 1)->second, Value("last"));
}

enum class Color : std::uint8_t { Red, Blue };
struct Slot {
  int hero = 0;
  Color color = Color::Red;
  // Since self is a template parameter, one function serves both reading from a constant record
  // and writing into a changing one.
  static void Fields(auto& self, auto&& field) {
    field("hero", self.hero);
    field("color", self.color);
  }
};
struct Team {
  std::string name;
  std::vector<Slot> slots;
  std::optional<float> power;
  static void Fields(auto& self, auto&& field) {
    // Here a number comes before the name, while Slot gives names only; both forms must work, also
    // one inside the other.
    field(1, "name", self.name);
    field(2, "slots", self.slots);
    field(3, "power", self.power);
  }
};

TEST(Fields, RecordsBecomeMapsAndComeBack) {
  const Team team{"first", {{7, Color::Blue}, {8, Color::Red}}, 1.5f};
  const Value value = ToValue(team);
  // Fields appear in the order Fields visits them, and an enum is written as its number, so Blue
  // gives 1.
  EXPECT_EQ(value.ToString(), "{name: first, slots: [{hero: 7, color: 1}, {hero: 8, color: 0}], power: 1.5}");
  Team copy;
  EXPECT_TRUE(FromValue(value, copy));
  EXPECT_EQ(ToValue(copy), value);
}

TEST(Fields, AreReachedByName) {
  Team team;
  EXPECT_TRUE(SetField(team, "name", "second"));
  EXPECT_EQ(GetField(team, "name"), Value("second"));
  // A value of the wrong kind is refused by the return value, just like an unknown name, and not
  // by an exception.
  EXPECT_FALSE(SetField(team, "name", 5));
  EXPECT_FALSE(SetField(team, "missing", 5));
  EXPECT_EQ(GetField(team, "missing"), std::nullopt);
}

}  // namespace
}  // namespace core
