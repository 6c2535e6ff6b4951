#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/record_value.h"

/// What the publisher's services hand over. All of it travels to scripts as it is.
namespace larkspire {

enum class LkIDFAAuthorizationStatus : int {
  Unkown = 0,
  NotDetermined = 1,
  SystemLoweriOS14 = 2,
  Denied = 3,
  Authorized = 4
};
enum class LkUMPDisplayStatus : int { Error = 0, NotDisplayed = 1, AlreadyDisplayed = 2, ExpiredAndNeedsDisplay = 3 };
enum class LkAccountType : int { Guest = 0, Email = 1, Google = 2, Facebook = 3, Apple = 4 };
enum class LkSwitchAccountStatus : int { Kept = 0, Switched = 1, Failed = 2 };
enum class LkAccountRemoveGeneralStatus : int { None = 0, Requested = 1, Removed = 2 };

/// The account types by name; Guest for a name that none has.
struct LkAccountTypeUtils {
  static LkAccountType FromString(const std::string& text);
  static std::string ToString(LkAccountType type);
};

struct LkError {
  static constexpr bool kWhole = true;

  std::int64_t code = 0;
  std::string message;

  static LkError FromMessage(const std::string& text) { return {-1, text}; }
  std::int64_t GetErrorCode() const { return code; }
  std::string ToJson() const;

  static void Fields(auto& self, auto&& field) {
    field("code", self.code);
    field("message", self.message);
  }
};

/// A player who has logged in.
struct LkSession {
  static constexpr bool kWhole = true;

  std::string accountId, token;
  LkAccountType accountType = LkAccountType::Guest;

  static void Fields(auto& self, auto&& field) {
    field("accountId", self.accountId);
    field("token", self.token);
    field("accountType", self.accountType);
  }
};

/// An account of a social network that belongs to the player's.
struct LkSocialInfo {
  static constexpr bool kWhole = true;

  LkAccountType accountType = LkAccountType::Guest;
  std::string name;

  static void Fields(auto& self, auto&& field) {
    field("accountType", self.accountType);
    field("name", self.name);
  }
};

struct LkBaseRemovalAccountInfo {
  static constexpr bool kWhole = true;

  std::string accountId, verification;

  static void Fields(auto& self, auto&& field) {
    field("accountId", self.accountId);
    field("verification", self.verification);
  }
};

/// Whether the player must be asked for consent.
struct UMPInitializationInfo {
  static constexpr bool kWhole = true;

  bool isGdprRegion = false;
  LkUMPDisplayStatus umpDisplayStatus = LkUMPDisplayStatus::Error;

  std::string ToJson() const;

  static void Fields(auto& self, auto&& field) {
    field("isGdprRegion", self.isGdprRegion);
    field("umpDisplayStatus", self.umpDisplayStatus);
  }
};

// The services leave out what they do not know.
using Text = std::optional<std::string>;
using Error = std::optional<LkError>;
using Session = std::optional<LkSession>;
using RemovalInfo = std::optional<LkBaseRemovalAccountInfo>;

}  // namespace larkspire
