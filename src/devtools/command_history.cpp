/*
 * Writes the command history as a serialized hash table and reads it back. FormatHistory puts out
 * a fixed head, a few numbers, references to two lists and then the lists themselves, keys before
 * values. ParseHistory goes through the same sequence with a Reader, which takes bytes from the
 * front and throws at the first that does not fit. Numbers tie the parts together: the head names
 * its lists by number, and a text can stand for an earlier one by number. A change to the layout
 * has to be made on both sides.
 */
#include "devtools/command_history.h"

#include <cstdint>
#include <stdexcept>
#include <vector>

namespace Game::Utility {
namespace {

using namespace std::string_view_literals;

// The byte that opens each record. ParseHistory expects three of them as literals: "\x09" is
// kReference, "\x10" is kArray and "\x0B" is kEnd.
enum Record : std::uint8_t { kText = 6, kReference = 9, kEnd = 11, kArray = 16 };

// The stream's head and the class of its one object, number 1, up to the values of its members.
constexpr std::string_view kTable =
    "\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0"
    "\4\1\0\0\0\x1CSystem.Collections.Hashtable\7\0\0\0"
    "\nLoadFactor\7Version\x08"
    "Comparer\x10HashCodeProvider\x08HashSize\4Keys\6Values"
    "\0\0\3\3\0\5\5\x0B\x08\x1CSystem.Collections.IComparer\x24System.Collections.IHashCodeProvider\x08"sv;
constexpr std::string_view kLoadFactor = "\xEC\x51\x38\x3F"sv;  // 0.72
constexpr std::string_view kUsualOrder = "\x0A\x0A"sv;          // neither comparer nor hash provider

// Holds for writing only; ParseHistory accepts whatever numbers the file gives its lists.
constexpr int kKeys = 2, kValues = 3;  // the numbers that we give the two lists

// Looks at the caller's bytes without copying them, so they must outlive it.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : rest_(bytes) {}

  // Every other read goes through here, so this one check keeps them all inside the file.
  std::string_view Take(std::size_t size) {
    if (size > rest_.size()) throw std::invalid_argument("the history ends early");
    const std::string_view taken = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return taken;
  }
  void Expect(std::string_view bytes) {
    if (Take(bytes.size()) != bytes) throw std::invalid_argument("the history holds more than commands");
  }
  std::uint8_t Byte() { return static_cast<std::uint8_t>(Take(1)[0]); }
  std::uint32_t Number() {
    std::uint32_t number = 0;
    for (int shift = 0; shift < 32; shift += 8) number |= std::uint32_t{Byte()} << shift;
    return number;
  }
  std::string Text() {
    std::size_t size = 0;
    // The length comes in groups of seven bits, the lowest first, and a set high bit says that
    // another follows. The bytes AC 02 give 44 + (2 << 7) = 300. At most three such bytes are
    // accepted, and the size is checked before any text is taken.
    for (int shift = 0;; shift += 7) {
      const std::uint8_t byte = Byte();
      size |= std::size_t{byte & 0x7Fu} << shift;
      if (size > kLongestCommand || shift > 14) throw std::invalid_argument("the history has too long a text");
      if (byte < 0x80) return std::string(Take(size));
    }
  }
  /// A list of texts. One that was written before is only referred to.
  std::vector<std::string> Texts() {
    const std::uint32_t count = Number();
    if (count > kMostCommands) throw std::invalid_argument("the history is too long");
    std::vector<std::string> texts;
    for (std::uint32_t i = 0; i < count; ++i) {
      const std::uint8_t record = Byte();
      const std::uint32_t id = Number();
      if (record == kText) {
        // Kept under its number for later references. known_ belongs to the reader and not to one
        // list, so a value can refer to a text among the keys.
        texts.push_back(known_[id] = Text());
      } else if (record == kReference && known_.contains(id)) {
        texts.push_back(known_[id]);
      } else {
        throw std::invalid_argument("the history holds something that is no text");
      }
    }
    return texts;
  }

 private:
  std::string_view rest_;
  std::map<std::uint32_t, std::string> known_;
};

void AppendNumber(std::string& bytes, std::size_t number) {
  for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(number >> shift);
}
void AppendText(std::string& bytes, int id, std::string_view text) {
  bytes += static_cast<char>(kText);
  AppendNumber(bytes, static_cast<std::size_t>(id));
  std::size_t size = text.size();
  // The counterpart of Reader::Text: 300 becomes AC, its low seven bits with the high bit set, and
  // then 02.
  for (; size >= 0x80; size >>= 7) bytes += static_cast<char>(size | 0x80);
  bytes += static_cast<char>(size);
  bytes += text;
}

/// Readers lay out that many places: a prime with room for all.
std::size_t Places(std::size_t count) {
  const auto isPrime = [](std::size_t number) {
    for (std::size_t divisor = 2; divisor * divisor <= number; ++divisor) {
      if (number % divisor == 0) return false;
    }
    return true;
  };
  // Three places for two commands keep the table less full than the load factor of 0.72. Ten
  // commands start at 18 and get 19 places; none get 3.
  std::size_t places = 3 + count * 3 / 2;
  while (!isPrime(places)) ++places;
  return places;
}

}  // namespace

CommandHistory ParseHistory(std::string_view file) {
  Reader reader(file);
  reader.Expect(kTable);
  reader.Expect(kLoadFactor);
  reader.Number();  // how often it was changed
  reader.Expect(kUsualOrder);
  reader.Number();  // places
  std::uint32_t ids[2];
  for (std::uint32_t& id : ids) {
    reader.Expect("\x09");
    id = reader.Number();
  }
  // Kept by number, so the lists may follow in either order whatever the head names first.
  std::map<std::uint32_t, std::vector<std::string>> lists;
  for (int i = 0; i < 2; ++i) {
    reader.Expect("\x10");
    const std::uint32_t id = reader.Number();
    lists[id] = reader.Texts();
  }
  reader.Expect("\x0B");
  // Looking up a number that no list has adds an empty list: lists 2 and 3 with a reference to 5
  // make three, which the size check refuses. std::map keeps the first reference valid when the
  // second lookup inserts.
  const std::vector<std::string>&keys = lists[ids[0]], &values = lists[ids[1]];
  if (lists.size() != 2 || keys.size() != values.size())
    throw std::invalid_argument("the history has commands without a name");
  CommandHistory history;
  // For a key that occurs twice, the first value stays.
  for (std::size_t i = 0; i < keys.size(); ++i) history.emplace(keys[i], values[i]);
  return history;
}

// Checks no limits itself. Callers keep within kMostCommands and kLongestCommand, as ParseHistory
// throws beyond them.
std::string FormatHistory(const CommandHistory& history) {
  std::string file;
  file.append(kTable).append(kLoadFactor);
  AppendNumber(file, history.size());
  file += kUsualOrder;
  AppendNumber(file, Places(history.size()));
  for (const int list : {kKeys, kValues}) {
    file += static_cast<char>(kReference);
    AppendNumber(file, static_cast<std::size_t>(list));
  }
  // Texts are numbered on from the lists, across both calls of append. Two commands get 4 and 5
  // for the keys, 6 and 7 for the values.
  int id = kValues;
  const auto append = [&](int list, auto text) {
    file += static_cast<char>(kArray);
    AppendNumber(file, static_cast<std::size_t>(list));
    AppendNumber(file, history.size());
    // Both calls walk the same sorted map, which puts each value at the position of its key.
    for (const auto& command : history) AppendText(file, ++id, text(command));
  };
  append(kKeys, [](const auto& command) { return std::string_view(command.first); });
  append(kValues, [](const auto& command) { return std::string_view(command.second); });
  return file += static_cast<char>(kEnd);
}

}  // namespace Game::Utility
