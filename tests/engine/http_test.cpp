/*
 * Checks web requests and body streams against a scripted server that answers whole, breaks off or
 * falls silent. Each test gives the server a handler that picks its answer by request target or
 * method, while the test thread polls a request until it is done or blocks in a stream call.
 * Whatever a handler captures is declared before the server, and the server before its requests,
 * so each outlives its users. Addresses of files and of archive entries go through the same
 * request type without a server.
 */
#include <zip.h>

#include "engine/files/file.h"
#include "engine/web/http_stream.h"
#include "engine/web/web_request.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using Connection = support::HttpServer::Connection;
using Request = support::HttpServer::Request;
using Result = WebRequest::Result;

// Used as it is for the endless answers and the total timeout, as 500 ms of silence for the table
// of answers and as 1 s for the broken streams.
constexpr auto kSoon = 100ms;  // short limits, for what is to run into them

// The default argument is evaluated where Wait is called, so Await is handed the place in the test
// and not one in here.
void Wait(const WebRequest& request, std::source_location caller = std::source_location::current()) {
  support::Await([&] { return request.isDone(); }, caller);
}

TEST(WebRequest, TellsWholeAnswersFromAllOthers) {
  const std::map<std::string, std::function<void(Connection&)>> pages = {
      {"/whole", [](Connection& to) { to.Answer(200, "content", "X-Name:  value \r\n"); }},
      {"/empty", [](Connection& to) { to.Answer(204, ""); }},
      {"/moved", [](Connection& to) { to.Answer(302, "elsewhere", "Location: /whole\r\n"); }},
      {"/file", [](Connection& to) { to.Answer(302, "", "Location: file:///etc/hostname\r\n"); }},
      {"/missing", [](Connection& to) { to.Answer(404, "no page"); }},
      {"/short",
       [](Connection& to) {
         // Five bytes of the promised 100: only the announced length shows that something is
         // lacking.
         to.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nbegin");
         to.Hang();
       }},
      {"/chunks",
       [](Connection& to) { to.Send("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n3\r\nabc\r\n0\r\n\r\n"); }},
      {"/cut-chunks",
       [](Connection& to) {
         // The last chunk, of size 0, never comes. Without it the body is not complete, though
         // each chunk that came is.
         to.Send("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n3\r\nabc\r\n");
         to.Hang();
       }},
      {"/hangs", [](Connection& to) { to.Hang(); }},
      {"/silent", [](Connection& to) { to.Stall(); }},
      {"/stalls",
       [](Connection& to) {
         // The same bytes as /short, but then the server falls silent, so it takes the limit on
         // silence to end the request.
         to.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nbegin");
         to.Stall();
       }},
  };
  support::HttpServer server([&](const Request& request, Connection& to) { pages.at(request.target)(to); });

  // Result and status are told apart: an answer that breaks off keeps its 200 and the bytes that
  // came, while status 0 means that no status line arrived. A redirect to a file is not followed
  // and leaves its own 302.
  const struct {
    std::string target;
    Result result;
    int status;
    std::string body;
  } cases[] = {
      {"/whole", Result::Success, 200, "content"},          {"/empty", Result::Success, 204, ""},
      {"/moved", Result::Success, 200, "content"},          {"/chunks", Result::Success, 200, "abc"},
      {"/missing", Result::HttpError, 404, "no page"},      {"/short", Result::ConnectionError, 200, "begin"},
      {"/cut-chunks", Result::ConnectionError, 200, "abc"}, {"/hangs", Result::ConnectionError, 0, ""},
      {"/silent", Result::ConnectionError, 0, ""},          {"/stalls", Result::ConnectionError, 200, "begin"},
      {"/file", Result::ConnectionError, 302, ""},
  };
  // A deque never moves its elements when it grows at the end, so requests already running stay
  // where they are.
  std::deque<WebRequest> requests;  // all at once
  for (const auto& test : cases) {
    requests.emplace_back(HttpCall{.address = server.Address(test.target), .silence = kSoon * 5}).Send();
  }
  // The order of requests is that of the cases, so one index serves both.
  for (std::size_t i = 0; i < requests.size(); ++i) {
    SCOPED_TRACE(cases[i].target);
    const WebRequest& request = requests[i];
    Wait(request);
    EXPECT_EQ(request.result(), cases[i].result) << request.error();
    EXPECT_EQ(request.error().empty(), cases[i].result == Result::Success);
    EXPECT_EQ(request.responseCode(), cases[i].status);
    EXPECT_EQ(request.bytes(), cases[i].body);
  }
  // Names are found whatever their case, and the spaces around the value are gone.
  EXPECT_EQ(requests[0].header("x-name"), "value");
  EXPECT_EQ(requests[0].header("none"), std::nullopt);
}

TEST(WebRequest, GivesUpOnAnswersThatNeverEnd) {
  // Atomic because the handler reads it while the test thread goes on to its own checks.
  std::atomic<bool> over = false;
  support::HttpServer server([&](const Request& request, Connection& to) {
    // One byte more than the 20,000 that are allowed.
    if (request.target == "/long") return to.Answer(200, std::string(20'001, 'x'));
    // With neither a length nor chunks, the body lasts until the connection closes, so its size
    // cannot be known beforehand.
    to.Send("HTTP/1.1 200 OK\r\n\r\n");
    while (!over) {
      // /endless passes the 20,000 bytes after 21 rounds. /drips would need 20,001 rounds of at
      // least 1 ms each, and its steady single bytes keep the line from counting as silent.
      to.Send(std::string(request.target == "/drips" ? 1 : 1000, 'x'));
      std::this_thread::sleep_for(1ms);
    }
  });
  for (const char* target : {"/long", "/endless", "/drips"}) {
    WebRequest request({.address = server.Address(target), .largest = 20'000, .silence = kSoon});
    request.Send();
    EXPECT_TRUE(support::Within(20, [&] { return request.isDone(); })) << target;
    EXPECT_EQ(request.result(), Result::ConnectionError) << target;
    EXPECT_LE(request.downloadedBytes(), 20'000u) << target;
  }
  // The handler's loop tests nothing but this flag, so it is set before the server goes out of
  // scope.
  over = true;
}

TEST(WebRequest, SendsWhatItIsGiven) {
  // An answer to HEAD has no body; stray bytes would be read as the start of the next answer on a
  // kept connection.
  support::HttpServer server(
      [&](const Request& request, Connection& to) { to.Answer(200, request.method == "HEAD" ? "" : "x"); });
  WebRequest post({.address = server.Address("/a b/\xc3\xa9?x=%20 \"#part"),
                   .method = HttpCall::Post,
                   .headers = {{"identification", "id 1"}, {"empty", ""}},
                   .body = FormBody({{"na me", "1&2=\xc3\xa9"}, {"b", ""}})});
  post.Send();
  Wait(post);
  EXPECT_EQ(post.result(), Result::Success) << post.error();
  Request seen = server.last();
  // Spaces, quotes and bytes beyond ASCII are escaped, the %20 that was already there does not
  // become %2520, and the part after # is not sent.
  EXPECT_EQ(seen.method + seen.target, "POST/a%20b/%C3%A9?x=%20%20%22");
  // Forms have rules of their own: a space becomes +, while & and = inside a value are escaped so
  // that they do not split it. An empty value keeps its name.
  EXPECT_EQ(seen.body, "na+me=1%262%3D%C3%A9&b=");
  EXPECT_EQ(seen.headers["identification"], "id 1");
  // Indexing would insert a missing name with an empty value, so only the count tells a header
  // sent empty from one not sent.
  EXPECT_EQ(seen.headers.count("empty"), 1u);
  EXPECT_EQ(seen.headers["content-type"], "application/x-www-form-urlencoded");

  WebRequest head({.address = server.Address(), .method = HttpCall::Head});
  head.Send();
  Wait(head);
  EXPECT_EQ(head.header("Content-Length"), "0");
  EXPECT_EQ(server.last().method, "HEAD");
  EXPECT_EQ(server.connections(), 1u);  // kept

  // The line break would end this header and start a second one, so the request has to fail.
  WebRequest split({.address = server.Address(), .headers = {{"name", "1\r\nother: 2"}}});
  split.Send();
  Wait(split);
  EXPECT_EQ(split.result(), Result::ConnectionError);
}

TEST(WebRequest, ShowsItsProgressAndCanBeAborted) {
  support::HttpServer server([&](const Request&, Connection& to) {
    to.Send("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nx");
    to.Stall();
  });
  WebRequest request({.address = server.Address()});
  EXPECT_EQ(request.progress(), 0);
  request.Send();
  // Waits for the first byte, not for the end, which the stalled server never brings.
  support::Await([&] { return request.downloadedBytes() > 0; });
  // One byte of the four announced.
  EXPECT_EQ(request.progress(), 0.25f);
  EXPECT_EQ(request.result(), Result::InProgress);
  request.Abort();
  // Read without a wait: the result has to be settled when Abort returns.
  EXPECT_EQ(request.result(), Result::ConnectionError);
  EXPECT_EQ(request.error(), "aborted");

  WebRequest limited({.address = server.Address("/?token=secret"), .timeout = kSoon});
  limited.Send();
  Wait(limited);
  // The message names the server but leaves out the query, which may hold what does not belong in
  // a log.
  EXPECT_EQ(limited.error(), "timed out: " + server.Address());
  // The temporary dies at the end of this statement, so its destructor meets a request the server
  // has not finished.
  WebRequest(HttpCall{.address = server.Address()}).Send();  // dropped while it runs
}

TEST(WebRequest, ReadsFilesOfTheDevice) {
  const support::TemporaryFolder folder;
  Application::SetDataPath(folder.path());
  // In a file address the space, # and ? belong to the name; nothing is escaped or cut off as it
  // is for the web.
  ReplaceFile(folder / "a b#?.txt", "plain");
  const std::string archive = folder / "package";
  zip_t* const zip = zip_open(archive.c_str(), ZIP_CREATE, nullptr);
  // libzip does not copy this buffer and reads it only in zip_close, so it has to live until then.
  const std::string packed(100'000, 'p');
  zip_file_add(zip, "Config/version.txt", zip_source_buffer(zip, packed.data(), packed.size(), 0), 0);
  ASSERT_EQ(zip_close(zip), 0);
  // Empty content stands for a failure, with status 0 and an error; anything else expects 200.
  const std::pair<std::string, std::string> cases[] = {
      {"file://" + folder / "a b#?.txt", "plain"},
      {"jar:file://" + archive + "!/Config/version.txt", packed},
      {"jar:file://" + archive + "!/none", ""},
      {"jar:file://" + archive, ""},
      {"file://" + folder.path(), ""},
      {"file:///etc/passwd", ""},  // neither the game's nor in the package
  };
  for (const auto& [address, content] : cases) {
    SCOPED_TRACE(address);
    WebRequest request({.address = address});
    request.Send();
    Wait(request);
    EXPECT_EQ(request.responseCode(), content.empty() ? 0 : 200);
    EXPECT_EQ(request.error().empty(), !content.empty());
    EXPECT_EQ(request.TakeBytes(), content);
  }
}

TEST(HttpStream, GivesTheBodyInFullPieces) {
  // 238,890 digits that count upwards, so a piece lost, doubled or swapped shows in the
  // comparison.
  const std::string body = [] {
    std::string text;
    for (int i = 0; i < 50'000; ++i) text += std::to_string(i);
    return text;
  }();
  support::HttpServer server([&](const Request& request, Connection& to) {
    if (request.target == "/whole") return to.Answer(200, body);
    to.Send("HTTP/1.1 206 Partial\r\nContent-Length: 1000\r\n\r\n123");
    request.target == "/cut" ? to.Hang() : to.Stall();
  });
  std::string read, buffer(40'960, '\0');
  HttpStream whole({.address = server.Address("/whole")});
  EXPECT_EQ(whole.Answer().length, static_cast<std::int64_t>(body.size()));
  while (const std::size_t count = whole.Read(buffer.data(), buffer.size())) {
    // A read fills the buffer unless the body ends: five times 40,960 bytes, then 34,090, then 0,
    // which ends the loop.
    EXPECT_EQ(count, std::min(buffer.size(), body.size() - read.size()));
    read.append(buffer, 0, count);
  }
  EXPECT_EQ(read, body);

  for (const char* target : {"/cut", "/stall"}) {
    HttpStream broken({.address = server.Address(target), .silence = kSoon * 10});
    EXPECT_EQ(broken.Answer().status, 206);
    EXPECT_EQ(broken.Read(buffer.data(), buffer.size()), 3u);  // what came is not lost
    // Returning 0 here would look like the proper end of the body.
    EXPECT_THROW(broken.Read(buffer.data(), buffer.size()), HttpFailure);
  }
}

TEST(HttpStream, EndsWhenAnotherThreadAbortsIt) {
  support::HttpServer server([&](const Request&, Connection& to) { to.Stall(); });
  HttpStream stream({.address = server.Address()});
  // The abort may come before Answer() is called or while it waits; it has to throw either way.
  std::thread other([&] { stream.Abort(); });
  EXPECT_THROW(stream.Answer(), HttpFailure);
  // A thread that is still joinable when destroyed ends the whole program.
  other.join();
  char byte;
  EXPECT_THROW(stream.Read(&byte, 1), HttpFailure);
}

}  // namespace
}  // namespace engine
