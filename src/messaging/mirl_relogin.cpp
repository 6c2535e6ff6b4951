/*
 * Brings a client back after its connection was lost, by repeated logins with stored credentials.
 * StartRelogin asks the application and begins a login; ReloginCompleted takes the result and ends
 * the series on success or a final error, or else lets StartNextRelogin put the client on the
 * control center's list, which leads to StartRelogin again. The methods of MirlClient share
 * autoReloginInfo_ under interLocker_, and release the lock before they call the processor.
 */
#include <set>

#include "messaging/error_code.h"
#include "messaging/mirl_client.h"
#include "messaging/mirl_control_center.h"
#include "messaging/mirl_master_processor.h"

/// The logins by which a client comes back after its connection was lost.
namespace com::zemo::mirl {
namespace {

/// An automatic login that fails with one of these is the last one.
const std::set<int> kReloginStopCodes{com::zemo::ErrorCode::ZEMO_EC_CORE_FORBIDDEN,
                                      ErrorCode::MIRL_EC_INVALID_PID_OR_UID,
                                      ErrorCode::MIRL_EC_INVALID_PID_OR_SIGN,
                                      ErrorCode::MIRL_EC_PERMISSION_DENIED,
                                      ErrorCode::MIRL_EC_AUTH_DENIED,
                                      ErrorCode::MIRL_EC_ADMIN_LOGIN,
                                      ErrorCode::MIRL_EC_ADMIN_ONLY,
                                      ErrorCode::MIRL_EC_INVALID_AUTH_TOEKN,
                                      ErrorCode::MIRL_EC_BLOCKED_USER};

}  // namespace

void MirlClient::AutoReloginInfo::Login() {
  // The first login after Disable starts from zero; later ones count only after some login has
  // succeeded, as 1, 2, 3, until the next success.
  if (std::exchange(disabled, false)) {
    reloginCount = lastErrorCode = 0;
  } else if (canRelogin) {
    ++reloginCount;
  }
}
void MirlClient::AutoReloginInfo::LoginSuccessful() {
  canRelogin = true;
  reloginCount = lastErrorCode = 0;
}

void MirlClient::AutoReloginInfo::Disable() {
  disabled = true;
  canRelogin = false;
}

void MirlClient::StartRelogin() {
  int lastErrorCode = 0, count = 0;
  const auto mayBegin = [&] {
    return status_ == ClientStatus::Closed && autoReloginInfo_ && autoReloginInfo_->mayRelogin();
  };
  {
    const std::scoped_lock lock(interLocker_);
    // reloginStarts_ keeps a second call from asking the application again while the first waits
    // for its answer without the lock.
    if (!mayBegin() || reloginStarts_) return;
    lastErrorCode = autoReloginInfo_->lastErrorCode;
    count = autoReloginInfo_->reloginCount;
    reloginStarts_ = true;
  }
  bool goesOn = processor_->ReloginWillStart(lastErrorCode, count);
  Credentials credentials;
  {
    const std::scoped_lock lock(interLocker_);
    reloginStarts_ = false;
    if (status_ != ClientStatus::Closed) return;  // somebody has logged in meanwhile
    // Checked again, because automatic logins may have been disabled while the application was
    // asked.
    goesOn = goesOn && mayBegin();
    if (goesOn) credentials = autoReloginInfo_->credentials;
  }
  if (!goesOn) return processor_->SessionClosed(lastErrorCode);
  // Holds the client until the login has its result.
  const auto ended = [self = shared_from_this()](std::int64_t, std::int64_t, bool successful, int errorCode) {
    self->ReloginCompleted(successful, errorCode);
  };
  BeginLogin(ended, false, std::move(credentials), 0, true);
}

void MirlClient::ReloginCompleted(bool successful, int errorCode) {
  // A failure without an error code means that the login itself was turned down; it gets a code of
  // its own and is final.
  const bool refused = !successful && errorCode == 0;
  if (refused) errorCode = ErrorCode::MIRL_EC_INVALID_AUTH_TOEKN;
  const bool isLast = refused || kReloginStopCodes.contains(errorCode);
  int count = 0;
  {
    const std::scoped_lock lock(interLocker_);
    if (!autoReloginInfo_) return;
    if (!successful && status_ == ClientStatus::Connected) {  // another login was quicker
      successful = true;
      errorCode = 0;
    }
    count = autoReloginInfo_->reloginCount;
    if (successful) {
      autoReloginInfo_->LoginSuccessful();
    } else if (isLast) {
      autoReloginInfo_->Disable();
    } else {
      autoReloginInfo_->lastErrorCode = errorCode;
    }
  }
  processor_->ReloginCompleted(successful, !successful && !isLast, errorCode, count);
  if (successful) return;
  if (isLast) return processor_->SessionClosed(errorCode);
  StartNextRelogin();
}

void MirlClient::StartNextRelogin() {
  int count = 0, lastErrorCode = 0;
  RegressiveStrategy strategy;
  {
    const std::scoped_lock lock(interLocker_);
    if (!autoReloginInfo_) return;
    count = autoReloginInfo_->reloginCount;
    lastErrorCode = autoReloginInfo_->lastErrorCode;
    strategy = regressiveStrategy_;
    // One above the limit, so that the check below ends the series: with a limit of 5, a count of
    // 5 still waits for another login, and 6 does not.
    if (!autoReloginInfo_->mayRelogin()) count = strategy.maxRegressvieCount + 1;  // closed meanwhile
  }
  if (count > strategy.maxRegressvieCount) return processor_->SessionClosed(lastErrorCode);
  MirlControlCenter::DelayRelogin(shared_from_this(), strategy.MillisecondsAfter(count));
}

}  // namespace com::zemo::mirl
