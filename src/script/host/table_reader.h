#pragma once

struct lua_State;

namespace script {

/// A field name that is read again and again. Its text must be a literal.
struct FieldName {
  const char* text;
  int position = 0;     // in the reader's stack, ...
  int interpreter = 0;  // ... of this interpreter
};

/// Reads many fields of one table quickly: the table stays on a stack of the reader's own, and so do known names. So
/// does the list that it was found in, for the next entry. Nothing ever runs on that stack: reads are raw, and whatever
/// could collect garbage happens elsewhere.
class TableReader {
 public:
  explicit TableReader(lua_State* lua);

  /// Puts a field of the referenced table on top of the reader's stack, in place of the last one, and returns its type.
  /// kRefused for a table with a metatable, which raw reads would miss.
  int Read(int reference, FieldName& name);
  int Read(int reference, const char* name);
  int Read(int reference, int index);
  lua_State* stack() const { return stack_; }
  static constexpr int kRefused = -2;

  /// Says that the table on top of the reader's stack, just read, got this reference: its fields are likely next.
  void Expect(int reference);
  /// Called for a reference that is about to be released.
  void Forget(int reference) {
    for (int& opened : opened_) {
      if (reference == opened) opened = -1;
    }
  }
  /// Called when a script gives a table a metatable, since it may be one of those that are open.
  void ForgetAll() { opened_[0] = opened_[1] = -1; }

 private:
  enum Place { kRecord = 1, kList };  // on the stack: what was last read by name, and by index

  bool Open(int reference, Place place) { return reference == opened_[place - 1] || Reopen(reference, place); }
  bool Reopen(int reference, Place place);
  bool Keep(int reference, Place place);
  void Learn(FieldName& name);

  lua_State* lua_;
  lua_State* stack_;  // the tables of opened_; then the names; on top the field
  int opened_[2] = {-1, -1};
  int interpreter_;  // interpreters are numbered from 1
};

}  // namespace script
