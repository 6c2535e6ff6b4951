#include "engine/function_names.h"

#include <link.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <unordered_map>
#include <vector>

#include "engine/type_name.h"

namespace engine {
namespace {

using Address = ElfW(Addr);
using Names = std::unordered_map<Address, std::string>;

/// The functions and variables that a loaded module offers by name.
struct Symbols {
  const ElfW(Sym) * list = nullptr;
  const char* names = nullptr;
  std::size_t count = 0;

  Symbols(const ElfW(Dyn) * entry, Address base) {
    for (; entry->d_tag != DT_NULL; ++entry) {
      const Address value = entry->d_un.d_ptr;
      const void* const at = reinterpret_cast<const void*>(value < base ? value + base : value);  // some loaders add it
      if (entry->d_tag == DT_SYMTAB) list = static_cast<const ElfW(Sym)*>(at);
      if (entry->d_tag == DT_STRTAB) names = static_cast<const char*>(at);
      if (entry->d_tag == DT_GNU_HASH) count = Count(static_cast<const std::uint32_t*>(at));
    }
  }
  /// Only the table that finds them by name tells: its last chain ends with the last of them.
  static std::size_t Count(const std::uint32_t* table) {
    const std::uint32_t buckets = table[0], first = table[1], filter = table[2] * (sizeof(Address) / 4);
    const std::uint32_t* const bucket = table + 4 + filter;
    std::uint32_t last = buckets > 0 ? *std::max_element(bucket, bucket + buckets) : 0;
    if (last < first) return first;
    while ((bucket[buckets + last - first] & 1) == 0) ++last;
    return last + 1;
  }
};

/// Names all addresses in one module that have no name yet. There are tens of thousands of symbols, in no order: they
/// are passed once for all, not once for each.
int NameThoseIn(dl_phdr_info* module, std::size_t, void* data) {
  const Address base = module->dlpi_addr;
  const std::span parts(module->dlpi_phdr, module->dlpi_phnum);
  std::vector<Names::value_type*> wanted;
  for (auto& each : *static_cast<Names*>(data)) {
    const auto holds = [&](const ElfW(Phdr) & part) {
      return part.p_type == PT_LOAD && each.first - base - part.p_vaddr < part.p_memsz;
    };
    if (each.second.empty() && std::ranges::any_of(parts, holds)) wanted.push_back(&each);
  }
  if (wanted.empty()) return 0;
  const auto address = [](const Names::value_type* each) { return each->first; };
  std::ranges::sort(wanted, {}, address);
  for (const ElfW(Phdr) & part : parts) {
    if (part.p_type != PT_DYNAMIC) continue;
    const Symbols symbols(reinterpret_cast<const ElfW(Dyn)*>(base + part.p_vaddr), base);
    for (const ElfW(Sym) & symbol : std::span(symbols.list, symbols.count)) {
      const Address begin = base + symbol.st_value;
      auto next = symbol.st_shndx == SHN_UNDEF ? wanted.end() : std::ranges::lower_bound(wanted, begin, {}, address);
      for (; next != wanted.end() && (*next)->first - begin < symbol.st_size; ++next) {
        (*next)->second = Demangled(symbols.names + symbol.st_name);
      }
    }
  }
  for (Names::value_type* each : wanted) {
    char place[24];
    std::snprintf(place, sizeof place, "(+%#zx)", static_cast<std::size_t>(each->first - base));
    if (each->second.empty()) each->second = module->dlpi_name + std::string(place);
  }
  return 0;
}

}  // namespace

std::string FunctionNames(std::span<void* const> addresses) {
  thread_local auto& known = *new Names;  // the same come again and again; outlives every writer
  bool areKnown = true;
  for (void* const each : addresses) areKnown &= !known.try_emplace(reinterpret_cast<Address>(each)).second;
  if (!areKnown) dl_iterate_phdr(NameThoseIn, &known);
  std::string lines;
  for (void* const each : addresses) lines += known[reinterpret_cast<Address>(each)] + '\n';
  return lines;
}

}  // namespace engine
