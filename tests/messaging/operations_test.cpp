#include "messaging/operations.h"

#include "messaging/files.h"
#include "messaging/mirl_client.h"
#include "rpc/msg_packer.h"
#include "rpc/msg_unpacker.h"
#include "tests/messaging/fixture.h"
#include "tests/support/mutate.h"

namespace com::zemo::mirl {
namespace {

using support::Json;
using testing::ElementsAre;
using tools::messaging::Hub;
using tools::messaging::Reply;

/// What an operation asks, and what it makes of an answer, as text: "none" for what is not there.
template <class T>
std::string Text(const T& value) {
  if constexpr (requires { value.has_value(); }) {
    return value ? Text(*value) : "none";
  } else if constexpr (core::Record<T>) {
    std::string text;
    core::EachField(value,
                    [&](std::string_view, const auto& field) { text += (text.empty() ? "" : " ") + Text(field); });
    return "(" + text + ")";
  } else if constexpr (requires { value.begin()->second; }) {
    std::string text;
    for (const auto& [key, element] : value) text += (text.empty() ? "" : " ") + Text(key) + ":" + Text(element);
    return "{" + text + "}";
  } else if constexpr (std::is_same_v<T, std::string>) {
    return "'" + value + "'";
  } else if constexpr (std::is_same_v<T, core::Bytes>) {
    return std::to_string(value.data.size()) + " bytes";
  } else if constexpr (requires { value.begin(); }) {
    std::string text;
    for (const auto& element : value) text += (text.empty() ? "" : " ") + Text(element);
    return "[" + text + "]";
  } else {
    return std::to_string(static_cast<long long>(value));
  }
}

class Operations : public support::Messaging {
 protected:
  Operations() : client(LogIn(7)) {}

  /// What it asks, and the results of both ways with that answer; one where they agree.
  template <class... R>
  std::string Try(Request<R...> request, const char* answer) {
    const std::string method = request.quest.Method();
    service.Prepare(method, {.payload = Json::ParseObject(answer), .times = 2});
    const std::string waited =
        std::apply([](const auto&... results) { return ((Text(results) + " ") + ...); }, client->Wait(request));
    support::Inbox<std::string> told;
    client->Send(request, [&](auto... results) { told.Add(((Text(results) + " ") + ...)); });
    const std::string heard = told.Wait(1).at(0);
    const std::size_t code = waited.find(' ');
    const std::string same = waited.substr(code + 1) + waited.substr(0, code + 1);
    return method + " " + Json::ToString(service.Asked(method).back().payload) + " -> " + heard +
           (same == heard || std::is_same_v<std::tuple<R...>, std::tuple<std::optional<HistoryMessageResult>>>
                ? ""
                : "| " + same);
  }

  const std::shared_ptr<MirlClient> client;
};

TEST_F(Operations, AskAndReadAsTheServiceSpeaks) {
  constexpr auto kP2P = MessageCategory::P2PMessage;
  const std::pair<std::string, const char*> cases[] = {
      {Try(GetServerTime(), R"({"mts":5})"), "getservertime {} -> 5 0 "},
      {Try(GetServerTime(), "{}"), "getservertime {} -> 0 0 "},
      {Try(GetServerTime(), R"({"mts":null})"), "getservertime {} -> 0 20009 "},
      {Try(AddFriends(Ids{5, 6}), "{}"), R"(addfriends {"friends":[5,6]} -> 0 )"},
      {Try(DeleteBlacklist({}), "{}"), R"(delblacks {"blacks":null} -> 0 )"},
      {Try(GetFriends(), R"({"uids":[7,7,"8"]})"), "getfriends {} -> [7 8] 0 "},
      {Try(GetFriends(), "{}"), "getfriends {} -> none 20009 "},
      {Try(GetGroupMembersAndOnline(3), R"({"uids":[1]})"), R"(getgroupmembers {"gid":3,"online":true} -> [1] [] 0 )"},
      {Try(GetGroupMembersAndOnline(3), R"({"uids":[1],"onlines":5})"),
       R"(getgroupmembers {"gid":3,"online":true} -> [1] none 20009 )"},
      {Try(GetGroupCountAndOnline(3), R"({"cn":10})"), R"(getgroupcount {"gid":3,"online":true} -> 10 0 20009 )"},
      {Try(GetGroupCount(3), R"({"cn":"12"})"), R"(getgroupcount {"gid":3} -> 12 0 )"},
      {Try(GetGroupInfo(3), R"({"oinfo":null,"pinfo":"p"})"), R"(getgroupinfo {"gid":3} -> none 'p' 0 )"},
      {Try(GetGroupInfo(3), R"({"oinfo":"o"})"), R"(getgroupinfo {"gid":3} -> 'o' '' 20009 | 'o' none 20009 )"},
      {Try(SetGroupInfo(9, "", {}), "{}"), R"(setgroupinfo {"gid":9,"oinfo":""} -> 0 )"},
      {Try(GetGroupsPublicInfo<std::string>(Ids{12}), R"({"info":{"12":"a","x":null}})"),
       R"(getgroupsopeninfo {"gids":[12]} -> {'12':'a' 'x':none} 0 )"},
      {Try(GetGroupsPublicInfo<std::int64_t>(Ids{12}), R"({"info":{"x":"a"}})"),
       R"(getgroupsopeninfo {"gids":[12]} -> none 20009 )"},
      {Try(GetRoomMemberCount(Ids{1}), R"({"cn":{"1":3}})"), R"(getroomcount {"rids":[1]} -> {1:3} 0 )"},
      {Try(GetP2PUnread(Ids{7}, -1, Types{}), R"({"p2p":{"12":3},"ltime":{"12":17}})"),
       R"(getp2punread {"uids":[7]} -> {12:3} 0 )"},
      {Try(GetP2PUnread(Ids{7}, 5, Types{30}), R"({"p2p":{"12":3}})"),
       R"(getp2punread {"uids":[7],"mtime":5,"mtypes":[30]} -> {12:3} 20009 )"},
      {Try(GetUnreadAndLogout(true, true), R"({"p2p":[1],"group":[2]})"),
       R"(getunread {"clear":true,"gettime":true} -> [1] [2] 0 0 )"},
      {Try(GetUnread(false), R"({"p2p":[1]})"), R"(getunread {"clear":false} -> [1] none 20009 )"},
      {Try(Translate("hi", "ja", "", TranslateType::Chat, ProfanityType::Off),
           R"({"source":"en","target":"ja","sourceText":"hi","targetText":"ya"})"),
       R"(translate {"text":"hi","dst":"ja","type":"chat","profanity":"off"} -> ('en' 'ja' 'hi' 'ya') 0 )"},
      {Try(Translate("hi", "fr", "en", TranslateType::Mail, ProfanityType(3)), R"({"source":"en","target":"fr"})"),
       R"(translate {"text":"hi","dst":"fr","src":"en","type":"mail"} -> ('en' 'fr' '' '') 20009 | none 20009 )"},
      {Try(TextCheck("hi", ""), R"({"result":0})"),
       R"(tcheck {"text":"hi","strategyId":""} -> (0 none none none none) 0 )"},
      {Try(ImageCheck("url", {}), R"({"tags":[1]})"), R"(icheck {"image":"url","type":1} -> (0 none) 20009 )"},
      {Try(SpeechToText(core::Bytes{"a"}, "en", "", 0), R"({"text":"a","lang":"en"})"),
       R"(speech2text {"audio":[97],"type":2,"lang":"en"} -> 'a' 'en' 0 )"},
      {Try(AddDevice("fcm", "d", {}), "{}"), R"(adddevice {"apptype":"fcm","devicetoken":"d"} -> 0 )"},
      {Try(AddDevicePushOption(MessageCategory::GroupMessage, 3, {}), "{}"), R"(addoption {"type":1,"xid":3} -> 0 )"},
      {Try(GetDevicePushOption(), R"({"p2p":{"5":[30,30,32]}})"), "getoption {} -> {5:[30 32]} none 20009 "},
      {Try(DataGet("k"), "{}"), R"(dataget {"key":"k"} -> none 0 )"},
      {Try(DeleteChat(7, 9, 1234, MessageCategory::GroupMessage), "{}"),
       R"(delmsg {"from":7,"mid":1234,"xid":9,"type":2} -> 0 )"},
      {Try(GetMessage(7, 9, 5, kP2P), R"({"id":1,"mtype":51,"attrs":"a","mtime":2,"msg":"hi"})"),
       R"(getmsg {"from":7,"mid":5,"xid":9,"type":1} -> (51 'hi' none 'a' 2 none 1) 0 )"},
      {Try(GetP2PChat(42, true, 3, 1, 2, 9), R"({"num":9,"lastid":8,"begin":1,"end":2,"msgs":[
         [5,1,30,99,false,"hi",null,7],[6,2,30,99,true,"hi",null,7],[6,5,30,99,0,"hi","a",7]]})"),
       R"(getp2pmsg {"ouid":42,"desc":true,"num":3,"begin":1,"end":2,"lastid":9,"mtypes":[30,32,40,41,42,50]} -> )"
       R"(2 8 1 2 [(30 'hi' none none 7 none 7 42 99 none 5) (30 'hi' none 'a' 7 none 5 0 99 none 6)] 0 )"},
      {Try(GetBroadcastMessageByMessageId(true, 3, 4, 1, 2, {}), R"({"lastid":8,"begin":1,"end":2,"msgs":[]})"),
       R"(getbroadcastmsgbymessageid {"desc":true,"num":3,"mid":4,"begin":1,"end":2} -> 0 0 0 0 none 20009 )"},
      {Try(GetP2PConversationList(Types{}, -1),
           R"({"conversations":[42,43],"unreads":[2,0],"msgs":[[5,0,30,99,false,"hi",null,1000],[0]]})"),
       R"(getp2pconversationlist {"mtypes":[],"mtime":-1} -> [(42 1 2 (30 'hi' none none 1000 none 42 7 99 none 5)) )"
       R"((43 1 0 (0 none none none 0 none 0 0 0 none 0))] 0 )"},
      {Try(GetGroupConversationList({}, 0), R"({"conversations":[3],"msgs":[[0],[0]]})"),
       "getgroupconversationlist {} -> none 20009 "},
      {Try(GetUserRoomLastMessage(Ids{30}), R"({"rooms":{"5":[100,7,30,9,true,"hi",null,1700],"6":[1]}})"),
       R"(getuserroomsandlastmsg {"mtypes":[30]} -> {5:(30 'hi' none none 1700 none 7 5 9 none 100)} 20009 )"},
  };
  for (const auto& [said, wanted] : cases) EXPECT_EQ(said, wanted);
}

TEST_F(Operations, RefuseWhatIsNotWorthSending) {
  EXPECT_EQ(client->Wait(RemoveDevicePushOption(MessageCategory::RoomMessage, 1, {})), std::tuple(200034));
  EXPECT_EQ(client->Wait(SendMessage(8, 50, "hi", "")), std::tuple(200005, 0));
  EXPECT_EQ(client->Wait(SendFile(8, MessageType::Chat, core::Bytes{"a"}, "", "", "")), std::tuple(200005, 0));
  EXPECT_TRUE(service.Asked("removeoption").empty());
}

TEST_F(Operations, NumberTheirMessages) {
  const auto [code, mid] = client->Wait(SendChat(8, "hi", ""));
  EXPECT_EQ(code, 0);
  const proto::Quest asked = service.Asked("sendmsg").at(0);
  EXPECT_EQ(asked.Want<std::int64_t>("mid"), mid);
  EXPECT_EQ(asked.Want<int>("mtype"), 30);
  service.Prepare("sendmsg", {.code = 200010});
  const auto [refusal, refused] = client->Wait(SendChat(8, "hi", ""));
  EXPECT_EQ(refusal, 200010);
  EXPECT_GT(refused, mid);
  service.Prepare("sendmsg", {.payload = core::Map()});
  const auto [unreadable, number, time] = client->Wait(WithTime(SendChat(8, "hi", "")));
  EXPECT_EQ(unreadable, 20009);
  EXPECT_GT(number, refused);
  EXPECT_EQ(time, 0);
}

// --- Files ----------------------------------------------------------------------------------------------------

TEST_F(Operations, BringFiles) {
  const auto other = LogIn(8);
  const core::Bytes picture{"abc"};
  const int before = service.Connects();
  const auto [code, mid, time] =
      client->Wait(WithTime(SendFile(8, MessageType::ImageFile, picture, "photo.jpg", "", R"({"a":1})")), 9);
  EXPECT_EQ(code, 0);
  EXPECT_GT(time, 0);
  EXPECT_THAT(service.Asked("sendfile").at(0).Want<std::string>("attrs"),
              testing::MatchesRegex(R"(.*"sign":"[0-9a-f]*","filename":"photo.jpg","ext":"jpg".,"custom":."a":1.*)"));
  const auto [found, message] = other->Wait(GetMessage(7, 8, mid, MessageCategory::P2PMessage));
  ASSERT_EQ(found, 0);
  EXPECT_EQ(message->fileInfo->size, 3);
  EXPECT_EQ(message->attrs, R"({"a":1})");
  EXPECT_EQ(message->stringMessage, std::nullopt);

  // Who waits learns of a number under which the message may have arrived, or of none.
  const auto send = [&](const char* method, Reply reply) {
    service.Prepare(method, std::move(reply));
    return client->Wait(WithTime(SendFile(8, MessageType::ImageFile, picture, "", "", "")), 9);
  };
  EXPECT_EQ(send("filetoken", {.code = 200010}), std::tuple(200010, 0, 0));
  const auto [refusal, refused, never] = send("sendfile", {.code = 200003});
  EXPECT_EQ(std::tuple(refusal, never), std::tuple(200003, 0));
  EXPECT_EQ(service.Asked("sendfile").back().Want<std::int64_t>("mid"), refused);

  support::Inbox<int> codes;
  const auto hear = [&](const MaybeText& url, std::uint32_t size, int errorCode) {
    const bool isWhole = url.has_value() == (errorCode == 0);
    codes.Add(!isWhole ? -1 : errorCode ? errorCode : static_cast<int>(size));
  };
  client->Send(UploadFile(MessageType::NormalFile, picture, "README", "", "text"), hear, 9);
  EXPECT_THAT(codes.Wait(1), ElementsAre(3));
  EXPECT_EQ(service.Connects(), before + 1);  // the second file goes the same way

  const std::pair<const char*, Reply> failures[] = {
      {"filetoken", {.code = 200010}},
      {"filetoken", {.payload = core::Map{{"token", "t"}}}},
      {"filetoken", {.payload = core::Map{{"token", "t"}, {"endpoint", "nowhere"}}}},
      {"filetoken", {.payload = core::Map{{"token", "t"}, {"endpoint", "nowhere.invalid:1"}}}},
      {"uploadfile", {.code = 200003}},
      {"uploadfile", {.payload = core::Map{{"url", "u"}}}},
      {"uploadfile", {.spoil = tools::messaging::DropHalf, .hang = true}},
  };
  std::size_t count = 1;
  for (const auto& [method, reply] : failures) {
    service.Prepare(method, reply);
    client->Send(UploadFile(MessageType::NormalFile, picture, "", "", ""), hear, 9);
    codes.Wait(++count);
  }
  client->Send(UploadFile(MessageType::NormalFile, picture, "", "", ""), hear, 0);
  codes.Wait(9);
  End();
  EXPECT_THAT(codes.Wait(0), ElementsAre(3, 200010, 20009, 20012, 20012, 200003, 20009, 20002, 20003));
}

TEST(Files, ReachIPv6NetworksAsWell) {
  const std::pair<const char*, std::optional<std::string>> cases[] = {
      {"192.0.2.33:13325", "64:ff9b::c000:221:13325"},
      {"0.0.0.1:5", "64:ff9b::0:1:5"},
      {"192.0.2.256:5", std::nullopt},
      {"192.0.2:5", std::nullopt},
      {"1.2.3.4.5:5", std::nullopt},
      {"host:5", std::nullopt},
      {"host", std::nullopt},
  };
  for (const auto& [endpoint, other] : cases) EXPECT_EQ(ConvertIPv4EndpointToIPv6IPPort(endpoint), other) << endpoint;
}

// --- Answers --------------------------------------------------------------------------------------------------

TEST(Answers, AreReadByWhatTheyMean) {
  using support::Json;
  const auto read = [](const char* text, auto kind) {
    const core::Value value = Json::Parse(text);
    try {
      return Text(ReadValue<decltype(kind)>(value));
    } catch (const std::exception&) {
      return std::string("bad");
    }
  };
  using Numbers = std::vector<std::int64_t>;
  EXPECT_EQ(read(R"([1,-1,200,1099511627776," 5 ",2.5,3.5,true])", Numbers()), "[1 -1 200 1099511627776 5 2 4 1]");
  EXPECT_EQ(read("[null]", Numbers()), "bad");
  EXPECT_EQ(read("{}", Numbers()), "bad");
  EXPECT_EQ(read("[[1,2],null,[]]", std::vector<Numbers>()), "[[1 2] []]");
  EXPECT_EQ(read("[{},null]", std::vector<std::map<std::string, std::string>>()), "bad");
  EXPECT_EQ(read("[2147483648]", std::vector<int>()), "bad");
  EXPECT_EQ(read(R"([1,0,"true"])", std::vector<bool>()), "[1 0 1]");
  EXPECT_EQ(read(R"(["a",null,5])", std::vector<MaybeText>()), "['a' none '5']");
  EXPECT_EQ(read("[3,3,4]", Ids()), "[3 4]");
  EXPECT_EQ(read(R"({"7":"x"})", std::map<std::int64_t, std::string>()), "{7:'x'}");
  EXPECT_EQ(read(R"({"7":"x","07":"y"})", std::map<std::int64_t, std::string>()), "bad");
  EXPECT_EQ(read(R"({"5":[1,1,2]})", std::map<std::int64_t, Types>()), "{5:[1 2]}");
  EXPECT_EQ(read(R"({"5":[256]})", std::map<std::int64_t, Types>()), "bad");
  EXPECT_EQ(read(R"({"a":{"b":1}})", std::map<std::string, std::map<std::string, std::string>>()), "{'a':{'b':'1'}}");
}

TEST(Answers, OfDamagedPagesAreRefused) {
  const core::Map page = support::Json::ParseObject(R"({"num":2,"lastid":8,"begin":1,"end":2,"msgs":[
      [5,1,30,99,false,"hi",null,7],[6,2,40,99,false,"{\"url\":\"u\",\"size\":5}","{\"mirl\":{\"type\":\"audiomsg\"}}",7]]})");
  std::string bytes;
  msgpack::MsgPacker::Pack(bytes, page);
  const auto request = GetP2PChat(42, true, 3, 1, 2, 9);
  support::Mutate({bytes}, [&](std::string_view damaged) {
    try {
      proto::Answer answer(1, false, msgpack::MsgUnpacker::Unpack(damaged));
      std::optional<HistoryMessageResult> result;
      request.read({answer, 7, nullptr}, result);
    } catch (const std::exception&) {
    }
  });
}

}  // namespace
}  // namespace com::zemo::mirl
