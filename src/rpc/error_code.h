#pragma once

namespace com::zemo {

/// Why a quest failed, here or at the server, which uses the same codes.
struct ErrorCode {
  static constexpr int ZEMO_EC_OK = 0;

  static constexpr int ZEMO_EC_PROTO_UNKNOWN_ERROR = 10001;  // a quest could not be encoded
  static constexpr int ZEMO_EC_PROTO_NOT_SUPPORTED = 10002;
  static constexpr int ZEMO_EC_PROTO_INVALID_PACKAGE = 10003;
  static constexpr int ZEMO_EC_PROTO_JSON_CONVERT = 10004;
  static constexpr int ZEMO_EC_PROTO_STRING_KEY = 10005;
  static constexpr int ZEMO_EC_PROTO_MAP_VALUE = 10006;
  static constexpr int ZEMO_EC_PROTO_METHOD_TYPE = 10007;
  static constexpr int ZEMO_EC_PROTO_PROTO_TYPE = 10008;
  static constexpr int ZEMO_EC_PROTO_KEY_NOT_FOUND = 10009;
  static constexpr int ZEMO_EC_PROTO_TYPE_CONVERT = 10010;
  static constexpr int ZEMO_EC_PROTO_FILE_SIGN = 10011;
  static constexpr int ZEMO_EC_PROTO_FILE_NOT_EXIST = 10012;

  static constexpr int ZEMO_EC_CORE_UNKNOWN_ERROR = 20001;      // a two-way quest was left without an answer
  static constexpr int ZEMO_EC_CORE_CONNECTION_CLOSED = 20002;  // while the answer was awaited
  static constexpr int ZEMO_EC_CORE_TIMEOUT = 20003;
  static constexpr int ZEMO_EC_CORE_UNKNOWN_METHOD = 20004;
  static constexpr int ZEMO_EC_CORE_ENCODING = 20005;
  static constexpr int ZEMO_EC_CORE_DECODING = 20006;
  static constexpr int ZEMO_EC_CORE_SEND_ERROR = 20007;
  static constexpr int ZEMO_EC_CORE_RECV_ERROR = 20008;
  static constexpr int ZEMO_EC_CORE_INVALID_PACKAGE = 20009;  // an answer that cannot be read, a quest nobody handles
  static constexpr int ZEMO_EC_CORE_HTTP_ERROR = 20010;
  static constexpr int ZEMO_EC_CORE_WORK_QUEUE_FULL = 20011;
  static constexpr int ZEMO_EC_CORE_INVALID_CONNECTION = 20012;  // no usable connection when the quest was sent
  static constexpr int ZEMO_EC_CORE_FORBIDDEN = 20013;
  static constexpr int ZEMO_EC_CORE_SERVER_STOPPING = 20014;

  static constexpr int ZEMO_EC_ZIP_COMPRESS = 30001;
  static constexpr int ZEMO_EC_ZIP_DECOMPRESS = 30002;
};

}  // namespace com::zemo
