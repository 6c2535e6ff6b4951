#include "rpc/client_engine.h"
#include "tools/messaging/handlers.h"

namespace tools::messaging {

using core::List;
using core::Map;

// --- Who is there -------------------------------------------------------------------------------------------

Map LogIn(const Call& call) {
  if (call.line.uid) throw Refusal(Refusal::AlreadyLoggedIn, "this connection has a user already");
  const std::int64_t uid = call.Number("uid");
  if (uid == 0) throw Refusal(Refusal::InvalidUser, "0 is no user");
  User& user = call.hub.users[uid];
  if (user.token.value_or(call.Text("token")) != call.Text("token")) return {{"ok", false}};
  user.language = call.quest.Get<std::string>("lang", "");
  for (const auto& [name, value] : call.quest.Get<Map>("attrs", {})) user.attributes[name] = value;
  call.hub.LogIn(uid, call.line);
  return {{"ok", true}};
}

Map LogOut(const Call& call) {
  call.hub.LogOut(call.line);
  return {};
}

Map GetServerTime(const Call&) {
  return {{"mts", com::zemo::ClientEngine::GetCurrentMilliseconds()}};
}

Map SetLanguage(const Call& call) {
  call.me().language = call.Text("lang");
  return {};
}

namespace {

List WhoIsOnline(const Hub& hub, const Ids& uids) {
  List online;
  for (const std::int64_t uid : uids) {
    if (hub.IsOnline(uid)) online.push_back(uid);
  }
  return online;
}

}  // namespace

Map GetOnlineUsers(const Call& call) {
  return {{"uids", WhoIsOnline(call.hub, call.Set("uids"))}};
}

// --- Groups, rooms, and the texts about them and about users ------------------------------------------------

namespace {

/// Users have a place for their own texts.
Place& Here(const Call& call) {
  return call.hub.places[{call.channel, call.channel == Channel::Peer ? call.line.uid : call.Target()}];
}

}  // namespace

Map SetInfo(const Call& call) {
  Place& place = Here(call);
  place.openInfo = call.quest.Get("oinfo", place.openInfo);
  place.privateInfo = call.quest.Get("pinfo", place.privateInfo);
  return {};
}
Map GetInfo(const Call& call) {
  return {{"oinfo", Here(call).openInfo}, {"pinfo", Here(call).privateInfo}};
}
Map GetOpenInfo(const Call& call) {
  return {{"oinfo", Here(call).openInfo}};
}
Map GetOpenInfos(const Call& call) {
  Map infos;
  for (const std::int64_t id : call.Targets()) {
    infos.Insert(std::to_string(id), call.hub.places[{call.channel, id}].openInfo);
  }
  return {{"info", infos}};
}

Map AddMembers(const Call& call) {
  Here(call).members.merge(call.Set("uids"));
  return {};
}
Map RemoveMembers(const Call& call) {
  for (const std::int64_t uid : call.Set("uids")) Here(call).members.erase(uid);
  return {};
}
Map GetMembers(const Call& call) {
  const Ids& members = Here(call).members;
  Map answer{{"uids", ListOf(members)}};
  if (call.Flag("online")) answer.Insert("onlines", WhoIsOnline(call.hub, members));
  return answer;
}
Map CountMembers(const Call& call) {
  const Ids& members = Here(call).members;
  Map answer{{"cn", members.size()}};
  if (call.Flag("online")) answer.Insert("online", WhoIsOnline(call.hub, members).size());
  return answer;
}

/// One room or several.
Map Enter(const Call& call) {
  Ids rooms = call.Targets();
  if (call.quest.payload.Find("rid")) rooms.insert(call.Target());
  for (const std::int64_t id : rooms) call.hub.places[{Channel::Room, id}].members.insert(call.line.uid);
  return {};
}
Map Leave(const Call& call) {
  Here(call).members.erase(call.line.uid);
  return {};
}
Map CountRooms(const Call& call) {
  Map counts;
  for (const std::int64_t id : call.Targets()) {
    counts.Insert(std::to_string(id), call.hub.places[{Channel::Room, id}].members.size());
  }
  return {{"cn", counts}};
}
Map GetMyPlaces(const Call& call) {
  List ids;
  for (const auto& [key, place] : call.hub.places) {
    if (key.first == call.channel && place.members.contains(call.line.uid)) ids.push_back(key.second);
  }
  return {{call.channel == Channel::Group ? "gids" : "rooms", ids}};
}

// --- What the service keeps for a user ----------------------------------------------------------------------

namespace {

/// "friends" or "blacks", after three letters that say what to do.
std::string ListName(const Call& call) {
  return call.quest.Method().substr(3);
}

}  // namespace

Map AddToList(const Call& call) {
  call.me().lists[ListName(call)].merge(call.Set(ListName(call)));
  return {};
}
Map RemoveFromList(const Call& call) {
  for (const std::int64_t uid : call.Set(ListName(call))) call.me().lists[ListName(call)].erase(uid);
  return {};
}
Map GetList(const Call& call) {
  return {{"uids", ListOf(call.me().lists[ListName(call)])}};
}

Map AddAttributes(const Call& call) {
  for (const auto& [name, value] : call.quest.Want<Map>("attrs")) call.me().attributes[name] = value;
  return {};
}
Map GetAttributes(const Call& call) {
  return {{"attrs", call.me().attributes}};
}

Map SetData(const Call& call) {
  call.me().data[call.Text("key")] = call.Text("val");
  return {};
}
Map GetData(const Call& call) {
  const core::Value* const value = call.me().data.Find(call.Text("key"));
  return value ? Map{{"val", *value}} : Map();
}
Map DeleteData(const Call& call) {
  call.me().data.Erase(call.Text("key"));
  return {};
}

namespace {

PushOptions& OptionsOf(const Call& call) {
  return call.me().options[call.Number("type") == 0 ? "p2p" : "group"];
}

}  // namespace

Map AddOption(const Call& call) {
  OptionsOf(call)[call.Number("xid")].merge(call.Set<std::uint8_t>("mtypes"));
  return {};
}
/// For the types that are named, or altogether.
Map RemoveOption(const Call& call) {
  Types& types = OptionsOf(call)[call.Number("xid")];
  for (const std::uint8_t type : call.Set<std::uint8_t>("mtypes")) types.erase(type);
  if (types.empty() || !call.quest.payload.Find("mtypes")) OptionsOf(call).erase(call.Number("xid"));
  return {};
}
Map GetOptions(const Call& call) {
  Map answer;
  for (const char* const kind : {"p2p", "group"}) {
    Map options;
    for (const auto& [id, types] : call.me().options[kind]) options.Insert(std::to_string(id), ListOf(types));
    answer.Insert(kind, options);
  }
  return answer;
}

}  // namespace tools::messaging
