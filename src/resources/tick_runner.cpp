#include "resources/tick_runner.h"

#include "engine/clock.h"
#include "engine/log.h"

namespace Game::Common {

TickRunner& TickRunner::GetInstance() {
  static TickRunner runner;
  return runner;
}

std::uint32_t TickRunner::Now() {
  return static_cast<std::uint32_t>(static_cast<std::uint64_t>(engine::Clock::preciseTime() * 1000));
}

void TickRunner::List::Add(ITicker* ticker, int delay) {
  TickVO* entry = Find(ticker);
  if (!entry) entry = &entries_.emplace_back();
  *entry = {ticker, delay, Now()};
}

void TickRunner::List::Remove(const ITicker* ticker) {
  if (TickVO* entry = Find(ticker)) entry->ticker = nullptr;  // leaves at the end of the next pass
}

TickRunner::TickVO* TickRunner::List::Find(const ITicker* ticker) {
  const auto found =
      std::find_if(entries_.begin(), entries_.end(), [&](const TickVO& entry) { return entry.ticker.get() == ticker; });
  return ticker && found != entries_.end() ? &*found : nullptr;
}

void TickRunner::List::Pass(void (ITicker::*tick)()) {
  const std::uint32_t now = Now();
  for (std::size_t i = 0; i < entries_.size(); ++i) {  // a tick may add entries
    const TickVO& entry = entries_[i];
    ITicker* const ticker = entry.ticker.get();
    if (!ticker) continue;
    if (entry.delayMSTime != -1 && static_cast<std::int64_t>(now - entry.lastMSTimeStamp) < entry.delayMSTime) continue;
    engine::Guard("running a ticker", [&] { (ticker->*tick)(); });
    entries_[i].lastMSTimeStamp = now;
  }
  std::erase_if(entries_, [](const TickVO& entry) { return !entry.ticker; });
}

}  // namespace Game::Common
