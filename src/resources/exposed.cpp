#include "resources/http_request_2_string.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

namespace script {
namespace {

using namespace Game::Common;

void ExposeRequests(lua_State* lua) {
  using Param = HttpRequest::HttpRequestParam;
  constexpr auto format = [](HttpRequest&, const std::string& url, HttpRequest::ParamList list) {
    return HttpRequest::FormatRequestUrl(url, list);
  };
  constexpr auto refuse = [](HttpRequest&) { throw std::logic_error("the request's own thread does this"); };
  Class<Param>(lua, "HttpRequest.HttpRequestParam")
      .Maker<[] { return Param(); },
             [](std::string name, std::string value) {
               return Param{name, value};
             }>()
      .Field<&Param::name>("name")
      .Field<&Param::value>("value");
  Class<HttpRequest>(lua, "HttpRequest")
      .Method<&HttpRequest::Update>("Update")
      .Method<format>("FormatRequestUrl")
      .Method<&HttpRequest::Download>("Download")
      .Method<refuse>("BeginGetResponseCallback")
      .Method<refuse>("ReadFromStream")
      .Method<&HttpRequest::Close>("Close")
      .Method<&HttpRequest::SetBegianDownload>("SetBegianDownload");
  Class<HttpRequest2String, HttpRequest>(lua, "HttpRequest2String")
      .Constructor<>()
      .Method<&HttpRequest2String::SetRequsetCallback>("SetRequsetCallback");
}

}  // namespace

void ExposeResources(lua_State* lua) {
  ExposeRequests(lua);
}

}  // namespace script
