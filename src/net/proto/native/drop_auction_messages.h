/*
 * Describes the requests, answers and notices of item auctions as fields that are written and read
 * in the order of each Fields list. A client asks for the auctions or the log of one kind, and the
 * answer repeats that type next to its records. A bid names its auction and price, and its answer
 * adds a result code. The two notices carry numbers only, without auction records.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/proto/native/proto.h"

/// Auctions of dropped items. Every `type` is an EDropAuctionType.
namespace PBProto {

/// A running auction.
struct PBDropAuctionData : ProtoOf<PBDropAuctionData> {
  std::int32_t auction_id = 0;
  std::int32_t cur_price = 0;
  std::int32_t drop_id = 0;
  // Signed 32 bits, while PBDropAuctionLog::time is unsigned 64 bits; a value passed from there to
  // here must fit.
  std::int32_t start_time = 0;
  std::int32_t item_id = 0;
  std::int32_t role_id = 0;
  std::int32_t max_price = 0;
  std::int32_t duration = 0;
  std::int32_t item_cnt = 0;
  std::int32_t add_price = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "auction_id", self.auction_id);
    field(2, "cur_price", self.cur_price);
    field(3, "drop_id", self.drop_id);
    field(4, "start_time", self.start_time);
    field(5, "item_id", self.item_id);
    field(6, "role_id", self.role_id);
    field(7, "max_price", self.max_price);
    field(8, "duration", self.duration);
    field(9, "item_cnt", self.item_cnt);
    field(10, "add_price", self.add_price);
  }
};

/// An entry of the auction log.
struct PBDropAuctionLog : ProtoOf<PBDropAuctionLog> {
  std::int32_t item_id = 0;
  std::int32_t item_cnt = 0;
  std::uint64_t time = 0;
  std::int32_t cur_price = 0;
  std::int32_t max_price = 0;
  std::string name;

  // The numbering is separate from PBDropAuctionData: cur_price is 4 here and 2 there, so the two
  // records cannot stand in for each other on the wire.
  static void Fields(auto& self, auto&& field) {
    field(1, "item_id", self.item_id);
    field(2, "item_cnt", self.item_cnt);
    field(3, "time", self.time);
    field(4, "cur_price", self.cur_price);
    field(5, "max_price", self.max_price);
    field(6, "name", self.name);
  }
};

/// Asks for the auctions of one kind.
struct PBMsgC2SDropAuctionListRequest : ProtoOf<PBMsgC2SDropAuctionListRequest> {
  std::int32_t type = 0;

  static void Fields(auto& self, auto&& field) { field(1, "type", self.type); }
};

/// The auctions of one kind.
struct PBMsgC2SDropAuctionListResponse : ProtoOf<PBMsgC2SDropAuctionListResponse> {
  std::int32_t type = 0;
  // Written as one nested record per auction, each under tag 2. An empty list writes nothing.
  std::vector<PBDropAuctionData> auction_data;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "auction_data", self.auction_data);
  }
};

/// A bid.
struct PBMsgC2SDropAuctionPriceRequest : ProtoOf<PBMsgC2SDropAuctionPriceRequest> {
  std::int32_t type = 0;
  std::int32_t auction_id = 0;
  std::int32_t price = 0;
  // Sent along with auction_id; PBDropAuctionData supplies both numbers for a bid.
  std::int32_t drop_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "auction_id", self.auction_id);
    field(3, "price", self.price);
    field(4, "drop_id", self.drop_id);
  }
};

/// The answer to a bid.
struct PBMsgC2SDropAuctionPriceResponse : ProtoOf<PBMsgC2SDropAuctionPriceResponse> {
  std::int32_t ret_code = 0;
  std::int32_t type = 0;
  std::int32_t auction_id = 0;
  std::int32_t price = 0;

  // ret_code takes tag 1 and moves the rest up by one against the request: price is 3 there and 4
  // here. drop_id is not returned, so an answer is matched by type and auction_id.
  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "type", self.type);
    field(3, "auction_id", self.auction_id);
    field(4, "price", self.price);
  }
};

/// Asks for the log of one kind.
struct PBMsgC2SDropAuctionLogRequest : ProtoOf<PBMsgC2SDropAuctionLogRequest> {
  std::int32_t type = 0;

  static void Fields(auto& self, auto&& field) { field(1, "type", self.type); }
};

/// The log of one kind.
struct PBMsgC2SDropAuctionLogResponse : ProtoOf<PBMsgC2SDropAuctionLogResponse> {
  std::int32_t type = 0;
  std::vector<PBDropAuctionLog> log_data;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "log_data", self.log_data);
  }
};

/// A notice about the auctions of one kind.
struct PBMsgS2CDropAuctionRedNotify : ProtoOf<PBMsgS2CDropAuctionRedNotify> {
  // Names no auction; the receiver learns the details by requesting the list of this type.
  std::int32_t type = 0;

  static void Fields(auto& self, auto&& field) { field(1, "type", self.type); }
};

/// A notice about the price of an auction.
struct PBMsgS2CDropAuctionBeyondNotify : ProtoOf<PBMsgS2CDropAuctionBeyondNotify> {
  std::int32_t type = 0;
  std::int32_t auction_id = 0;
  std::int32_t price = 0;

  // The same first three tags as in the bid request, but without drop_id.
  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "auction_id", self.auction_id);
    field(3, "price", self.price);
  }
};

}  // namespace PBProto
