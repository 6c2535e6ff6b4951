#include "tools/messaging/methods.h"

#include "tools/messaging/handlers.h"

namespace tools::messaging {
namespace {

using com::zemo::proto::Answer;
using com::zemo::proto::Quest;
using enum Channel;

enum class Access { AfterLogin, Always };

struct Method {
  Handler* handler;
  Channel channel = Peer;
  Access access = Access::AfterLogin;
};

/// All that clients may ask.
const std::map<std::string_view, Method> kMethods{
    {"auth", {LogIn, Peer, Access::Always}},
    {"bye", {LogOut}},
    {"getservertime", {GetServerTime}},
    {"setlang", {SetLanguage}},
    {"getonlineusers", {GetOnlineUsers}},

    {"sendmsg", {Send, Peer}},
    {"sendgroupmsg", {Send, Group}},
    {"sendroommsg", {Send, Room}},
    {"getp2pmsg", {GetHistory, Peer}},
    {"getgroupmsg", {GetHistory, Group}},
    {"getroommsg", {GetHistory, Room}},
    {"getbroadcastmsg", {GetHistory, Broadcast}},
    {"getp2pmsgbymessageid", {GetHistory, Peer}},
    {"getgroupmsgbymessageid", {GetHistory, Group}},
    {"getroommsgbymessageid", {GetHistory, Room}},
    {"getbroadcastmsgbymessageid", {GetHistory, Broadcast}},
    {"getmsg", {GetMessage}},
    {"delmsg", {DeleteMessage}},

    {"getunread", {GetUnread}},
    {"cleanunread", {MarkAllRead}},
    {"getp2punread", {CountUnread, Peer}},
    {"getgroupunread", {CountUnread, Group}},
    {"getsession", {GetSessions}},
    {"removesession", {RemoveSession, Peer}},
    {"getp2pconversationlist", {GetConversations, Peer}},
    {"getgroupconversationlist", {GetConversations, Group}},
    {"getp2punreadconversationlist", {GetUnreadConversations, Peer}},
    {"getgroupunreadconversationlist", {GetUnreadConversations, Group}},
    {"getunreadconversationlist", {GetAllUnreadConversations}},

    {"setuserinfo", {SetInfo, Peer}},
    {"setgroupinfo", {SetInfo, Group}},
    {"setroominfo", {SetInfo, Room}},
    {"getuserinfo", {GetInfo, Peer}},
    {"getgroupinfo", {GetInfo, Group}},
    {"getroominfo", {GetInfo, Room}},
    {"getgroupopeninfo", {GetOpenInfo, Group}},
    {"getroomopeninfo", {GetOpenInfo, Room}},
    {"getuseropeninfo", {GetOpenInfos, Peer}},
    {"getgroupsopeninfo", {GetOpenInfos, Group}},
    {"getroomsopeninfo", {GetOpenInfos, Room}},

    {"addgroupmembers", {AddMembers, Group}},
    {"delgroupmembers", {RemoveMembers, Group}},
    {"getgroupmembers", {GetMembers, Group}},
    {"getgroupcount", {CountMembers, Group}},
    {"getusergroups", {GetMyPlaces, Group}},
    {"enterroom", {Enter, Room}},
    {"enterrooms", {Enter, Room}},
    {"leaveroom", {Leave, Room}},
    {"getroommembers", {GetMembers, Room}},
    {"getroomcount", {CountRooms, Room}},
    {"getuserrooms", {GetMyPlaces, Room}},
    {"getuserroomsandlastmsg", {GetLastInRooms}},

    {"addfriends", {AddToList}},
    {"delfriends", {RemoveFromList}},
    {"getfriends", {GetList}},
    {"addblacks", {AddToList}},
    {"delblacks", {RemoveFromList}},
    {"getblacks", {GetList}},
    {"addattrs", {AddAttributes}},
    {"getattrs", {GetAttributes}},
    {"dataset", {SetData}},
    {"dataget", {GetData}},
    {"datadel", {DeleteData}},
    {"addoption", {AddOption}},
    {"removeoption", {RemoveOption}},
    {"getoption", {GetOptions}},
    {"adddevice", {Ignore}},
    {"removedevice", {Ignore}},
    {"adddebuglog", {Ignore}},

    {"filetoken", {GetFileToken}},
    {"sendfile", {SendFile, Peer, Access::Always}},
    {"sendgroupfile", {SendFile, Group, Access::Always}},
    {"sendroomfile", {SendFile, Room, Access::Always}},
    {"uploadfile", {UploadFile, Peer, Access::Always}},

    {"translate", {TranslateText}},
    {"speechtranslation", {TranslateSpeech}},
    {"speech2text", {RecognizeSpeech}},
    {"profanity", {CleanText}},
    {"tcheck", {CheckContent}},
    {"icheck", {CheckContent}},
    {"acheck", {CheckContent}},
    {"vcheck", {CheckContent}},
};

core::Map Carry(Hub& hub, Line& line, const Quest& quest) {
  const auto method = kMethods.find(quest.Method());
  if (method == kMethods.end()) throw Refusal(Refusal::UnknownMethod, "there is no such method");
  const auto& [handler, channel, access] = method->second;
  if (line.uid == 0 && access == Access::AfterLogin) {
    throw Refusal(Refusal::Unauthorized, "nobody has logged in on this connection");
  }
  return handler({hub, line, quest, channel});
}

}  // namespace

Answer Respond(Hub& hub, Line& line, const Quest& quest) {
  Answer refusal(quest);
  try {
    return {quest.SeqNum(), false, Carry(hub, line, quest)};
  } catch (const Refusal& reason) {
    refusal.FillErrorInfo(reason.code, reason.what());
  } catch (const std::exception& failure) {
    refusal.FillErrorInfo(Refusal::InvalidParameter, failure.what());
  }
  return refusal;
}

}  // namespace tools::messaging
