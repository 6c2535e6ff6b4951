/*
 * Keeps the tables that all messaging clients of the process share: sessions, clients by project
 * and user, clients waiting for an automatic login, and reusable file connections, all in one
 * State behind one mutex. A background thread, started on demand by the functions that register a
 * session, delay a login or keep a file connection, makes a pass at least about once a second: it
 * closes sessions without pings, drops idle file connections and starts due logins. A network
 * change closes settled sessions and may put them on the login list, which that thread works off
 * while there is a network. After Close the thread cannot start again until Init.
 */
#include "messaging/mirl_control_center.h"

#include <condition_variable>
#include <map>
#include <thread>
#include <vector>

#include "messaging/mirl_client.h"
#include "messaging/status_monitor.h"
#include "rpc/client_engine.h"
#include "rpc/tcp_client.h"
#include "rpc/thread_name.h"

namespace com::zemo::mirl {
namespace {

using Steady = std::chrono::steady_clock;
using Client = std::shared_ptr<MirlClient>;

constexpr auto kTick = std::chrono::seconds(1);

// Uninited counts as offline too, so no automatic login starts before the first network report.
bool IsOnline(int network) {
  return network == NetworkType_4G || network == NetworkType_Wifi;
}

}  // namespace

struct MirlControlCenter::State {
  // Atomic because it is read and exchanged without interLocker, by NetworkStatus, ReloginCheck
  // and NetworkChanged.
  std::atomic<int> networkType = NetworkType_Uninited;

  std::mutex interLocker;  // guards all below
  std::condition_variable changed;
  std::map<std::int64_t, Client> mirlClients;                             // sessions, by connection
  std::map<std::pair<std::int64_t, std::int64_t>, Client> pidUidClients;  // of getInstance, by project and user
  // Weak keys, so waiting does not keep a client alive. owner_less compares the owners, which
  // still works once the client is gone, so expired entries can be found and erased.
  std::map<std::weak_ptr<MirlClient>, Steady::time_point, std::owner_less<>> reloginClients;
  struct FileGate {
    std::shared_ptr<TCPClient> client;
    Steady::time_point used;
  };
  std::multimap<std::string, FileGate> fileClients;  // by endpoint
  // The first is true from the start of the thread until Close; the second keeps CheckRoutineInit
  // from starting another one until the next Init.
  bool routineRunning = false, ended = false;
  std::thread routineThread;

  // Returns copies, so that callers can close clients without holding the mutex. It is not
  // recursive, and UnregisterSession and DelayRelogin take it too.
  std::vector<Client> Sessions() {
    const std::scoped_lock lock(interLocker);
    std::vector<Client> all;
    for (const auto& [connection, client] : mirlClients) all.push_back(client);
    return all;
  }
  Client Session(std::int64_t connectionId) {
    const std::scoped_lock lock(interLocker);
    const auto found = mirlClients.find(connectionId);
    return found == mirlClients.end() ? nullptr : found->second;
  }
  /// Returns when the routine has something to do. Call it under the lock.
  Steady::time_point NextPass() const {
    Steady::time_point next = Steady::now() + kTick;
    // Offline, the due times must not count: ReloginCheck leaves overdue entries alone then, and
    // the routine would spin on a time already past. Online, a login due in 300 ms shortens the
    // wait to that, while one due in 5 s leaves it at the tick.
    if (!IsOnline(networkType)) return next;
    for (const auto& [client, due] : reloginClients) next = std::min(next, due);
    return next;
  }
};

/// Never destroyed: threads may outlive main when nobody closes it.
MirlControlCenter::State& MirlControlCenter::state() {
  static State& state = *new State;
  return state;
}

void MirlControlCenter::Init(const MirlConfig& config) {
  MirlConfig::Config(config);
  {
    const std::scoped_lock lock(state().interLocker);
    state().ended = false;
  }
  StatusMonitor::Instance().Report();
}

void MirlControlCenter::Close() {
  State& all = state();
  {
    const std::scoped_lock lock(all.interLocker);
    // Set in the same locked section that clears routineRunning, so that no other thread can start
    // a new routine while the old one is being joined.
    all.ended = true;
    all.networkType = NetworkType_Uninited;
    // A second Close, or one before the routine ever ran, returns here, since there is no thread
    // to join.
    if (!std::exchange(all.routineRunning, false)) return;
  }
  all.changed.notify_all();
  // The lock has to be free here: the routine needs it to wake up, see the flag and leave.
  all.routineThread.join();
  for (const Client& client : all.Sessions()) client->Close(true, true);
  const std::scoped_lock lock(all.interLocker);
  all.mirlClients.clear();
  all.pidUidClients.clear();
  all.reloginClients.clear();
  all.fileClients.clear();
}

// --- The routine ----------------------------------------------------------------------------------------------

void MirlControlCenter::CheckRoutineInit() {
  State& all = state();
  const std::scoped_lock lock(all.interLocker);
  // The exchange under the lock lets one caller only start the thread. Assigning over a
  // std::thread that is still joinable ends the process, so the old one must have been joined by
  // then.
  if (all.ended || std::exchange(all.routineRunning, true)) return;
  all.routineThread = std::thread(RoutineFunc);
}

void MirlControlCenter::RoutineFunc() {
  NameThread("Mirl.ControlCenter.RoutineThread");
  State& all = state();
  std::unique_lock lock(all.interLocker);
  while (all.routineRunning) {
    // Needs no predicate: after an early wake the steps check their own times again. A
    // notification during a pass is not lost either, because NextPass looks at the list anew
    // before the next wait.
    all.changed.wait_until(lock, all.NextPass());
    if (!all.routineRunning) return;
    lock.unlock();
    for (const auto step : {CloseDeadSessions, CheckFileGateClients, ReloginCheck}) {
      // Guarded one by one, so that a failure in one step neither skips the next nor leaves the
      // thread function, which would end the process.
      common::Guard(MirlConfig::errorRecorder(), "", step);
    }
    lock.lock();
  }
}

void MirlControlCenter::CloseDeadSessions() {
  for (const Client& client : state().Sessions()) {
    if (!client->ConnectionIsAlive()) client->Close(false, true);
  }
}

/// A connection that a file still uses ends with that.
void MirlControlCenter::CheckFileGateClients() {
  // Locals are destroyed in reverse order, so this one, declared before the lock, goes after its
  // release.
  std::vector<std::shared_ptr<TCPClient>> idle;  // end outside the lock
  State& all = state();
  const auto limit = Steady::now() - std::chrono::seconds(MirlConfig::fileGateClientHoldingSeconds);
  const std::scoped_lock lock(all.interLocker);
  for (auto gate = all.fileClients.begin(); gate != all.fileClients.end();) {
    if (gate->second.used > limit) {
      ++gate;
    } else {
      idle.push_back(std::move(gate->second.client));
      gate = all.fileClients.erase(gate);
    }
  }
}

void MirlControlCenter::ReloginCheck() {
  State& all = state();
  if (!IsOnline(all.networkType)) return;
  std::vector<Client> due;
  {
    const std::scoped_lock lock(all.interLocker);
    const auto now = Steady::now();
    // Due entries leave the list before anything is started; otherwise the DelayRelogin below
    // would find the old entry and keep its past time. Entries of clients that no longer exist are
    // dropped on the way.
    std::erase_if(all.reloginClients, [&](const auto& waiting) {
      if (waiting.second > now) return false;
      if (Client client = waiting.first.lock()) due.push_back(std::move(client));
      return true;
    });
  }
  for (const Client& client : due) {
    if (client->Status() == ClientStatus::Connecting) {
      DelayRelogin(client, 1000);  // that login may fail
    } else {
      // On a worker, because StartRelogin calls the application's processor, which could hold up
      // the routine for everybody.
      ClientEngine::RunTask([client] { client->StartRelogin(); });
    }
  }
}

// --- The network ----------------------------------------------------------------------------------------------

int MirlControlCenter::NetworkStatus() {
  return state().networkType;
}

void MirlControlCenter::NetworkChanged(int type) {
  State& all = state();
  int before = NetworkType_Uninited;
  // Makes the first known type a mere record: Uninited becomes Wifi here, the exchange below
  // returns Wifi as well, and no session is closed.
  all.networkType.compare_exchange_strong(before, type);
  if (type == NetworkType_Unknown) type = NetworkType_Unreachable;
  before = all.networkType.exchange(type);
  if (before == type) return;
  ClientEngine::RunTask([before, type] {
    State& center = state();
    // Unreachable to Wifi is isBack, Wifi to 4G is isOther, and Wifi to Unreachable is neither.
    const bool isBack = before == NetworkType_Unreachable && IsOnline(type);
    const bool isOther = IsOnline(before) && IsOnline(type);
    std::vector<Client> ending;
    for (const Client& client : center.Sessions()) {
      // A login under way is left to succeed or fail by itself.
      if (client->Status() != ClientStatus::Connecting) ending.push_back(client);
    }
    {
      const std::scoped_lock lock(center.interLocker);
      const auto now = Steady::now();
      if (isBack) {
        // Waiting times grown by earlier failures no longer matter: a client with 20 seconds left
        // is due at once.
        for (auto& [client, due] : center.reloginClients) due = now;
      }
      if (!isOther) {
        // Done before the Close calls below, so that a later DelayRelogin for the same client
        // finds this entry and cannot push its time back. Without a network the entries stay until
        // there is one.
        for (const Client& client : ending) center.reloginClients.try_emplace(client, now);
      }
    }
    for (const Client& client : ending) client->Close(false, false);
    center.changed.notify_all();
  });
}

// --- Who is there ---------------------------------------------------------------------------------------------

void MirlControlCenter::RegisterSession(std::int64_t connectionId, Client client) {
  // Before the lock, since it takes the same mutex.
  CheckRoutineInit();
  const std::scoped_lock lock(state().interLocker);
  if (!state().mirlClients.emplace(connectionId, std::move(client)).second) {
    throw std::logic_error("the connection has a session already");
  }
}

void MirlControlCenter::UnregisterSession(std::int64_t connectionId) {
  Client last;  // ends outside the lock
  const std::scoped_lock lock(state().interLocker);
  auto& sessions = state().mirlClients;
  if (const auto found = sessions.find(connectionId); found != sessions.end()) {
    last = std::move(found->second);
    sessions.erase(found);
  }
}

void MirlControlCenter::CloseSession(std::int64_t connectionId) {
  if (const Client client = state().Session(connectionId)) client->Close(true);
}
ClientStatus MirlControlCenter::GetClientStatus(std::int64_t connectionId) {
  const Client client = state().Session(connectionId);
  return client ? client->Status() : ClientStatus::Closed;
}

void MirlControlCenter::AddClient(std::int64_t projectId, std::int64_t uid, Client client) {
  const std::scoped_lock lock(state().interLocker);
  // The table owns the client: nothing but Close removes an entry, so the client lives at least
  // that long.
  if (state().pidUidClients.emplace(std::pair(projectId, uid), std::move(client)).second) return;
  throw std::logic_error("duplicated MirlClient pid = " + std::to_string(projectId) + ", uid = " + std::to_string(uid));
}

Client MirlControlCenter::FetchClient(std::int64_t projectId, std::int64_t uid) {
  const std::scoped_lock lock(state().interLocker);
  const auto found = state().pidUidClients.find({projectId, uid});
  return found == state().pidUidClients.end() ? nullptr : found->second;
}

void MirlControlCenter::DelayRelogin(const Client& client, std::int64_t milliseconds) {
  CheckRoutineInit();
  {
    const std::scoped_lock lock(state().interLocker);
    state().reloginClients.try_emplace(client, Steady::now() + std::chrono::milliseconds(milliseconds));
  }
  // The routine may be asleep for the rest of its tick; waking it lets it take a shorter delay
  // into account.
  state().changed.notify_all();
}
void MirlControlCenter::ForgetRelogin(const Client& client) {
  const std::scoped_lock lock(state().interLocker);
  // Does nothing for a client that is not waiting, and does not stop a login that ReloginCheck has
  // already handed to a worker.
  state().reloginClients.erase(client);
}

void MirlControlCenter::ActiveFileGateClient(const std::string& endpoint, const std::shared_ptr<TCPClient>& client) {
  CheckRoutineInit();
  const std::scoped_lock lock(state().interLocker);
  auto [gate, end] = state().fileClients.equal_range(endpoint);
  for (; gate != end; ++gate) {
    if (gate->second.client == client) break;
  }
  // Reaching the end of this endpoint's range means that the connection is new; its empty time is
  // filled in by the next line.
  if (gate == end) gate = state().fileClients.emplace(endpoint, State::FileGate{client, {}});
  gate->second.used = Steady::now();
}
std::shared_ptr<TCPClient> MirlControlCenter::FecthFileGateClient(const std::string& endpoint) {
  const std::scoped_lock lock(state().interLocker);
  const auto found = state().fileClients.find(endpoint);
  // With several connections to the endpoint, any one of them may come back. This does not renew
  // its time of use; only ActiveFileGateClient does.
  return found == state().fileClients.end() ? nullptr : found->second.client;
}

}  // namespace com::zemo::mirl
