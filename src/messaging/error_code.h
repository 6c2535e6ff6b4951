/*
 * Gives names to the messaging service's refusals as plain int constants, so that they compare
 * directly with the error codes that calls and callbacks carry.
 */
#pragma once

namespace com::zemo::mirl {

/// Why the messaging service refused something. The transport's own codes, com::zemo::ErrorCode, share the numbers.
struct ErrorCode {
  // The lowest number: exposed.cpp walks 999 numbers from here for the scripts, so a code below
  // this one, or above 200999, needs the range there changed too.
  static constexpr int MIRL_EC_INVALID_PID_OR_UID = 200001;
  static constexpr int MIRL_EC_INVALID_PID_OR_SIGN = 200002;
  static constexpr int MIRL_EC_INVALID_FILE_OR_SIGN_OR_TOKEN = 200003;
  static constexpr int MIRL_EC_ATTRS_WITHOUT_SIGN_OR_EXT = 200004;
  static constexpr int MIRL_EC_INVALID_MTYPE = 200005;
  static constexpr int MIRL_EC_SAME_SIGN = 200006;
  static constexpr int MIRL_EC_INVALID_FILE_MTYPE = 200007;
  static constexpr int MIRL_EC_INVALID_SERFVER_TIME = 200008;
  // 200009 has no name, so nothing may count on the numbers being without gaps.
  static constexpr int MIRL_EC_FREQUENCY_LIMITED = 200010;
  static constexpr int MIRL_EC_REFRESH_SCREEN_LIMITED = 200011;
  static constexpr int MIRL_EC_KICKOUT_SELF = 200012;

  // The numbers go on at the next round ten after a gap, here from 200012 to 200020.
  static constexpr int MIRL_EC_FORBIDDEN_METHOD = 200020;
  static constexpr int MIRL_EC_PERMISSION_DENIED = 200021;
  static constexpr int MIRL_EC_UNAUTHORIZED = 200022;
  static constexpr int MIRL_EC_DUPLCATED_AUTH = 200023;
  static constexpr int MIRL_EC_AUTH_DENIED = 200024;
  static constexpr int MIRL_EC_ADMIN_LOGIN = 200025;
  static constexpr int MIRL_EC_ADMIN_ONLY = 200026;
  static constexpr int MIRL_EC_INVALID_AUTH_TOEKN = 200027;

  static constexpr int MIRL_EC_LARGE_MESSAGE_OR_ATTRS = 200030;
  static constexpr int MIRL_EC_LARGE_FILE_OR_ATTRS = 200031;
  static constexpr int MIRL_EC_TOO_MANY_ITEMS_IN_PARAMETERS = 200032;
  static constexpr int MIRL_EC_EMPTY_PARAMETER = 200033;
  static constexpr int MIRL_EC_INVALID_PARAMETER = 200034;
  static constexpr int MIRL_EC_LARGE_DATA = 200035;

  static constexpr int MIRL_EC_NOT_IN_ROOM = 200040;
  static constexpr int MIRL_EC_NOT_GROUP_MEMBER = 200041;
  static constexpr int MIRL_EC_MAX_GROUP_MEMBER_COUNT = 200042;
  static constexpr int MIRL_EC_NOT_FRIEND = 200043;
  static constexpr int MIRL_EC_BANNED_IN_GROUP = 200044;
  static constexpr int MIRL_EC_BANNED_IN_ROOM = 200045;
  static constexpr int MIRL_EC_EMPTY_GROUP = 200046;
  static constexpr int MIRL_EC_MAX_ROOM_COUNT = 200047;
  static constexpr int MIRL_EC_MAX_FRIEND_COUNT = 200048;
  // Differs from MIRL_EC_BLOCK_USER, which is 200062, by two letters only; taking one for the
  // other still compiles.
  static constexpr int MIRL_EC_BLOCKED_USER = 200049;

  static constexpr int MIRL_EC_UNSUPPORTED_LANGUAGE = 200050;
  static constexpr int MIRL_EC_EMPTY_TRANSLATION = 200051;
  static constexpr int MIRL_EC_SEND_TO_SELF = 200052;
  // Not the same as MIRL_EC_DUPLCATED_AUTH, 200023: this one is about a mid.
  static constexpr int MIRL_EC_DUPLCATED_MID = 200053;
  static constexpr int MIRL_EC_SENSITIVE_WORDS = 200054;
  static constexpr int MIRL_EC_NOT_ONLINE = 200055;
  static constexpr int MIRL_EC_TRANSLATION_ERROR = 200056;
  static constexpr int MIRL_EC_PROFANITY_STOP = 200057;

  static constexpr int MIRL_EC_NO_CONFIG_IN_CONSOLE = 200060;
  static constexpr int MIRL_EC_UNSUPPORTED_TRASNCRIBE_TYPE = 200061;
  static constexpr int MIRL_EC_BLOCK_USER = 200062;

  static constexpr int MIRL_EC_MESSAGE_NOT_FOUND = 200070;
  // The last number that the walk in exposed.cpp reaches: 200001 + 999 - 1 = 200999.
  static constexpr int MIRL_EC_UNKNOWN_ERROR = 200999;
};

}  // namespace com::zemo::mirl
