/*
 * Downloads run here against an in-process HTTP server, and each test scripts the server's
 * answers, broken ones included. The fixture's Download starts a request, calls Update until an
 * end callback has run, and returns which one it was. Tests then compare that result, the
 * announced begin offset and the two files on disk: the data, and a four-byte record of how many
 * of its bytes count. Both files outlive a Download call, so the calls within one test build on
 * each other and their order matters. Texts go through HttpRequest2String instead, which delivers
 * a string and needs no paths.
 */
#include <signal.h>
#include <sys/resource.h>

#include <sstream>

#include "engine/files/file.h"
#include "resources/web/http_request_2_file.h"
#include "resources/web/http_request_2_string.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Connection = support::HttpServer::Connection;
using Request = support::HttpServer::Request;

// The size record as it lies on disk, lowest byte first whatever the machine: Record(100'000),
// which is 0x000186A0, gives the bytes A0 86 01 00.
std::string Record(std::uint32_t size) {
  return {static_cast<char>(size), static_cast<char>(size >> 8), static_cast<char>(size >> 16),
          static_cast<char>(size >> 24)};
}

class HttpRequests : public testing::Test {
 protected:
  HttpRequests() {
    // The numbers "0,1,2," and so on come to exactly 1,000,000 bytes, which the literal lengths
    // and offsets below rely on. As no number repeats, a part joined at the wrong offset can't
    // match.
    for (int i = 0; content.size() < 1'000'000; ++i) content += std::to_string(i) + ",";
  }

  /// Answers as a proper server does, with the part that was asked for.
  void Serve(const Request& request, Connection& to, const std::string& headers = "") {
    // "bytes=100000-" without its first six characters is "100000-", and stoul stops at the dash.
    // A request without a range makes at() throw, so this handler suits only downloads to files,
    // which send one even from 0.
    const std::size_t from = std::stoul(request.headers.at("range").substr(6));
    const std::string total = "/" + std::to_string(content.size()) + "\r\n";
    // Nothing is left to send from here on. The total in the header is what lets the client tell a
    // finished file from one that is too long.
    if (from >= content.size()) return to.Answer(416, "", "Content-Range: bytes *" + total);
    const std::string last = std::to_string(content.size() - 1);
    // From 100,000 on this says "bytes 100000-999999/1000000": the last position is inclusive,
    // hence the size minus one.
    to.Answer(206, content.substr(from), headers + "Content-Range: bytes " + std::to_string(from) + "-" + last + total);
  }

  /// Runs a download to its end; true when it was reported as complete.
  bool Download(const support::HttpServer& server) {
    // Stays empty until one of the two end callbacks has run, so a failure and a download still
    // under way can be told apart.
    std::optional<bool> complete;
    // Remains at -1 when the request ends without announcing a begin, which is how tests see that
    // nothing was to be written.
    begin = {-1, -1};
    HttpRequest2File request(
        [&](int offset, int length) {
          // The begin is noted and confirmed at once; the request writes nothing before it is
          // confirmed.
          begin = {offset, length};
          request.SetBegianDownload();
        },
        [&](float part) { progress = part; }, [&](const std::string&) { complete = true; },
        [&](const std::string&) { complete = false; });
    request.Download(server.Address("/file"), {}, path, sizePath);
    // The comma runs Update first and then asks for the result, so each round moves the request on
    // before it is judged.
    support::Await([&] { return request.Update(), complete.has_value(); });
    return *complete;
  }

  std::string content;
  support::TemporaryFolder folder;
  // Built from the folder, which therefore has to be declared before them.
  const std::string path = folder / "file", sizePath = folder / "file.size";
  std::pair<int, int> begin;
  float progress = 0;
  support::LogCapture log;
};

TEST_F(HttpRequests, AddressesEndWithTheTime) {
  // FormatRequestUrl changes the list it is given: the time is appended as a parameter, so a list
  // of one holds two afterwards. Values go in as they are, with space and ampersand unescaped, and
  // an address that already has a question mark is continued with an ampersand.
  HttpRequest::ParamList one = {{"name", "a b&c"}}, none;
  EXPECT_THAT(HttpRequest::FormatRequestUrl("http://x/y", one),
              testing::MatchesRegex("http://x/y\\?name=a b&c&time=[0-9]{18}"));
  EXPECT_EQ(one.size(), 2u);
  EXPECT_THAT(HttpRequest::FormatRequestUrl("http://x/y?z", none), testing::MatchesRegex("http://x/y\\?z&time=[0-9]+"));
}

TEST_F(HttpRequests, TextsAreDecoded) {
  support::HttpServer server([&](const Request& request, Connection& to) {
    // The first three bytes are the UTF-8 byte order mark, which must not reach the text.
    if (request.target.starts_with("/mark")) return to.Answer(200, "\xef\xbb\xbf\xc3\xa9");
    // UTF-16 with the low byte first: the mark FF FE, then E9 00 for U+00E9, then the surrogates
    // D83D and DE00, which together are U+1F600 and become the four bytes F0 9F 98 80. The length
    // 8 is given because the text contains zero bytes.
    if (request.target.starts_with("/wide")) return to.Answer(200, std::string("\xff\xfe\xe9\0\x3d\xd8\0\xde", 8));
    if (request.target.starts_with("/gone")) return to.Answer(416, "");
    // Nine bytes are promised and four are sent, which is where the 5 in the expected message
    // comes from.
    to.Send("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf");
    to.Hang();
  });
  const std::pair<std::string, std::string> cases[] = {
      {server.Address("/mark"), "end \xc3\xa9"},
      {server.Address("/wide"), "end \xc3\xa9\xf0\x9f\x98\x80"},
      {server.Address("/gone"), "error "},
      {server.Address("/half"), "error transfer closed with 5 bytes remaining to read: " + server.Address("/half")},
      {"no address", "error Bad hostname"},
      {"", "error "},
      {"ftp://host/file", "error no web address"},
  };
  // Expected texts are compared as beginnings only, so a bare "error " accepts whatever reason
  // follows.
  for (const auto& [address, expected] : cases) {
    std::string result;
    // The callbacks destroy the very request that is calling them, so Update must not touch its
    // object after reporting.
    std::unique_ptr<HttpRequest> request = std::make_unique<HttpRequest2String>(
        [&](const std::string& text) {
          result = "end " + text;
          request = nullptr;  // owners drop it here
        },
        [&](const std::string& text) {
          result = "error " + text;
          request = nullptr;
        });
    request->Download(address, {}, "", "");
    // The pointer is tested before Update, as the request may be gone already, and again after it,
    // as Update may have been what ended it.
    support::Await([&] { return !request || (request->Update(), !request); });
    EXPECT_EQ(result.substr(0, expected.size()), expected);
  }
}

// A download goes on from the recorded size only if the record has four bytes, isn't negative and
// claims no more than the file holds; otherwise it begins at 0. Stored bytes beyond the record
// don't count: with 120,000 stored and 100,000 recorded, the last 20,000 are fetched again.
TEST_F(HttpRequests, FilesGoOnWhereTheyStopped) {
  support::HttpServer server([&](const Request& request, Connection& to) { Serve(request, to); });
  const int size = static_cast<int>(content.size());
  const struct {
    const char* name;
    std::optional<std::string> stored, record;
    int offset;  // -1: nothing is to be written
    bool complete = true;
  } cases[] = {
      {"nothing stored", std::nullopt, std::nullopt, 0},
      {"a part", content.substr(0, 120'000), Record(100'000), 100'000},
      {"an older, longer file", std::string(content.size() * 2, 'x'), std::nullopt, 0},
      {"a record without its file", std::nullopt, Record(100'000), 0},
      {"a damaged record", content.substr(0, 100), "abc", 0},
      {"a record of more than is there", content.substr(0, 100), Record(101), 0},
      {"a negative record", content.substr(0, 100), Record(0x80000001), 0},
      {"everything", content, Record(static_cast<std::uint32_t>(size)), -1},
      {"more than everything", content + "x", Record(static_cast<std::uint32_t>(size + 1)), -1, false},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    // Both are removed first, or a case would find the complete file of the one before it.
    std::filesystem::remove(path);
    std::filesystem::remove(sizePath);
    if (test.stored) engine::ReplaceFile(path, *test.stored);
    if (test.record) engine::ReplaceFile(sizePath, *test.record);
    EXPECT_EQ(Download(server), test.complete);
    // The announced length is what is still to come: at offset 100,000 that is 900,000, not the
    // full size.
    EXPECT_EQ(begin, test.offset < 0 ? std::pair(-1, -1) : std::pair(test.offset, size - test.offset));
    if (test.offset >= 0) {
      EXPECT_EQ(server.last().headers["range"], "bytes=" + std::to_string(test.offset) + "-");
    }
    if (!test.complete) {
      EXPECT_FALSE(std::filesystem::exists(sizePath));  // the next attempt starts anew
      continue;
    }
    // The comparison is made outside the macro, so a failure doesn't print a megabyte twice.
    EXPECT_TRUE(engine::ReadFile(path) == content);
    EXPECT_EQ(engine::ReadFile(sizePath), Record(static_cast<std::uint32_t>(size)));
  }
}

// One fault per download, each meeting the files its predecessor left. None of the first seven may
// be reported as complete, and what is stored must remain a beginning of the true content; the
// eighth answer is good and has to repair everything.
TEST_F(HttpRequests, WhatIsReportedAsCompleteIsComplete) {
  std::atomic<int> calls = 0;
  const std::function<void(const Request&, Connection&)> faults[] = {
      [&](const Request&, Connection& to) {  // cut
        // Half of what was promised arrives. That half is kept and recorded, so the next requests
        // ask from 500,000.
        to.Send("HTTP/1.1 206 Part\r\nContent-Length: " + std::to_string(content.size()) + "\r\n\r\n" +
                content.substr(0, 500'000));
        to.Hang();
      },
      [&](const Request&, Connection& to) { to.Answer(503, "busy"); },
      [&](const Request&, Connection& to) { to.Hang(); },
      [&](const Request&, Connection& to) {  // another part than was asked for
        // The bytes start at 7 although 500,000 was asked for, so appending them would spoil the
        // file; the record stays as it was.
        to.Answer(206, content.substr(7), "Content-Range: bytes 7-99/100\r\n");
      },
      [&](const Request&, Connection& to) { to.Answer(416, "", "Content-Range: bytes */7\r\n"); },
      [&](const Request&, Connection& to) {  // the whole file, and cut as well
        // Status 200 means the range was ignored and the bytes start at 0. The old half is given
        // up, and the ten bytes that came are the new record.
        to.Send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + content.substr(0, 10));
        to.Hang();
      },
      [&](const Request&, Connection& to) {  // without a length, nobody knows whether it is whole
        to.Send("HTTP/1.1 200 OK\r\n\r\n" + content.substr(0, 9));
        to.Hang();
      },
      [&](const Request&, Connection& to) {
        // A chunk states its length in hexadecimal, so 1,000,000 is written as f4240. The closing
        // chunk of length zero proves that the body is whole, though no Content-Length was sent.
        std::ostringstream size;
        size << std::hex << content.size();
        to.Send("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n" + size.str() + "\r\n" + content +
                "\r\n0\r\n\r\n");
      },
  };
  // The fifth entry is 0 because the 416 names a total of 7, which 500,000 stored bytes can't
  // belong to; a missing record counts as 0 too.
  const std::uint32_t known[] = {500'000, 500'000, 500'000, 500'000, 0, 10, 10};  // after each
  // Each download uses up one fault, so a second request within one download would shift all later
  // faults against their entries in known.
  support::HttpServer server([&](const Request& request, Connection& to) { faults[calls++](request, to); });
  // Stops before the last answer, the good one, which is checked after the loop.
  for (std::size_t i = 0; i + 1 < std::size(faults); ++i) {
    SCOPED_TRACE(i);
    EXPECT_FALSE(Download(server));
    EXPECT_EQ(engine::ReadFile(sizePath).value_or(Record(0)), Record(known[i]));
    EXPECT_TRUE(content.starts_with(engine::ReadFile(path).value_or("")));
  }
  EXPECT_TRUE(Download(server));
  EXPECT_EQ(begin.first, 0);
  EXPECT_TRUE(engine::ReadFile(path) == content);
}

TEST_F(HttpRequests, AFileThatDoesNotFitLeavesNothingBehind) {
  support::HttpServer server([&](const Request& request, Connection& to) { Serve(request, to); });
  rlimit before;
  ::getrlimit(RLIMIT_FSIZE, &before);
  // Half the content fits, so a write fails midway as on a full disk. The hard limit is kept,
  // since an unprivileged process could not raise it again afterwards.
  const rlimit full{500'000, before.rlim_max};
  // Crossing the limit raises this signal, which by default ends the process; when it is ignored,
  // the write merely fails.
  const auto handler = ::signal(SIGXFSZ, SIG_IGN);
  ::setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_FALSE(Download(server));
  ::setrlimit(RLIMIT_FSIZE, &before);
  ::signal(SIGXFSZ, handler);
  // Unlike a cut transfer, a failed write keeps neither the data nor a record.
  EXPECT_TRUE(std::filesystem::is_empty(folder.path()));
}

/// Servers may send less than was asked for, or ignore from where.
TEST_F(HttpRequests, APartIsNotTheWholeFile) {
  support::HttpServer server([&](const Request& request, Connection& to) {
    const std::size_t from = std::stoul(request.headers.at("range").substr(6));
    // Up to 400,000 bytes come each time, so the three downloads start at 0, 400,000 and 800,000.
    // The end position always reads 1, so whether the file is whole has to follow from the total.
    to.Answer(206, content.substr(from, 400'000),
              "Content-Range: bytes " + std::to_string(from) + "-1/" + std::to_string(content.size()) + "\r\n");
  });
  EXPECT_FALSE(Download(server));
  EXPECT_FALSE(Download(server));
  EXPECT_TRUE(Download(server));
  EXPECT_EQ(begin.first, 800'000);
  EXPECT_TRUE(engine::ReadFile(path) == content);

  // A 206 that doesn't say where its bytes belong, and in fact sends them from 0. Asked from
  // 100,000, the first attempt must fail and also forget that offset, because the second can only
  // succeed from the start.
  support::HttpServer careless([&](const Request&, Connection& to) { to.Answer(206, content); });
  engine::ReplaceFile(sizePath, Record(100'000));
  EXPECT_FALSE(Download(careless));
  EXPECT_TRUE(Download(careless));
  EXPECT_TRUE(engine::ReadFile(path) == content);
}

// Here the call itself throws and no callback is needed, whereas HttpRequest2String hands the same
// kind of address to its error callback.
TEST_F(HttpRequests, AnAddressThatCannotBeAskedFailsTheCall) {
  HttpRequest2File request;
  EXPECT_THROW(request.Download("ftp://host/file", {}, path, sizePath), std::exception);
}

TEST_F(HttpRequests, EndlessTextsAreRefused) {
  support::HttpServer server([&](const Request&, Connection& to) {
    to.Send("HTTP/1.1 200 OK\r\n\r\n");
    // Up to 80,000,000 bytes without an announced length. The limit of 16,777,216 is crossed
    // during the 17th round, so the refusal has to come while the text is still arriving.
    for (int i = 0; i < 80; ++i) to.Send(content);
    to.Hang();
  });
  std::string end;
  HttpRequest2String request([&](const std::string&) { end = "end"; }, [&](const std::string& text) { end = text; });
  request.Download(server.Address(), {}, "", "");
  EXPECT_TRUE(support::Within(20, [&] {
    request.Update();
    return !end.empty();
  }));
  EXPECT_EQ(end, "more than 16777216 bytes come: " + server.Address());
}

TEST_F(HttpRequests, PartsOfDifferentVersionsAreNotJoined) {
  // The two dates differ by a single second, which is enough to make the stored part and the rest
  // different versions.
  const std::string old = "Last-Modified: Wed, 21 Oct 2015 07:28:00 GMT\r\n";
  const std::string changed = "Last-Modified: Wed, 21 Oct 2015 07:28:01 GMT\r\n";
  const auto cut = [&](const Request&, Connection& to) {
    to.Send("HTTP/1.1 206 Part\r\n" + old + "Content-Length: 1000000\r\n\r\n" + content.substr(0, 500'000));
    to.Hang();
  };
  const std::function<void(const Request&, Connection&)> answers[] = {
      cut,
      [&](const Request& request, Connection& to) { Serve(request, to, old); },
      cut,
      [&](const Request& request, Connection& to) { Serve(request, to, changed); },
  };
  std::atomic<std::size_t> calls = 0;
  // The last answer repeats once the list is used up; the fifth download needs this.
  support::HttpServer server(
      [&](const Request& request, Connection& to) { answers[std::min(calls++, std::size(answers) - 1)](request, to); });
  // Cut at 500,000, then continued under the same date and complete. Without its record the third
  // download starts over and is cut again; the fourth meets the changed date and fails, and the
  // fifth fetches everything from 0.
  EXPECT_FALSE(Download(server));
  EXPECT_TRUE(Download(server));
  EXPECT_EQ(begin.first, 500'000);
  std::filesystem::remove(sizePath);
  EXPECT_FALSE(Download(server));
  EXPECT_FALSE(Download(server));
  EXPECT_TRUE(Download(server));
  EXPECT_EQ(begin.first, 0);
  EXPECT_TRUE(engine::ReadFile(path) == content);
}

TEST_F(HttpRequests, NothingIsWrittenWithoutConfirmation) {
  support::HttpServer server([&](const Request& request, Connection& to) { Serve(request, to); });
  engine::ReplaceFile(path, "old");
  int begins = 0;
  HttpRequest2File request([&](int, int) { ++begins; }, {}, {}, {});
  request.SetBegianDownload();  // too early: counts for nothing
  request.Download(server.Address(), {}, path, sizePath);
  support::Await([&] { return request.Update(), begins > 0; });
  // Further updates neither announce the begin again nor take the silence for consent.
  for (int i = 0; i < 100; ++i) request.Update();
  EXPECT_EQ(begins, 1);
  request.Close();  // ends the thread that waits
  EXPECT_EQ(engine::ReadFile(path), "old");
}

TEST_F(HttpRequests, ClosingEndsAStalledDownloadAndKeepsWhatCame) {
  support::HttpServer server([&](const Request&, Connection& to) {
    to.Send("HTTP/1.1 206 Part\r\nContent-Length: 1000000\r\n\r\n" + content.substr(0, 50'000));
    to.Stall();
  });
  HttpRequest2File request([&](int, int) { request.SetBegianDownload(); }, [&](float part) { progress = part; }, {},
                           {});
  request.Download(server.Address(), {}, path, sizePath);
  // Waiting for progress makes sure that some bytes have arrived before the request is closed.
  support::Await([&] { return request.Update(), progress > 0; });
  request.Close();
  // 50,000 bytes were sent but only 40,960 are recorded. The other 9,040 don't count as stored, so
  // a later download would ask for them again.
  EXPECT_EQ(engine::ReadFile(sizePath), Record(40'960));
}

}  // namespace
}  // namespace Game::Common
