/*
 * Serves pack files over a local server and checks that ABSpanner puts archives together from
 * them, tries again after failures and reports what is lost. Packer cuts archives into pieces and
 * writes the catalogue that says where each piece lies. A test fills the packer, and then Open
 * fetches the catalogue, after which LoadABAsyn gives handles that are done some frames later. The
 * other tests read archives as a stream, damage the catalogue byte by byte and try the file tools.
 */
#include "resources/packs/ab_spanner.h"

#include <zlib.h>

#include "engine/files/file.h"
#include "resources/packs/ab_spanner_read_stream.h"
#include "resources/packs/crc32.h"
#include "resources/packs/local_file_tool.h"
#include "tests/support/http_server.h"
#include "tests/support/packaged.h"
#include "tests/support/world.h"

namespace TAsset {
namespace {

// Four bytes, lowest first: 258 becomes 02 01 00 00.
std::string Number(std::size_t number) {
  std::string bytes;
  for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(number >> shift);
  return bytes;
}
// The length takes one byte, so a text may have at most 255.
std::string Text(const std::string& text) {
  return static_cast<char>(text.size()) + text;
}

/// Puts archives into pack files as the build tool does.
class Packer {
 public:
  /// In pieces of at most so many bytes, each in the next pack.
  void Add(const std::string& name, const std::string& bytes, std::size_t piece) {
    // The first piece goes on at the end of the last pack, and each further piece opens a new one.
    // With pieces of 4,000, an archive of 10,000 bytes fills packs 0 to 2 with 4,000, 4,000 and
    // 2,000; one added next starts in pack 2 at byte 2,000. The bytes must not be empty, or the
    // last range would come before the first.
    const std::size_t first = rangeCount_;
    for (std::size_t at = 0; at < bytes.size(); at += piece) {
      if (at > 0 || packs.empty()) packs.emplace_back();
      std::string& pack = packs.back();
      const std::string part = bytes.substr(at, piece);
      // A range is its pack, its first byte and its last byte, which belongs to it. It must be
      // written before the pack grows, as the pack's size is the place where the part begins.
      ranges_ += Number(packs.size() - 1) + Number(pack.size()) + Number(pack.size() + part.size() - 1);
      pack += part;
      ++rangeCount_;
    }
    const auto* data = reinterpret_cast<const Bytef*>(bytes.data());
    // The record has no size. A reader has to add up the ranges from first to last, and the
    // checksum covers the whole archive, not its pieces.
    archives_ += Text(name) + Number(first) + Number(rangeCount_ - 1) + Number(crc32_z(0, data, bytes.size()));
    ++archiveCount_;
  }
  std::string Catalog() const {
    std::string names;
    for (std::size_t i = 0; i < packs.size(); ++i) names += Text("pack" + std::to_string(i));
    return "ABSpannerCatalogs123" + Text("header") + Number(packs.size()) + names + Number(rangeCount_) + ranges_ +
           Number(archiveCount_) + archives_;
  }
  std::vector<std::string> packs;

 private:
  std::string ranges_, archives_;
  std::size_t rangeCount_ = 0, archiveCount_ = 0;
};

class Packs : public support::World {
 protected:
  Packs() {
    engine::Application::SetDataPath(folder.path());
    ABSpanner::applicationIsQuitting = false;
  }

  // The packs must be added before this call, since the server writes the catalogue from them when
  // it is fetched.
  ABSpanner& Open() {
    ABSpanner& spanner = *ABSpanner::Instance();
    bool ready = false;
    spanner.StartRoutine(spanner.Create(server.Address(), "HashFile/", ABSpanner::ABFATHER_CATALOGS_BYTE_FILE_NAME,
                                        [&] { ready = true; }));
    FramesUntil([&] { return ready; });
    return spanner;
  }

  support::TemporaryFolder folder;
  support::LogCapture log;
  Packer packer;
  std::atomic<int> requests = 0;
  std::atomic<bool> damaged = false;
  // Declared last, so that it stops before the members its handler uses are gone. The first
  // request for a pack is cut off, so each test that loads one also goes through a second try.
  // Requests for the catalogue are not counted.
  support::HttpServer server{[this](const auto& request, auto& to) {
    if (request.target.ends_with(".bytes")) return to.Answer(200, packer.Catalog());
    std::string pack = packer.packs.at(std::stoul(request.target.substr(std::string("/HashFile/pack").size())));
    if (requests++ == 0) return to.Hang();
    // One bit in the middle changes, and the size stays, so the damage shows in the contents
    // alone.
    if (damaged) pack[pack.size() / 2] ^= 1;
    to.Answer(200, pack);
  }};
};

TEST_F(Packs, GiveTheArchivesThatWerePutIntoThem) {
  const std::string wolf = support::Packaged("figure/wolf"), ulm = support::Packaged("figure/ulm");
  packer.Add("figure/wolf", wolf, 1 << 20);
  packer.Add("figure/ulm", ulm, ulm.size() / 20 + 1);  // more packs than are fetched at a time
  ABSpanner& spanner = Open();
  const ABSpanner::Handle small = spanner.LoadABAsyn("figure/wolf", true),
                          large = spanner.LoadABAsyn("figure/ulm", false);
  // The sizes are known as soon as the handle is, from the catalogue, before a pack has come.
  EXPECT_EQ(small->ABFileSize, wolf.size());
  EXPECT_EQ(large->ABFileSize, ulm.size());
  EXPECT_EQ(spanner.GetABLoadHandleProgress(*large), 0);
  FramesUntil([&] { return small->isDone && large->isDone; });
  ASSERT_TRUE(small->ab && large->ab);
  EXPECT_EQ(large->ab->name(), "figure/ulm");
  EXPECT_EQ(spanner.GetABLoadHandleProgress(*large), 1);
  // The last pack of the wolf also holds the first piece of the other archive. Two archives wait
  // for it, yet it is fetched once.
  EXPECT_EQ(requests, static_cast<int>(packer.packs.size()) + 1);  // the first one failed
  const ABSpannerCatalog catalog(packer.Catalog());
  ABSpannerReadStream stream(spanner, catalog.Named("figure/ulm"), large->ABFileSize);
  // Half the archive from its first quarter on runs across many pieces, so the stream has to join
  // them.
  std::string part(ulm.size() / 2, '\0');
  stream.Seek(static_cast<std::int64_t>(ulm.size() / 4), ABSpannerReadStream::SeekOrigin::Begin);
  EXPECT_EQ(stream.Read(part.data(), static_cast<int>(part.size())), static_cast<int>(part.size()));
  EXPECT_TRUE(part == ulm.substr(ulm.size() / 4, part.size()));
  // Seek keeps within the archive: the end is its last byte, and 5 before the beginning is 0.
  // SetPosition does go past the last byte, and reading there gives nothing and a line in the log.
  EXPECT_EQ(stream.Seek(0, ABSpannerReadStream::SeekOrigin::End), stream.length() - 1);
  EXPECT_EQ(stream.Seek(-5, ABSpannerReadStream::SeekOrigin::Begin), 0);
  stream.SetPosition(stream.length());
  EXPECT_EQ(stream.Read(part.data(), 1), 0);
  EXPECT_TRUE(log.Has("read abf Content Error,offset out range Bound"));
  spanner.UnloadAssetBundle(*small->ab, true);
  spanner.UnloadAssetBundle(*large->ab, true);
  spanner.RecycleABLoadHandle(small);
  EXPECT_THROW(spanner.LoadABAsyn("unknown", true), std::out_of_range);
}

TEST_F(Packs, ThatAreDamagedComeAnew) {
  packer.Add("figure/wolf", support::Packaged("figure/wolf"), 1 << 20);
  damaged = true;
  ABSpanner& spanner = Open();
  // The first round gets damaged packs and no archive. The second must fetch them anew: a damaged
  // pack that was kept would fail again.
  for (const bool well : {false, true}) {
    const ABSpanner::Handle wolf = spanner.LoadABAsyn("figure/wolf", true);
    FramesUntil([&] { return wolf->isDone; });
    EXPECT_EQ(static_cast<bool>(wolf->ab), well);
    damaged = false;
    if (wolf->ab) spanner.UnloadAssetBundle(*wolf->ab, true);
  }
}

TEST_F(Packs, WhoWaitsForOneThatIsGivenUpHearsOfIt) {
  packer.Add("huge", std::string(401, 'x'), 1);  // more packs than are kept
  const ABSpanner::Handle huge = Open().LoadABAsyn("huge", true);
  FramesUntil([&] { return huge->isDone; });
  EXPECT_FALSE(huge->ab);
  EXPECT_EQ(huge->GetError(), ABSpannerABLoadHandle::kLost);
  EXPECT_TRUE(huge->IsStreamAB());
}

TEST_F(Packs, NoCatalogueLeadsOutOfItsTables) {
  packer.Add("a", std::string(10'000, 'a'), 4'000);
  packer.Add("b", std::string(200'000, 'b'), 200'000);
  const std::string good = packer.Catalog();
  const ABSpannerCatalog catalog(good);
  EXPECT_TRUE(catalog.complete);
  EXPECT_EQ(catalog.Named("a").AMRType, 1);
  EXPECT_EQ(catalog.Named("b").AMRType, 4);
  // A catalogue cut off at any byte must be refused with this one exception, not read past its
  // end.
  for (std::size_t size = 0; size < good.size(); ++size) {
    EXPECT_THROW(ABSpannerCatalog{good.substr(0, size)}, std::runtime_error) << size;
  }
  for (std::size_t at = 0; at < good.size(); ++at) {
    std::string bad = good;
    // Flipping the highest bit turns small counts and offsets into huge ones. The catalogue may be
    // refused or read, but what is read must stay within the largest size; another kind of
    // exception fails the test.
    bad[at] ^= 0x80;
    try {
      for (const auto& archive : ABSpannerCatalog(bad).archives)
        EXPECT_LE(archive.size, ABSpannerCatalog::kLargestArchive);
    } catch (const std::runtime_error&) {
    }
  }
}

TEST_F(Packs, ToolsForTheirFiles) {
  // This is not the common CRC-32, which gives 352441C2 for the same text and is what crc32_z
  // writes into the catalogue, so the two cannot stand in for each other.
  EXPECT_EQ(CRC32::CalculateCRC("abc"), 0xCA6598D0);
  ObjectPool<int> pool(1);
  // More may be taken than the pool was made for, and the count is back at 0 once both are
  // returned.
  const auto one = pool.Obtain(), two = pool.Obtain();
  pool.Free(one);
  pool.Free(two);
  EXPECT_EQ(pool.count(), 0);
  EXPECT_THROW(ObjectPool<int>(0), std::out_of_range);

  LocalFileTool::WriteTextAutoDirectory(folder / "a/b/text", "früh");
  for (const bool scrambled : {false, true}) {
    LocalFileTool::ConvertTxtToOctBytes(folder / "a/b/text", folder / "digits", scrambled);
    EXPECT_EQ(LocalFileTool::ConvertOctBytesToTxt(folder / "digits", scrambled), "früh");
  }
  // Two bytes are written from offset 1 on, over the r and the first of the two bytes of ü. The
  // second, BC, and the h stay, so the file is not cut short.
  LocalFileTool::WriteBin(folder / "a/b/text", "XYZ", 1, 2);
  EXPECT_EQ(LocalFileTool::ReadText(folder / "a/b/text"), "fXY\xBCh");
  // Each target is the source itself, lies in it or holds it. The folder "ab" further down merely
  // begins with the same letter and must be accepted.
  for (const char* target : {"a", "a/b", "a/b/c", "."}) {
    EXPECT_THROW(FolderTools::CopyDirectory(folder / "a", folder / target, true, false, false, ""),
                 std::invalid_argument);
  }
  FolderTools::CopyDirectory(folder / "a", folder / "ab", true, false, true, ".txt");
  EXPECT_TRUE(LocalFileTool::ReadText(folder / "ab/b/text.txt"));
}

}  // namespace
}  // namespace TAsset
