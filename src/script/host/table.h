#pragma once

#include <string>

#include "script/host/reference.h"

/// Typed reads from a script table that a reference keeps. Main thread only.
namespace script {

/// T is bool, int, float or std::string; Key is an index from 1, a text, or a FieldName. Missing values read as 0,
/// false or an empty text; a value of another type throws core::BadValue. False, and nothing read, when the table is
/// gone.
template <class T, class Key>
bool ReadValue(const Reference& table, Key& key, T& value);

/// A nested table. Empty when there is none; a value that is no table is logged.
template <class Key>
Reference ReadTable(const Reference& table, Key& key);

/// How many elements it has from 1 on, as ListSize tells; 0 when the table is gone.
int TableLength(const Reference& table);

}  // namespace script
