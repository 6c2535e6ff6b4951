#pragma once

#include <cstdint>
#include <vector>

#include "engine/object.h"

namespace Game::Common {

/// Is called every frame, or every given number of milliseconds, without being a component.
class ITicker : public engine::Object {
 public:
  virtual void OnTick() = 0;
  virtual void OnLateTick() {}
};

/// Calls the tickers. It runs on scaled game time and does not own them: one that is destroyed just leaves.
class TickRunner {
 public:
  struct TickVO {
    engine::Ptr<ITicker> ticker;  // missing once it was removed
    int delayMSTime = -1;         // between two ticks; -1 is every pass
    std::uint32_t lastMSTimeStamp = 0;
  };

  static TickRunner& GetInstance();
  /// Milliseconds of game time since the start.
  static std::uint32_t Now();

  /// Adds a ticker; one that is known gets the new delay. The first tick with a delay comes a whole delay from now.
  void AddTicker(ITicker* ticker, int delayMSTime) { frame_.Add(ticker, delayMSTime); }
  void RemoveTicker(const ITicker* ticker) { frame_.Remove(ticker); }
  bool HasTicker(const ITicker* ticker) { return GetTicker(ticker) != nullptr; }
  /// Null when it is not there. Good until tickers are added or a pass is over.
  TickVO* GetTicker(const ITicker* ticker) { return frame_.Find(ticker); }

  void AddLateTicker(ITicker* ticker, int delayMSTime) { late_.Add(ticker, delayMSTime); }
  void RemoveLateTicker(const ITicker* ticker) { late_.Remove(ticker); }
  bool HasLateTicker(const ITicker* ticker) { return GetLateTicker(ticker) != nullptr; }
  TickVO* GetLateTicker(const ITicker* ticker) { return late_.Find(ticker); }

  /// Tickers that are added meanwhile take part. What one throws is logged, and the next is called.
  void Update() {
    ++pass_;
    frame_.Pass(&ITicker::OnTick);
  }
  void LateUpdate() { late_.Pass(&ITicker::OnLateTick); }
  /// Returns the number of the frame pass that runs, or ran last.
  int pass() const { return pass_; }

 private:
  class List {
   public:
    void Add(ITicker* ticker, int delay);
    void Remove(const ITicker* ticker);
    TickVO* Find(const ITicker* ticker);
    void Pass(void (ITicker::*tick)());

   private:
    std::vector<TickVO> entries_;
  };

  List frame_, late_;
  int pass_ = 0;
};

}  // namespace Game::Common
