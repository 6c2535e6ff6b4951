/*
 * Runs a real Service inside the test process and talks to it over TCP, mostly through TCPClient
 * and in places with raw bytes. A Player pairs a client with an Ear that records and answers
 * pushes, while With lets a test read or change the Hub behind the service directly. Answers and
 * pushes are compared as text in which times have become T. Pushes come on their own schedule, so
 * tests wait for a number of them or poll with a limit. Some tests start a second Service with
 * short times to provoke repeats, dropped clients and pings.
 */
#include "tools/messaging/service.h"

#include <gmock/gmock.h>

#include <regex>

#include "rpc/json.h"
#include "rpc/tcp_client.h"
#include "tests/rpc/server.h"
#include "tests/support/world.h"

namespace tools::messaging {
namespace {

using com::zemo::ClientEngine;
using com::zemo::TCPClient;
using com::zemo::common::Json;
using com::zemo::proto::Answer;
using com::zemo::proto::Quest;

/// A payload as JSON, with T for each time.
std::string Text(const core::Map& payload) {
  // Thirteen digits beginning with 1, the shape of a time in milliseconds since 1970 between 2001
  // and 2033. Shorter numbers stay, so an id such as 103 can still be compared. The regex is built
  // once, on the first call.
  static const std::regex time("1\\d{12}\\b");
  return std::regex_replace(Json::ToString(payload), time, "T");
}

/// Answers every push and keeps what it said.
struct Ear : com::zemo::IQuestProcessor {
  support::Inbox<std::string> heard;
  // The delegate holds a bare pointer to this Ear, so the Ear must outlive its use by the client.
  // Player keeps a share of it for its own lifetime.
  com::zemo::QuestProcessDelegate GetQuestProcessDelegate(const std::string& method) override {
    return [this, method](std::int64_t, const std::string&, const Quest& quest) {
      heard.Add(method + " " + Text(quest.payload));
      // A two-way quest gets an empty answer made from the quest itself, and a one-way quest gets
      // none.
      return quest.IsTwoWay() ? std::optional<Answer>(quest) : std::nullopt;
    };
  }
};

// One user's end of a connection. The ear is declared before the client, so it exists first and is
// released last.
struct Player {
  /// Stays a stranger.
  explicit Player(const Service& service) : client(TCPClient::Create(service.Endpoint())) {
    client->SetQuestProcessor(ear);
  }
  Player(const Service& service, std::int64_t uid, const std::string& language = "") : Player(service) {
    EXPECT_EQ(LogIn(uid, language), R"({"ok":true})");
  }

  std::string LogIn(std::int64_t uid, const std::string& language = "", const std::string& token = "any") const {
    return Ask("auth", {{"pid", 1}, {"uid", uid}, {"token", token}, {"version", "test"}, {"lang", language}});
  }
  // Waits for the answer. An error arrives as a payload with code and ex, so refusals are compared
  // like any other text.
  std::string Ask(const std::string& method, core::Map payload = {}) const {
    Quest quest(method, false, 0, std::move(payload));
    return Text(client->SendQuest(quest)->payload);
  }
  // Counts from the beginning of this Player, not from the last call, so later calls in a test ask
  // for the running total.
  std::vector<std::string> Heard(std::size_t count) const { return ear->heard.Wait(count); }

  const std::shared_ptr<Ear> ear = std::make_shared<Ear>();
  const std::shared_ptr<TCPClient> client;
};

// The service member is built before the constructor's body runs and destroyed after the
// destructor's, so the engine closes while the service is still there. Players live inside the
// test bodies and are gone by then.
class MessagingService : public testing::Test {
 protected:
  MessagingService() { ClientEngine::Init(); }
  ~MessagingService() override { ClientEngine::Close(); }

  Service service{{.ping = {}, .patience = std::chrono::hours(1)}};
};

/// Bytes as they travel. Fails after some seconds of silence.
struct Wire : boost::asio::ip::tcp::iostream {
  // Takes the port behind the last colon and connects to this machine, whatever host is named:
  // host:8080 gives 8080.
  explicit Wire(std::string_view endpoint)
      : basic_socket_iostream("127.0.0.1", std::string(endpoint.substr(endpoint.rfind(':') + 1))) {
    // One deadline, counted from here, for the whole exchange. After it reads fail instead of
    // blocking, so a missing answer becomes a failed comparison and not a hanging test.
    expires_after(std::chrono::seconds(20));
  }
  void Write(const std::string& bytes) { *this << bytes << std::flush; }
  // Blocks until size bytes have come. If the stream fails first, the missing ones stay zero and
  // the length is still size.
  std::string Read(std::size_t size) {
    std::string bytes(size, '\0');
    read(bytes.data(), static_cast<std::streamsize>(size));
    return bytes;
  }
};

// A wrong token leaves the connection usable, so the same client may try again. Once it is in, a
// further log-in there is refused, while one from another connection pushes the older connection
// out.
TEST_F(MessagingService, LetsOnlyItsUsersIn) {
  service.With([](Hub& hub) { hub.users[7].token = "secret"; });
  const Player anna(service);
  EXPECT_EQ(anna.Ask("getfriends"), R"({"code":200022,"ex":"nobody has logged in on this connection"})");
  EXPECT_EQ(anna.LogIn(7, "", "guess"), R"({"ok":false})");
  EXPECT_EQ(anna.LogIn(7, "", "secret"), R"({"ok":true})");
  EXPECT_THAT(anna.LogIn(7, "", "secret"), testing::HasSubstr("200023"));

  const Player elsewhere(service);
  EXPECT_EQ(elsewhere.LogIn(7, "", "secret"), R"({"ok":true})");
  EXPECT_THAT(anna.Heard(1), testing::ElementsAre("kickout {}"));
  EXPECT_EQ(elsewhere.Ask("bye"), "{}");
  EXPECT_FALSE(service.With([](Hub& hub) { return hub.IsOnline(7); }));
}

// Plays one conversation whose rows build on each other, so their order matters. Accepted messages
// are numbered across peers, groups and rooms: mid 100 gets 1, 102 gets 2, 103 gets 3, 104 gets 4
// and 105 gets 5. A refused message takes no number and leaves its mid free, so 104 and 105
// succeed when they are sent again after joining.
TEST_F(MessagingService, AnswersWhatClientsAsk) {
  const Player anna(service, 7), ben(service, 8);
  // An entry in an expected message list holds number, sender, mtype, mid, whether it is deleted,
  // text, attrs and time. Between two users the sender is 1 for the one who asks and 2 for the
  // other, so message 3 shows 1 to user 7 and 2 to user 8. In groups and rooms it is the uid.
  const struct {
    int uid;
    const char *method, *asked, *answered;
  } dialogue[] = {
      {7, "getservertime", "{}", R"({"mts":T})"},
      {7, "getonlineusers", R"({"uids":[7,8,9]})", R"({"uids":[7,8]})"},

      // The first message is deleted, the second is a command.
      {7, "sendmsg", R"({"to":8,"mid":100,"mtype":30,"msg":"hi","attrs":""})", R"({"mtime":T})"},
      {7, "sendmsg", R"({"to":8,"mid":100,"mtype":30,"msg":"hi","attrs":""})",
       R"({"code":200053,"ex":"there is a message with this id"})"},
      {7, "sendmsg", R"({"to":7,"mid":101,"mtype":30,"msg":"hi","attrs":""})",
       R"({"code":200052,"ex":"nobody writes to himself"})"},
      {8, "sendmsg", R"({"to":7,"mid":102,"mtype":32,"msg":"go","attrs":"a"})", R"({"mtime":T})"},
      {7, "sendmsg", R"({"to":8,"mid":103,"mtype":30,"msg":"so?","attrs":""})", R"({"mtime":T})"},
      {8, "delmsg", R"({"from":7,"mid":100,"xid":8,"type":1})",
       R"({"code":200021,"ex":"only its sender deletes a message"})"},
      {7, "delmsg", R"({"from":7,"mid":100,"xid":8,"type":1})", "{}"},
      {7, "getmsg", R"({"from":7,"mid":100,"xid":8,"type":1})", R"({"code":200070,"ex":"there is no such message"})"},
      {7, "getmsg", R"({"from":8,"mid":102,"xid":7,"type":1})",
       R"({"id":2,"mtype":32,"attrs":"a","mtime":T,"msg":"go"})"},
      {7, "getp2pmsg", R"({"ouid":8,"desc":true,"num":2,"begin":0,"end":0,"lastid":0})",
       R"({"num":2,"lastid":2,"begin":0,"end":0,"msgs":[[3,1,30,103,false,"so?","",T],[2,2,32,102,false,"go","a",T]]})"},
      {7, "getp2pmsg", R"({"ouid":8,"desc":true,"num":2,"begin":0,"end":0,"lastid":2})",
       R"({"num":1,"lastid":1,"begin":0,"end":0,"msgs":[[1,1,30,100,true,"hi","",T]]})"},
      {7, "getp2pmsg", R"({"ouid":8,"desc":false,"num":9,"begin":0,"end":0,"lastid":0,"mtypes":[32]})",
       R"({"num":1,"lastid":2,"begin":0,"end":0,"msgs":[[2,2,32,102,false,"go","a",T]]})"},
      {7, "getp2pmsgbymessageid", R"({"ouid":8,"desc":false,"num":1,"mid":102,"begin":0,"end":0})",
       R"({"num":1,"lastid":2,"begin":0,"end":0,"msgs":[[2,2,32,102,false,"go","a",T]]})"},

      {7, "sendgroupmsg", R"({"gid":3,"mid":104,"mtype":51,"msg":"we","attrs":""})",
       R"({"code":200041,"ex":"only for members"})"},
      {7, "addgroupmembers", R"({"gid":3,"uids":[7,8,9,10]})", "{}"},
      {7, "delgroupmembers", R"({"gid":3,"uids":[10]})", "{}"},
      {7, "sendgroupmsg", R"({"gid":3,"mid":104,"mtype":51,"msg":"we","attrs":""})", R"({"mtime":T})"},
      {8, "getgroupmsg", R"({"gid":3,"desc":true,"num":9,"begin":0,"end":0,"lastid":0})",
       R"({"num":1,"lastid":4,"begin":0,"end":0,"msgs":[[4,7,51,104,false,"we","",T]]})"},
      {8, "getgroupmembers", R"({"gid":3,"online":true})", R"({"uids":[7,8,9],"onlines":[7,8]})"},
      {8, "getgroupcount", R"({"gid":3,"online":true})", R"({"cn":3,"online":2})"},
      {8, "getusergroups", "{}", R"({"gids":[3]})"},
      {8, "setgroupinfo", R"({"gid":3,"oinfo":"open"})", "{}"},
      {8, "setgroupinfo", R"({"gid":3,"pinfo":"ours"})", "{}"},
      {7, "getgroupinfo", R"({"gid":3})", R"({"oinfo":"open","pinfo":"ours"})"},
      {7, "getgroupopeninfo", R"({"gid":3})", R"({"oinfo":"open"})"},
      {7, "getgroupsopeninfo", R"({"gids":[3]})", R"({"info":{"3":"open"}})"},

      {8, "getunread", R"({"clear":false,"gettime":true})", R"({"p2p":[7],"group":[3],"logouttime":0})"},
      {8, "getp2punread", R"({"uids":[7,9]})", R"({"p2p":{"7":1},"ltime":{"7":T}})"},
      {8, "getgroupunread", R"({"gids":[3]})", R"({"group":{"3":1},"ltime":{"3":T}})"},
      {8, "getunreadconversationlist", R"({"clear":true})",
       R"({"groupConversations":[3],"groupUnreads":[1],"groupMsgs":[[4,7,51,104,false,"we","",T]],)"
       R"("p2pConversations":[7],"p2pUnreads":[1],"p2pMsgs":[[3,2,30,103,false,"so?","",T]]})"},
      {8, "getp2punread", R"({"uids":[7]})", R"({"p2p":{},"ltime":{}})"},
      {8, "getp2punread", R"({"uids":[7],"mtime":1})", R"({"p2p":{"7":1},"ltime":{"7":T}})"},
      {8, "getp2pconversationlist", "{}",
       R"({"conversations":[7],"unreads":[0],"msgs":[[3,2,30,103,false,"so?","",T]]})"},
      {8, "getp2punreadconversationlist", "{}", R"({"conversations":[],"unreads":[],"msgs":[]})"},
      {8, "removesession", R"({"to":7,"oneway":true})", "{}"},
      {8, "getsession", "{}", R"({"p2p":[],"group":[3]})"},
      {7, "getsession", "{}", R"({"p2p":[8],"group":[3]})"},

      {7, "sendroommsg", R"({"rid":5,"mid":105,"mtype":51,"msg":"all","attrs":""})",
       R"({"code":200040,"ex":"only for members"})"},
      {7, "enterrooms", R"({"rids":[5,6]})", "{}"},
      {8, "enterroom", R"({"rid":5})", "{}"},
      {7, "leaveroom", R"({"rid":6})", "{}"},
      {7, "sendroommsg", R"({"rid":5,"mid":105,"mtype":51,"msg":"all","attrs":""})", R"({"mtime":T})"},
      {8, "getuserroomsandlastmsg", "{}", R"({"rooms":{"5":[5,7,51,105,false,"all","",T]}})"},
      {8, "getroommembers", R"({"rid":5})", R"({"uids":[7,8]})"},
      {8, "getroomcount", R"({"rids":[5,6]})", R"({"cn":{"5":2,"6":0}})"},
      {8, "getuserrooms", "{}", R"({"rooms":[5]})"},

      {7, "addfriends", R"({"friends":[8,9]})", "{}"},
      {7, "delfriends", R"({"friends":[9]})", "{}"},
      {7, "getfriends", "{}", R"({"uids":[8]})"},
      {8, "addblacks", R"({"blacks":[7]})", "{}"},
      {8, "getblacks", "{}", R"({"uids":[7]})"},
      {7, "sendmsg", R"({"to":8,"mid":106,"mtype":30,"msg":"hi","attrs":""})",
       R"({"code":200062,"ex":"the receiver wants no messages from this user"})"},
      {7, "setuserinfo", R"({"oinfo":"me"})", "{}"},
      {7, "getuserinfo", "{}", R"({"oinfo":"me","pinfo":""})"},
      {8, "getuseropeninfo", R"({"uids":[7,8]})", R"({"info":{"7":"me","8":""}})"},
      {7, "addattrs", R"({"attrs":{"a":"1"}})", "{}"},
      {7, "getattrs", "{}", R"({"attrs":{"a":"1"}})"},
      {7, "dataset", R"({"key":"k","val":"v"})", "{}"},
      {7, "dataget", R"({"key":"k"})", R"({"val":"v"})"},
      {7, "datadel", R"({"key":"k"})", "{}"},
      {7, "dataget", R"({"key":"k"})", "{}"},
      {7, "adddevice", R"({"apptype":"a","devicetoken":"d"})", "{}"},
      {7, "addoption", R"({"type":0,"xid":8,"mtypes":[30,32]})", "{}"},
      {7, "addoption", R"({"type":1,"xid":3})", "{}"},
      {7, "removeoption", R"({"type":0,"xid":8,"mtypes":[30]})", "{}"},
      {7, "getoption", "{}", R"({"p2p":{"8":[32]},"group":{"3":[]}})"},

      {7, "translate", R"({"text":"hi","dst":"fr","type":"chat","profanity":"off"})",
       R"({"source":"","target":"fr","sourceText":"hi","targetText":"fr: hi"})"},
      {7, "profanity", R"({"text":"hi","classify":true})", R"({"text":"hi","classification":[]})"},
      {7, "tcheck", R"({"text":"hi"})", R"({"result":0,"tags":[]})"},
      {7, "dance", "{}", R"({"code":20004,"ex":"there is no such method"})"},
      {7, "dataget", "{}", R"({"code":200034,"ex":"key is missing"})"},
  };
  // A failure does not stop the loop, and later rows may fail as its result, so look at the first
  // one. The unread rows show this: a list read with clear set empties the count that the next row
  // asks for.
  for (const auto& [uid, method, asked, answered] : dialogue) {
    EXPECT_EQ((uid == 7 ? anna : ben).Ask(method, Json::ParseObject(asked)), answered) << method << asked;
  }
}

// Posts straight into the hub and checks who gets which push. The sender uses en and the receiver
// fr, so the text of mtype 30 arrives with its translation, while mtypes 32 and 51 arrive as plain
// text.
TEST_F(MessagingService, BringsMessagesToAllWhomTheyConcern) {
  const Player anna(service, 7, "en"), ben(service, 8, "fr");
  service.With([](Hub& hub) {
    hub.places[{Channel::Group, 3}].members = hub.places[{Channel::Room, 5}].members = {7, 8};
    hub.Post({Channel::Peer, 7, 8, 1, 30, "hi", "a"});
    hub.Post({Channel::Group, 7, 3, 2, 32, "go", ""});
    hub.Post({Channel::Room, 7, 5, 3, 51, "all", ""});
    hub.Post({Channel::Broadcast, 7, 0, 4, 51, "news", ""});
    // User 9 is the receiver. The message after it does go to user 8, which gives a misdirected
    // push time to show up.
    hub.Post({Channel::Peer, 7, 9, 5, 30, "not for ben", ""});
    hub.Post({Channel::Peer, 7, 8, 6, 51, "last", ""});
  });
  EXPECT_THAT(ben.Heard(5), testing::UnorderedElementsAre(
                                R"(pushmsg {"from":7,"to":8,"mid":1,"mtype":30,"attrs":"a","mtime":T,)"
                                R"("msg":{"source":"en","target":"fr","sourceText":"hi","targetText":"fr: hi"}})",
                                R"(pushgroupmsg {"gid":3,"from":7,"mid":2,"mtype":32,"attrs":"","mtime":T,"msg":"go"})",
                                R"(pushroommsg {"from":7,"rid":5,"mid":3,"mtype":51,"attrs":"","mtime":T,"msg":"all"})",
                                R"(pushbroadcastmsg {"from":7,"mid":4,"mtype":51,"attrs":"","mtime":T,"msg":"news"})",
                                R"(pushmsg {"from":7,"to":8,"mid":6,"mtype":51,"attrs":"","mtime":T,"msg":"last"})"));
  EXPECT_TRUE(anna.Heard(0).empty());

  service.With([](Hub& hub) {
    hub.KickOutOfRoom(8, 5);
    hub.Post({Channel::Room, 7, 5, 7, 51, "not for ben", ""});
    for (int i = 0; i < 1000; ++i) hub.Post({Channel::Peer, 7, 8, 10 + i, 51, "more", ""});
  });
  // Pushes add up over the test: 5 from before, 1 kickoutroom and 1000 messages make 1006. The
  // room message would be one too many.
  const std::vector<std::string> heard = ben.Heard(1006);
  EXPECT_EQ(heard.size(), 1006);
  EXPECT_THAT(heard, testing::Contains(R"(kickoutroom {"rid":5})"));
}

// A logged-in user asks for a token, then a connection without a log-in hands in the bytes with
// that token and a sign. The file must come back over HTTP from the address in the stored message.
TEST_F(MessagingService, TakesFilesThatAreSignedForTheirToken) {
  const Player anna(service, 7), ben(service, 8), courier(service);
  EXPECT_EQ(anna.Ask("filetoken", {{"cmd", "sendfile"}, {"to", 8}}),
            R"({"token":"tok-1","endpoint":")" + service.Endpoint() + "\"}");
  const auto send = [&](const std::string& sign) {
    return courier.Ask("sendfile", {{"to", 8},
                                    {"pid", 1},
                                    {"from", 7},
                                    {"token", "tok-1"},
                                    {"mtype", 40},
                                    {"mid", 1},
                                    {"file", core::Value::OfBytes("abc")},
                                    {"attrs", R"({"mirl":{"sign":")" + sign + R"("},"custom":""})"}});
  };
  // A refused sign does not use up the token, as the next call succeeds with it.
  EXPECT_THAT(send("900150983cd24fb0d6963f7d28e17f72"), testing::HasSubstr("200003"));
  EXPECT_EQ(send("e91b4ae1b0f19cb60fbfc687c0872f6e"), R"({"mtime":T})");
  EXPECT_THAT(send("e91b4ae1b0f19cb60fbfc687c0872f6e"), testing::HasSubstr("200003"));  // used up

  const Message message = service.With([](Hub& hub) { return hub.messages.back(); });
  const core::Map about = Json::ParseObject(message.body.text());
  EXPECT_EQ(about.Find("size")->To<int>(), 3);
  const std::string_view address = about.Find("url")->text();
  // Splits at the last slash: host and port before it, the path from it on. Wire looks for the
  // port behind the last colon, so this relies on a path with a single part.
  const std::size_t path = address.rfind('/');
  Wire web(address.substr(0, path));
  web.Write("GET " + std::string(address.substr(path)) + " HTTP/1.1\r\n\r\n");
  std::string line;
  // Skips the status line and the headers. getline removes the line feed but leaves the carriage
  // return, so the empty line before the body is one character long.
  while (std::getline(web, line) && line != "\r") {
  }
  EXPECT_EQ(web.Read(3), "abc");
}

// Lets the service answer in one prepared way per case and checks what the client reports and
// whether the connection survives. Senseless bytes must end as a closed connection, not as an
// answer.
TEST_F(MessagingService, RepliesAsItIsTold) {
  // right is what an unprepared getattrs gives. closed and late are what the client reports when
  // the connection ends or time runs out.
  const std::string right = R"({"attrs":{}})", closed = R"({"code":20002})", late = R"({"code":20003})";
  const struct {
    const char* name;
    Reply reply;
    std::string answer;
    bool stays;
  } cases[] = {
      {"refuses", {.code = 200021, .text = "no"}, R"({"code":200021,"ex":"no"})", true},
      {"says something else",
       {.payload = core::Map{{"attrs", 5}}, .delay = std::chrono::milliseconds(1)},
       R"({"attrs":5})",
       true},
      {"is slow", {.delay = std::chrono::hours(1)}, late, true},
      {"answers twice", {.spoil = SayTwice}, right, true},
      {"cuts before the answer", {.spoil = DropAll, .hang = true}, closed, false},
      {"cuts in the answer", {.spoil = DropHalf, .hang = true}, closed, false},
      {"cuts after the answer", {.hang = true}, right, false},
      {"talks nonsense", {.spoil = TalkNonsense}, closed, false},
      {"claims gigabytes", {.spoil = ClaimGigabytes}, closed, false},
      {"claims billions of entries", {.spoil = ClaimBillionsOfEntries}, closed, false},
  };
  for (const auto& [name, reply, answer, stays] : cases) {
    const Player anna(service, 7);
    // The slow reply is held back for an hour, so just this case gets a timeout of 1.
    anna.client->QuestTimeout = answer == late ? 1 : 0;
    service.Prepare("getattrs", reply);
    EXPECT_EQ(anna.Ask("getattrs"), answer) << name;
    anna.client->QuestTimeout = 0;
    if (stays) {
      EXPECT_EQ(anna.Ask("getattrs"), right) << name;
    } else {
      EXPECT_TRUE(support::Within(10, [&] { return !anna.client->IsConnected(); })) << name;
    }
  }
  // One connect per case: a client whose connection has ended did not come back by itself.
  EXPECT_EQ(service.Connects(), std::size(cases));
}

TEST_F(MessagingService, RefusesConnectsWhileItDoesNotListen) {
  const Player anna(service, 7);
  service.Listen(false);
  EXPECT_FALSE(Player(service).client->SyncConnect());
  EXPECT_EQ(anna.Ask("getfriends"), R"({"uids":[]})");
  service.Listen(true);
  EXPECT_TRUE(Player(service).client->SyncConnect());
}

// The client must tell an orderly end from a broken one: Hang reaches the delegate as false, Break
// as true.
TEST_F(MessagingService, HangsUpInGoodOrderOrNot) {
  for (const bool rudely : {false, true}) {
    // Declared before the player, because the delegate refers to it and the player is destroyed
    // first.
    support::Inbox<bool> errors;
    const Player anna(service);
    anna.client->SetConnectionCloseDelegate(
        [&](std::int64_t, const std::string&, bool causedByError) { errors.Add(causedByError); });
    anna.LogIn(7);
    service.With([&](Hub& hub) { rudely ? hub.users[7].line->Break() : hub.users[7].line->Hang(); });
    EXPECT_THAT(errors.Wait(1), testing::ElementsAre(rudely));
  }
}

// Turns pairs of hex digits, parted by one character, into bytes: 0d 55 becomes 13 and 85. It
// steps by three, so in a literal split over lines each part but the last must end with a space,
// or the pairs after it are read askew.
std::string Bytes(std::string_view hex) {
  std::string bytes;
  for (std::size_t at = 0; at < hex.size(); at += 3) {
    bytes += static_cast<char>(std::stoi(std::string(hex.substr(at, 2)), nullptr, 16));
  }
  return bytes;
}

TEST_F(MessagingService, SpeaksTheWireFormat) {
  Service hasty{{.ping = {}, .patience = std::chrono::milliseconds(1)}};
  Wire wire(hasty.Endpoint());
  const std::string welcome = Answer(5, false, {{"ok", true}}).Raw();
  wire.Write(Quest("auth", false, 5, {{"uid", 8}, {"token", "any"}, {"lang", "fr"}}).Raw());
  EXPECT_EQ(wire.Read(welcome.size()), welcome);

  hasty.Prepare("delmsg", {.code = 200021, .text = "no"});
  // The four bytes behind the first twelve, 01 02 03 04, are the number of the quest. The answer
  // has to carry the same four in the same place.
  wire.Write(
      Bytes("5a 45 4d 4f 01 80 01 06 19 00 00 00 01 02 03 04 64 65 6c 6d 73 67 84 a4 66 72 6f 6d 07 a3 6d 69 64 "
            "cd 04 d2 a3 78 69 64 09 a4 74 79 70 65 02"));
  EXPECT_EQ(wire.Read(33), Bytes("5a 45 4d 4f 01 80 02 01 11 00 00 00 01 02 03 04 82 a4 63 6f 64 65 ce 00 03 0d 55 a2 "
                                 "65 78 a2 6e 6f"));
  const std::vector<Quest> asked = hasty.Asked("delmsg");
  EXPECT_EQ(Text(asked.at(0).payload), R"({"from":7,"mid":1234,"xid":9,"type":2})");

  // A push comes again, the same to the byte, until it is answered.
  const std::int64_t time = hasty.With([](Hub& hub) {
    hub.users[7].language = "en";
    hub.places[{Channel::Group, 42}].members = {7, 8};
    // This mid is odd and larger than 2 to the 53rd, so it would not survive a detour through a
    // double. The time is returned because the expected bytes contain it.
    return hub.Post({Channel::Group, 7, 42, 111411200008060929, 30, "hi", ""}).time;
  });
  std::string timeBytes;
  // Highest byte first, eight bytes in all. A time of 258 would give six zeros, then 1 and 2.
  for (int shift = 56; shift >= 0; shift -= 8) timeBytes += static_cast<char>(time >> shift);
  // The 139 bytes are 12 of head, 4 of number, 12 of method name and 111 of payload. The service
  // picks the number, so it is read from the push and put into the expected bytes.
  const std::string push = wire.Read(139), number = push.substr(12, 4);
  EXPECT_EQ(push, Bytes("5a 45 4d 4f 01 80 01 0c 6f 00 00 00") + number + "pushgroupmsg" +
                      Bytes("87 a3 67 69 64 2a a4 66 72 6f 6d 07 a3 6d 69 64 cf 01 8b cf e5 68 7b 00 01 a5 6d 74 79 70 "
                            "65 1e a5 61 74 74 72 73 a0 a5 6d 74 69 6d 65 cf") +
                      timeBytes +
                      Bytes("a3 6d 73 67 84 a6 73 6f 75 72 63 65 a2 65 6e a6 74 61 72 67 65 74 a2 66 72 aa 73 6f 75 72 "
                            "63 65 54 65 78 74 a2 68 69 aa 74 61 72 67 65 74 54 65 78 74 a6 66 72 3a 20 68 69"));
  EXPECT_EQ(wire.Read(push.size()), push);
  const std::string answer = Bytes("5a 45 4d 4f 01 80 02 00 01 00 00 00") + number + Bytes("80");
  wire.Write(answer);
  ASSERT_TRUE(support::Within(10, [&] { return hasty.Answered().size() == 1; }));
  EXPECT_EQ(hasty.Answered()[0].Raw(), answer);

  hasty.With([](Hub& hub) { hub.KickOut(8); });
  // Copies of the push may still be ahead of the kickout. The two heads differ, so the loop reads
  // twelve bytes at a time and skips the rest of a message while its head is that of the push.
  std::string last = wire.Read(12);
  for (; push.starts_with(last); last = wire.Read(12)) wire.Read(push.size() - 12);  // was on its way already
  EXPECT_EQ(last + wire.Read(8), Bytes("5a 45 4d 4f 01 80 00 07 01 00 00 00 6b 69 63 6b 6f 75 74 80"));
}

// The client neither reads nor answers while a message of 65536 bytes is sent again and again. The
// backlog grows until the service gives the user up.
TEST_F(MessagingService, KeepsNoEndlessBacklogForAClientThatTakesNothing) {
  Service hasty{{.ping = {}, .patience = std::chrono::milliseconds(1)}};
  Wire wire(hasty.Endpoint());
  wire.Write(Quest("auth", false, 5, {{"uid", 8}, {"token", "any"}}).Raw());
  const auto isThere = [&] { return hasty.With([](Hub& hub) { return hub.IsOnline(8); }); };
  // The answer to the log-in is left unread on purpose, so the hub is asked whether the user is
  // in.
  ASSERT_TRUE(support::Within(10, isThere));
  hasty.With([](Hub& hub) { hub.Post({Channel::Peer, 7, 8, 1, 30, std::string(1 << 16, 'x'), ""}); });
  EXPECT_TRUE(support::Within(10, [&] { return !isThere(); }));
}

TEST_F(MessagingService, PingsItsClients) {
  Service lively{{.ping = std::chrono::milliseconds(1)}};
  const Player anna(lively, 7);
  EXPECT_EQ(anna.Heard(2)[1], "ping {}");
  // The Ear answers pings as it does other two-way quests. Counting on the service's side shows
  // that the answers arrive.
  EXPECT_TRUE(support::Within(10, [&] { return lively.Answered().size() > 1; }));
}

}  // namespace
}  // namespace tools::messaging
