/*
 * Builds one fixed answer of 50 rows from arithmetic on the row index, without clock or random
 * numbers, so each codec benchmark that calls it works on equal data.
 */
#pragma once

#include "core/value.h"

namespace benchmarks {

/// What the chat service answers when a player opens a busy group: rows of cursor, sender, type, message id, deleted
/// flag, text, attributes and time.
inline core::Map ChatHistory() {
  static constexpr const char* kTexts[] = {"gg",
                                           "anyone up for the tower tonight? we need two more for floor 12",
                                           "好的，我马上来！",
                                           "Wer hat noch Splitter für den Drachen übrig? Ich tausche gegen Gold.",
                                           "lol",
                                           "今晚八点公会战，请大家准时上线",
                                           "thx for the gift, that was the last piece I needed for the sword",
                                           "ok"};
  core::List rows;
  for (int i = 0; i < 50; ++i) {
    // 37 and 90 share no factor, so all 50 names differ: row 3 gives 111 % 90 = 21 and
    // "Player1021".
    const auto name = "Player" + std::to_string(1000 + i * 37 % 90);
    // This is JSON inside a string, so a JSON writer has to escape its quotes.
    const auto attrs = "{\"name\":\"" + name + "\",\"level\":" + std::to_string(20 + i) + ",\"head\":\"hero_" +
                       std::to_string(i % 12) + "\"}";
    // The message ids lie above 2^53, so a codec that passed them through a double could change
    // them.
    rows.push_back(core::List{std::int64_t{883201177} + i, std::int64_t{7000120} + i % 9, std::uint8_t{30},
                              std::int64_t{115203377712345678} + i * 997, false, kTexts[i % 8], attrs,
                              std::int64_t{1700000000000} + i * 1777});
  }
  return {{"num", 50},
          {"lastid", std::int64_t{883201177}},
          {"begin", std::int64_t{1700000000000}},
          {"end", std::int64_t{1700000090000}},
          {"msgs", std::move(rows)}};
}

}  // namespace benchmarks
