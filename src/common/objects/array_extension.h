/*
 * Offers searching, sorting, copying and byte access on vectors treated as arrays of fixed size.
 * Operations on a range get their iterators from Begin, and those on bytes their pointer from
 * Bytes; both call Check first, so a bad range throws before anything is written. Overloads
 * without a range mostly pass the whole array to the one that takes it. Indexes are signed, which
 * lets searches report a missing value as a negative number.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <functional>
#include <numeric>
#include <stdexcept>
#include <type_traits>
#include <vector>

namespace Game::Common {

/// Operations on arrays, whose size stays. A range is its first index and its length; one that leaves the array throws
/// std::out_of_range, and nothing has changed.
class ArrayExtension {
 public:
  using Index = std::int64_t;
  template <class T>
  using Array = std::vector<T>;

  /// Empties every element.
  template <class T>
  static void ClearAll(Array<T>& array) {
    std::ranges::fill(array, T());
  }
  template <class T>
  static void Clear(Array<T>& array, Index index, Index length) {
    std::fill_n(Begin(array, index, length), length, T());
  }
  /// Arrays have one dimension, 0.
  template <class T>
  static bool WithinIndex(const Array<T>& array, Index index, int dimension = 0) {
    if (dimension != 0) throw std::out_of_range("the array has one dimension");
    return index >= 0 && index < std::ssize(array);
  }

  // Searching. -1 when there is none.
  template <class T>
  static Index IndexOf(const Array<T>& array, const T& value, Index start = 0) {
    // A start equal to the size leaves an empty range and gives -1; a larger one makes the count
    // negative and throws.
    return IndexOf(array, value, start, std::ssize(array) - start);
  }
  template <class T>
  static Index IndexOf(const Array<T>& array, const T& value, Index start, Index count) {
    const auto begin = Begin(array, start, count), end = begin + count, found = std::find(begin, end, value);
    // The result counts from the front of the array, not from the start: looking for 5 in {5, 7,
    // 5} from index 1 gives 2.
    return found == end ? -1 : found - array.begin();
  }
  /// Goes backwards from the start, or from the end.
  template <class T>
  static Index LastIndexOf(const Array<T>& array, const T& value) {
    // For an empty array the start is -1 and the count 0, which becomes the valid empty range at
    // 0.
    return LastIndexOf(array, value, std::ssize(array) - 1, std::ssize(array));
  }
  template <class T>
  static Index LastIndexOf(const Array<T>& array, const T& value, Index start) {
    return LastIndexOf(array, value, start, start + 1);
  }
  // The start is the last index of the range, which reaches back over `count` elements. In {5, 7,
  // 5, 9} a start of 2 and a count of 2 cover the indexes 1 and 2.
  template <class T>
  static Index LastIndexOf(const Array<T>& array, const T& value, Index start, Index count) {
    const auto begin = Begin(array, start - count + 1, count);
    for (Index i = count; i-- > 0;) {
      if (begin[i] == value) return start - count + 1 + i;
    }
    return -1;
  }
  /// Searches sorted elements. When the value is missing, returns the complement (~) of the place where it belongs.
  template <class T, class Less = std::less<>>
  static Index BinarySearch(const Array<T>& array, const T& value, Less less = {}) {
    return BinarySearch(array, 0, std::ssize(array), value, less);
  }
  // The range must already be sorted by the same `less`. Of equal elements the first is found.
  template <class T, class Less = std::less<>>
  static Index BinarySearch(const Array<T>& array, Index index, Index length, const T& value, Less less = {}) {
    const auto begin = Begin(array, index, length), end = begin + length;
    const auto found = std::lower_bound(begin, end, value, less);
    const Index at = found - array.begin();
    // Looking for 4 in {1, 3, 5} stops at index 2 and returns ~2, which is -3; applying ~ again
    // gives the place to insert. Even place 0 stays distinguishable, as ~0 is -1.
    return found != end && !less(value, *found) ? at : ~at;
  }

  // Order
  template <class T>
  static void Reverse(Array<T>& array) {
    std::ranges::reverse(array);
  }
  template <class T>
  static void Reverse(Array<T>& array, Index index, Index length) {
    const auto begin = Begin(array, index, length);
    std::reverse(begin, begin + length);
  }
  // The constraint keeps a second array from being taken for a comparison, so that Sort(keys,
  // items) picks the overload for pairs.
  template <class T, class Less = std::less<>>
  requires(std::predicate<Less, T, T>) static void Sort(Array<T>& array, Less less = {}) {
    std::ranges::sort(array, less);
  }
  template <class T, class Less = std::less<>>
  static void Sort(Array<T>& array, Index index, Index length, Less less = {}) {
    const auto begin = Begin(array, index, length);
    std::sort(begin, begin + length, less);
  }
  /// Sorts the keys, and moves the items as their keys do.
  template <class K, class T, class Less = std::less<>>
  static void Sort(Array<K>& keys, Array<T>& items, Less less = {}) {
    // The keys set the length: fewer items than keys throw, and surplus items stay where they are.
    Sort(keys, items, 0, std::ssize(keys), less);
  }
  template <class K, class T, class Less = std::less<>>
  static void Sort(Array<K>& keys, Array<T>& items, Index index, Index length, Less less = {}) {
    const auto key = Begin(keys, index, length);
    const auto item = Begin(items, index, length);
    Array<Index> order(static_cast<std::size_t>(length));
    std::iota(order.begin(), order.end(), 0);
    // Sorts positions rather than elements, so one order serves both arrays: the keys {3, 1, 2}
    // give {1, 2, 0}, which turns the items {a, b, c} into {b, c, a}. Being stable, it keeps items
    // with equal keys in their order.
    std::ranges::stable_sort(order, less, [&](Index i) -> const K& { return key[i]; });
    // The loop below overwrites both ranges in place, so it has to read from copies.
    const Array<K> oldKeys(key, key + length);
    const Array<T> oldItems(item, item + length);
    for (Index i = 0; i < length; ++i) {
      const auto from = static_cast<std::size_t>(order[static_cast<std::size_t>(i)]);
      key[i] = oldKeys[from];
      item[i] = oldItems[from];
    }
  }

  // Copies; the two may be parts of the same array.
  template <class T>
  static void Copy(const Array<T>& from, Array<T>& to, Index length) {
    Copy(from, 0, to, 0, length);
  }
  template <class T>
  static void Copy(const Array<T>& from, Index fromIndex, Array<T>& to, Index toIndex, Index length) {
    const auto source = Begin(from, fromIndex, length);
    const auto target = Begin(to, toIndex, length);
    // When the target lies further on in the same array, copying forwards would overwrite elements
    // not yet read. Moving three elements of {1, 2, 3, 4} from 0 to 1 gives {1, 1, 2, 3}
    // backwards, but would give {1, 1, 1, 1} forwards.
    if (&from == &to && fromIndex < toIndex) {
      std::copy_backward(source, source + length, target + length);
    } else {
      std::copy_n(source, length, target);
    }
  }
  /// Copies all elements, or none: also when copying one throws.
  template <class T>
  static void ConstrainedCopy(const Array<T>& from, Index fromIndex, Array<T>& to, Index toIndex, Index length) {
    const auto source = Begin(from, fromIndex, length);
    const auto target = Begin(to, toIndex, length);
    // Whatever throws while copying does so here, before the target is touched. The detour also
    // makes overlapping ranges work.
    Array<T> copies(source, source + length);
    std::ranges::move(copies, target);
  }

  // The bytes of numbers
  template <class T>
  static Index ByteLength(const Array<T>& array) {
    static_assert(std::is_arithmetic_v<T>);
    return std::ssize(array) * static_cast<Index>(sizeof(T));
  }
  template <class T>
  static std::uint8_t GetByte(const Array<T>& array, Index index) {
    std::uint8_t byte;
    std::memcpy(&byte, Bytes(array, index, 1), 1);
    return byte;
  }
  template <class T>
  static void SetByte(Array<T>& array, Index index, std::uint8_t value) {
    // The cast only removes the const that Bytes adds; the array itself may be changed here.
    std::memcpy(const_cast<char*>(Bytes(array, index, 1)), &value, 1);
  }
  // Offsets and count are in bytes, not elements: two 32-bit numbers need a count of 8. The
  // element types may differ, as the bytes are taken as they lie in memory.
  template <class T, class U>
  static void BlockCopy(const Array<T>& src, Index srcOffset, Array<U>& dst, Index dstOffset, Index count) {
    const char* const from = Bytes(src, srcOffset, count);
    char* const to = const_cast<char*>(Bytes(dst, dstOffset, count));
    // An empty vector may have a null data pointer, which memmove must not get even for 0 bytes.
    if (count > 0) std::memmove(to, from, static_cast<std::size_t>(count));
  }

 private:
  static void Check(Index size, Index index, Index length) {
    // Subtracting avoids the overflow that index + length could have. With size 5 and length 2 the
    // last valid index is 3; an empty range may also start at 5, just past the end.
    if (index < 0 || length < 0 || index > size - length) throw std::out_of_range("the range leaves the array");
  }
  static auto Begin(auto& array, Index index, Index length) {
    Check(std::ssize(array), index, length);
    return array.begin() + index;
  }
  template <class T>
  static const char* Bytes(const Array<T>& array, Index index, Index length) {
    Check(ByteLength(array), index, length);
    return reinterpret_cast<const char*>(array.data()) + index;
  }
};

}  // namespace Game::Common
