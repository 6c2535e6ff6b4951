/*
 * Checks web requests against a local server: retries, callbacks, logging, signing and timeouts.
 * Requests started through HttpAccessorManager report to a callback while the test runs frames,
 * whereas HttpUtil blocks its caller and returns the answer directly. The callbacks capture locals
 * by reference, so the tests wait for them before returning.
 */
#include "resources/web/http_accessor.h"

#include "common/pools/mono_pool_manager.h"
#include "resources/web/http_util.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Connection = support::HttpServer::Connection;
using Request = support::HttpServer::Request;

class HttpAccessors : public support::World {
 protected:
  HttpAccessors() {
    HttpAccessor::identification = "client 7";
    HttpAccessor::secret = "hidden";
  }
  // Both values are static and would otherwise carry over into later tests.
  ~HttpAccessors() override { HttpAccessor::identification = HttpAccessor::secret = ""; }

  support::LogCapture log;
};

// With failures at 2, the server answers 500, 500, then 200, which just fits the three tries, and
// the callback hears of the success alone. Requests for /gone return early and leave the counter
// untouched.
TEST_F(HttpAccessors, TryAgainAndTellOnce) {
  std::atomic<int> failures = 2;
  support::HttpServer server([&](const Request& request, Connection& to) {
    if (request.target.starts_with("/gone")) return to.Answer(404, "");
    failures-- > 0 ? to.Answer(500, "") : to.Answer(200, request.method + request.body);
  });
  std::vector<std::string> told;
  auto& requests = HttpAccessorManager::GetInstance();
  const auto tell = [&](const std::string& content, bool success) { told.push_back((success ? "+" : "-") + content); };
  EXPECT_TRUE(requests.StartRequestGet(
      server.Address("/info"),
      [&](const std::string& content, bool success) {
        tell(content, success);
        requests.StartRequestGet(server.Address("/gone?account=anna"), tell, 1, false);  // from inside the callback
      },
      3, false));
  FramesUntil([&] { return told.size() == 2; });
  failures = 1;
  // One failure and two tries end in success. The echoed body shows that the fields are sorted by
  // name and form-encoded: "b=2&a=x y" arrives as "a=x+y&b=2".
  requests.StartRequesPost(server.Address("/form"), "b=2&a=x y", tell, 2, false);
  FramesUntil([&] { return told.size() == 3; });
  // The reported address lacks the query, so the account name does not reach the message.
  const std::string gone = "-HTTP status 404: " + server.Address("/gone");
  EXPECT_EQ(told, (std::vector<std::string>{"+GET", gone, "+POSTa=x+y&b=2"}));
  EXPECT_EQ(server.last().headers.at("identification"), "client 7");
}

TEST_F(HttpAccessors, GoOnWhenTheMapChanges) {
  support::HttpServer server([](const Request&, Connection& to) { to.Answer(200, ""); });
  bool told = false;
  HttpAccessorManager::GetInstance().StartRequestGet(
      server.Address(), [&](const std::string&, bool) { told = true; }, 1, false);
  // The scene goes away while the request is under way, and the callback must still come.
  engine::Scene::Unload();
  FramesUntil([&] { return told; });
}

TEST_F(HttpAccessors, LogWhomTheyAskAndNotWhatTheyTell) {
  support::HttpServer server([](const Request&, Connection& to) { to.Answer(200, ""); });
  int told = 0;
  const auto tell = [&](const std::string&, bool) { ++told; };
  auto& requests = HttpAccessorManager::GetInstance();
  requests.StartRequestGet(server.Address("/login?account=anna"), tell, 1, false);
  requests.StartRequesPost(server.Address("/login?account=anna"), "", tell, 1, false);
  // Waits for both the GET and the POST, so that the log is searched after each has been answered.
  FramesUntil([&] { return told == 2; });
  EXPECT_TRUE(log.Has("/login?account=****"));
  EXPECT_FALSE(log.Has("anna"));
}

// The token hashes the parameters sorted by name and joined without separators, followed by the
// secret: b=2&a=1 gives "a=1b=2hidden". The time is sent but not hashed, and the query keeps its
// own order.
TEST_F(HttpAccessors, SignWithoutTheTime) {
  support::HttpServer server([](const Request& request, Connection& to) { to.Answer(200, request.target); });
  std::string target;
  HttpAccessorManager::GetInstance().StartRequestGet(
      server.Address("/?b=2&a=1"), [&](const std::string& content, bool) { target = content; }, 1, true);
  FramesUntil([&] { return !target.empty(); });
  EXPECT_THAT(target,
              testing::MatchesRegex("/\\?b=2&a=1&time=[0-9]{18}&token=" + HttpAccessor::CreateMD5Hash("a=1b=2hidden")));
  // The two UTF-8 bytes form one character outside ASCII, which is hashed as a single question
  // mark.
  EXPECT_EQ(HttpAccessor::CreateMD5Hash("\xc3\xa9"), HttpAccessor::CreateMD5Hash("?"));
  EXPECT_FALSE(log.Has("hidden"));
}

TEST_F(HttpAccessors, ThreadsMayWaitForAnAnswer) {
  support::HttpServer server([](const Request& request, Connection& to) {
    if (request.target == "/slow?a=1") return to.Stall();
    // Status 200 thus proves that the method was POST and that the parameters were appended to the
    // address.
    to.Answer(request.method == "POST" && request.target == "/log?a=1" ? 200 : 400, "");
  });
  HttpUtil::defaultTimeOut = std::chrono::seconds(5);
  EXPECT_EQ(HttpUtil::CreatePostHttpResponse("a=1", server.Address("/log"))->status, 200);
  // The stalled request has to run into this limit and yield an empty result; the earlier five
  // seconds leave room for a slow machine.
  HttpUtil::defaultTimeOut = std::chrono::milliseconds(50);
  EXPECT_FALSE(HttpUtil::CreatePostHttpResponse("a=1", server.Address("/slow")));
  // The limit is static, so this value stays in force for whatever runs next.
  HttpUtil::defaultTimeOut = std::chrono::milliseconds(300);
}

}  // namespace
}  // namespace Game::Common
